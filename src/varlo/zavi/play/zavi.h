#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"
#include "view/assets/assets.h"
#include "view/component.h"

namespace varlo {

/// The pictures of the featured room.
class ZaviAssets : public Assets {
 public:
  static inline One<ZaviAssets> ME;
  ZaviAssets() : Assets("zaviAssets") {}
};

/// The coast behind the room: the sky with the board's beach, and the sea below them.
class Scenery : public Component {
 protected:
  void draww() override;
};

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

}  // namespace varlo
