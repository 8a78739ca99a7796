#pragma once

#include "qorbin/time/timestamp.h"
#include "varlo/features/support/quibo_chat.h"

namespace varlo {

/// Gives all messages of the support chat their names on the wire.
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
  std::string primary;  ///< the screens that show
  std::optional<std::string> secondary;

  void fields(Fields& f) override;
};

/// Closes it.
class QuiboZipping : public QuiboRequest {
 public:
  explicit QuiboZipping(int rating = 0) : rating_(rating) {}
  void fields(Fields& f) override;

 private:
  std::int32_t rating_;
};

/// Posts leave one after the other, so that they arrive as they were written.
class QuiboPostPlayer : public QuiboRequest, public Ordered {
 public:
  std::string text;
  int receipt = 0;     ///< does not travel
  Callback<> handled;  ///< called when its answer has been

  void answered() override;
  void fields(Fields& f) override;
  std::string toString() override {
    return "QuiboPostPlayer[#" + std::to_string(text.size()) + "," + std::to_string(receipt) + "]";
  }
};

// --- what is answered, beside the chat itself

/// Somebody is there to answer. That holds for a little while.
class QuiboAvailable : public QuiboReply, public LogIgnore {
 public:
  bool expired() const { return arrival_.millis() > 40'000; }

 private:
  qorbin::Clock arrival_;
};

class QuiboRecentActivities : public QuiboReply, public LogIgnore {
 public:
  std::vector<Value> activities;  ///< items; what is none is passed over

  void fields(Fields& f) override;
  std::string toString() override {
    return "QuiboRecentActivities[" + std::to_string(activities.size()) + "]";
  }
};

}  // namespace varlo
