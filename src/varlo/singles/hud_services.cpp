#include "varlo/singles/hud_services.h"

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/money/reverse_stats.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/player/player_settings.h"
#include "domain/store/product_controller.h"
#include "domain/store/products.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "qorbin/log/utils.h"
#include "varlo/components/external_image_preloader.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/features/collection/auto_collector.h"
#include "varlo/games/game_events.h"
#include "varlo/games/vb_round.h"
#include "varlo/hud/bar/footer.h"
#include "varlo/hud/bar/singles_hud.h"
#include "varlo/hud/store/singles_store.h"
#include "varlo/navigation/screens.h"
#include "varlo/singles/context.h"
#include "varlo/singles/cross.h"
#include "varlo/singles/provider.h"
#include "varlo/sounds/sound_ids.h"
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

void SinglesHudServices::welcomed() {
  updatePlayerSettings();
  update();
  notifyProducts();
}

// --- whether the player can pay

bool SinglesHudServices::checkMoney(const StatsMoney& money, int multiply) {
  auto& stats = *MainStats::ME;
  if (!stats.testFreeForDispatch()) return false;
  if (money.hasCash() && stats.tryCash(std::int64_t{money.cash} * multiply) < 0) {
    cashHinted_ = !cashHinted_;
    if (cashHinted_) {
      Sounds::ME->playFx(SoundID::CASH_HELPER, {}, 1, Sounds::SOUND_TRANSFORM_VOLUME_40);
    } else {
      leadToStore({"CASH"});
    }
    return false;
  }
  if (stats.tryCoins(std::int64_t{money.coins} * multiply) < 0) {
    leadToStore();
    return false;
  }
  cashHinted_ = false;
  return true;
}

bool SinglesHudServices::checkCoinsEnough(int coins) const { return MainStats::ME->tryCoins(coins) > 0; }

bool SinglesHudServices::checkMoneyEnough(const StatsMoney& money) const {
  return (!money.hasCash() || MainStats::ME->tryCash(money.cash) >= 0) && checkCoinsEnough(money.coins);
}

bool SinglesHudServices::checkMoneyAndMoonwalk(VBNewRound& round, Callback<VBNewRound&> update) {
  while (MainStats::ME->testFreeForDispatch()) {
    if (checkMoneyEnough(round.getMoney())) return true;
    if (round.minimalStake()) {
      leadToStore();
      SinglesBonusController::ME->tryRequest();
      break;
    }
    round.moonwalkStake();
    update(round);
  }
  return false;
}

bool SinglesHudServices::checkMoneySuffice(const StatsMoney& totalStake, const StatsMoney&) {
  constexpr double PAUSE = 1.2;  // seconds
  if (checkMoneyEnough(totalStake)) return true;
  juggler->delayCall({this,
                      [] {
                        if (AutoCollector::ME) AutoCollector::ME->notifyInsufficientPopupTriggered();
                      }},
                     PAUSE);
  return false;
}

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

void SinglesHudServices::updateStatsWithObjects(const std::string& caller, const StatsMoney& money,
                                                Callback<> complete, Callback<>,
                                                const std::vector<Ref<Object>>&, int) {
  if (money.nil() || money.cashAndCoins()) throw MorveskError("unexpected addedStats: " + money.text());
  unlock(caller, money.cash, money.coins);
  complete();
}

// --- the store

void SinglesHudServices::processPayment(const Ref<Product>& product, bool success) {
  Utils::log("SinglesHudServices.processPayment: " + logText(success) + " | " + logText(product));
  if (!success || !product) return;
  VarloGameEvents::PROCESS_PAYMENT.dispatch(product, true);
  addMoney(&StatsAction::PURCHASE, *product->money);
  juggler->delayCall({&*ProductController::ME, &ProductController::updateStore},
                     VarloContext::ME->mobile() ? 4 : 1.8);
  ++PlayerInfo::ME->purchaseCount;
}

void SinglesHudServices::notifyProducts() { store_->notifyItems(); }
void SinglesHudServices::notifyProductsLoaded(const Value&) { store_->notifyItems(); }

void SinglesHudServices::notifyPendingSpinAvailable(bool available) {
  auto& screens = *Screens::ME;
  if (!available || !navigator()->checkSecondaryGroup(&screens.GROUP_STORE)) return;
  if (!screens.DEAL_SPIN.controller()) return Utils::log("NOBODY SHOWS " + screens.DEAL_SPIN.id);
  screens.DEAL_SPIN.trigger(make<Invocation>(Invocation::HIGH_PRIORITY | Invocation::NON_CLOSEABLE));
}

SecondaryScreen* SinglesHudServices::getStoreScreen() { return &Screens::ME->SHOP; }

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

bool SinglesHudServices::lacksCrossApp() const {
  return SinglesCrossInstall::ME && !SinglesCrossInstall::ME->installed();
}

const Ref<SinglesScreenSession>& SinglesHudServices::crossGamesPool() {
  if (!gameCross_ && SinglesScreenSessions::ME)
    gameCross_ = SinglesScreenSessions::ME->pollRandomUninstalledScreen();
  return gameCross_;
}

std::string SinglesHudServices::crossGameLink() { return crossGamesPool() ? gameCross_->onelink() : ""; }

void SinglesHudServices::clearPool() {
  gameCross_ = nullptr;
  footer_->enableMoreGames();
}

void SinglesHudServices::showHelp() {
  if (auto& help = SinglesContext::ME->provider().helpScreen(); help.controller()) help.trigger();
}

// --- questions and notices

bool SinglesHudServices::canBotherWithAutomaticPopups() const {
  return !navigator()->secondary() && !navigator()->popup() && !AutoPlayController::ME->running();
}

/// This program has no way to an identity; the player is told what is missing.
bool SinglesHudServices::checkId() {
  if (!VarloContext::ME->mobile() || !PlayerInfo::ME->isGuest()) return true;
  MorveskScreens::ME->DIALOG.trigger(nullptr, {Dictio::get("facebookGuestConnectionHint")});
  return false;
}

void SinglesHudServices::enableTouch(bool on) { bar_->touchable(on); }

/// The server hears of it from the navigator.
void SinglesHudServices::notifyAppActivation() {
  if (ActivationController::ME->offerGpuView2({this, &SinglesHudServices::notifyAppActivation})) return;
  SinglesBonusController::ME->notifyAppActivation();
  bar_->notifyAppActivation();
}

void SinglesHudServices::notifyLobbyInitiated() {
  if (std::exchange(lobbyInitiated_, true)) return;
  Utils::logRemote("LOBBY::" + std::to_string(Utils::lifeSpanInMillis()));
  ReverseStatsListCommand::ME->tryConsume();
}

void SinglesHudServices::notifyBingoFeed(const Ref<BingoFeed>& feed) {
  if (ActivationController::ME->offerGpuView2({this, [this, feed] { notifyBingoFeed(feed); }})) return;
  const auto* room = navigator()->primary();
  if (room && room->gamee && room->gamee->isBingoo())
    ExternalImagePreLoader::ME->loadRoomFeeds(feed->roomFeeds);
}

void SinglesHudServices::updatePlayerSettings() {
  auto& sounds = *VarloSounds::ME;
  const auto& settings = *PlayerSettings::ME;
  sounds.music(settings.musicEnabled());
  sounds.fx(settings.fxEnabled());
  sounds.preferVoice(settings.voiceEnabled());
}

}  // namespace varlo
