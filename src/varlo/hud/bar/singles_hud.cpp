/*
 * Builds the bar for the program with one room and decides what its footer shows. `draww` picks
 * the room's pictures, adds buttons and counters, and attaches the shared footer, which starts
 * with the level. After that, `updateLevel`, `updateBonus` and `celebrate` switch the footer
 * between level and free coins, with `showLevel` as the common fallback. A level prize that can be
 * collected takes precedence over free coins. Until `draww` has created `coins_`, updates of money
 * and footer are ignored.
 */
#include "varlo/hud/bar/singles_hud.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "engine/analytics/analytics.h"
#include "qorbin/statics.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/features/rewards/singles_bonus.h"
#include "varlo/hud/bar/footer.h"
#include "varlo/hud/popups/bingo/auto_buy.h"
#include "varlo/navigation/screens.h"
#include "view/buttons/button_component.h"
#include "view/text/dynamic_text.h"

namespace varlo {

namespace {

/// A button of the bar. Its pictures use the same smoothing as the rest of the bar, so that everything is
/// drawn with one call.
class SinglesBarButton : public ButtonComponent {
 public:
  // Without a `key`, the button has no text. The pointer is stored as it is, so the string must
  // outlive the button, as a literal does.
  SinglesBarButton(std::string idle, std::string pressed, const char* key = nullptr)
      : ButtonComponent({.hasPressedState = true, .autoFlatten = false}),
        idle_(std::move(idle)),
        pressed_(std::move(pressed)),
        key_(key) {}

 protected:
  Ref<Component> defaultComp() override { return look(idle_, 0); }
  Ref<Component> pressedComp() override { return look(pressed_, 4); }

 private:
  // `sunk` moves the text alone: it sits 4 lower in the pressed state, while the picture is
  // exchanged for another one.
  Ref<Component> look(const std::string& picture, int sunk) const {
    auto state = createComp();
    state->addImage(picture);
    if (key_) {
      state->addDynamicText(160, 56, key_, true, FontResolver::resolveFontName(Fonts::MONTSERRAT_BOLD),
                            Lettering::line(34, Lettering::ON_GREEN), {{X, 10}, {Y, sunk}});
    }
    return state;
  }

  std::string idle_;
  std::string pressed_;
  const char* key_;
};

}  // namespace

// --- the top

void SinglesHud::draww() {
  // Needs a primary screen, and throws for a room without pictures before anything has been added
  // to the bar.
  auto pictures = SinglesHudTextureResolver::initiate(*navigator()->primary());
  addImage(pictures.background);
  addComp(make<SinglesBarButton>(pictures.settings, pictures.settingsPressed),
          {{NAME, "settings"}, {X, 8}, {Y, 5}, {RELEASE, {this, &SinglesHud::openSettings}}});
  cash_ = addCounter("hud_cashim", 90, 68, 120);
  coins_ = addCounter("hud_ficha", 298, 62, 198);
  addComp(make<SinglesBarButton>("btn_store_hud", "btn_store_hud_hit", "store"),
          {{NAME, "store"}, {X, 580}, {Y, 4}, {RELEASE, {this, &SinglesHud::openStore}}});
  // Must follow both counters, which start with "0" and get their real amounts here.
  updateMoney();

  addChild(SinglesFooterController::ME->comp());
  changeToLevel();
  // Asked for last, when the footer already shows the level and is ready to switch to free coins.
  SinglesBonusController::ME->tryRequest();
}

// Returns the text field, which is what `updateMoney` changes later. The plate around it opens the
// store, just like the store button.
Ref<MorveskTextField> SinglesHud::addCounter(const char* picture, int x, int left, int width) {
  auto counter =
      addComp<SinkingPlate>({{NAME, picture}, {X, x}, {Y, 5}, {RELEASE, {this, &SinglesHud::openStore}}});
  counter->addImage(picture);
  return counter->addText(width, 54, "0", Fonts::PTSANS_BOLD, Lettering::line(34), {{X, left}, {Y, 2}});
}

void SinglesHud::updateMoney() {
  // `draww` creates `coins_` after `cash_`, so this one test covers both.
  if (!coins_) return;
  cash_->text(shownMoney(MoneyInventory::CASH));
  coins_->text(shownMoney(MoneyInventory::COINS));
}

AutoBuyButton& SinglesHud::autoBuyButton() {
  // Created on first use. Index 0 puts it behind the rest of the bar, and it stays invisible until
  // the caller shows it.
  if (!autoBuyButton_)
    autoBuyButton_ = addCompAt(0, make<AutoBuyButton>(), {{X, 2}, {Y, 66}, {VISIBLE, false}});
  return *autoBuyButton_;
}

void SinglesHud::openStore() {
  auto& store = Screens::ME->SHOP;
  // While the store is showing, another tap neither releases the secondary screen nor records a
  // second event.
  if (store.showing()) return;
  navigator()->releaseSecondary();
  Analytics::ME->push("store_origin", "SINGLES_HUD");
  store.trigger();
}

void SinglesHud::openSettings() {
  navigator()->releaseSecondary();
  Screens::ME->SETTINGS.trigger(make<Invocation>(Invocation::NON_QUEUEABLE));
}

// --- the footer

void SinglesHud::updateLevel() {
  // The free coins stay only if the footer shows them, they can be collected now and no level
  // prize is waiting. A mere countdown to the next free coins gives way to the level.
  bool bonusShows = SinglesFooterController::ME->state() == SinglesFooterStates::BONUS_WITH_CROSS;
  if (bonusShows && SinglesBonusController::ME->available() && !SinglesLevelController::ME->canLevelUp())
    return;
  showLevel();
}

void SinglesHud::showLevel() {
  if (!coins_) return;
  auto& footer = *SinglesFooterController::ME.get();
  const auto& level = *SinglesLevelController::ME;
  // Set the state only when it differs; the values below are refreshed in either case.
  if (footer.state() != SinglesFooterStates::LEVEL_WITH_CROSS_RATE) {
    footer.state(SinglesFooterStates::LEVEL_WITH_CROSS_RATE);
  }
  // The level may have no prize. The footer then gets `false` and 0 coins, even if `canLevelUp` is
  // true.
  auto prize = level.money();
  footer.updateLevelState(level.level(), level.xpFraction(), prize && level.canLevelUp(),
                          prize ? prize->coins : 0);
}

void SinglesHud::changeToLevel() {
  // Sets the state even if it is the current one, unlike `showLevel`, which then just fills in the
  // values.
  SinglesFooterController::ME->state(SinglesFooterStates::LEVEL_WITH_CROSS_RATE);
  showLevel();
}

void SinglesHud::updateBonus(const Ref<SinglesBonus>& bonus) {
  const auto& controller = *SinglesBonusController::ME;
  // A null `bonus` is allowed and means "show the level"; `celebrate` relies on this.
  if (!coins_ || !bonus || !controller.hasBonus() || SinglesLevelController::ME->canLevelUp())
    return showLevel();
  // Round the seconds up, so that the button for the free coins does not appear before they are available.
  auto seconds = (bonus->timeToGo.remaining() + Statics::SECOND - 1) / Statics::SECOND;
  // With 4.2 seconds remaining, `seconds` is 5; with exactly 4, it is 4.
  auto& footer = *SinglesFooterController::ME.get();
  footer.state(SinglesFooterStates::BONUS_WITH_CROSS);
  // If no amount is known for the free coins, the footer gets 0.
  footer.updateBonusState(controller.available(), SinglesBonus::money().value_or(StatsMoney()).coins,
                          static_cast<int>(seconds));
}

void SinglesHud::celebrate() {
  SinglesFooterController::ME->updateAnima();
  delayCall("celebration", juggler->delayCall({this,
                                               [this] {
                                                 // Ask for the bonus when the animation is over, not
                                                 // when it starts, because it may have changed in
                                                 // between.
                                                 const auto& bonus = *SinglesBonusController::ME;
                                                 // Free coins that are still counting down are passed
                                                 // as null, so the footer returns to the level.
                                                 updateBonus(bonus.available() ? bonus.bonus() : nullptr);
                                               }},
                                              CELEBRATION));
}

void SinglesHud::notifyAppActivation() {
  const auto& bonus = *SinglesBonusController::ME;
  // If no free coins are available, the footer stays as it is. Otherwise `updateBonus` may still
  // prefer a level prize.
  if (bonus.available()) updateBonus(bonus.bonus());
}

void SinglesHudContainer::update(bool cash, bool coins, bool) {
  // Changes that arrive before the bar exists can be dropped, because `draww` reads the amounts
  // itself.
  if ((cash || coins) && Hud::ME) Hud::ME->updateMoney();
}

// --- the look of each room

SinglesHudTextureResolver SinglesHudTextureResolver::initiate(const PrimaryScreen& room) {
  const auto& all = *Screens::ME;
  // A new room needs an entry here, or its bar can't be drawn. Rooms may share a look: HULMO uses
  // "hud_bg_quenzo", "btmenu_quenzo" and "btmenu_quenzo_hit".
  const std::pair<const PrimaryScreen*, std::string> LOOKS[] = {
      {&all.OMATRA, "omatra"}, {&all.HALVUK, "omatra"}, {&all.BRESMO, "bresmo"},  {&all.WEMDO, "wemdo"},
      {&all.VORLIP, "vorlip"}, {&all.CAZRIN, "cazrin"}, {&all.CORTUNA, "corval"}, {&all.LOSTREL, "lostrel"},
      {&all.ZAVI, "zavi"},     {&all.RUVALT, "ruvalt"}, {&all.FRULO, "frulo"},    {&all.DERRAVIN, "derravin"},
      {&all.QUENZO, "quenzo"}, {&all.HULMO, "quenzo"}};
  for (const auto& [screen, look] : LOOKS) {
    // Rooms are compared by address, so `room` must be the very object that `Screens` holds, not a
    // copy.
    if (screen == &room) return {"hud_bg_" + look, "btmenu_" + look, "btmenu_" + look + "_hit"};
  }
  throw MorveskError("GAME ASSETS NOT CONFIGURED: " + (room.gamee ? room.gamee->longName() : room.id));
}

}  // namespace varlo
