#pragma once

#include <optional>
#include <string>
#include <vector>

#include "domain/games/gamee.h"
#include "domain/money/stats_money.h"
#include "qorbin/collections/hashtable.h"
#include "qorbin/events/event.h"
#include "varlo/games/room_feed.h"

namespace varlo {

// The bingo rooms that are open, and their rounds of the day. The program with one video-bingo room receives
// none of these.

class BingoFeed;

/// A moment as the player's clock shows it: its local fields read UTC plus the player's hours.
Date inPlayersTime(const std::optional<Date>& sent);

/// A weekly round with a special prize, at an hour of the player's clock.
class SpecialRound : public ReplyDto {
 public:
  std::string roomType;
  Ref<StatsMoney> money;
  Weak<BingoFeed> bingoFeed;

  Ref<RoomFeed> roomFeed() const;
  int getWeekDay() const { return weekDay_; }  ///< 1 is Sunday
  int getTime() const { return hour_ * 3'600'000; }
  int hoursToGo() const;
  bool expired() const { return hoursToGo() <= 0 || hoursToGo() > 24; }

  void fields(Fields& f) override;

 private:
  std::int32_t weekDay_ = 1;
  std::int32_t hour_ = 0;
};

/// The instances of one bingo room, the default one first.
class BingoFeed : public ReplyDto {
 public:
  Ref<Gamee> bingoo;
  std::string engineIp;
  std::vector<Ref<RoomFeed>> roomFeeds;
  std::vector<Ref<SpecialRound>> specialRounds;

  /// Null for a type that is not open.
  Ref<RoomFeed> getRoomFeed(const std::string& roomType) const;
  Ref<RoomFeed> defaultRoomFeed() const { return roomFeeds.empty() ? nullptr : roomFeeds.front(); }
  /// Another feed of the same rooms and rounds, which stay those of this one.
  Ref<BingoFeed> clone() const;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// The latest feed of every bingo room.
class BingoFeeds : public Object {
 public:
  static inline One<BingoFeeds> ME;

  void putFeed(const Gamee& bingoo, const Ref<BingoFeed>& feed) { feeds_.put(bingoo.normalize(), feed); }
  /// Null until there is one.
  Ref<BingoFeed> getFeed(const Gamee& bingoo) const { return feeds_.get(bingoo.normalize()); }
  /// Of all rooms, the next one first.
  std::vector<Ref<SpecialRound>> specialRounds() const;
  /// The instance of the kind that the player played last.
  Ref<RoomFeed> retrieveLastPlayedRoomFeed(const Gamee& bingoo) const;

 private:
  Hashtable<Ref<Gamee>, Ref<BingoFeed>> feeds_;
};

/// Keeps the rooms that are open, and tells who wants to know.
class BingoFeedCommand : public Object {
 public:
  static inline One<BingoFeedCommand> ME;

  void execute(const Ref<BingoFeed>& feed);
  Event<const Ref<BingoFeed>&> BINGOFEED{"BINGOFEED"};
};

/// A round for a big prize.
class MegaFeed : public ReplyDto {
 public:
  static constexpr int NEVER = 744;  ///< hours, for a round that is over

  Ref<Gamee> bingo;
  std::string roomType;
  bool soon = false;
  Ref<StatsMoney> prize;

  Ref<BingoFeed> bingoFeed() const { return BingoFeeds::ME->getFeed(*bingo); }
  Ref<RoomFeed> roomFeed() const;
  Date date() const { return inPlayersTime(date_); }
  int hoursToGo() const;
  bool expired() const;
  bool equals(const MegaFeed& other) const { return roomType == other.roomType && bingo == other.bingo; }

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::optional<Date> date_;
};

class MegaFeeds : public ReplyDto {
 public:
  /// The latest that has come.
  static inline Current<MegaFeeds> ME;
  static void execute(const Ref<MegaFeeds>& received) { ME = received; }

  std::vector<Ref<MegaFeed>> feeds;  ///< one for each game and room type

  Ref<MegaFeed> getComingNextFeed(const Gamee& bingoo) const;
  void fields(Fields& f) override;
  std::string toString() override { return "MegaFeeds[" + std::to_string(feeds.size()) + "]"; }
  /// Writes them into the log, one a line.
  void dump() const;
};

class BingoFeedRequest : public DirectRequestDto, public Resendable {
 public:
  explicit BingoFeedRequest(const Ref<Gamee>& bingoo = nullptr);
};

/// Measures how long the engine takes to answer.
class EnginePing : public RequestReplyDto {
 public:
  explicit EnginePing(int stamp = 0);
  /// The next one; remembered until its answer has come.
  static Ref<EnginePing> create();
  /// The one that the stamp answers, once; null for any other.
  static Ref<EnginePing> pop(int stamp);
  static void clear();

  std::int32_t stamp;
  std::int64_t elapsedTime() const;

  void fields(Fields& f) override { f.int32("stamp", stamp); }

 private:
  std::int64_t sent_;
};

}  // namespace varlo
