/*
 * Shows one room's last jackpot at a time: the winner with photo, prize and time, then the `ride`
 * prize and the names of its winners. The fixed parts are built once, and the tab of the current
 * room is opened after that. Each change of tab goes through select, which clears rows_ and fills
 * it again from VeltoLastJackpotController. Nothing is requested here, so a tab shows what the
 * controller holds at that moment.
 */
#include "varlo/hud/popups/bingo/last_winners.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"
#include "qorbin/time/time_utils.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/buttons.h"
#include "varlo/components/lettering.h"
#include "varlo/components/plate_button.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/features/bingo/last_jackpots.h"
#include "varlo/games/room_feed.h"
#include "varlo/hud/base/hud_layout.h"
#include "view/images/photo.h"

namespace varlo {

namespace {

constexpr Lettering::Ink WINNERS_YELLOW{0xFFC52E, 0};
constexpr PlateStyle WINNERS_TAB{.color = PlateStyle::NIGHT, .width = 250};
constexpr PlateStyle WINNERS_CHOSEN_TAB{.color = PlateStyle::ORANGE, .width = 250};

}  // namespace

void LastWinnersPopup::draww() {
  scale(VarloStatics::SCALE_MIRSOLEN());
  addQuad(HudLayout::width() + 1, HudLayout::height() + 1, 0x14532A, {{ALPHA, 0.7}});
  panel_ = addComp({{X, (HudLayout::width() - WIDTH) / 2}, {Y, 110}});
  RoundQuad::addRimmed(*panel_, {0, 104, WIDTH, 1040}, 28, 6, 0xE6A031, 0x0E3A1E);
  panel_->addComp<SecondaryScreenBackButton>({{ENABLED, true}});
  toucanButton_ =
      panel_->addComp(make<PlateButton>(Dictio::upper(RoomFeed::VELTO_TOUCAN), WINNERS_TAB),
                      {{X, 150}, {ENABLED, true}, {CLICK, {this, &LastWinnersPopup::setToucanList}}});
  coralButton_ =
      panel_->addComp(make<PlateButton>(Dictio::upper(RoomFeed::VELTO_CORAL), WINNERS_TAB),
                      {{X, 420}, {ENABLED, true}, {CLICK, {this, &LastWinnersPopup::setCoralList}}});
  title_ = panel_->addText(WIDTH - 60, 70, "", Fonts::RUMPELSTILTSKIN, Lettering::line(46, WINNERS_YELLOW),
                           {{X, 30}, {Y, 134}});
  rows_ = panel_->addComp();

  // This title stays when there is no room feed or the room is of neither type. Then no tab is
  // chosen, the list is empty and both tabs can be pressed. The calls below need the buttons,
  // title_ and rows_, so they must follow their creation.
  setTitle(RoomFeed::VELTO_TOUCAN);
  const auto& room = VarloContext::ME->roomFeed();
  if (room && room->roomType == RoomFeed::VELTO_TOUCAN) setToucanList();
  if (room && room->roomType == RoomFeed::VELTO_CORAL) setCoralList();
}

void LastWinnersPopup::setTitle(const char* roomType) {
  title_->text(Dictio::upper("lastRoomJackpot", {{"roomname", Dictio::upper(roomType)}}));
}

// The chosen tab stops taking touches, so only the other one can be pressed. The old rows go
// before the data is checked: if no jackpot or no winner is known, the tab shows just its title
// and not the other room's rows.
void LastWinnersPopup::select(bool toucan) {
  toucanButton_->style(toucan ? WINNERS_CHOSEN_TAB : WINNERS_TAB);
  coralButton_->style(toucan ? WINNERS_TAB : WINNERS_CHOSEN_TAB);
  toucanButton_->touchable(!toucan);
  coralButton_->touchable(toucan);
  setTitle(toucan ? RoomFeed::VELTO_TOUCAN : RoomFeed::VELTO_CORAL);

  rows_->removeChildren(0, -1, true);
  const auto& jackpots = *VeltoLastJackpotController::ME;
  const auto& last = toucan ? jackpots.toucanLastJackpot : jackpots.coralLastJackpot;
  if (!last || !last->jackpotWinner) return;
  addWinner(*last);
  rows_->addText(330, 60, Dictio::upper("veltoWinners"), Fonts::RUMPELSTILTSKIN,
                 Lettering::line(38, WINNERS_YELLOW), {{H_ALIGN, "left"}, {X, 40}, {Y, 440}});
  addPrize(last->ride, 420, 470, 40);
  addNames(last->rideWinners);
}

void LastWinnersPopup::addWinner(const bingo::VeltoLastJackpot& last) {
  rows_->addObject(RoundQuad::drawRoundQuad(WIDTH - 60, 190, 20, 0x1D5E2A), {{X, 30}, {Y, 224}});
  rows_->addComp(make<Photo>(140, Photo::MASK_SQUARE), {{X, 55}, {Y, 249}})->setPortrait(*last.jackpotWinner);
  rows_->addText(310, 64, upperCase(last.jackpotWinner->fullName()), Fonts::RUMPELSTILTSKIN,
                 Lettering::line(42), {{H_ALIGN, "left"}, {X, 220}, {Y, 246}});
  addPrize(last.jackpot, 220, 352, 54);
  // The text keys are numbered one higher than the weekday, so weekday 0 reads "DayOfWeek_1".
  int weekday = TimeUtils::calendarOf(last.date()).weekday + 1;
  std::string when =
      Dictio::upper("DayOfWeek_" + std::to_string(weekday)) + "\n" + TimeUtils::formaterHours(last.date());
  rows_->addText(130, 130, when, Fonts::RUMPELSTILTSKIN, Lettering::lines(36, WINNERS_YELLOW),
                 {{X, 545}, {Y, 254}});
}

// Shows the cash if there is any, otherwise the coins. `y` is the middle line: for 352 the icon is
// centred there, and the text box runs from 317 to 387. Without money only this prize is left out,
// and the caller goes on with the rest.
void LastWinnersPopup::addPrize(const Ref<StatsMoney>& money, double x, double y, int size) {
  if (!money) return Utils::log("money= null");
  rows_->addImage(money->hasCash() ? "cashinhud_sk" : "fichahud_sk",
                  {{CENTER_PIVOTS, true}, {X, x + 40}, {Y, y}});
  rows_->addText(190, 70, TextUtils::formatNumber(money->hasCash() ? money->cash : money->coins),
                 Fonts::RUMPELSTILTSKIN, Lettering::line(size),
                 {{H_ALIGN, "left"}, {X, x + 86}, {Y, y - 35}});
}

/// Adds the winners' names in three columns, in alphabetical order. The first two columns have the same
/// length, and the last one gets the remaining names.
void LastWinnersPopup::addNames(const std::vector<Ref<UserInfo>>& winners) {
  constexpr int COLUMN = 220, LINE = 42;
  std::vector<std::string> names;
  for (const auto& winner : winners) {
    // The sort below compares bytes, so the names are put in upper case first. Otherwise small
    // letters would come after all plain capitals.
    if (winner) names.push_back(upperCase(winner->shortFullName()) + ".");
  }
  std::ranges::sort(names);
  rows_->addObject(RoundQuad::drawRoundQuad(3 * COLUMN, LIST_HEIGHT, 20, 0x1D5E2A), {{X, 30}, {Y, 520}});
  auto list =
      rows_->addComp(make<ScrollView>(ScrollSetup{
                         .width = 3 * COLUMN, .height = LIST_HEIGHT - 20, .barColor = WINNERS_YELLOW.color}),
                     {{X, 30}, {Y, 530}});
  // Rounds so that the columns differ by one name at most: 4 names give 1, 1 and 2, and 5 names
  // give 2, 2 and 1. Twice `third` is never more than the number of names, so the unsigned
  // subtraction cannot wrap. The longest column sets the number of rows.
  std::size_t third = (names.size() + 1) / 3;
  list->addRows(std::max(third, names.size() - 2 * third), LINE,
                {this, [names, third](int line, Component& row) {
                   for (std::size_t column = 0; column < 3; ++column) {
                     std::size_t at = column * third + static_cast<std::size_t>(line);
                     // A column ends where the next one begins. With 4 names, row 1 skips indexes
                     // 1 and 2, which already stand at the top of the second and third columns,
                     // and shows only names[3]. Without this check, names would appear twice.
                     if (at >= (column < 2 ? (column + 1) * third : names.size())) continue;
                     row.addText(COLUMN - 20, LINE, names[at], Fonts::PTSANS_BOLD, Lettering::line(26),
                                 {{X, int(column) * COLUMN + 10}});
                   }
                 }});
}

}  // namespace varlo
