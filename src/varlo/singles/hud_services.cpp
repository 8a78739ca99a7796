/*
 * Ties the bar, footer and store to the player's money, purchases and offers of other games. The
 * constructor makes the footer and the bar, and hands linkWarnings and welcomed to two semaphores
 * for the work that has to wait. When money is short, leadToMoney and lowestStakeMissed both go
 * through leadToStore, and a finished purchase comes in through processPayment. The footer's offer
 * of another game stays in gameCross_ until clearPool drops it.
 */
#include "varlo/singles/hud_services.h"

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/store/product_controller.h"
#include "domain/store/products.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "qorbin/log/utils.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/features/collection/auto_collector.h"
#include "varlo/games/game_events.h"
#include "varlo/hud/bar/footer.h"
#include "varlo/hud/bar/singles_hud.h"
#include "varlo/hud/store/singles_store.h"
#include "varlo/navigation/screens.h"
#include "varlo/singles/context.h"
#include "varlo/singles/cross.h"
#include "varlo/singles/provider.h"
#include "varlo/sounds/varlo_sounds.h"
#include "view/frame/activation_controller.h"

namespace varlo {

SinglesHudServices::SinglesHudServices()
    : footer_(make<SinglesFooterController>()), bar_(make<SinglesHud>()) {
  footer_->initiate();
  linkScreens();
  VarloContext::ME->HUD_SEMAPHORE.acquire({this, &SinglesHudServices::linkWarnings});
  VarloContext::ME->WELCOME_SEMAPHORE.acquire({this, &SinglesHudServices::welcomed});
}

SinglesHudServices::~SinglesHudServices() { bar_->dispose(); }

// Needs store_ to be set, because notifyProducts uses it without a check for null.
void SinglesHudServices::welcomed() {
  VarloSounds::ME->updatePlayerSettings();
  update();
  notifyProducts();
}

// --- whether the player can pay

bool SinglesHudServices::checkMoneyEnough(const StatsMoney& money) const {
  return BarServices::checkMoneyEnough(money) && checkCoinsEnough(money.coins);
}

// The comparison is strict: a result of 0 counts as too little, which is how the last coin stays
// with the player.
bool SinglesHudServices::checkCoinsEnough(int coins) const { return MainStats::ME->tryCoins(coins) > 0; }

// Answers at once; on a shortage the notice to AutoCollector follows after SHORTAGE_PAUSE.
// AutoCollector::ME is tested when the pause is over, not when the call is scheduled.
bool SinglesHudServices::checkMoneySuffice(const StatsMoney& totalStake, const StatsMoney& minStake) {
  if (checkMoneyEnough(totalStake)) return true;
  juggler->delayCall({this,
                      [] {
                        if (AutoCollector::ME) AutoCollector::ME->notifyInsufficientPopupTriggered();
                      }},
                     SHORTAGE_PAUSE);
  return false;
}

void SinglesHudServices::leadToMoney(MoneyInventory kind) {
  leadToStore(kind == MoneyInventory::CASH ? Value::List{"CASH"} : Value::List{});
}

void SinglesHudServices::lowestStakeMissed(MoneyInventory) {
  leadToStore();
  SinglesBonusController::ME->tryRequest();
}

// Stops autoplay first, so that no automatic rounds go on behind the store. The analytics event is
// sent even if the store is already showing, but the store is not triggered a second time.
void SinglesHudServices::leadToStore(Value::List carry) {
  if (AutoPlayController::ME->running()) AutoPlayController::ME->disableAutoPlay();
  Analytics::ME->push("store_origin", "OUT_OF_MONEY_SINGLES");
  if (auto& store = Screens::ME->SHOP; !store.showing()) store.trigger(nullptr, std::move(carry));
}

// --- showing it

void SinglesHudServices::update(bool cash, bool coins, bool xp) {
  SinglesHudContainer::ME->update(cash, coins, xp);
}

void SinglesHudServices::addMoneyAndUpdate(const StatsAction* action, const StatsMoney& money) {
  bar_->celebrate();
  addMoney(action, money);
}

// --- the store

void SinglesHudServices::processPayment(const Ref<Product>& product, bool success) {
  Utils::log("SinglesHudServices.processPayment: " + logText(success) + " | " + logText(product));
  // Failed payments end here, after the log entry. The null check also protects the access to
  // product->money below.
  if (!success || !product) return;
  VarloGameEvents::PROCESS_PAYMENT.dispatch(product, true);
  addMoney(&StatsAction::PURCHASE, *product->money);
  // The store is refreshed after a delay, while the money and the purchase count change right
  // away.
  juggler->delayCall({&*ProductController::ME, &ProductController::updateStore}, refreshDelay());
  ++PlayerInfo::ME->purchaseCount;
}

void SinglesHudServices::notifyProducts() { store_->notifyItems(); }
void SinglesHudServices::notifyProductsLoaded(const Value&) { store_->notifyItems(); }

// --- the footer

void SinglesHudServices::updateLevel() { bar_->updateLevel(); }
void SinglesHudServices::updateBonus(const Ref<SinglesBonus>& bonus) { bar_->updateBonus(bonus); }

void SinglesHudServices::notifyBonusCollect(const Ref<SinglesBonus>& bonus) {
  Utils::wraplog("ON BONUS COLLECTED " + logText(bonus));
  bar_->celebrate();
}

std::string SinglesHudServices::crossAppLink() const {
  return SinglesCrossInstall::ME ? SinglesCrossInstall::ME->onelink() : "";
}

// While no reply has arrived, the answer is false: not knowing is different from the app not being
// installed.
bool SinglesHudServices::lacksCrossApp() const {
  return SinglesCrossInstall::ME && !SinglesCrossInstall::ME->installed();
}

// Polling takes the game out of the list's pool, so the choice is kept here and repeated calls
// return the same game. After a null result, the next call polls again.
const Ref<SinglesScreenSession>& SinglesHudServices::crossGamesPool() {
  if (!gameCross_ && SinglesScreenSessions::ME)
    gameCross_ = SinglesScreenSessions::ME->pollRandomUninstalledScreen();
  return gameCross_;
}

// The call to crossGamesPool must come first, because it fills gameCross_.
std::string SinglesHudServices::crossGameLink() { return crossGamesPool() ? gameCross_->onelink() : ""; }

void SinglesHudServices::clearPool() {
  gameCross_ = nullptr;
  footer_->enableMoreGames();
}

void SinglesHudServices::showHelp() {
  if (auto& help = SinglesContext::ME->provider().helpScreen(); help.controller()) help.trigger();
}

// --- questions and notices

/// For screens that only players with a profile may open. In this program all players are guests, so they get
/// a notice instead.
bool SinglesHudServices::checkId() {
  if (!VarloContext::ME->mobile() || !PlayerInfo::ME->isGuest()) return true;
  MorveskScreens::ME->DIALOG.trigger(nullptr, {Dictio::get("facebookGuestConnectionHint")});
  return false;
}

void SinglesHudServices::enableTouch(bool on) { bar_->touchable(on); }

/// Updates the free coins and the bar when the player returns to the program.
void SinglesHudServices::notifyAppActivation() {
  // If this returns true, the bonus and the bar are not updated in this call. The method passes
  // itself as the callback, so a later call can go through these steps.
  if (ActivationController::ME->offerGpuView2({this, &SinglesHudServices::notifyAppActivation})) return;
  SinglesBonusController::ME->notifyAppActivation();
  bar_->notifyAppActivation();
}

}  // namespace varlo
