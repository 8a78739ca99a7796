#pragma once

#include "varlo/features/chat/zuv_wire.h"

namespace engine {
class DataHandler;
class RemoteDataSource;
}  // namespace engine

namespace domain {
class Product;
}

namespace varlo {

/// Why a gift was not delivered.
enum class GiftOutcome {
  KEPT,  ///< the gift could not be sent; the player can send it later without paying again
  GONE,  ///< the server has no such gift any more, because it had been delivered before
};

/// What the chat's model needs from the game. The model knows no screens.
class ZuvClientServices : public Object {
 public:
  virtual bool shouldActivateZuv() const;
  virtual Ref<RemoteDataSource> getZuvRemoteDataSource() const;
  virtual DataHandler& getZuvDataHandler() const;

  virtual void showZuv() {}
  virtual void hideZuv() {}
  /// Opens the chat's window with this conversation. Going back closes the window.
  virtual void visitChat(const Ref<ZuvChat>& chat) {}
  /// Sorts the list of chats on the screen again. Called when something in the chats has changed.
  virtual void resort(const Ref<ZuvChats>& chats) {}
  /// Called with all chats of the player when they have been loaded. Null means that the player has switched
  /// accounts, so the old chats must disappear.
  virtual void notifyZuvChats(const Ref<ZuvChats>& chats) {}
  /// Called for a new message, but not for those that were written on this device. After a load it is called
  /// for the newest unread message of each chat.
  virtual void notifyZuvMessage(const Ref<ZuvChat>& chat, const Ref<ZuvMessage>& message) {}
  virtual void notifyMember(const Ref<ZuvChat>& chat, const Ref<ZuvMember>& member) {}
  virtual void notifyZuvChat(const Ref<ZuvChat>& chat) {}
  virtual void notifyProfile(const ZuvProfile& profile) {}
  /// The player has collected the reward for a friend. Its money is booked but locked: the counters do not
  /// show it until the screen that celebrates it unlocks it.
  virtual void notifyBountyCollect(const StatsMoney& money, bool invite) {}
  virtual void notifyRemoteProperties() {}
  /// Called once for each message that the player has sent. Tells whether the server has received it.
  virtual void notifyZuvPostStatus(int receipt, bool delivered) {}
  virtual void notifyAvailable(bool available) {}
  /// Called when a change that the player has made in a chat may not have reached the server.
  virtual void notifyActionLost() {}
  /// Called when the server does not allow what the player wanted in a group.
  virtual void notifyActionRefused() {}
  virtual void notifyGiftPurchased(const Ref<ZuvContact>& contact, const Ref<Product>& product) {}
  virtual void notifyGiftNotSent(GiftOutcome outcome) {}
  virtual void notifyfbStatsChange(bool connected) {}
  virtual void notifyInvitableFriends(const Ref<XInvitableFriends>& friends) {}
};

/// A HUD with buttons that lead to the chat and show that there are unread messages.
class ZuvServices {
 public:
  virtual bool isFriend(const UserInfo& user) const = 0;
  /// Opens the popup in which the player can invite `user` to become a friend.
  virtual void showPopupZuvInvite(const Ref<UserInfo>& user) = 0;
  // Open pages of the chat.
  virtual void goToZuvGiftList() = 0;
  virtual void goToZuvInviteFriend() = 0;

  /// Shows that there are unread messages: on the menu button and, in the menu, on the button of the chat or
  /// of support.
  virtual void notifyZuv(bool supportMessage = false) = 0;
  virtual void resetNotificationZuv() = 0;
  /// Enables or disables the menu's chat button.
  virtual void setZuvAvailable(bool available) = 0;

 protected:
  ~ZuvServices() = default;
};

/// The chat with support. It asks the server for news whenever the friends' chat does.
class ZuvCompanion {
 public:
  /// Called when the friends' chat starts, and after each `reset`. Returns whether this player uses the chat
  /// with support. If not, `pool`, `reload` and `remoteProblemHandler` are not called.
  virtual bool initiate() = 0;
  virtual void pool() = 0;
  virtual void reload() = 0;
  virtual void remoteProblemHandler(const Ref<Dto>& request) = 0;
  /// Called when the player has switched accounts. Must forget the old account's data. After this, `initiate`
  /// is called for the new account.
  virtual void reset() = 0;

 protected:
  ~ZuvCompanion() = default;
};

}  // namespace varlo
