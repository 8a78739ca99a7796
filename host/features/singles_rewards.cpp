// Free coins and levels in the program with one room.
#include <algorithm>

#include "host/features/features.h"

namespace host {

namespace {

// Seconds until the free coins are available: the first time, and after each collection.
constexpr int FIRST_BONUS = 60;
constexpr int BONUS_INTERVAL = 5 * 60;

/// When the player gets his next free coins; 0 when that has not been settled.
std::int64_t bonusTime(Desk& desk, int player) {
  auto time = desk.players.bonusTime(player), latest = desk.now() + BONUS_INTERVAL;
  if (time > latest) desk.players.bonusTime(player, time = latest);  // the computer's clock was ahead
  return time;
}

void tellBonus(Desk& desk, int player, Reply& reply) {
  auto& players = desk.players;
  auto time = bonusTime(desk, player);
  if (time == 0) players.bonusTime(player, time = desk.now() + FIRST_BONUS);
  reply.add("sinbc")["seconds"] = std::max<std::int64_t>(time - desk.now(), 0);
}

void collectBonus(Desk& desk, int player) {
  auto& players = desk.players;
  auto time = bonusTime(desk, player);
  if (time == 0 || time > desk.now()) return;
  players.database().together([&] {
    players.addMoney(player, 0, BONUS_COINS);
    players.bonusTime(player, desk.now() + BONUS_INTERVAL);
  });
}

}  // namespace

void speakSinglesRewards(Vocabulary& words) {
  words.add("sinbc", "seconds:int");
  words.add("sinbcr", "");
  words.add("sinbcc", "");
}

void serveSinglesRewards(Desk& desk) {
  desk.tune("BonusCoins", BONUS_COINS);
  desk.tune("LevelMultiplier", 25);
  desk.tune("LevelUpCash", 5);
  desk.tune("LevelUpCoins", 150);
  desk.onPlayer("sinbcr",
                [&desk](const Visit& visit, Reply& reply) { tellBonus(desk, visit.player, reply); });
  desk.onPlayer("sinbcc", [&desk](const Visit& visit, Reply& reply) {
    collectBonus(desk, visit.player);
    // the balance is always sent, because an earlier answer with the coins may have been lost
    desk.describe(visit, reply);
    tellBonus(desk, visit.player, reply);
  });
}

}  // namespace host
