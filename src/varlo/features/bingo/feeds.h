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

// Messages about the open bingo rooms and their weekly rounds with special prizes. The program with one room
// does not receive them.

class BingoFeed;
namespace bingo {
class BingoWinnerLastPrizes;
}

/// A HUD with pages about bingo rooms, and with the button for buying cards automatically.
class BingoServices {
 public:
  virtual void notifyBingoFeed(const Ref<BingoFeed>& feed) = 0;
  virtual void notifyBingoWinnerLastPrizes(const Ref<bingo::BingoWinnerLastPrizes>& prizes) = 0;
  /// Enters an instance of a room. A guest chooses a profile first, because the room has a chat.
  virtual void triggerRoomGame(const Gamee& bingo, const Ref<RoomFeed>& room) = 0;

  virtual void updateAutoBuyInfo(int cardsBought, int autoBuyCount, bool special = false) = 0;
  virtual void showAutoBuyButton(Callback<> listener, const Gamee& bingo) = 0;
  /// Hides the "auto buy" button. With `warning`, also tells the player that there is not enough money for
  /// more cards.
  virtual void hideAutoBuyButton(bool warning) = 0;

 protected:
  ~BingoServices() = default;
};

/// Shifts a time so that the device displays it in the time zone of the player's account. The device itself
/// may be set to another time zone.
Date inPlayersTime(const std::optional<Date>& sent);

/// A weekly round with a special prize. Its time is in the player's time zone.
class SpecialRound : public ReplyDto {
 public:
  std::string roomType;
  Ref<StatsMoney> money;
  Weak<BingoFeed> bingoFeed;

  Ref<RoomFeed> roomFeed() const;
  int getWeekDay() const { return weekDay_; }  ///< 1 for Sunday
  int getTime() const { return hour_ * 3'600'000; }
  int hoursToGo() const;
  bool expired() const { return hoursToGo() <= 0 || hoursToGo() > 24; }

  void fields(Fields& f) override;

 private:
  std::int32_t weekDay_ = 1;
  std::int32_t hour_ = 0;
};

/// The instances of a bingo room. The first one is the default.
class BingoFeed : public ReplyDto {
 public:
  Ref<Gamee> bingoo;
  std::string engineIp;
  std::vector<Ref<RoomFeed>> roomFeeds;
  std::vector<Ref<SpecialRound>> specialRounds;

  /// The instance whose type is `roomType`, or null when none is open.
  Ref<RoomFeed> getRoomFeed(const std::string& roomType) const;
  Ref<RoomFeed> defaultRoomFeed() const { return roomFeeds.empty() ? nullptr : roomFeeds.front(); }
  /// A copy with lists of its own. The instances and rounds in these lists are the same objects as in this
  /// feed.
  Ref<BingoFeed> clone() const;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// The latest feeds of all bingo rooms.
class BingoFeeds : public Object {
 public:
  static inline Singleton<BingoFeeds> ME;

  void putFeed(const Gamee& bingoo, const Ref<BingoFeed>& feed) { feeds_.put(bingoo.normalize(), feed); }
  /// The feed of a room, or null.
  Ref<BingoFeed> getFeed(const Gamee& bingoo) const { return feeds_.get(bingoo.normalize()); }
  /// The weekly rounds with special prizes, of all rooms. The next one comes first.
  std::vector<Ref<SpecialRound>> specialRounds() const;
  /// The instance that the player has played last in this room.
  Ref<RoomFeed> retrieveLastPlayedRoomFeed(const Gamee& bingoo) const;

 private:
  Hashtable<Ref<Gamee>, Ref<BingoFeed>> feeds_;
};

/// Handles feeds from the server and informs the listeners.
class BingoFeedCommand : public Object {
 public:
  static inline Singleton<BingoFeedCommand> ME;

  void execute(const Ref<BingoFeed>& feed);
  Event<const Ref<BingoFeed>&> BINGOFEED{"BINGOFEED"};
};

/// A round with a big prize.
class MegaFeed : public ReplyDto {
 public:
  static constexpr int NEVER = 744;  ///< `hoursToGo` returns this when the round is over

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
  /// The next rounds with a big prize. Null until the server has sent them.
  static inline Current<MegaFeeds> ME;
  static void execute(const Ref<MegaFeeds>& received) { ME = received; }

  std::vector<Ref<MegaFeed>> feeds;  ///< the next rounds with a big prize, one for each game and room type

  Ref<MegaFeed> getComingNextFeed(const Gamee& bingoo) const;
  void fields(Fields& f) override;
  std::string toString() override { return "MegaFeeds[" + std::to_string(feeds.size()) + "]"; }
  /// Writes the next rounds with a big prize to the log.
  void dump() const;
};

class BingoFeedRequest : public DirectRequestDto, public Resendable {
 public:
  explicit BingoFeedRequest(const Ref<Gamee>& bingoo = nullptr);
};

/// Measures how long the server takes to answer.
class EnginePing : public RequestReplyDto {
 public:
  explicit EnginePing(int stamp = 0);
  /// Makes the next ping and remembers it until the answer arrives.
  static Ref<EnginePing> create();
  /// Returns the ping with the number `stamp` and forgets it. Null if there is none or it was answered
  /// before.
  static Ref<EnginePing> pop(int stamp);
  static void clear();

  std::int32_t stamp;
  std::int64_t elapsedTime() const;

  void fields(Fields& f) override { f.int32("stamp", stamp); }

 private:
  std::int64_t sent_;
};

}  // namespace varlo
