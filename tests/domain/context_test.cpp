/*
 * Checks the context that the parts of the game share, and the controllers that work through it:
 * gates, error reports, rewards, links and the inbox. The fixture takes its services, screen,
 * login channel and log from the test model, so a test can change a service and read what was sent
 * or logged. Many tests repeat a call on purpose, because callbacks, gifts and links must take
 * effect once. Much of the state is in singletons reached through ME, while the gates are tried on
 * contexts of their own.
 */
#include <algorithm>

#include "domain/context/controller.h"
#include "domain/context/game_services.h"
#include "domain/features/server_features.h"
#include "domain/money/reverse_stats.h"
#include "domain/navigation/deep_link_invocation.h"
#include "domain/varlo_statics.h"
#include "engine/data/reports.h"
#include "engine/log/varlo_logger.h"
#include "qorbin/properties.h"
#include "support/model.h"

using namespace domain;

namespace {

class Context : public Model {
 protected:
  MorveskContext& context = *MorveskContext::ME;
  Object owner;
};

TEST_F(Context, IsAProductionBuildUntilItKnowsBetter) {
  EXPECT_TRUE(context.local());
  EXPECT_TRUE(context.productionSafeBoolean(true));
  // Without services the context cannot tell what build it is and takes the careful answer. A flag
  // passed through `productionSafeBoolean` then becomes false, though it was true a moment ago.
  context.platformServices(nullptr);
  EXPECT_TRUE(context.production());
  EXPECT_FALSE(context.productionSafeBoolean(true));
  EXPECT_FALSE(context.mobile() || context.network() || context.local());
}

TEST_F(Context, ThePingNamesTheScreenAsTheServerKnowsIt) {
  // The screen has two names. The ping uses the last one, VegasA7, while the description of the
  // session uses Vegas.
  PrimaryScreen machine("Vegas", nullptr, nullptr, {}, {}, "VegasA7");
  navigator.screen = &machine;
  RemoteContext& remote = context;
  EXPECT_EQ(remote.primaryScreen().toText(), "VegasA7");
  EXPECT_TRUE(remote.describeSession().starts_with("primary=Vegas\n"));
  // The screen lives only as long as this test, so the navigator must let go of it.
  navigator.screen = nullptr;

  PlayerInfo::ME->uinfo->pid = 0;
  EXPECT_TRUE(remote.userKnown()) << "ticks count from the record on, before it has an id";
}

TEST_F(Context, GatesOpenInWhateverOrderTheirConditionsArrive) {
  std::string order = "awhpme";
  // `next_permutation` stops after the last order in the alphabet. Only from the sorted one does
  // the loop reach all 720.
  std::ranges::sort(order);
  do {
    // A gate that is open stays open, so every order needs gates of its own.
    MorveskContext fresh;
    std::string ran;
    for (char step : order) {
      switch (step) {
        // This step registers the listeners, the others open the gates. It may come first, last or
        // in between, and late listeners must be called too.
        case 'a':
          fresh.WELCOME_SEMAPHORE.acquire({&owner, [&] { ran += 'w'; }});
          fresh.HUD_SEMAPHORE.acquire({&owner, [&] { ran += 'h'; }});
          fresh.LICENSE_KEYS.acquire({&owner, [&] { ran += 'l'; }});
          fresh.PRODUCTS_LOAD.acquire({&owner, [&] { ran += 'p'; }});
          break;
        case 'w':
          fresh.WELCOME_SEMAPHORE.tryRelease();
          // Opening a gate a second time must not call its listener again.
          fresh.WELCOME_SEMAPHORE.tryRelease();
          break;
        case 'h':
          fresh.HUD_SEMAPHORE.release();
          break;
        case 'p':
          fresh.licenseKey("key");
          // A later key replaces the first one, but must not call the listener again.
          fresh.licenseKey("newer");
          break;
        case 'm':
          fresh.PRODUCTS_LOAD.release("MOBWELCOME");
          break;
        case 'e':
          fresh.PRODUCTS_LOAD.release("ENGINE_STARTED");
          break;
      }
    }
    std::ranges::sort(ran);
    // Sorted, because the order of the calls depends on that of the steps. A callback that ran
    // twice would double its letter, and one that did not run would be missing.
    ASSERT_EQ(ran, "hlpw") << order;
  } while (std::next_permutation(order.begin(), order.end()));
  EXPECT_EQ(Utils::props().asString("AndroidLicenseKey"), "newer");
}

TEST_F(Context, WhatPlayersConfideStaysOutOfTheLog) {
  FeedbackController::ME->dispatch("my secret");
  Hashtable<std::string, std::string> gift{{"crossofferincentive", "secret"}};
  CrossOfferController::ME->processDeepLinkVariables(gift);
  auto address = std::make_shared<PlayerAddress>();
  address->name = address->phone = address->address = address->city = address->postCode = "secret";
  login().send(address);
  // The session and the user's id are as confidential as an address.
  PlayerInfo::ME->sessionId = PlayerInfo::ME->uinfo->annex()->uid = "secret";
  login().send(PlayerInfo::ME->uinfo);
  // The printed forms are searched as well as the log, since any of them could give a value away.
  std::string texts = login().take() + PlayerInfo::ME->toString() + PlayerInfo::ME->uinfo->dump();
  EXPECT_EQ(texts.find("secret"), std::string::npos) << texts;
  EXPECT_FALSE(log.contains("secret"));
}

/// Records the order in which parts of a controller start and end.
struct Steps : Object {
  std::string text;
};
struct TestEngine : Engine {
  explicit TestEngine(Steps& steps) : steps(steps) {}
  void initiate() override { steps.text += "engine "; }
  void dispose() override { steps.text += "/engine "; }
  Steps& steps;
};
struct TestView : View {
  explicit TestView(Steps& steps) : steps(steps) {}
  void initiate() override { steps.text += "view "; }
  Ref<Object> createComponent() override { return nullptr; }
  void dispose() override {
    steps.text += "/view ";
    // Fails after it has left its mark, to show that the engine is ended even so.
    throw Error("a view that fails");
  }
  // Says no even after `dispose`, so the controller itself has to remember that it has ended.
  bool isDisposed() const override { return false; }
  Steps& steps;
};
// The same view, marked as one that is not to be initiated together with the engine.
struct LateView : TestView, DelayedInitiationView {
  using TestView::TestView;
};
// The using declarations make these functions public, so that the tests can call them directly.
struct Room : VarloController {
  using VarloController::initiate;
  using VarloController::initiateProfile;
  using VarloController::VarloController;
  void startInner() override {}
};

TEST_F(Context, AControllerStartsInitiatesAndEndsOnce) {
  Steps steps;
  Room room(std::make_shared<TestEngine>(steps));
  int called = 0;
  room.setView(std::make_shared<TestView>(steps));
  room.start({&owner, [&] { ++called; }});
  room.initiate();
  EXPECT_TRUE(room.doMainCallback());
  EXPECT_FALSE(room.doMainCallback());
  EXPECT_EQ(called, 1);
  // Only logs an error. The steps checked below show that neither engine nor view starts again.
  room.initiate();
  EXPECT_EQ(log.errors.size(), 1u) << "previously initiated";
  room.dispose();
  room.dispose();
  // The view ends before the engine. The second `dispose` adds nothing, and neither does the
  // view's error keep the engine from ending.
  EXPECT_EQ(steps.text, "engine view /view /engine ");
  EXPECT_TRUE(room.isDisposed());
  room.setView(std::make_shared<TestView>(steps));
  room.initiate();
  EXPECT_TRUE(steps.text.ends_with("/engine engine view ")) << "it had ended badly, and yet it opens again";

  steps.text.clear();
  Room late(std::make_shared<TestEngine>(steps));
  late.setView(std::make_shared<LateView>(steps));
  late.initiate();
  EXPECT_EQ(steps.text, "engine ");

  // Two controllers ask for the profile, but the services are initiated once for both.
  room.initiateProfile();
  late.initiateProfile();
  EXPECT_EQ(services.build.initiated, 1);
}

TEST_F(Context, WhateverTheLoginChannelBringsAnswersTheMoney) {
  int batches = 0;
  stats().reset(std::make_shared<Stats>(), {&owner, [&] { ++batches; }});
  stats().add({0, 5});
  // Sends the first batch at once. The next money has to wait until this one is answered.
  stats().dispatchUpdate(true);
  stats().add({0, 5});
  pass(200);
  // Time alone does not send the second batch.
  EXPECT_EQ(batches, 1);
  context.loginDataHandler.registerSilently<StatsUpdateReply>();
  // The answer arrives through the handler of the login channel, and it must release the waiting
  // money just the same.
  context.loginDataHandler.dispatch(std::make_shared<StatsUpdateReply>());
  EXPECT_EQ(batches, 2);
}

TEST_F(Context, AnErrorReportSaysHowTheProgramStands) {
  stats().reset(std::make_shared<Stats>(StatsMoney(3, 50)), {});
  PlayerInfo::ME->purchaseCount = 2;
  Utils::props().put("version", "21.03");
  Dumps reports;
  engine::VarloLogger::ME->logError(Error("trouble", 5), "", true, &reports);
  ASSERT_EQ(reports.size(), 1u);
  auto report = std::dynamic_pointer_cast<engine::UserDump>(reports.poll());
  EXPECT_EQ(report->version, "ANDROID_21.03");
  EXPECT_EQ(report->errorId, 5);
  EXPECT_EQ(report->message, "trouble");
  // The line break in front ties each key to the start of a line. Where one also follows, the
  // whole value is checked; the other values may vary.
  for (const char* line : {"\nremote=", "\nlifeSpan=0\n", "\nprimary=null\n", "\nnetwork=true|wifi\n",
                           "\nmoney=3+50\n", "\nassets=", "\nfps=", "\npayments=2\n"}) {
    EXPECT_NE(report->stack.find(line), std::string::npos) << line << report->stack;
  }
}

TEST_F(Context, WhatIsOwedWaitsUntilItCanBeShown) {
  auto list = [](int entries) {
    auto made = std::make_shared<ReverseStatsList>();
    // All entries are the same object, which is enough here because only their number is checked.
    made->list.addMultiple(entries, std::make_shared<ReverseStats>());
    return made;
  };
  hud.takesCredits = false;
  // While the credits cannot be shown, the waiting list itself grows: 2 entries and 3 more make 5.
  auto first = list(2);
  auto& command = *ReverseStatsListCommand::ME;
  command.execute(first);
  command.execute(list(3));
  EXPECT_EQ(first->list.size(), 5u) << "the second list joins the first";
  hud.takesCredits = true;
  command.tryConsume();
  command.execute(list(1));
  // The first list was consumed, so the new entry must not join it. Otherwise it would have 6
  // entries.
  EXPECT_EQ(first->list.size(), 5u);
}

TEST_F(Context, ResultsAreToldAsJson) {
  // An object under tourney decides the type, and without that key a type in the message makes it
  // a mission. A tourney that is no object throws, even if there is a type beside it.
  const std::pair<const char*, const char*> cases[] = {{R"({"tourney":{"position":1}})", "tourney"},
                                                       {R"({"type":"promo"})", "mission"},
                                                       {R"({"tourney":0,"type":"x"})", "throws"},
                                                       {"{broken", "throws"}};
  for (auto [message, type] : cases) {
    AmfOutput output;
    output.writeText(message);
    output.writeNull();
    AmfInput input(output.bytes());
    ReverseStats entry;
    entry.readExternal(input);
    EXPECT_TRUE(entry.isTextOnly());
    // Stays as it is when `getJsonType` throws, so errors are compared like any other result.
    std::string found = "throws";
    try {
      found = entry.getJsonType();
    } catch (const MorveskError&) {
    }
    EXPECT_EQ(found, type) << message;
  }
}

TEST_F(Context, NobodyFindsServicesThatAreGone) {
  auto& context = *MorveskContext::ME;
  {
    // These services end with the block, while the context lives on. It must have forgotten them
    // by then.
    TestServices others;
    TestHud bar;
    TestNavigator guide;
    context.platformServices(&others);
    context.hudServices(&bar);
    context.navigator(&guide);
    EXPECT_EQ(context.platformServices(), &others);
  }
  // A report asks the context how the program stands, so it would run into services that the
  // context still held.
  engine::VarloLogger::ME->logError(Error("at the very end"), "", false, nullptr);
  EXPECT_EQ(context.hudServices(), nullptr);
  EXPECT_TRUE(context.production());
}

TEST_F(Context, ALinkIsFollowedOnce) {
  struct Guide : TestNavigator {
    void triggerDeepLinkScreen(NonPrimaryScreen&, Value::List) override {
      // code that opens a screen may call `processActions` again, which must not follow the link a second
      // time
      if (++opened < 3) DeepLinkInvocation::ME->processActions();
      // The link counts as followed although its screen fails to open.
      throw Error("no way through");
    }
    // From the third opening on, the nested calls stop. So a link that is followed again and again
    // fails the test instead of recursing without end.
    int opened = 0;
  } guide;
  MorveskContext::ME->navigator(&guide);
  MorveskScreens::ME.get();
  auto& links = *DeepLinkInvocation::ME;
  links.loadVariables("game://open?goto=dialog", DeepLinkInvocation::Origin::INBOX);
  EXPECT_THROW(links.processActions(), Error);
  // The failed link is already used up, so this neither throws nor opens anything.
  links.processActions();
  EXPECT_EQ(guide.opened, 1);
  links.loadVariables("game://open?goto=nowhere", DeepLinkInvocation::Origin::INBOX);
  links.processActions();
  EXPECT_EQ(links.dump(), "goto:nowhere\n") << "it may lead somewhere later";
}

TEST_F(Context, InboxAndGiftsOfLinks) {
  auto& inbox = *InboxxController::ME;
  auto messages = std::make_shared<InboxxMessages>();
  messages->list = {std::make_shared<InboxxMessage>(), std::make_shared<InboxxMessage>()};
  inbox.execute(messages);
  // An empty list must not drop the messages that still wait.
  inbox.execute(std::make_shared<InboxxMessages>());
  auto second = messages->list.getLast();
  inbox.consume(inbox.message(), true);
  EXPECT_EQ(inbox.message(), second);

  // Cleared, so that the count below covers the gift alone.
  login().all.clear();
  Hashtable<std::string, std::string> variables{{"crossofferincentive", "c0de"}};
  CrossOfferController::ME->processDeepLinkVariables(variables);
  // The same gift is reported to the server once, however often its link is processed.
  CrossOfferController::ME->processDeepLinkVariables(variables);
  EXPECT_EQ(login().all.size(), 1u);

  auto& like = *FanpageLikeController::ME;
  auto reward = std::make_shared<FanpageLike>();
  reward->payout = std::make_shared<StatsMoney>(0, 50);
  like.execute(reward);
  like.notifyCollection();
  // A reward is collected once. After that, both collecting it again and bringing it again are
  // errors.
  EXPECT_THROW(like.notifyCollection(), MorveskError);
  EXPECT_THROW(like.execute(reward), MorveskError);
}

}  // namespace
