#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// Common functions for inviting people from outside of the game.
struct Invitations {
  /// Shares the player's link with another app.
  static void share();
  /// Closes the open popup if the player has cancelled the social network's dialog for inviting friends.
  static void afterRequest(const Value& answer);
};

/// A part of the invitation page, as wide as the window.
class InviteBlock : public TouchableComponent {
 public:
  /// Dispatched when the player wants to choose friends from the social network.
  Event<> FACEBOOK_INVITE{"FACEBOOK_INVITE"};

 protected:
  void addGround(int height);
  Ref<MorveskTextField> addLine(const std::string& key, int top, int height, int size, bool onBlue = false);
  void addCentred(const Ref<TouchableComponent>& button, int top, Handler click);
};

/// Shows how many coins the player gets when an invited friend joins.
class BigAlertJoins : public InviteBlock {
 protected:
  void draww() override;
};

/// For phones: a button for sharing the player's link, and one for inviting friends from the social network.
/// Sharing also starts by itself when the page has opened.
class InviteMobExternalApps : public InviteBlock {
 protected:
  void draww() override;
};

/// For web pages.
class InviteExternalApps : public InviteBlock {
 protected:
  void draww() override;
};

/// Invites through the social network's own dialog. After the first invitation, a popup explains the reward.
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
