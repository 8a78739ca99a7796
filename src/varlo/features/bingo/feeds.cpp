/*
 * Reads the rooms and coming rounds that the server sends, moves times to the player's time zone,
 * and answers lookups on them. Reading first rejects incomplete records and then links each room
 * and special round to its feed, through which a round later finds its room. An arriving feed is
 * stored before the bar and the listeners hear of it. Pings to the engine wait in a shared table
 * until they are popped by number or cleared.
 */
#include "varlo/features/bingo/feeds.h"

#include <algorithm>
#include <cmath>

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/player/player_info.h"
#include "engine/data/remote_props.h"
#include "platform/core/clock.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "qorbin/time/time_utils.h"
#include "varlo/games/inventories.h"

namespace varlo {

namespace {

constexpr int DAY_HOURS = 24;
constexpr int WEEK_HOURS = 7 * DAY_HOURS;

// Lets callers dereference each element afterwards without a check of their own.
template <class T>
void requireAll(const std::vector<Ref<T>>& list) {
  if (std::ranges::find(list, nullptr) != list.end()) throw MorveskError("a list with nothing in a place");
}

bool isSpecial(const Gamee& bingoo) {
  // Games are compared by address, so only the two shared instances can be special, not an equal
  // copy.
  const FlagInventory* flag = nullptr;
  if (&bingoo == &*VeltoBingoo::ME) flag = &VarloFlagInventory::LAST_PLAYED_VELTO_SPECIAL;
  if (&bingoo == &*TolvaniBingoo::ME) flag = &VarloFlagInventory::LAST_PLAYED_TOLVANI_AUTO;
  return flag && MainStats::ME->containsFlagOrFalse(*flag);
}

}  // namespace

Date inPlayersTime(const std::optional<Date>& sent) {
  // The comparison is negated so that NaN, for which it is false, is rejected too.
  if (!sent || !(std::abs(sent->time) < TimeUtils::LATEST)) throw MorveskError("a record without its time");
  // `zoneOffset` counts in minutes and `timezone` in hours. An offset of 60 and a timezone of 3
  // move the time by -1 + 3 = 2 hours.
  double zone = zoneOffset(static_cast<std::int64_t>(sent->time)) * double{Statics::MINUTE};
  return {sent->time - zone + PlayerInfo::ME->timezone * double{Statics::HOUR}};
}

// --- rooms

void BingoFeed::fields(Fields& f) {
  f.text("engineIp", engineIp);
  // Only a received address is routed. Writing leaves it as it is.
  if (f.reading()) engineIp = IpRouter::ME->route(engineIp);
  f.object("bingoo", bingoo);
  f.objects("roomFeeds", roomFeeds);
  f.objects("specialRounds", specialRounds);
  if (!f.reading()) return;
  if (!bingoo) throw MorveskError("a feed without its game");
  // Both checks must precede the loops below, which dereference each element.
  requireAll(roomFeeds);
  requireAll(specialRounds);
  for (const auto& room : roomFeeds) room->bingoFeed = this;
  for (const auto& round : specialRounds) round->bingoFeed = this;
}

Ref<RoomFeed> BingoFeed::getRoomFeed(const std::string& roomType) const {
  auto found = std::ranges::find(roomFeeds, roomType, [](const auto& room) { return room->roomType; });
  return found == roomFeeds.end() ? nullptr : *found;
}

// The copy has lists of its own but shares the rooms and rounds in them. Their `bingoFeed` is not
// changed to the copy.
Ref<BingoFeed> BingoFeed::clone() const {
  auto copy = make<BingoFeed>();
  copy->bingoo = bingoo;
  copy->engineIp = engineIp;
  copy->roomFeeds = roomFeeds;
  copy->specialRounds = specialRounds;
  return copy;
}

std::string BingoFeed::toString() {
  return "BingoFeed[" + Utils::toString(bingoo) + "," + engineIp + "," + std::to_string(roomFeeds.size()) +
         "," + std::to_string(specialRounds.size()) + "]";
}

std::vector<Ref<SpecialRound>> BingoFeeds::specialRounds() const {
  std::vector<Ref<SpecialRound>> rounds;
  for (const auto& [game, feed] : feeds_) {
    rounds.insert(rounds.end(), feed->specialRounds.begin(), feed->specialRounds.end());
  }
  // A stable sort keeps rounds with equal hours in the order in which they were collected.
  std::ranges::stable_sort(rounds, {}, [](const auto& round) { return round->hoursToGo(); });
  return rounds;
}

Ref<RoomFeed> BingoFeeds::retrieveLastPlayedRoomFeed(const Gamee& bingoo) const {
  auto feed = getFeed(bingoo);
  if (!feed) return nullptr;
  // The special room is the second in the list. With fewer than two rooms the default is used
  // instead.
  return isSpecial(bingoo) && feed->roomFeeds.size() > 1 ? feed->roomFeeds[1] : feed->defaultRoomFeed();
}

void BingoFeedCommand::execute(const Ref<BingoFeed>& feed) {
  if (!feed->bingoo) throw MorveskError("a feed without a game");
  BingoFeeds::ME->putFeed(*feed->bingoo, feed);
  if (auto* bar = hud<BingoServices>()) bar->notifyBingoFeed(feed);
  BINGOFEED.dispatch(feed);
}

// --- rounds to come

void SpecialRound::fields(Fields& f) {
  f.text("roomType", roomType);
  f.int32("weekDay", weekDay_);
  f.int32("hour", hour_);
  f.object("money", money);
  if (!f.reading()) return;
  // Converts the round's weekday and hour to the player's time zone. There it may be another day, also beyond
  // the end or the beginning of the week.
  auto hours = (std::int64_t{weekDay_} - 1) * DAY_HOURS + hour_ + PlayerInfo::ME->timezone;
  // The remainder of a negative number is negative in C++, hence the added week. Weekday 1, hour 1
  // and timezone -3 give -2, then slot 166, which is weekday 7, hour 22.
  int slot = static_cast<int>((hours % WEEK_HOURS + WEEK_HOURS) % WEEK_HOURS);
  weekDay_ = slot / DAY_HOURS + 1;
  hour_ = slot % DAY_HOURS;
}

Ref<RoomFeed> SpecialRound::roomFeed() const {
  return bingoFeed ? bingoFeed->getRoomFeed(roomType) : nullptr;
}

int SpecialRound::hoursToGo() const {
  if (!RemoteProps::ME) throw MorveskError("the server's time is not known");
  auto now = TimeUtils::calendarOf(RemoteProps::ME->props.asDate("RemoteNow"));
  // `weekDay_` starts at 1 but the calendar's weekday at 0. A round on weekday 2 at 5 is hour 29
  // of the week. If it is now hour 167, the difference of -138 becomes 30 hours. A round in the
  // present hour gives 0.
  int hours = (weekDay_ - 1) * DAY_HOURS + hour_ - (now.weekday * DAY_HOURS + now.hour);
  return hours < 0 ? hours + WEEK_HOURS : hours;
}

void MegaFeed::fields(Fields& f) {
  f.object("bingo", bingo);
  f.text("roomType", roomType);
  f.date("date", date_);
  f.boolean("soon", soon);
  f.object("prize", prize);
  // Unlike the checks in the other feeds, this one also applies to writing.
  if (!bingo) throw MorveskError("a round without its game");
}

Ref<RoomFeed> MegaFeed::roomFeed() const {
  auto feed = bingoFeed();
  return feed ? feed->getRoomFeed(roomType) : nullptr;
}

bool MegaFeed::expired() const { return date().time <= static_cast<double>(DeviceClock::ME->now()); }

int MegaFeed::hoursToGo() const {
  double left = date().time - static_cast<double>(DeviceClock::ME->now());
  // The limit is applied before the cast, because converting a double beyond the range of int is
  // undefined. Parts of an hour are cut off, so 90 minutes give 1.
  return left > 0 ? static_cast<int>(std::min(left / Statics::HOUR, 1e9)) : NEVER;
}

std::string MegaFeed::toString() {
  // The missing date is tested first, so `expired` is not called without one. Such a round is
  // logged as expired.
  return "MegaFeed[" + (date_ ? numberToText(date_->time) : "null") + "," + logText(bingo) + "," + roomType +
         "," + logText(prize) + "," + logText(soon) + "," + logText(!date_ || expired()) + "]";
}

void MegaFeeds::fields(Fields& f) {
  f.objects("feeds", feeds);
  if (!f.reading()) return;
  requireAll(feeds);
  // The list is moved out and refilled, so each feed is compared only with those already kept. Of
  // equal feeds the first stays, and the order is preserved.
  for (auto sent = std::exchange(feeds, {}); auto& feed : sent) {
    bool known = std::ranges::any_of(feeds, [&](const auto& other) { return other->equals(*feed); });
    if (!known) feeds.push_back(std::move(feed));
  }
}

Ref<MegaFeed> MegaFeeds::getComingNextFeed(const Gamee& bingoo) const {
  // The first match in the list wins, whatever its date.
  auto found = std::ranges::find_if(feeds, [&](const auto& feed) { return feed->bingo->equals(bingoo); });
  return found == feeds.end() ? nullptr : *found;
}

void MegaFeeds::dump() const {
  for (const auto& feed : feeds) Utils::log(feed->toString());
}

// Without a group locale the request carries the code of `en_US`.
BingoFeedRequest::BingoFeedRequest(const Ref<Gamee>& bingoo)
    : DirectRequestDto(bingoo,
                       (PlayerInfo::ME->groupLocale ? *PlayerInfo::ME->groupLocale : Locale::en_US).code) {}

// --- the engine's answers

namespace {

struct PendingPings : Object {
  static inline Singleton<PendingPings> ME;
  Hashtable<std::int32_t, Ref<EnginePing>> pings;
  int count = 0;
};

}  // namespace

EnginePing::EnginePing(int stamp) : stamp(stamp), sent_(DeviceClock::ME->steady()) {}

Ref<EnginePing> EnginePing::create() {
  auto& pending = *PendingPings::ME;
  auto ping = make<EnginePing>(++pending.count);
  pending.pings.put(ping->stamp, ping);
  return ping;
}

// Removing the ping means that a second answer with the same number finds nothing.
Ref<EnginePing> EnginePing::pop(int stamp) { return PendingPings::ME->pings.remove(stamp); }
// `count` is left alone, so a late answer to a cleared ping does not match a newer one.
void EnginePing::clear() { PendingPings::ME->pings.clear(); }
std::int64_t EnginePing::elapsedTime() const { return DeviceClock::ME->steady() - sent_; }

}  // namespace varlo
