#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

class Hud;
class HudButtonsController;

/// The view with the bar of the app with many rooms, and everything that belongs to it: buttons, login
/// screen, theme. A reload makes a new one. Other code uses the bar through `RoomsHudServices`.
class HudView : public View {
 public:
  /// Runs the two asset phases, unless the start-up has done that.
  HudView();
  /// Phase 1 registers the bar's fonts that ship with the program. Phase 2 registers bitmap fonts and draws
  /// pictures.
  static void startAssetsPhase(int phase);

  /// Makes the bar without drawing it.
  Ref<Object> createComponent() override;
  void initiate() override;
  void dispose() override;
  bool isDisposed() const override { return disposed_; }

 private:
  void welcomeListener();

  Ref<HudButtonsController> buttons_;
  Weak<Hud> hud_;
  bool disposed_ = false;
};

}  // namespace varlo
