/*
 * Draws the rows that stand for a player, and runs the picker in which friends are ticked for a
 * group. The picker keeps two things apart: the friends it can offer, and the ids of those that
 * are ticked. Searching only rebuilds the rows from the first, so ticks survive while their rows
 * are filtered out. show() fills both afresh and hide() empties them, so selection() must be read
 * before the picker is hidden.
 */
#include "varlo/hud/chat/groups/participants.h"

#include "domain/texts/dictio.h"
#include "varlo/components/lettering.h"
#include "varlo/components/name_match.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/parts/search_field.h"
#include "varlo/hud/chat/popups/popup_zuv_controller.h"
#include "view/images/photo.h"

namespace varlo {

// --- a row

void GroupParticipantItem::draww() {
  constexpr int PHOTO = 70;
  // rows that stand in a box need smaller margins, and no lines between them
  bool boxed = listType_ == LIST_MESSAGE_INFO;
  int left = boxed ? 24 : 44;
  // Only rows in a group's member list react to a tap on the photo. The handler is looked up at
  // the tap, so it can be set after the row has been added.
  auto face = addComp<TouchableComponent>({{X, left}, {Y, 7}, {ENABLED, listType_ == LIST_GROUP_MEMBERS}},
                                          {{CLICK, {this, [this] { photoTapped(); }}}});
  face->addComp(make<Photo>(PHOTO))->setPortrait(zUser->picture());
  name_ = addText(500, 46, zUser->fullName(), Fonts::PTSANS_BOLD, Lettering::line(28, {ChatLayout::INK, 0}),
                  {{H_ALIGN, "left"}, {X, left + PHOTO + 16}, {Y, 19}});
  if (!boxed) addQuad(ChatLayout::width() - 80, 2, ChatLayout::RULE, {{X, 40}, {Y, ROW_HEIGHT - 2}});
}

void GroupParticipantItem::setAsAdmin() {
  // Moves the name up from 19 to 6 to make room for the second line. That line starts at 130,
  // where the name starts in rows without a box: 44 + 70 + 16.
  name_->y(6);
  addText(300, 30, Dictio::upper("groupAdmin"), Fonts::BOOGALOO, Lettering::line(18, {0x278539, 0}),
          {{H_ALIGN, "left"}, {X, 130}, {Y, 47}});
}

void GroupParticipantItem::showControl(const char* picture, Handler click) {
  // A row has one control at most, so a tick that changes replaces the old button instead of
  // covering it.
  if (control_) control_->dispose();
  control_ =
      addComp(make<IconButton>(picture),
              {{CENTER_PIVOTS, true}, {SCALE, 1.25}, {X, ChatLayout::width() - 84}, {Y, ROW_HEIGHT / 2}},
              {{NAME, "control"}, {ENABLED, true}, {CLICK, click}});
}

// --- the picker

void GroupParticipantsList::draww() {
  constexpr int TOP = ChatLayout::TOP;
  const double width = ChatLayout::width();
  addQuad(width, ChatLayout::height(), ChatLayout::PAPER);
  addText(600, 50, Dictio::upper("addGroup"), Fonts::BOOGALOO, Lettering::line(30, {ChatLayout::INK, 0}),
          {{H_ALIGN, "left"}, {X, 42}, {Y, TOP + 14}});
  search_ = addSearchField(*this, InputContext::inputGroupParticipantsListFactory, "searchContact", TOP + 72);
  // Each change of the search text builds the rows anew.
  search_->setChangeListener({this, &GroupParticipantsList::createList});
  rows_ = addComp(make<ScrollView>(ScrollSetup{.width = width, .height = ChatLayout::height() - TOP - 144.}),
                  {{Y, TOP + 144}});
  visible(false);
}

void GroupParticipantsList::show(const ZuvGroup* group, const std::vector<Ref<ZuvUser>>& ticked,
                                 int seatsTaken) {
  // Must come first: it clears the friends and ticks of the last use, and would also wipe the new
  // ones if it ran later.
  hide();
  seatsTaken_ = seatsTaken;
  for (const auto& user : ticked) selectedIds_.insert(user->id());
  std::set<std::string> listed;
  const auto& chats = ZuvController::ME->chats();
  // While the chats are not loaded there are none to ask, and the picker opens with an empty list.
  for (const auto& contact :
       chats ? chats->getInvitableContactsForGroup(group) : std::vector<Ref<ZuvContact>>()) {
    // Several contacts may lead to the same user. insert() reports true only for a new id, so each
    // friend is listed once.
    const auto& user = contact->friendMember()->zuser;
    // Leaves out friends who have not accepted the invitation yet, because they cannot be added to a group.
    if (contact->isContact() && listed.insert(user->id()).second) friendsList_.push_back(user);
  }
  createList();
  visible(true);
}

void GroupParticipantsList::hide() {
  friendsList_.clear();
  selectedIds_.clear();
  rows_->clear();
  search_->updatePlaceholder(Dictio::upper("searchContact"));
  visible(false);
}

void GroupParticipantsList::editable(bool on) { search_->editable(on); }

std::vector<Ref<ZuvUser>> GroupParticipantsList::selection() const {
  // Starts from all friends, not from the rows on view, so a search does not drop anyone. The
  // result has the order of the list, not the order of ticking.
  auto chosen = friendsList_;
  std::erase_if(chosen, [this](const auto& user) { return !selectedIds_.contains(user->id()); });
  return chosen;
}

void GroupParticipantsList::createList() {
  auto found = friendsList_;
  std::erase_if(found, [this](const auto& user) { return !nameMatches(user->fullName(), search_->typed()); });
  // Keeps its own copy of the filtered list, because `index` counts the matches: with three
  // matches among ten friends it runs from 0 to 2.
  auto fill = [this, found](int index, Component& row) {
    showTick(*row.addComp(make<GroupParticipantItem>(found[index])));
  };
  rows_->clear();
  rows_->addRows(found.size(), GroupParticipantItem::ROW_HEIGHT, {this, fill});
  rows_->scrollTo(0);
}

void GroupParticipantsList::showTick(GroupParticipantItem& row) {
  // The tick is read from the set of ids, so a row that is built again after a search shows the
  // earlier choice.
  row.showControl(selectedIds_.contains(row.zUser->id()) ? "verify-full" : "verify-empty",
                  {&row, [this, &row] { toggle(row); }});
}

void GroupParticipantsList::toggle(GroupParticipantItem& row) {
  // erase() returns 0 if the friend was not ticked, and only then is one added. Removing a tick
  // therefore never meets the limit.
  if (!selectedIds_.erase(row.zUser->id())) {
    // Checked before adding. With a limit of 10 and 4 seats taken, the sixth tick passes as 4 + 5
    // is below 10, and the seventh is refused. A refusal changes neither the row nor the
    // selection, and sends no event.
    if (seatsTaken_ + std::ssize(selectedIds_) >= MAX_GROUP_MEMBERS) {
      return PopupZuvController::ME->showText(
          Dictio::upper("zuvErrorMaxMembers", {{"num", MAX_GROUP_MEMBERS}}));
    }
    selectedIds_.insert(row.zUser->id());
  }
  showTick(row);
  // Comes after the set has changed, because listeners call selection() from here.
  TICKED.dispatch();
}

}  // namespace varlo
