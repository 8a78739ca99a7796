/*
 * Brings the program from its launch to the first screen, and then passes on events of the device.
 * Content and session each have a state; changes reported through `content` and `session` end in
 * `settle`, which either opens the program or updates the loading picture. `retry` restarts
 * whichever of the two has failed. `installGame` has to come before the classes it sets are used,
 * and `configScreen` and `addSplash` before `adjustStage`, which uses what they store.
 */
#include "varlo/shell/phone_startup.h"

#include <utility>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/handshake/echo.h"
#include "domain/navigation/deep_link_invocation.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/user_info.h"
#include "domain/texts/dictio.h"
#include "domain/texts/diction.h"
#include "domain/texts/locale_manager.h"
#include "domain/varlo_statics.h"
#include "engine/analytics/analytics.h"
#include "engine/log/varlo_logger.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/deliver_problem_handler.h"
#include "engine/remoting/round_trip.h"
#include "mob/device/android_utils.h"
#include "mob/device/attribution.h"
#include "mob/loaders/chunk_loader.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/content_record.h"
#include "mob/payments/google_play_payments_engine.h"
#include "mob/payments/payments_controller.h"
#include "platform/app/app.h"
#include "platform/device/phone_services.h"
#include "platform/input/presses.h"
#include "platform/net/http.h"
#include "platform/sound/speaker.h"
#include "qorbin/log/utils.h"
#include "qorbin/platform_identity.h"
#include "qorbin/statics.h"
#include "varlo/assets/common_assets.h"
#include "varlo/shell/screen_class.h"
#include "varlo/shell/unconfirmed_money.h"
#include "varlo/shell/varlo_game_services.h"
#include "varlo/sounds/varlo_sounds.h"
#include "view/animation/juggler.h"
#include "view/frame/activation_controller.h"

namespace varlo {

// `MobContext` refers to this object from now on, until `withdrawServices` clears the reference.
PhoneStartup::PhoneStartup() { MobContext::ME->mainShell = this; }

void PhoneStartup::withdrawServices() {
  // `peek` may return null, so a context that does not exist is skipped.
  if (auto* context = MobContext::ME.peek()) context->mainShell = nullptr;
  if (auto* context = VarloContext::ME.peek()) {
    context->navigator(nullptr);
    context->hudServices(nullptr);
    context->platformServices(nullptr);
  }
}

// --- before there is a picture

void PhoneStartup::installGame() {
  VarloContext::ME->device = true;  // keep this line first: error reports need `VarloContext`, which it makes
  Utils::setLogger(&*VarloLogger::ME);
  App::ME->presses().refused.listen(
      {this, [](const std::string& why) { Utils::log("A PRESS DOES NOT COUNT: " + why); }});
  listenUncaught({&uncaught_, &UncaughtErrorHandler::handler});
  GameServices::ME.use<VarloGameServices>();
  VersionTag::ME->version(VersionTag::VERSION_21);
  VarloSounds::ME->voice(VarloSounds::MALE_VOICE);
  VarloCommonAssets::ME.get();
  DeliverProblemHandler::ME.get();
  // Takes over the store as it is now, so `MobContext` must know it before this function runs.
  PlatformFBUserAnnex::MY_PLATFORM = MobContext::ME->store;
  Statics::GAME_CONTAINER_SCALE = 0.5;
}

void PhoneStartup::installAndroid() {
  auto& device = *CommonAndroidUtils::ME;
  // When the device does not tell its release, `osVersion` keeps the value it had.
  if (Value release = device.systemInfo()["ro"]["build"]["version"]["release"]; !release.isNull()) {
    MobContext::ME->osVersion = release.toText();
  }
  PaymentsController::ME->setEngine(make<GooglePlayPaymentsEngine>());
  auto& analytics = *Analytics::ME;
  analytics.addEngine(*AttributionAnalEngine::ME);
  analytics.setPlatform(Platform::Android);
  device.setHardwareId();
  // The setting is read inside the callback, so it is the value at the time of the permission that
  // counts, not the one at start-up.
  VarloContext::ME->SYSTEM_PROPS_PERMISSION.acquire(
      {this, [] { AttributionAnalEngine::ME->setCollectIMEI(CommonAndroidUtils::ME->canCollectIMEI); }});
}

void PhoneStartup::listenToDevice() {
  auto& app = *App::ME;
  app.activate.listen({this, &PhoneStartup::activateApplication});
  app.deactivate.listen({this, &PhoneStartup::deactivateApplication});
  app.keyDown.listen({this, &PhoneStartup::onKey});
  app.invoke.listen({this, &PhoneStartup::onInvoke});
  // When the game is closed, wait until the last balance update has reached the server. It may wait behind a
  // request whose answer was lost.
  app.busy.listen({this, [](bool& open) {
                     RemoteMessageDispatch::giveUpAfter(HttpRequest::PLAYERS_PATIENCE);
                     DeliverProblemHandler::ME->hurry();
                     // `open` is only ever raised to true here. An answer of true from another
                     // listener is therefore kept.
                     open = open || Http::ME->busy();
                   }});
  UnconfirmedMoney::ME.get();
}

void PhoneStartup::initiate() { Dictio::initiate(); }

// --- the screen

void PhoneStartup::configScreen(const ScreenClass& pictures) {
  // Only the address is kept, so `pictures` must live as long as `adjustStage` may be called.
  pictures_ = &pictures;
  Statics::BASE_ASSETS_ID = pictures.baseAssetID;
  Statics::BASE_SCALE = pictures.baseAssetScale;
  Statics::SCALE = pictures.offsetScale();
  auto& context = *VarloContext::ME;
  // Set "M1" turns all three flags off, "M3" turns all three on, and any other set turns on just
  // `oneHandDevice`.
  context.oneHandDevice = pictures.baseAssetID != "M1";
  context.oneHandExtended = context.fixLargeScreen = pictures.baseAssetID == "M3";
  const auto& screen = App::ME->screen();
  // This id comes from the real screen, not from `pictures`, so it can name a different class than
  // the set in use.
  MobContext::ME->screenId = ScreenClass::of(screen).id();
  Utils::wraplog("deviceScreen: " + std::to_string(screen.width) + "x" + std::to_string(screen.height) +
                 " devicePPI: " + logText(screen.dpi) + " contents: " + MobContext::ME->contentsId());
}

Rectangle PhoneStartup::getViewPortRectangle() const {
  const auto& screen = App::ME->screen();
  return {0, 0, double(screen.width), double(screen.height)};
}

void PhoneStartup::adjustStage() {
  const auto& screen = App::ME->screen();
  auto stage = LogicalStage::of(*pictures_, screen);
  gpuView->stage().stageWidth(stage.width);
  gpuView->stage().stageHeight(stage.height);
  gpuView->showStats = !VarloContext::ME->production();
  Statics::STAGE_WIDTH = Statics::TOTAL_W = stage.width;
  Statics::STAGE_HEIGHT = Statics::TOTAL_H = stage.height;
  Statics::SCALE_FACTOR = stage.scaleFactor;
  // The picture leaves the free area below it: on a screen 1920 pixels high with 100 reserved, it
  // gets 1820. It was hidden since `addSplash`, and is shown now that its size is known.
  splash_->updateSize(screen.width, screen.height - getLoaderSplashBarPosXOffset());
  splash_->visible(true);
}

void PhoneStartup::addSplash(Ref<CommonLoaderSplash> splash) {
  splash_ = std::move(splash);
  splash_->retry = {this, &PhoneStartup::retry};
  splash_->visible(false);
  App::ME->overlay(OverlayLevel::SPLASH).addChild(splash_);
}

// The timer goes first, so that it cannot report a silent server after the start. `splash_` is
// already null while the picture is disposed of, so a call of `settle` from there does not touch
// it, and a second call of this function finds nothing to dispose of.
void PhoneStartup::removeSplash() {
  juggler->remove(patience_);
  if (auto splash = std::exchange(splash_, nullptr)) splash->dispose();
}

// --- the content

void PhoneStartup::startContent() {
  // A pause of the download does not change `content_`, so `settle` must hear of it separately.
  ChunkLoader::ME->WAITING.listen({this, &PhoneStartup::settle});
  SubVersion::ME->getValue({this, &PhoneStartup::loadRemoteAssets}, MobContext::ME->subversionPath);
}

void PhoneStartup::loadRemoteAssets() {
  // The state is set before loading begins. Otherwise a result that arrives during `load` would be
  // overwritten.
  content(State::UNDER_WAY);
  CompressedRemoteLoader::load();
}

// A failure here counts against the content, not the session. Success changes nothing, because the
// content is ready only after `checkAssetLoadCondition` has loaded it.
void PhoneStartup::checkServer(bool success) {
  if (!success) content(State::FAILED);
}

void PhoneStartup::checkAssetLoadCondition() {
  // If the offer is accepted, the graphics context is still awaited, and this function runs again
  // from its beginning.
  if (ActivationController::ME->offerGpuView2({this, &PhoneStartup::checkAssetLoadCondition})) return;
  loadContent({this, [this](bool success) {
                 // Damaged files have been marked, so trying once more downloads them again.
                 bool damaged = !success && !CompressedCacheManager::ME->downloadFailed();
                 // `renewed_` is set only for damaged files, so a failed download does not use up
                 // the automatic repeat. The first damage loads again and leaves the state under
                 // way; the second ends in `FAILED`.
                 if (damaged && !std::exchange(renewed_, true)) return loadRemoteAssets();
                 content(success ? State::THERE : State::FAILED);
               }});
}

void PhoneStartup::content(State state) {
  content_ = state;
  settle();
}

// --- the server

/// Starts waiting for the server. After a time-out the requests stay open, so a late answer still opens the
/// program.
void PhoneStartup::awaitSession() {
  constexpr double SECONDS = 12;
  // Set directly, without `settle`. `retry` calls that itself when it has finished.
  session_ = State::UNDER_WAY;
  EchoCommand::ME->PROBLEM.listen({this, &PhoneStartup::sessionFailed});
  // An old timer would cut a new attempt short. If a problem is reported after 5 seconds and the
  // player retries at 6, the first timer would still fire at 12, after half the time.
  juggler->remove(patience_);
  patience_ = juggler->delayCall({this, &PhoneStartup::sessionFailed}, SECONDS);
}

void PhoneStartup::session(State state) {
  // Without this, the timer would later mark an answered session as failed.
  if (state == State::THERE) juggler->remove(patience_);
  session_ = state;
  settle();
}

// --- the door

void PhoneStartup::settle() {
  if (!built_ && content_ == State::THERE && session_ == State::THERE) {
    // `built_` must be true before `open` runs: the screens that it opens may call `settle`, which would
    // otherwise open the program a second time
    built_ = true;
    // `guarded` gives false when `open` throws, which makes another opening possible. Marking the
    // content as failed calls `settle` again, but now the first condition is false, so that call
    // shows the problem instead of opening in a loop.
    built_ = guarded([this] { open(); });
    if (!built_) content(State::FAILED);
    return;
  }
  // After the start there is no loading picture left to update.
  if (!splash_) return;
  bool failed = content_ == State::FAILED || session_ == State::FAILED;
  // A pause also counts as a problem for the player, but `failed` stays false then, so that the
  // two can be told differently.
  if (failed || ChunkLoader::ME->isWaiting()) {
    tellProblem(failed);
  } else {
    tellLoading();
  }
}

void PhoneStartup::retry() {
  // Both parts are tested, since both may have failed. One that is ready or still under way is
  // left alone.
  if (session_ == State::FAILED) {
    awaitSession();
    auto& echo = *EchoCommand::ME;
    // Once the echo is done, only the greeting has to be repeated. Before that, the echo itself
    // must be fetched first.
    if (echo.SEMAPHORE.released()) {
      greetAgain();
    } else {
      echo.retrieve(LocaleManager::ME->country());
    }
  }
  if (content_ == State::FAILED) loadRemoteAssets();
  // Ends a pause of the download now, instead of waiting for its next attempt.
  ChunkLoader::ME->tryNow();
  settle();
}

// --- the life of the program

void PhoneStartup::activateApplication() {
  wakeup();
  // The app can be shown or hidden before the first screen exists, so navigator and HUD may be
  // null.
  if (navigator()) navigator()->notifyAppActivation();
  if (hud()) hud()->notifyAppActivation();
  silence(false);
  Analytics::ME->activate(false);
  Utils::notifyAppActivate();
}

void PhoneStartup::deactivateApplication() {
  Utils::notifyAppDeactivate();
  // The navigator is told before `sleep`, just as it is told after `wakeup` on the way back.
  if (navigator()) navigator()->notifyAppDeactivation();
  sleep();
  Analytics::ME->deactivate();
  silence(true);
}

void PhoneStartup::silence(bool on) {
  if (on) {
    Speaker::ME->stopAll();
  } else {
    Sounds::ME->unmuteSounds();
  }
}

/// Handles the back key. A button that closes something, such as an arrow, has this key among its own. If the
/// player could have pressed it, it has taken the key already.
void PhoneStartup::onKey(KeyEvent& event) {
  // Other keys pass unchanged. The back key is marked as taken before `onBack` runs, so it stays
  // taken even if that throws.
  if (event.keyCode != App::BACK || std::exchange(event.prevented, true)) return;
  Utils::log("BACK KEY");
  try {
    onBack();
  } catch (const std::exception& error) {
    Utils::log("navigator:" + (navigator() ? navigator()->dump() : "null"));
    Utils::logError(error, false);
  }
}

void PhoneStartup::askToQuit(const std::string& questionKey) {
  // The texts of the question come from the dictionary, so without one nothing is asked.
  if (!DictionCommand::ME->everLoaded) return;
  VarloContext::ME->platformServices()->nativeYesNoPopup(
      Dictio::upper("attention"), Dictio::get(questionKey), Dictio::upper("Exit"),
      Dictio::upper("Support_entry_cancel"), {this, [](bool yes) {
                                                if (yes) App::ME->exit();
                                              }});
}

/// Handles the links with which the program was started, the first time or again. Only a link's scheme and the
/// names of its variables are logged, because their values may be secret.
void PhoneStartup::onInvoke(const std::vector<std::string>& arguments) {
  Utils::log("INVOKING APP arguments.length:" + std::to_string(arguments.size()));
  auto& links = *DeepLinkInvocation::ME;
  bool shared = false;
  for (const auto& argument : arguments) {
    auto scheme = argument.find_first_of(":?");
    if (scheme != argument.npos && argument[scheme] == ':')
      Utils::log("scheme:" + argument.substr(0, scheme));
    // `|=` evaluates its right side each time, so `cameBy` sees all links, even after one has
    // matched.
    shared |= AttributionService::ME->cameBy(argument);
    links.loadVariables(argument, DeepLinkInvocation::Origin::OUTSIDE);
  }
  if (!arguments.empty()) Utils::log(links.dump());
  // The server learns at each welcome who has shared the link. After the welcome, tell it now.
  if (shared && VarloContext::ME->WELCOME_SEMAPHORE.released()) {
    DataSourceDispatcher::ME->sendLogin(make<AttributionAssociate>(AttributionTracker::ME->getUID()));
  }
  // Must come after the loop, which has stored the variables of the links.
  followLink();
}

}  // namespace varlo
