/*
 * Answers whether the player can pay, brings won money to the counters, and decides when offers of
 * the store and automatic popups may appear. Balances are asked from `MainStats`, and what is open
 * at the moment from `navigator()`. A payment that fails ends in the virtual functions `hintCash`,
 * `leadToMoney` or `lowestStakeMissed`, so a derived class can decide what the player sees. The
 * functions for the auto-buy button do nothing while there is no HUD.
 */
#include "varlo/shell/bar_services.h"

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "domain/varlo_statics.h"
#include "qorbin/log/utils.h"
#include "varlo/components/external_image_preloader.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/features/tourneys/tourney_controller.h"
#include "varlo/games/vb_round.h"
#include "varlo/hud/bar/labels/hud_buttons_controller.h"
#include "varlo/hud/bar/labels/store_button.h"
#include "varlo/hud/base/flights/stat_objects.h"
#include "varlo/hud/base/flights/stats_update_with_objects.h"
#include "varlo/hud/base/hud.h"
#include "varlo/hud/popups/bingo/auto_buy.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/sound_ids.h"
#include "view/frame/activation_controller.h"
#include "view/sounds/sounds.h"

namespace varlo {

// --- whether the player can pay

bool BarServices::checkMoney(const StatsMoney& money, int multiply) {
  // The result is also false while the stats are not free for dispatch, and then the player gets
  // neither the hint nor the store. Amounts are widened to 64 bits before the multiplication, so a
  // high price times `multiply` does not overflow an int.
  auto& stats = *MainStats::ME;
  if (!stats.testFreeForDispatch()) return false;
  if (money.hasCash() && stats.tryCash(std::int64_t{money.cash} * multiply) < 0) {
    // The flag flips at each shortage of cash: the first attempt sets it and hints, the second
    // clears it and leads to the store, and a third would hint again.
    cashHinted_ = !cashHinted_;
    if (cashHinted_) {
      hintCash();
    } else {
      leadToMoney(MoneyInventory::CASH);
    }
    return false;
  }
  if (stats.tryCoins(std::int64_t{money.coins} * multiply) < 0) {
    leadToMoney(MoneyInventory::COINS);
    return false;
  }
  // Reached only when cash and coins both suffice. A shortage of coins returns earlier and leaves
  // the flag as it is, so a hint given before still counts.
  cashHinted_ = false;
  return true;
}

// Coins are tested even when the price has cash, and both must suffice. `cashHinted_` stays
// untouched, so asking here does not bring the store nearer.
bool BarServices::checkMoneyEnough(const StatsMoney& money) const {
  auto& stats = *MainStats::ME;
  return (!money.hasCash() || stats.tryCash(money.cash) >= 0) && stats.tryCoins(money.coins) >= 0;
}

// Lowers the stake step by step until the player can pay it, and calls `update` after each step.
// If the third stake tried is the first that fits, `update` has run twice and the result is true.
// The round keeps its lowered stake even when the result is false.
bool BarServices::checkMoneyAndMoonwalk(VBNewRound& round, Callback<VBNewRound&> update) {
  while (MainStats::ME->testFreeForDispatch()) {
    if (checkMoneyEnough(round.getMoney())) return true;
    // The loop relies on `moonwalkStake` reaching the minimal stake in the end. If the stats stop
    // being free for dispatch before that, the loop ends without `lowestStakeMissed`.
    if (round.minimalStake()) {
      lowestStakeMissed(kindOf(round.getMoney()));
      break;
    }
    round.moonwalkStake();
    update(round);
  }
  return false;
}

// A stake with both cash and coins counts as coins.
MoneyInventory BarServices::kindOf(const StatsMoney& stake) {
  return stake.cashOnly() ? MoneyInventory::CASH : MoneyInventory::COINS;
}

void BarServices::hintCash() {
  Sounds::ME->playFx(SoundID::CASH_HELPER, {}, 1, Sounds::SOUND_TRANSFORM_VOLUME_40);
}

// --- money that flies to the counters

std::vector<Ref<Object>> BarServices::createStatsObjects(MoneyInventory inventory, int diff, int total,
                                                         int maxPrizes) {
  return StatObjectsController::ME->produceStatObjects(inventory, diff, total, maxPrizes);
}

// The stricter entry: an amount with both cash and coins throws here, while
// `createStatsWithObjects` does not test for that.
void BarServices::updateStatsWithObjects(const std::string& caller, const StatsMoney& money,
                                         Callback<> complete, Callback<> repeat,
                                         const std::vector<Ref<Object>>& objects, int millis) {
  if (money.cashAndCoins()) throw MorveskError("no coins nor cash");
  createStatsWithObjects(caller, money, std::move(complete), std::move(repeat), objects, millis);
}

void BarServices::createStatsWithObjects(const std::string& caller, const StatsMoney& money,
                                         Callback<> complete, Callback<> repeat,
                                         const std::vector<Ref<Object>>& objects, int millis) {
  if (money.nil()) throw MorveskError("unexpected addedStats: " + money.text());
  // The flight takes over both callbacks. Its time is cut to a whole number: 100 gives 120.8 and
  // so 120, and 102 gives 123.2 and so 123.
  if (!objects.empty()) {
    return StatsUpdateWithObjects2::run(caller, money, std::move(complete), {this, [repeat] { repeat(); }},
                                        objects, static_cast<int>(0.8 + 1.2 * millis));
  }
  // Without objects nothing flies, so `complete` runs before this function returns, and `repeat`
  // is not used.
  unlock(caller, money.cash, money.hasCash() ? 0 : money.coins);
  complete();
}

void BarServices::addCoinsThruPath2(const Ref<Object>& piece) {
  HudContainer::ME->addThruPath2(MoneyInventory::COINS, piece);
}

// --- the store

SecondaryScreen* BarServices::getStoreScreen() { return &Screens::ME->SHOP; }
double BarServices::refreshDelay() { return VarloContext::ME->mobile() ? 4 : 1.8; }

void BarServices::notifyPendingSpinAvailable(bool available) {
  auto& screens = *Screens::ME;
  if (!available || !navigator()->checkSecondaryGroup(&screens.GROUP_STORE)) return;
  // do not open the wheel of the daily deal if it is open already, or if it would interrupt the lucky spin
  if (navigator()->checkSecondary(screens.DEAL_SPIN, screens.LUCKY_SPIN)) return;
  if (!screens.DEAL_SPIN.controller()) return Utils::log("NOBODY SHOWS " + screens.DEAL_SPIN.id);
  screens.DEAL_SPIN.trigger();
}

// The event goes out whether or not there is a store button. The argument is not read; the
// controller is asked whether the deal was purchased.
void BarServices::notifyLastPurchasedDailyDeal(const Ref<LastPurchasedDailyDeal>&) {
  VarloEvents::ME->BONUSSPIN_UPDATED.dispatch();
  // `buttons` is null in the program with one room, which has no store button
  auto* buttons = HudButtonsController::ME.get();
  if (buttons && LastPurchasedDailyDealController::ME->purchased()) {
    buttons->storeButtonRemoveState(StoreButton::STATE_DEAL);
  }
}

// --- in a bingo room

void BarServices::updateAutoBuyInfo(int cardsBought, int autoBuyCount, bool special) {
  if (Hud::ME) Hud::ME->autoBuyButton().updateInfo(cardsBought, autoBuyCount, special);
}

void BarServices::showAutoBuyButton(Callback<> listener, const Gamee& bingo) {
  if (!Hud::ME) return;
  auto& button = Hud::ME->autoBuyButton();
  button.registerListeners(std::move(listener), {bingo.normalize()});
  button.setButtonTheme(bingo);
  button.show();
}

// The numbers are zeroed because `showAutoBuyButton` does not set them, and would bring back the
// old ones.
void BarServices::hideAutoBuyButton(bool) {
  if (!Hud::ME) return;
  Hud::ME->autoBuyButton().hide();
  updateAutoBuyInfo(0, 0);
}

// --- questions and notices

bool BarServices::canBotherWithAutomaticPopups() const {
  // Between two quick rounds, a popup would get the press that was meant for the play button.
  constexpr double REST = 3;  // seconds
  // `autoPlay` is also true while autoplay leaves a decision to the player, and `running` is not
  return canQueueAutomaticPopups() && !AutoPlayController::ME->autoPlay() && navigator()->primaryInFront() &&
         navigator()->unlockedFor() >= REST;
}

// The weaker of the two tests. An open secondary screen or popup, running autoplay or an active
// tourney forbids the popup, but no waiting time is asked for.
bool BarServices::canQueueAutomaticPopups() const {
  return !navigator()->secondary() && !navigator()->popup() && !AutoPlayController::ME->running() &&
         !TourneyController::ME->isTourneyActive();
}

void BarServices::notifyBingoFeed(const Ref<BingoFeed>& feed) {
  // If the offer is accepted, this call ends here, and the callback later starts again with the
  // same feed.
  if (ActivationController::ME->offerGpuView2({this, [this, feed] { notifyBingoFeed(feed); }})) return;
  // There may be no primary screen, or one without a game. Then the feed is ignored, as it is in a
  // room that is not bingo.
  const auto* room = navigator()->primary();
  if (room && room->gamee && room->gamee->isBingoo())
    ExternalImagePreLoader::ME->loadRoomFeeds(feed->roomFeeds);
}

}  // namespace varlo
