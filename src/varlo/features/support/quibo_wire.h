#pragma once

#include "qorbin/time/timestamp.h"
#include "varlo/features/support/quibo_chat.h"

namespace varlo {

/// Registers the names of all messages of the support chat.
void registerQuiboClasses(AmfAliases& aliases);

// --- what is asked; the envelope says who asks

class QuiboRequest : public RequestDto {
 public:
  void fields(Fields& f) override;
};

class QuiboLoadPlayer : public QuiboRequest {};

class QuiboPoolPlayer : public QuiboRequest, public LogIgnore {
 public:
  void fields(Fields& f) override;

 private:
  static inline std::int32_t count_ = 0;
};

class QuiboReadNotification : public QuiboRequest {
 public:
  explicit QuiboReadNotification(int pid = 0) : pid_(pid) {}
  void fields(Fields& f) override;

 private:
  std::int32_t pid_;
};

/// Opens a ticket.
class QuiboKickoff : public QuiboRequest {
 public:
  static constexpr const char *STORE = "STORE", *GAME_BUG = "GAME_BUG", *HOW_TO_PLAY = "HOW_TO_PLAY",
                              *MARATHON = "MARATHON", *VIP = "VIP", *OTHERS = "OTHERS";

  std::string subject;
  std::string primary;  ///< the open screens
  std::optional<std::string> secondary;

  void fields(Fields& f) override;
};

/// Closes a ticket.
class QuiboZipping : public QuiboRequest {
 public:
  explicit QuiboZipping(int rating = 0) : rating_(rating) {}
  void fields(Fields& f) override;

 private:
  std::int32_t rating_;
};

/// A message to send. Posts are sent one after the other, so that they arrive in the right order.
class QuiboPostPlayer : public QuiboRequest, public Ordered {
 public:
  std::string text;
  int receipt = 0;     ///< not sent
  Callback<> handled;  ///< called when the server's answer to this message has been handled

  void answered() override;
  void fields(Fields& f) override;
  std::string toString() override {
    return "QuiboPostPlayer[#" + std::to_string(text.size()) + "," + std::to_string(receipt) + "]";
  }
};

// --- what is answered, beside the chat itself

/// Reports that support is available. If the server does not repeat this within 40 seconds, support no longer
/// counts as available.
class QuiboAvailable : public QuiboReply, public LogIgnore {
 public:
  bool expired() const { return arrival_.seconds() > 40; }

 private:
  qorbin::Clock arrival_;
};

class QuiboRecentActivities : public QuiboReply, public LogIgnore {
 public:
  /// new messages and events of the chat; anything else in this list is ignored
  std::vector<Value> activities;

  void fields(Fields& f) override;
  std::string toString() override {
    return "QuiboRecentActivities[" + std::to_string(activities.size()) + "]";
  }
};

}  // namespace varlo
