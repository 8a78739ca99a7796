/*
 * Draws the bar's auto buy button and two popups: one starts the automatic purchase, the other
 * lists a room's last prizes and can stop it. The button passes its stop callback and the room to
 * the history popup in one carry, which the popup and its controller read by position. The
 * controller requests the prizes as it starts, and the rows and title appear only when updatePopup
 * delivers them. Each popup calls its handler first and then releases its own screen.
 */
#include "varlo/hud/popups/bingo/auto_buy.h"

#include "domain/context/context.h"
#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "qorbin/time/time_utils.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"
#include "varlo/components/plate_button.h"
#include "varlo/features/bingo/hud_engine.h"
#include "varlo/features/bingo/rounds.h"
#include "varlo/games/game_session.h"
#include "varlo/games/room_feed.h"
#include "varlo/navigation/screens.h"

namespace varlo {

// --- the button

void AutoBuyButton::draww() {
  addObject(RoundQuad::drawRoundQuad(290, 56, 28, 0x142250), {{X, 10}, {Y, 17}});
  text_ = addText(194, 56, "", Fonts::RUMPELSTILTSKIN, Lettering::line(28), {{X, 92}, {Y, 17}});
}

void AutoBuyButton::setButtonTheme(const Gamee&) {
  if (!icon_) icon_ = addImage("iconautobuyvelto");
}

void AutoBuyButton::updateInfo(int cards, int info, bool isSpecial) {
  std::string what = isSpecial ? Dictio::upper("specialCard")
                               : std::to_string(cards) + " " + Dictio::upper(cards == 1 ? "Card" : "Cards");
  text_->text(info == 0 ? "" : what + " (" + std::to_string(info) + ")");
}

void AutoBuyButton::registerListeners(Callback<> listener, Value::List args) {
  listener_ = std::move(listener);
  args_ = std::move(args);
  RELEASE.listen({this, &AutoBuyButton::onRelease});
  enable();
}

// Puts the stop handler before the registered arguments, which gives the order the popup reads:
// handler at 0, room at 1, an optional GameWelcome at 2. The list is copied because inserting into
// args_ itself would add a handler with each press and move the room out of its place.
void AutoBuyButton::onRelease() {
  Value::List carry = args_;
  carry.insert(carry.begin(), Handler{this, [this] { listener_(); }});
  Screens::ME->BINGO_VICTORY_HISTORY.trigger(nullptr, std::move(carry));
}

// --- the offer

void AutoBuyPopup::draww() {
  addBox("popupgenerico05");
  addTitle(Dictio::upper("autoBuy"));
  addMessage(Dictio::get("autoBuyInfo1"), 126, 140);
  addImage("iconautobuyvelto", {{CENTER_X_RELATIVE_TO, bg}, {Y, 276}});
  addMessage(Dictio::get("autoBuyInfo2"), 376, 140);
  addComp(make<PlateButton>(Dictio::upper("activate")),
          {{X, 170}, {Y, 530}, {ENABLED, true}, {CLICK, {this, &AutoBuyPopup::onActivate}}});
}

void AutoBuyPopup::onActivate() {
  activate_(this, nullptr);
  Screens::ME->AUTO_BUY_POPUP.release();
}

// --- the last prizes

void VictoryHistoryPopup::draww() {
  addBox("popupgenerico05");
  title_ = addTitle("");
  rows_ = addComp({{X, bg->width() / 2}});
  addComp(make<PlateButton>(Dictio::upper("deactivate"), PlateStyle{.color = PlateStyle::RED, .width = 320}),
          {{X, 150}, {Y, 530}, {ENABLED, true}, {CLICK, {this, &VictoryHistoryPopup::onDeactivate}}});
}

// Replaces all rows, so it can run again with newer prizes. Entries that are null or have no money
// take no row and do not count, and if none is left the title says so. Five rows have their
// middles at 168, 244, 320, 396 and 472, so the last plate ends at 506, above the button at 530.
void VictoryHistoryPopup::updateInfos(const bingo::BingoWinnerLastPrizes& history) {
  rows_->removeChildren(0, -1, true);
  std::size_t count = 0;
  for (const auto& prize : history.prizes) {
    if (prize && prize->money && count < MOST_ROWS) addRow(*prize, 168 + 76. * count++);
  }
  title_->text(Dictio::upper(count == 0 ? "noRecentAwards" : "recentAwards"));
}

// `y` is the middle of the row. x counts from the middle of the box, where draww put rows_, so the
// plate reaches from -240 to 240.
void VictoryHistoryPopup::addRow(const bingo::BingoWinnerLastPrize& prize, double y) {
  const StatsMoney& money = *prize.money;
  rows_->addObject(RoundQuad::drawRoundQuad(480, 68, 16, 0xF9E3B4), {{X, -240}, {Y, y - 34}});
  rows_->addImage(money.hasCash() ? "cashin52_sk" : "fichahud_sk", {{CENTER_PIVOTS, true}, {X, -30}, {Y, y}});
  rows_->addText(140, 60, TimeUtils::formaterHours(prize.timestamp()), Fonts::BOOGALOO,
                 Lettering::line(34, {0x7A4312, 0}), {{H_ALIGN, "right"}, {X, -220}, {Y, y - 30}});
  rows_->addText(200, 60, TextUtils::formatNumber(money.hasCash() ? money.cash : money.coins),
                 Fonts::BOOGALOO, Lettering::line(44, Lettering::DARK),
                 {{H_ALIGN, "left"}, {X, 20}, {Y, y - 30}});
}

/// Called when the player presses "deactivate". Stops the automatic purchase of bingo cards and closes the
/// popup.
void VictoryHistoryPopup::onDeactivate() {
  deactivate_(this, nullptr);
  Screens::ME->BINGO_VICTORY_HISTORY.release();
}

void VictoryHistoryPopupController::start(const Value::List& carry) {
  auto room = Carry(carry).object<Gamee>(1);
  CentredPopupController::start(carry);
  const auto& feed = VarloContext::ME->roomFeed();
  // Kept so that updatePopup can tell whether an answer still concerns this room. The id comes
  // from the current room feed, while the request below uses the room from the carry.
  roomId_ = feed ? feed->roomId : "";
  HudEngine::ME->requestBingoWinnerLastPrizes(room, Carry(carry).optional<GameWelcome>(2));
}

void VictoryHistoryPopupController::updatePopup(const bingo::BingoWinnerLastPrizes& history) {
  auto popup = comp<VictoryHistoryPopup>();
  if (popup && history.roomId == roomId_) popup->updateInfos(history);
}

}  // namespace varlo
