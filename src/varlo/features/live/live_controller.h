#pragma once

#include "domain/games/gamee.h"
#include "qorbin/collections/hashtable.h"
#include "varlo/base.h"

namespace varlo {

/// Asks what is happening in the casino. `count` numbers the requests since the start of the program, from 0.
class LiveRequest : public RequestDto, public CheckPidNullDto, public Resendable {
 public:
  explicit LiveRequest(int count = 0) : count_(count) {}
  void fields(Fields& f) override;

 private:
  std::int32_t count_;
};

/// The server answers a `LiveRequest` with several messages. This is the last one, so the answer is complete
/// when it arrives.
class LiveReply : public ReplyDto {};

class GameReport : public ReplyDto {
 public:
  std::int32_t playersConnected = 0;

  void fields(Fields& f) override { f.int32("playersConnected", playersConnected); }
  std::string toString() override { return "GameReport[" + std::to_string(playersConnected) + "]"; }
};

class GameReports : public ReplyDto {
 public:
  /// The report that tells how many people are playing the game. May be null.
  Ref<GameReport> getGameReport(const Gamee& game) const { return reports_.get(game.normalize()); }
  std::int64_t playersConnected() const;

  void fields(Fields& f) override;

 private:
  Hashtable<Ref<Gamee>, Ref<GameReport>> reports_;
};

/// A HUD that shows what is happening in the casino.
class LiveServices {
 public:
  /// Called once, when the server's first answer about games and offers is complete. From then on they can be
  /// shown.
  virtual void notifyLiveReady() = 0;
  /// Shows an offer on the store button. `displayingItem` is the name of the offer's feature item. Without a
  /// name the button shows its plain label.
  virtual void updateStoreLabel(std::string_view displayingItem = {}) = 0;

 protected:
  ~LiveServices() = default;
};

/// Updates the data about games and offers, and starts the missions. The first answer makes the feature items
/// available.
class LiveController : public Object {
 public:
  static inline One<LiveController> ME;
  static constexpr int TICKS_PER_POLL = 5;

  /// Starts the missions and the regular requests for news. Call this once, after the welcome.
  void initiate();
  /// Sends a `LiveRequest` as soon as the engine's channel is open. Throws before the welcome.
  void request();
  /// Requests the missions again if they may be out of date. Call this when the player opens the missions.
  void checkRequest();

  bool ready() const { return ready_; }
  /// How many people are playing each game, as the server has last reported. May be null.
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
