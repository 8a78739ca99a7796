#pragma once

#include "varlo/hud/popups/popup.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// Says RELOAD.
class FatalErrorButton : public SimpleButtonComponent {
 public:
  explicit FatalErrorButton(Props textProps = {});

 protected:
  Props getExtraImageProps() const override { return {{SCALE, 0.75}, {SMOOTHING, "trilinear"}}; }
  Props getExtraTextProps() const override { return textProps_; }

 private:
  Props textProps_;
};

/// After an error from which the game does not recover by itself.
class FatalErrorPopUp : public BoxPopup {
 public:
  Event<> ACCEPT{"ERROR_POPUP_ACCEPT_EVENT"};

 protected:
  void draww() override;
};

class FatalErrorPopUpController : public CentredPopupController<FatalErrorPopUp> {
 public:
  void start(const Value::List& carry) override;
};

/// While the server cannot be reached. The navigator closes it.
class NetworkConnectionPopup : public BoxPopup {
 protected:
  void draww() override;

 private:
  static void tryAgain();
};
using NetworkConnectionController = CentredPopupController<NetworkConnectionPopup>;

/// The server answers slowly.
class PingTimeoutPopup : public BoxPopup {
 protected:
  void draww() override;
};
using PingTimeoutController = CentredPopupController<PingTimeoutPopup>;

/// The end: it has no way out.
class MobileBlockPopup : public BoxPopup {
 protected:
  void draww() override;
};
using MobileBlockPopupController = CentredPopupController<MobileBlockPopup>;

}  // namespace varlo
