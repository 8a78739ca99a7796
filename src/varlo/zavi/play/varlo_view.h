#pragma once

#include "varlo/games/game_view.h"
#include "view/component.h"
#include "view/images/bitmap_utils.h"

namespace varlo {

class AutoCollector;

/// What the views of all rooms share: the screen, the collector of payouts, and the order in which a room ends.
class VarloView : public VarloGameView {
 public:
  /// Once.
  Ref<Object> createComponent() final;
  void initiate() override;
  /// Ends what is pending, then the collection, the controllers, the components and the textures. No money
  /// stays locked, and no popup is held back.
  void dispose() final;
  bool isDisposed() const final { return disposed_; }

  DynamicTextures dynamicTextures;

 protected:
  virtual Ref<Component> makeComponent() = 0;
  /// Null in a room that counts no payouts.
  virtual Ref<AutoCollector> makeCollector() { return nullptr; }

  // The room's share in its end.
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
