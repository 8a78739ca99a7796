/*
 * Collects a name, an icon and members for a new group and asks ZuvController to create it. The
 * form owns what has been entered; the page switches between the form and the picker, and copies
 * the picker's selection into the form after each change. A complete form is sent and then cleared
 * at once through CREATED, before the result is known. If creation fails, the callback puts the
 * entries back, provided that the player has not begun another group.
 */
#include "varlo/hud/chat/groups/new_group.h"

#include "domain/context/context.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/icon_group_list.h"
#include "varlo/components/input_context.h"
#include "varlo/components/lettering.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/groups/participants.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/popups/popup_zuv_controller.h"

namespace varlo {

// --- the form

void GroupAddSubject::draww() {
  constexpr int TOP = ChatLayout::TOP;
  const int width = ChatLayout::width();
  auto addHeading = [&](const char* key, int top) {
    addText(width - 84, 50, Dictio::upper(key), Fonts::BOOGALOO, Lettering::line(28, {ChatLayout::INK, 0}),
            {{H_ALIGN, "left"}, {X, 42}, {Y, top}});
  };
  addImage("edit_sk", {{X, 44}, {Y, TOP + 44}});
  addQuad(width - 156, 3, 0xE6A031, {{X, 112}, {Y, TOP + 98}});
  // Takes only the look from the shared factory; the length limit is the form's own.
  inputText_ = addComp(make<InputField>(InputSlot{InputContext::inputGroupSubjectTextFactory.look, MAX_NAME},
                                        Rectangle{112, TOP + 42, width - 156., 52}));
  inputText_->setChangeListener({this, &GroupAddSubject::tellTitle});
  addHeading("addGroup", TOP + 146);
  drawMembersRow(TOP + 202);
  addHeading("chooseGroup", TOP + 324);
  iconList_ = addComp<IconGroupList>({{X, 48}, {Y, TOP + 384}});
  addComp(make<CreateButton>(GenericButton::SIZE_LARGE),
          {{X, (width - 302) / 2}, {Y, TOP + 740}, {ENABLED, true}, {VISIBLE, MorveskContext::ME->mobile()}},
          {{CLICK, {this, &GroupAddSubject::createGroup}}});
  // Must come last, because it uses the input, the icon list and the label created above.
  reset();
}

void GroupAddSubject::drawMembersRow(int top) {
  const int width = ChatLayout::width() - 80;
  auto row = addComp<TouchableComponent>(
      {{X, 40}, {Y, top}, {ENABLED, true}, {CLICK, {this, [this] { PICK.dispatch(); }}}});
  row->addObject(RoundQuad::drawRoundQuad(width, 80, 20, ChatLayout::RULE));
  membersLabel_ = row->addText(width - 110, 80, "", Fonts::PTSANS_BOLD,
                               Lettering::line(26, {ChatLayout::INK, 0}), {{H_ALIGN, "left"}, {X, 24}});
  row->addImage("lobby-arrow1", {{SCALE, 0.7}, {X, width - 56}, {Y, 12}});
}

void GroupAddSubject::show() {
  // A chosen icon is kept, so coming back from the picker does not change it. Only a form without
  // an icon gets a random one.
  if (iconList_->selectedIcon() < 0) iconList_->random();
  visible(true);
  tellTitle();
}

void GroupAddSubject::reset() {
  inputText_->updatePlaceholder(Dictio::upper("groupSubject"));
  iconList_->reset();
  updateMembers({});
}

void GroupAddSubject::enableInputText(bool on) { inputText_->editable(on); }

// Sends the name typed so far, or the general heading while there is none. It runs at each change
// of the text and whenever the form is shown again.
void GroupAddSubject::tellTitle() {
  TITLE.dispatch(inputText_->checkText() ? inputText_->text() : Dictio::upper("newGroup"));
}

void GroupAddSubject::updateMembers(std::vector<Ref<ZuvUser>> members) {
  constexpr std::size_t NAMED = 3;
  members_ = std::move(members);
  std::string summary;
  // Names three members at most and counts the rest: five members give three names and "+2", while
  // exactly three give no number.
  for (std::size_t i = 0; i < std::min(members_.size(), NAMED); ++i)
    summary += (i ? ", " : "") + members_[i]->fullName();
  if (members_.size() > NAMED) summary += " +" + std::to_string(members_.size() - NAMED);
  membersLabel_->text(members_.empty() ? Dictio::upper("selectMembers") : summary);
}

void GroupAddSubject::createGroup() {
  // Only the first thing that is missing gets reported, in the order name, icon, members. The
  // player is not in `members_`, so two others are needed.
  const char* lacking = !isReadable(inputText_->typed()) ? "zuvErrorGroupName"
                        : iconList_->selectedIcon() < 0  ? "zuvErrorGroupIcon"
                        : members_.size() < 2            ? "zuvErrorGroupMembers"
                                                         : nullptr;
  if (lacking) return PopupZuvController::ME->showText(Dictio::upper(lacking));
  // Holds copies of the entries, because CREATED below empties the form while the request may
  // still be under way.
  auto ended = [this, name = inputText_->text(), icon = iconList_->selectedIcon(), members = members_](
                   bool created, bool answered) {
    if (created) return;
    PopupZuvController::ME->tellIfLost(answered);
    // A refusal can only be reported if there was an answer; without one, tellIfLost() alone deals
    // with the failure.
    if (answered) PopupZuvController::ME->tellRefusal();
    // A name or a member in the form means that the player has started again, and that entry must
    // not be overwritten. An icon does not count, since show() chooses one by itself.
    if (inputText_->checkText() || !members_.empty()) return;
    inputText_->text(name);  // creating the group has failed, so fill in the form again for another try
    iconList_->update(icon);
    updateMembers(members);
  };
  ZuvController::ME->createGroup(inputText_->text(), iconList_->selectedIcon() + 1, members_, {this, ended});
  // Must follow the request, which reads the fields that this event clears: the page answers it
  // with close().
  CREATED.dispatch();
}

// --- the page

void NewGroup::draww() {
  addQuad(ChatLayout::width(), ChatLayout::height(), ChatLayout::PAPER);
  groupSubject = addComp<GroupAddSubject>();
  groupSubject->PICK.listen({this, &NewGroup::openPicker});
  groupSubject->CREATED.listen({this, &NewGroup::close});
  groupParticipantsList_ = addComp<GroupParticipantsList>();
  // Keeps the form up to date at each tick. The picker forgets its selection when it is hidden, so
  // fetching it afterwards would be too late.
  groupParticipantsList_->TICKED.listen(
      {this, [this] { groupSubject->updateMembers(groupParticipantsList_->selection()); }});
}

void NewGroup::show() {
  // Hiding the picker clears its ticks but dispatches no TICKED, so the form keeps its members.
  groupParticipantsList_->hide();
  groupSubject->show();
  visible(true);
}

void NewGroup::hide() {
  groupParticipantsList_->hide();
  visible(false);
}

void NewGroup::close() {
  groupSubject->reset();
  CLOSED.dispatch();
}

void NewGroup::enableInputText(bool on) {
  // The picker's search field is switched together with the name, whichever of the two is on view.
  groupSubject->enableInputText(on);
  groupParticipantsList_->editable(on);
}

void NewGroup::openPicker() {
  groupSubject->hide();
  // There is no group yet, hence the null. The form's members are passed in so that they appear
  // ticked again.
  groupParticipantsList_->show(nullptr, groupSubject->members());
  PICKING.dispatch();
}

}  // namespace varlo
