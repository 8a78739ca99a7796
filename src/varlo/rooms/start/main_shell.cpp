#include "varlo/rooms/start/main_shell.h"

#include "domain/context/context.h"
#include "domain/context/profile.h"
#include "domain/navigation/deep_link_invocation.h"
#include "domain/texts/dictio.h"
#include "domain/texts/diction.h"
#include "domain/texts/locale_manager.h"
#include "engine/data/protocol.h"
#include "engine/log/varlo_logger.h"
#include "engine/net/deliver_controller.h"
#include "engine/remoting/round_trip.h"
#include "mob/cache/cache.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/loader_manager.h"
#include "mob/payments/products_manager.h"
#include "mob/profile.h"
#include "mob/services.h"
#include "mob/varlo_mob_services.h"
#include "platform/device/dialogs.h"
#include "platform/files/file.h"
#include "qorbin/log/tried.h"
#include "qorbin/properties.h"
#include "qorbin/statics.h"
#include "varlo/assets/common_assets.h"
#include "varlo/assets/embeds.h"
#include "varlo/assets/hud_assets.h"
#include "varlo/assets/mob_assets_manager.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/games/levels.h"
#include "varlo/hud/bar/labels/hud_buttons_controller.h"
#include "varlo/hud/popups/system_popups.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/navigation/remote_event_controller.h"
#include "varlo/navigation/screens.h"
#include "varlo/rooms/facade/hud_controller.h"
#include "varlo/rooms/facade/hud_view.h"
#include "varlo/rooms/facade/replies/reply_tables.h"
#include "varlo/rooms/navigation/main_controller.h"
#include "varlo/rooms/navigation/mob_navigation_services.h"
#include "varlo/rooms/start/asset_load_controller.h"
#include "varlo/rooms/start/loader_splash.h"
#include "varlo/rooms/start/screen_profile.h"
#include "varlo/shell/remote_class_registry.h"
#include "varlo/sounds/varlo_sounds.h"
#include "varlo/texts/static_dictio.h"
#include "varlo/zavi/common/assets.h"
#include "view/particles/particles.h"
#include "view/sounds/sounds.h"

namespace varlo {

namespace {

/// Returns a pointer that does not own the controller. The singleton `ME` owns it already, and a second owner
/// would delete it again.
template <class T>
Ref<MorveskController> borrowed(const Singleton<T>& controller) {
  return {Ref<Object>(), controller.get()};
}

}  // namespace

// --- on any platform

MainShell::MainShell() = default;

MainShell::~MainShell() {
  if (auto* logger = VarloLogger::ME.peek()) logger->postStackLogger = nullptr;
}

MainNavigationServices& MainShell::installNavigator() {
  navigator_ = createNavigationServices();
  VarloContext::ME->navigator(navigator_.get());
  return *navigator_;
}

void MainShell::watchErrors() {
  VarloLogger::ME->postStackLogger = [this] { return describeState(); };
  VarloLogger::ME->fatalErrorCallback = {this, &MainShell::showFatalError};
}

std::string MainShell::describeState() const {
  std::string text;
  if (gpuView) text += "started=" + logText(gpuView->isStarted()) + "\n";
  if (auto* automatic = AutoPlayController::ME.peek(); automatic && automatic->autoPlay())
    text += "auto=true\n";
  if (gpuContextStarted) {
    text += "driverInfo=" + Surface::ME->driverInfo() + "\nprofile=" + Surface::ME->profile() + "\n";
  }
  return text;
}

void MainShell::showFatalError() {
  try {
    auto& popup = Screens::ME->FATAL_ERROR;
    if (!popup.controller()) popup.link(make<FatalErrorPopUpController>());
    if (!navigator()) return;
    navigator()->clearTransientQueue();
    popup.trigger();
  } catch (const std::exception& error) {
    Utils::log(std::string("ERROR: ") + error.what());
  }
}

void MainShell::startControllers() { AssetLoadController::ME->load({this, &MainShell::startComponents}); }

void MainShell::startComponents() {
  auto& screens = *Screens::ME;
  // make the scene's root only once; it is there already when the start is tried again
  if (!screens.MAIN.controller()) {
    screens.MAIN.setController(borrowed(MainController::ME), [] { return make<MainView>(); });
    screens.MAIN.createView();
    MainController::ME->start();
  }
  screens.HUD.setController(borrowed(HudController::ME), [] { return make<HudView>(); });
  screens.HUD.createView();
  static_cast<Component&>(*screens.HUD.component()).draw();
  Main::ME->placeHud(screens.HUD.component());
  navigator_->initiate();
  HudController::ME->start({this, &MainShell::hudCallback});
}

void MainShell::hudCallback() {
  navigator_->triggerPrimary(Screens::ME->LOBBY, {.callback = {this, &MainShell::lobbyCallback}});
}

// --- on a phone: before there is a picture

MobMainShell::MobMainShell(Ref<MorveskProfile> profile, const Platform& store)
    : profile_(std::move(profile)) {
  MobContext::ME->store = &store;
}

MobMainShell::~MobMainShell() { withdrawServices(); }

void MobMainShell::launch() {
  installGame();
  watchErrors();
  StaticDictio_en_US::load();
  MobStaticDictios::initiate(deviceLocale());  // the services may have to say that the disk is full
  installServices();
  // Now it is known which language the game will speak. The loading picture must not speak another one.
  const auto* chosen = LocaleManager::ME->resolve(platformServices_->getCachedLocales().front());
  if (chosen) MobStaticDictios::initiate(*chosen);
  listenToDevice();
  registerSounds();

  auto memory = platformServices_->getDeviceDetails()["totalMemory"];
  configScreen(ScreenProfile::getAssetsProps(App::ME->screen(), memory.isNull() ? 0 : memory.toNumber()));
  MobProfile::current()->locateContent();
  Statics::APP_VERSION = MobContext::ME->version;
  Statics::CONTENT_Y = 0;
  Utils::props().putIfNull("version", MobContext::ME->version);
  addSplash(make<LoaderSplash>(MobContext::ME->contentsId()));
  registerPacks();

  Startup::start();
  awaitTexts();
  startContent();
}

void MobMainShell::installServices() {
  platformServices_ = make<VarloMobServices>(profile_);
  VarloContext::ME->platformServices(platformServices_.get());
  ProductsManager::ME.use<VarloProductsManager>();
  DirectMessageDeliverController::install();
  VarloMobRemoteClassRegistry::registerAllClasses();
  VarloInitiator::ME->initiateProfile();
  ReplyTables::ME->registerAll();
  initiateVarloMobServices();
  RemoteEventController::ME->watchMaintenance();
}

void MobMainShell::initiateVarloMobServices() {
  platformServices_->initiate(installNavigator().AUTO_INITIATED_UNLOCK);
}

Ref<MainNavigationServices> MobMainShell::createNavigationServices() { return make<MobNavigationServices>(); }

/// Registers the sounds. The two sounds of the loading picture come first, because they are played while the
/// others are still loading.
void MobMainShell::registerSounds() {
  VarloSounds::ME.get();
  for (std::string id : {LoaderSplash::LOADER_SOUNDTRACK, SPLASH_SOUND}) {
    tried([&] {
      SoundEmbeds::ME->registerFromSound("Splash", id,
                                         make<Sound>(File::install("sounds/rooms/" + id + ".mp3")));
    });
  }
  HudSoundsAssets();
}

void MobMainShell::registerPacks() {
  auto& files = *MobAssetsManager::ME;
  files.initiate();
  CompressedCacheManager::ME->baseElements = files.filesIn(CompressedCacheManager::BASE);
  auto room = zavi::ZaviAssets::files();
  room.push_back(Atf("zavi_rooms0"));
  files.add("Zavi", "zavi", *zavi::ZaviAssets::ME, room);
  Screens::ME->ZAVI.isAsyncAssetComplete = true;
}

// --- there is something to draw on

/// Hides the whole game until the lobby or the login screen is ready. Until then, the player sees the loading
/// picture.
void MobMainShell::gpuViewCallback() {
  sprite->draw(Main::ME->component());
  Main::ME->showMain(false);
  Startup::gpuViewCallback();
}

void MobMainShell::adjustStage() {
  PhoneStartup::adjustStage();
  const auto& props = Cache::ME->cachedProps();
  if (!props || props->fxEnabled())
    Sounds::ME->playFx(SPLASH_SOUND, {}, 1, Sounds::SOUND_TRANSFORM_VOLUME_40);
}

// --- the content and the texts

void MobMainShell::loadContent(Callback<bool> done) {
  std::vector<PrimaryScreen*> rooms;
  for (const auto& game : GameLevelsController::firstGames()) {
    for (auto* screen : Screens::ME->PRIMARY_GAMES) {
      if (screen->id == game->id) rooms.push_back(screen);
    }
  }
  auto then = [this, done](auto next) -> Callback<bool> {
    return {this, [done, next](bool success) {
              if (success) {
                next();
              } else {
                done(false);
              }
            }};
  };
  auto lobby = then([done] { LoaderManager::ME->loadPrimaryAssets(Screens::ME->LOBBY, done); });
  auto packs = then([lobby] { LoaderManager::ME->loadAssets(MobAssetsManager::SYNC_ASSETS, lobby); });
  CompressedCacheManager::ME->loadStartupGames(rooms, packs);
}

/// Waits for the game's texts, which the server sends with its answer to the greeting.
void MobMainShell::awaitTexts() {
  awaitSession();
  DictionCommand::ME->CALLBACK.add({this, [this] { session(State::THERE); }});
  RemoteMessageDispatch::RESPONSE_EVENT.listen({this, &MobMainShell::onAnswer});
  // The button "Reload" on the notice about maintenance repeats only failed steps. So let the step that waits
  // for the server fail.
  ErrorDto::MAINTENANCE.listen({this, [this] {
                                  bool waits = loader() && loader()->visible();
                                  if (waits && session() == State::UNDER_WAY) sessionFailed();
                                }});
}

void MobMainShell::onAnswer(bool success, const Ref<Dto>& request) {
  if (success && !DictionCommand::ME->everLoaded && dynamic_cast<MHello*>(request.get())) sessionFailed();
}

void MobMainShell::greetAgain() {
  if (VarloContext::ME->WELCOME_SEMAPHORE.released()) {
    hudCallback();
  } else {
    CredentialServices::ME->greetAgain();
  }
}

// --- the lobby

void MobMainShell::open() {
  withdrawDialog();
  HudParticles::ME->load(&HudParticlesEmbeds);
  CommonParticles::ME->load(&CommonParticlesEmbeds);
  VarloCommonAssets::ME->particle3d.setTextureClass(&Particle3DAssetEmbeds, false);
  AssetsManagerHud::ME->wakeup();
  auto& links = *DeepLinkInvocation::ME;
  links.DEEPLINK_INVOCATION_ACTION.listen({this, &MobMainShell::followLink});
  awaitSession();  // from now on, the player is told if neither lobby nor login screen appears in time
  startControllers();
  MobServices::ME->controllersBuilt = true;
}

/// Shows or hides the loading picture. While it is shown, the player is told if the server does not answer in
/// time.
void MobMainShell::showLoader(bool visible) {
  if (!loader()) return;
  loader()->visible(visible);
  if (!visible) return;
  awaitSession();
  tellLoading();
}

void MobMainShell::lobbyCallback() {
  withdrawDialog();
  if (loader()) loader()->stopLoading();
  removeSplash();
  MainShell::lobbyCallback();
  followLink();
}

/// Tells the player that loading has failed or pauses. The message is in a dialog of the device if possible,
/// otherwise on the loading picture.
void MobMainShell::tellProblem(bool failed) {
  // say nothing while the login screen is open, because it tells the player about problems itself
  if (!loader()->visible() && gpuContextStarted) return;
  if (asking_) return;
  bool asks = failed && !Dialogs::ME->current() &&
              platformServices_->nativeOKPopup(Dictio::upper("PopUpErrorTitle"), Dictio::get("errorMessage"),
                                               Dictio::upper("tryAgain"), {this, [this] {
                                                                             asking_ = 0;
                                                                             if (loader()) loader()->retry();
                                                                           }});
  if (!asks) return loader()->problem();
  asking_ = Dialogs::ME->current()->number;
  loader()->stopLoading();
}

void MobMainShell::tellLoading() {
  withdrawDialog();
  PhoneStartup::tellLoading();
}

/// Closes the dialog that offers to try again. Called when the server's answer has arrived after all.
void MobMainShell::withdrawDialog() {
  int asked = std::exchange(asking_, 0);
  const auto* dialog = Dialogs::ME->current();
  if (dialog && dialog->number == asked) Dialogs::ME->withdraw();
}

// --- the life of the program

/// Stops all sound while the app is hidden. The loading picture's music is only muted, because nothing would
/// start it again.
void MobMainShell::silence(bool on) {
  auto& sounds = *Sounds::ME;
  if (sounds.getCurrentMusicId() != LoaderSplash::LOADER_SOUNDTRACK) return PhoneStartup::silence(on);
  sounds.setMusicVolume(on ? 0 : Sounds::SOUND_TRANSFORM_VOLUME_50.volume);
}

void MobMainShell::onBack() {
  if (static_cast<MobNavigationServices&>(*navigator()).goBack()) return;
  if (mayLeaveRoom()) {
    HudButtonsController::ME->callMapRelease();
  } else {
    askToQuit("quitapp");
  }
}

bool MobMainShell::mayLeaveRoom() {
  const auto* room = navigator()->primary();
  if (!HudButtonsController::ME || !room || !room->gamee || room->gamee->isBingoo()) return false;
  return navigator()->primaryInFront() && !navigator()->triggeringGame() && !navigator()->gameExitLock();
}

/// Follows a link. At the start this waits for the lobby.
void MobMainShell::followLink() {
  if (opened()) DeepLinkInvocation::ME->processActions();
}

// --- the stores

AndroidMainShell::AndroidMainShell(Ref<MorveskProfile> profile)
    : MobMainShell(std::move(profile), Platform::Android) {}

void AndroidMainShell::initiateVarloMobServices() {
  // Installs the store's billing first, because the services start it as soon as there is a network.
  installAndroid();
  MobMainShell::initiateVarloMobServices();
}

}  // namespace varlo
