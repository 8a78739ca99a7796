/*
 * Runs the services that differ between phone and web page: profiles, products, payments, social
 * login, the channel to the server, and the content of rooms. A test usually puts a fake into a
 * singleton with use<>(), calls the code, and reads the outcome from the fake's record or from the
 * settings in Utils::props(). Singletons and settings are shared, so the steps inside a test build
 * on each other and their order matters.
 */
#include <gmock/gmock.h>

#include "domain/navigation/screen_controller.h"
#include "domain/navigation/screens.h"
#include "domain/store/products.h"
#include "engine/data/protocol.h"
#include "engine/data/reports.h"
#include "engine/net/deliver_problem_handler.h"
#include "mob/accounts.h"
#include "mob/build_profiles.h"
#include "mob/cache/cache.h"
#include "mob/context.h"
#include "mob/device/network_controller.h"
#include "mob/fb/fb_controller.h"
#include "mob/fb/fb_services.h"
#include "mob/fb/host_page.h"
#include "mob/fb/messages.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/content_record.h"
#include "mob/local_data_sources.h"
#include "mob/payments/products_manager.h"
#include "mob/services.h"
#include "mob/varlo_mob_services.h"
#include "platform/net/http.h"
#include "qorbin/properties.h"
#include "qorbin/statics.h"
#include "support/model.h"
#include "support/social.h"
#include "view/frame/activation_controller.h"

using namespace mob;

namespace {

class ManyRoomsTest : public Model {
 protected:
  static std::string setting(const char* key) { return Utils::props().asString(key); }
  // Callbacks are registered together with an object they belong to; this one serves the tests
  // that have no other.
  Object listener;
};

TEST_F(ManyRoomsTest, ThePhonesProfileSaysWhereThingsAre) {
  MobProdProfile profile;
  EXPECT_THROW(profile.initiate(), MorveskError) << "no store yet";
  // The store must be chosen before initiate(), which throws without it.
  MobContext::ME->store = &Platform::Amazon;
  profile.initiate();
  EXPECT_TRUE(MorveskContext::ME->LICENSE_KEYS.released());
  EXPECT_EQ(PlayerInfo::ME->uinfo->annex()->mobile(), true);
  EXPECT_EQ(profile.appLink(), "amzn://apps/android?p=com.example.varlo");
  EXPECT_FALSE(profile.homolog());
  // The profile looks at the endpoint at each question, so the change counts without a new
  // initiate(). The domain profile below answers no with the same endpoint.
  Utils::props().put("endpoint", "https://homolog-login.example.com");
  EXPECT_TRUE(profile.homolog());
  EXPECT_FALSE(MobDomainProfile().homolog());

  MobContext::ME->store = &Platform::Android;
  EXPECT_EQ(profile.appLink(), "market://details?id=com.example.varlo");
  Statics::BASE_ASSETS_ID = "M1";
  Statics::BASE_SCALE = 2;
  // The folder name joins the assets' id in small letters and the scale: "M1" and 2 give "m1x2".
  // The version file lies one level higher, beside that folder.
  profile.locateContent();
  EXPECT_EQ(MobContext::ME->baseZipPath, setting("staticUrl") + "/mobile/android/v21.23/m1x2/");
  EXPECT_EQ(MobContext::ME->subversionPath, setting("staticUrl") + "/mobile/android/v21.23/version.txt");
  EXPECT_THROW(MobProfile::appLink(Platform::Facebook, "1"), MorveskError);
}

TEST_F(ManyRoomsTest, ThePageTellsWhoPlaysAndNobodyElseDoes) {
  MSProdProfile alone;
  alone.initiate();
  EXPECT_EQ(PlayerInfo::ME->uinfo->annex()->uid, "");
  EXPECT_FALSE(Utils::props().asStringOrNull("accessToken"));
  EXPECT_TRUE(setting("endpoint").starts_with("https://"));

  // What the page knows about the player arrives as settings, and the second initiate() takes it
  // over. Before that the player's uid is empty.
  Utils::props().put("uid", "77");
  Utils::props().put("first_name", "Ana");
  Utils::props().put("endpoint", "https://here.example");
  alone.initiate();
  EXPECT_EQ(PlayerInfo::ME->uinfo->annex()->uid, "77");
  EXPECT_EQ(setting("fbEndpoint"), "https://here.example");
}

TEST_F(ManyRoomsTest, SellsWhatTheFirstListSays) {
  ProductsManager::ME.use<VarloProductsManager>();
  MobContext::ME->store = &Platform::Android;
  auto list = std::make_shared<MobProducts>();
  for (const char* id : {"gold", "silver", "gift"}) {
    auto product = std::make_shared<VarloMobProduct>();
    product->id = id;
    product->googleStoreId = std::string("g.") + id;
    product->appleStoreId = std::string("a.") + id;
    product->glimlets = 7;
    // Only "silver" starts with an s, so the other two come without money.
    if (*id == 's') product->money = std::make_shared<StatsMoney>(0, 5);
    list->list.push(product);
  }
  MobProductsCommand::ME->execute(list);
  // The second list is empty. If it were taken, all products would be gone.
  MobProductsCommand::ME->execute(std::make_shared<MobProducts>());
  EXPECT_EQ(Products::ME->getStoreIds(), (std::vector<std::string>{"g.gold", "g.silver", "g.gift"}));
  auto silver = Products::ME->getByStoreId("g.silver");
  ASSERT_TRUE(silver);
  EXPECT_EQ(silver->id(), "silver");
  EXPECT_EQ(silver->money->coins, 5);
  EXPECT_EQ(std::dynamic_pointer_cast<VarloProduct>(silver)->glimlets, 7);
  // A product without money still gets an object, so the caller may use it without a check for
  // null.
  EXPECT_TRUE(Products::ME->getById("gift")->money->nil()) << "no money is none";

  MobContext::ME->store = &Platform::IOS;
  // This goes past the command, which would ignore another list. The same products now appear
  // under their ids of the other store.
  ProductsManager::ME->loadProducts(*list);
  EXPECT_EQ(Products::ME->getStoreIds()[0], "a.gold");
}

/// A test's fake web page. It records which of its functions the game calls.
class Script : public HostPage {
 public:
  bool available() const override { return true; }
  void call(const std::string& function, const Value::List& arguments) override {
    // Only the number of arguments is noted, not their values, so "newRequestBuyItem(2)" stands
    // for a call with two.
    calls += function + "(" + std::to_string(arguments.size()) + ") ";
  }
  void listen(const std::string& function, Callback<const Value&, const Value&> callback) override {
    callbacks[function] = std::move(callback);
  }
  // Plays the page that calls back. The game must have listened to this function before.
  void answer(const char* function, const Value& first, const Value& second = {}) {
    callbacks[function](first, second);
  }

  std::string calls;
  std::map<std::string, Callback<const Value&, const Value&>> callbacks;
};

struct Sales : TestHud {
  void processPayment(const Ref<Product>&, bool success) override { results += success ? "sold " : "no "; }
  std::string results;
};

TEST_F(ManyRoomsTest, ThePageSellsAndKnowsTheToken) {
  using Record = Value::Record;
  HostPage::ME.use<Script>();
  auto& page = static_cast<Script&>(*HostPage::ME);
  VarloFBServices canvas(std::make_shared<MSProdProfile>());
  canvas.profile().initiate();
  Sales hud;
  MorveskContext::ME->hudServices(&hud);
  // Without a product the page must not be asked at all.
  canvas.initiatePayment(nullptr, "");
  EXPECT_EQ(page.calls, "");
  canvas.initiatePayment(std::make_shared<VarloProduct>(), "5");
  // The first two states count as sold. A failure and a missing state both count as not sold.
  for (Value status : {Value("settled"), Value("completed"), Value("failed"), Value()}) {
    page.answer("buyItemCallBack", Record{{"status", status}});
  }
  EXPECT_EQ(hud.results, "sold sold no no ");

  int renewed = 0;
  bool granted = false;
  canvas.renewAccessToken({&listener, [&](const Value&) { ++renewed; }});
  // An answer without a token leaves the request open, so nothing is counted yet.
  page.answer("authResponseChange", Record{});
  EXPECT_EQ(renewed, 0);
  // The page may tell the same token twice, but the waiting callback is used up by the first time.
  for (int i = 0; i < 2; ++i) {
    page.answer("authResponseChange", Record{{"authResponse", Record{{"accessToken", "t1"}}}});
  }
  EXPECT_EQ(renewed, 1);
  EXPECT_EQ(setting("accessToken"), "t1");
  canvas.checkPermission("7", "email", {&listener, [&](bool yes) { granted = yes; }});
  // The answer about a permission can bring a new token, which replaces "t1".
  page.answer("callBackPermission", true, Record{{"accessToken", "t2"}});
  EXPECT_TRUE(granted);
  EXPECT_EQ(setting("accessToken"), "t2");
  EXPECT_EQ(page.calls,
            "Game.Facebook.newRequestBuyItem(2) Game.Facebook.reNewAccessToken(0) "
            "Game.Facebook.callFriendsPermissions(3) ");

  HostPage::ME.use<HostPage>();
  // Null data adds 10 to the 1 from before, so 11 shows both that the callback ran and that it got
  // no data.
  canvas.renewAccessToken({&listener, [&](const Value& data) { renewed += data.isNull() ? 10 : 0; }});
  EXPECT_EQ(renewed, 11) << "without a page the answer comes at once";
  Utils::props().put("fanPageURL", "mine");
  // On the web the page's own setting stays as it is; on the phone, in the last test, the same
  // call replaces it.
  canvas.uploadProps();
  EXPECT_EQ(setting("fanPageURL"), "mine");
}

/// Records the requests to verify a social login, instead of sending them to the server.
class Account : public AccountServices {
 public:
  bool welcomed() const override { return isWelcomed; }
  std::string socialId() const override { return "77"; }
  void verify(const std::string& kind, const std::string& code, bool) override { calls += kind + code + " "; }
  void cancelFacebookConnection() override { calls += "cancel "; }

  bool isWelcomed = false;
  std::string calls;
};

TEST_F(ManyRoomsTest, ASocialLoginIsVerifiedOnceAndForgottenAtLogout) {
  missingContent.allow(Missing::TEXT, {"InviteFriend"});
  AccountServices::ME.use<Account>();
  auto& account = static_cast<Account&>(*AccountServices::ME);
  auto& controller = *FBController::ME;
  controller.connect();  // the login must do nothing while no social network is set up
  auto engine = std::make_shared<Social>();
  controller.initiate(engine);
  std::string heard;
  MobServices::ME->registerFacebookStatsChangeListener(
      {&listener, [&](bool on) { heard += on ? "in " : "out "; }});
  MorveskContext::ME->HUD_SEMAPHORE.release();

  // Three status messages give one verification and two cancellations, as the same token isn't
  // verified again for a player who is already welcomed.
  controller.dispatchLoginStatus(true, "secret1");
  account.isWelcomed = true;
  controller.dispatchLoginStatus(true, "secret1");
  controller.dispatchLoginStatus(false, "");
  EXPECT_EQ(account.calls, "UIDsecret1 cancel cancel ");
  EXPECT_EQ(heard, "") << "the program sleeps";
  // The listeners are told at the wakeup, in the order of the events, and the repeated login is
  // not told twice.
  ActivationController::ME->wakeup();
  EXPECT_EQ(heard, "in out ");
  EXPECT_EQ(setting("accessToken"), "secret1");
  // The lost login above has left the token in the settings. Only the logout removes it, and after
  // that the same token is verified anew.
  controller.disconnect();
  EXPECT_FALSE(Utils::props().asStringOrNull("accessToken"))
      << "what is sent after a logout carries no token";
  controller.dispatchLoginStatus(true, "secret1");
  EXPECT_TRUE(account.calls.ends_with("UIDsecret1 "));
  // When the server refuses the token, the engine is asked to reconnect.
  ErrorDto::FB_ACCESS_TOKEN.dispatch();
  EXPECT_EQ(engine->calls, "disconnect reconnect ");
  for (const auto& line : log.lines) EXPECT_EQ(line.find("secret1"), std::string::npos) << line;

  Value asked;
  Callback<const Value&> answer(&listener, [&](const Value& value) { asked = value; });
  controller.sendRequestSelectedFriends(answer);
  // The network numbers the chosen friends as separate keys, and the answer must gather them in
  // one list.
  controller.notifyFacebookEvent(R"({"request":"9","to[0]":"11","to[1]":"22"})");
  ASSERT_TRUE(asked["to"].list());
  EXPECT_THAT(*asked["to"].list(), testing::ElementsAre(Value("11"), Value("22")));
  controller.sendRequestSelectedFriends(answer);
  // A text that can't be read must still answer the waiting callback, with null. "asked" holds the
  // earlier friends until then, so the change can be seen.
  controller.notifyFacebookEvent("{broken");
  EXPECT_TRUE(asked.isNull());

  engine->calls.clear();
  controller.sendRequestToFriend({}, {"11", "22"}, "inviteFriends", "InviteFriend");
  controller.requestFbPermission("user_friends");
  EXPECT_EQ(engine->calls, "ask:11,22, user_friends ");
  // The fake is taken away again; "account" must not be used after this.
  AccountServices::ME.use<AccountServices>();
}

TEST_F(ManyRoomsTest, ALiveChannelRefusesWithoutANetwork) {
  struct Request : RequestDto {};
  struct Other : Request {};
  struct Local : LocalInterceptor {
    // Lets the first request pass to the server and keeps those after it.
    bool intercept(const Ref<Dto>&) override { return ++seen > 1; }
    int seen = 0;
  };
  AmfAliases::ME->add<Request>("q1");
  AmfAliases::ME->add<Other>("q2");
  auto web = std::make_shared<WebDataSource>(InetAddress("http://127.0.0.1:9"));
  EngineLocalDataSource channel(web);
  int connected = 0, problems = 0;
  channel.connect({&listener, [&] { ++connected; }});
  EXPECT_EQ(connected, 1);
  DeliverProblemHandler::DELIVER_PROBLEM.listen({&listener, [&] { ++problems; }});
  services.online = false;
  // Without a network the request is refused at once, and the problem is announced to whoever
  // listens.
  EXPECT_FALSE(channel.send(std::make_shared<Request>()));
  EXPECT_EQ(problems, 1);
  services.online = true;

  auto local = std::make_shared<Local>();
  channel.intercept<Request>(local);
  // One class of request can have one interceptor, so a second is an error.
  EXPECT_THROW(channel.intercept<Request>(local), MorveskError);
  channel.send(std::make_shared<Request>());
  EXPECT_TRUE(log.contains("Request[")) << "it has left";
  // This request is kept back by the interceptor, and the sender still hears that it was taken.
  EXPECT_TRUE(channel.send(std::make_shared<Request>()));
  // Interceptors are found by the exact class. Other derives from Request but goes past this one,
  // so the count stays at 2.
  channel.send(std::make_shared<Other>());
  EXPECT_EQ(local->seen, 2) << "a derived class is another one";
  Http::ME.reset();
}

TEST_F(ManyRoomsTest, ThePhoneAnswersForTheWholeApp) {
  VarloMobServices phone(std::make_shared<MobProdProfile>());
  MobContext::ME->store = &Platform::Android;
  phone.profile().initiate();
  MorveskContext::ME->platformServices(&phone);
  Event<> unlocked{"AUTO_INITIATED_UNLOCK"};
  phone.initiate(unlocked);
  EXPECT_TRUE(phone.network());
  EXPECT_EQ(phone.mid(), Cache::ME->pprops()->mid());
  // A report is worth keeping until there is a network, while a greeting is refused.
  EXPECT_TRUE(phone.cacheDto(std::make_shared<UserDump>()));
  EXPECT_FALSE(phone.cacheDto(std::make_shared<OHello>()));
  // The label is stored as text and comes back as a number.
  phone.setAvatarLabel(*PlayerInfo::ME->uinfo, 6);
  EXPECT_EQ(setting("label"), "6");
  Utils::props().put("fanPageURL", "mine");
  phone.uploadProps();
  EXPECT_NE(setting("fanPageURL"), "mine");
  EXPECT_EQ(phone.getAvatarLabel(*PlayerInfo::ME->uinfo), 6);
  EXPECT_FALSE(phone.storeAvailable());

  // a room whose content is on the device is loaded at once
  MobContext::ME->version = "21.23";
  // Both the room and its sounds must be recorded as valid and have their folders. The sounds lie
  // in a tree of their own, below "sounds".
  for (auto* content : {"someroom", "someroom/_snds"}) ContentRecord::ME->validate(content);
  FileCache::retrieveLocal("someroom", true).createFolder();
  FileCache::retrieveLocal("sounds/someroom/_snds").createFolder();
  // The room's name is written in small letters on the disk, so "SomeRoom" is found as "someroom".
  PrimaryScreen room("SomeRoom");
  bool loaded = false;
  phone.loadGameAssets(room, {&phone, [&] { loaded = true; }});
  // Nothing is waited for between the call and this check, so the callback must have run inside
  // loadGameAssets().
  EXPECT_TRUE(loaded);
}

}  // namespace
