/*
 * Takes the program from its launch to an open room. `launch()` sets up services and texts, starts
 * the session and then turns to the content. The session goes from the Echo answer through the
 * greeting to the welcome, driven by callbacks and semaphores in `VarloContext`. When there is a
 * graphics context, `buildScreen()` creates the services for bar and navigation and loads the
 * atlases. `open()` then builds the room and replaces the loading picture with it.
 */
#include "varlo/singles/startup.h"

#include "domain/context/context.h"
#include "domain/features/server_features.h"
#include "domain/games/gamee.h"
#include "domain/handshake/echo.h"
#include "domain/navigation/deep_link_invocation.h"
#include "domain/texts/locale_manager.h"
#include "engine/net/data_source.h"
#include "engine/remoting/round_trip.h"
#include "mob/classes.h"
#include "mob/device/rate_controller.h"
#include "mob/loaders/loader_manager.h"
#include "platform/app/app.h"
#include "platform/data/unicode.h"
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
#include "varlo/shell/screen_class.h"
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
#include "varlo/singles/session.h"
#include "varlo/sounds/varlo_sounds.h"
#include "varlo/texts/static_dictio.h"

namespace varlo {

// --- before there is a picture

void SinglesMobStartup::launch() {
  installServices();
  startTexts();
  SinglesMobServices::ME->initiate();
  Startup::start();
  startContext();
  locateContent();
  startContent();
}

void SinglesMobStartup::installServices() {
  // The platform comes first, because `version()` below looks the version up by it. For Zavi on
  // Android this gives "21.03", which `locateContent()` later puts into the paths.
  SinglesContext::ME->platform = MobContext::ME->store = &Platform::Android;
  installGame();
  RemoteClassRegistry::registerAllClasses();
  MobRemoteClassRegistry::registerAllClasses();
  SinglesRemoteClassRegistry::registerAllClasses();

  profile_->initiate();
  platformServices_ = make<MobSinglesPlatformServices>(profile_);
  VarloContext::ME->platformServices(platformServices_.get());
  MobContext::ME->version = VarloSinglesCommonProvider::ME->version();
  // A version that is already among the properties is kept.
  Utils::props().putIfNull("version", MobContext::ME->version);
  ProductsManager::ME.use<SinglesProductsManager>();
  installAndroid();
  listenToDevice();
}

/// Loads the texts that ship with the program. Call this before anything is written to the disk, because the
/// message that the disk is full needs them.
void SinglesMobStartup::startTexts() {
  SinglesContext::ME->translationLocale = &deviceLocale();
  StaticDictio_en_US::load();
  SinglesStaticDictios::initiate(*SinglesContext::ME->translationLocale);
}

void SinglesMobStartup::preInitiate() {
  Startup::preInitiate();
  // `SinglesRoomBuilder::build()` places the room's component at this y.
  Statics::CONTENT_Y = 40;
}

// --- the session with the server

void SinglesMobStartup::startContext() {
  Utils::log("START CONTEXT");
  // Listens before a greeting can be sent, so that its answer is not missed.
  RemoteMessageDispatch::RESPONSE_EVENT.listen({this, &SinglesMobStartup::onAnswer});
  awaitSession();
  RemoteDumpCommand::ME->retrieve();
  SinglesController::ME->start(
      {this, [this] {
         auto& context = *VarloContext::ME;
         // The waits are set up before the requests that end them: the welcome before the
         // greeting, the Echo before `retrieve()`. The greeting waits for the Echo, whose address
         // `SinglesHello` sends, and then for the permission.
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

void SinglesMobStartup::welcomed() {
  session(State::THERE);
  VarloContext::ME->PRODUCTS_LOAD.release("MOBWELCOME");
}

void SinglesMobStartup::greet() {
  Utils::log("DISPATCH HELLO");
  VarloContext::ME->loginDataSource->send(hello_ = make<SinglesHello>());
}

/// Called when the greeting has been answered or lost. A lost greeting is sent once more. If that one is
/// lost, too, or if the answer contains no welcome, the session has failed.
void SinglesMobStartup::onAnswer(bool success, const Ref<Dto>& request) {
  // The event reports other requests, too. If the answer brought a welcome, `welcomed()` has
  // already set `THERE` and nothing is left to do.
  if (request != hello_ || session() == State::THERE) return;
  // The first loss finds `greetedAgain_` false, sets it and greets again; the second finds it true
  // and falls through. For an answer that arrived, `&&` stops before the flag is touched.
  if (!success && !std::exchange(greetedAgain_, true)) return greet();
  sessionFailed();
}

void SinglesMobStartup::greetAgain() {
  // Ignore a late answer to the earlier greeting. It would restore a session that the new greeting has ended.
  RemoteMessageDispatch::giveUp(std::exchange(hello_, nullptr));
  // Gives the new greeting a second try of its own.
  greetedAgain_ = false;
  greet();
}

// --- the content

void SinglesMobStartup::locateContent() {
  // The screen is configured first, because the loading picture is made in the size for it.
  configScreen(ScreenClass::of(App::ME->screen()));
  addSplash(profile_->provider().createLoaderSplash(MobContext::ME->contentsId()));
  // For version 21.03 the folder ends in "/v21.03/", so a new version number needs its own folder
  // on the server. Both paths are set before the assets manager is initiated.
  std::string folder = Utils::props().asString("staticUrl") + "/mobile/singles/" +
                       lowerCase(SinglesContext::ME->game()->id) + "/" +
                       lowerCase(MobContext::ME->store->id()) + "/v" + MobContext::ME->version + "/";
  MobContext::ME->baseZipPath = folder + MobContext::ME->contentsPath();
  MobContext::ME->subversionPath = folder + "version.txt";
  profile_->provider().assetsManager().initiate();
}

void SinglesMobStartup::loadContent(Callback<bool> done) {
  // The shared assets come first. If they fail, the room's packs are not requested.
  LoaderManager::ME->loadAssets(MobSinglesAssetsManager::SYNC_ASSETS,
                                {this, [done](bool success) {
                                   if (success) {
                                     SinglesRoomBuilder::ME->loadContent(done);
                                   } else {
                                     done(false);
                                   }
                                 }});
}

// --- there is something to draw on

void SinglesMobStartup::callbackGpuContextCreate() {
  adjustStage();
  buildScreen();
  Startup::callbackGpuContextCreate();
}

void SinglesMobStartup::buildScreen() {
  auto& provider = profile_->provider();
  // The context gets plain pointers. `hudServices_` and `navigator_` hold the objects and must
  // keep them for as long as the context uses them.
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
  // The sources are filled in before `SYNC_SPRITES` is dispatched, so that its listeners find
  // them.
  embeds.syncSprites = &CommonAssetEmbeds;
  embeds.particles = &CommonParticlesEmbeds;
  embeds.particle3d = &Particle3DAssetEmbeds;
  embeds.SYNC_SPRITES.dispatch();
  SinglesHudParticles::ME->load(&SinglesHudParticlesEmbeds);
  // A provider that makes its assets in `createAssets()` needs this call before `assets()` is used
  // below.
  provider.createAssets();
  VarloCommonAssets::ME->loadAtlases();
  provider.assets().loadAtlases();
  Fonts::start();
  VarloSounds::ME.get();
}

void SinglesMobStartup::open() {
  // If the room cannot be built, its controller is disposed of and the exception goes on to the
  // caller. This method then neither removes the loading picture nor releases `HUD_SEMAPHORE`, so
  // a link's screen does not open over a missing room.
  try {
    SinglesRoomBuilder::ME->build();
  } catch (...) {
    profile_->provider().controller().dispose();
    throw;
  }
  hudServices_->bar()->draw();
  Main::ME->swapLoader();
  Main::ME->placeHud(hudServices_->bar());
  removeSplash();
  // Released after room and bar are in place, because `followLink()` waits for it to open further
  // screens.
  VarloContext::ME->HUD_SEMAPHORE.release();
  CrossOfferController::ME->dispatch();
}

// --- the life of the program

void SinglesMobStartup::onBack() {
  // Before `buildScreen()` there is no navigator, and going back leads straight to the question
  // about quitting.
  if (!navigator_ || !navigator_->goBack()) askToQuit("quitSingleapp");
}

/// Called when a link has opened the app. Opens the screen that the link names, as soon as the room is open.
void SinglesMobStartup::followLink() {
  VarloContext::ME->HUD_SEMAPHORE.acquire({&*DeepLinkInvocation::ME, &DeepLinkInvocation::processActions});
}

}  // namespace varlo
