#include <cmath>
#include <cstdio>

#include "benchmarks/figure.h"
#include "benchmarks/visit.h"
#include "domain/player/player_info.h"
#include "host/features/chats.h"
#include "platform/app/window.h"
#include "platform/scene/layer.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/window/zuv.h"

// Measures the app with many rooms, with a host inside the program: the time to the lobby, into the room and
// back, and the time of a frame while a page full of cards or a long conversation is dragged.

using namespace varlo;

namespace {

Figure lobby("lobby", [] {
  Home home;
  double first = Visit(home).toLobby;
  std::vector<double> starts, waysIn, waysBack;
  for (int i = 0; i < 5; ++i) {
    Visit visit(home);
    starts.push_back(visit.toLobby);
    waysIn.push_back(Visit::goTo(Screens::ME->ZAVI));
    waysBack.push_back(Visit::goTo(Screens::ME->LOBBY));
  }
  std::printf(
      "lobby after %.0f ms, into the room %.0f ms, back %.0f ms (each at most 1000); the first time %.0f "
      "ms\n",
      median(starts), median(waysIn), median(waysBack), first);
});

/// Waits until the open page has its cards, and drags it up and down for twenty seconds. Returns the time of
/// each frame.
std::vector<double> dragPage() {
  constexpr int LOADING = 60 * 12, DRAGGING = 60 * 20;  // frames
  for (int frame = 0; frame < LOADING; ++frame) Visit::turn();
  std::vector<double> frames;
  Point finger{40, 1000};
  App::ME->pointer(TouchPhase::BEGAN, finger);
  for (int frame = 0; frame < DRAGGING; ++frame) {
    finger.y = 1000 - 800 * std::abs(std::sin((frame + 1) / 40.0));
    App::ME->pointer(TouchPhase::HOVER, finger);
    frames.push_back(milliseconds(Visit::turn));
  }
  App::ME->pointer(TouchPhase::ENDED, finger);
  return frames;
}

Figure cards("cards", [] {
  Home home;
  DeviceClock::ME.use<TurnClock>();
  {
    Visit visit(home);
    auto boardwalk = dragPage();
    Screens::ME->SHOP.trigger(nullptr, {"FEATURE"});
    auto deals = dragPage();
    std::printf(
        "cards p50 %.2f ms p99 %.2f ms in the lobby, p50 %.2f ms p99 %.2f ms in the store (at most 16)\n",
        median(boardwalk), percentile(boardwalk, 0.99), median(deals), percentile(deals, 0.99));
  }
  DeviceClock::ME.use<DeviceClock>();
});

Figure chat("chat", [] {
  constexpr int MESSAGES = 1000, PULLS = 40, FRAMES = 20;
  Home home;
  DeviceClock::ME.use<TurnClock>();
  {
    Visit visit(home);
    {
      auto held = visit.host().server.hold();
      auto& backend = visit.host().backend;
      auto& chats = backend.the<host::Chats>();
      std::vector<int> both{PlayerInfo::ME->pid(), backend.players.create()};
      backend.database.together([&] {
        int group = chats.openGroup("Beach club", 9, both);
        for (int i = 1; i <= MESSAGES; ++i) {
          chats.write(group, both[i % 2], "Ball " + std::to_string(i) + " has come, and still no bingo :(");
        }
      });
    }
    Surface::ME->draws = false;
    for (int frame = 0; !ZuvController::ME->available(); ++frame) {
      if (frame > 60 * 60) throw Error("the chat does not come");
      Visit::turn();
    }
    Surface::ME->draws = true;
    navigator()->releaseAll();
    Zuv::ME->turnZuv(true);
    Visit::turn();
    double opening = milliseconds([] {
      Zuv::ME->showFeed(ZuvController::ME->chats()->chats.front());
      Visit::turn();
    });
    std::vector<double> frames, own, calls;
    double began = 0;
    auto& window = static_cast<Window&>(*Surface::ME);
    // Measure each frame's time without the work of the graphics driver. The window calls `drawAbove` just
    // before that work starts, so the measurement ends there.
    Object watcher;
    window.drawAbove = {&watcher, [&, drawAbove = window.drawAbove] {
                          drawAbove();
                          calls.push_back(window.drawCalls());
                          own.push_back(coreTime() - began);
                        }};
    for (int pull = 0; pull < PULLS; ++pull) {
      App::ME->pointer(TouchPhase::BEGAN, {384, 100});
      for (int frame = 1; frame <= FRAMES; ++frame) {
        began = coreTime();
        App::ME->pointer(TouchPhase::MOVED, {384, 100.0 + 40 * frame});
        frames.push_back(milliseconds(Visit::turn));
      }
      App::ME->pointer(TouchPhase::ENDED, {384, 100.0 + 40 * FRAMES});
    }
    std::printf(
        "chat of %d messages opens in %.0f ms; p50 %.2f ms p99 %.2f ms (at most 16) own %.2f ms calls %.0f\n",
        MESSAGES, opening, median(frames), percentile(frames, 0.99), percentile(own, 0.99), median(calls));
  }
  DeviceClock::ME.use<DeviceClock>();
});

}  // namespace
