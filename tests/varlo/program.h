#pragma once

#include <filesystem>

#include "engine/log/varlo_logger.h"
#include "host/local_host.h"
#include "mob/loaders/loader_splash.h"
#include "platform/billing/store_stand_in.h"
#include "platform/net/http.h"
#include "platform/texture/texture.h"
#include "platform/zip/archive_reader.h"
#include "qorbin/text/text_utils.h"
#include "qorbin/time/utimer.h"
#include "support/display.h"
#include "varlo/singles/profile.h"
#include "varlo/singles/provider.h"
#include "varlo/singles/startup.h"

namespace varlo {

/// The program's own log. It also keeps each reported error, with the lines before it, for the message of the test
/// that it fails.
struct ErrorKeeper : VarloLogger {
  void logError(const std::exception& error, const std::string& caller, bool fatal, Dumps* dumps) override {
    reported += "\nREPORTED: " + std::string(error.what()) +
                "\nafter: " + std::string(StringUtils::tail(300, getBuffer())) + "\n\n";
    VarloLogger::logError(error, caller, fatal, dumps);
  }
  std::string reported;
};

/// Runs the whole program with its own host and a simulated payment store. The host and the disk are kept
/// when the program restarts.
class ProgramTest : public Phone {
 protected:
  static inline const std::string STATIC = SOURCE_DIR "/build/content/static";

  /// `players` names the file in which the host keeps its players. Without a file, the host forgets them at
  /// the end of the test.
  explicit ProgramTest(const std::string& players = "", const platform::Screen& device = {})
      : ProgramTest(host::Options{.players = players, .content = STATIC}, device) {}
  ProgramTest(const host::Options& options, const platform::Screen& device) : Phone(device), local(options) {
    Billing::ME.use<StoreStandIn>();
    VarloLogger::ME.use<ErrorKeeper>();
    missingContent.mustBeLoaded();
    Texture::late = true;  // decodes pictures when they are first drawn, because most tests draw only a few
  }
  ~ProgramTest() override {
    stop();
    Texture::late = false;
    Billing::ME.use<Billing>();
    UTimer::timerFactory = timers_;
  }

  virtual void start() { start(make<ZaviSinglesProvider>()); }
  void start(Ref<SinglesProvider> room) {
    game = std::make_unique<SinglesMobStartup>(
        make<SinglesProfile>(std::move(room), SinglesHosts::at(local.address()), true));
    game->launch();
  }
  void stop() {
    game.reset();
    Http::ME.reset();
  }
  /// Closes the window, and runs the program until it has ended. In each turn, the server gets up to
  /// `milliseconds` for its last answers.
  void close(int milliseconds = 60) {
    App::ME->busy.listen({game.get(), [this, milliseconds](bool&) {
                            Http::ME->wait(milliseconds);
                            clock().pass(0.06);
                          }});
    App::ME->exit();
    App::ME->run();
  }
  /// Kills the program, whatever it is doing, and starts it again. Only the disk remains as it was at that
  /// moment.
  void restart() {
    platform::Screen device = App::ME->screen();
    std::int64_t time = clock().wall;
    std::filesystem::path left = disk(), kept = left.string() + "-kept";
    std::filesystem::rename(left, kept);
    stop();
    AnySingleton::resetAll();
    std::filesystem::remove_all(left);
    DeviceClock::ME.use<HeldClock>();
    clock().wall = time;
    Folders::ME.use<TestFolders>();
    Speaker::ME.use<SilentSpeaker>();
    Billing::ME.use<StoreStandIn>();
    std::filesystem::remove(disk());
    std::filesystem::rename(kept, disk());
    App::open({.screen = device, .headless = true});
    start();
  }
  static const std::filesystem::path& disk() { return Folders::ME->storage; }

  /// Runs the program until a condition is true. The test's clock is slowed down while requests are open,
  /// because they would time out otherwise.
  template <class Condition>
  bool runUntil(Condition happened, double seconds = 100) {
    Surface::ME->draws = false;
    lookAway();
    for (int left = static_cast<int>(seconds * 60); left > 0 && !happened(); --left) {
      bool network = Http::ME->busy(), unpacking = !network && ArchiveReader::busy();
      Http::ME->wait(network ? 16 : unpacking ? 2 : 0);
      if (!unpacking) clock().pass(1.0 / 60);
      App::ME->turn();
    }
    return happened();
  }
  bool opens() {
    return runUntil([&] { return game->opened(); });
  }

  /// The host's record of a player.
  host::PlayerRecord books(int player) {
    auto held = local.server.hold();
    return local.players.record(player);
  }

  host::LocalHost local;
  std::unique_ptr<PhoneStartup> game;

 private:
  decltype(UTimer::timerFactory) timers_ = UTimer::timerFactory;  ///< the program has others
};

}  // namespace varlo
