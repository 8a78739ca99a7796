#include "varlo/shell/unconfirmed_money.h"

#include <algorithm>
#include <optional>

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/player/player_info.h"
#include "mob/payments/payment_ledger.h"
#include "platform/app/app.h"
#include "platform/data/json.h"
#include "platform/files/encrypted_store.h"
#include "qorbin/log/tried.h"
#include "varlo/games/stats_actions.h"
#include "varlo/shell/varlo_game_services.h"

namespace varlo {

namespace {

constexpr std::string_view KEY = "unconfirmed";

/// No value when the update begins a free round: he can play that again.
std::optional<StatsMoney> roomMoney(const MainStats::Batch& update) {
  std::vector<StatsMoney> money;
  for (const auto& change : update) {
    if (change->containsMoney()) money.push_back(change->money());
  }
  if (VarloGameServices::selectRoomMoney(money)) return {};
  StatsMoney sum;
  for (const auto& each : money) sum.add(each);
  return sum;
}

bool beginsRound(const MainStats::Batch& update) {
  return std::ranges::any_of(update, [](const Ref<Stats>& change) {
    return change->containsMoney() && change->money().action == &VarloStatsAction::ZAVI_NEWROUND;
  });
}

/// The player and a balance, as one word.
std::string stateWith(const StatsMoney& balance) {
  return std::to_string(PlayerInfo::ME->pid()) + balance.text();
}

}  // namespace

UnconfirmedMoney::UnconfirmedMoney() {
  PaymentLedger::ME.get();  // it must see the server's balance before `book` changes it
  VarloContext::ME->WELCOME_SEMAPHORE.acquire({this, &UnconfirmedMoney::book});
  App::ME->busy.listen({this, &UnconfirmedMoney::keep});
}

/// Writes down what is missing, for each balance that the server may have.
void UnconfirmedMoney::keep() {
  auto balances = MainStats::ME->underway();
  auto updates = MainStats::ME->unconfirmed();
  Value::Record missing;
  StatsMoney later, round;  // what follows the start of a round belongs to it, until the next one starts
  for (auto i = updates.size(); i-- > 0;) {
    auto money = roomMoney(updates[i]);
    round = money ? round.add(*money) : StatsMoney();
    if (beginsRound(updates[i])) later.add(std::exchange(round, {}));
    if (i > 1) continue;  // updates leave one after the other, so the server has at most the first
    auto sum = later.clone().add(round);
    if (sum.nil()) continue;
    missing.emplace_back(stateWith(balances[i]), Value::Record{{"cash", sum.cash}, {"coins", sum.coins}});
  }
  std::string text = missing.empty() ? "" : writeJson(missing);
  if (std::exchange(kept_, text) != text) tried([&] { DeviceStore::ME->set(KEY, bytesOf(text)); });
}

void UnconfirmedMoney::book() {
  auto& stats = *MainStats::ME;
  tried([&] {
    auto kept = DeviceStore::ME->intact(KEY);
    if (!kept || kept->empty()) return;
    DeviceStore::ME->set(KEY, {});  // if this fails, book nothing, because it might be booked again later
    Value missing = readJson(textOf(*kept)).value()[stateWith(stats.told())];
    if (missing.isNull()) return;
    stats.bookRefused({{missing["cash"].toInt(), missing["coins"].toInt(), &VarloStatsAction::ZAVI_PAYOUT}});
    stats.dispatchUpdate();
  });
}

}  // namespace varlo
