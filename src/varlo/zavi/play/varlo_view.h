#pragma once

#include "varlo/games/game_view.h"
#include "view/component.h"
#include "view/images/bitmap_utils.h"

namespace varlo {

class AutoCollector;

/// The base class of all rooms' views. It creates what the room shows, and cleans up when the room closes.
class VarloView : public VarloGameView {
 public:
  /// Called once.
  Ref<Object> createComponent() final;
  void initiate() override;
  /// Closes the room and disposes of everything that belongs to it.
  void dispose() final;
  bool isDisposed() const final { return disposed_; }

  DynamicTextures dynamicTextures;

 protected:
  virtual Ref<Component> makeComponent() = 0;
  /// Makes the object that moves a round's payout to the player's counters, piece by piece.
  virtual Ref<AutoCollector> makeCollector() { return nullptr; }

  // The steps of closing a room, which each room implements: end its timers and animations, dispose of its
  // controllers, and free its pictures and sounds.
  virtual void stopCalls() = 0;
  virtual void disposeControllers() = 0;
  virtual void unloadAssets() = 0;

 private:
  void endCollection();

  Ref<Component> component_;
  Ref<AutoCollector> collector_;
  bool disposed_ = false;
};

}  // namespace varlo
