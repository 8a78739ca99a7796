/*
 * Draws the small popups of the chat and carries out what the player confirms in them. The
 * confirmation popup inherits its text and button from the plain text popup, so it only chooses
 * the question and overrides accept(), which passes the action to ZuvController and dispatches
 * events for some of the results. The popups that act on a chat look it up again when the player
 * answers, because it may be gone by then.
 */
#include "varlo/hud/chat/popups/simple_popups.h"

#include <map>

#include "domain/store/products.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "varlo/components/lettering.h"
#include "varlo/components/question.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/popups/popup_zuv_controller.h"

namespace varlo {

// The button's handler names the virtual accept(), so a subclass that overrides it decides what OK
// does.
void PopupZuvText::draww() {
  PopupZuvBg::draww();
  addWords(message_, 64, 140, 28);
  addAction(make<OkZuvButton>(), 210, {this, &PopupZuvText::accept});
}

// --- questions

PopupZuvSimpleAction::PopupZuvSimpleAction(int type, const Ref<ZuvChat>& zuvChat, Ref<ZuvUser> zUser)
    : PopupZuvText(question(type, *zuvChat, zUser.get())),
      type_(type),
      zuvChat_(zuvChat),
      zuvUser_(std::move(zUser)) {}

// Static, because the constructor calls it for the base class's argument, before any member is
// set. A given user turns the question into one about removing that user, whatever the type is.
// Without a user the type must be among the keys, as at() throws for others.
std::string PopupZuvSimpleAction::question(int type, const ZuvChat& chat, const ZuvUser* user) {
  using enum PopupZuvController::Kind;
  static const std::map<int, const char*> KEYS{{POPUP_BLOCK, "blockZuv"},
                                               {POPUP_MUTE, "muteZuv"},
                                               {POPUP_EXIT_GROUP, "exitZuv"},
                                               {POPUP_CLEAR_MESSAGES, "cleanZuv"},
                                               {POPUP_REJOIN_GROUP, "rejoinZuv"}};
  auto other = chat.friendMember();
  auto name = user ? user->firstName() : other ? other->zuser->firstName() : chat.name();
  return Dictio::upper(user ? "removeZuv" : KEYS.at(type), {{"zuvname", name}});
}

// Fetches the chat before closing the popup. If the chat no longer exists, closing is all that
// happens.
void PopupZuvSimpleAction::accept() {
  using enum PopupZuvController::Kind;
  auto& layer = *PopupZuvController::ME.get();
  auto& controller = *ZuvController::ME;
  auto chat = zuvChat_.get();
  closePopup();
  if (!chat) return;
  if (type_ == POPUP_MUTE) {
    controller.mute(*chat, true);
  } else if (type_ == POPUP_CLEAR_MESSAGES) {
    controller.clear(*chat);
    layer.CLEARED.dispatch();
  } else if (type_ == POPUP_BLOCK && zuvUser_) {
    // POPUP_BLOCK has two uses: with a user it concerns that user and reports a removed member,
    // without one it concerns the friend of the chat.
    controller.block(*chat, true, zuvUser_);
    layer.MEMBER_REMOVED.dispatch(zuvUser_);
  } else if (type_ == POPUP_BLOCK && chat->friendMember()) {
    controller.block(*chat, true, chat->friendMember()->zuser);
  } else if (type_ != POPUP_BLOCK && chat->group()) {
    // Blocking is kept out of this branch. Without that check, a block in a group with no user
    // given would end in the last else and rejoin the group.
    if (type_ == POPUP_EXIT_GROUP) {
      controller.quit(*chat->group());
    } else {
      controller.rejoin(*chat->group());
    }
    layer.GROUP_DONE.dispatch();
  }
}

// --- gifts

void PopupGiftZuv::draww() {
  auto contact = zuvChat_.contact();
  if (!contact) {
    // Closing waits 0.05 seconds, so that draww() has returned before the popup goes away.
    delayCall2({this, &PopupGiftZuv::closePopup}, 0.05);
    return;
  }
  PopupZuvBg::draww();
  const auto& receiver = *contact->friendMember()->zuser;
  bg->addImage("gift", {{CENTER_PIVOTS, true}, {X, 16}, {Y, 16}});
  bg->addImage("sorveteiro", {{X, CARD_WIDTH - 104}, {Y, 486}});
  addHeading("buygift");
  addPerson(receiver, upperCase(receiver.fullName()), 124);
  // The buttons stand 140 apart, at 226, 366, 506 and so on.
  for (int top = 226; const auto& product : ZuvController::getGiftItems()) {
    auto button = make<GiftFriendButton>();
    int spare = ZuvController::ME->getSpareGifts(*product);
    addAction(button, top, {this, [this, product, spare](Object*, const Touch* touch) {
                              // a double click buys one gift
                              if (!touch || touch->tapCount == 1) give(product, spare > 0);
                            }});
    button->setProduct(product, spare);
    top += 140;
  }
}

// The contact is looked up anew, since the popup may have been open for a while. Only a spare gift
// needs the question, and after the answer the contact is looked up once more.
void PopupGiftZuv::give(const Ref<Product>& product, bool paid) {
  auto contact = zuvChat_.contact();
  if (!contact || !contact->takesGifts()) return closePopup();
  if (!paid) return ZuvController::ME->purchaseGift(product, *contact);
  // the store asks before a purchase, but a gift that was paid earlier would leave at once
  askFirst(Dictio::get("sendgiftto") + " " + contact->friendMember()->zuser->firstName() + "?",
           {this, [this, product] {
              if (auto receiver = zuvChat_.contact())
                ZuvController::ME->tryGiftSparePurchase(product, *receiver);
            }});
}

void PopupInviteAlert::draww() {
  PopupZuvBg::draww();
  addWords(Dictio::upper("popupinvitealertdesc"), 76, 150, 30);
  bg->addImage("big_chip", {{CENTER_PIVOTS, true}, {SCALE, 0.6}, {X, 180}, {Y, 300}});
  bg->addText(160, 80, "300", Fonts::BOOGALOO, Lettering::line(62, {ChatLayout::INK, 0}),
              Lettering::around(322, 300));
  addAction(make<AddButton>(GenericButton::SIZE_SMALL, "OK"), 404, {this, &PopupInviteAlert::closePopup});
}

}  // namespace varlo
