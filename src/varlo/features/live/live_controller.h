#pragma once

#include "domain/games/gamee.h"
#include "qorbin/collections/hashtable.h"
#include "varlo/base.h"

namespace varlo {

/// Asks what is going on in the casino. The first of a run has the count 0.
class LiveRequest : public RequestDto, public CheckPidNullDto, public Resendable {
 public:
  explicit LiveRequest(int count = 0) : count_(count) {}
  void fields(Fields& f) override;

 private:
  std::int32_t count_;
};

/// Ends the answer to it.
class LiveReply : public ReplyDto {};

class GameReport : public ReplyDto {
 public:
  std::int32_t playersConnected = 0;

  void fields(Fields& f) override { f.int32("playersConnected", playersConnected); }
  std::string toString() override { return "GameReport[" + std::to_string(playersConnected) + "]"; }
};

class GameReports : public ReplyDto {
 public:
  /// Null for a game without one.
  Ref<GameReport> getGameReport(const Gamee& game) const { return reports_.get(game.normalize()); }
  std::int64_t playersConnected() const;

  void fields(Fields& f) override;

 private:
  Hashtable<Ref<Gamee>, Ref<GameReport>> reports_;
};

/// Keeps the picture of the casino fresh, and starts the missions. With its first answer the feature items come.
class LiveController : public Object {
 public:
  static inline One<LiveController> ME;
  static constexpr int TICKS_PER_POLL = 5;

  /// Once, after the welcome.
  void initiate();
  /// Throws before the welcome; waits for the engine's channel.
  void request();
  /// The player is about to look at the missions.
  void checkRequest();

  bool ready() const { return ready_; }
  /// Null until the server has sent some.
  const Ref<GameReports>& reports() const { return reports_; }

 private:
  void onPing(int tick);
  void onReply(const Ref<LiveReply>&);
  void onReports(const Ref<GameReports>& reports) { reports_ = reports; }

  Ref<GameReports> reports_;
  int liveRequestCount_ = 0;
  bool initiated_ = false;
  bool ready_ = false;
};

}  // namespace varlo
