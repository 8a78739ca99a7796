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
  /// Loads the HUD's fonts and pictures, unless that was done when the app started.
  HudView();
  /// Loads the HUD's fonts and pictures in two phases, so that the start can pause between them. Phase 1
  /// makes the asset managers. Phase 2 loads the bitmap fonts and draws pictures.
  static void startAssetsPhase(int phase);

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
