#include <cstdio>
#include <cstdlib>
#include <fstream>

#include "benchmarks/figure.h"
#include "benchmarks/visit.h"
#include "domain/context/hud_services.h"
#include "domain/player/player_info.h"
#include "domain/store/products.h"
#include "host/features/chats.h"
#include "platform/app/window.h"
#include "platform/billing/store_stand_in.h"
#include "platform/core/random.h"
#include "platform/device/dialogs.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/features/rewards/daily_bonus.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/store/process_payment_controller.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/zavi/kart/choose_kart.h"
#include "varlo/zavi/kart/go_button.h"
#include "varlo/zavi/kart/kart_roulet.h"
#include "varlo/zavi/play/round_motion.h"
#include "varlo/zavi/screen/panel/button_panel.h"
#include "varlo/zavi/screen/zavi.h"

// Goes through the whole app as a player does, and finds the moment at which the picture stands still for the
// longest time. `PLACES=1 ./bench turns` also prints the two longest turns of each place, and the longest
// wait.

using namespace varlo;

namespace {

/// Measures how long each turn of the main loop takes, from its beginning until its picture is drawn.
///
/// Other programs on the computer do not count. So the time is left out in which this thread, or one of those
/// that draw in place of a graphics card, was ready to run and got no core. The threads that draw also wait
/// for each other, so on a busy computer this is not all. But no turn lasts longer than all threads together
/// have worked, unless it waits for the disk or for a lock. So the longest turn without this limit is
/// printed, too: when it stays the same from run to run, that turn waits for something.
class Stopwatch {
 public:
  Stopwatch() : began_(read()) {
    Visit::timed = [this](void (*turn)()) { time(turn); };
  }
  ~Stopwatch() {
    Visit::timed = [](void (*turn)()) { turn(); };
  }

  /// What follows happens in this place.
  void enter(std::string_view place) { places_.push_back({place}); }

  /// `most` is the longest good turn, in milliseconds.
  void print(const platform::Screen& screen, int most) const {
    const auto& worst = *std::ranges::max_element(places_, {}, &Place::longest);
    const auto& slowest = *std::ranges::max_element(places_, {}, &Place::withWaits);
    std::printf("turns %dx%d worst %.0f ms %s (at most %d), with waits %.0f ms %s; ", screen.width,
                screen.height, worst.longest, worst.name.data(), most, slowest.withWaits,
                slowest.name.data());
    std::printf("first picture after %.0f ms (at most 100)\n", firstPicture_);
    if (!std::getenv("PLACES")) return;
    for (const auto& [name, longest, second, withWaits] : places_) {
      std::printf("  %4.0f ms, then %4.0f ms, with waits %4.0f ms %s\n", longest, second, withWaits,
                  name.data());
    }
  }

 private:
  struct Place {
    std::string_view name;
    double longest = 0, second = 0;  ///< milliseconds
    double withWaits = 0;            ///< the longest without the limit of what the threads have worked
  };
  /// All in milliseconds.
  struct Reading {
    double now = 0;
    double own = 0;  ///< how long this thread has worked
    double all = 0;  ///< how long all threads together have worked
    /// how long each thread has waited for a core: first this one, then those that draw
    std::vector<double> queued;
  };

  Reading read() const {
    Reading reading;
    for (const auto& thread : threads_) {
      double ran = 0, queued = 0;
      std::ifstream(thread / "schedstat") >> ran >> queued;
      reading.queued.push_back(queued * 1e-6);
    }
    reading.own = coreTime();
    reading.all = programTime();
    reading.now =
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch())
            .count();
    return reading;
  }
  /// A time in milliseconds, as it would be on a computer with nothing else to do.
  struct Length {
    double busy;  ///< at most what all threads have worked
    double withWaits;
  };
  Length since(const Reading& before) const {
    auto now = read();
    double drawing = 0;
    for (std::size_t i = 1; i < before.queued.size(); ++i) {
      drawing = std::max(drawing, now.queued[i] - before.queued[i]);
    }
    double alone = now.now - before.now - (now.queued[0] - before.queued[0]) - drawing;
    double own = now.own - before.own;
    return {std::max(own, std::min(alone, now.all - before.all)), std::max(own, alone)};
  }

  void time(void (*turn)()) {
    if (!window_) prepare();
    auto before = read();
    turn();
    if (firstPicture_ == 0) {
      if (drew_) firstPicture_ = since(began_).busy;
      return;
    }
    auto length = since(before);
    auto& [name, longest, second, withWaits] = places_.back();
    second = std::max(second, std::min(longest, length.busy));
    longest = std::max(longest, length.busy);
    withWaits = std::max(withWaits, length.withWaits);
  }

  /// Finds the threads that draw, which have come with the window, and learns when the window shows something.
  void prepare() {
    window_ = static_cast<Window*>(Surface::ME.get());
    window_->drawAbove = {&watcher_, [this, drawAbove = window_->drawAbove] {
                            drawAbove();
                            drew_ = drew_ || window_->drawCalls() > 0;
                          }};
    for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task")) {
      std::string name;
      std::ifstream(thread.path() / "comm") >> name;
      if (name.starts_with("llvmpipe")) threads_.push_back(thread.path());
    }
  }

  std::vector<std::filesystem::path> threads_{"/proc/thread-self"};
  Reading began_;
  std::vector<Place> places_;
  Object watcher_;
  Window* window_ = nullptr;
  bool drew_ = false;
  double firstPicture_ = 0;
};

void pass(double seconds) {
  for (int frame = 0; frame < seconds * 60; ++frame) Visit::turn();
}

/// Gives the player friends with portraits. Each of them has written something.
void befriend(host::LocalHost& local) {
  constexpr int FRIENDS = 200, PORTRAITS = 10;
  auto held = local.server.hold();
  auto& backend = local.backend;
  auto& chats = backend.the<host::Chats>();
  backend.database.together([&] {
    for (int i = 0; i < FRIENDS; ++i) {
      int other = backend.players.create();
      backend.database.run("INSERT INTO accounts(player, name, lastName, picture) VALUES(?, ?, '', ?)",
                           {other, "Bea " + std::to_string(i * 37 % FRIENDS), 1 + i % PORTRAITS});
      int chat = chats.openGroup("", 0, {other, PlayerInfo::ME->pid()});
      chats.write(chat, other, "Good luck!");
    }
  });
}

/// Plays until a round has offered extra balls, and buys them.
void playWithExtras() {
  using zavi::ButtonPanel, zavi::ChooseKart, zavi::KartRoulet, zavi::RoundMotion, zavi::Zavi;
  bool offered = false;
  for (int frame = 0; !offered || RoundMotion::ME->state() != RoundMotion::State::IDLE; ++frame) {
    if (frame > 60 * 600) throw Error("the rounds stand still");
    offered = offered || RoundMotion::ME->state() == RoundMotion::State::OFFERING;
    if (frame % 60 == 0 && Zavi::ME->phase() == Zavi::Phase::BOARD_CARD) {
      App::ME->key(13, true);  // takes what the dice have brought
      App::ME->key(13, false);
    } else if (frame % 60 == 0 && Zavi::ME->phase() == Zavi::Phase::KART_RACE && ChooseKart::ME) {
      auto& car = *ChooseKart::ME->offers[0].button;
      Visit::press(car.enabled() ? static_cast<DisplayObject&>(car) : *KartRoulet::ME->btGo);
    } else if (frame % 60 == 0) {
      Visit::press(*ButtonPanel::ME->playButton);
    }
    // a new level may have opened a screen over the room
    if (frame % 1200 == 1199) Visit::act([] { navigator()->releaseAll(); });
    Visit::turn();
  }
}

/// Buys a pack in the practice store, and sees the money fly to the counters.
void buy(Stopwatch& watch) {
  Visit::act([] {
    auto pack = Products::ME->getById("varlo.combo.21");
    ProcessPaymentController::ME->BUY_CREDITS_CLICK_EVENT.dispatch(pack, "", {});
  });
  Visit::await([] { return Dialogs::ME->current(); });
  pass(1);
  watch.enter("flying coins");
  Visit::act([] { Dialogs::ME->choose(0); });
  Visit::await([] { return Screens::ME->PURCHASE_SETTLED.showing(); });
  Visit::await([] { return !Screens::ME->PURCHASE_SETTLED.showing(); });
  pass(1);
}

void open(NonPrimaryScreen& screen, const Value::List& carry = {}) {
  Visit::act([&] { screen.trigger(nullptr, carry); });
  Visit::await([&, frame = 0]() mutable {
    // The game doesn't open it while another screen is loading, such as that of a new level. So press again.
    if (++frame % 300 == 0) {
      Visit::act([&] {
        navigator()->releaseAll();
        screen.trigger(nullptr, carry);
      });
    }
    return screen.showing();
  });
  pass(4);
}

void lookAround(const platform::Screen& screen, int most) {
  Home home;
  DeviceClock::ME.use<TurnClock>();
  Billing::ME.use<StoreStandIn>();
  Random::ME->seed(1);
  befriend(Visit(home, screen).host());
  {
    Stopwatch watch;
    watch.enter("start");
    Visit visit(home, screen);
    auto& screens = *Screens::ME;
    watch.enter("lobby");
    pass(20);  // until the friends' portraits have come
    Visit::act([] { navigator()->releaseAll(); });
    watch.enter("room");
    Visit::goTo(screens.ZAVI);
    pass(2);
    hud()->addMoney(&StatsAction::ROLLBACK, {10'000, 100'000});
    watch.enter("round");
    playWithExtras();
    watch.enter("store");
    open(screens.SHOP, {"FEATURE"});
    watch.enter("payment");
    buy(watch);
    watch.enter("roulette");
    auto spin = make<DealSpinAvailable>();
    spin->available = true;
    DealSpinController::ME->execute(spin);
    open(screens.DEAL_SPIN);
    Visit::press("spin");
    pass(15);
    const struct {
      const char* name;
      SecondaryScreen& screen;
      Value::List carry;
    } PAGES[] = {{"VIP", screens.VIP_STARS, {}},
                 {"missions", screens.LIVE, {}},
                 {"marathon", screens.MARATHON, {MarathonController::ME->hasInvites()}},
                 {"profile", screens.PROFL, {}}};
    for (const auto& [name, page, carry] : PAGES) {
      watch.enter(name);
      Visit::act([] { navigator()->releaseAll(); });
      open(page, carry);
    }
    watch.enter("chat");
    Visit::act([] { navigator()->releaseAll(); });
    Visit::await([] { return ZuvController::ME->available(); });
    Visit::act([] { Zuv::ME->turnZuv(true); });
    pass(4);
    Visit::act([] { Zuv::ME->turnZuv(false); });
    pass(1);
    watch.enter("daily bonus");
    Visit::act([] { DailyBonusManager::ME->request(); });
    Visit::await([&] { return screens.DAILY_BONUS.showing(); });
    pass(2);
    Visit::press("collect");
    pass(6);
    watch.enter("back");
    Visit::act([] { navigator()->releaseAll(); });
    Visit::goTo(screens.LOBBY);
    pass(4);
    watch.print(screen, most);
  }
  Billing::ME.use<Billing>();
  DeviceClock::ME.use<DeviceClock>();
}

Figure turns("turns", [] {
  lookAround({}, 33);
  lookAround({1536, 2048, 264}, 50);
});

}  // namespace
