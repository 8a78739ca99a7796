#pragma once

#include "domain/context/controller.h"
#include "varlo/zavi/common/assets.h"
#include "varlo/zavi/screen/scenery.h"
#include "view/component.h"

namespace varlo::zavi {

/// The screen of the featured room.
class Zavi : public Component {
 public:
  Ref<Scenery> scenery;

 protected:
  void draww() override;
};

class ZaviView : public View {
 public:
  void initiate() override {}
  Ref<Object> createComponent() override;
  void dispose() override;
  bool isDisposed() const override { return disposed_; }

 private:
  Ref<Zavi> screen_;
  bool disposed_ = false;
};

class ZaviController : public VarloController {
 public:
  static inline One<ZaviController> ME;
  ZaviController();

  /// Makes sure that the room's messages and effects are known.
  static void wakeup() {}
  void startInner() override {}
  void start(Callback<> mainCallback = {}) override;
};

}  // namespace varlo::zavi
