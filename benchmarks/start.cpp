/*
 * Starts the app six times on one temporary folder and prints medians of the last five runs. The
 * first run finds the folder empty and the later ones find what it left there, so its room time is
 * printed apart. `startOnce` resets the singletons after each completed run, so that only the
 * folder carries over to the next.
 */
#include <cstdio>
#include <filesystem>

#include "benchmarks/figure.h"
#include "host/local_host.h"
#include "mob/loaders/loader_splash.h"
#include "platform/app/app.h"
#include "platform/core/loop.h"
#include "platform/files/file.h"
#include "platform/net/http.h"
#include "platform/scene/layer.h"
#include "platform/sound/speaker.h"
#include "varlo/singles/profile.h"
#include "varlo/singles/provider.h"
#include "varlo/singles/startup.h"

// Measures the whole start, with a host inside the program: the time to the first picture and to the room.

using namespace varlo;

namespace {

// In milliseconds since the run began. 0 means that it has not happened.
struct Times {
  double picture = 0;
  double room = 0;
};

Times startOnce(const std::filesystem::path& storage) {
  Times times;
  // The clock starts before the host does, so both times include the host's own start.
  auto begin = std::chrono::steady_clock::now();
  auto passed = [&] {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
  };
  platform::Speaker::ME.use<platform::SilentSpeaker>();
  auto& folders = *platform::Folders::ME;
  folders.storage = storage;
  if (!platform::App::open({.headless = true})) return times;
  {
    host::LocalHost local(
        {.players = storage / "players.db", .content = folders.install.parent_path() / "static"});
    SinglesMobStartup game(
        make<SinglesProfile>(make<ZaviSinglesProvider>(), SinglesHosts::at(local.address()), true));
    game.launch();
    Object watch;
    platform::Loop::ME->everyTurn({&watch, [&] {
                                     if (!times.picture && game.loader() && game.loader()->visible())
                                       times.picture = passed();
                                     // A game that has not opened after 60 seconds ends the run
                                     // too, and then `room` holds a little over 60000. Once `room`
                                     // is set, later turns do nothing here.
                                     if (times.room || (!game.opened() && passed() < 60000)) return;
                                     times.room = passed();
                                     platform::App::ME->exit();
                                   }});
    platform::App::ME->run();
    platform::Http::ME.reset();
  }
  platform::AnySingleton::resetAll();
  return times;
}

Figure start("start", [] {
  std::string folder = (std::filesystem::temp_directory_path() / "game-start-XXXXXX").string();
  // `mkdtemp` writes the real name over the X's, so `folder` is valid only after this call.
  if (!mkdtemp(folder.data())) return;
  Times first = startOnce(folder);
  std::vector<double> pictures, rooms;
  for (int i = 0; i < 5; ++i) {
    Times again = startOnce(folder);
    pictures.push_back(again.picture);
    rooms.push_back(again.room);
  }
  std::filesystem::remove_all(folder);
  std::printf(
      "start: first picture after %.0f ms (at most 500), room after %.0f ms (at most 2000); the first time "
      "%.0f ms\n",
      median(pictures), median(rooms), first.room);
});

}  // namespace
