/*
 * Shows the player's cash and coins in a bar and answers the program's questions about his money.
 * The balance itself lives in `MainStats`; `SinglesHud` reads it, subtracts what the registered
 * services report as locked and writes the two numbers. `SinglesHudServices` owns the bar, checks
 * stakes against the balance and credits payments. It applies the sound preferences once the
 * welcome has arrived.
 */
#include "varlo/singles/singles_hud.h"

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/player/player_settings.h"
#include "domain/store/products.h"
#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/varlo_sounds.h"
#include "view/images/image.h"
#include "view/text/text_field.h"

namespace varlo {

// --- the bar

void SinglesHud::draww() {
  constexpr double MIDDLE = 36;
  Props number{{FONT_SIZE, 34}, {COLOR, 0xFFFFFF}, {Y, MIDDLE - 22}};
  addImage("hud_bg_zavi");
  for (auto& icon : {addImage("hud_cashim", {{X, 100}}), addImage("hud_ficha", {{X, 292}})}) {
    // Centres the icon on the line y = 36: one that is 40 high is placed at 16.
    icon->y(MIDDLE - icon->height() / 2);
  }
  cash_ = addText(110, 42, "", Fonts::SOURCESANS_BLACK, number, {{X, 167}});
  coins_ = addText(180, 42, "", Fonts::SOURCESANS_BLACK, number, {{X, 344}});
  update();
}

void SinglesHud::update() {
  // The text fields are made in `draww()`, so before that there is nothing to write to.
  if (!isDrawn()) return;
  auto* services = VarloContext::ME->hudServices();
  // The services may not be set yet; nothing is subtracted then. With 500 coins, 120 of them
  // locked, the bar shows 380.
  StatsMoney locked = services ? services->getLockedMoney() : StatsMoney();
  cash_->text(TextUtils::formatNumber(MainStats::ME->cash() - locked.cash));
  coins_->text(TextUtils::formatNumber(MainStats::ME->coins() - locked.coins));
}

// --- money

SinglesHudServices::SinglesHudServices() : hud_(make<SinglesHud>()) {
  VarloContext::ME->WELCOME_SEMAPHORE.acquire({this, &SinglesHudServices::updatePlayerSettings});
}

void SinglesHudServices::update(bool, bool, bool) { hud_->update(); }

bool SinglesHudServices::checkMoneyEnough(const StatsMoney& money) const {
  const auto& stats = *MainStats::ME;
  // Cash and coins must both suffice; a surplus of one does not cover the other. Locked money is
  // not subtracted here.
  return stats.cash() >= money.cash && stats.coins() >= money.coins;
}
bool SinglesHudServices::checkMoney(const StatsMoney& money, int multiply) {
  // The clone keeps the caller's amount unmultiplied. With 100 coins, a stake of 30 passes at
  // `multiply` 3 (90) and fails at 4 (120).
  return checkMoneyEnough(money.clone().multiply(multiply));
}
bool SinglesHudServices::checkMoneySuffice(const StatsMoney& totalStake, const StatsMoney&) {
  return checkMoneyEnough(totalStake);
}
bool SinglesHudServices::checkMoneyAndMoonwalk(VBNewRound&, Callback<VBNewRound&>) {
  throw MorveskError("no rounds are played here");
}

void SinglesHudServices::updateStatsWithObjects(const std::string& caller, const StatsMoney& money,
                                                Callback<> complete, Callback<>,
                                                const std::vector<Ref<Object>>&, int) {
  // Nothing is animated: the money is unlocked at once, and `complete` runs before this method
  // returns.
  unlock(caller, money.cash, money.coins);
  complete();
}

// --- the store

void SinglesHudServices::processPayment(const Ref<Product>& product, bool success) {
  if (success) addMoneyAndUpdate(&StatsAction::PURCHASE, *product->money);
}
SecondaryScreen* SinglesHudServices::getStoreScreen() { return &Screens::ME->SHOP; }

// --- the player's preferences

void SinglesHudServices::updatePlayerSettings() {
  auto& sounds = *VarloSounds::ME;
  const auto& settings = *PlayerSettings::ME;
  sounds.music(settings.musicEnabled());
  sounds.fx(settings.fxEnabled());
  sounds.preferVoice(settings.voiceEnabled());
}

}  // namespace varlo
