#pragma once

#include <string>

#include "domain/money/stats_money.h"
#include "qorbin/collections/hashtable.h"

namespace domain {

// Small features that the server starts. Each has one or two messages and a controller.

/// The server's answer when a gift was claimed through a link.
class CrossOfferResponse : public ReplyDto {
 public:
  bool expired = false;
  bool alreadyCollected = false;
  std::string message;

  void fields(Fields& f) override;
};

class CrossOfferCollect : public DirectRequestDto {
 public:
  using DirectRequestDto::DirectRequestDto;
  // the log must not show the gift's code, because whoever has the code can collect the gift
  std::string toString() override { return "CrossOfferCollect[]"; }
};

/// Collects a gift for the player when he opens the game through a link that contains one.
class CrossOfferController : public Object {
 public:
  static inline Singleton<CrossOfferController> ME;

  /// Looks for a gift's code in the parameters of a link into the game. Removes the code from them, and
  /// claims the gift.
  void processDeepLinkVariables(Hashtable<std::string, std::string>& variables);
  void execute(const Ref<CrossOfferResponse>& response);
  /// Tells the player whether he got the gift that he has claimed through a link: now if the server has
  /// answered already, otherwise when it answers. Call this when messages can be shown.
  void dispatch();

 private:
  Ref<CrossOfferResponse> response_;
  bool locked_ = true;
};

class InboxxMessage : public ReplyDto {
 public:
  std::int32_t id = 0;
  std::int32_t deliver = 0;
  std::string title;
  std::string message;
  std::string buttonText;
  std::string buttonUrl;
  std::string imgUrl;

  /// True when the letter's button leads to a screen of the game, false when it leads to a web page.
  bool deepLinkButton() const { return buttonUrl.find("goto") != std::string::npos; }
  bool externalLinkButton() const { return !buttonUrl.empty() && !deepLinkButton(); }
  const std::string& deepLink() const { return buttonUrl; }
  const std::string& externalLink() const { return buttonUrl; }

  void fields(Fields& f) override;
};

class InboxxMessages : public ReplyDto {
 public:
  LinkedList<Ref<InboxxMessage>> list;

  void fields(Fields& f) override { f.objects("list", list); }
  std::string toString() override { return "InboxxMessages[" + std::to_string(list.size()) + "]"; }
};

class InboxxReadRequest : public DirectRequestDto {
 public:
  InboxxReadRequest() = default;
  InboxxReadRequest(const InboxxMessage& message, bool pressed)
      : DirectRequestDto(message.id, message.deliver, pressed) {}
};

/// A HUD that shows the server's letters.
class InboxServices {
 public:
  virtual void notifyInboxMessages() = 0;

 protected:
  ~InboxServices() = default;
};

/// Keeps the server's letters until the player has read them.
class InboxxController : public Object {
 public:
  static inline Singleton<InboxxController> ME;

  /// Adds letters from the server to the list of unread letters. Skips those that are already in the list.
  void execute(const Ref<InboxxMessages>& messages);
  bool available() const { return !list_.empty(); }
  Ref<InboxxMessage> message() const { return list_.getFirst(); }
  /// Removes a letter that the player has read, and tells the server.
  void consume(const Ref<InboxxMessage>& message, bool pressed = false);
  /// The player has opened the given screen. Marks the letters as read whose button leads there.
  void notifyVisit(const std::string& screen);
  void clear() { list_.clear(); }

 private:
  LinkedList<Ref<InboxxMessage>> list_;
};

/// A reply from the server with any named values, for features that have no message class of their own.
class Packet : public ReplyDto {
 public:
  const Value& asObject(const std::string& name) const { return values_.get(name); }
  std::int32_t asInt(const std::string& name) const;    ///< the value if it is a whole number, else 0
  bool asBoolean(const std::string& name) const;        ///< the value if it is a Boolean, else false
  std::string asString(const std::string& name) const;  ///< the value if it is a text, else ""
  std::optional<Date> asDate(const std::string& name) const;
  std::vector<std::string> asArray(const std::string& name, char delimiter = ',') const;

  void fields(Fields& f) override;
  std::string toString() override { return "Packet[" + values_.toString() + "]"; }

 private:
  Hashtable<std::string, Value> values_;
};

class Packets : public ReplyDto {
 public:
  std::string key;
  LinkedList<Ref<Packet>> list;

  template <class Predicate>
  LinkedList<Ref<Packet>> filter(Predicate predicate) const {
    return list.clone().retain(predicate);
  }

  void fields(Fields& f) override;
  std::string toString() override { return "Packets[" + key + "," + std::to_string(list.size()) + "]"; }
};

class PacketsRequest : public RequestDto {
 public:
  explicit PacketsRequest(std::string key = "") : key_(std::move(key)) {}
  PacketsRequest& pushInt(const std::string& name, int value) {
    return pushString(name, std::to_string(value));
  }
  PacketsRequest& pushString(const std::string& name, const std::string& text) {
    params_.put(name, text);
    return *this;
  }

  void fields(Fields& f) override;

 private:
  std::string key_;
  Hashtable<std::string, std::string> params_;
};

/// The reward for liking the game's page in the social network.
class FanpageLike : public ReplyDto {
 public:
  Ref<StatsMoney> payout;

  void fields(Fields& f) override { f.object("payout", payout); }
};

class FanpageLikeCollection : public RequestDto {};

class FanpageLikeController : public Object {
 public:
  static inline Singleton<FanpageLikeController> ME;

  void execute(const Ref<FanpageLike>& reward);
  bool available() const { return money_ && !collected_; }
  const Ref<CollectableMoney>& money() const { return money_; }
  /// Shows the reward for liking the game's page, with a button to collect it. Throws when there is no
  /// reward.
  void notifyCollection();

 private:
  Ref<CollectableMoney> money_;
  bool collected_ = false;
};

/// A message that the player has written to us.
class Feedback : public RequestDto, public LogIgnore {
 public:
  explicit Feedback(std::string message = "") : message_(std::move(message)) {}
  void fields(Fields& f) override { f.secret().text("message", message_); }

 private:
  std::string message_;
};

class FeedbackController : public Object {
 public:
  static inline Singleton<FeedbackController> ME;
  void dispatch(const std::string& message);
};
using VarloFeedbackController = FeedbackController;

/// The player's postal address.
class PlayerAddress : public RequestReplyDto, public LogIgnore {
 public:
  static inline Current<PlayerAddress> ME;
  static void execute(const Ref<PlayerAddress>& address) { ME = address; }

  std::string name, phone, address, city, state, postCode, country;
  std::int32_t optin = 0;

  void fields(Fields& f) override;
};

}  // namespace domain
