#include "varlo/singles/startup.h"

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/games/gamee.h"
#include "domain/handshake/echo.h"
#include "domain/navigation/deep_link_invocation.h"
#include "domain/player/user_info.h"
#include "domain/texts/dictio.h"
#include "domain/texts/diction.h"
#include "domain/varlo_statics.h"
#include "engine/analytics/analytics.h"
#include "engine/log/varlo_logger.h"
#include "engine/net/data_source.h"
#include "engine/net/deliver_problem_handler.h"
#include "engine/remoting/round_trip.h"
#include "mob/classes.h"
#include "mob/device/android_utils.h"
#include "mob/device/attribution.h"
#include "mob/device/rate_controller.h"
#include "mob/loaders/chunk_loader.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/content_record.h"
#include "mob/loaders/loader_manager.h"
#include "mob/payments/google_play_payments_engine.h"
#include "mob/payments/payments_controller.h"
#include "platform/app/app.h"
#include "platform/data/unicode.h"
#include "platform/device/device_info.h"
#include "platform/net/http.h"
#include "platform/sound/speaker.h"
#include "qorbin/log/utils.h"
#include "qorbin/platform_identity.h"
#include "qorbin/properties.h"
#include "qorbin/statics.h"
#include "varlo/assets/common_assets.h"
#include "varlo/assets/common_assets_manager.h"
#include "varlo/assets/embeds.h"
#include "varlo/assets/fonts.h"
#include "varlo/assets/singles_hud_assets.h"
#include "varlo/hud/bar/singles_hud.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/shell/remote_class_registry.h"
#include "varlo/shell/varlo_game_services.h"
#include "varlo/singles/assets.h"
#include "varlo/singles/context.h"
#include "varlo/singles/controller.h"
#include "varlo/singles/hud_services.h"
#include "varlo/singles/mobile_services.h"
#include "varlo/singles/platform_services.h"
#include "varlo/singles/products.h"
#include "varlo/singles/profile.h"
#include "varlo/singles/provider.h"
#include "varlo/singles/room_builder.h"
#include "varlo/singles/screen_class.h"
#include "varlo/singles/session.h"
#include "varlo/sounds/varlo_sounds.h"
#include "varlo/texts/static_dictio.h"
#include "view/animation/juggler.h"
#include "view/frame/activation_controller.h"

namespace varlo {

SinglesMobStartup::SinglesMobStartup(Ref<SinglesProfile> profile) : profile_(std::move(profile)) {
  MobContext::ME->mainShell = this;
}

SinglesMobStartup::~SinglesMobStartup() {
  if (auto* context = MobContext::ME.peek()) context->mainShell = nullptr;
  if (auto* context = VarloContext::ME.peek()) {  // it outlives its services
    context->navigator(nullptr);
    context->hudServices(nullptr);
    context->platformServices(nullptr);
  }
}

// --- before there is a picture

void SinglesMobStartup::launch() {
  installServices();
  startTexts();
  SinglesMobServices::ME->initiate();
  Startup::start();
  startContext();
  startContent();
}

void SinglesMobStartup::installServices() {
  VarloContext::ME.get();  // first of all: whoever logs or sends finds the servers through it
  Utils::setLogger(&*VarloLogger::ME);
  listenUncaught({&uncaught_, &UncaughtErrorHandler::handler});
  GameServices::ME.use<VarloGameServices>();
  VersionTag::ME->version(VersionTag::VERSION_21);
  // The game's own player and packs come before anybody asks for the general ones.
  VarloSounds::ME->voice(VarloSounds::MALE_VOICE);
  VarloCommonAssets::ME.get();

  SinglesContext::ME->platform = PlatformFBUserAnnex::MY_PLATFORM = MobContext::ME->store =
      &Platform::Android;
  auto& device = *CommonAndroidUtils::ME;
  if (Value release = device.systemInfo()["ro"]["build"]["version"]["release"]; !release.isNull()) {
    MobContext::ME->osVersion = release.toText();
  }
  RemoteClassRegistry::registerAllClasses();
  MobRemoteClassRegistry::registerAllClasses();
  SinglesRemoteClassRegistry::registerAllClasses();
  DeliverProblemHandler::ME.get();

  profile_->initiate();
  platformServices_ = make<MobSinglesPlatformServices>(profile_);
  VarloContext::ME->platformServices(platformServices_.get());
  VarloContext::ME->device = true;
  MobContext::ME->version = VarloSinglesCommonProvider::ME->version();
  Utils::props().putIfNull("version", MobContext::ME->version);

  PaymentsController::ME->setEngine(make<GooglePlayPaymentsEngine>());
  ProductsManager::ME.use<SinglesProductsManager>();
  auto& analytics = *Analytics::ME;
  analytics.addEngine(*AttributionAnalEngine::ME);
  analytics.setPlatform(Platform::Android);
  device.setHardwareId();
  VarloContext::ME->SYSTEM_PROPS_PERMISSION.acquire(
      {this, [] { AttributionAnalEngine::ME->setCollectIMEI(CommonAndroidUtils::ME->canCollectIMEI); }});

  auto& app = *App::ME;
  app.keepAwake(true);
  app.activate.listen({this, &SinglesMobStartup::onActivate});
  app.deactivate.listen({this, &SinglesMobStartup::onDeactivate});
  app.keyDown.listen({this, &SinglesMobStartup::onKey});
  app.invoke.listen({this, &SinglesMobStartup::onInvoke});
  // the last changes of the player's money are on their way when the game is closed
  app.busy.listen({this, [](bool& open) {
                     if (!Http::ME->busy()) DeliverProblemHandler::ME->hurry();
                     open = open || Http::ME->busy();
                   }});
}

/// Already the first look at the disk may have something to say.
void SinglesMobStartup::startTexts() {
  std::string locale = DeviceInfo::ME->locale();
  if (auto dash = locale.find('-'); dash != locale.npos) locale[dash] = '_';
  if (const auto* known = LocaleManager::ME->resolve(locale)) SinglesContext::ME->translationLocale = known;
  StaticDictio_en_US::load();
  SinglesStaticDictios::initiate(*SinglesContext::ME->translationLocale);
}

void SinglesMobStartup::preInitiate() {
  Startup::preInitiate();
  Statics::CONTENT_Y = 40;
}

void SinglesMobStartup::initiate() { Dictio::initiate(); }

// --- the session with the server

void SinglesMobStartup::startContext() {
  Utils::log("START CONTEXT");
  RemoteMessageDispatch::RESPONSE_EVENT.listen({this, &SinglesMobStartup::onAnswer});
  awaitSession();
  RemoteDumpCommand::ME->retrieve();
  EchoCommand::ME->PROBLEM.listen({this, [this] { session(State::FAILED); }});
  SinglesController::ME->start(
      {this, [this] {
         auto& context = *VarloContext::ME;
         context.WELCOME_SEMAPHORE.acquire({this, &SinglesMobStartup::welcomed});
         EchoCommand::ME->SEMAPHORE.acquire(
             {this, [this] {
                VarloContext::ME->SYSTEM_PROPS_PERMISSION.acquire({this, &SinglesMobStartup::greet});
              }});
         EchoCommand::ME->retrieve(LocaleManager::ME->country());
       }});
  SinglesMobServices::ME->controllersBuilt = true;
  SinglesMobServices::ME->loadProducts();
}

/// The calls stay open: an answer that still comes opens the room.
void SinglesMobStartup::awaitSession() {
  constexpr double SECONDS = 12;
  juggler->remove(patience_);
  patience_ = juggler->delayCall({this, [this] { session(State::FAILED); }}, SECONDS);
}

void SinglesMobStartup::welcomed() {
  juggler->remove(patience_);
  session(State::THERE);
  VarloContext::ME->PRODUCTS_LOAD.release("MOBWELCOME");
}

void SinglesMobStartup::greet() {
  Utils::log("DISPATCH HELLO");
  VarloContext::ME->loginDataSource->send(hello_ = make<SinglesHello>());
}

/// Every answer to the greeting that brings no welcome is a refusal. A greeting that got lost goes out once more.
void SinglesMobStartup::onAnswer(bool success, const Ref<Dto>& request) {
  if (request != hello_ || session_ == State::THERE) return;
  if (!success && !std::exchange(greetedAgain_, true)) return greet();
  session(State::FAILED);
}

// --- the content

void SinglesMobStartup::startContent() {
  const auto& screen = App::ME->screen();
  const auto& pictures = ScreenClass::of(screen);
  Statics::BASE_ASSETS_ID = pictures.baseAssetID;
  Statics::BASE_SCALE = pictures.baseAssetScale;
  Statics::SCALE = pictures.offsetScale();
  VarloContext::ME->oneHandDevice = pictures.baseAssetID != "M1";
  VarloContext::ME->oneHandExtended = VarloContext::ME->fixLargeScreen = pictures.baseAssetID == "M3";
  Utils::wraplog("deviceScreen: " + std::to_string(screen.width) + "x" + std::to_string(screen.height) +
                 " contents: " + MobContext::ME->contentsId());

  splash_ = profile_->provider().createLoaderSplash(MobContext::ME->contentsId());
  splash_->retry = {this, &SinglesMobStartup::retry};
  splash_->visible(false);
  App::ME->overlay(OverlayLevel::SPLASH).addChild(splash_);

  std::string folder = Utils::props().asString("staticUrl") + "/mobile/singles/" +
                       lowerCase(SinglesContext::ME->game()->id) + "/" +
                       lowerCase(MobContext::ME->store->id()) + "/v" + MobContext::ME->version + "/";
  MobContext::ME->baseZipPath = folder + MobContext::ME->contentsPath();
  MobContext::ME->subversionPath = folder + "version.txt";
  profile_->provider().assetsManager().initiate();
  ChunkLoader::ME->WAITING.listen({this, &SinglesMobStartup::settle});
  SubVersion::ME->getValue({this, &SinglesMobStartup::loadRemoteAssets}, MobContext::ME->subversionPath);
}

void SinglesMobStartup::loadRemoteAssets() {
  content(State::UNDER_WAY);
  CompressedRemoteLoader::load();
}

void SinglesMobStartup::checkServer(bool success) {
  if (!success) content(State::FAILED);
}

void SinglesMobStartup::checkAssetLoadCondition() {
  if (ActivationController::ME->offerGpuView2({this, &SinglesMobStartup::checkAssetLoadCondition})) return;
  Callback<bool> done{this, [this](bool success) {
                        // what was damaged on this device is marked, and one more try fetches it anew
                        bool damaged = !success && !CompressedCacheManager::ME->downloadFailed();
                        if (damaged && !std::exchange(renewed_, true)) return loadRemoteAssets();
                        content(success ? State::THERE : State::FAILED);
                      }};
  LoaderManager::ME->loadAssets(
      MobSinglesAssetsManager::SYNC_ASSETS,
      {this, [done](bool success) { success ? SinglesRoomBuilder::ME->loadContent(done) : done(false); }});
}

// --- there is something to draw on

Rectangle SinglesMobStartup::getViewPortRectangle() const {
  const auto& screen = App::ME->screen();
  return {0, 0, double(screen.width), double(screen.height)};
}

void SinglesMobStartup::callbackGpuContextCreate() {
  gpuView->showStats = !profile_->production();
  Statics::GAME_CONTAINER_SCALE = 0.5;
  adjustStage();
  buildScreen();
  Startup::callbackGpuContextCreate();
}

void SinglesMobStartup::adjustStage() {
  const auto& screen = App::ME->screen();
  auto stage = LogicalStage::of(ScreenClass::of(screen), screen);
  gpuView->stage().stageWidth(stage.width);
  gpuView->stage().stageHeight(stage.height);
  Statics::STAGE_WIDTH = Statics::TOTAL_W = stage.width;
  Statics::STAGE_HEIGHT = Statics::TOTAL_H = stage.height;
  Statics::SCALE_FACTOR = stage.scaleFactor;
  splash_->width(screen.width);
  splash_->height(screen.height);
  splash_->visible(true);
}

void SinglesMobStartup::buildScreen() {
  auto& provider = profile_->provider();
  hudServices_ = make<SinglesHudServices>();
  VarloContext::ME->hudServices(hudServices_.get());
  navigator_ = make<MobSinglesNavigationServices>();
  VarloContext::ME->navigator(navigator_.get());
  RateController::ME->setLockDisabledEvent(navigator_->AUTO_INITIATED_UNLOCK);
  RoomBuilder::ME.use<SinglesRoomBuilder>();
  sprite->draw(Main::ME->component());
  navigator_->forceCurrent(provider.screen());
  provider.wakeup();

  CommonAssetsManager::ME->wakeup();
  auto& embeds = *CommonImportEvents::ME;
  embeds.syncSprites = &CommonAssetEmbeds;
  embeds.particles = &CommonParticlesEmbeds;
  embeds.particle3d = &Particle3DAssetEmbeds;
  embeds.SYNC_SPRITES.dispatch();
  SinglesHudParticles::ME->load(&SinglesHudParticlesEmbeds);
  provider.createAssets();
  VarloCommonAssets::ME->loadAtlases();
  provider.assets().loadAtlases();
  Fonts::start();
  VarloSounds::ME.get();
}

// --- the door of the room

void SinglesMobStartup::content(State state) {
  content_ = state;
  settle();
}

void SinglesMobStartup::session(State state) {
  session_ = state;
  settle();
}

void SinglesMobStartup::settle() {
  if (opened_) return;
  if (content_ == State::THERE && session_ == State::THERE) return openRoom();
  if (!splash_) return;
  bool stuck = content_ == State::FAILED || session_ == State::FAILED || ChunkLoader::ME->isWaiting();
  stuck ? splash_->problem() : splash_->startLoading();
}

void SinglesMobStartup::retry() {
  if (session_ == State::FAILED) {
    // its late answer would bring back a session that the next greeting has ended
    RemoteMessageDispatch::giveUp(std::exchange(hello_, nullptr));
    session_ = State::UNDER_WAY;
    greetedAgain_ = false;
    awaitSession();
    EchoCommand::ME->SEMAPHORE.released() ? greet() : EchoCommand::ME->retrieve(LocaleManager::ME->country());
  }
  if (content_ == State::FAILED) loadRemoteAssets();
  ChunkLoader::ME->tryNow();
  settle();
}

void SinglesMobStartup::openRoom() {
  opened_ = guarded([] { SinglesRoomBuilder::ME->build(); });
  if (!opened_) {
    profile_->provider().controller().dispose();
    return content(State::FAILED);
  }
  hudServices_->bar()->draw();
  Main::ME->swapLoader();
  Main::ME->placeHud(hudServices_->bar());
  splash_->dispose();
  splash_ = nullptr;
  VarloContext::ME->HUD_SEMAPHORE.release();
}

// --- the life of the program

void SinglesMobStartup::onActivate() {
  wakeup();
  if (navigator_) navigator_->notifyAppActivation();
  if (hudServices_) hudServices_->notifyAppActivation();
  Sounds::ME->unmuteSounds();
  Analytics::ME->activate(false);
  Utils::notifyAppActivate();
}

void SinglesMobStartup::onDeactivate() {
  Utils::notifyAppDeactivate();
  if (navigator_) navigator_->notifyAppDeactivation();
  sleep();
  Analytics::ME->deactivate();
  Speaker::ME->stopAll();
}

void SinglesMobStartup::onKey(KeyEvent& event) {
  if (event.keyCode != App::BACK) return;
  event.prevented = true;
  Utils::log("BACK KEY");
  try {
    if (!navigator_ || !navigator_->goBack()) askToQuit();
  } catch (const std::exception& error) {
    Utils::log("navigator:" + (navigator_ ? navigator_->dump() : "null"));
    Utils::logError(error, false);
  }
}

void SinglesMobStartup::askToQuit() {
  if (!DictionCommand::ME->everLoaded) return;
  platformServices_->nativeYesNoPopup(Dictio::upper("attention"), Dictio::get("quitSingleapp"),
                                      Dictio::upper("Exit"), Dictio::upper("Support_entry_cancel"),
                                      {this, [](bool yes) {
                                         if (yes) App::ME->exit();
                                       }});
}

void SinglesMobStartup::onInvoke(const std::vector<std::string>& arguments) {
  Utils::log("INVOKING APP");
  auto& links = *DeepLinkInvocation::ME;
  for (const auto& argument : arguments) {
    links.loadVariables(argument, DeepLinkInvocation::Origin::OUTSIDE);
  }
  // a link that starts the program waits for the room
  VarloContext::ME->HUD_SEMAPHORE.acquire({&links, &DeepLinkInvocation::processActions});
}

}  // namespace varlo
