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

/// What has become of a gift that was not delivered.
enum class GiftOutcome {
  KEPT,  ///< it could not be sent, and is a spare one
  GONE,  ///< the server knows no such spare gift: it had arrived after all
};

/// How the chat's model reaches the game. It never touches a screen.
class ZuvClientServices : public Object {
 public:
  virtual bool shouldActivateZuv() const;
  virtual Ref<RemoteDataSource> getZuvRemoteDataSource() const;
  virtual DataHandler& getZuvDataHandler() const;

  virtual void showZuv() {}
  virtual void hideZuv() {}
  /// Opens the window on that conversation alone: the way back leads to the game.
  virtual void visitChat(const Ref<ZuvChat>& chat) {}
  /// After a load, and after all news of one answer.
  virtual void resort(const Ref<ZuvChats>& chats) {}
  /// All chats are new objects. Null when the player has left his account.
  virtual void notifyZuvChats(const Ref<ZuvChats>& chats) {}
  /// Not for the echo of what was posted here. A load tells of the newest in each chat that was missed.
  virtual void notifyZuvMessage(const Ref<ZuvChat>& chat, const Ref<ZuvMessage>& message) {}
  virtual void notifyMember(const Ref<ZuvChat>& chat, const Ref<ZuvMember>& member) {}
  virtual void notifyZuvChat(const Ref<ZuvChat>& chat) {}
  virtual void notifyProfile(const ZuvProfile& profile) {}
  /// The money is booked and locked; who shows it unlocks it.
  virtual void notifyBountyCollect(const StatsMoney& money, bool invite) {}
  virtual void notifyRemoteProperties() {}
  /// Once for each post, and never from within `post`.
  virtual void notifyZuvPostStatus(int receipt, bool delivered) {}
  virtual void notifyAvailable(bool available) {}
  /// Something that the player has done in a chat may not have reached the server.
  virtual void notifyActionLost() {}
  virtual void notifyGiftPurchased(const Ref<ZuvContact>& contact, const Ref<Product>& product) {}
  virtual void notifyGiftNotSent(GiftOutcome outcome) {}
  virtual void notifyfbStatsChange(bool connected) {}
  virtual void notifyInvitableFriends(const Ref<XInvitableFriends>& friends) {}
};

/// Another chat that rides on the polls and loads of this one: that with the support.
class ZuvCompanion {
 public:
  /// Whether it takes part.
  virtual bool initiate() = 0;
  virtual void pool() = 0;
  virtual void reload() = 0;
  virtual void remoteProblemHandler(const Ref<Dto>& request) = 0;
  /// Another account has come to this device; `initiate` follows.
  virtual void reset() = 0;

 protected:
  ~ZuvCompanion() = default;
};

}  // namespace varlo
