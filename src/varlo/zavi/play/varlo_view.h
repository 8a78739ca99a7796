#pragma once

#include "varlo/games/game_view.h"
#include "view/component.h"
#include "view/images/bitmap_utils.h"

namespace varlo {

class AutoCollector;

/// The common part of all rooms' views: the screen, the collector of payouts, and the order of steps for
/// closing a room.
class VarloView : public VarloGameView {
 public:
  /// Called once.
  Ref<Object> createComponent() final;
  void initiate() override;
  /// Closes the room. Ends its delayed calls and the counting of the payout first, and then disposes of the
  /// controllers, the components and the textures. After that no money is locked, and popups can open.
  void dispose() final;
  bool isDisposed() const final { return disposed_; }

  DynamicTextures dynamicTextures;

 protected:
  virtual Ref<Component> makeComponent() = 0;
  /// The object that counts the payout in the payout box. Null for rooms without payouts.
  virtual Ref<AutoCollector> makeCollector() { return nullptr; }

  // `dispose` calls these functions. Each room implements them.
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
