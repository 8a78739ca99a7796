#pragma once

#include "qorbin/time/timestamp.h"
#include "varlo/hud/popups/popup.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// The button RELOAD.
class FatalErrorButton : public SimpleButtonComponent {
 public:
  explicit FatalErrorButton(Props textProps = {});

 protected:
  Props getExtraImageProps() const override { return {{SCALE, 0.75}, {SMOOTHING, "trilinear"}}; }
  Props getExtraTextProps() const override { return textProps_; }

 private:
  Props textProps_;
};

/// Shown after an error that needs a reload.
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

/// Shown while the server cannot be reached. The navigator closes it.
class NetworkConnectionPopup : public BoxPopup {
 protected:
  void draww() override;

 private:
  void tryAgain();

  Clock wait_;  ///< since the popup has opened, or has given up an answer
  /// How many seconds an answer may take. Grows, so that a slow one is not given up again and again.
  double patience_ = 3;
};
using NetworkConnectionController = CentredPopupController<NetworkConnectionPopup>;

/// Tells the player that the server is slow.
class PingTimeoutPopup : public BoxPopup {
 protected:
  void draww() override;
};
using PingTimeoutController = CentredPopupController<PingTimeoutPopup>;

/// Tells the player that the game cannot be used. It cannot be closed.
class MobileBlockPopup : public BoxPopup {
 protected:
  void draww() override;
};
using MobileBlockPopupController = CentredPopupController<MobileBlockPopup>;

}  // namespace varlo
