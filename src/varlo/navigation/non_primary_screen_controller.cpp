/*
 * Takes a request for a popup or a page through preparation and display to its release, with at
 * most one request in preparation and one shown in each controller. A request that cannot open yet
 * waits in a queue, which is searched again when a screen closes or a preparation fails. The
 * controllers for popups and for secondary screens share this path and supply the rules for
 * refusing, waiting and making room. Pre-tasks and pictures can finish late, so the callbacks
 * first check that their request is still the one in preparation.
 */
#include "varlo/navigation/non_primary_screen_controller.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/carry.h"
#include "domain/navigation/screen_controller.h"
#include "mob/loaders/loader_manager.h"
#include "qorbin/log/tried.h"
#include "varlo/navigation/main_navigation_services.h"
#include "view/animation/juggler.h"
#include "view/frame/activation_controller.h"

namespace varlo {

NonPrimaryScreenController::State NonPrimaryScreenController::state() const {
  // The order matters: a page can be in preparation while another is still shown, and that counts
  // as PREPARING.
  if (releasing_) return State::RELEASING;
  if (preparing_) return State::PREPARING;
  return shown_ ? State::SHOWN : State::IDLE;
}

// --- showing

void NonPrimaryScreenController::trigger(const Ref<Invocation>& invocation) {
  // Refusal is tested before waiting. Otherwise a second request for the popup that is already
  // open would be queued and open again later.
  if (refuses(*invocation)) return drop(invocation);
  if (mustWait(*invocation)) return enqueue(invocation, isNext(*invocation));
  if (!releasing_) return prepare(invocation, false);
  // While another screen is closing, this one waits in the queue. A screen that should open at once goes to
  // the front.
  bool next = isNext(*invocation) || invocation->is(Invocation::NON_QUEUEABLE) ||
              invocation->is(Invocation::HIGH_PRIORITY);
  // Inserts directly, because enqueue would drop a NON_QUEUEABLE request.
  queue_.insert(next ? queue_.begin() : queue_.end(), invocation);
}

void NonPrimaryScreenController::prepare(const Ref<Invocation>& invocation, bool fromQueue) {
  if (invocation->is(Invocation::REQUIRE_ID) && hud() && !hud()->checkId()) {
    Utils::wraplog("REQUIRE ID");
    return drop(invocation);
  }
  // An overtaken request goes to the front of the queue, or is dropped if it is NON_QUEUEABLE. Its
  // late callbacks find another request in preparing_ and do not open it.
  if (auto overtaken = endPreparation()) enqueue(overtaken, true);
  auto& screen = *invocation->screen();
  preparing_ = invocation;
  fromQueue_ = fromQueue;
  // The time limit covers pre-tasks and assets together. endPreparation removes it.
  deadline_ = juggler->delayCall({this, [this] { timeIsUp(); }}, PREPARATION_TIME);
  if (auto* notices = hud<NoticeServices>()) notices->showLoading(screen.id);
  services_.arrange();
  bool began = tried([&] {
    screen.invokePreTasks({this, [this, invocation] { open(invocation); }});
    // The request may have left preparation before invokePreTasks returns, for example if the
    // callback ran at once. Its assets must not be loaded then.
    if (preparing_ == invocation) loadAssets(invocation);
  });
  if (!began && preparing_ == invocation) giveUp("a pre-task failed");
}

void NonPrimaryScreenController::open(const Ref<Invocation>& invocation) {
  // do not open a screen that was cancelled or put back into the queue while it was being prepared
  if (preparing_ != invocation) return;
  // If this returns true, the callback enters open again later, so the check above is then
  // repeated.
  if (ActivationController::ME->offerGpuView2({this, [this, invocation] { open(invocation); }})) return;
  bool built = false;
  // built becomes true only after startController has returned, so any exception leads to giveUp
  // below.
  tried([&] {
    try {
      invocation->startController();
      built = true;
      // The screen was opened by a link with wrong values. That is no error of the program, so only log it.
    } catch (const WrongCarry& wrong) {
      Utils::log(wrong.message);
    }
  });
  if (preparing_ != invocation) {
    // Do not show this screen: while it was being built, an urgent one has sent it back to the queue, or it
    // was closed.
    if (isEnqueued(invocation)) {
      // triggerQueue passes over requests that are still starting, so the queue needs another look
      // after this one has been built.
      triggerQueue();
    } else {
      drop(invocation);
    }
  } else if (built) {
    show(invocation);
  } else {
    giveUp("it cannot be built");
  }
}

void NonPrimaryScreenController::show(const Ref<Invocation>& invocation) {
  bool fromQueue = fromQueue_;
  endPreparation();
  // This must come before shown_ is set, because makeRoom puts whatever is in shown_ back into the
  // queue and would otherwise queue the new screen itself.
  makeRoom(*invocation, fromQueue);
  shown_ = invocation;
  auto& screen = *invocation->screen();
  screen.lastInvocation = invocation;
  services_.arrange();
  if (auto* component = dynamic_cast<FullScreenSecondary*>(invocation->component().get())) {
    component->setFullScreenControlCallback({&services_, &MainNavigationServices::hidePrimary});
  }
  screen.invokeTriggerCallbacks();
}

// Stops the timer and the loading display, then hands the request to the caller, who must show,
// queue or drop it. Returns null if nothing was in preparation.
Ref<Invocation> NonPrimaryScreenController::endPreparation() {
  if (!preparing_) return nullptr;
  juggler->remove(std::exchange(deadline_, nullptr));
  if (auto* notices = hud<NoticeServices>()) notices->hideLoading(preparing_->screen()->id);
  return std::exchange(preparing_, nullptr);
}

// Drops the request in preparation and lets the next one try. A call that comes after the
// preparation has ended does nothing.
void NonPrimaryScreenController::giveUp(const std::string& reason) {
  auto invocation = endPreparation();
  if (!invocation) return;
  Utils::log("GIVING UP " + invocation->toString() + ": " + reason);
  drop(invocation);
  services_.arrange();
  triggerQueue();
}

// The controller is not released here, unlike in release. The screen goes to the front of the
// queue, so it is first in line to return.
void NonPrimaryScreenController::enqueueCurrent() {
  if (auto invocation = std::exchange(shown_, nullptr)) enqueue(invocation, true);
}

// --- closing

bool NonPrimaryScreenController::release() {
  if (!shown_ || releasing_) return false;
  // Emptied first, so that arrange already lays out the screen without this one.
  auto invocation = std::exchange(shown_, nullptr);
  // Until this is reset, trigger puts acceptable requests into the queue and triggerQueue opens
  // nothing, so no screen opens while the old controller is being released.
  releasing_ = true;
  tried([&] {
    released(*invocation);
    services_.arrange();
    invocation->releaseController();
  });
  ended(*invocation);
  releasing_ = false;
  // The queue goes first, so the next screen may already be in preparation when the release
  // callbacks run.
  triggerQueue();
  invocation->screen()->invokeReleaseCallbacks();
  return true;
}

// Ends a request that will not be shown. Unlike release, it does not invoke the release callbacks,
// but ended still runs, so pictures held for the request are given back.
void NonPrimaryScreenController::drop(const Ref<Invocation>& invocation) {
  Utils::log("DROPPED " + invocation->toString());
  tried([&] { invocation->releaseController(); });
  ended(*invocation);
  // Free the values that were passed to the screen. They would stay in memory if the screen never finished
  // loading.
  invocation->carry.clear();
}

// --- the queue

bool NonPrimaryScreenController::isLocked(const Invocation& invocation) const {
  // The first lock stops only screens that open by themselves. The menu and the forced queue stop
  // the others too, except urgent ones, which mustWait lets through before asking here.
  return (services_.autoInitiatedLock() && invocation.is(Invocation::AUTO_INITIATED)) ||
         services_.menuOpen() || services_.popupsQueue();
}

void NonPrimaryScreenController::enqueue(const Ref<Invocation>& invocation, bool first) {
  if (invocation->is(Invocation::NON_QUEUEABLE)) return drop(invocation);
  queue_.insert(first ? queue_.begin() : queue_.end(), invocation);
}

/// Opens the next screen of the queue. Notices that the player must answer come before all others.
bool NonPrimaryScreenController::triggerQueue() {
  if (shown_ || releasing_) return false;
  auto next = queue_.end();
  // Takes the first request that may open, unless a BLOCKING one follows. With A, B and a blocking
  // C, all free to open, A is chosen first, B does not replace it, and C does and ends the search.
  // A request for which holdsQueue is true ends the search too, so nothing behind it is
  // considered.
  for (auto waiting = queue_.begin(); waiting != queue_.end() && !holdsQueue(**waiting); ++waiting) {
    if ((*waiting)->isStarting() || mustWait(**waiting)) continue;
    bool blocking = (*waiting)->is(Invocation::BLOCKING);
    if (next == queue_.end() || blocking) next = waiting;
    if (blocking) break;
  }
  // While another screen is in preparation only a BLOCKING one may go ahead. prepare then sends
  // the other back to the queue.
  if (next == queue_.end() || (preparing_ && !(*next)->is(Invocation::BLOCKING))) return false;
  auto invocation = *next;
  // Erased before prepare, which may insert into the queue and so make the iterator invalid.
  queue_.erase(next);
  prepare(invocation, true);
  return true;
}

bool NonPrimaryScreenController::removeFromQueue(const NonPrimaryScreen& screen) {
  auto isOf = [&](const auto& invocation) { return invocation->screen() == &screen; };
  std::vector<Ref<Invocation>> removed;
  std::ranges::copy_if(queue_, std::back_inserter(removed), isOf);
  // The entries leave the queue before any is dropped, and before giveUp below triggers the queue,
  // so that the closed screen cannot be opened again from it.
  std::erase_if(queue_, isOf);
  std::ranges::for_each(removed, [&](const auto& invocation) { drop(invocation); });
  bool prepared = preparing_ && isOf(preparing_);
  if (prepared) giveUp("it is closed");
  return prepared || !removed.empty();
}

bool NonPrimaryScreenController::hasPopupQueued(const NonPrimaryScreen& screen) const {
  return std::ranges::any_of(queue_, [&](const auto& invocation) { return invocation->screen() == &screen; });
}
bool NonPrimaryScreenController::hasBlocking() const {
  auto blocks = [](const auto& invocation) { return invocation->is(Invocation::BLOCKING); };
  return (shown_ && blocks(shown_)) || std::ranges::any_of(queue_, blocks);
}
bool NonPrimaryScreenController::isEnqueued(const Ref<Invocation>& invocation) const {
  return std::ranges::find(queue_, invocation) != queue_.end();
}

void NonPrimaryScreenController::clearNonPersistent() {
  // The queue is swapped out first, so requests that arrive while drop runs do not disturb the
  // loop. Persistent requests keep their order among themselves.
  auto waiting = std::exchange(queue_, {});
  for (const auto& invocation : waiting) {
    if (invocation->is(Invocation::PERSISTENT)) {
      queue_.push_back(invocation);
    } else {
      drop(invocation);
    }
  }
}

void NonPrimaryScreenController::clearQueue() {
  for (const auto& invocation : std::exchange(queue_, {})) drop(invocation);
}

void NonPrimaryScreenController::dumpQueue(const std::string& header) const {
  std::string text = header + (queue_.empty() ? " QUEUE EMPTY" : " QUEUE");
  for (const auto& invocation : queue_) text += "\n" + invocation->toString();
  Utils::print(text);
}

std::string NonPrimaryScreenController::toString() const {
  auto name = [](const auto& invocation) { return invocation ? invocation->toString() : "none"; };
  // With nothing shown, X in preparation and Y waiting, the brackets contain "none,preparing
  // X,queued Y".
  std::string text = std::string(classOf(*this)) + "[" + name(shown_);
  if (preparing_) text += ",preparing " + name(preparing_);
  for (const auto& invocation : queue_) text += ",queued " + name(invocation);
  return text + "]";
}

// --- popups

PopupScreen* PopupScreenController::current() const {
  return currentInvocation() ? static_cast<PopupScreen*>(currentInvocation()->screen()) : nullptr;
}

bool PopupScreenController::refuses(const Invocation& invocation) const {
  const auto* screen = invocation.screen();
  auto isSame = [&](const Ref<Invocation>& other) { return other && other->screen() == screen; };
  // Requests are compared by screen. A popup that is open or loading is refused, but one that only
  // waits may be queued twice unless the new request has CANCEL_IF_QUEUED.
  return isSame(currentInvocation()) || isSame(loadingInvocation()) ||
         (invocation.is(Invocation::CANCEL_IF_QUEUED) && hasPopupQueued(*screen));
}

bool PopupScreenController::mustWait(const Invocation& invocation) const {
  // A notice that the player must answer may be requested before the program is ready to show it. It then
  // waits in the queue.
  if (invocation.is(Invocation::BLOCKING) && !invocation.screen()->controller()) return true;
  // This comes after the test for the controller, so even an urgent notice waits until it can be
  // built.
  if (invocation.is(Invocation::HIGH_PRIORITY)) return false;
  return currentInvocation() || loadingInvocation() || isLocked(invocation);
}

bool PopupScreenController::holdsQueue(const Invocation& invocation) const {
  // A popup that belongs to a page waits until that page is open, and the popups behind it wait as
  // well. A popup without a father holds nothing up.
  const auto* father = static_cast<const PopupScreen*>(invocation.screen())->father;
  return father && father != services_.secondary();
}

void PopupScreenController::released(const Invocation& invocation) {
  // release calls this before arrange, so the dimming is already kept when the screen is laid out
  // anew.
  if (invocation.is(Invocation::KEEPS_DIM)) services_.keepDim();
}

// --- secondary screens

SecondaryScreen* SecondaryScreenController::current() const {
  return currentInvocation() ? static_cast<SecondaryScreen*>(currentInvocation()->screen()) : nullptr;
}

bool SecondaryScreenController::refuses(const Invocation&) const {
  if (loadingInvocation()) {
    Utils::log("BUSY LOADING loadingScreen=" + loadingInvocation()->screen()->toString());
  }
  // A page requested while another loads is dropped, not queued, even if it is urgent.
  // triggerQueue does not ask here, so a waiting page is not lost this way.
  return loadingInvocation() != nullptr;
}

bool SecondaryScreenController::mustWait(const Invocation& invocation) const {
  if (invocation.is(Invocation::HIGH_PRIORITY)) return false;
  return services_.popup() || currentInvocation() || isLocked(invocation);
}

/// Makes room for a new page by putting the open one back into the queue. An urgent new page can also send an
/// open popup back, because the popup would cover the page.
void SecondaryScreenController::makeRoom(const Invocation& invocation, bool fromQueue) {
  auto& popups = services_.popupController;
  // A popup stays if the page comes from the queue, or if a BLOCKING popup is shown or waiting.
  if (invocation.is(Invocation::HIGH_PRIORITY) && !fromQueue && !popups.hasBlocking())
    popups.enqueueCurrent();
  enqueueCurrent();
}

namespace {
SecondaryScreen& pageOf(const Invocation& invocation) {
  return static_cast<SecondaryScreen&>(*invocation.screen());
}
}  // namespace

void SecondaryScreenController::loadAssets(const Ref<Invocation>& invocation) {
  // Nothing to load here, so the pre-task for assets ends at once. The derived class calls this
  // when its pictures are there.
  pageOf(*invocation).loadingAssetsPreTask.finish();
}

void MobSecondaryScreenController::loadAssets(const Ref<Invocation>& invocation) {
  const auto& key = pageOf(*invocation).key;
  // A page that was put aside for another one still has its pictures, so do not load them again.
  bool there = key.empty() || holders_.contains(invocation->uniqueId);
  if (there) return SecondaryScreenController::loadAssets(invocation);
  LoaderManager::ME->holdAssets(key,
                                {this, [this, invocation](bool success) { loaded(invocation, success); }});
}

void MobSecondaryScreenController::loaded(const Ref<Invocation>& invocation, bool success) {
  bool awaited = loadingInvocation() == invocation;
  if (!success) {
    if (awaited) giveUp("its pictures are missing");
  } else if (!awaited) {
    // The page was given up or overtaken while its pictures loaded. The hold is not in holders_,
    // so ended would not give it back.
    LoaderManager::ME->releaseAssets(pageOf(*invocation).key);
  } else {
    // Recorded before the pre-task finishes, because that may open or drop the page at once, and
    // ended must then find the hold.
    holders_.insert(invocation->uniqueId);
    SecondaryScreenController::loadAssets(invocation);
  }
}

void MobSecondaryScreenController::timeIsUp() {
  SecondaryScreenController::timeIsUp();
  services_.tellServerLate();
}

void MobSecondaryScreenController::ended(const Invocation& invocation) {
  // erase returns 1 only for a recorded hold, so each is given back once, and a page without
  // pictures releases nothing. A page put aside by enqueueCurrent does not come here and keeps its
  // pictures.
  if (holders_.erase(invocation.uniqueId)) LoaderManager::ME->releaseAssets(pageOf(invocation).key);
}

}  // namespace varlo
