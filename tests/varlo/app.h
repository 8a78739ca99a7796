#pragma once

#include <atomic>
#include <cstdlib>
#include <filesystem>

#include <unistd.h>

#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "mob/build_profiles.h"
#include "platform/data/unicode.h"
#include "platform/device/dialogs.h"
#include "platform/scene/leaves.h"
#include "platform/text/text_field.h"
#include "platform/texture/texture.h"
#include "support/files.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/accounts/profl_controller.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/navigation/screens.h"
#include "varlo/room.h"
#include "varlo/rooms/lobby/room_tile.h"
#include "varlo/rooms/start/main_shell.h"

namespace varlo {

/// Data that a test shares with the threads of its host: the time, and the last code sent to a player.
struct HostsEars {
  std::atomic<std::int64_t> hostMillis = HeldClock().wall;
  host::SentCode lastCode;  ///< see `AppTest::sentCode`
};

/// Runs the whole app with many rooms and its host, and uses it as a player does. Reported errors and missing
/// content fail the test. The screen is only drawn when the test looks at it.
///
///   reachLobby();
///   tapText(Dictio::get("store"));
///   ASSERT_TRUE(opens(Screens::ME->SHOP));
///   picture("app_store_deals");
///   enterRoom();
///   play();                 // in the room, all functions of `RoomTest` can be used
///
/// The device and the host have the same time. Each test begins on a Tuesday at 22:13:20 UTC. To test a phone
/// with 640x1136 pixels and 326 dpi, build its content with `tools/content/build.py --rooms --screen 3x1`,
/// and run the test with `SCREEN=640x1136@326`. For other phones, see the screen classes in
/// tools/content/screens.py.
class AppTest : protected HostsEars, public zavi::RoomTest {
 protected:
  explicit AppTest(const platform::Screen& device = askedScreen())
      : RoomTest({.content = STATIC,
                  .clock = [this] { return hostMillis.load(); },
                  .tellCode = [this](const auto& code) { lastCode = code; }},
                 device) {}

  // --- from the start to the room and back. Each throws when the player does not get there.

  /// Launches the app, and waits for nothing. If the app is running already, use `restart()`, which kills it
  /// first.
  void start() override {
    if (std::exchange(warm, false)) lendContent();
    game = std::make_unique<AndroidMainShell>(make<MobProdProfile>(Hosts::at(local.address())));
    App::ME->enterFrame.listen({game.get(), [this] { hostMillis = clock().wall; }});
    game->launch();
  }
  /// Whether the packs are on the device at the first start, as if the app had downloaded them before.
  bool warm = true;

  /// Starts the app if it is not running, and waits for the lobby or the choices of the login screen.
  void reachDoor() {
    if (!game) start();
    await("the lobby or the login screen", [&] { return game->opened() || offersGuest(); });
    keepContent();
  }
  /// Goes to the lobby. A new player enters as a guest. Screens that open there by themselves stay open.
  void comeIn() {
    reachDoor();
    if (!game->opened()) {
      pass(1);
      tapText(Dictio::get("enterguest"));
    }
    await("the lobby", [&] { return game->opened() && inLobby(); });
  }
  /// Goes to the lobby and closes everything that covers it.
  void reachLobby() {
    comeIn();
    closeScreens();
  }
  /// Gives the guest a name and a picture, without using the profile's screens. For other players see
  /// `Person` (varlo/person.h).
  void takeProfile(const std::string& name = "Ana", int picture = 2) {
    if (!game || !game->opened()) reachLobby();
    ProflController::ME->createProfl(picture, name, "Costa");
    settle();
  }
  /// Goes to the room from anywhere, and waits until it can be played. Starts the app if necessary.
  void enterRoom() {
    if (!game || !game->opened()) reachLobby();
    closeScreens();
    tapOn<RoomTile>();
    await("the room", [] { return inRoom() && zavi::BonusSession::ME->active(); });
    pass(0.5);
  }
  /// Enters the room with the pawn on the given power-up.
  void enterRoom(const zavi::Bonus& bonus, int rounds = 100) {
    enterRoom();
    zavi::standOn(bonus, rounds);
    pass(0.1);
  }
  /// Leaves the room with the back key.
  void leaveRoom() {
    closeScreens();
    back();
    await("the lobby", inLobby);
    pass(0.1);
  }
  static bool inLobby() { return stands(Screens::ME->LOBBY); }
  static bool inRoom() { return stands(Screens::ME->ZAVI); }

  // --- screens

  static Screens& screens() { return *Screens::ME; }
  using RoomTest::opens;
  /// Waits until the screen is open and has stopped moving.
  bool opens(const NonPrimaryScreen& screen, double seconds = 20) {
    if (!runUntil([&] { return screen.showing(); }, seconds)) return false;
    pass(0.8);
    return true;
  }
  bool closes(const NonPrimaryScreen& screen, double seconds = 20) {
    return runUntil([&] { return !screen.showing(); }, seconds);
  }
  /// Closes all open and waiting screens, until no other one opens for half a second. If the app asks for the
  /// player's age, gives an answer.
  void closeScreens() {
    for (int left = 20; left > 0; --left) {
      pass(0.5);
      if (!navigator()->popup() && !navigator()->secondary()) return;
      if (Screens::ME->AGE_REQUIREMENT.showing()) {
        tellAge();
      } else {
        navigator()->releaseAll();
      }
    }
    throw Error("screens keep coming: " + navigator()->dump());
  }
  void tellAge() {
    tapPicture("container_on");
    tapText("30");
    tapText(Dictio::get("CONFIRM"));
  }
  /// Waits until the app accepts the back key again, and presses it.
  void back() {
    pass(1.6);
    key(App::BACK);
    pass(1.0 / 60);
  }
  /// Presses the back key until the chat is closed.
  void leaveChat() {
    for (int pages = 5; pages > 0 && !Main::ME->showsGame(); --pages) back();
  }

  // --- what is on screen; if there are several, the foremost one

  template <class T>
  static T* find() {
    return first(findAll<T>());
  }
  /// Finds a visible text, whether it is in upper or lower case. Prefers a field with exactly this text to
  /// one that only contains it.
  static TextField* findText(const std::string& text) {
    std::string wanted = upperCase(text);
    auto* whole = first(findAll<TextField>([&](auto& field) { return upperCase(field.text()) == wanted; }));
    auto holds = [&](TextField& field) { return upperCase(field.text()).find(wanted) != std::string::npos; };
    return whole ? whole : first(findAll<TextField>(holds));
  }
  static Image* findPicture(const std::string& name) {
    return first(
        findAll<Image>([&](Image& image) { return image.texture() && image.texture()->name() == name; }));
  }
  static DisplayObject* findNamed(const std::string& name) {
    return first(findAll<DisplayObject>([&](DisplayObject& object) { return object.name() == name; }));
  }
  static bool shows(const std::string& text) { return findText(text); }
  /// All visible texts, for the messages of failed expectations.
  static std::string texts() {
    std::string all;
    for (auto* field : findAll<TextField>()) all += field->text() + " | ";
    return all;
  }

  // --- presses; each throws if its target is not visible

  void tapText(const std::string& text) { tapOn(*need(findText(text), text)); }
  void tapNamed(const std::string& name) { tapOn(*need(findNamed(name), name)); }
  /// Taps a named object, and waits until nothing slides in or out any more.
  void choose(const std::string& name) {
    tapNamed(name);
    pass(0.9);
  }
  void tapPicture(const std::string& name) { tapOn(*need(findPicture(name), name)); }
  template <class T>
  void tapOn() {
    tapOn(*need(find<T>(), typeid(T).name()));
  }
  using RoomTest::tapOn;
  /// Drags a list or a page, and waits until it rests.
  void swipe(Point from, Point to) {
    hands.drag(from, to, 0.3, 0.2);
    pass(0.6);
  }
  /// Types into the input that has the focus. Tap the input first.
  void type(const std::string& text) {
    App::ME->typed(TextEvent{text});
    pass(1.0 / 60);
  }
  /// Waits for a dialog of the device, and presses one of its buttons.
  void answerDialog(int button = 0) {
    await("a dialog", [] { return Dialogs::ME->current(); });
    Dialogs::ME->choose(button);
    pass(0.1);
  }

  // --- time and the host

  static constexpr double MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;
  /// Sets the clocks of the device and the host forward. No frame is played, and no timer ends.
  void skip(double seconds) {
    clock().skip(seconds);
    hostMillis = clock().wall;
  }
  /// Waits until no request is open.
  void settle() {
    pass(0.2);
    await("the host's answers", [] { return !Http::ME->busy(); });
    pass(0.1);
  }
  void awaitChat() {
    await("the chat",
          [] { return ZuvController::ME->available() && ZuvController::ME->ZUV_SEMAPHORE.released(); });
  }
  static int player() { return PlayerInfo::ME->pid(); }
  /// Lets the test look at the host, or change it, between two requests:
  /// `onHost([](host::Backend& backend) { return backend.now(); })`.
  template <class Work>
  auto onHost(Work work) {
    auto held = local.server.hold();
    return work(local.backend);
  }
  /// Loses the next request of one kind on its way to the host. Takes the place of the gateway's watcher.
  void loseRequest(const std::string& alias) {
    onHost([&](host::Backend& backend) {
      backend.server.gateway.watch([alias, lost = false](const host::Request& request, host::Reply&) mutable {
        if (request.message->alias() == alias && !std::exchange(lost, true)) throw Error("lost on its way");
      });
    });
  }
  /// The last code that the host has sent by mail or SMS.
  std::string sentCode() {
    return onHost([this](auto&) { return lastCode.digits; });
  }
  /// Proves that another account is the player's, without using the login screen. He changes to it with
  /// `CredentialServices::replace`.
  void proveAccount(const std::string& email) {
    CredentialServices::ME->dispatch("EMAIL", email);
    settle();
    CredentialServices::ME->verify("EMAIL", email, sentCode(), false);
    settle();
  }
  template <class Condition>
  void await(const std::string& what, Condition happened, double seconds = 60) {
    if (runUntil(happened, seconds)) return;
    throw Error("waited in vain for " + what + "\non screen: " + texts() + "\n" + endOfLog());
  }

  static bool offersGuest() { return shows(Dictio::get("enterguest")); }
  static platform::Screen askedScreen() {
    const char* asked = std::getenv("SCREEN");
    return asked ? platform::Screen::parse(asked) : platform::Screen{};
  }

 private:
  static bool stands(const PrimaryScreen& screen) {
    if (navigator()->primary() != &screen || !screen.component() || !screen.component()->visible())
      return false;
    return !navigator()->triggeringGame() &&
           !std::ranges::count(Screens::ME->LOADERS, navigator()->secondary());
  }

  /// Returns the first of the found objects that is on the screen. If none is, because they are further down
  /// a list for example, returns the first one.
  template <class T>
  static T* first(const std::vector<T*>& found) {
    if (found.empty()) return nullptr;
    const auto& stage = Layer::current()->stage();
    for (auto* one : found) {
      Point at = middleOf(*one);
      if (at.x >= 0 && at.y >= 0 && at.x <= stage.stageWidth() && at.y <= stage.stageHeight()) return one;
    }
    return found.front();
  }
  template <class T>
  static T* need(T* found, const std::string& what) {
    if (!found) throw Error("nothing to press: " + what + "\non screen: " + texts());
    return found;
  }

  // The folder in which the unpacked downloads are kept for all tests. Tests link to these files instead of
  // unpacking them again. If the content or the size of the screen changes, the downloads are unpacked again
  // into another folder.
  static std::filesystem::path shelf() {
    std::size_t state = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(STATIC + "/mobile")) {
      if (file.is_regular_file())
        state += static_cast<std::size_t>(file.last_write_time().time_since_epoch().count());
    }
    auto screen = std::to_string(App::ME->screen().width) + "x" + std::to_string(App::ME->screen().height);
    return std::filesystem::path(BUILD_DIR) / "unpacked" / screen / std::to_string(state);
  }
  static void link(const std::filesystem::path& from, const std::filesystem::path& to) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(from)) {
      auto place = to / entry.path().lexically_relative(from);
      std::filesystem::create_directories(place.parent_path());
      if (entry.is_regular_file()) std::filesystem::create_symlink(entry.path(), place);
    }
  }
  void lendContent() {
    keeps_ = !std::filesystem::exists(shelf());
    if (!keeps_) link(shelf(), disk());
  }
  /// Keeps the unpacked downloads for other tests. Renaming the finished folder is safe even if several test
  /// programs do this at once.
  void keepContent() {
    if (!std::exchange(keeps_, false)) return;
    std::filesystem::path whole = shelf(), part = whole.string() + "." + std::to_string(::getpid());
    std::filesystem::create_directories(part);
    for (const char* name : {"caches", "sounds", "csv.info"}) {
      std::filesystem::copy(disk() / name, part / name, std::filesystem::copy_options::recursive);
    }
    std::error_code taken;
    std::filesystem::rename(part, whole, taken);
    std::filesystem::remove_all(part);
    for (const auto& older : std::filesystem::directory_iterator(whole.parent_path())) {
      if (older.path().stem() != whole.stem()) std::filesystem::remove_all(older, taken);
    }
  }
  bool keeps_ = false;
};

}  // namespace varlo
