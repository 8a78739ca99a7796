/*
 * Creates popups by kind, keeps one open at a time and queues texts that must not interrupt the
 * player. showPopup() replaces what is open, whereas showTextWhenFree() puts a text in the queue.
 * The queue moves on when a text arrives, when a popup closes and when hold() is called, each time
 * through showWaiting().
 */
#include "varlo/hud/chat/popups/popup_zuv_controller.h"

#include <algorithm>

#include "domain/texts/dictio.h"
#include "qorbin/log/errors.h"
#include "varlo/hud/chat/popups/message_popups.h"
#include "varlo/hud/chat/popups/simple_popups.h"

namespace varlo {

namespace {

Ref<PopupZuvBg> createChatPopup(int kind, const Carry& carry, const Ref<ZuvUser>& user) {
  using enum PopupZuvController::Kind;
  switch (kind) {
    case POPUP_BUY_GIFT:
      return make<PopupGiftZuv>(carry.optional<ZuvContact>(0));
    case POPUP_SEND_INVITE:
      return make<PopupInviteZuv>(carry);
    case POPUP_RESCUE_FRIEND:
      return make<PopupRescueFriend>(carry.object<ZuvContact>(0));
    case POPUP_SIMPLE_TEXT:
      return make<PopupZuvText>(carry.text(0));
    case POPUP_SEND_SPECIAL_MESSAGE:
      return make<PopupSendSpecialMessage>(static_cast<int>(carry.number(0)), carry.text(2));
    case POPUP_GENERIC_INVITE:
      return make<PopupGenericInvite>(carry.text(1));
    case POPUP_INVITE_ALERT:
      return make<PopupInviteAlert>();
    case POPUP_BLOCK:
    case POPUP_MUTE:
    case POPUP_EXIT_GROUP:
    case POPUP_CLEAR_MESSAGES:
    case POPUP_REJOIN_GROUP:
      return make<PopupZuvSimpleAction>(kind, carry.object<ZuvChat>(0), user);
    default:
      throw MorveskError("invalid popup: " + std::to_string(kind));
  }
}

}  // namespace

void PopupZuvController::showPopup(int popup, const Value::List& carry, const Ref<ZuvUser>& zUser) {
  // Made before the old popup is removed: if the kind is unknown this throws, and the open popup
  // and the state stay as they were.
  auto made = createChatPopup(popup, Carry(carry), zUser);
  removeChildren(0, -1, true);
  shownText_.clear();
  currentOpened_ = popup;
  TOGGLED.dispatch(true);
  addComp(made);
}

void PopupZuvController::showTextWhenFree(const std::string& text) {
  // Drops a text that is open now or already waiting. Closing clears `shownText_`, so the same
  // text can appear again later.
  if (text == shownText_ || std::ranges::count(waitingTexts_, text)) return;
  waitingTexts_.push_back(text);
  showWaiting();
}

bool PopupZuvController::showWaiting() {
  if (held_ || isOpen() || waitingTexts_.empty()) return false;
  auto text = waitingTexts_.front();
  waitingTexts_.erase(waitingTexts_.begin());
  showText(text);
  // Set after showText(), because showPopup() clears it on the way.
  shownText_ = text;
  return true;
}

void PopupZuvController::hold(bool on) {
  held_ = on;
  // With `on` true this does nothing, since `held_` blocks it. With false, the first waiting text
  // opens if no popup is open.
  showWaiting();
}

void PopupZuvController::tellIfLost(bool answered) {
  if (!answered) showTextWhenFree(Dictio::upper("errorMessage"));
}

void PopupZuvController::tellRefusal() { showTextWhenFree(Dictio::upper("zuvErrorGroupRefused")); }

void PopupZuvController::closePopup() {
  removeChildren(0, -1, true);
  shownText_.clear();
  // Must be reset before showWaiting(), which refuses to work while a popup counts as open.
  currentOpened_ = NONE;
  // If a waiting text takes over, showPopup() has already dispatched true, and a false after it
  // would report the layer as closed.
  if (!showWaiting()) TOGGLED.dispatch(false);
}

}  // namespace varlo
