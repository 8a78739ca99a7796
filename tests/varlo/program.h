#pragma once

#include <filesystem>

#include "host/local_host.h"
#include "mob/loaders/loader_splash.h"
#include "platform/billing/store_stand_in.h"
#include "platform/net/http.h"
#include "platform/texture/texture.h"
#include "platform/zip/archive_reader.h"
#include "support/display.h"
#include "varlo/singles/profile.h"
#include "varlo/singles/provider.h"
#include "varlo/singles/startup.h"

namespace varlo {

/// The whole program on a phone of the test, with a host of its own and the practice store. The host and the disk
/// outlive each run of the program.
class ProgramTest : public Phone {
 protected:
  static inline const std::string STATIC = SOURCE_DIR "/build/content/static";

  /// Without a file the host forgets its players at the end of the test.
  explicit ProgramTest(const std::string& players = "", const platform::Screen& device = {})
      : ProgramTest(host::Options{.players = players, .content = STATIC}, device) {}
  ProgramTest(const host::Options& options, const platform::Screen& device) : Phone(device), local(options) {
    Billing::ME.use<StoreStandIn>();
    missingContent.mustBeLoaded();
    Texture::late = true;  // most tests see little of what there is
  }
  ~ProgramTest() override {
    stop();
    Texture::late = false;
    Billing::ME.use<Billing>();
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
  /// The program is killed in the middle of whatever it does, and starts again. Only the disk remains, as it was
  /// at that moment.
  void restart() {
    platform::Screen device = App::ME->screen();
    std::int64_t time = clock().wall;
    std::filesystem::path left = disk(), kept = left.string() + "-kept";
    std::filesystem::rename(left, kept);
    stop();
    AnyOne::resetAll();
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

  /// Lets the program run until something has happened. What takes real time gets it, so that no request runs
  /// out of time on a busy machine.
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

  /// The player in the books of the host.
  host::PlayerRecord books(int player) {
    auto held = local.server.hold();
    return local.players.record(player);
  }

  host::LocalHost local;
  std::unique_ptr<PhoneStartup> game;
};

}  // namespace varlo
