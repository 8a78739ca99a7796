#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// What all ways to invite somebody from outside the game share.
struct Invitations {
  /// Hands the player's link to another app.
  static void share();
  /// For the answer of the social network's dialog.
  static void afterRequest(const Value& answer);
};

/// A block of the invite page, as wide as the window.
class InviteBlock : public TouchableComponent {
 public:
  /// The player wants to choose among his friends on the social network.
  Event<> FACEBOOK_INVITE{"FACEBOOK_INVITE"};

 protected:
  void addGround(int height);
  Ref<MorveskTextField> addLine(const std::string& key, int top, int height, int size, bool onBlue = false);
  void addCentred(const Ref<TouchableComponent>& button, int top, Handler click);
};

/// What a friend who joins is worth.
class BigAlertJoins : public InviteBlock {
 protected:
  void draww() override;
};

/// On a phone: share the link, or go on to the social network. It shares once by itself.
class InviteMobExternalApps : public InviteBlock {
 protected:
  void draww() override;
};

/// On a web page.
class InviteExternalApps : public InviteBlock {
 protected:
  void draww() override;
};

/// Asks through the social network's own dialog, and tells of the reward after the first time.
class InviteFacebook : public InviteBlock {
 protected:
  void draww() override;

 private:
  void onInvite();
  void sendRequest();
  void onAnswer(const Value& answer);

  bool oneSession_ = false;
};

}  // namespace varlo
