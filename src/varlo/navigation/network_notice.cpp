/*
 * Keeps a set of reasons why the player must wait and opens or closes the reconnect popup to match
 * it. Changes to the set through set end in refresh, and while a reason remains a timer repeats
 * refresh, so that the popup is requested again if it is neither open nor queued.
 */
#include "varlo/navigation/network_notice.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/player/player_info.h"
#include "mob/accounts.h"
#include "varlo/navigation/main_navigation_services.h"
#include "view/animation/juggler.h"

namespace varlo {

namespace {

constexpr double DIM = 0.8;

bool playerIsUnknown() {
  return !VarloContext::ME->WELCOME_SEMAPHORE.released() || PlayerInfo::ME->pid() == 0 ||
         !mob::AccountServices::ME->admitted();
}

}  // namespace

void NetworkNotice::set(Reason reason, bool on) {
  // Waiting for a balance update does not end autoplay, because it takes only a moment.
  bool interrupts = on && reason != SYNCING && !(reasons_ & reason);
  // A reason that is already set does not end autoplay a second time.
  if (interrupts) {
    if (auto* notices = hud<NoticeServices>()) notices->removeHudMessages();
    services_.CANCEL_AUTOPLAY.dispatch();
  }
  // The reasons are bits: with OFFLINE and SYNCING set the value is 3, and clearing SYNCING leaves
  // 1, so the popup stays.
  reasons_ = on ? reasons_ | reason : reasons_ & ~reason;
  if (reasons_ && !watch_) watch_ = juggler->repeatCall({this, &NetworkNotice::refresh}, 1);
  refresh();
}

bool NetworkNotice::ask() {
  if (!VarloContext::ME->network()) set(OFFLINE, true);
  if (playerIsUnknown()) set(UNKNOWN, true);
  return reasons_ != 0;
}

void NetworkNotice::tellLate() {
  constexpr double SECONDS = 4;
  set(LATE, true);
  juggler->delayCall({this, [this] { set(LATE, false); }}, SECONDS);
}

void NetworkNotice::refresh() {
  // Only UNKNOWN ends here by itself. The other reasons stay until set clears them.
  if (!playerIsUnknown()) reasons_ &= ~UNKNOWN;
  auto& screen = MorveskScreens::ME->NETWORK_CONNECT;
  if (!reasons_) {
    juggler->remove(std::exchange(watch_, nullptr));
    services_.releasePopup(&screen);
  } else if (screen.controller() && services_.popup() != &screen &&
             !services_.popupController.hasPopupQueued(screen)) {
    auto invocation = make<Invocation>();
    invocation->screen(screen);
    // Only a pure SYNCING keeps the default dimming. SYNCING together with LATE is 18, so DIM
    // applies.
    if (reasons_ != SYNCING) invocation->bgAlpha = DIM;
    services_.deliver(invocation);
  }
}

}  // namespace varlo
