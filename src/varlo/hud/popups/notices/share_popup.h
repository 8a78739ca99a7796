#pragma once

#include <string>

#include "varlo/hud/popups/popup.h"

namespace varlo {

/// Offers to share a win with friends. Carry: the component with the picture, the room, a `ShareContext`.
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

/// Offers to connect to the social network, or tells the player that this device does not support it.
class FacebookConnectionPopup : public BoxPopup {
 public:
  /// For guests, the text explains the advantages and there is no button to sign out.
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
  /// `connect` is called when the player has agreed to connect.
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
