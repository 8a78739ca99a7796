/*
 * Runs the program with one room against recorded requests and checks what it sends, stores and
 * shows. The fixture wires the singletons to a silent bar, a test navigator and a recorder of
 * requests. Its tests feed in server messages through execute() or loginDataHandler, then read the
 * effects from the controllers, sent->take() or bar.take(). A take() also discards what came
 * before, so the order of steps within a test matters. The state lives in singletons, which the
 * fixture resets after each of its tests; the plain tests of screen classes and file names do
 * without it.
 */
#include <algorithm>
#include <limits>
#include <sstream>

#include "domain/flags/flags.h"
#include "domain/handshake/echo.h"
#include "domain/money/stats_action.h"
#include "domain/store/product_schedule.h"
#include "domain/texts/dictio.h"
#include "domain/texts/diction.h"
#include "engine/data/remote_props.h"
#include "engine/data/reports.h"
#include "engine/net/data_source_dispatcher.h"
#include "mob/classes.h"
#include "mob/context.h"
#include "mob/device/network_controller.h"
#include "mob/loaders/mobile_assets.h"
#include "platform/device/dialogs.h"
#include "qorbin/properties.h"
#include "qorbin/statics.h"
#include "support/bytes.h"
#include "support/model.h"
#include "varlo/features/accounts/credentials.h"
#include "varlo/features/rewards/singles_bonus.h"
#include "varlo/games/games.h"
#include "varlo/shell/remote_class_registry.h"
#include "varlo/shell/screen_class.h"
#include "varlo/singles/context.h"
#include "varlo/singles/controller.h"
#include "varlo/singles/cross.h"
#include "varlo/singles/platform_services.h"
#include "varlo/singles/products.h"
#include "varlo/singles/provider.h"
#include "varlo/singles/session.h"
#include "varlo/texts/static_dictio.h"

using namespace varlo;

namespace {

/// A bar for tests. It only records that the bonus or the level has changed, and shows nothing.
class Bar : public TestHud, public SinglesServices {
 public:
  // Each word ends in a space, so a test can compare a whole sequence of calls with one string,
  // such as "level view collected: null ".
  void notifyBonusCollect(const Ref<SinglesBonus>& bonus) override {
    said += bonus ? "collected " : "collected: null ";
  }
  // A null bonus is a normal call: it puts the bar back to the view of the level.
  void updateBonus(const Ref<SinglesBonus>& bonus) override { said += bonus ? "bonus " : "level view "; }
  void updateLevel() override {
    // The error comes before the record, so a failed update leaves no word in said.
    if (fails) throw MorveskError("the bar cannot draw");
    said += "level ";
  }
  // Returns the words and empties the record in one step, so the next call sees just what happened
  // in between.
  std::string take() { return std::exchange(said, ""); }

  std::string said;
  bool fails = false;
};

/// Tests the session of the program with one room. Requests to the server are recorded instead of sent.
class SinglesTest : public IsolatedTest {
 protected:
  // The bar, the navigator and the recorder are members, so they are complete before this body
  // hands them out. The recorder goes to two places: the context sends to it directly, and the
  // login gate passes on to it what it held back until the login.
  SinglesTest() {
    auto& context = *VarloContext::ME;
    SinglesContext::ME->platform = &Platform::Android;
    RemoteClassRegistry::registerAllClasses();
    SinglesRemoteClassRegistry::registerAllClasses();
    profile->initiate();
    services = std::make_unique<MobSinglesPlatformServices>(profile);
    context.platformServices(services.get());
    context.hudServices(&bar);
    context.navigator(&navigator);
    NetworkController::ME->check();
    Utils::props().put("hardwareId", "the secret of this device");
    SinglesController::ME->start();
    context.loginDataSource = sent;
    SinglesContext::ME->loginInterceptor->dataSource = sent;
  }

  // This body runs before the members are destroyed. The singletons hold pointers to the bar, the
  // navigator and the services, and must let go of them while these still exist.
  ~SinglesTest() override { AnySingleton::resetAll(); }

  /// The player's record as the server sends it.
  static Ref<SinglesPlayer> player(int pid, int coins = 500, int cash = 3) {
    // The parameters put coins first, but money takes cash first: player(7, 600) has 600 coins and
    // 3 cash. A pid of 0 makes a record that the login refuses.
    auto player = std::make_shared<SinglesPlayer>();
    player->pid = pid;
    player->sessionId = "42";
    player->stats = std::make_shared<Stats>();
    player->stats->money().add({cash, coins});
    player->loginCount = 5;
    return player;
  }
  void login() { SinglesPlayerCommand::ME->execute(player(7)); }
  // Delivers settings by the same execute() that handles them in the program. Controllers that
  // read them, such as the one for levels, follow from the next call on.
  void tune(std::initializer_list<std::pair<const char*, int>> values) {
    auto props = std::make_shared<RemoteProps>();
    for (auto [key, value] : values) props->props.put(key, value);
    RemoteProps::execute(props);
  }

  RecordedLog log;
  Ref<SinglesProfile> profile = std::make_shared<SinglesProfile>(
      std::make_shared<ZaviSinglesProvider>(), SinglesHosts::at("http://127.0.0.1:1"), true);
  std::unique_ptr<MobSinglesPlatformServices> services;
  Ref<SentRequests> sent = std::make_shared<SentRequests>();
  Bar bar;
  TestNavigator navigator;
};

}  // namespace

// The height of the stage follows from the picture set and its scale, not from the proportions of
// the device. 720x1280, 800x1280 and 700x1235 all use M3 at scale 2, so each gets 768x1366.
TEST(ScreenClassTest, SuitsEveryDevice) {
  const struct {
    platform::Screen device;
    const char* id;
    int scale;
    int height;
  } rows[] = {
      {{1080, 1920, 480}, "M3", 3, 1365}, {{720, 1280, 320}, "M3", 2, 1366},
      {{480, 800, 240}, "M3", 1, 1363},   {{800, 1280, 213}, "M3", 2, 1366},
      {{1600, 2560, 300}, "M3", 3, 1365}, {{1536, 2048, 264}, "M1", 2, 1024},
      {{768, 1024, 132}, "M1", 1, 1024},  {{2048, 2732, 264}, "M1", 3, 1024},
      {{320, 480, 160}, "M2", 1, 1152},   {{540, 720, 200}, "M2", 2, 1152},
      {{700, 1235, 300}, "M3", 2, 1366},  {{1284, 2778, 458}, "M3", 3, 1365},
  };
  for (const auto& row : rows) {
    SCOPED_TRACE(std::to_string(row.device.width) + "x" + std::to_string(row.device.height));
    const auto& pictures = ScreenClass::of(row.device);
    EXPECT_EQ(pictures.baseAssetID, row.id);
    EXPECT_EQ(pictures.baseAssetScale, row.scale);
    auto stage = LogicalStage::of(pictures, row.device);
    EXPECT_EQ(stage.width, 768);
    EXPECT_EQ(stage.height, row.height);
    // The stage is stretched to fill the height of the device. Rounding may cost up to two pixels:
    // for 480x800 the factor is about 800 / 1363 = 0.587.
    EXPECT_NEAR(stage.scaleFactor.y * row.height, row.device.height, 2);
  }
}

TEST(MobileAssetsTest, NamesFilesForTheScreen) {
  CommonMobAssetsManager files;
  const struct {
    const char* id;
    int scale;
    const char* texture;
    const char* font;
  } rows[] = {{"M1", 1, "_M1_E.atf", "_M1.fnt"},
              {"M1", 2, "_M12x_E.atf", "_M12x.fnt"},
              {"M3", 1, "_M3_E.atf", "_M22x.fnt"}};
  // One manager serves all rows, so the suffixes must be worked out from the statics at each call
  // and not kept from the first. The last row also shows that fonts and textures may come from
  // different sets: M3 at scale 1 uses the fonts of M2 at scale 2.
  for (const auto& row : rows) {
    Statics::BASE_ASSETS_ID = row.id;
    Statics::BASE_SCALE = row.scale;
    EXPECT_EQ(files.txtSuffix(), row.texture);
    EXPECT_EQ(files.fntSuffix(), row.font);
  }
  // The statics still hold M3 at scale 1 from the last row, so just the store makes the difference
  // between _E and _P.
  MobContext::ME->store = &Platform::IOS;
  EXPECT_EQ(files.txtSuffix(), "_M3_P.atf");
  // This test has no fixture to clean up, so it drops the changed store itself.
  MobContext::ME.reset();
  // The folder of the voice decides the prefix. "female" contains "male", so both are tested: a
  // plain search for "male" would take one for the other. Sounds without a voice get no prefix.
  EXPECT_EQ(files.buildSoundFilename("sounds/zavi/pt_BR/female/a.mp3"), "LOC_F_");
  EXPECT_EQ(files.buildSoundFilename("sounds/zavi/pt_BR/male/a.mp3"), "LOC_M_");
  EXPECT_EQ(files.buildSoundFilename("sounds/zavi/_snds/a.mp3"), "");
}

/// Whether a message field with this name contains a secret, such as a password or the receipt of a payment.
bool isSecret(std::string name) {
  // The character is taken as unsigned because std::tolower is undefined for negative values other
  // than EOF. The name is a copy, so the caller's text keeps its case.
  std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
  for (const char* part : {"token", "password", "credential", "receipt", "signature", "hardware", "secret"}) {
    if (name.find(part) != std::string::npos) return true;
  }
  // These short names must match as a whole, since as parts they would also hit harmless words, as
  // "mid" would hit "middle". Session ids match by their ending, so both "sessionId" and
  // "playerSessionId" count.
  return name == "uid" || name == "mid" || name == "hid" || name == "qid" || name.ends_with("sessionid");
}

// Makes an empty message for each registered alias and reads its printed fields. The registries
// added here widen the search beyond those of the fixture, and a new message is covered as soon as
// its class is registered.
TEST_F(SinglesTest, SecretsPrintAsAnAsterisk) {
  FBRemoteClassRegistry::registerAllClasses();
  MobRemoteClassRegistry::registerAllClasses();
  int secrets = 0;
  for (const auto& alias : AmfAliases::ME->names()) {
    auto message = std::dynamic_pointer_cast<Dto>((*AmfAliases::ME->makerOf(alias))());
    if (!message) continue;
    std::string text;
    Fields f(text, true);
    try {
      message->fields(f);
    } catch (const Error&) {
      // Some messages throw an error because they are incomplete. The fields that they have printed before
      // the error are checked all the same.
    }
    std::istringstream fields(text);
    // Splits text such as "pid=7,sessionId=*" at the commas. "pid" is no secret and is passed
    // over; "sessionId" must have exactly "*" as its value. Since the messages are new and
    // unfilled, even a secret that was never set must print this way.
    for (std::string field; std::getline(fields, field, ',');) {
      auto equals = field.find('=');
      if (equals == field.npos || !isSecret(field.substr(0, equals))) continue;
      EXPECT_EQ(field.substr(equals + 1), "*") << classOf(*message) << "." << field.substr(0, equals);
      ++secrets;
    }
  }
  // Without a single secret field the loop above would check nothing and still pass.
  EXPECT_GT(secrets, 0);
}

// A locale is matched by its language, so a player from Portugal or Argentina gets the Portuguese
// or Spanish texts. French has none here and falls back to English.
TEST_F(SinglesTest, SpeaksTheLanguageOfTheDeviceFromTheFirstPictureOn) {
  for (auto [locale, text] : {std::pair(&Locale::pt_PT, "Tente Novamente"),
                              {&Locale::es_AR, "Inténtelo de nuevo"},
                              {&Locale::fr_FR, "Try Again"}}) {
    SinglesStaticDictios::initiate(*locale);
    EXPECT_EQ(Dictio::get("tryAgain"), text);
  }
}

TEST_F(SinglesTest, LeadsToTheStoreForAnUpdate) {
  StaticDictio_en_US::load();
  auto& dialogs = *Dialogs::ME;
  for (bool supported : {true, false}) {
    auto reply = std::make_shared<VersionInfo>();
    reply->supported = supported;
    reply->latest = false;
    // The update button needs the game's id in the store. Without this id, it must not open anything.
    for (bool known : {false, true}) {
      Utils::props().put("AndroidAppId", known ? "com.example.zavi" : "");
      reply->execute();
      ASSERT_TRUE(dialogs.current());
      EXPECT_EQ(dialogs.current()->body, supported ? "New version available!\nUpdate now" : "Update needed");
      // Presses the first button, then lets the loop turn once before looking at what the press
      // has opened. With a known id that is the notice about the missing app store; without one,
      // no dialog may be left.
      dialogs.choose(0);
      Loop::ME->turn();
      ASSERT_EQ(dialogs.current() != nullptr, known);
      if (!known) continue;
      EXPECT_EQ(dialogs.current()->body, "There is no app store on this computer.");
      dialogs.choose(0);
    }
  }
}

// intercept() returns true when the gate keeps a message and false when it may pass. Before the
// login just the greeting passes. The login then releases the held messages in the order in which
// they came.
TEST_F(SinglesTest, HoldsEverythingButTheGreetingUntilThePlayerIsKnown) {
  auto& gate = *SinglesContext::ME->loginInterceptor;
  EXPECT_FALSE(gate.intercept(std::make_shared<SinglesHello>()));
  EXPECT_TRUE(gate.intercept(std::make_shared<StoreUpdate>()));
  EXPECT_TRUE(gate.intercept(std::make_shared<IFlagWrite>(3, 4)));
  EXPECT_TRUE(SinglesContext::ME->engineInterceptor->intercept(std::make_shared<StoreUpdate>()));
  login();
  EXPECT_EQ(sent->take(), "StoreUpdate[] IFlagWrite[3,4]");
  EXPECT_TRUE(log.contains("NULL DATASOURCE StoreUpdate[]")) << "nobody takes what the engine's gate held";
  EXPECT_FALSE(gate.intercept(std::make_shared<StoreUpdate>()));
  EXPECT_TRUE(gate.intercept(std::make_shared<DictionUseDump>())) << "only other servers know it";
}

TEST_F(SinglesTest, TheServersThanksForALogAddNothingToIt) {
  // Clears what the fixture's own start has logged, so that any line found below comes from the
  // answer itself.
  log.lines.clear();
  VarloContext::ME->loginDataHandler.dispatch(std::make_shared<RemoteLogAck>());
  EXPECT_TRUE(log.lines.empty());
  EXPECT_TRUE(log.errors.empty());
}

// The same field has two forms: the bytes for the server carry the real value that the fixture
// stored as hardwareId, while the printed form must not contain it.
TEST_F(SinglesTest, GreetsWithTheSecretOfTheDeviceAndNeverShowsIt) {
  SinglesHello hello;
  AmfOutput out;
  out.writeObject(&hello);
  EXPECT_NE(textOf(out.bytes()).find("the secret of this device"), std::string_view::npos);
  EXPECT_EQ(hello.toString().find("secret"), std::string::npos);
  EXPECT_NE(hello.toString().find("21,21.03"), std::string::npos) << hello.toString();
}

TEST_F(SinglesTest, TakesThePlayerFromTheServer) {
  // The record is refused before any of its money is taken over, so the balance must still count
  // as not ready.
  EXPECT_THROW(SinglesPlayerCommand::ME->execute(player(0)), MorveskError);
  EXPECT_FALSE(MainStats::ME->ready()) << "a refused login shows no balance";
  login();
  const auto& me = *PlayerInfo::ME;
  EXPECT_EQ(me.pid(), 7);
  EXPECT_EQ(me.sessionId, "42");
  // The count is not copied from the record, which says 5.
  EXPECT_EQ(me.loginCount, 100);
  EXPECT_EQ(me.game, &*ZaviVBB::ME);
  EXPECT_EQ(MainStats::ME->coins(), 500);

  auto again = player(7);
  again->translationLocale = &Locale::it_IT;
  SinglesPlayerCommand::ME->execute(again);
  // This record sets no translationLocale, so Italian from the record before must survive while
  // the coins change from 500 to 600.
  SinglesPlayerCommand::ME->execute(player(7, 600));
  EXPECT_EQ(me.translationLocale, &Locale::it_IT) << "an unknown language changes nothing";
  EXPECT_EQ(bar.shown.coins, 600) << "free coins come with a new record";
  profile->initiate();
  EXPECT_EQ(me.pid(), 7) << "the room's controller initiates the profile once more";
}

// Each add() here counts as a batch of its own. Two open batches block the screen; one Ack leaves
// 2 - 1 = 1 open, which is enough to free it.
TEST_F(SinglesTest, BlocksTheScreenWhileTwoBatchesAreUnanswered) {
  login();
  for (int i = 0; i < 2; ++i) MainStats::ME->add(StatsMoney::makeCoins(5), &StatsAction::ADMIN_GIFT, 1, true);
  EXPECT_TRUE(navigator.isSyncing);
  VarloContext::ME->loginDataHandler.dispatch(std::make_shared<Ack>());
  EXPECT_FALSE(navigator.isSyncing);
}

// The point is for the act of spending, not for the amount: -5 coins give 1 point. A gift gives
// none, and neither does paying 1 cash for 30 coins, so the total stays at 1.
TEST_F(SinglesTest, GivesOnePointForEachSpending) {
  login();
  auto xp = [] { return SinglesLevelController::ME->xp(); };
  MainStats::ME->add(StatsMoney::makeCoins(-5), &StatsAction::ADMIN_GIFT);
  EXPECT_EQ(xp(), 1);
  MainStats::ME->add(StatsMoney::makeCoins(100), &StatsAction::ADMIN_GIFT);
  MainStats::ME->add({-1, 30}, &StatsAction::ADMIN_GIFT);
  EXPECT_EQ(xp(), 1);
  // From here on updateLevel() throws. The spending must reach the recorder even so, because the
  // display may not decide whether money is reported.
  bar.fails = true;
  MainStats::ME->add(StatsMoney::makeCoins(-5), &StatsAction::ADMIN_GIFT, 1, true);
  EXPECT_NE(sent->take().find("SPU["), std::string::npos)
      << "an error of the bar keeps no money from the server";
}

TEST_F(SinglesTest, PaysTheLevelOnlyForEnoughPoints) {
  login();
  auto& level = *SinglesLevelController::ME;
  EXPECT_EQ(level.nextLevelXp(), 0) << "the server has told nothing yet";
  EXPECT_FALSE(level.canLevelUp());
  tune({{"LevelMultiplier", 0}, {"LevelUpCash", 1}, {"LevelUpCoins", 50}});
  EXPECT_FALSE(level.canLevelUp()) << "a threshold of 0 would pay for ever";
  tune({{"LevelMultiplier", 50}, {"LevelUpCash", 1}, {"LevelUpCoins", 50}});
  // Level 0 needs 50 points here. 49 are one too few and levelUp() throws; walkXp() without a
  // number adds the last one, which makes the fraction exactly 1. After the payment the points
  // start again at 0.
  level.walkXp(49);
  EXPECT_THROW(level.levelUp(), MorveskError);
  level.walkXp();
  EXPECT_EQ(level.xpFraction(), 1);
  level.levelUp();
  EXPECT_EQ(level.level(), 1);
  EXPECT_EQ(level.xp(), 0);
  EXPECT_EQ(level.nextLevelXp(), 84);
  tune({{"LevelMultiplier", 100}});
  // The level is set directly through its flag. The steps get smaller as it rises: from level 2 to
  // 3 the need grows by 114, from 3 to 5 by 75 a level, from 5 to 10 by about 41.
  for (auto [reached, needed] : {std::pair(2, 319), {3, 433}, {5, 583}, {10, 790}}) {
    IFlagsController::ME->persist(SinglesIFlagsInventory::LEVEL, reached);
    EXPECT_EQ(level.nextLevelXp(), needed);
  }
  // The level is 10 after the loop, so the threshold would be far above the largest int. If it
  // wrapped around to a negative number, 0 points would be enough for a level.
  tune({{"LevelMultiplier", std::numeric_limits<int>::max()}, {"LevelUpCash", 1}, {"LevelUpCoins", 50}});
  EXPECT_FALSE(level.canLevelUp()) << "a level out of reach is not a gift";
}

TEST_F(SinglesTest, AsksForTheBonusWhenCoinsAreShort) {
  // 10 coins are still enough to play without a request; with 9 the controller asks for the bonus.
  // The bar is told to show the level in the first case.
  SinglesPlayerCommand::ME->execute(player(7, 10));
  VarloContext::ME->HUD_SEMAPHORE.release();
  auto& bonus = *SinglesBonusController::ME;
  sent->take();
  bonus.tryRequest();
  EXPECT_EQ(sent->take(), "");
  EXPECT_EQ(bar.take(), "level view ");
  SinglesPlayerCommand::ME->execute(player(7, 9));
  sent->take();
  bonus.tryRequest();
  EXPECT_EQ(sent->take(), "SinglesBonusRequest[]");

  auto reply = std::make_shared<SinglesBonus>();
  AmfOutput output;
  // The smallest int stands for a time long past. It must read as an available bonus and not wrap
  // around into the future.
  output.writeInt(std::numeric_limits<int>::min());
  AmfInput input(output.bytes());
  Fields longAgo(input);
  reply->fields(longAgo);
  EXPECT_TRUE(reply->available());
  // Subtracting a negative time adds it, so the bonus is due in 60 seconds: not yet available now,
  // but available after 61.
  reply->timeToGo = Timestamp().subtract(-60'000);
  bonus.execute(reply);
  EXPECT_EQ(bar.take(), "bonus ");
  EXPECT_FALSE(bonus.available());
  clock().pass(61);
  EXPECT_TRUE(bonus.available());
  // The last request was 61 + 298 = 359 seconds ago, one short of the six minutes. The next second
  // makes it 360, and the controller may ask again.
  clock().pass(298);
  bonus.tryRequest();
  EXPECT_EQ(sent->take(), "") << "asked less than six minutes ago";
  clock().pass(1);
  bonus.tryRequest();
  EXPECT_EQ(sent->take(), "SinglesBonusRequest[]");

  bonus.collect();
  // The first collection is still unanswered. A second one must throw, and just one request may go
  // out.
  EXPECT_THROW(bonus.collect(), MorveskError);
  EXPECT_EQ(sent->take(), "SinglesBonusCollect[]");
  bar.take();
  auto ack = std::make_shared<Ack>();
  ack->acked = "BonusCollect";
  Ack::execute(ack);
  EXPECT_EQ(bar.take(), "level view collected: null ");

  clock().pass(600);
  bonus.collect();
  bonus.tryRequest();  // asks for the bonus; the bar does not change before the answer
  EXPECT_EQ(bar.take(), "level view collected: null ");
  // The old reply can serve again: 61 + 298 + 1 + 600 = 960 seconds have passed, and it was due
  // after 60.
  bonus.execute(reply);
  EXPECT_EQ(bar.take(), "bonus ");

  bonus.collect();
  bonus.execute(reply);
  EXPECT_EQ(bar.take(), "bonus ") << "refused: he has no more coins than before";
  bonus.collect();
  // Success shows in the balance. The coins go from 9 to 509 between collect() and the next bonus,
  // so the bar hears "collected"; above they stayed at 9 and it did not.
  SinglesPlayerCommand::ME->execute(player(7, 509));
  bonus.execute(reply);
  EXPECT_TRUE(bar.take().starts_with("bonus collected"));
}

TEST_F(SinglesTest, OffersEachUnknownGameOnce) {
  // Builds one line of the server's list. A date in lastSession marks the game as played, and an
  // empty link leaves nothing to open, so either one keeps a game from being offered.
  auto entry = [](GameHandle game, bool played, const char* link) {
    auto screen = std::make_shared<SinglesScreenSession>();
    screen->game = game;
    if (played) screen->lastSession = Date{1};
    screen->deepLink = link;
    screen->androidAppId = std::string("id.") + screen->game->id;
    return screen;
  };
  EXPECT_EQ(profile->appLink(), "") << "nobody knows the game's id in the store yet";
  auto list = std::make_shared<SinglesScreenSessions>();
  list->screens = {entry(HalvukVBB::ME, false, "a"), entry(CortunaVBB::ME, false, "b"),
                   entry(HulmoVBB::ME, true, "c"), entry(WemdoVBB::ME, false, "")};
  SinglesScreenSessions::execute(list);
  EXPECT_FALSE(SinglesScreenSessions::ME) << "a list without the own game changes nothing";
  list->screens.push_back(entry(ZaviVBB::ME, true, "z"));
  SinglesScreenSessions::execute(list);
  std::set<std::string> offered;
  // The order is random, so the results are compared as a set. If one game came twice, the set
  // would hold one link instead of two.
  for (int i = 0; i < 2; ++i) offered.insert(list->pollRandomUninstalledScreen()->onelink());
  EXPECT_EQ(offered, (std::set<std::string>{"a&pid=singles_zavi", "b&pid=singles_zavi"}));
  // Both candidates are used up by now, yet a third call still returns a screen and not null.
  EXPECT_TRUE(list->pollRandomUninstalledScreen());
  EXPECT_EQ(profile->appLink(), "market://details?id=id.Zavi");
  EXPECT_TRUE(VarloContext::ME->LICENSE_KEYS.released());
}

TEST_F(SinglesTest, SellsTheTwoProductsOfItsOwnGame) {
  int loaded = 0;
  auto& payments = *SinglesPaymentsController::ME;
  payments.PRODUCTS_LOADED.listen({&payments, [&] { ++loaded; }});
  auto list = [](std::vector<Ref<Gamee>> games) {
    auto products = std::make_shared<MobProducts>();
    for (auto& game : games) {
      auto product = std::make_shared<SinglesMobProduct>();
      product->game = game;
      products->list.push(product);
    }
    return products;
  };
  Ref<Gamee> own = ZaviVBB::ME, other = HalvukVBB::ME;
  // Products of other games and those without a game are dropped before the count. That leaves 2
  // of these 5, which is the number the controller accepts.
  payments.execute(list({own, other, nullptr, own, other}));
  EXPECT_EQ(loaded, 1);
  // Three products of the own game are refused with an error, and the listeners are not called, so
  // loaded stays at 1.
  EXPECT_THROW(payments.execute(list({own, own, own})), MorveskError);
  EXPECT_EQ(loaded, 1);
}
