/*
 * Shows the bar of the chat's window from a description of its content. A change of state, chat or
 * title leads to refresh(), where lookNow() composes a Look and build() runs only if it differs
 * from the last one. build() replaces the children of bar_ and places the controls from the right,
 * the picture from the left and the title in the space between. Presses leave as ACTION events,
 * while the reward panel, the hint and the options menu live outside bar_ and survive a rebuild.
 */
#include "varlo/hud/chat/window/top_bar.h"

#include "domain/context/context.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/group_icon.h"
#include "varlo/components/input_context.h"
#include "varlo/components/lettering.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/feed/bubbles.h"
#include "varlo/hud/chat/pages/chat_item.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/window/credits_tab.h"
#include "varlo/hud/chat/window/options_menu.h"
#include "varlo/sounds/touch_sounds.h"
#include "view/images/photo.h"

namespace varlo {

namespace {

// BAR_MIDDLE is the middle of the area above the coloured hem, not of the whole bar. If TOP were
// 84, it would be 40.
constexpr int BAR_HEM = 4, BAR_MIDDLE = (ChatLayout::TOP - BAR_HEM) / 2, BAR_PICTURE = 56;

}  // namespace

// The reward panel and the hint are added before bar_, so they lie behind it and slide out from
// under it. setState() and refresh() need all three, so they must come after this.
void TopBar::draww() {
  creditsTab_ = addComp<CreditsTab>();
  creditsTab_->x((ChatLayout::width() - creditsTab_->width()) / 2);
  // The flag belongs to the last reward of the queue, so a claimed reward at the end opens the
  // hint even if invitations came before it.
  creditsTab_->COLLECTED.listen({this, [this](bool invite) {
                                   if (!invite) openInstruction(ZuvInstruction::ON_CLAIM);
                                 }});
  instruction_ = addComp<ZuvInstruction>();
  instruction_->x((ChatLayout::width() - instruction_->width()) / 2);
  bar_ = addComp<TouchableComponent>();
}

void TopBar::setState(State state, const ZuvChatRef& chat) {
  closeInstruction();
  closeOptions();
  state_ = state;
  chat_ = chat;
  // An empty look differs from every other one, so the following refresh() builds the bar even if
  // nothing else has changed. It also lifts the block that protects a typed name.
  look_.reset();
  refresh();
}

// The flag is stored before either path, because lookNow() reads it. On the support page itself a
// refresh is enough, which leaves an open hint alone.
void TopBar::setStateQuibo(bool ticketOpen) {
  ticketOpen_ = ticketOpen;
  if (state_ == STATE_QUIBO) return refresh();
  setState(STATE_QUIBO);
}

// The title is kept in every state, but only the pages for a new group show it. Elsewhere the look
// stays equal and nothing is rebuilt.
void TopBar::newGroupTitle(const std::string& title) {
  newGroupTitle_ = title;
  refresh();
}

void TopBar::refresh() {
  if (look_ && state_ == STATE_GROUP_EDIT_CHANGE_INFO) return;  // keep the typed name
  Look now = lookNow();
  // The new look is stored before build() runs, because build() and its helpers read it from
  // look_.
  if (std::exchange(look_, now) != now) build();
}

void TopBar::collectMoney(const StatsMoney& money, bool invite) {
  // The hint and the reward panel appear in the same place below the bar, so the hint makes room.
  closeInstruction();
  creditsTab_->collectMoney(money, invite);
}

void TopBar::settleMoney() { creditsTab_->settle(); }

void TopBar::openInstruction(std::string_view type) { instruction_->open(type); }
void TopBar::closeInstruction() { instruction_->close(); }

// --- what each state shows

TopBar::Look TopBar::lookNow() const {
  const auto& controller = *ZuvController::ME;
  Look look{.state = state_};
  // The chat may be gone. The conversation and profile pages then keep an empty look, and build()
  // adds little more than the button for going back.
  auto chat = chat_.get();
  switch (state_) {
    case STATE_CHAT_LIST:
      describeSelf(look);
      look.profile = true;
      look.invite = controller.canInviteFB();
      // Without loaded chats, or with nobody to invite, there is no button. A later refresh() adds
      // it once that changes.
      look.newGroup = controller.chats() && !controller.chats()->getInvitableContactsForGroup().empty();
      break;
    case STATE_CONVERSATION:
    case STATE_PROFILE_FRIEND:
      if (chat) describeConversation(look, *chat);
      break;
    case STATE_GROUP_EDIT:
    case STATE_GROUP_EDIT_ADD_MEMBERS:
    case STATE_GROUP_EDIT_CHANGE_INFO:
      describeEditing(look, chat.get());
      break;
    case STATE_GROUP_NEW:
      // On mobile devices this page has no button for creating the group. The title below is
      // shared with the page for adding members.
      if (!MorveskContext::ME->mobile()) look.saveKey = "create";
      [[fallthrough]];
    case STATE_GROUP_NEW_ADD_MEMBERS:
      look.title = newGroupTitle_;
      break;
    case STATE_PROFILE:
      describeSelf(look);
      break;
    case STATE_PROFILE_FRIEND_INVITE:
      if (chat) describeChat(look, *chat);
      break;
    case STATE_CONVERSATION_MESSAGE_INFO:
      look.title = Dictio::upper("messageInfo");
      break;
    case STATE_INVITE_FRIEND_INFO:
      break;
    case STATE_INVITE_FRIEND_SCREEN:
      look.title = Dictio::upper("inviteFriends");
      break;
    case STATE_QUIBO:
      look.title = Dictio::get("supportAvatar");
      look.endService = ticketOpen_;
      break;
    case STATE_GIFT_LIST:
      look.title = Dictio::upper("zuvSendGiftToFriend");
      break;
  }
  return look;
}

void TopBar::describeSelf(Look& look) {
  const auto& self = *PlayerInfo::ME->uinfo;
  // Without an annex the picture is a default one. The photo is set all the same, so the title
  // keeps its distance from the left.
  UserPicture picture = self.annex() ? self.annex()->picture() : UserPicture();
  look.title = self.fullName();
  look.photo = {picture.uid, picture.pix};
}

void TopBar::describeChat(Look& look, ZuvChat& chat) {
  if (chat.me()->muted) look.status = "icon_muted2";
  if (auto other = chat.friendMember()) {
    UserPicture picture = other->zuser->picture();
    look.title = other->zuser->fullName();
    look.subTitle = ChatItem::invitationLine(chat);
    look.photo = {picture.uid, picture.pix};
    // Set after the muted picture, so a chat that is both muted and blocked shows as blocked.
    if (other->blocked) look.status = "icon_blocked2";
  } else {
    look.title = chat.name();
    look.groupIcon = chat.group()->iconIndex();
  }
}

void TopBar::describeConversation(Look& look, ZuvChat& chat) {
  auto* contact = chat.contact();
  describeChat(look, chat);
  // Only the conversation of an editable group turns the area of the title into a way to the
  // profile.
  look.profile = look.state == STATE_CONVERSATION && chat.group() && chat.group()->editable();
  // The chat of a marathon team has no menu, except for somebody who has left it and can join it again there.
  look.options = contact ? contact->isContact() : chat.group()->editable() || chat.me()->exitTimestamp;
  look.gift = contact && contact->takesGifts() && !PlayerInfo::ME->paymentDisabled;
  look.answer = contact && contact->isPendingReceivedInvite();
}

// When the group is gone, the title stays empty and there is neither a menu nor an edit button.
// The edit button is reserved for admins, and the two pages behind it show a save button instead
// of the status picture.
void TopBar::describeEditing(Look& look, ZuvChat* group) {
  if (group) describeChat(look, *group);
  if (look.state == STATE_GROUP_EDIT) {
    look.options = group != nullptr;
    look.edit = group && group->me()->admin;
  } else {
    look.status = nullptr;
    look.saveKey = look.state == STATE_GROUP_EDIT_ADD_MEMBERS ? "zuvAdd" : "save";
  }
}

// --- drawing it

void TopBar::build() {
  bar_->removeChildren(0, -1, true);
  // Both pointed to children that have just been removed. They stay null unless this page adds
  // them again.
  inputText_ = nullptr;
  save_ = nullptr;
  bool support = state_ == STATE_QUIBO;
  int width = ChatLayout::width();
  bar_->addChild(RoundQuad::drawGradientQuad(width, ChatLayout::TOP, support ? 0xE2571F : 0x2F7FD6,
                                             support ? 0xB83C10 : 0x1D56A6));
  bar_->addQuad(width, BAR_HEM, 0xE6A031, {{Y, ChatLayout::TOP - BAR_HEM}});
  if (state_ == STATE_INVITE_FRIEND_INFO) bar_->addComp<TextGetCoins>({{X, 45}});

  // The order matters: addControls() moves right_ to the left with each button, addPicture()
  // returns where the title starts, and the title takes what remains between the two.
  right_ = width - 22;
  addControls();
  double left = addPicture();
  if (state_ == STATE_GROUP_EDIT_CHANGE_INFO) {
    addTitleInput(left);
  } else {
    addTitle(left);
  }
  if (look_->profile) {
    // The transparent area ends at right_ or after 300, whichever comes first, so it does not
    // reach under the buttons.
    bar_->addComp<TouchableComponent>({{X, 72}, {ENABLED, true}, {CLICK, tell(TopBarAction::PROFILE)}})
        ->addQuad(std::min(right_ - 72, 300.0), ChatLayout::TOP, 0, {{ALPHA, 0}});
  }
  bar_->addComp<ZuvCloseButton>({{X, 20}, {Y, BAR_MIDDLE - 22}, {CLICK, tell(TopBarAction::BACK)}});
}

double TopBar::addPicture() {
  constexpr int LEFT = 74;
  Ref<DisplayObject> picture;
  if (look_->photo) {
    auto [uid, pix] = *look_->photo;
    auto photo = bar_->addComp(make<Photo>(BAR_PICTURE));
    photo->setPortrait(UserPicture{uid, pix});
    picture = photo;
  } else {
    if (look_->groupIcon) picture = bar_->addComp(make<GroupIcon>(*look_->groupIcon));
    if (state_ == STATE_QUIBO) picture = bar_->addImage("avatar-support");
    if (!picture) return LEFT;
    // Scales the picture by its width: one that is 112 wide gets the scale 0.5. A photo skips
    // this, because it is created in the right size.
    picture->scale(BAR_PICTURE / picture->width());
  }
  setDynamics(picture, {{X, LEFT}, {Y, BAR_MIDDLE - BAR_PICTURE / 2}});
  // With a picture the title starts at 74 + 56 + 12 = 142, without one at 74.
  return LEFT + BAR_PICTURE + 12;
}

// The control is added before it is placed, and its width then sets the edge for the next one.
// With right_ at 700, a plate button 120 wide goes to 580 and leaves 570 as the new edge.
template <class T>
Ref<T> TopBar::addControl(Ref<T> control, Handler pressed) {
  constexpr bool PLATE = std::derived_from<T, PlateButton>;
  bar_->addComp(control, {{CLICK, pressed}});
  control->pos(static_cast<int>(right_ - control->width()),
               static_cast<int>(BAR_MIDDLE - control->height() / 2));
  right_ = control->x() - (PLATE ? 10 : 2 * IconButton::MARGIN);
  return control;
}

// The order of the checks is the order on the bar, starting at the right edge. The status picture
// comes last and so stands next to the title.
void TopBar::addControls() {
  using enum TopBarAction;
  const Look& look = *look_;
  if (look.options) addControl(make<IconButton>("zuv-menu"), {this, &TopBar::openOptions});
  if (look.gift && state_ == STATE_CONVERSATION) addControl(make<IconButton>("top-icon-gift"), tell(GIFT));
  if (look.gift && state_ == STATE_PROFILE_FRIEND) addControl(make<SendGiftButton>(), tell(GIFT));
  if (look.answer) {
    addControl(make<AcceptButton>(), tell(ACCEPT));
    addControl(make<IgnoreButton>(), tell(IGNORE));
  }
  if (look.newGroup) addControl(make<NewGroupButton>(), tell(NEW_GROUP));
  if (look.invite) addControl(make<ZuvInviteFriendsButton>(), tell(INVITE));
  if (look.edit) {
    addControl(make<GenericButton>(Dictio::upper("edit"), GenericButton::COLOR_YELLOW,
                                   GenericButton::SIZE_SMALL, "top-icon-edit2"),
               tell(EDIT_TITLE));
  }
  if (look.saveKey) {
    save_ = addControl(make<SaveChangesButton>(), tell(SAVE));
    save_->label(Dictio::upper(look.saveKey));
  }
  if (look.endService) addControl(make<QuiboZipButton>(), tell(END_SERVICE));
  if (look.status) {
    right_ = bar_->addImage(look.status, Lettering::around(right_ - 17, BAR_MIDDLE))->x() - 27;
  }
}

void TopBar::addTitle(double left) {
  // The title is centred on BAR_MIDDLE when it stands alone. A subtitle lifts it by 11 to make
  // room for the second line.
  int width = static_cast<int>(right_ - left), lift = look_->subTitle.empty() ? 0 : 11;
  Props flush{{H_ALIGN, "left"}, {X, left}};
  bar_->addText(width, 44, look_->title, Fonts::PTSANS_BOLD, Lettering::line(29, {0xFFF9E6, 0}), flush,
                {{Y, BAR_MIDDLE - 22 - lift}});
  if (look_->subTitle.empty()) return;
  bar_->addText(width, 28, look_->subTitle, Fonts::PTSANS, Lettering::line(19), flush, {{Y, BAR_MIDDLE + 3}});
}

void TopBar::addTitleInput(double left) {
  double width = right_ - left;
  bar_->addComp<BubbleGround>({{X, left}, {Y, BAR_MIDDLE - 24}})
      ->shape(static_cast<int>(width), 48, 0xFFFFFF);
  bar_->addImage("top-icon-edit2", Lettering::around(left + 26, BAR_MIDDLE));
  // The field starts 50 after the balloon's left edge, behind the pencil, and ends 14 before the
  // right one.
  inputText_ = bar_->addComp(make<InputField>(InputContext::inputTopBarFactory,
                                              Rectangle{left + 50, BAR_MIDDLE - 20, width - 64, 40}));
  inputText_->text(look_->title);
  // Relies on save_, which addControls() has created before, as this state always has a save key.
  // An empty name turns the button off.
  inputText_->setChangeListener({this, [this](const std::string& text) { save_->turn(!text.empty()); }});
}

// --- presses

/// Returns a handler that reports `action` to the chat's window and plays a click. A `PlateButton` gets no
/// click, because it plays its own sound.
Handler TopBar::tell(TopBarAction action) {
  return {this, [this, action](Object* pressed) {
            if (!dynamic_cast<PlateButton*>(pressed)) {
              TouchSounds::softClick();
            }
            ACTION.dispatch(action);
          }};
}

void TopBar::openOptions() {
  auto chat = chat_.get();
  if (!chat) return;
  auto kind = chat->group() ? OptionsMenu::OptionsGroup : OptionsMenu::OptionsFriend;
  // A group that is being edited or cannot be edited gets the short menu, without the entries for
  // editing and clearing.
  if (state_ == STATE_GROUP_EDIT || (chat->group() && !chat->group()->editable()))
    kind = OptionsMenu::OptionsGroupProfile;
  if (state_ == STATE_PROFILE_FRIEND && chat->contact()) kind = OptionsMenu::OptionsFriendProfile;
  TouchSounds::softClick();
  Callback<TopBarAction> chosen{this, [this](TopBarAction action) { ACTION.dispatch(action); }};
  // The menu becomes a child of the top bar itself, so it lies above bar_ and stays open when the
  // bar is rebuilt.
  options_ = addComp(make<OptionsMenu>(kind, *chat, chosen));
}

// The menu disposes itself after a tap, while options_ still refers to it. Such a menu counts as
// closed, so the result is false.
bool TopBar::closeOptions() {
  auto open = std::exchange(options_, nullptr);
  if (!open || open->isDisposed()) return false;
  open->dispose();
  return true;
}

}  // namespace varlo
