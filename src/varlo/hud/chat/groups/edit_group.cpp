/*
 * Builds the page of a group: a member list, with a picker for adding friends and an icon editor
 * that are drawn over it. Both classes keep a ZuvChatRef and look the group up again for each
 * action, so their code must expect group() to return null. The page hands its group down to the
 * list, which rebuilds all its rows on each update. Changes leave as requests to ZuvController or
 * through a popup; nothing here alters the group itself.
 */
#include "varlo/hud/chat/groups/edit_group.h"

#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/icon_group_list.h"
#include "varlo/components/lettering.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/groups/participants.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/popups/popup_zuv_controller.h"

namespace varlo {

// --- the members

void GroupMembers::draww() {
  constexpr int TOP = ChatLayout::TOP;
  const double width = ChatLayout::width();
  addText(400, 58, Dictio::upper("groupPart"), Fonts::BOOGALOO, Lettering::line(30, {ChatLayout::INK, 0}),
          {{H_ALIGN, "left"}, {X, 42}, {Y, TOP + 22}});
  addFriend_ = addComp<AddFriendButton>(
      {{X, width - 210}, {Y, TOP + 22}, {ENABLED, true}, {CLICK, {this, [this] { ADD_FRIEND.dispatch(); }}}});
  list_ = addComp(make<ScrollView>(ScrollSetup{.width = width, .height = ChatLayout::height() - TOP - 100.}),
                  {{Y, TOP + 100}});
}

void GroupMembers::clear() { list_->clear(); }

void GroupMembers::update(const ZuvChatRef& group, const ZuvUser* without) {
  // Only a change to another group scrolls to the top, so a refresh after a removal does not ask
  // for it.
  if (std::exchange(zuvGroup_, group) != group) list_->scrollTo(0);
  auto now = group.group();
  clear();
  // A player who is not present in the group cannot add friends. If the group is gone, the button
  // is hidden too and the list stays empty.
  addFriend_->visible(now && now->me()->present());
  if (!now) return;
  bool admin = now->me()->admin;
  for (const auto& member : now->members) {
    // Absent members are skipped, but the admin also sees the blocked ones, because their rows
    // offer to take them back.
    if (!member->present() && !(admin && member->blocked)) continue;
    // The admin's own row is left out, so there is no button for removing oneself. Other players
    // do see their own row.
    if (!(admin && member->me()) && !(without && without->equals(*member->zuser))) addRow(member, admin);
  }
}

void GroupMembers::addRow(const Ref<ZuvMember>& member, bool asAdmin) {
  // The list calls this to build the row, so it holds its own reference to the member instead of
  // relying on the caller's loop variable.
  auto fill = [this, member, asAdmin](int, Component& holder) {
    auto row =
        holder.addComp(make<GroupParticipantItem>(member->zuser, GroupParticipantItem::LIST_GROUP_MEMBERS));
    row->photoTapped = {this, [this, member] { PROFILE.dispatch(member->zuser); }};
    if (member->admin) row->setAsAdmin();
    if (!asAdmin) return;
    // The picture shows the state at the time the row is filled, while the action reads `blocked`
    // at the tap.
    row->showControl(member->blocked ? "icon_unblock" : "cancelP", {this, [this, member] {
                                                                      if (member->blocked) {
                                                                        rejoinMember(member->zuser);
                                                                      } else {
                                                                        removeMember(member->zuser);
                                                                      }
                                                                    }});
  };
  list_->addRows(1, GroupParticipantItem::ROW_HEIGHT, {this, fill});
}

// Opens the popup and sends no request itself, unlike rejoinMember(), which calls the controller
// at once.
void GroupMembers::removeMember(const Ref<ZuvUser>& user) {
  if (auto group = zuvGroup_.group())
    PopupZuvController::ME->showPopup(PopupZuvController::POPUP_BLOCK, {group}, user);
}

void GroupMembers::rejoinMember(const Ref<ZuvUser>& user) {
  if (auto group = zuvGroup_.group()) ZuvController::ME->block(*group, false, user);
}

// --- the page

void EditGroup::draww() {
  addQuad(ChatLayout::width(), ChatLayout::height(), ChatLayout::PAPER);
  groupMembers = addComp<GroupMembers>();
  groupMembers->ADD_FRIEND.listen({this, &EditGroup::openPicker});
  groupParticipantsList_ = addComp<GroupParticipantsList>();
  drawIconEditor();
}

void EditGroup::drawIconEditor() {
  constexpr int TOP = ChatLayout::TOP;
  const int width = ChatLayout::width();
  // Starts hidden. Its visibility is also what tells saveChanges() that a name and an icon are to
  // be saved.
  iconEditor_ = addComp<TouchableComponent>({{VISIBLE, false}});
  iconEditor_->addQuad(width, ChatLayout::height(), ChatLayout::DUSK, {{ALPHA, 0.7}});
  iconEditor_->addObject(RoundQuad::drawRoundQuad(width - 40, 470, 28, ChatLayout::PAPER),
                         {{X, 20}, {Y, TOP + 16}});
  iconEditor_->addText(width - 100, 56, Dictio::upper("editGroupZuv"), Fonts::BOOGALOO,
                       Lettering::line(28, {ChatLayout::INK, 0}), {{X, 50}, {Y, TOP + 50}});
  iconList_ = iconEditor_->addComp<IconGroupList>({{X, 48}, {Y, TOP + 120}});
}

void EditGroup::show(const ZuvChatRef& group) {
  zuvGroup_ = group;
  // Closing the picker also clears its ticks, so saveChanges() cannot add friends who were chosen
  // for the group shown before.
  groupParticipantsList_->hide();
  iconEditor_->hide();
  groupMembers->update(group);
  visible(true);
}

void EditGroup::hide() {
  groupParticipantsList_->hide();
  groupMembers->clear();
  visible(false);
}

void EditGroup::openPicker() {
  auto group = zuvGroup_.group();
  if (!group) return;
  // The player is not counted: in a group with five present members including the player, the
  // picker starts with four seats taken.
  auto others = std::ranges::count_if(group->members,
                                      [](const auto& member) { return !member->me() && member->present(); });
  groupParticipantsList_->show(group.get(), {}, static_cast<int>(others));
  PICKING.dispatch();
}

void EditGroup::editInfo() {
  auto group = zuvGroup_.group();
  // Without a group, or with a negative icon index, the editor starts at icon 0.
  iconList_->update(group ? std::max(group->iconIndex(), 0) : 0);
  iconEditor_->show();
}

bool EditGroup::saveChanges(const std::string& name) {
  auto group = zuvGroup_.group();
  if (!group) return true;
  if (iconEditor_->visible()) {
    if (!isReadable(name)) {
      PopupZuvController::ME->showText(Dictio::upper("zuvErrorGroupName"));
      return false;
    }
    // The icon list counts from 0 but the controller gets numbers from 1, so icon 0 is sent as 1.
    ZuvController::ME->editGroup(*group, name, iconList_->selectedIcon() + 1);
  }
  // The selection is empty while the picker is closed, so this adds nobody when only name and icon
  // are saved. Each friend is a request of its own, and the result is true without waiting for
  // answers.
  for (const auto& user : groupParticipantsList_->selection()) ZuvController::ME->addMember(*group, user);
  return true;
}

}  // namespace varlo
