/*
 * Builds the help page: three boxes on top, a panel with two texts, and a grid of buttons that
 * explain the power-ups. A tap on a button leads to hilightItem, which fills the one shared
 * tooltip and places it above that button. A delayed call then leads to unhilightItem, which hides
 * the tooltip and enables the buttons again. The buttons and the tooltip are in the same layer, so
 * their positions can be compared directly.
 */
#include "varlo/zavi/screen/help/help_popup.h"

#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/buttons.h"
#include "varlo/components/lettering.h"
#include "varlo/components/tutorial_video.h"
#include "varlo/zavi/board/icon_power_up.h"
#include "varlo/zavi/common/tooltip.h"
#include "varlo/zavi/rules/bonus.h"
#include "varlo/zavi/session/jackpot.h"

namespace varlo::zavi {

namespace {

/// Adds a sentence. `middle`, `width` and `height` describe the area for its text.
void addHelpLine(Component& parent, const char* key, Point middle, int width, int height, double size = 25,
                 std::uint32_t color = 0xFFFFFF) {
  parent.addText(width, height, Dictio::upper(key), Fonts::OPENSANS_BOLD, Lettering::lines(size, {color, 0}),
                 Lettering::around(middle.x, middle.y));
}

}  // namespace

Ref<Component> HelpInfoButton::look(bool chosen) const {
  // Picture, icon and text all move down by the same 4 units, so that a chosen button looks
  // pressed.
  int sink = chosen ? 4 : 0;
  auto look = createState(createImage(chosen ? "btnoverhelp" : "btnidlehelp", {{Y, sink}}));
  look->addImage(icon_, {{CENTER_PIVOTS, true}, {SCALE, 0.7}, {X, 45}, {Y, 43 + sink}});
  look->addText(146, 58, Dictio::upper(title), Fonts::OPENSANS_BOLD,
                Lettering::lines(20, {chosen ? 0x7E2109u : 0xFBD7ACu, 0}), Lettering::around(154, 46 + sink));
  return look;
}

// --- what is on the page

void HelpPopup::draww() {
  drawBackground();
  // The page begins lower, because the bar of the app covers its upper edge.
  constexpr int TOP = 88;
  auto page = addComp({{Y, TOP}});
  drawBoxes(*page);
  drawBoardPanel(*page);
  addHelpLine(*page, "zavihelpbox5", {384, 384}, 730, 42, 25, 0x203672);
  drawButtons(*page);

  addComp<SecondaryScreenBackButton>({{SCALE, VarloStatics::SCALE_MIRSOLEN()}, {X, 14}, {Y, TOP}});
  // Without a tutorial video the method ends here, so parts that the page needs in any case must
  // be added above this line.
  if (!YoutubeTutorial::displayTutorial || !YoutubeTutorial::available()) return;
  auto tutorial = addComp<TouchableComponent>({{X, 14}, {Y, TOP + 120}, {ENABLED, true}});
  tutorial->addImage("iconetutorial", {{SCALE, 0.75}});
  tutorial->RELEASE.listen({this, [] { YoutubeTutorial::openVideoTutorial(); }});
}

void HelpPopup::drawBackground() {
  addQuad(Statics::STAGE_WIDTH, Statics::STAGE_HEIGHT, 0xA4D9ED);
  auto beach = addImage("bgboardgame");
  // Lines up the picture's lower edge with that of the stage, whatever its height.
  beach->y(Statics::STAGE_HEIGHT - beach->height());
}

void HelpPopup::drawBoxes(Component& page) {
  constexpr double MIDDLE = 118;
  auto addBox = [&](int column, const char* picture, double scale) {
    // The boxes begin at x = 110, 326 and 542. Positions inside a box are scaled by 0.875, so
    // MIDDLE is 118 * 0.875 = 103.25 units from the box's left edge on the page.
    auto box = page.addComp({{SCALE, 0.875}, {X, 110 + 216 * column}});
    box->addImage("boarditem2");
    box->addImage(picture, {{CENTER_PIVOTS, true}, {SCALE, scale}, {X, MIDDLE}, {Y, 68}});
    return box;
  };

  auto draw = addBox(0, "ballshelp", 1);
  // `y` moves on by 32 after each sentence, which puts them at 138, 170 and 202.
  for (double y = 138; auto* key : {"zavihelpbox1_1", "zavihelpbox1_2", "zavihelpbox1_3"}) {
    addHelpLine(*draw, key, {MIDDLE, std::exchange(y, y + 32)}, 212, 38, 20);
  }

  auto stakes = addBox(1, "contpayout", 0.8);
  auto font = Fonts::OPENSANS_EXTRA_BOLD;
  stakes->addText(134, 32, Dictio::upper("changebet"), font, Lettering::line(19, {0xA6CDD3, 0}),
                  Lettering::around(MIDDLE, 53));
  stakes->addText(134, 56, "3", font, Lettering::line(36), Lettering::around(MIDDLE, 77));
  addHelpLine(*stakes, "zavihelpbox2_1", {MIDDLE, 170}, 206, 100);

  auto jackpot = addBox(2, "barravipoff", 1);
  jackpot->addText(106, 40, TextUtils::formatNumber(ZaviJackpotSession::ME->jackpot().cashValue()), font,
                   Lettering::line(24), Lettering::around(137, 67));
  addHelpLine(*jackpot, "zavihelpbox3_1", {MIDDLE, 170}, 206, 100);
}

void HelpPopup::drawBoardPanel(Component& page) {
  auto panel = page.addComp({{X, 19}, {Y, 222}});
  panel->addImage("containerhelp");
  addHelpLine(*panel, "zavihelpbox4_1", {180, 65}, 320, 100, 22);
  addHelpLine(*panel, "zavihelpbox4_2", {530, 65}, 350, 100, 22);
}

void HelpPopup::drawButtons(Component& page) {
  auto layer = page.addComp({{X, 25}, {Y, 414}, {TOUCHABLE, true}});
  auto add = [&](Ref<Texture> icon, const char* title) {
    // Read before the button is added, so the first one gets 0. Rows have three buttons: the fifth
    // has i = 4, which is column 1, row 1, at (241, 99).
    int i = static_cast<int>(buttons.size());
    buttons.push_back(layer->addComp(make<HelpInfoButton>(std::move(icon), title),
                                     {{X, 241 * (i % 3)}, {Y, 99 * (i / 3)}},
                                     {{RELEASE, {this, &HelpPopup::hilightItem}}}));
  };
  add(IconPowerUp::getPowerUpTexture(IconPowerUp::PLAYER), "PeaoBonus");
  for (const Bonus* bonus : {&BoxPatternBonus, &ExtraSilhouetteBonus, &DoublePayoutBonus, &KartSquare,
                             &HandpickBonus, &FreeExtrasBonus, &AdditionalDefaultBallsBonus, &HammerBonus,
                             &PunchBonus, &CashFishBonus, &BombBonus}) {
    add(IconPowerUp::getPowerUpByType(*bonus), bonus->bonusName);
  }
  // Added after the buttons, so that it covers them.
  tooltip = layer->addComp<Tooltip>({{VISIBLE, false}});
}

// --- the tooltip

void HelpPopup::hilightItem(HelpInfoButton* button) {
  for (const auto& other : buttons) {
    if (other.get() != button) other->enable();
  }
  tooltip->title(Dictio::upper(button->title));
  // A button's title is also a text key, and its description is found under the same key with
  // "Desc" added. A new button therefore needs both texts.
  tooltip->desc(Dictio::string(button->title + "Desc"));
  tooltip->centerXRelativeTo(*button);
  // The texts are set before this, because the position depends on the tooltip's size.
  tooltip->y(button->y() - tooltip->height() - 5);
  if (tooltip->x() < 0) tooltip->x(-20);
  // Keeps the tooltip from running off the right side. With x = 500 and a width of 300, the right
  // edge would be at 800, so x becomes 430 and the edge 730.
  if (tooltip->x() + tooltip->width() >= 740) tooltip->x(730 - tooltip->width());
  show(tooltip);
  delayUnhilight();
}

void HelpPopup::delayUnhilight() {
  // unhilightItem cancels the call by this name, so the two names must stay the same.
  delayCall("HelpScreen", juggler->delayCall({this, &HelpPopup::unhilightItem}, 5));
}

void HelpPopup::unhilightItem() {
  destroyCall("HelpScreen");
  hide(tooltip);
  for (const auto& button : buttons) button->enable();
}

// --- its controller

Ref<DisplayObject> HelpPopupController::createComp(const Value::List&) {
  // The arguments are ignored, because the page gets its content from shared objects when it is
  // drawn.
  return Component::createComp<HelpPopup>();
}

void HelpPopupController::start(const Value::List& carry) {
  DynamicScreenController::start(carry);
  center();
}

}  // namespace varlo::zavi
