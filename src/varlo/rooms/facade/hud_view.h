#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

class Hud;
class HudButtonsController;

/// The bar of the app with many rooms and what lives and dies with it: its buttons, the login screen, the
/// theme. A reload builds another. What the rest of the program asks of the bar is `RoomsHudServices`.
class HudView : public View {
 public:
  /// Runs the two phases, unless the start-up has.
  HudView();
  /// 1: the bar's fonts that ship with the program; 2: its bitmap fonts and what is drawn at run time.
  static void startAssetsPhase(int phase);

  /// The bar, not drawn yet.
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
