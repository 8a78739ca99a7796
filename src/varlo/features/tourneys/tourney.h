#pragma once

#include <optional>
#include <string>
#include <vector>

#include "domain/games/gamee.h"
#include "domain/money/stats_money.h"
#include "domain/player/user_info.h"
#include "qorbin/collections/hashtable.h"
#include "qorbin/statics.h"
#include "qorbin/time/timestamp.h"
#include "varlo/base.h"

namespace varlo {

// Tournaments are contests in one game for a limited time. The server runs them. These objects never change;
// every reply brings new ones.

/// Defines how points are earned.
class TourneyType : public ReplyDto {
 public:
  /// Whether players earn points with the money that they win, divided by the stake.
  virtual bool pointsMode() const { return true; }
  /// Whether players earn points with patterns. Each pattern has its own points.
  bool patternMode() const { return !pointsMode(); }
  virtual int getPatternPoints(const std::string& patternId) const { return 0; }
};

class PointsTourneyType : public TourneyType {
 public:
  void fields(Fields&) override {}
  std::string toString() override { return "PoiTType[]"; }
};

class MultiPatternTourneyType : public TourneyType {
 public:
  Hashtable<std::string, std::int32_t> patterns;  ///< how many points each pattern gives

  bool pointsMode() const override { return false; }
  int getPatternPoints(const std::string& patternId) const override { return patterns.get(patternId); }
  void fields(Fields& f) override;
  std::string toString() override { return "MPatTType[" + patterns.toString() + "]"; }
};

class TourneyEntryCriteria : public ReplyDto {
 public:
  std::int32_t minStars = 0;
  std::int32_t minLevel = 0;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// The room and the rules of a tournament.
class TourneyContext : public ReplyDto {
 public:
  std::string name;  ///< a key of the dictionary
  Ref<TourneyType> type;
  Ref<Gamee> game;  ///< the game
  std::int32_t durationInMinutes = 0;
  Ref<TourneyEntryCriteria> entryCriteria;
  bool feature = false;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// A place in a ranking.
class TourneyPost : public ReplyDto {
 public:
  Ref<UserInfo> uinfo;
  std::int32_t index = 0;  ///< counted from 0
  std::int32_t points = 0;
  Ref<StatsMoney> prize;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// A tournament. After reading, context, type, game, date and pool are never null.
class Tourney : public ReplyDto {
 public:
  enum Phase : std::int32_t { QUEUED, WARMING_UP, RUNNING, COOLING_DOWN, TERMINATED };
  /// so long before a tournament starts, its phase changes from QUEUED to WARMING_UP
  static constexpr double WARM_UP = Statics::MINUTE;

  Ref<TourneyContext> context;
  std::int32_t tourneyId = 0;
  std::int32_t phase = QUEUED;
  // Milliseconds until the tournament starts and ends, counted from when the server sent this message. -1
  // when the tournament waits for a round to start or end.
  std::int32_t millisToStartt = 0;
  std::int32_t millisToFinishh = 0;
  Date startDate;
  Ref<StatsMoney> pool;
  std::int32_t players = 0;
  Ref<TourneyPost> p1, p2, p3;  ///< the players on the first three places; null for a place without a player

  bool active() const { return phase >= WARMING_UP && phase <= COOLING_DOWN; }
  bool pendingStart() const { return millisToStartt == -1; }
  bool pendingFinish() const { return millisToFinishh == -1; }
  // Milliseconds until the tournament starts and ends. They count down from the arrival of the message, and
  // continue below 0.
  double millisToStart() const { return millisToStartt - age_.millis(); }
  double millisToFinish() const { return millisToFinishh - age_.millis(); }
  double age() const { return age_.seconds(); }  ///< seconds since this message has arrived
  /// Milliseconds until the next phase of the tournament. 0 or less when only the server knows when that
  /// begins.
  double millisToNextPhase() const;
  /// The part of the running time that is left, 0 to 1.
  double millisToFinishFraction() const;

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  Clock age_;
};

// --- replies

/// The tournaments of one game.
struct FilteredTourneyQueue {
  const Gamee* gamee;
  std::vector<Ref<Tourney>> tourneys = {};
  Ref<Tourney> activeTourney = {};

  std::string toString() const;
};

class TourneyQueue : public ReplyDto, public SinglesInterceptable {
 public:
  std::vector<Ref<Tourney>> tourneys;

  /// Returns the tournaments of one room. Throws when two of them are active.
  FilteredTourneyQueue filter(const Gamee& game) const;
  void fields(Fields& f) override;
  std::string toString() override { return "TQueue[" + std::to_string(tourneys.size()) + "]"; }
};

class TourneyStatus : public ReplyDto {
 public:
  Ref<Tourney> tourney;
  std::int32_t myIndex = -1;          ///< the player's place, from 0; -1 while the player does not take part
  std::vector<Ref<TourneyPost>> pos;  ///< a part of the ranking, including the player's line

  void fields(Fields& f) override;
  std::string toString() override;
};

class TourneyStats : public ReplyDto {
 public:
  std::int32_t p1 = 0, p3 = 0, p25 = 0;
  void fields(Fields& f) override;
};

class TourneyEnded : public ReplyDto {
 public:
  std::int32_t tourneyId = 0;
  void fields(Fields& f) override { f.int32("tourneyId", tourneyId); }
};

class TourneyBoughtIn : public ReplyDto {
 public:
  std::int32_t tourneyId = 0;
  void fields(Fields& f) override { f.int32("tourneyId", tourneyId); }
};

class TourneyWinners : public ReplyDto {
 public:
  Ref<TourneyStatus> topStatus;
  Ref<TourneyPost> myPos;
  void fields(Fields& f) override;
};

// --- requests

class TourneyQueueRequest : public RequestDto, public SinglesInterceptable {
 public:
  void fields(Fields& f) override;
};

class TourneyStatsRequest : public RequestDto, public SinglesInterceptable {};

class TourneyRequest : public RequestDto, public SinglesInterceptable {
 public:
  explicit TourneyRequest(int id = 0) : tourneyId(id) {}
  std::int32_t tourneyId;
  void fields(Fields& f) override { f.int32("tourneyId", tourneyId); }
};
struct TourneyBuyIn : TourneyRequest, Lasting {
  using TourneyRequest::TourneyRequest;
};
struct TourneyBoughtInCheck : TourneyRequest {
  using TourneyRequest::TourneyRequest;
};
struct TourneyTopStatusRequest : TourneyRequest {
  using TourneyRequest::TourneyRequest;
};
struct TourneyWinnersRequest : TourneyRequest {
  using TourneyRequest::TourneyRequest;
};

/// Reports the player's points and stakes since the last report. Money is counted in multiples of the room's
/// stake. Writing the message sets both numbers to 0, so that nothing is counted twice.
class TourneyPoints : public TourneyRequest, public Lasting {
 public:
  using TourneyRequest::TourneyRequest;

  std::int32_t points = 0;
  std::int32_t stakes = 0;

  void addPoints(int n) { points += n; }
  void addMoney(const StatsMoney& won);
  void addStakes(const StatsMoney& spent);
  bool filled() const { return points > 0; }

  Callback<bool> ended;  ///< called with whether the server has answered
  void answered() override { ended(true); }
  void refused() override { std::tie(points, stakes) = written_; }
  void failed() override { ended(false); }
  void fields(Fields& f) override;
  std::string toString() override;

 private:
  static int inStakes(const StatsMoney& money);

  std::pair<std::int32_t, std::int32_t> written_;  ///< the points and stakes that were sent last
};

}  // namespace varlo
