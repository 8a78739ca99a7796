/*
 * Coordinates the game's rooms, pages and popups: it opens, queues and closes them, and works out
 * how they are stacked on the stage. A request for a page or popup passes through
 * `buildInvocation` and `deliver` to the controller for its kind of screen, which opens it or
 * keeps it in a queue. `arrange` rebuilds the whole picture from the current state, so a method
 * that changes syncing, waiting or the HUD lock calls it afterwards. One `AlphaBackground` is
 * shared by pages, popups and waiting states. `initiate` creates it, and until then `arrange` does
 * nothing.
 */
#include "varlo/navigation/main_navigation_services.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/money/stats.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/pinger.h"
#include "engine/remoting/command_dispatcher.h"
#include "mob/fb/host_page.h"
#include "platform/core/clock.h"
#include "platform/data/unicode.h"
#include "platform/device/dialogs.h"
#include "platform/device/links.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "varlo/games/levels.h"
#include "varlo/games/room_feed.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/navigation/room_bar.h"
#include "varlo/navigation/screens.h"
#include "view/animation/juggler.h"
#include "view/frame/activation_controller.h"

namespace varlo {

namespace {

/// The dimming while a page is loading. It only has to block touches, so it is almost transparent.
constexpr double LOADING_DIM = 0.01;
constexpr double SYNCING_DIM = 0.6;
constexpr double WAITING_DIM = 0.7;
constexpr double DIM_STAYS = 0.6;    ///< seconds
constexpr double LONGEST_SYNC = 60;  ///< seconds

}  // namespace

Ref<PrimaryScreenController> ScreenControllerFactory::createPrimaryController(
    MainNavigationServices& services) const {
  return make<PrimaryScreenController>(services);
}
Ref<SecondaryScreenController> ScreenControllerFactory::createSecondaryController(
    MainNavigationServices& services) const {
  return make<SecondaryScreenController>(services);
}
Ref<PopupScreenController> ScreenControllerFactory::createPopupController(
    MainNavigationServices& services) const {
  return make<PopupScreenController>(services);
}

MainNavigationServices::MainNavigationServices(const ScreenControllerFactory& factory)
    : primary_(factory.createPrimaryController(*this)),
      secondary_(factory.createSecondaryController(*this)),
      popup_(factory.createPopupController(*this)) {}

void MainNavigationServices::initiate() {
  dim_ = make<AlphaBackground>();
  dim_->draw();
  dim_->PRESS.listen({this, &MainNavigationServices::onDimPress});
  arrange();
}

// --- how it lies on the screen

void MainNavigationServices::arrange() {
  if (!dim_) return;
  std::vector<Ref<DisplayObject>> between, infront;
  std::vector<Ref<DisplayObject>>* dimmed = nullptr;
  std::size_t place = 0;
  double alpha = AlphaBackground::NONE;
  // There is a single dimming, so a later call replaces an earlier one, and `NONE` keeps the
  // earlier. The place is noted before the component is added, so the dimming lands right behind
  // it. With a page of alpha 0.5 and a popup of 0.7, `between` becomes page, dimming, popup, with
  // alpha 0.7.
  auto dim = [&](auto& list, double value) {
    if (value == AlphaBackground::NONE) return;
    dimmed = &list;
    place = list.size();
    alpha = value;
  };

  if (dimStays_) dim(between, WAITING_DIM);
  const auto& page = secondaryController.currentInvocation();
  bool fullScreen = page && page->is(Invocation::FULL_SCREEN);
  if (page) {
    if (!fullScreen) dim(between, page->bgAlpha);
    between.push_back(page->component());
  }
  const auto& loading = secondaryController.loadingInvocation();
  // The current page is in the list by now, so the dimming lies in front of it and catches the
  // touches while the next one loads.
  if (loading && !loading->is(Invocation::FULL_SCREEN)) dim(between, LOADING_DIM);
  if (waitMessage_) dim(infront, WAITING_DIM);
  // While syncing, this alpha replaces the waiting one. Both use place 0 in `infront`, so the HUD
  // is dimmed too.
  if (syncing_) dim(infront, SYNCING_DIM);
  if (const auto& popup = popupController.currentInvocation()) {
    auto& layer = syncing_ ? infront : between;
    // While a message is shown, the popup gets no dimming of its own, because the text belongs to
    // the dimming. Without syncing the popup then lies behind it, and with syncing in front of it.
    if (!waitMessage_) dim(layer, popup->bgAlpha);
    layer.push_back(popup->component());
  }
  // If nothing has claimed the dimming, it is in neither list and `Main::arrange` takes it off the
  // stage.
  if (dimmed) dimmed->insert(dimmed->begin() + static_cast<std::ptrdiff_t>(place), dim_);
  dim_->setAlpha(alpha);
  dim_->setMessage(waitMessage_.value_or(""));

  auto& main = *Main::ME;
  main.arrange(between, infront);
  // `hidesPrimary_` is tied to one invocation, so the primary screen returns when another page
  // opens that is not full-screen. Testing `page` first matters, because two null references would
  // be equal.
  main.showPrimary(!fullScreen && !(page && page == hidesPrimary_));
  // Hide the chat while a popup is open that came after it, because the chat would cover the popup. Such a
  // popup is urgent: all others wait until the chat is closed.
  const auto& urgent = popupController.currentInvocation();
  main.interruptZuv(urgent && urgent != behindChat_ && !urgent->is(Invocation::BEHIND_CHAT));
  arrangeBars();
}

/// Shows the bars for level and tournament only in a room, and only while no page lies over the room. The
/// bars lie in front of all pages, so they would cover the lower edge of the page.
void MainNavigationServices::arrangeBars() {
  // The HUD takes no touches while a popup is open or while `holdHud` keeps it locked.
  if (hud()) hud()->enableTouch(!popup() && !hudHeld_);
  auto* bar = hud<RoomBarServices>();
  if (!bar) return;
  if (primary() && primary()->gamee && !secondary()) {
    bar->showKm();
    bar->showTourneyFooter();
  } else {
    bar->hideKm();
    bar->hideTourneyFooter(false);
  }
}

bool MainNavigationServices::menuOpen() const {
  const auto* bar = hud<RoomBarServices>();
  return bar && bar->menuOpen();
}

std::array<NonPrimaryScreenController*, 2> MainNavigationServices::frontToBack() const {
  return {&popupController, &secondaryController};
}

bool MainNavigationServices::primaryInFront() const {
  for (const auto* controller : frontToBack()) {
    // A screen that is still loading counts as well, because it is about to cover the room.
    if (controller->currentInvocation() || controller->loadingInvocation()) return false;
  }
  return !syncing_ && !waitMessage_ && !Dialogs::ME->current() && Main::ME->showsGame() && !menuOpen();
}

void MainNavigationServices::holdHud(bool on) {
  hudHeld_ = on;
  arrange();
}

void MainNavigationServices::keepDim() {
  // A second call starts the time anew. The dimming appears with the next `arrange`, because this
  // method does not call it.
  juggler->remove(dimStays_);
  dimStays_ = juggler->delayCall({this,
                                  [this] {
                                    // `arrange` tests this handle, so it must be cleared first.
                                    dimStays_ = nullptr;
                                    arrange();
                                  }},
                                 DIM_STAYS);
}

void MainNavigationServices::hidePrimary() {
  hidesPrimary_ = secondaryController.currentInvocation();
  arrange();
}

void MainNavigationServices::onDimPress() {
  if (syncing_ || waitMessage_) return;
  // The popup has priority, so a press does not close the page behind a popup that refuses to
  // close.
  auto& controller =
      popup() ? static_cast<NonPrimaryScreenController&>(popupController) : secondaryController;
  const auto& invocation = controller.currentInvocation();
  if (invocation && invocation->closeable()) controller.release();
}

void MainNavigationServices::onWaitScreenOpen(const std::string& message) {
  waitMessage_ = message;
  arrange();
}

void MainNavigationServices::onWaitScreenClose() {
  waitMessage_.reset();
  arrange();
}

// --- opening and closing

Ref<Invocation> MainNavigationServices::buildInvocation(NonPrimaryScreen& screen,
                                                        const Ref<Invocation>& given, Value::List carry) {
  auto invocation = given ? given->anew() : make<Invocation>();
  invocation->screen(screen);
  // An empty carry means that the caller has none, so whatever the invocation holds stays.
  if (!carry.empty()) invocation->carry = std::move(carry);
  return invocation;
}

NonPrimaryScreenController& MainNavigationServices::controllerOf(const NonPrimaryScreen& screen) {
  if (dynamic_cast<const PopupScreen*>(&screen)) return popupController;
  if (dynamic_cast<const SecondaryScreen*>(&screen)) return secondaryController;
  throw MorveskError("unexpected screen: " + screen.toString());
}

void MainNavigationServices::triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> given,
                                               Value::List carry) {
  Utils::log(std::string("/*/ triggerNP ") + (isAppActive() ? "" : "APP_INACTIVE ") +
             (primary() ? "" : "NO_PRIMARY ") + screen.id + " " + (given ? given->argsToString() : ""));
  // `network_` decides about this screen, so the request ends here whether or not it asks.
  if (&screen == &MorveskScreens::ME->NETWORK_CONNECT) {
    if (!network_.ask()) Utils::log("NOTHING IS MISSING OF THE NETWORK");
    return;
  }
  // A screen that only joins the queue leaves the messages and the autoplay alone.
  if (takesScreens()) {
    if (auto* notices = hud<NoticeServices>()) notices->removeHudMessages();
    if (!screen.is(Invocation::KEEPS_AUTOPLAY)) CANCEL_AUTOPLAY.dispatch();
  }
  deliver(buildInvocation(screen, given, std::move(carry)));
}

void MainNavigationServices::deliver(const Ref<Invocation>& invocation) {
  auto& controller = controllerOf(*invocation->screen());
  if (takesScreens()) {
    controller.trigger(invocation);
  } else {
    controller.enqueue(invocation);
  }
}

void MainNavigationServices::releasePopup(PopupScreen* screen) {
  // A screen that is not open can only be waiting, so it is taken from the queue. Null means the
  // popup that is open now. The network popup is not released as long as `network_` needs it.
  if (screen && screen != popup()) {
    popupController.removeFromQueue(*screen);
  } else if (popup() != &MorveskScreens::ME->NETWORK_CONNECT || !network_.needed()) {
    popupController.release();
  }
}

void MainNavigationServices::releaseSecondary(SecondaryScreen* screen) {
  // As with popups, null stands for the open page, and a screen that is not open is taken from the
  // queue.
  if (!screen || screen == secondary()) {
    secondaryController.release();
  } else {
    secondaryController.removeFromQueue(*screen);
  }
}

bool MainNavigationServices::checkLoadingSecondary(const SecondaryScreen& screen) const {
  const auto& loading = secondaryController.loadingInvocation();
  return loading && loading->screen() == &screen;
}

void MainNavigationServices::clearTransientQueue() {
  popupController.clearNonPersistent();
  secondaryController.clearNonPersistent();
}

void MainNavigationServices::clearQueues(bool queueMode) {
  popupController.clearQueue();
  secondaryController.clearQueue();
  queueMode_ = queueMode;
  forcePopupQueue_ = false;
}

void MainNavigationServices::purgeNonPrimary() {
  // Blocking screens survive this, while `clearTheWay` spares those that must be answered.
  closeAllBut([](const Invocation& open) { return open.is(Invocation::BLOCKING); });
}

void MainNavigationServices::closeAllBut(bool (*stays)(const Invocation&)) {
  // This comes first, so that closing a screen does not bring up a waiting one that is to be
  // dropped anyway.
  clearTransientQueue();
  for (auto* controller : frontToBack()) {
    const auto& loading = controller->loadingInvocation();
    if (loading && !stays(*loading)) controller->giveUp("the way is cleared");
    // Close the open screens, but stop at one that stays. Each `release` closes one and opens the next from the
    // queue. The number of calls is limited, because a screen may always open itself again.
    for (auto left = controller->queue().size() + 1; left > 0; --left) {
      // With two screens in the queue there are at most three rounds: one for the open screen and
      // two for those waiting.
      const auto& shown = controller->currentInvocation();
      if (!shown || stays(*shown) || !controller->release()) break;
    }
  }
}

// --- the queues

void MainNavigationServices::triggerQueues() {
  if (!queueMode_) return;
  popupController.triggerQueue();
  secondaryController.triggerQueue();
}

void MainNavigationServices::autoInitiatedLock(bool on) {
  autoInitiatedLock_ = on;
  if (on) return;
  unlockedAt_ = DeviceClock::ME->steadySeconds();
  // `triggerQueues` starts both queues, but here the pages get a turn only if the popup queue
  // returns false.
  if (queueMode_ && !popupController.triggerQueue()) secondaryController.triggerQueue();
  AUTO_INITIATED_UNLOCK.dispatch();
}

double MainNavigationServices::unlockedFor() const {
  return autoInitiatedLock_ ? 0 : DeviceClock::ME->steadySeconds() - unlockedAt_;
}

void MainNavigationServices::forcePopupQueue(bool on) {
  Utils::log(std::string("/*/ FORCE POPUP QUEUE ") + (on ? "true" : "false"));
  forcePopupQueue_ = on;
  // The popup that is open already is remembered, so `arrange` does not hide the chat on its
  // account. Later popups do hide it, unless they are marked `BEHIND_CHAT`.
  behindChat_ = on ? popupController.currentInvocation() : nullptr;
  if (!on) triggerQueues();
}

// --- the program and its servers

void MainNavigationServices::notifyAppDeactivation() {
  appActive_ = false;
  CommandDispatcher::ME->notifyAppInactive();
  ++MorveskStats::ME->deactivates;
}

void MainNavigationServices::notifyAppActivation() {
  appActive_ = true;
  CommandDispatcher::ME->notifyAppActive();
  DataSourceDispatcher::ME->sendLogin(make<AppActivate>());
}

void MainNavigationServices::syncing(bool on) {
  // The whole call is passed along as a callback. If the offer is accepted, nothing changes here
  // yet.
  if (ActivationController::ME->offerGpuView2({this, [this, on] { syncing(on); }})) return;
  // A repeated value must not start a second timer or dispatch `SYNC_ENDED` again.
  if (on == syncing_) return;
  if (!on) {
    // The state is cleared before the event, so listeners that ask find the syncing over.
    clearSyncing();
    return SYNC_ENDED.dispatch();
  }
  syncing_ = true;
  BlockKeyboard::ME->block(*this, true);
  syncTimer_ = juggler->delayCall({this, &MainNavigationServices::syncTakesLong}, LONGEST_SYNC);
  arrange();
  network_.set(NetworkNotice::SYNCING, true);
}

void MainNavigationServices::clearSyncing() {
  // Undoes the steps of `syncing(true)` but leaves `SYNC_ENDED` to the caller.
  syncing_ = false;
  BlockKeyboard::ME->block(*this, false);
  juggler->remove(std::exchange(syncTimer_, nullptr));
  arrange();
  network_.set(NetworkNotice::SYNCING, false);
}

/// The server has not answered for too long. Offers to reload the room.
void MainNavigationServices::syncTakesLong() {
  Utils::logError(MorveskError("syncing for a minute"), false);
  if (auto* services = VarloContext::ME->platformServices()) {
    services->nativeOKPopup(Dictio::get("PopUpErrorTitle"), Dictio::get("PopUpErrorText"),
                            Dictio::get("Reload"), {this, [this] {
                                                      // The answer can come after the syncing has ended,
                                                      // and then a reload is no longer needed.
                                                      if (syncing_) reload();
                                                    }});
  }
}

bool MainNavigationServices::checkWelcomeReceived() {
  bool welcomed = VarloContext::ME->WELCOME_SEMAPHORE.released();
  if (!welcomed) network_.ask();
  return welcomed;
}

void MainNavigationServices::campaignAlert(int answer) {
  auto& screen = MorveskScreens::ME->CAMPAIGN_ALERT;
  // Without a controller the screen cannot be opened, so the answer is dropped.
  if (screen.controller()) screen.trigger(nullptr, {answer});
}

// --- rooms

void MainNavigationServices::triggerPrimary(PrimaryScreen& screen, PrimaryInvocation invocation) {
  if (auto* notices = hud<NoticeServices>()) notices->removeHudMessages();
  primaryController.trigger(screen, std::move(invocation));
}

void MainNavigationServices::triggerGame(const Gamee& game) {
  if (!GameLevelsController::playable(game)) return Utils::log("NO ROOM FOR " + game.id);
  if (auto* bar = hud<RoomBarServices>()) bar->hudInGame();
  primaryController.triggerGame(game);
}

void MainNavigationServices::goToRoom(const Gamee& room, const Ref<RoomFeed>& feed) {
  // This test comes before the feed changes, so a room that cannot be played leaves the current
  // feed in place.
  if (!GameLevelsController::playable(room)) return Utils::log("NO ROOM FOR " + room.id);
  VarloContext::ME->roomFeed(feed);
  feed->notifyConnection();
  triggerGame(room);
}

void MainNavigationServices::goToPlovo(const Gamee&, const Ref<RoomFeed>&) {
  // Both arguments are unused, because the current primary screen stays: the page over it is
  // closed and the HUD is told that the player is in a game.
  releaseSecondary();
  if (auto* bar = hud<RoomBarServices>()) bar->hudInGame();
}

void MainNavigationServices::reloadGame(const Gamee& game) {
  if (!game.isBingoo()) throw MorveskError("no bingo room: " + game.id);
  if (!GameLevelsController::playable(game)) return Utils::log("NO ROOM FOR " + game.id);
  // This test must come before `syncing(true)`. Otherwise a reload that does not start would leave
  // the screen blocked, because the callback below is what ends the syncing.
  if (primaryController.state() != PrimaryScreenController::State::IDLE) return;
  syncing(true);
  primaryController.trigger(Screens::ME->resolvePrimaryScreen(game),
                            {.callback = {this, [this] { syncing(false); }}, .forceReload = true});
}

void MainNavigationServices::triggerRoomGame(const Gamee& game) {
  // The game is kept even if the network is missing, so a later `openRoomsGame` can still open its
  // room.
  roomGame_ = &game;
  const auto& context = *VarloContext::ME;
  if (context.mobile() && !context.network()) {
    network_.ask();
  } else {
    openRoomsGame();
  }
}

void MainNavigationServices::openRoomsGame(bool open) {
  if (!open || !roomGame_) return;
  if (!PlayerInfo::ME->canAccessRooms) return Screens::ME->UNDERAGE.trigger();
  const auto& context = *VarloContext::ME;
  // On a phone, links do not open bingo rooms. The player enters these rooms from the lobby.
  if (context.device || !context.mobile()) return;
  if (!context.roomFeed()) throw MorveskError("no room feed");
  if (!roomGame_->isBingoo()) throw MorveskError("Gamee invalido: " + roomGame_->normalize()->toString());
  hud<RoomBarServices>()->connectToFirstRoom(*roomGame_);
}

// --- links

bool MainNavigationServices::takesLinks() const {
  auto mustBeAnswered = [](const auto& invocation) { return invocation && invocation->mustBeAnswered(); };
  auto awaitsAnswer = [&](const auto* controller) {
    // A screen that must be answered also keeps links out while it is still loading, since
    // `clearTheWay` would not remove it.
    return mustBeAnswered(controller->currentInvocation()) || mustBeAnswered(controller->loadingInvocation());
  };
  return takesScreens() && !syncing_ && !Main::ME->showsLogin() &&
         primaryController.state() == PrimaryScreenController::State::IDLE &&
         std::ranges::none_of(frontToBack(), awaitsAnswer);
}

void MainNavigationServices::clearTheWay() {
  if (auto* bar = hud<RoomBarServices>()) bar->makeWay();
  closeAllBut([](const Invocation& open) { return open.mustBeAnswered(); });
}

void MainNavigationServices::triggerDeepLinkGame(const Gamee& game) {
  const auto& levels = *GameLevelsController::ME;
  // A game can be refused in two ways. If it is not playable, there is only a log line. If the
  // player may not enter it, a screen tells him so, and `production` decides which one.
  if (!levels.playable(game)) {
    Utils::log("NO ROOM FOR " + game.id);
  } else if (levels.testAccess(game)) {
    if (game.chatMode()) {
      triggerRoomGame(game);
    } else {
      triggerGame(game);
    }
  } else if (VarloContext::ME->production()) {
    Screens::ME->GAME_LOCKED.trigger();
  } else {
    Screens::ME->VIP_ONLY.trigger();
  }
}

void MainNavigationServices::triggerDeepLinkScreen(NonPrimaryScreen& screen, Value::List carry) {
  // A link to a screen without a controller has no effect.
  if (screen.controller()) triggerNonPrimary(screen, nullptr, std::move(carry));
}

void MainNavigationServices::triggerDeepLinkZuv() {
  if (auto* bar = hud<RoomBarServices>()) bar->gotoZuv();
}

void MainNavigationServices::navigateTo(const std::string& url, const std::string&) {
  if (!url.empty() && !Links::ME->open(url)) Utils::log("THIS ADDRESS IS NOT OPENED");
}

// --- the layers

void MainNavigationServices::addMain(const Ref<DisplayObject>& component) {
  // `setLogsVisibility(true)` may be called repeatedly, so a component that is in the layer
  // already is not added again.
  if (!Main::ME->containsGame(component)) Main::ME->addGame(component);
}
void MainNavigationServices::removeMain(const Ref<DisplayObject>& component) {
  Main::ME->removeGame(component);
}
void MainNavigationServices::showMain(bool visible) { Main::ME->showMain(visible); }
void MainNavigationServices::swapLoader() { Main::ME->swapLoader(); }
void MainNavigationServices::addLoginMain(const Ref<DisplayObject>& component) {
  Main::ME->addLogin(component);
}
void MainNavigationServices::removeLoginMain(const Ref<DisplayObject>& component, bool dispose) {
  Main::ME->removeLogin(component, dispose);
}
bool MainNavigationServices::containsLogin(const Ref<DisplayObject>& component) const {
  return Main::ME->containsLogin(component);
}
void MainNavigationServices::showLogin(bool visible) { Main::ME->showLogin(visible); }

void MainNavigationServices::setLogsVisibility(bool show) {
  if (!logPanel_) logPanel_ = make<LogPanel>();
  // The panel must be drawn before `follow`, because drawing creates the text field that the log
  // receiver writes to.
  logPanel_->draw();
  if (show) {
    addMain(logPanel_);
  } else {
    removeMain(logPanel_);
  }
  logPanel_->follow(show);
}

void MainNavigationServices::changeBackground(const std::string& name) {
  if (!HostPage::ME->available()) return;
  const Gamee* game = primary() ? primary()->gamee : nullptr;
  // A given name wins. Otherwise a room with the id `ABC` gives `bg_abc`, and outside the rooms it
  // is `bg_geral`.
  std::string picture = !name.empty() ? name : game ? "bg_" + lowerCase(game->id) : "bg_geral";
  HostPage::ME->call("Game.Core.changeBackground", {picture, Utils::gameVersionParameter()});
}

std::string MainNavigationServices::dump() const {
  return "NavigationServices[primary=" + (primary() ? primary()->toString() : "none") + "," +
         secondaryController.toString() + "," + popupController.toString() +
         (autoInitiatedLock_ ? ",locked" : "") + (queueMode_ ? ",queuing" : ",NOT queuing") +
         (forcePopupQueue_ ? ",forcing]" : "]");
}

}  // namespace varlo
