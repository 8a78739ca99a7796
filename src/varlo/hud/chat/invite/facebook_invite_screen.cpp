/*
 * Lets the player tick friends from the social network and invite them. The friends arrive through
 * `updateInvitableFriends`, `filter` narrows them to the typed name, and `fillRow` builds the
 * cards of one row. `friendsToInvite_` holds the choice; `filter`, `toggle` and `toggleAll` change
 * it and then call `showSelection`, which brings ticks, counter and button into line with it. The
 * page must be drawn before friends are delivered, because filtering uses the search field and the
 * list.
 */
#include "varlo/hud/chat/invite/facebook_invite_screen.h"

#include "domain/texts/dictio.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/input_context.h"
#include "varlo/components/lettering.h"
#include "varlo/components/name_match.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/parts/search_field.h"
#include "view/images/photo.h"

namespace varlo {

// Keeps the first word of the first name and the last word of the last name: "Anna Maria" and "de
// Souza" become "Anna" above "Souza". A name without a space stays whole, because `find` then
// gives `npos`, and `npos` + 1 from `rfind` wraps to 0.
InvitableFriendSlotProps::InvitableFriendSlotProps(const XInvitableFriend& person)
    : id(person.id),
      urlPhoto(person.pictureUrl),
      userName(person.firstName.substr(0, person.firstName.find(' ')) + "\n" +
               person.lastName.substr(person.lastName.rfind(' ') + 1)) {}

void FacebookInviteItem::draww() {
  const Props place{{X, 9}, {Y, 7}};
  addImage("friend_card_off");
  addImage("avatar_default_sk", {{WIDTH, 64}, {HEIGHT, 64}}, place);
  // The friend's photo is not cut to a circle, because the corners of the picture behind it would be visible.
  if (!props.urlPhoto.empty()) addComp(make<Photo>(64, ""), place)->setUrlPicture(props.urlPhoto);
  addText(128, 66, props.userName, Fonts::PTSANS_BOLD, Lettering::lines(21, {ChatLayout::INK, 0}),
          {{H_ALIGN, "left"}, {X, 80}, {Y, 6}});
  // `selected` uses this image, so a card has to be drawn before it can be marked.
  tick_ = addImage("friend_card_on", {{VISIBLE, false}});
  enable();
}

void FacebookInviteScreen::draww() {
  constexpr int TOP = ChatLayout::TOP;
  const int width = ChatLayout::width(), bottom = ChatLayout::height() - 124;
  const auto label = Lettering::line(22, {ChatLayout::INK, 0});
  addQuad(width, ChatLayout::height(), ChatLayout::PAPER);
  search_ =
      addSearchField(*this, InputContext::inputGroupParticipantsListFactory3, "SearchContactName", TOP + 20);
  search_->setChangeListener(
      {this, [this] {
         delayCall("filter", juggler->delayCall({this, &FacebookInviteScreen::filter}, 0.3));
       }});

  auto all = addComp<TouchableComponent>(
      {{X, 46}, {Y, TOP + 96}, {ENABLED, true}, {CLICK, {this, &FacebookInviteScreen::toggleAll}}});
  all->addImage("verify-empty");
  allTick_ = all->addImage("verify-full", {{VISIBLE, false}});
  all->addText(240, 40, Dictio::upper("SelectAll"), Fonts::BOOGALOO, label, {{H_ALIGN, "left"}, {X, 50}});
  counter_ =
      addText(370, 40, "", Fonts::BOOGALOO, label, {{H_ALIGN, "right"}, {X, width - 416}, {Y, TOP + 96}});

  list_ = addComp(make<ScrollView>(ScrollSetup{.width = width - 50., .height = bottom - TOP - 156.}),
                  {{X, 36}, {Y, TOP + 156}});
  invite_ = addComp(make<GenericButton>(Dictio::upper("missioninvite"), GenericButton::COLOR_YELLOW,
                                        GenericButton::SIZE_MEDIUM),
                    {{X, (width - 244) / 2}, {Y, bottom + 20}},
                    {{CLICK, {this, [this] { XInviteController::ME->notifyInvites(friendsToInvite_); }}}});
  showSelection();
}

void FacebookInviteScreen::show() {
  XInviteController::ME->request();
  visible(true);
}

void FacebookInviteScreen::updateInvitableFriends(const XInvitableFriends& friends) {
  friendList_.clear();
  for (const auto& person : friends.friends) {
    if (person) friendList_.emplace_back(*person);
  }
  filter();
}

// Drops the whole choice, so friends ticked before a new search must be ticked again. This keeps
// the choice within `shown_`, which the comparison of sizes in `showSelection` relies on.
void FacebookInviteScreen::filter() {
  shown_ = friendList_;
  std::erase_if(shown_, [this](const auto& one) { return !nameMatches(one.userName, search_->typed()); });
  friendsToInvite_.clear();
  cards_.clear();
  list_->clear();
  // The number of rows is rounded up: 7 friends give (7 + 2) / 3 = 3 rows, and the last one holds
  // a single card.
  list_->addRows((shown_.size() + COLUMNS - 1) / COLUMNS, 85, {this, &FacebookInviteScreen::fillRow});
  list_->scrollTo(0);
  showSelection();
}

void FacebookInviteScreen::fillRow(int row, Component& holder) {
  // The references are weak, so entries whose card is gone are removed before new ones join.
  std::erase_if(cards_, [](const auto& card) { return !card; });
  for (int index = row * COLUMNS; index < std::min<int>((row + 1) * COLUMNS, shown_.size()); ++index) {
    auto card =
        holder.addComp(make<FacebookInviteItem>(shown_[index]),
                       {{X, 15 + 225 * (index % COLUMNS)}, {CLICK, {this, &FacebookInviteScreen::toggle}}});
    card->selected(chosen(card->props.id));
    cards_.push_back(card);
  }
}

void FacebookInviteScreen::toggle(FacebookInviteItem* card) {
  // `erase` returns how many ids it removed; 0 means that the friend was not chosen yet.
  if (!std::erase(friendsToInvite_, card->props.id)) friendsToInvite_.push_back(card->props.id);
  showSelection();
}

void FacebookInviteScreen::toggleAll() {
  friendsToInvite_.clear();
  // The tick still shows the state from before the tap, although the choice is already empty,
  // because only `showSelection` updates it.
  if (!allTick_->visible()) {
    for (const auto& one : shown_) friendsToInvite_.push_back(one.id);
  }
  showSelection();
}

void FacebookInviteScreen::showSelection() {
  bool any = !friendsToInvite_.empty();
  for (const auto& card : cards_) {
    if (card) card->selected(chosen(card->props.id));
  }
  // Without `any`, an empty list would tick the box, since 0 equals 0.
  allTick_->visible(any && friendsToInvite_.size() == shown_.size());
  counter_->text(any ? Dictio::upper("SelectedFriends") + ": " + std::to_string(friendsToInvite_.size())
                     : Dictio::upper("NoFriendSelected"));
  invite_->turn(any);
}

}  // namespace varlo
