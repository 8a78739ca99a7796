/*
 * Connects the domain's context to replacements that the fixture `Model` owns, so that domain code
 * can run without a server, a screen or a device. The constructor hands the context pointers to
 * the services, the bar and the navigator, and makes a known player. All channels of the profile
 * are one `SentRequests`, so a test finds what the game sent with `take` or `last`, whichever
 * channel was used. A test moves time forward with `pass`, which turns the program's loop after
 * each step. At the end, the singletons are reset while the replacements still exist.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/context/profile.h"
#include "domain/money/main_stats.h"
#include "domain/money/reverse_stats.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/remote_class_registry.h"
#include "support/isolated_test.h"
#include "support/recorded_log.h"

/// A channel without a server. It keeps the requests that are sent.
class SentRequests : public engine::RemoteDataSource {
 public:
  // The handler is not kept, so no answer can come back through this channel.
  void setDataHandler(engine::DataHandler&) override {}
  // Returns true, so the sender takes the request as sent. It stays in `all` until `take` is
  // called.
  bool send(platform::Ref<engine::Dto> request) override {
    all.push_back(std::move(request));
    return true;
  }
  // Stays false even if `all` holds a request of this type, so a recorded request does not look
  // like one that still waits.
  bool isQueued(std::type_index) const override { return false; }
  void connect(platform::Callback<>) override {}
  void dispose() override {}
  void setAddress(engine::InetAddress) override {}
  const engine::InetAddress& getAddress() const override { return address_; }
  bool isConnected() const override { return true; }

  /// The texts of all requests that were sent since this function was last called.
  std::string take() {
    // The texts are joined by single spaces, oldest first: requests "a" and "b" give "a b", and no
    // requests give "". The list is emptied, so `last` returns null until something new is sent.
    std::string texts;
    for (const auto& request : all) texts += (texts.empty() ? "" : " ") + request->toString();
    all.clear();
    return texts;
  }
  // Looks at the newest request only. The result is null if that one has another type, even if an
  // older one would fit.
  template <class T>
  platform::Ref<T> last() const {
    return all.empty() ? nullptr : std::dynamic_pointer_cast<T>(all.back());
  }

  std::vector<platform::Ref<engine::Dto>> all;

 private:
  engine::InetAddress address_;
};

class TestProfile : public domain::MorveskProfile {
 public:
  void initiate() override { ++initiated; }
  // Each kind of channel is the same object, so requests for the chat or the mailer stand in the
  // same list as those for the login, in the order of sending.
  engine::Ref<engine::RemoteDataSource> createLoginDataSource() override { return login; }
  engine::Ref<engine::RemoteDataSource> createEngineDataSource() override { return login; }
  engine::Ref<engine::RemoteDataSource> createChatDataSource() override { return login; }
  engine::Ref<engine::RemoteDataSource> createMasterLoginDataSource() override { return login; }
  engine::Ref<engine::RemoteDataSource> createMailerDataSource() override { return login; }
  bool production() const override { return isProduction; }
  bool homolog() const override { return false; }
  bool singles() const override { return isSingles; }

  platform::Ref<SentRequests> login = std::make_shared<SentRequests>();
  int initiated = 0;
  bool isProduction = false;
  bool isSingles = true;
};

class TestServices : public domain::PlatformServices {
 public:
  domain::MorveskProfile& profile() override { return build; }
  bool mobile() const override { return true; }
  bool network() const override { return online; }
  std::string networkType() const override { return "wifi"; }
  std::string mid() const override { return "m1"; }
  void uploadProps() override {}
  void initiatePayment(const domain::Ref<domain::Product>&, const std::string&) override {}
  void killApp(bool) override {}

  TestProfile build;
  bool online = true;
};

/// A bar that draws no counters but knows what they would show.
class TestHud : public domain::HudServices, public domain::CreditServices {
 public:
  using Money = domain::StatsMoney;

  // Shows the balance without the locked part: 100 coins of which 30 are locked give 70. The
  // negative amount is made from a clone, so that the locked money itself keeps its sign.
  void update(bool = true, bool = true, bool = true) override {
    shown = Money(domain::MainStats::ME->cash(), domain::MainStats::ME->coins());
    shown.add(getLockedMoney().clone().multiply(-1));
  }
  // This check and those below always agree, so a lack of money stops nothing here.
  bool checkMoney(const Money&, int) override { return true; }
  bool checkMoneyAndMoonwalk(varlo::VBNewRound&, domain::Callback<varlo::VBNewRound&>) override {
    return true;
  }
  bool checkMoneyEnough(const Money&) const override { return true; }
  bool checkMoneySuffice(const Money&, const Money&) override { return true; }
  using Pieces = std::vector<domain::Ref<domain::Object>>;
  Pieces createStatsObjects(domain::MoneyInventory, int, int, int) override { return {}; }
  void updateStatsWithObjects(const std::string&, const Money&, domain::Callback<>, domain::Callback<>,
                              const Pieces&, int) override {}
  void createStatsWithObjects(const std::string&, const Money&, domain::Callback<>, domain::Callback<>,
                              const Pieces&, int) override {}
  void addCoinsThruPath2(const domain::Ref<domain::Object>&) override {}
  void processPayment(const domain::Ref<domain::Product>&, bool) override {}
  domain::SecondaryScreen* getStoreScreen() override { return nullptr; }
  bool canBotherWithAutomaticPopups() const override { return true; }
  bool checkId() override { return true; }
  void enableTouch(bool) override {}
  void notifyAppActivation() override {}
  void notifyProducts() override { ++products; }
  void notifyProductsLoaded(const domain::Value&) override {}
  // Set `takesCredits` to false to play a bar that does not accept the credits.
  bool notifyReverseStats(const domain::ReverseStatsList&) override { return takesCredits; }
  void notifyCollectableCredit(const domain::Ref<domain::CollectableMoney>&, const std::string&) override {}
  varlo::ZuvClientServices* getZuvClientServices() override { return nullptr; }
  varlo::QuiboClientServices* getQuiboClientServices() override { return nullptr; }
  varlo::MissionServices* getMissionServices() override { return nullptr; }
  varlo::TourneyServices* getTourneyServices() override { return nullptr; }

  Money shown;
  int products = 0;
  bool takesCredits = true;
};

// `screen` is null until a test sets it, so code that asks for the primary screen must cope with
// none.
class TestNavigator : public domain::NavigationServices {
 public:
  domain::PrimaryScreen* primary() const override { return screen; }
  void syncing(bool on) override { isSyncing = on; }

  domain::PrimaryScreen* screen = nullptr;
  bool isSyncing = false;
};

/// A set-up for tests: a program with its services, and a player whose id is known. Requests to the server
/// are recorded instead of sent.
class Model : public IsolatedTest {
 protected:
  // The context gets addresses of members. They are valid here because all members exist before
  // this body runs.
  Model() {
    domain::MorveskRemoteClassRegistry::registerAllClasses();
    auto& context = *domain::MorveskContext::ME;
    context.platformServices(&services);
    context.hudServices(&hud);
    context.navigator(&navigator);
    // The same object that the profile hands out, so `login()` sees these requests too.
    context.loginDataSource = services.build.login;
    auto user = std::make_shared<domain::UserInfo>();
    user->pid = 7;
    user->setAnnex(std::make_shared<domain::VipPlatformFBUserAnnex>());
    domain::PlayerInfo::ME->uinfo = user;
  }
  // This body runs before the members are destroyed. The singletons, which hold pointers to them,
  // are therefore gone first.
  ~Model() override { platform::AnySingleton::resetAll(); }

  /// Lets time pass in steps of ten milliseconds.
  void pass(int milliseconds) {
    // without this extra microsecond, rounding errors could make a timer end too late
    clock().seconds += 1e-6;
    // A part of a step counts as a whole one: 25 takes three steps, that is 30 milliseconds. Zero
    // takes none.
    for (; milliseconds > 0; milliseconds -= 10) {
      // The clock moves before the loop turns, so that a timer that becomes due in this step can
      // run in the same step.
      clock().pass(0.01);
      platform::Loop::ME->turn();
      platform::Loop::ME->endFrame();
    }
  }
  SentRequests& login() { return *services.build.login; }
  domain::MainStats& stats() { return *domain::MainStats::ME; }

  // Declared first, so that it receives what the other members log while they are made, and
  // outlives them.
  RecordedLog log;
  TestServices services;
  TestHud hud;
  TestNavigator navigator;
};
