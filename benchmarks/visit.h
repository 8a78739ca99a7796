#pragma once

#include <algorithm>
#include <filesystem>
#include <functional>
#include <optional>

#include <GLES3/gl3.h>

#include "benchmarks/figure.h"
#include "benchmarks/turn_clock.h"
#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "host/local_host.h"
#include "mob/build_profiles.h"
#include "platform/app/app.h"
#include "platform/core/loop.h"
#include "platform/core/worker.h"
#include "platform/data/unicode.h"
#include "platform/files/file.h"
#include "platform/net/http.h"
#include "platform/scene/layer.h"
#include "platform/sound/speaker.h"
#include "varlo/features/live/live_controller.h"
#include "varlo/navigation/screens.h"
#include "varlo/rooms/start/main_shell.h"
#include "view/text/text_field.h"

namespace varlo {

/// A temporary folder for a player's files.
struct Home {
  Home() {
    if (!mkdtemp(path.data())) throw Error("no folder for the player");
  }
  ~Home() { std::filesystem::remove_all(path); }
  std::string path = (std::filesystem::temp_directory_path() / "game-lobby-XXXXXX").string();
};

/// One run of the app. The constructor starts it and waits until nothing covers the lobby.
class Visit {
 public:
  explicit Visit(const Home& home, const platform::Screen& screen = {}) {
    toLobby = milliseconds([&] {
      Speaker::ME.use<SilentSpeaker>();
      Folders::ME->storage = home.path;
      if (!App::open({.screen = screen, .headless = true})) throw Error("no picture surface");
      local_.emplace(host::Options{.players = home.path + "/players.db",
                                   .content = Folders::ME->install.parent_path() / "static"});
      game_.emplace(make<MobProdProfile>(Hosts::at(local_->address())));
      game_->launch();
      await([&] { return game_->opened() || pressGuest(); });
      await([&] { return game_->opened() && stands(Screens::ME->LOBBY); });
    });
    await([] { return LiveController::ME->ready(); });
    navigator()->releaseAll();
  }
  ~Visit() {
    game_.reset();
    Http::ME.reset();
    local_.reset();
    AnySingleton::resetAll();
  }

  /// Opens a screen and waits until it can be used. Returns how many milliseconds this took.
  static double goTo(PrimaryScreen& screen) {
    return milliseconds([&] {
      act([&screen] {
        if (screen.gamee) {
          navigator()->triggerGame(*screen.gamee);
        } else {
          navigator()->triggerPrimary(screen);
        }
      });
      await([&] { return stands(screen); });
    });
  }
  /// Does something within the next turn, as everything happens that the player does.
  static void act(std::function<void()> deed) { Loop::ME->post({App::ME.get(), std::move(deed)}); }
  static void turn() {
    // The benchmark's clock runs as fast as the frames come. While the worker has work, let a frame take the
    // time that it takes for a player, or screens would give up waiting for their pictures.
    constexpr double FRAME = 1000.0 / 60;
    static double nextFrame = 0;
    double now = timeOf(CLOCK_MONOTONIC);
    int rest = std::max(0, static_cast<int>(nextFrame - now));
    Http::ME->wait(Worker::ME->busy() ? rest : Http::ME->busy() ? 2 : 0);
    nextFrame = timeOf(CLOCK_MONOTONIC) + FRAME;
    if (auto* clock = dynamic_cast<TurnClock*>(DeviceClock::ME.get())) ++clock->frames;
    timed([] {
      App::ME->turn();
      glFinish();
    });
  }
  /// Does the work of each turn. Set another function to measure it.
  static inline std::function<void(void (*turn)())> timed = [](void (*turn)()) { turn(); };

  template <class Condition>
  static void await(Condition happened) {
    for (double passed = 0; !happened(); passed += milliseconds(turn)) {
      if (passed > 60'000) throw Error("the app does not get on");
    }
  }

  /// Presses the middle of an object.
  static void press(DisplayObject& object) {
    auto& layer = *Layer::current();
    Rectangle box = layer.stage().toScreen(layer.viewPort()).bounds(object.bounds(layer.stage()));
    act([middle = Point{box.x + box.width / 2, box.y + box.height / 2}] {
      for (auto phase : {TouchPhase::BEGAN, TouchPhase::ENDED}) App::ME->pointer(phase, middle);
    });
  }

  /// Presses the visible object that has this name.
  static void press(std::string_view name) {
    auto* object = find(Layer::current()->stage(), [name](auto& one) { return one.name() == name; });
    if (!object) throw Error("nothing to press: " + std::string(name));
    press(*object);
  }

  host::LocalHost& host() { return *local_; }

  double toLobby = 0;

 private:
  static bool stands(const PrimaryScreen& screen) {
    return screen.showing() && screen.component()->visible() && !screen.loaderScreen->showing();
  }

  template <class Condition>
  static DisplayObject* find(DisplayObject& object, Condition wanted) {
    if (!object.visible()) return nullptr;
    if (wanted(object)) return &object;
    if (auto* container = dynamic_cast<Container*>(&object)) {
      for (const auto& child : container->children()) {
        if (auto* found = find(*child, wanted)) return found;
      }
    }
    return nullptr;
  }
  /// Presses the link for guests on the login screen, if it is visible. Returns true when the server has
  /// welcomed the player after that. The link ignores presses while it moves, so call this until it returns
  /// true.
  static bool pressGuest() {
    auto* layer = Layer::current();
    if (!layer || !Dictio::contains("enterguest")) return false;
    auto* link = find(layer->stage(), [text = Dictio::upper("enterguest")](DisplayObject& object) {
      auto* field = dynamic_cast<TextField*>(&object);
      return field && upperCase(field->text()) == text;
    });
    if (!link) return false;
    press(*link);
    return VarloContext::ME->WELCOME_SEMAPHORE.released();
  }

  std::optional<host::LocalHost> local_;
  std::optional<AndroidMainShell> game_;
};

}  // namespace varlo
