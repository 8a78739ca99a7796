#include <cstdio>
#include <filesystem>

#include <GLES3/gl3.h>

#include "benchmarks/figure.h"
#include "benchmarks/turn_clock.h"
#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/money/main_stats.h"
#include "host/local_host.h"
#include "mob/loaders/loader_splash.h"
#include "platform/app/window.h"
#include "platform/core/random.h"
#include "platform/device/dialogs.h"
#include "platform/files/file.h"
#include "platform/net/http.h"
#include "platform/sound/speaker.h"
#include "platform/zip/archive_reader.h"
#include "varlo/singles/profile.h"
#include "varlo/singles/provider.h"
#include "varlo/singles/startup.h"
#include "varlo/zavi/kart/choose_kart.h"
#include "varlo/zavi/kart/go_button.h"
#include "varlo/zavi/kart/kart_roulet.h"
#include "varlo/zavi/play/round_motion.h"
#include "varlo/zavi/rules/chance.h"
#include "varlo/zavi/screen/cards/card_panel.h"
#include "varlo/zavi/screen/cards/card_slot.h"
#include "varlo/zavi/screen/panel/auto_play_panel.h"
#include "varlo/zavi/screen/panel/button_panel.h"
#include "varlo/zavi/screen/zavi.h"
#include "varlo/zavi/session/bonus_session.h"
#include "varlo/zavi/session/zavi_engine.h"

// Plays a hundred rounds of autoplay with extra balls, including the board and a race. Measures the time of a
// frame with and without the graphics driver, and the number of draw calls.

using namespace varlo;
using namespace varlo::zavi;

namespace {

constexpr int ROUNDS = 100;

/// Chooses the first throw of the dice, so that the pawn lands on the square that opens a car race. Otherwise
/// the benchmark might not measure a race.
struct RaceFirst : Chance {
  std::array<int, 2> dice() override { return ++rolls == 1 ? std::array{3, 4} : Chance::dice(); }
  double cancelRoll() override { return rolls == 1 ? 1 : Chance::cancelRoll(); }
  int rolls = 0;
};

class Sitting : public Object {
 public:
  void play(const SinglesMobStartup& game) {
    for (int left = 20'000; !game.opened() || !BonusSession::ME->active(); --left) {
      if (left == 0) return void(std::printf("room: it does not open\n"));
      Http::ME->wait(16);
      if (ArchiveReader::busy()) {
        App::ME->turn();
      } else {
        turn();
      }
    }
    hud()->addMoney(&StatsAction::ROLLBACK, {10'000, 100'000});
    turnOnAutoPlay();
    ZaviEngine::ME->SPENT.listen({this, [this] { rounds_ += ZaviEngine::ME->round->extrasDrawn() <= 0; }});
    drawAbove_ = std::exchange(window().drawAbove, {this, &Sitting::beforeTheDriver});
    for (int frame = 0; rounds_ <= ROUNDS; ++frame) {
      if (frame % 30 == 0) help();
      measure();
      if (frame > ROUNDS * 60 * 60) return void(std::printf("room: autoplay stands still\n"));
    }
    std::printf("room p50 %.2f ms p99 %.2f ms own %.2f ms calls %.0f%s\n", median(whole_),
                percentile(whole_, 0.99), percentile(own_, 0.99), median(calls_),
                raced_ ? "" : " (without a race)");
  }

 private:
  static Window& window() { return static_cast<Window&>(*Surface::ME); }
  static void turn() {
    ++static_cast<TurnClock&>(*DeviceClock::ME).frames;
    App::ME->turn();
  }

  static void touch(DisplayObject& object, int frames = 0) {
    Rectangle box = object.bounds(Layer::current()->stage());
    Point middle{box.x + box.width / 2, box.y + box.height / 2};
    App::ME->pointer(TouchPhase::BEGAN, middle);
    while (frames-- > 0) turn();
    App::ME->pointer(TouchPhase::ENDED, middle);
  }

  static void turnOnAutoPlay() {
    for (int frames = 60; frames > 0; --frames) turn();  // until the button of the new room takes a press
    touch(*ButtonPanel::ME->playButton, 70);
    turn();
    touch(*AutoPlayPanel::ME->getContainerButtons()->getChildAt(0));
  }

  /// Clicks in place of the player when autoplay waits for him, for example when he must choose a kart.
  void help() {
    // closes the dialog that asks whether the player likes the game
    if (Dialogs::ME->current()) return Dialogs::ME->back();
    if (CardPanelZavi::ME->enabledRadovBall()) {
      auto& slots = CardPanelZavi::ME->getCard(Random::ME->below(4)).slotList;
      touch(*slots[Random::ME->below(SQUARES)]);
    } else if (Zavi::ME->phase() == Zavi::Phase::BOARD_CARD) {
      App::ME->key(13, true);
      App::ME->key(13, false);
    } else if (Zavi::ME->phase() == Zavi::Phase::KART_RACE && ChooseKart::ME) {
      auto& car = *ChooseKart::ME->offers[0].button;
      raced_ = raced_ || KartRoulet::ME->btGo->enabled();
      if (car.enabled()) {
        touch(car);
      } else {
        touch(*KartRoulet::ME->btGo);
      }
    }
  }

  void measure() {
    Http::ME->wait(Http::ME->busy() ? 2 : 0);
    double whole = milliseconds([&] {
      began_ = coreTime();
      turn();
      glFinish();
    });
    whole_.push_back(whole - counting_);
  }

  /// Called when a frame is computed, before the graphics driver draws it. Counts the frame's draw calls.
  /// `measure` subtracts the time that the counting takes.
  void beforeTheDriver() {
    drawAbove_();
    counting_ = coreMilliseconds([&] { calls_.push_back(window().drawCalls()); });
    own_.push_back(coreTime() - began_);
  }

  Callback<> drawAbove_;
  int rounds_ = 0;
  bool raced_ = false;
  double began_ = 0;
  double counting_ = 0;
  std::vector<double> whole_, own_, calls_;
};

Figure room("room", [] {
  std::string folder = (std::filesystem::temp_directory_path() / "game-room-XXXXXX").string();
  if (!mkdtemp(folder.data())) return;
  DeviceClock::ME.use<TurnClock>();
  Speaker::ME.use<SilentSpeaker>();
  Chance::ME.use<RaceFirst>();
  Random::ME->seed(1);
  Folders::ME->storage = folder;
  if (App::open({.headless = true})) {
    host::LocalHost local({.players = "", .content = Folders::ME->install.parent_path() / "static"});
    SinglesMobStartup game(
        make<SinglesProfile>(make<ZaviSinglesProvider>(), SinglesHosts::at(local.address()), true));
    game.launch();
    Sitting().play(game);
    Http::ME.reset();
  }
  AnySingleton::resetAll();
  Chance::ME.use<Chance>();
  DeviceClock::ME.use<DeviceClock>();
  std::filesystem::remove_all(folder);
});

}  // namespace
