#include <cstdio>
#include <thread>

#include "benchmarks/figure.h"
#include "benchmarks/visit.h"
#include "domain/context/hud_services.h"
#include "platform/core/random.h"
#include "varlo/zavi/play/round_motion.h"
#include "varlo/zavi/screen/panel/button_panel.h"
#include "varlo/zavi/screen/zavi.h"

// Measures how busy the game keeps the computer: which share of a core the whole program takes at the display's
// pace, with the threads that draw.

using namespace varlo;

namespace {

/// Shows frames at the display's pace, and adds up the processor time that they take.
class Meter {
 public:
  void frame() {
    using namespace std::chrono;
    double began = programTime();
    auto next = steady_clock::now() + microseconds(1'000'000 / 60);
    ++static_cast<TurnClock&>(*DeviceClock::ME).frames;
    App::ME->turn();
    glFlush();  // showing a frame draws it, but not without a display
    std::this_thread::sleep_until(next);
    spent_ += programTime() - began;
    ++frames_;
  }
  bool done() const { return frames_ >= 60 * 5; }
  double share() const { return spent_ / 1000 * 60 / frames_; }

 private:
  double spent_ = 0;
  int frames_ = 0;
};

/// The share of a screen on which nobody does anything.
double atRest() {
  for (int frame = 0; frame < 60 * 10; ++frame) Visit::turn();  // shows whatever greets the player
  navigator()->releaseAll();
  Meter meter;
  while (!meter.done()) meter.frame();
  return meter.share();
}

/// `most` is the largest good share while nothing happens. A round may take twice as much.
void play(const platform::Screen& screen, double most) {
  using zavi::ButtonPanel, zavi::RoundMotion, zavi::Zavi;
  Home home;
  DeviceClock::ME.use<TurnClock>();
  Random::ME->seed(1);
  {
    Visit visit(home, screen);
    double lobby = atRest();
    Visit::goTo(Screens::ME->ZAVI);
    double room = atRest();
    hud()->addMoney(&StatsAction::ROLLBACK, {10'000, 100'000});
    Meter round, offer, between;
    for (int frame = 0; !round.done() || !offer.done(); ++frame) {
      if (frame > 60 * 120) throw Error("the rounds stand still");
      auto state = RoundMotion::ME->state();
      bool offers = state == RoundMotion::State::OFFERING;
      if (frame % 60 == 0 && Zavi::ME->phase() == Zavi::Phase::BOARD_CARD) {
        App::ME->key(13, true);  // takes what the dice have brought
        App::ME->key(13, false);
      }
      if (frame % 60 == 0 && !offers) Visit::press(*ButtonPanel::ME->playButton);
      if (frame % 60 == 0 && offers && offer.done()) Visit::press(*ButtonPanel::ME->endButton);
      (offers ? offer : state == RoundMotion::State::IDLE ? between : round).frame();
    }
    std::printf(
        "cores at %dx%d: lobby %.2f still room %.2f (at most %.2f) round %.2f extra ball on offer %.2f (at "
        "most %.2f)\n",
        screen.width, screen.height, lobby, room, most, round.share(), offer.share(), 2 * most);
  }
  DeviceClock::ME.use<DeviceClock>();
}

Figure cores("cores", [] {
  play({}, 0.15);
  play({1536, 2048, 264}, 0.3);
});

}  // namespace
