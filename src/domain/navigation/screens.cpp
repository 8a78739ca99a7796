/*
 * Keeps the state of the screens: the controller that builds each one, the options it always has
 * and the work around its opening. Popups and pages do not open or close themselves: `trigger` and
 * `release` pass the request to the navigator, and `showing` asks it what is open. The tasks
 * before an opening share one gate, which calls back when they have released it. Constructors
 * enter the screens in `AllScreens` as plain pointers, so the destructors must take them out
 * again.
 */
#include "domain/navigation/screens.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/controller.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/navigation/screen_controller.h"
#include "qorbin/log/utils.h"

namespace domain {

namespace {

/// Removes a screen from a list in `AllScreens`. Does nothing when `AllScreens` has been destroyed before the
/// screen, as may happen at the end of the program.
template <class T>
void forget(std::vector<T*> AllScreens::*list, T* screen) {
  if (auto* all = AllScreens::ME.peek()) std::erase(all->*list, screen);
}

}  // namespace

// --- before a screen opens

void InvocationPreTaskBean::process(const Ref<MultiSemaphore>& gate) {
  // The gate is stored before the work starts, because the work may call `invoke` at once, and
  // that releases only stored gates.
  gates_.push_back(gate);
  Utils::log("PROCESSING " + id_);
  work_();
}

void InvocationPreTaskBean::invoke() {
  // Empties the list before releasing. A release may open a screen and lead to `process` again,
  // and the gate added then must wait for the next `invoke`.
  auto gates = std::exchange(gates_, {});
  if (!gates.empty()) Utils::log("INVOKING " + id_);
  for (const auto& gate : gates) gate->release(this);
}

void AssetLoaderPreTask::finish() {
  if (auto gate = std::exchange(gate_, nullptr)) gate->release(this);
}

// --- primary

PrimaryScreen::PrimaryScreen(std::string id, const Gamee* gamee, SecondaryScreen* loaderScreen,
                             std::vector<std::string> voices, Locales voiceLocales, std::string screenId)
    : Screen(std::move(id)),
      gamee(gamee),
      loaderScreen(loaderScreen),
      voices(std::move(voices)),
      voiceLocales(std::move(voiceLocales)),
      screenId_(std::move(screenId)) {
  AllScreens::ME->ALL_PRIMARY.push_back(this);
}
PrimaryScreen::~PrimaryScreen() { forget(&AllScreens::ALL_PRIMARY, this); }

// Compares addresses, not contents: the locale must be the very object that is in `voiceLocales`.
bool PrimaryScreen::checkVoiceLocale(const Locale& locale) const {
  return std::ranges::find(voiceLocales, &locale) != voiceLocales.end();
}

bool PrimaryScreen::checkAsyncComplete() const {
  if (isAsyncAssetComplete) return true;
  if (auto* notices = hud<NoticeServices>()) notices->showLoading("async");
  return false;
}

void PrimaryScreen::setController(Ref<MorveskController> controller, ViewMaker makeView) {
  // A different controller is reported but still takes the place of the old one. Setting the same
  // one again is silent.
  if (controller_ && controller_ != controller) {
    Utils::logError(MorveskError(id + " has another controller:" + std::string(classOf(*controller_)) + ":" +
                                 std::string(classOf(*controller))));
  }
  controller_ = std::move(controller);
  makeView_ = std::move(makeView);
}

void PrimaryScreen::disposePrevious() {
  // The view goes first. A component that is still not disposed of after that is logged and
  // disposed of here.
  if (view_ && !view_->isDisposed()) view_->dispose();
  if (!component_ || component_->disposed()) return;
  Utils::log("PREVIOUS COMPONENTT NOT DISPOSED: " + std::string(classOf(*component_)));
  Utils::logError(MorveskError("PREVIOUS COMPONENTT NOT DISPOSED"), false);
  component_->dispose();
}

void PrimaryScreen::createView() {
  if (!controller_) throw MorveskError("no controller for " + id);
  disposePrevious();
  view_ = makeView_();
  // The controller gets the view before the component is built. If building fails, `view_` stays
  // set, and the next call disposes of it.
  controller_->setView(view_);
  component_ = std::dynamic_pointer_cast<DisplayObject>(view_->createComponent());
  if (!component_) throw MorveskError("no component for " + id);
}

void PrimaryScreen::dispose() {
  if (!controller_) throw MorveskError("no controller for " + id);
  if (!controller_->isDisposed()) controller_->dispose();
  // `component_` is kept on purpose of the check in `disposePrevious`, which can still find it
  // there at the next `createView`. A second call to `dispose` finds no view and skips it.
  auto view = std::exchange(view_, nullptr);
  if (view && !view->isDisposed()) view->dispose();
}

bool PrimaryScreen::showing() const { return navigator() && navigator()->primary() == this; }

std::string PrimaryScreen::toString() const {
  auto name = [](const auto& object) { return object ? std::string(classOf(*object)) : "null"; };
  return "Primary[" + id + "," + name(component_) + "," + name(view_) + "," + name(controller_) + "]";
}

// --- popups and secondary screens

NonPrimaryScreen::NonPrimaryScreen(std::string id, unsigned flags)
    : Screen(std::move(id)), uniqueId(++AllScreens::ME->idCount), invocationArgs(flags) {
  AllScreens::ME->ALL_NON_PRIMARY.push_back(this);
}
NonPrimaryScreen::~NonPrimaryScreen() {
  forget(&AllScreens::ALL_NON_PRIMARY, this);
  // The controller may have been linked to another screen since, as `transformToSecondary` does.
  // Then its pointer belongs to that screen and must stay.
  if (controller_ && controller_->screen() == this) controller_->setScreen(nullptr);
}

void NonPrimaryScreen::link(Ref<ScreenController> controller) {
  // The old controller must go first, while the navigator can still close what it shows. The new
  // one must not be null.
  unlink();
  controller_ = std::move(controller);
  controller_->setScreen(this);
  // A notice that was requested before it had a controller still waits in the queue. It has its controller
  // now, so it can open.
  if (is(Invocation::BLOCKING) && navigator()) navigator()->triggerQueues();
}

void NonPrimaryScreen::unlink() {
  if (!controller_) return;
  if (auto* popup = dynamic_cast<PopupScreen*>(this); popup && navigator()) {
    // Leaves the queue before closing, because closing opens the next popup in the queue, which
    // could be this one. The controller is removed only after that.
    navigator()->removePopupFromQueue(*popup);
    navigator()->releasePopup(popup);
  } else if (auto* secondary = dynamic_cast<SecondaryScreen*>(this); secondary && navigator()) {
    navigator()->removeSecondaryFromQueue(*secondary);
    navigator()->releaseSecondary(secondary);
  }
  auto controller = std::exchange(controller_, nullptr);
  if (controller->screen() == this) controller->setScreen(nullptr);
}

void NonPrimaryScreen::assertLinked() const {
  if (!controller_) throw MorveskError("screen not linked to a controller:" + toString());
}

void NonPrimaryScreen::trigger(Ref<Invocation> invocation, Value::List carry) {
  if (!navigator()) throw MorveskError("no navigator for " + id);
  navigator()->triggerNonPrimary(*this, std::move(invocation), std::move(carry));
}

void NonPrimaryScreen::switchShowState(Ref<Invocation> invocation, Value::List carry) {
  // A screen that still waits in the queue does not count as showing, so it is requested again.
  // The arguments are ignored when the screen closes.
  if (showing()) {
    release();
  } else {
    trigger(std::move(invocation), std::move(carry));
  }
}

void NonPrimaryScreen::invokePreTasks(Callback<> done) {
  // Works on a copy without the tasks that no longer exist. The gate must count only tasks that
  // can release it.
  auto tasks = preTasks_;
  std::erase_if(tasks, [](const auto& task) { return !task; });
  if (tasks.empty()) return done();
  std::vector<Value> targets;
  for (const auto& task : tasks) targets.emplace_back(task.get());
  auto gate = make<MultiSemaphore>(id + ":" + std::to_string(tasks.size()), std::move(targets));
  // `done` is registered before the first task starts, since a task may release the gate at once.
  // With two tasks, a screen "HELP" gets a gate named "HELP:2".
  gate->acquire(std::move(done));
  for (const auto& task : tasks) {
    if (task) task->process(gate);
  }
}

// Takes the list by value, so a callback may add another one without disturbing the loop. The new
// one runs from the next time on.
void NonPrimaryScreen::call(std::vector<InvocationCallback> callbacks) {
  for (const auto& callback : callbacks) {
    guarded([&] { callback(*this); });
  }
}

std::string NonPrimaryScreen::controllerText() const {
  return controller_ ? controller_->toString() : "null";
}

bool PopupScreen::showing() const { return navigator() && navigator()->popup() == this; }
void PopupScreen::release() {
  // Does nothing for a popup that only waits in the queue; `unlink` removes that too.
  if (showing()) navigator()->releasePopup(this);
}
Ref<DisplayObject> PopupScreen::component() const {
  // Without a controller this logs an error and returns null, whereas a page throws.
  if (controller()) return controller()->component();
  Utils::logError(MorveskError("PopupScreen.controllerr is null!"), false);
  return nullptr;
}
Ref<SecondaryScreen> PopupScreen::transformToSecondary() const {
  if (father) throw MorveskError("cannot transform a popup to a secondary if father!=null");
  auto secondary = make<SecondaryScreen>(id, nullptr, invocationArgs);
  // Popup and page now share the controller, but its `screen()` points to the page. The popup is
  // not closed by this.
  secondary->link(controller());
  return secondary;
}
std::string PopupScreen::toString() const { return "PopupScreen[" + id + "," + controllerText() + "]"; }

SecondaryScreen::SecondaryScreen(std::string id, const ScreenGroup* group, unsigned flags, std::string key)
    : NonPrimaryScreen(std::move(id), flags), group(group), key(std::move(key)) {
  // `disableQueue` changes only the pages that exist when it is called; later ones get the same
  // options here.
  if (AllScreens::ME->secondaryQueueDisabled) makeNonQueueable();
  // This task only stores the gate, so the page opens no sooner than `finish` is called on it.
  pushPreTask(loadingAssetsPreTask);
}

void SecondaryScreen::makeNonQueueable() {
  if (invocationArgs & Invocation::AUTO_INITIATED) {
    Utils::log("AUTO_INITIATED " + id);
  } else {
    // Adds 4096 and 32, so a page with only `FULL_SCREEN` (2) goes to 4130. Repeating this changes
    // nothing.
    invocationArgs |= Invocation::NON_QUEUEABLE | Invocation::HIGH_PRIORITY;
  }
}

void SecondaryScreen::disableQueue() {
  Utils::log("DISABLING SECONDARY QUEUE");
  AllScreens::ME->secondaryQueueDisabled = true;
  for (auto* screen : AllScreens::ME->ALL_NON_PRIMARY) {
    if (auto* secondary = dynamic_cast<SecondaryScreen*>(screen)) secondary->makeNonQueueable();
  }
}

bool SecondaryScreen::showing() const { return navigator() && navigator()->secondary() == this; }
void SecondaryScreen::release() {
  if (showing()) navigator()->releaseSecondary(this);
}
Ref<DisplayObject> SecondaryScreen::component() const {
  assertLinked();
  return controller()->component();
}
Ref<SecondaryScreen> SecondaryScreen::clone(Ref<ScreenController> controller) const {
  // Checked before the copy is made, because `link` uses the controller without a check. The copy
  // takes over the current options, but not `name`, callbacks or added pre-tasks.
  if (!controller) throw MorveskError("no controller for a copy of " + id);
  auto copy = make<SecondaryScreen>(id, group, invocationArgs, key);
  copy->link(std::move(controller));
  return copy;
}
std::string SecondaryScreen::toString() const {
  return "SecondaryScreen[" + std::to_string(uniqueId) + "," + name + "," + id + "," + controllerText() + "]";
}

}  // namespace domain
