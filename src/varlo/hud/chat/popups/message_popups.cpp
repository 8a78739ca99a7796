/*
 * Implements the popups in which the player writes to somebody, and the one that offers other ways
 * to reach a friend. Each draww() first lets the base build the card `bg` and then places its
 * parts on it. For the writing popups, addMessage() ties input and button together, and a click
 * leads to the popup's own send(). From there the text goes to ZuvController, while the popup
 * layer closes or replaces the popup and later shows the outcome.
 */
#include "varlo/hud/chat/popups/message_popups.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "platform/device/phone_services.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/input_context.h"
#include "varlo/components/lettering.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/games/game_events.h"
#include "varlo/hud/chat/feed/bubbles.h"
#include "varlo/hud/chat/invite/invite_blocks.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/popups/popup_zuv_controller.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void PopupZuvMessage::addMessage(const InputSlot& slot, const std::string& prefilled,
                                 const std::string& buttonKey, int top) {
  RoundQuad::addRimmed(*bg, {38, 1.0 * top, 444, 154}, 16, 2, 0xD9C396);
  field = bg->addComp(make<InputField>(slot, Rectangle{52, top + 14., 416, 125}));
  // Prefilled text is cut to the slot's limit, so that it obeys the same length as typed text.
  field->text(std::string(cutToUtf16(prefilled, slot.maxChars)));
  button = addAction(make<GenericButton>(Dictio::upper(buttonKey), GenericButton::COLOR_GREEN), top + 170,
                     {this, [this] {
                        // The click checks the text again and does not rely on the button's state.
                        if (sendable()) send(field->typed());
                      }});
  field->setChangeListener({this, [this] { button->turn(sendable()); }});
  // The listener was attached after the prefilled text was set, so the first state of the button
  // is set by hand.
  button->turn(sendable());
}

bool PopupZuvMessage::sendable() const {
  return ZuvController::validate(field->typed(), ZuvController::MAX_TEXT_LENGTH);
}

// --- an invitation

PopupInviteZuv::PopupInviteZuv(const Carry& carry)
    : PopupZuvMessage(REGULAR),
      player_(carry.optional<UserInfo>(0)),
      target_(player_ ? ZuvUser2::create(player_) : carry.object<ZuvUser>(0)) {}

void PopupInviteZuv::draww() {
  PopupZuvBg::draww();
  addHeading("addFriend");
  // The chat profile supplies the picture in both cases. The name comes from the player's data if
  // these are known, otherwise from the profile.
  addPerson(*target_, player_ ? player_->displayName() : target_->firstName(), 128);
  addMessage(InputContext::inputPopupInviteZuvFactory, Dictio::get("inviteMessage"), "add", 230);
}

/// Sends the invitation. The answer closes only this popup, because another one may be open by then.
void PopupInviteZuv::send(const std::string& text) {
  auto& controller = *ZuvController::ME;
  if (controller.pendingInvite()) return;
  // Disabled before the request goes out, so that a second tap does not send the invitation again
  // while the answer is pending.
  button->disable();
  if (player_ && !controller.canInvite(*player_)) return;
  auto* layer = PopupZuvController::ME.get();
  // The popup is held weakly, since it can be closed or replaced before the answer comes. The
  // layer is what the answer works with, and it is also named as the handler's owner.
  auto answer = [layer, asker = Weak<PopupInviteZuv>(this)](bool passed, bool answered) {
    // Closing comes before the text: showTextWhenFree() opens a text at once if the layer is free,
    // and otherwise keeps it waiting.
    if (asker && !asker->isDisposed()) layer->closePopup();
    // Without an answer `passed` says nothing about the invitation, so the general error text is
    // shown instead of a refusal.
    if (!answered) return layer->tellIfLost(answered);
    layer->showTextWhenFree(Dictio::upper(passed ? "invitesent" : "privateinvite"));
    if (passed) VarloGameEvents::ZUV_ROOM_INVITE.dispatch();
  };
  controller.inviteZuvUser(target_, text, {layer, answer});
}

// --- a rescue

void PopupRescueFriend::draww() {
  PopupZuvBg::draww();
  addHeading("rescueFriend");
  addPerson(*friend_, friend_->firstName(), 118);
  addWords(Dictio::upper("editMessage"), 196, 32, 17)->color(ChatLayout::FAINT);
  addMessage(InputContext::inputPopupRescueFriendFactory,
             friend_->firstName() + ", " + Dictio::get("rescuemessage"), "send", 230);
}

void PopupRescueFriend::send(const std::string& text) {
  // Looked up again at sending time, because the contact may be gone or may have changed since the
  // popup was drawn.
  auto contact = contact_.contact();
  // the friend has returned to the game meanwhile, so there is nobody to ask
  if (!contact || !contact->friendMember()->rescuable()) return closePopup();
  auto* layer = PopupZuvController::ME.get();
  ZuvController::ME->rescue(*contact, text, {layer, &PopupZuvController::tellIfLost});
  // The next popup opens without waiting for the server. If the request is lost, the error text
  // waits until that popup is closed. This call removes the current popup, so it stays the last
  // step.
  layer->showPopup(PopupZuvController::POPUP_GENERIC_INVITE, {contact, text});
}

void PopupGenericInvite::draww() {
  PopupZuvBg::draww();
  addHeading("rescueFriend");
  addWords(Dictio::upper("popuprescuetitle"), 116, 40, 24);
  bg->addText(430, 124, sent_, Fonts::PTSANS, Lettering::lines(21, {0x1C6BBC, 0}),
              {{LEADING, 0}, {X, 45}, {Y, 158}});
  bg->addImage("invite_apps1", {{CENTER_PIVOTS, true}, {SCALE, 0.61}, {X, CARD_WIDTH / 2}, {Y, 404}});
  // Both branches use the space from 294 downwards, so just one of them may draw.
  if (MorveskContext::ME->mobile()) {
    drawSharing();
  } else {
    drawLink();
  }
}

void PopupGenericInvite::drawSharing() {
  addWords(Dictio::upper("sharevarloapp"), 294, 68, 23);
  addAction(make<GenericButton>(Dictio::upper("send"), GenericButton::COLOR_YELLOW), 452,
            {this, &Invitations::share});
  addWords(Dictio::upper("callFacebookFriends"), 536, 54, 21);
  addAction(make<GenericButton>(Dictio::upper("invite"), GenericButton::COLOR_YELLOW,
                                GenericButton::SIZE_SMALL, "invite-iconfb"),
            596, {this, &PopupGenericInvite::callFriends});
  // Sharing also starts without a tap, shortly after the popup is drawn. The button above lets the
  // player start it again.
  delayCall2({this, &Invitations::share}, 0.5);
}

void PopupGenericInvite::callFriends() {
  // In this case the call ends with the connection screen, and no request is sent.
  if (!MorveskContext::ME->facebook()) return Screens::ME->FACEBOOK_CONNECTION.trigger();
  MorveskContext::ME->platformServices()->sendRequestSelectedFriends({this, &Invitations::afterRequest}, {},
                                                                     {}, 1);
}

void PopupGenericInvite::drawLink() {
  auto link = ZuvController::ME->rescueLink();
  addWords(Dictio::upper("popuprescuesharetitle"), 294, 68, 23);
  addWords(Dictio::upper("popuprescuesharedesc"), 448, 76, 19);
  bg->addObject(RoundQuad::drawRoundQuad(440, 52, 10, 0xFFFFFF), {{X, 40}, {Y, 530}});
  auto field = bg->addComp(
      make<InputField>(InputContext::inputPopupGenericInviteFactory, Rectangle{50, 536, 420, 40}));
  field->text(link);
  field->editable(false);
  addAction(make<GenericButton>(Dictio::upper("copyLink"), GenericButton::COLOR_YELLOW), 596,
            {this, [link] {
               // Copies the captured link, not the content of the field.
               PhoneServices::ME->clipboard(link);
               VarloGameEvents::ZUV_COPY_LINK.dispatch();
             }});
}

// --- a special message

void PopupSendSpecialMessage::draww() {
  PopupZuvBg::draww();
  // Child 0 is the card's picture, which the base adds to `bg` first. It is hidden because the
  // decorative frame takes its place.
  bg->getChildAt(0)->visible(false);
  auto frame = bg->addComp(make<ZuvSpecialMessageTemplate>(frame_), {{Y, 90}});
  // The frame's width depends on its template, so it is centred after it has been made.
  frame->x((CARD_WIDTH - frame->width()) / 2);
  addWords(Dictio::upper("editMessage"), 40, 40, 22)->color(0xFFFFFF);
  // Borrows the look of the usual slot but sets its own limit of 80 characters.
  addMessage({InputContext::inputPopupSendSpecialMessageFactory.look, 80}, "", "send", 166);
  field->updatePlaceholder(Dictio::get("Support_entry_title"));
  auto alert = addWords(Dictio::upper("zuvspecialalert"), 460, 40, 24);
  setDynamics(alert, {{COLOR, 0xFF8A78}, {VISIBLE, false}});
  // Without a text the button is disabled, but the return key still works, so check again.
  field->input().submit = {this, [this, alert = alert.get()] {
                             if (field->checkText()) {
                               // Goes through the button's click, so the return key and a tap take
                               // the same path to send().
                               button->emulate(button->CLICK);
                             } else {
                               alert->visible(true);
                             }
                           }};
}

/// Sends the message. If that is not possible, the text stays in the input.
void PopupSendSpecialMessage::send(const std::string& text) {
  auto& layer = *PopupZuvController::ME.get();
  auto chat = layer.conversation.get();
  auto message = chat ? ZuvController::ME->postSpecial(chat, action_, nullptr, text) : nullptr;
  // Covers both a missing conversation and a message that was not accepted; returning before
  // closePopup() is what keeps the typed text.
  if (!message) return;
  // The chat's window hears of the message before the popup goes. Closing removes this popup from
  // the layer, so nothing after it touches a member.
  layer.POSTED.dispatch(message, chat);
  closePopup();
  VarloGameEvents::ZUV_SEND_SPECIAL_MESSAGE.dispatch();
}

}  // namespace varlo
