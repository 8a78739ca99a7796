/*
 * Asks for an age with a drop-down list and lets only adults go on. A chosen row reaches the popup
 * through the `chosen` callback, and check then either offers the confirm button or locks the
 * popup for good. The controller hears only the outcome, deny or verify, and never the age. The
 * one way out of the popup in this code is confirm, whose button stays hidden until an adult age
 * is chosen.
 */
#include "varlo/hud/popups/forms/age_popup.h"

#include "domain/features/age_gate_controller.h"
#include "domain/texts/dictio.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"
#include "varlo/components/plate_button.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/navigation/screens.h"

namespace varlo {

// --- the selector

void ComboBoxAge::draww() {
  constexpr int OLDEST_IN_SIGHT = 34;  // the list opens at this age, so that most players need not scroll
  containerList_ = addComp({{Y, HEIGHT - 8}, {VISIBLE, false}});
  containerList_->addObject(RoundQuad::drawRoundQuad(WIDTH, listHeight_ + 16, 10, 0x19232A));
  containerList_->addQuad(WIDTH - 6, listHeight_, 0xEAEEEF, {{X, 3}, {Y, 8}});
  auto list = containerList_->addComp(
      make<ScrollView>(ScrollSetup{.width = WIDTH - 6, .height = double(listHeight_)}), {{X, 3}, {Y, 8}});
  list->addRows(TOTAL_AGE, ROW, {this, &ComboBoxAge::fillRow});
  // Row 0 holds age 100, so age 34 is in row 66. The list is moved by 66.3 * 64 = 4243.2, which
  // cuts about 19 units off the top of that row, with the younger ages below it.
  list->scrollTo((TOTAL_AGE - OLDEST_IN_SIGHT + 0.3) * ROW);

  selectedItem_ = addComp<TouchableComponent>({{NAME, "selector"}, {ENABLED, true}});
  selectedItem_->addImage("container_on");
  off_ = selectedItem_->addImage("container_off", {{VISIBLE, false}});
  selectedItem_->addImage("arrow_container", {{X, WIDTH - 56}, {Y, 20}});
  ageText_ =
      selectedItem_->addText(WIDTH, HEIGHT, "", Fonts::RUMPELSTILTSKIN, Lettering::line(44, Lettering::DARK));
  selectedItem_->RELEASE.listen({this, [this](Object*, const Touch* touch) {
                                   // a double click must not close the list again
                                   if (!touch || touch->tapCount == 1)
                                     containerList_->visible(!containerList_->visible());
                                 }});
}

void ComboBoxAge::fillRow(int index, Component& row) {
  int age = TOTAL_AGE - index;
  auto item =
      row.addComp<TouchableComponent>({{ENABLED, true}, {CLICK, {this, [this, age] { choose(age); }}}});
  auto* light = item->addQuad(WIDTH - 6, ROW, 0xFFC52E, {{ALPHA, 0}}).get();
  item->addQuad(WIDTH - 46, 2, 0xC9D2DC, {{X, 20}, {Y, ROW - 2}});
  item->addText(WIDTH - 6, ROW, TextUtils::headWithZeros(2, age), Fonts::RUMPELSTILTSKIN,
                Lettering::line(38, Lettering::NIGHT));
  item->PRESS.listen({light, [light] { light->alpha(1); }});
  // UNHOVER is needed beside RELEASE, because a finger that slides off the row before it lifts
  // would otherwise leave the row lit.
  for (auto* end : std::initializer_list<TouchSignal*>{&item->RELEASE, &item->UNHOVER}) {
    end->listen({light, [light] { light->alpha(0); }});
  }
}

// The list closes whatever the age is. The listener decides afterwards whether the field stays
// usable, so the player can open the list again and change an accepted age.
void ComboBoxAge::choose(int age) {
  ageText_->text(TextUtils::headWithZeros(2, age));
  hide(containerList_);
  chosen(age);
}

void ComboBoxAge::blockedView() {
  selectedItem_->disable();
  show(off_);
  hide(containerList_);
}

// --- the popup

void AgeRequirementPopup::draww() {
  constexpr int TOP = 150, SELECTOR_Y = 150;
  addQuad(Statics::STAGE_WIDTH, Statics::STAGE_HEIGHT, 0, {{ALPHA, 0.8}});
  auto container = addComp({{Y, TOP}});
  auto box = container->addImage("popup_aviso");
  container->x((Statics::STAGE_WIDTH - box->width()) / 2);
  container->addText(470, 70, Dictio::upper("selectAge"), Fonts::RUMPELSTILTSKIN,
                     Lettering::line(46, Lettering::RED), Lettering::around(280, 102));
  textFieldMessage_ = container->addText(470, 130, Dictio::upper("messageAge"), Fonts::RUMPELSTILTSKIN,
                                         Lettering::lines(32, Lettering::DARK), Lettering::around(280, 304));
  confirmationButton_ = container->addComp(
      make<PlateButton>(Dictio::upper("CONFIRM"), PlateStyle{.width = 300}),
      {{X, 130}, {Y, 268}, {ENABLED, true}}, {{CLICK, {this, &AgeRequirementPopup::confirm}}});
  cake_ = container->addImage("age_cake", {{X, 130}, {Y, 238}});
  hide(textFieldMessage_, confirmationButton_);
  // The list's content starts at 150 + 150 + 62 + 8 = 370 on the stage. With a height of
  // STAGE_HEIGHT - 470, it ends 100 units above the lower edge, whatever the height of the stage.
  comboAge_ = container->addComp(make<ComboBoxAge>(Statics::STAGE_HEIGHT - TOP - SELECTOR_Y - 170),
                                 {{X, 130}, {Y, SELECTOR_Y}});
  comboAge_->chosen = {this, &AgeRequirementPopup::check};
  // Must come last, because blockedView changes the cake, the message, the button and the
  // selector.
  if (locked_) blockedView();
}

// 18 is accepted and 17 locks. If the player first chooses 20 and then 15, blockedView also takes
// away the confirm button that the first choice had shown.
void AgeRequirementPopup::check(int age) {
  hide(cake_);
  if (age >= ADULT) return show(confirmationButton_);
  AgeGateController::ME->deny();
  blockedView();
}

void AgeRequirementPopup::blockedView() {
  hide(cake_, confirmationButton_);
  show(textFieldMessage_);
  comboAge_->blockedView();
}

void AgeRequirementPopup::confirm() {
  AgeGateController::ME->verify();
  Screens::ME->AGE_REQUIREMENT.release();
}

}  // namespace varlo
