#pragma once

#include "domain/games/gamee.h"
#include "qorbin/collections/hashtable.h"
#include "varlo/base.h"

namespace varlo {

/// The request of the live poll. `count` is 0 for the first request and grows by one with each.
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

/// The part of the HUD that shows news about games and offers.
class LiveServices {
 public:
  /// Called once, when the server's first answer about games and offers is complete. From then on they can be
  /// shown.
  virtual void notifyLiveReady() = 0;
  /// Shows an offer on the store button. `displayingItem` is the offer's name, such as "DailyDealItem".
  /// Without a name the button shows its plain label.
  virtual void updateStoreLabel(std::string_view displayingItem = {}) = 0;

 protected:
  ~LiveServices() = default;
};

/// Regularly asks the server for news about games and offers. Also starts the missions.
class LiveController : public Object {
 public:
  static inline Singleton<LiveController> ME;
  static constexpr int TICKS_PER_POLL = 5;

  /// Starts the missions and the regular requests for news. Call this once, after the welcome.
  void initiate();
  /// Asks the server for news about games and offers, as soon as the connection is open. Throws before the
  /// welcome.
  void request();
  /// Requests the missions again if they may be out of date. Call this when the player opens the missions.
  void checkRequest();

  bool ready() const { return ready_; }
  /// The number of players in each game, as the server has last reported. Null before the first report.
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
