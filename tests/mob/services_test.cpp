/*
 * Checks the controllers that stand between the game and the phone, from network state and notices
 * to push tokens, ratings, leaderboards and the start itself. A test typically puts a fake service
 * into its `ME` holder or hands a fake engine to a controller, sends events, and compares the text
 * the fake has collected with the expected order of calls. Time is moved by hand with `pass`, the
 * clock or the juggler, so a delay can be tested just before and just after it ends. The `ME`
 * holders are shared, which is why several tests finish by putting the plain service back.
 */
#include "mob/services.h"

#include <gmock/gmock.h>

#include "domain/features/vibration_controller.h"
#include "domain/varlo_statics.h"
#include "host/server.h"
#include "mob/cache/cache.h"
#include "mob/classes.h"
#include "mob/context.h"
#include "mob/device/attribution.h"
#include "mob/device/core_mobile_services.h"
#include "mob/device/leaderboard_controller.h"
#include "mob/device/network_controller.h"
#include "mob/device/push_controller.h"
#include "mob/device/rate_controller.h"
#include "mob/platform_services.h"
#include "mob/program.h"
#include "platform/core/clock.h"
#include "platform/device/dialogs.h"
#include "platform/device/links.h"
#include "platform/device/phone_services.h"
#include "qorbin/properties.h"
#include "support/model.h"
#include "support/turning.h"
#include "view/animation/juggler.h"

using namespace mob;

namespace {

// Gives the tests a phone that claims to have an app store. A test that needs a phone without one
// must put the plain `Links` back itself, as the test of the phone's own prompt does.
class ServicesTest : public Model {
 protected:
  ServicesTest() {
    FBRemoteClassRegistry::registerAllClasses();
    MobRemoteClassRegistry::registerAllClasses();
    Links::ME.use<WithStore>();
  }
  // Undoes the constructor's change to the shared holder, so that the claim of a store ends with
  // the test.
  ~ServicesTest() override { Links::ME.use<Links>(); }

  struct WithStore : Links {
    bool hasStore() const override { return true; }
  };
  Object listener;
};

TEST_F(ServicesTest, TheNetworkIsOneAnswerForAll) {
  Antenna antenna;
  auto& network = *NetworkController::ME;
  std::string heard;
  Callback<bool> hear(&listener, [&](bool on) { heard += on ? "up " : "down "; });
  network.registerNetworkChangeListener(hear);
  EXPECT_FALSE(network.network());
  // The controller answers "no network" until its first check. That check is passed to `initiate`
  // as a callback, so the answer has changed when the call returns.
  CoreMobileServices::ME->initiate({&network, &NetworkController::check});
  EXPECT_TRUE(network.network());
  EXPECT_EQ(heard, "") << "the controllers are not built yet";

  // Until this flag is set, a check updates the answer but tells no listener. The next check then
  // reports "up" although the answer is still the same.
  MobServices::ME->controllersBuilt = true;
  network.check();
  antenna.turn(false);
  EXPECT_FALSE(network.network());
  antenna.turn(true);
  EXPECT_EQ(heard, "up down up ");
  // A listener that registers while the network is up hears so at once. The earlier listener is
  // not told again: the text grows by "late " without another "up ".
  Callback<bool> late(&listener, [&](bool on) { heard += on ? "late " : ""; });
  network.registerNetworkChangeListener(late);
  EXPECT_EQ(heard, "up down up late ");
  // Opening the semaphore repeats the current state to both listeners, in the order in which they
  // registered, though the network has not changed.
  MorveskContext::ME->WELCOME_SEMAPHORE.release();
  EXPECT_EQ(heard, "up down up late up late ");
  EXPECT_EQ(CoreMobileServices::ME->getNetworkType(), "wifi");
}

TEST_F(ServicesTest, ANoticeTakesThePlaceOfTheOneWithItsId) {
  struct Reminder : PhoneServices {
    bool notificationsAllowed() const override { return registered; }
    void registerForNotifications() override { registered = true; }
    void schedule(const LocalNotification& notice) override { waiting.push_back(notice); }
    // `schedule` only appends, so this is the one way a notice leaves the list. If the controller
    // did not cancel an id before scheduling it again, two notices with id 11 would remain.
    void cancelNotification(int id) override {
      std::erase_if(waiting, [id](const auto& notice) { return notice.id == id; });
    }
    bool registered = false;
    std::vector<LocalNotification> waiting;
  };
  PhoneServices::ME.use<Reminder>();
  const auto& waiting = static_cast<Reminder&>(*PhoneServices::ME).waiting;
  auto& core = *CoreMobileServices::ME;
  // The fake is not registered before `initiate`, so the notice is refused and the call returns
  // false.
  EXPECT_FALSE(core.dispatchLocalNotification(11, 60, "too early", "", "OK"));

  MobContext::ME->store = &Platform::Android;
  core.initiate({});
  // A month is 2,592,000 seconds, which fits an int. In milliseconds it is 2,592,000,000, more
  // than the 2,147,483,647 that 32 bits can hold. The long delay therefore shows that the
  // controller multiplies in a wider type, as `1000LL` does in the check below.
  constexpr int MONTH = 30 * 24 * 3600;
  auto before = DeviceClock::ME->now();
  for (int id : {11, 12, 11})
    EXPECT_TRUE(core.dispatchLocalNotification(id, MONTH, "Bonus", "It waits", "OK"));
  // The second 11 removes the first and goes to the end, so 12 now comes first. Of the last notice
  // only the time is compared.
  EXPECT_THAT(waiting, testing::ElementsAre(
                           testing::Field(&LocalNotification::id, 12),
                           testing::Field(&LocalNotification::time, testing::Ge(before + 1000LL * MONTH))));
  // This destroys the fake and with it the list that `waiting` refers to, so it has to come after
  // the last check.
  PhoneServices::ME.use<PhoneServices>();
}

TEST_F(ServicesTest, AsksTheServerWhetherItIsThere) {
  // Held by pointer so that the test can end the server halfway through.
  auto server = std::make_unique<host::Server>();
  // The address must be known before `initiate` below, which begins to ask the server.
  Utils::props().put("endpoint", server->address());
  MobServices::ME->controllersBuilt = true;
  auto& network = *NetworkController::ME;
  std::string heard;
  network.registerNetworkChangeListener({&listener, [&](bool on) { heard += on ? "up " : "down "; }});
  UptimeController::ME->initiate();
  EXPECT_TRUE(turnUntil([&] { return heard == "up "; })) << heard;
  server = nullptr;
  // While the server answers, it is asked again only after this interval. Without the jump of the
  // clock the loss would not be noticed here.
  clock().pass(UptimeController::INTERVAL_UP + 1);
  EXPECT_TRUE(turnUntil([&] { return heard == "up down "; })) << heard;
  EXPECT_FALSE(UptimeController::ME->available());
  EXPECT_FALSE(network.network());
  Http::ME.reset();
}

/// A push service that the test controls.
class Mast : public PushService {
 public:
  bool supported() const override { return true; }
  bool available() const override { return true; }
};

TEST_F(ServicesTest, PushTokensReachTheServerAndRewardThePlayer) {
  PushService::ME.use<Mast>();
  // Writes down each credit as the money followed by its key, so a reward given twice would appear
  // twice in the text.
  struct Hud : TestHud {
    void notifyCollectableCredit(const Ref<CollectableMoney>& money, const std::string& key) override {
      credits += money->money().text() + key + " ";
    }
    std::string credits;
  } hud;
  MorveskContext::ME->hudServices(&hud);
  auto record = std::make_shared<Stats>(StatsMoney(1, 1));
  record->flags();
  MainStats::ME->reset(record, {});

  auto& push = *PushController::ME;
  push.initiate(std::make_shared<NativePushEngine>());
  // The controller takes an engine once; a second one is an error even if it is of the same kind.
  EXPECT_THROW(push.initiate(std::make_shared<NativePushEngine>()), MorveskError);
  EXPECT_FALSE(push.tokenPendingPush());
  pass(15000);
  EXPECT_TRUE(push.tokenGrantAvailable());
  push.activatePushTokenGrant();
  // The phone gives the token with brackets and spaces. The server must get the bare 16 digits,
  // while the message's text form shows just the first ten.
  PushService::ME->registered("<0123 4567 89ab cdef>");
  // The message must be looked at before `take`, which returns the collected texts and leaves the
  // list empty for the next check.
  EXPECT_EQ(login().last<PushTokenNotification>()->getObject(0).toText(), "0123456789abcdef");
  EXPECT_EQ(login().take(), "PushTokenNotification[0123456789]");
  // The same token arrives again, as it may at each start of an app. It must not bring a second
  // reward.
  PushService::ME->registered("<0123 4567 89ab cdef>");
  EXPECT_EQ(hud.credits, "<a1035,100c>MOB_PUSH_ACTIVATED ") << "once";
  login().take();

  std::string links;
  PushNotificationEvents::ME->NOTIFY_PUSH_READ_EVENT.listen(
      {&listener, [&](const std::string& link) { links += link + " "; }});
  // Each payload stands beside the message it must cause. In the second, "extras" wins over
  // "data", so the flag is f2 and not f3. The third cannot be parsed, but the opening is still
  // reported, with null for both fields. Only the first has a deep link, hence the single "store "
  // at the end.
  const std::pair<const char*, const char*> payloads[] = {
      {R"({"data":{"flag":"f1","alert":"Hi","deeplink":"store"}})", "PushNotificationRead[0123456789,f1,Hi]"},
      {R"({"extras":{"flag":"f2","alert":"Ho"},"data":{"flag":"f3"}})",
       "PushNotificationRead[0123456789,f2,Ho]"},
      {"{broken", "PushNotificationRead[0123456789,null,null]"},
  };
  for (auto [payload, read] : payloads) {
    PushService::ME->opened("foreground", payload, std::nullopt);
    EXPECT_EQ(login().take(), read);
  }
  EXPECT_EQ(links, "store ");
  // Ten digits of the token may appear in the log, as in the message's text form. The search is
  // for those ten and the next one, so it finds any line that shows more.
  for (const auto& line : log.lines) EXPECT_EQ(line.find("0123456789a"), std::string::npos) << line;
  PushService::ME.use<PushService>();
}

TEST_F(ServicesTest, AsksForARatingAtTheRightMoment) {
  struct Prompt : RateEngine {
    void initiate() override {}
    void notifyAppActivation() override { calls += "activation "; }
    void incrementEventCount() override { calls += "event "; }
    void showRateNow() override { calls += "now "; }
    void showRatingPrompt(const std::string&, const std::string&, const std::string&, const std::string&,
                          const std::string&) override {}
    std::string calls;
  };
  auto prompt = std::make_shared<Prompt>();
  auto& rate = *RateController::ME;
  // `won` makes a rating worth asking for and `calm` says that the player may be disturbed. The
  // controller needs both, and then waits about five seconds more.
  Event<> won{"won"}, calm{"calm"};
  rate.setRelevantEvent(won);
  rate.setLockDisabledEvent(calm);
  won.dispatch();
  calm.dispatch();  // must do nothing, because the app cannot ask for a rating yet
  rate.initiate(prompt);
  // Nothing may come of this call either. Anything it caused during the first round's 10.9 seconds
  // would stand before the first "| " in the result.
  calm.dispatch();
  // Each round puts its mark 4.9 seconds after `calm` and ends at 5.1, so a call behind the mark
  // came at about five seconds. Two wins in one round count as one. The six seconds before `calm`
  // show that a win alone starts no wait. The first round asks directly with "now"; the second
  // only counts an "event".
  for (int round = 0; round < 2; ++round) {
    won.dispatch();
    won.dispatch();
    juggler->advanceTime(6);
    calm.dispatch();
    juggler->advanceTime(4.9);
    prompt->calls += "| ";
    juggler->advanceTime(0.2);
  }
  EXPECT_EQ(prompt->calls, "| now | event ");

  prompt->calls = "";
  // A display that forbids popups while a round is being played.
  struct : TestHud {
    bool canBotherWithAutomaticPopups() const override { return !playing; }
    bool playing = true;
  } bar;
  MorveskContext::ME->hudServices(&bar);
  won.dispatch();
  calm.dispatch();
  juggler->advanceTime(6);
  EXPECT_EQ(prompt->calls, "") << "the next round has begun";
  bar.playing = false;
  // The end of the round is not enough: these six seconds pass without a call, because the wait
  // needs a new `calm`.
  juggler->advanceTime(6);
  // No new win is sent. The one from before the round has been kept, and this event starts its
  // five seconds.
  calm.dispatch();
  juggler->advanceTime(4.9);
  EXPECT_EQ(prompt->calls, "") << "it has only just ended";
  juggler->advanceTime(0.2);
  EXPECT_EQ(prompt->calls, "event ");

  prompt->calls = "";
  rate.notifyAppActivation();
  // The first activation was dropped for lack of a network and is not made up for: after this
  // check just the second one is in the text.
  NetworkController::ME->check();
  rate.notifyAppActivation();
  EXPECT_EQ(prompt->calls, "activation ") << "only with a network";
  bar.playing = true;
  rate.notifyAppActivation();
  EXPECT_EQ(prompt->calls, "activation ") << "this also may bring a question";
  bar.playing = false;
  // The activation held back during play is not lost. It follows once the player is calm and the
  // wait is over, which makes the second entry.
  calm.dispatch();
  juggler->advanceTime(5.1);
  EXPECT_EQ(prompt->calls, "activation activation ");
  // `bar` is a local variable, so the context must let go of it before the test returns.
  MorveskContext::ME->hudServices(&hud);
  rate.notifyAppRated();
  EXPECT_FALSE(rate.waitingForRate());
}

TEST_F(ServicesTest, ThePhonesOwnPromptAsksAndRemembersTheAnswer) {
  auto& rate = *RateController::ME;
  Event<> won{"won"}, calm{"calm"};
  rate.setRelevantEvent(won);
  rate.setLockDisabledEvent(calm);
  rate.initiate(std::make_shared<NativeRateEngine>());
  // The fixture has promised a store, so it is taken away to show that a win then leads to no
  // dialog.
  Links::ME.use<Links>();
  won.dispatch();
  calm.dispatch();
  juggler->advanceTime(6);
  EXPECT_FALSE(Dialogs::ME->current()) << "there is no app store";
  Links::ME.use<WithStore>();
  won.dispatch();
  calm.dispatch();
  juggler->advanceTime(4.9);
  EXPECT_FALSE(Dialogs::ME->current());
  juggler->advanceTime(0.2);
  // An ASSERT and not an EXPECT, because the next statement uses the dialog and must not run
  // without one.
  ASSERT_TRUE(Dialogs::ME->current());
  // presses the last button, which is "never"
  Dialogs::ME->choose(static_cast<int>(Dialogs::ME->current()->buttons.size()) - 1);
  pass(50);
  EXPECT_FALSE(rate.waitingForRate());
}

TEST_F(ServicesTest, StartsInSteps) {
  // The `using` lines let the test run two single steps of the start without the rest.
  struct Steps : MobServices {
    using MobServices::startCache;
    using MobServices::watch;
  } steps;
  struct Counter : RateEngine {
    void initiate() override {}
    void notifyAppActivation() override { ++activations; }
    void incrementEventCount() override {}
    void showRateNow() override {}
    void showRatingPrompt(const std::string&, const std::string&, const std::string&, const std::string&,
                          const std::string&) override {}
    int activations = 0;
  };
  auto counter = std::make_shared<Counter>();
  RateController::ME->initiate(counter);
  // Activations are passed on only with a network, so without this check the counter would stay at
  // zero.
  NetworkController::ME->check();
  steps.watch();
  // The limit itself does not count: 100 coins cause nothing, 101 cause the one activation.
  for (int coins : {100, 101}) {
    StatsUpdate update(LinkedList<Ref<Stats>>{std::make_shared<Stats>(StatsMoney::makeCoins(coins))});
    StatsUpdate::STATS_UPDATE_DISPATCHED().dispatch(update);
  }
  EXPECT_EQ(counter->activations, 1) << "who has just won more than 100 coins is in the mood";

  steps.startCache();
  EXPECT_FALSE(Utils::props().asStringOrNull("lastAccessDate")) << "the first visit";
  // Dropping the cache object makes the next `startCache` behave like a second visit. The clock
  // has not moved in between, so the date found then equals the present time.
  Cache::ME.reset();
  steps.startCache();
  EXPECT_EQ(Utils::props().asDate("lastAccessDate").time, clock().wall);
}

TEST_F(ServicesTest, CountsTheInstallation) {
  struct Counter : AttributionService {
    std::optional<std::string> installId() const override { return "i7"; }
    void trackLaunch() override { calls += "launch "; }
    void trackEvent(const std::string& id, const std::string& value) override { calls += id + value + " "; }
    std::string calls;
  };
  AttributionService::ME.use<Counter>();
  auto& counter = static_cast<Counter&>(*AttributionService::ME);
  // The field is still null at this point, although the service already has an id to give.
  EXPECT_TRUE(AttributionAssociate().getObject(0).isNull());

  auto& analytics = *Analytics::ME;
  analytics.addEngine(*AttributionAnalEngine::ME);
  analytics.setPlatform(Platform::Android);
  // The service that counts installations can only be started once. The second call is reported as an error,
  // but must not throw.
  analytics.setPlatform(Platform::Android);
  analytics.activate(false);
  auto level = AnalEvent("KM_10").withStrParam("km", "{}").withCategory("KM");
  analytics.track(level);
  analytics.setAppUserId("7");
  EXPECT_EQ(counter.calls, "") << "nothing counts before the launch does";
  pass(2100);
  EXPECT_EQ(counter.calls, "launch ");
  // KM_10 is tracked three times: before the launch, here, and after `deactivate`. It appears once
  // in the result, and STORE does not appear at all. The user id, set before the launch, is kept
  // and arrives last as "Activate".
  analytics.track(level);
  analytics.track(AnalEvent("STORE"));
  analytics.deactivate();
  analytics.track(level);
  analytics.activate(false);
  pass(1100);
  EXPECT_EQ(counter.calls, R"(launch KM_10{} Activate{"customer_user_id":"7"} )");
  AttributionService::ME.use<AttributionService>();
}

TEST_F(ServicesTest, LeaderboardsWaitForTheirService) {
  // Two of the methods throw, to show that the controller keeps an engine's errors from its
  // callers.
  struct Board : MobLeaderboard {
    void initialize() override { calls += "start "; }
    void submit(const std::string& id, double score) override { calls += id + numberToText(score) + " "; }
    void showLeaderboard(const std::string&) override { throw Error("no screen"); }
    void signIn(Callback<>) override { throw Error("no account"); }
    void signOut(Callback<> done) override { done(); }
    bool canSignIn() const override { return true; }
    bool canSignOut() const override { return true; }
    bool active() const override { return true; }
    bool isSignedIn() const override { return false; }
    std::string calls;
  };
  auto& boards = *LeaderboardController::ME;
  int done = 0;
  Callback<> count(&listener, [&] { ++done; });
  // Without an engine, these calls and the first `initiate` do nothing and are not made up for
  // later. The score appears only once, and `done` is still 0 further down.
  boards.submit("KM", 5);
  boards.signIn(count);
  boards.initiate();
  auto board = std::make_shared<Board>();
  boards.setEngine(board);
  boards.initiate();
  // Translates the game's name for a board into the engine's, so "KM" with 5 reaches the fake as
  // "levels5".
  boards.setDictionary({{"KM", "levels"}});
  boards.submit("KM", 5);
  boards.showLeaderboard("KM");
  EXPECT_EQ(board->calls, "start levels5 ");
  EXPECT_EQ(done, 0);
  // The engine throws here, but the callback must run all the same, or a caller would wait
  // forever. With the one from `signOut` that makes two.
  boards.signIn(count);
  boards.signOut(count);
  EXPECT_EQ(done, 2);
  EXPECT_THROW(boards.setEngine(board), MorveskError);
}

/// The phone's services, such as dialogs, for a test of the program with one room.
class OneRoom : public PhonePlatformServices {
 public:
  OneRoom() : PhonePlatformServices(Platform::Android) {}
  MorveskProfile& profile() override { return build; }
  TestProfile build;
};

TEST_F(ServicesTest, OneRoomAnswersWhatItCanAndRefusesTheRest) {
  Utils::props().put("staticUrl", "https://files.example");
  OneRoom room;
  MorveskContext::ME->platformServices(&room);
  room.checkNetwork();
  EXPECT_TRUE(room.network() && room.mobile() && !room.facebook());
  EXPECT_EQ(room.applicationId(), "varlo");
  // Empty ids and the text "null" are skipped, so four ids give two addresses. The one size, 50,
  // serves as both height and width.
  EXPECT_EQ(room.retrieveUserPictureURLs({"11", "", "null", "12"}, "", 50),
            (std::vector<std::string>{"https://graph.example.com/v2.6/11/picture?height=50&width=50",
                                      "https://graph.example.com/v2.6/12/picture?height=50&width=50"}));
  EXPECT_TRUE(room.retrieveUserPictureURL("11").ends_with("/11/picture?type=large"));
  EXPECT_TRUE(room.nativeOKPopup("", "Hello", "ok", {}));
  EXPECT_EQ(Dialogs::ME->current()->body, "Hello");

  // The locales are kept in the cache's properties, so the cache has to be ready before they are
  // set.
  Cache::ME->initiate();
  room.setCachedLocales(Locale::pt_BR, nullptr);
  EXPECT_EQ(room.getCachedLocales()[0], "pt_BR");
  EXPECT_FALSE(Cache::ME->cachedProps()->groupLocale());

  const Callback<bool> nobody;
  // Each call is wrapped in its own function, so that the loop can check every one for its error.
  // In a single block the first throw would hide the rest.
  const std::function<void()> refused[] = {
      [&] { room.uploadProps(); },
      [&] { room.registerNetworkChangeListener(nobody); },
      [&] { room.removeNetworkChangeListener(nobody); },
      [&] { room.registerFacebookStatsChangeListener(nobody); },
      [&] { room.removeFacebookStatsChangeListener(nobody); },
      [&] { room.loadCommands(); },
      [&] { room.unloadCommands(); },
      [&] { room.connect(); },
      [&] { room.connectIfExistingSession(); },
      [&] { room.disconnect(); },
      [&] { room.storeAvailable(); },
      [&] { room.storeEngineAvailable(); },
      [&] { room.getDisabledProductItems(); },
      [&] { room.showEmailComposer("", "", ""); },
      [&] { room.showSocialComposer("", ""); },
      [&] { room.isEmailAvailable(); },
  };
  for (const auto& ask : refused) EXPECT_THROW(ask(), MorveskError);
}

}  // namespace
