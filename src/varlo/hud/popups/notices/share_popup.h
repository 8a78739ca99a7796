#pragma once

#include <string>

#include "varlo/hud/popups/popup.h"

namespace varlo {

/// Offers to tell the friends of a win. Carry: the component of its picture, the room, a `ShareContext`.
class SharePopup : public BoxPopup {
 public:
  explicit SharePopup(const Carry& carry);

 protected:
  void draww() override;

 private:
  void onShare();
  void accept();

  Ref<Component> icon_;
  std::string room_;
  std::string context_;
};
using SharePopupController = CentredPopupController<SharePopup>;

/// Invites the player to the social network, or says that this device has none.
class FacebookConnectionPopup : public BoxPopup {
 public:
  /// A guest is told what he gains, and is never offered to leave.
  FacebookConnectionPopup(bool forGuest, Callback<> connect)
      : forGuest_(forGuest), connect_(std::move(connect)) {}
  void dispose() override;

 protected:
  void draww() override;

 private:
  void drawOffer(const char* titleKey, const char* textKey, bool withIcon);
  void addChoice(const Ref<TouchableComponent>& button, Handler handler);
  void onConnect();
  void onDisconnect();
  void onStatus(bool connected);

  bool forGuest_;
  Callback<> connect_;
  bool connectPressed_ = false;
  bool disconnectPressed_ = false;
};

class FacebookConnectionPopupController : public DynamicScreenController {
 public:
  /// `connect` opens the login screen at the social network.
  explicit FacebookConnectionPopupController(Callback<> connect, bool forGuest = false)
      : connect_(std::move(connect)), forGuest_(forGuest) {}
  void start(const Value::List& carry) override;

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;

 private:
  Callback<> connect_;
  bool forGuest_;
};

struct FacebookGuestConnectionPopupController : FacebookConnectionPopupController {
  explicit FacebookGuestConnectionPopupController(Callback<> connect)
      : FacebookConnectionPopupController(std::move(connect), true) {}
};

}  // namespace varlo
