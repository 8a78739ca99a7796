#pragma once

#include "varlo/features/chat/zuv_client_services.h"
#include "varlo/features/support/quibo_wire.h"

namespace engine {
class Ack;
}

namespace varlo {

/// How the support chat's model reaches the game.
class QuiboClientServices : public Object {
 public:
  virtual bool shouldActivateQuibo() const { return true; }
  /// For the help buttons of the game: opens a ticket on one of the subjects of `QuiboKickoff`, and the window.
  virtual void initQuiboChat(const std::string& subject) {}

  /// It has taken the place of the one before. Null when the player has left his account.
  virtual void notifyQuiboChat(const Ref<QuiboChat>& chat) {}
  /// Once for each post, and never from within `post`.
  virtual void notifyQuiboPostStatus(int receipt, bool delivered) {}
  virtual void notifyQuiboMetaMessage(const Ref<QuiboChat>& chat, const Ref<QuiboMetaMessage>& meta) {}
  /// Not for the echo of what was posted here.
  virtual void notifyQuiboMessage(const Ref<QuiboChat>& chat, const Ref<QuiboMessage>& message) {}
  virtual void notifyAvailabilityStatusChange(bool available) {}
  /// A ticket could not be opened or closed: its request got lost on the way.
  virtual void notifyQuiboUnreachable() {}
};

/// The chat with the support. It rides on the channel, the polls and the loads of the friends' chat. A moderator
/// gets the chat of the player whom he serves, and is on its other side.
class QuiboController : public Object, public ZuvCompanion {
 public:
  static inline One<QuiboController> ME;
  static constexpr int MAX_TEXT_LENGTH = 256;

  bool initiate() override;
  void reload() override;
  void pool() override;
  void remoteProblemHandler(const Ref<Dto>& request) override;
  void reset() override;

  const Ref<QuiboChat>& chat() const { return chat_; }  ///< null before the first load
  bool shouldDisplay() const { return chat_ && chat_->shouldDisplay(); }
  const Ref<UserInfo>& meAsModerator() const { return meAsModerator_; }

  static bool hasSettingsAccess();
  static bool hasStoreAccess();
  /// Somebody is there to answer this player.
  bool available() const { return (hasSettingsAccess() || hasStoreAccess()) && pulse_ && !pulse_->expired(); }
  bool isSettingsAvailable() const { return hasSettingsAccess() && available(); }
  bool isStoreAvailable() const { return hasStoreAccess() && available(); }

  /// What to show until `notifyQuiboPostStatus` tells of its receipt. Null when it cannot be sent.
  Ref<QuiboMessage> post(const std::string& text);
  // Both answer whether the request has left.
  bool kickoff(const std::string& subject);
  bool zip(int rating);
  /// The marks change when the server tells of it.
  void notifyRead();

 private:
  bool send(const Ref<QuiboRequest>& request);
  void onChat(const Ref<QuiboChat>& chat);
  void onActivities(const Ref<QuiboRecentActivities>& news);
  void onItem(const Ref<QuiboAbstractMessage>& item);
  void onAck(const Ref<Ack>& ack);
  void settle(int receipt, bool delivered);
  void checkAvailability();

  Weak<QuiboClientServices> services_;
  Ref<QuiboChat> chat_;
  Ref<UserInfo> meAsModerator_;
  Ref<QuiboAvailable> pulse_;
  std::vector<Ref<QuiboPostPlayer>> postQueue_;  ///< the oldest first
  bool lastAvailableStatus_ = false;
  bool stale_ = false;  ///< news may have got lost: the next poll is a load
};

}  // namespace varlo
