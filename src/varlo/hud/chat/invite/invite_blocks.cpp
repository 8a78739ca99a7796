/*
 * Draws the parts that make up the invitation page and starts the ways of inviting someone. The
 * blocks for phones and web pages share a link or dispatch `FACEBOOK_INVITE`, and leave the rest
 * to whoever listens. `InviteFacebook` instead sends the request itself: `onInvite` asks a guest
 * to log in if needed, `sendRequest` opens the dialog, and `onAnswer` handles the result. Blocks
 * get their content in `draww`, so their height is known only after that.
 */
#include "varlo/hud/chat/invite/invite_blocks.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/components/lettering.h"
#include "varlo/features/accounts/login_services.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/popups/popup_zuv_controller.h"

namespace varlo {

namespace {

// Reads the amount at the moment of drawing. A block that is already drawn keeps its old number.
std::string inviteReward() {
  return TextUtils::formatNumber(ZuvController::ME->remoteProps().inviteMoney.coins);
}

Ref<GenericButton> yellowButton(const char* key, GenericButton::Size size, const char* icon = nullptr) {
  return make<GenericButton>(Dictio::upper(key), GenericButton::COLOR_YELLOW, size, icon);
}

}  // namespace

void Invitations::share() {
  MorveskContext::ME->platformServices()->showSocialComposer(
      Dictio::get("shareSubject"), Dictio::get("shareBody") + "\n\n" + ZuvController::ME->inviteLink(),
      nullptr);
}

void Invitations::afterRequest(const Value& answer) {
  // A null `to` is taken as a cancelled dialog. With any other value the popup stays open.
  if (answer["to"].isNull()) navigator()->releasePopup();
}

void InviteBlock::addGround(int height) { addQuad(ChatLayout::width(), height, ChatLayout::PAPER); }

Ref<MorveskTextField> InviteBlock::addLine(const std::string& key, int top, int height, int size,
                                           bool onBlue) {
  return addText(ChatLayout::width() - 80, height, Dictio::upper(key), Fonts::BOOGALOO,
                 Lettering::lines(size, onBlue ? Lettering::ON_BLUE : Lettering::Ink{ChatLayout::INK, 0}),
                 {{LEADING, 0}, {X, 40}, {Y, top}});
}

void InviteBlock::addCentred(const Ref<TouchableComponent>& button, int top, Handler click) {
  addComp(button, {{Y, top}, {ENABLED, true}, {CLICK, click}});
  // The position is set after the button has been added, from its actual width, and rounded to a
  // whole number.
  button->x(std::round((ChatLayout::width() - button->width()) / 2));
}

void BigAlertJoins::draww() {
  const int middle = ChatLayout::width() / 2;
  addGround(316);
  addLine("inviteRewardTitle", 22, 56, 34);
  // Draws a frame from one corner picture, mirrored for each corner. The top left one, at `middle`
  // - 290 and 86, keeps its scale of 1; the bottom right one, at `middle` + 290 and 294, gets -1
  // both ways, so that it extends back towards the centre.
  for (int across : {-1, 1}) {
    for (int down : {-1, 1}) {
      addImage("area",
               {{SCALE_X, -across}, {SCALE_Y, -down}, {X, middle + 290 * across}, {Y, 190 + 104 * down}});
    }
  }
  addImage("big_chip", {{CENTER_PIVOTS, true}, {X, middle - 140}, {Y, 190}});
  addText(280, 140, inviteReward(), Fonts::BOOGALOO, Lettering::line(108, Lettering::GOLD),
          Lettering::around(middle + 90, 188));
}

void InviteMobExternalApps::draww() {
  addGround(340);
  addLine("sharevarloapp", 18, 60, 28);
  addImage("invite_apps1", {{X, (ChatLayout::width() - 640) / 2}, {Y, 84}});
  addCentred(yellowButton("send", GenericButton::SIZE_LARGE), 212, {this, &Invitations::share});
  addImage("invite_crowd", {{Y, 348}});
  addLine("callFacebookFriends", 378, 70, 32, true);
  addCentred(yellowButton("missioninvite", GenericButton::SIZE_LARGE), 464,
             {this, [this] { FACEBOOK_INVITE.dispatch(); }});
  // `InviteScreen::show` makes a new block each time, so sharing starts again whenever the page is
  // opened on a phone.
  delayCall2({this, &Invitations::share}, 0.5);
}

void InviteExternalApps::draww() {
  addImage("invite_crowd");
  addLine("invitefacebookfriends", 32, 100, 26, true);
  addCentred(yellowButton("missioninvite", GenericButton::SIZE_SMALL), 160,
             {this, [this] { FACEBOOK_INVITE.dispatch(); }});
}

void InviteFacebook::draww() {
  addImage("invite_crowd");
  addLine("invitefacebookfriends", 14, 92, 26, true);
  addCentred(yellowButton("invite", GenericButton::SIZE_SMALL, "invite-iconfb"), 112,
             {this, &InviteFacebook::onInvite});
  addText(420, 50, Dictio::upper("inviteRewardTitle"), Fonts::BOOGALOO,
          Lettering::line(23, Lettering::ON_BLUE), {{H_ALIGN, "right"}, {X, 70}, {Y, 186}});
  addImage("ficha43_sk", {{X, 500}, {Y, 190}});
  addText(150, 50, inviteReward(), Fonts::BOOGALOO, Lettering::line(32, Lettering::CREAM),
          {{H_ALIGN, "left"}, {X, 548}, {Y, 186}});
}

// Only a guest on a phone has to log in first. The callback is set before the login screen opens,
// so that it is in place when the login ends; the request is then sent without another tap.
void InviteFacebook::onInvite() {
  if (!MorveskContext::ME->mobile() || !PlayerInfo::ME->isGuest()) return sendRequest();
  ZuvController::ME->onfacebookcallback = {this, &InviteFacebook::sendRequest};
  hud<LoginServices>()->openLoginScreen("facebook");
}

void InviteFacebook::sendRequest() {
  const auto& chats = ZuvController::ME->chats();
  // While there are no chats, the request goes out with an empty list and a count of 0.
  auto contacts = chats ? chats->contactIds() : std::vector<std::string>();
  MorveskContext::ME->platformServices()->sendRequestSelectedFriends(
      {this, &InviteFacebook::onAnswer}, {}, contacts, static_cast<int>(contacts.size()));
}

void InviteFacebook::onAnswer(const Value& answer) {
  Invitations::afterRequest(answer);
  // The answer can come after the block has been disposed of, so this is checked before the popup
  // is considered. `exchange` returns the old flag and sets it, so the first answer gets false and
  // shows the popup, and later ones stop here.
  if (isDisposed() || std::exchange(oneSession_, true)) return;
  PopupZuvController::ME->showPopup(PopupZuvController::POPUP_INVITE_ALERT);
}

}  // namespace varlo
