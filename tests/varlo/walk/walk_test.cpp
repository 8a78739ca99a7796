#include "domain/flags/flags.h"
#include "domain/store/products.h"
#include "host/features/late_prizes.h"
#include "mob/loaders/loader_manager.h"
#include "qorbin/text/text_utils.h"
#include "varlo/app.h"
#include "varlo/audience.h"
#include "varlo/chat/chatter.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/games/inventories.h"
#include "varlo/hud/bar/money.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/hud/login/login_screen.h"
#include "varlo/hud/login/login_screen_controller.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/hud/store/screen/purchase_screen.h"
#include "varlo/person.h"
#include "varlo/restless.h"

namespace varlo {
namespace {

using Tally = std::map<std::string, int>;

/// Adds up everything that the player earns and spends. The test compares the sum with the balance.
struct Accountant : MainStats {
  static inline SingletonAs<Accountant, MainStats> ME;

  void add(const StatsMoney& money, const StatsAction* action, int multiply, bool immediately,
           bool processXp) override {
    auto booked = money.clone().multiply(multiply);
    const auto* cause = action ? action : money.action;
    all.add(booked);
    if (cause == &StatsAction::PURCHASE) ++purchases;
    if (cause && std::ranges::count(LATE, cause->id)) latePrizes.add(booked);
    MainStats::add(money, action, multiply, immediately, processXp);
  }

  static constexpr int LATE[] = {shared::TOURNEY_PAYOUT, shared::PAYMENT_PROMO, shared::LATE_PRIZE,
                                 shared::GIFT};
  StatsMoney all, latePrizes;
  int purchases = 0;
};

/// A player who presses, drags and types anything anywhere in the app with many rooms, and puts the phone
/// away for hours. From time to time the connection is bad. After each series of random actions, presses
/// alone must lead back to the lobby or the room. The same seed gives the same walk in every run.
///
/// The suite plays a short walk. `./test --walk SEED STEPS` plays a long one, and lists the visited screens.
/// `RESTLESS_LOG` names a file for the game's whole log.
class RestlessInTheApp : public zavi::Restless<AppTest> {
 protected:
  /// Starts the app twice. The first start loads the content, which takes a different time in every run. So
  /// the random actions only begin after the second start, and are the same in every run.
  void SetUp() override {
    std::int64_t morning = clock().wall;
    reachDoor();
    hostMillis = clock().wall = morning;
    restart();
    takeProfile();
    watch_.emplace();
    watch_->heard.listen({game.get(), [this](const std::string& line) { eyes->hear(line); }});
    bea.invite(player());
    opening_ = StatsMoney(cash(), coins()).add(Accountant::ME->all.clone().multiply(-1));
    Billing::ME->purchaseSucceeded.listen({game.get(), [this](const BillingEvent& sale) {
                                             sales_ += Products::ME->getByStoreId(sale.itemId)->category !=
                                                       Product::GIFT;
                                           }});
    heard_ = Accountant::ME->all;
    onHost([this](host::Backend& backend) {
      // Adds up everything that the host books for the player, to compare it with what the app has booked.
      backend.onBooked([this, me = player()](int who, const host::PlayerChange& change) {
        if (who == me) heard_.add(StatsMoney(change.cash, change.coins));
      });
      backend.database.table("granted(player INTEGER, cash INTEGER, coins INTEGER)");
      backend.database.run(
          "CREATE TRIGGER granting AFTER INSERT ON latePrizes BEGIN INSERT INTO granted VALUES(new.player, "
          "new.cash, "
          "new.coins); END");
    });
  }
  void start() override {
    MainStats::ME.use<Accountant>();
    Restless::start();
  }
  ~RestlessInTheApp() override {
    stop();
    MainStats::ME.use<MainStats>();
  }
  void TearDown() override {
    watch_.reset();
    if (setting("RESTLESS_STEPS", 0) == 0) return;
    for (const auto& [what, times] : seen) std::cout << times << "\t" << what << "\n";
    std::cout << "he ends with " << cash() << " cash and " << coins() << " coins\n";
  }

  // --- pictures: loading them takes most of a walk's time

  /// Keeps the pictures of many screens in memory, or frees them again if `keep` is false.
  void keepPictures(bool keep) {
    if (std::exchange(keeps_, keep) == keep) return;
    for (const char* key :
         {"Lobby", "LoaderLobby", "Zavi", "LoaderZavi", "Shop", "VipStore", "LimitedPromo", "DealSpin",
          "LuckSpin", "common_feature_live", "LevelUp", "Vip", "Profile", "Marathon", "DailyBonus"}) {
      bool done = !keep;
      if (keep) {
        LoaderManager::ME->holdAssets(key, {game.get(), [&done] { done = true; }});
      } else {
        LoaderManager::ME->releaseAssets(key);
      }
      await(key, [&] { return done; });
    }
  }

  // --- random actions

  void fidget() {
    int what = below(1000);
    if (Dialogs::ME->current()) return answerDialog();
    if (inRoom() && !covered() && below(2)) return playOn();
    if (what < 680) return handleAnyButton();
    if (what < 800) return handle(anywhere());
    if (what < 840) return hands.strike(anyKey());
    if (what < 860) return strikeTwice(anyKey());
    if (what < 880) return hands.hold(anyKey());
    if (what < 900) return leaveByBackKey();
    if (what < 980) return write();
    if (what < 987) return sleep(below(2) ? 0.5 : 400);
    if (what < 990) return sleep(3600 * (1 + below(30)));
    if (what < 996) return void(bea.post(bea.chatWith(player()), "Are you there?"));
    if (what < 998 && locked().empty()) {
      hands.pass(0.1);  // or his eyes would take it for what the last press has paid, or the next one
      own(0, 0);
      return hands.pass(0.1);
    }
  }

  /// Presses the back key. Checks that the key does not leave the lobby or the room while something covers
  /// them.
  void leaveByBackKey() {
    bool stays = covered() && !navigator()->triggeringGame();
    hands.strike(Hands::keyNamed("Escape"));
    if (stays) {
      EXPECT_FALSE(navigator()->triggeringGame()) << situation();
    }
  }

  /// Lets time pass. Then adds the open screens to the counts in `seen`.
  void look(double seconds) {
    hands.pass(seconds);
    if (auto* room = zavi::ZaviEngine::ME.get(); room && room != counted_.get()) {
      counted_ = room;
      playsAt_.reset();
      room->SPENT.listen({game.get(), [this] {
                            EXPECT_FALSE(covered()) << "he pays for what he does not see\n" << situation();
                            if (engine().round->extrasDrawn() > 0) return;
                            ++seen["rounds"];
                            zavi::Audience::ME->beginRound();
                          }});
    }
    for (auto* screen : std::initializer_list<domain::Screen*>{
             navigator()->primary(), navigator()->secondary(), navigator()->popup()}) {
      if (screen) ++seen[screen->id];
    }
    if (inRoom() && !covered()) {
      const auto& play = *panel().playButton;
      if (!playsAt_) playsAt_ = {play.x(), play.y()};
      if (play.scale() == 1) {
        EXPECT_EQ(std::pair(play.x(), play.y()), *playsAt_) << "the button walks away\n" << situation();
      }
      // money of a level or a purchase may still be on its way to the counter
      EXPECT_TRUE(runUntil(moneyAddsUp, 4))
          << panel().payout->amount() << " of " << locked().coins << " coins\n"
          << situation();
    }
    EXPECT_TRUE(zavi::Audience::ME->knowsWhatHasLanded()) << situation();
    if (inChat()) ++seen["chat"];
    if (inMenu()) ++seen["menu"];
    if (LoginScreenController::ME->screen()) ++seen["login"];
  }

  // --- the connection

  void spoilLine() {
    constexpr host::Fault FAULTS[] = {host::Fault::CUT, host::Fault::REJECTED, host::Fault::TWICE};
    badLine_ = true;
    if (below(4) == 0) return void(SteadyLine::ME->longest = 8);
    auto fault = FAULTS[below(std::size(FAULTS))];
    local.server.faults.some(fault, 0.25, below(1000));
  }
  /// Repairs the connection, and waits until everything has been delivered.
  void mendLine() {
    local.server.faults.none();
    SteadyLine::ME->longest = SteadyLine::PROMPT;
    if (badLine_) runUntil([] { return !Http::ME->busy() && MainStats::ME->underway().size() <= 1; }, 60);
  }
  /// Waits until the host has the points that the game has reported to tournaments. Those of a tournament that has
  /// seen a bad line may be lost.
  void compareScores() {
    auto known = [this] {
      auto rows = onHost([](host::Backend& backend) {
        return backend.database.run("SELECT tourney, points FROM tourneyEntries WHERE player = ?",
                                    {player()});
      });
      return std::ranges::all_of(rows, [this](const auto& row) {
        int tourney = row.integer(0);
        if (badLine_) spoilt_.insert(tourney);
        return spoilt_.contains(tourney) || zavi::Audience::ME->sentFor[tourney] == row.integer(1);
      });
    };
    EXPECT_TRUE(runUntil(known, 5)) << situation();
  }
  /// Fails the test for each reported error that `EXCUSES` does not list. An excuse has a part of the error's
  /// text, and a part of the last line in the log before the error.
  void judgeReports() {
    struct Excuse {
      const char* report;
      const char* after;
      bool needsBadLine;
    };
    constexpr Excuse EXCUSES[] = {
        // these errors are expected when the validation of a purchase fails or gets no answer
        {"clazz:[class GooglePayment]", "GooglePayment[", true},
        {"FAILED::", "MobPaymentCommand:2", true},
        // this error is expected when the player buys a pack again while the store still waits to hear that
        // the first one has arrived
        {"iabPurchaseFailed", "Item Already Owned", true},
        // this error is expected when the player buys a gift while the purchase of another one is still being
        // validated; the player is told to try later
        {"PAYMENT ALREADY INITIATED", "STORE_UNAVAILABLE", false},
        // this error is expected when a daily mission's prize is collected after midnight; the host then pays
        // it as a late prize
        {"DailyMissionController expired", "DailyMission[", false},
        // this error is expected when the player has paid for the product of a lucky spin, but it is no
        // longer for sale
        {"LuckySpinController not loaded", "LuckySpin[", false},
    };
    for (const auto& [text, log] : std::exchange(watch_->reports, {})) {
      auto excuse = std::ranges::find_if(EXCUSES, [&](const Excuse& one) {
        return text.find(one.report) != text.npos && !text.starts_with("fatal") &&
               log.find(one.after, log.rfind('\n')) != log.npos && (badLine_ || !one.needsBadLine);
      });
      if (excuse != std::end(EXCUSES)) {
        ++seen["excused: " + std::string(excuse->report)];
      } else if (++seen["reported: " + text.substr(0, 60)] == 1) {
        ADD_FAILURE() << text << (badLine_ ? " (on a bad line)\n" : "\n") << log;
      }
    }
    badLine_ = false;
  }

  // --- calming down

  static bool inChat() { return Zuv::ME && Zuv::ME->isZuvVisible(); }
  static bool inMenu() { return Settings::ME && Settings::ME->isOpen(); }
  static bool covered() {
    return Dialogs::ME->current() || navigator()->popup() || navigator()->secondary() || inChat() ||
           inMenu() || LoginScreenController::ME->screen();
  }
  static bool atHome() { return !covered() && (inLobby() || inRoom()); }

  /// Closes whatever covers the lobby or the room, and then calls `move`, until `arrived` returns true.
  template <class Arrived, class Move>
  bool getsThere(Arrived arrived, Move move) {
    letGo();
    for (int left = 400; left > 0 && !arrived(); --left) {
      if (Dialogs::ME->current()) {
        answerDialog();
      } else if (atHome()) {
        move();
      } else if (below(3) > 0) {
        leaveByBackKey();
      } else {
        handleAnyButton();
      }
      runUntil(arrived, 0.6);
      look(0);
    }
    if (!arrived()) keepPicture();
    return arrived();
  }
  bool findsHisWay() {
    return getsThere(atHome, [] {});
  }
  bool findsTheLobby() {
    return getsThere([] { return atHome() && inLobby(); },
                     [this] {
                       if (navigator()->gameExitLock()) {
                         playOn();
                       } else {
                         leaveByBackKey();
                       }
                     });
  }
  bool playsARound() {
    if (coins() < 1000) own(cash(), 5000);
    return getsThere([this, before = seen["rounds"]] { return seen["rounds"] > before; },
                     [this] {
                       if (inRoom()) {
                         playOn();
                       } else {
                         goToTheRoom();
                       }
                     });
  }
  void goToTheRoom() {
    auto& tile = *findPicture("lettering_zavi_sk");
    if (middleOf(tile).y > 100) {
      hands.click(middleOf(tile));
    } else {
      hands.drag({384, 200}, {384, 1000}, 0.3, 0.2);
    }
  }
  std::string situation() { return navigator()->dump() + "\n" + texts() + "\n" + endOfLog(); }

  /// Waits in the lobby until nothing opens any more. Then the app, the host and the counters must have the
  /// same balance.
  void audit() {
    for (int quiet = 0, left = 200; quiet < 4 && left > 0; --left) {
      ASSERT_TRUE(findsTheLobby()) << situation();
      pass(20);
      quiet = atHome() && inLobby() ? quiet + 1 : 0;
    }
    judgeReports();
    auto amount = [](const auto& money) {
      return std::pair<std::int64_t, std::int64_t>(money.cash, money.coins);
    };
    auto& own = *Accountant::ME;
    auto balance = amount(StatsMoney(cash(), coins()));
    EXPECT_EQ(amount(settledBooks()), balance);
    EXPECT_EQ(amount(opening_.clone().add(own.all)), balance) << "the sum of all that was booked";
    EXPECT_EQ(amount(onHost([this](host::Backend&) { return heard_; })), amount(own.all))
        << "the host has heard of it";
    EXPECT_EQ(amount(locked()), amount(StatsMoney()));
    EXPECT_EQ(find<Money>()->coinDisplay(), TextUtils::formatNumber(coins()));
    EXPECT_EQ(find<Money>()->cashDisplay(), TextUtils::formatNumber(cash()));
    EXPECT_EQ(own.purchases, sales_) << "each purchase is booked once";
    EXPECT_EQ(StoreStandIn::ME->owned().size(), 0u);
    // The sum of the late prizes that the player has received: all that the host has granted, without those
    // that still wait there.
    auto granted = onHost([](host::Backend& backend) {
      auto paid = [&](const std::string& kind) {
        auto sum = [&](const char* table) {
          return backend.database.number("SELECT sum(" + kind + ") FROM " + table + " WHERE player = ?",
                                         {player()});
        };
        return sum("granted") - sum("latePrizes");
      };
      return StatsMoney(paid("cash"), paid("coins"));
    });
    EXPECT_EQ(amount(own.latePrizes), amount(granted)) << "each late prize is paid once";
    seen["purchases"] = sales_;
    seen["coins of late prizes"] = granted.coins;
    ++seen["audits"];
  }

  Chatter bea{local, "Bea", 4};
  Tally seen;

 private:
  bool badLine_ = false;
  std::set<int> spoilt_;  ///< ids of tournaments whose points may have been lost on a bad line
  bool keeps_ = false;
  std::optional<ErrorWatch> watch_;
  StatsMoney opening_;
  StatsMoney heard_;  ///< the sum of all bookings that have reached the host
  int sales_ = 0;
  Tally pressed_;
  Weak<zavi::ZaviEngine> counted_;
  std::optional<std::pair<double, double>> playsAt_;  ///< where the big button is in that room
};

TEST_F(RestlessInTheApp, AlwaysHasAWayOnAndLosesNoCoin) {
  constexpr int BETWEEN_AUDITS = 5000, WITH_LOADING = 100;  // steps
  const int steps = setting("RESTLESS_STEPS", 700);
  for (int step = 0, audited = 0; step < steps;) {
    SCOPED_TRACE("after step " + std::to_string(step));
    keepPictures(step - audited >= WITH_LOADING);
    if (below(4) == 0) spoilLine();
    for (int fit = 1 + below(120); fit > 0; --fit, ++step) {
      fidget();
      look(below(4) == 0 ? below(90) / 60.0 : below(12) / 60.0);
      if (step % 20 == 0) comparePictures();
      ASSERT_GE(std::min(cash(), coins()), 0);
      ASSERT_TRUE(App::ME->awake()) << "he has ended the game by accident\n" << endOfLog();
    }
    mendLine();
    int wish = below(10);
    ASSERT_TRUE(wish < 3 ? findsTheLobby() : wish < 6 ? playsARound() : findsHisWay()) << situation();
    compareScores();
    judgeReports();
    if (step >= std::min(steps, audited + BETWEEN_AUDITS)) {
      audit();
      audited = step;
      if (step < steps) std::cout << step << " steps" << std::endl;
    }
    if (HasFatalFailure()) return;
  }
}

/// He presses everything twice, and so finds what the second press falls on. It is enough to lead him to the
/// question; his eyes tell when he answers it.
class HastyTest : public zavi::Restless<AppTest> {
 protected:
  /// The button of the login that leads on.
  static PlateButton& next() {
    return *findAll<PlateButton>([](auto& button) { return button.isEnabled(); }).at(0);
  }
  /// Any point of a button, because only a part of it may lie over what comes next.
  Point partOf(DisplayObject& button) {
    Rectangle box = button.bounds(Layer::current()->stage());
    return {box.x + box.width * (10 + below(80)) / 100, box.y + box.height * (10 + below(80)) / 100};
  }
};

TEST_F(HastyTest, BuysNoPackInTheStoreByADoubleClick) {
  reachLobby();
  for (int left = 24; left > 0; --left) {
    closeScreens();
    screens().SHOP.trigger();
    ASSERT_TRUE(opens(screens().SHOP));
    auto tabs = findAll<PurchaseMenuButton>();
    hands.click(middleOf(*tabs[below(static_cast<int>(tabs.size()))]));
    pass(0.8);
    // the packs that lie where a dialog has its answers
    clickTwice({double(150 + below(470)), double(540 + below(110))});
    pass(1);
    if (Dialogs::ME->current()) Dialogs::ME->back();
  }
}

TEST_F(HastyTest, GivesUpNoAccountByADoubleClick) {
  takeProfile();
  Person bea(local, "Bea", 4);
  const char* address = "bea@x.org";
  bea.attach(address, [this] { return sentCode(); });

  auto& login = *LoginScreenController::ME;
  for (int left = 4; left > 0; --left) {  // nobody gets more codes in a row
    login.show(LoginScreenController::ORIGIN_SETTINGS);
    login.state(LoginScreenStates::EMAIL_SMS);
    pass(0.5);
    hands.click(middleOf(*login.screen()->centerBoxInput->inputEmail));
    hands.type(address);
    hands.click(middleOf(next()));
    await("the code", [&] { return login.shows(LoginScreenStates::CODE); });
    pass(0.5);
    hands.click(middleOf(*login.screen()->centerBoxCode->inputCode));
    hands.type(sentCode());
    pass(0.1);
    if (left == 1) {
      strikeTwice(Hands::keyNamed("Return"));
    } else {
      clickTwice(partOf(next()));
    }
    pass(2);
    ASSERT_TRUE(login.screen()) << "he has answered";
    login.hide();
  }
}

using ABadLine = AppTest;

TEST_F(ABadLine, LosesNoMoneyThatWasOnItsWayWhenTheNetworkWentDown) {
  reachLobby();
  local.server.faults.some(host::Fault::REJECTED, 1);
  own(cash() + 5, coins() + 70);
  await("the end of the network", [] { return !VarloContext::ME->network(); });
  pass(10);
  local.server.faults.none();
  await("the network", [] { return VarloContext::ME->network(); });
  EXPECT_TRUE(closes(MorveskScreens::ME->NETWORK_CONNECT, 2));
  EXPECT_EQ(settledBooks().coins, coins());
}

TEST_F(ABadLine, TakesNoRoundBackFromWhoStartsTheGameAnew) {
  enterRoom();
  settle();
  int before = coins();
  local.server.faults.some(host::Fault::REJECTED, 1);
  play();
  ASSERT_TRUE(finishRound());
  int after = coins();
  ASSERT_NE(after, before);
  close();
  local.server.faults.none();
  restart();
  comeIn();
  EXPECT_EQ(coins(), after);
  EXPECT_EQ(settledBooks().coins, after);
}

TEST_F(ABadLine, StopsNobodyWhoTriesAgainAfterALostAnswer) {
  const auto& notice = MorveskScreens::ME->NETWORK_CONNECT;
  auto& faults = local.server.faults;
  enterRoom();
  faults.delay(600'000);
  faults.some(host::Fault::LATE, 1);
  own(cash(), coins() + 70);
  pass(0.2);
  faults.none();
  pass(3);
  pressPlay();
  await("the notice", [&] { return notice.showing(); });
  pass(3.1);
  tapText(Dictio::get("tryAgain"));
  EXPECT_TRUE(closes(notice, 2));
  faults.release();
  EXPECT_EQ(settledBooks().coins, coins());
}

TEST_F(ABadLine, LetsOnWhoKeepsTryingAgainWhereAnAnswerTakesFourteenSeconds) {
  const auto& notice = MorveskScreens::ME->NETWORK_CONNECT;
  std::atomic<int> sent = 0;
  enterRoom();
  settle();
  onHost([&](host::Backend& backend) {
    backend.server.gateway.watch(
        [&](const host::Request& request, host::Reply&) { sent += request.message->alias() == "su"; });
  });
  local.server.faults.delay(600'000);
  local.server.faults.only("/amf");
  local.server.faults.some(host::Fault::LATE, 1);
  own(cash(), coins() + 70);
  pass(3);
  pressPlay();
  await("the notice", [&] { return notice.showing(); });
  for (int presses = 4; presses > 0 && notice.showing(); --presses) {
    clock().pass(13);
    const int before = sent;
    tapText(Dictio::get("tryAgain"));
    pass(1);
    if (sent == before) local.server.faults.release();  // the answer to what was sent 14 seconds ago
    pass(0.2);
  }
  EXPECT_FALSE(notice.showing());
  onHost([](host::Backend& backend) { backend.server.gateway.watch({}); });
}

TEST_F(ABadLine, StopsNobodyWhoTriesAgainWhenWhatWasRepeatedHasNoAnswerEither) {
  const auto& notice = MorveskScreens::ME->NETWORK_CONNECT;
  enterRoom();
  settle();
  local.server.faults.delay(600'000);
  local.server.faults.only("/amf");
  for (auto fault : {host::Fault::CUT, host::Fault::LATE}) local.server.faults.next(fault);
  IFlagsController::ME->increment(VarloIFlagsInventory::FREE_SPIN_BONUS_ZAVI);
  await("the notice", [&] { return notice.showing(); });
  pass(3.1);
  tapText(Dictio::get("tryAgain"));
  EXPECT_TRUE(closes(notice, 2));
}

}  // namespace
}  // namespace varlo
