#pragma once

#include "domain/shared_numbers.h"
#include "varlo/features/chat/chat_line.h"
#include "varlo/features/chat/zuv_client_services.h"
#include "varlo/features/support/quibo_wire.h"

namespace engine {
class Ack;
}

namespace varlo {

/// What the support chat's model needs from the game.
class QuiboClientServices : public Object {
 public:
  virtual bool shouldActivateQuibo() const { return true; }
  /// Asks support for help with `subject`, such as `QuiboKickoff::STORE`, and shows the chat with support.
  /// Help buttons call this.
  virtual void initQuiboChat(const std::string& subject) {}

  /// Called when the server has sent the chat, which is a new object each time. Called with null when the
  /// player has switched accounts.
  virtual void notifyQuiboChat(const Ref<QuiboChat>& chat) {}
  /// Tells whether a post has reached the server. Called once for each post, and never during `post`.
  virtual void notifyQuiboPostStatus(int receipt, bool delivered) {}
  virtual void notifyQuiboMetaMessage(const Ref<QuiboChat>& chat, const Ref<QuiboMetaMessage>& meta) {}
  /// Called for a new message, but not for those that were written on this device.
  virtual void notifyQuiboMessage(const Ref<QuiboChat>& chat, const Ref<QuiboMessage>& message) {}
  virtual void notifyAvailabilityStatusChange(bool available) {}
  /// Called when a ticket could not be opened or closed, because the request did not arrive.
  virtual void notifyQuiboUnreachable() {}
};

/// The chat with support. Its messages go through the connection of the friends' chat. A moderator gets the
/// chat of the player whom he is helping.
class QuiboController : public Object, public ZuvCompanion {
 public:
  static inline Singleton<QuiboController> ME;
  static constexpr int MAX_TEXT_LENGTH = shared::LONGEST_SUPPORT_TEXT;

  bool initiate() override;
  void reload() override;
  void pool() override;
  void remoteProblemHandler(const Ref<Dto>& request) override;
  void reset() override;

  /// the player's chat with support; null before the first load
  const Ref<QuiboChat>& chat() const { return chat_; }
  bool shouldDisplay() const { return chat_ && chat_->shouldDisplay(); }
  const Ref<UserInfo>& meAsModerator() const { return meAsModerator_; }

  static bool hasSettingsAccess();
  static bool hasStoreAccess();
  /// Whether support is available for this player now.
  bool available() const { return (hasSettingsAccess() || hasStoreAccess()) && pulse_ && !pulse_->expired(); }
  bool isSettingsAvailable() const { return hasSettingsAccess() && available(); }
  bool isStoreAvailable() const { return hasStoreAccess() && available(); }

  /// Sends a text to the chat with support. Returns a message to show until `notifyQuiboPostStatus` tells
  /// whether the text has arrived. Null when the text cannot be sent.
  Ref<QuiboMessage> post(const std::string& text);
  // `kickoff` opens a ticket, and `zip` closes it with a rating. Both return false when the request could not
  // be sent.
  bool kickoff(const std::string& subject);
  bool zip(int rating);
  /// Tells the server that the player has read the messages. They count as unread until the server confirms
  /// it.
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
  ChatLine line_;
};

}  // namespace varlo
