// Free coins and levels in the program with one room.
#include <algorithm>

#include "host/features/features.h"

namespace host {

namespace {

// Seconds until the free coins are available: the first time, and after each collection.
constexpr int FIRST_BONUS = 60;
constexpr int BONUS_INTERVAL = 5 * 60;

/// When the player gets his next free coins; 0 when that has not been settled.
std::int64_t bonusTime(Backend& backend, int player) {
  auto time = backend.players.bonusTime(player), latest = backend.now() + BONUS_INTERVAL;
  if (time > latest) backend.players.bonusTime(player, time = latest);  // the computer's clock was ahead
  return time;
}

void tellBonus(Backend& backend, int player, Reply& reply) {
  auto& players = backend.players;
  auto time = bonusTime(backend, player);
  if (time == 0) players.bonusTime(player, time = backend.now() + FIRST_BONUS);
  reply.add("sinbc")["seconds"] = std::max<std::int64_t>(time - backend.now(), 0);
}

void collectBonus(Backend& backend, int player) {
  auto& players = backend.players;
  auto time = bonusTime(backend, player);
  if (time == 0 || time > backend.now()) return;
  players.database().together([&] {
    players.addMoney(player, 0, BONUS_COINS);
    players.bonusTime(player, backend.now() + BONUS_INTERVAL);
  });
}

}  // namespace

void defineSinglesRewards(MessageTypes& messages) {
  messages.add("sinbc", "seconds:int");
  messages.add("sinbcr", "");
  messages.add("sinbcc", "");
}

void serveSinglesRewards(Backend& backend) {
  backend.tune("BonusCoins", BONUS_COINS);
  backend.tune("LevelMultiplier", 25);
  backend.tune("LevelUpCash", 5);
  backend.tune("LevelUpCoins", 150);
  backend.onPlayer("sinbcr", [&backend](const PlayerRequest& request, Reply& reply) {
    tellBonus(backend, request.player, reply);
  });
  backend.onPlayer("sinbcc", [&backend](const PlayerRequest& request, Reply& reply) {
    collectBonus(backend, request.player);
    // the balance is always sent, because an earlier answer with the coins may have been lost
    backend.describe(request, reply);
    tellBonus(backend, request.player, reply);
  });
}

}  // namespace host
