/*
 * Plays the VIP club from end to end: stars are earned at the host, turned into a level by a
 * celebration in the app, spent on packages, and lost again when the level lapses. Stars go
 * straight to the host or come with a purchase in the store, and the app hears of them through a
 * request, a ping or the opening of the club. The tests then compare three views that must agree:
 * the app's status and balance, the host's books, and what the screen shows. Time is skipped
 * rather than waited for, and faults are set just before the request that they should hit.
 */
#include "domain/features/server_features.h"
#include "domain/flags/flags.h"
#include "engine/net/pinger.h"
#include "varlo/features/rewards/daily_bonus.h"
#include "varlo/games/inventories.h"
#include "varlo/hud/live/offers/invitation_cards.h"
#include "varlo/hud/vip/vip_cards.h"
#include "varlo/hud/vip/vip_description.h"
#include "varlo/hud/vip/vip_level_up.h"
#include "varlo/hud/vip/vip_packs.h"
#include "varlo/hud/vip/vip_screen.h"
#include "varlo/store/shopper.h"
#include "varlo/zavi/kart/choose_kart.h"

namespace varlo {
namespace {

class VipTest : public ShopperTest {
 protected:
  static const VipStatus2& status() { return VipStatus2::now(); }
  // Books the stars at the host only. The app's status stays as it was until the club is opened, a
  // ping is made or the status is requested, so a test has to do one of these next.
  void earn(int stars) {
    onHost([&](host::Backend& backend) { backend.the<host::Vips>().addStars(player(), stars); });
  }
  /// Opens the VIP club from the room's menu.
  void openClub() {
    closeScreens();
    choose("menu");
    tapNamed("vip");
    ASSERT_TRUE(opens(Screens::ME->VIP_STARS));
    pass(2);
  }
  // The field `stars` holds the level, not a number of stars. The stars left to spend are in
  // `consumableGlimlets`: after the first purchase below, the level is 1 and the balance is 20.
  void awaitLevel(int level) {
    await("the next level", [&] { return status().stars == level; });
  }
  // Reads the list as it is now, and `at` throws if the list has no such place, for example before
  // the packages have arrived.
  static const VipPackage& offered(int place) { return *VipPackages::ME->list.at(place); }
  void tapPack(int place) { tapNamed("pack" + std::to_string(place)); }
  // Returns right after the tap on "ok", while the order may still be under way. Callers pass time
  // or settle before they check what has arrived.
  void order(int place) {
    tapPack(place);
    ASSERT_TRUE(opens(Screens::ME->VIP_CONFIRM_SHOP));
    tapText(Dictio::get("ok"));
  }
  // The places of some VIP packages in the list that the host offers.
  static constexpr int CHIPS = 0, CHIPS_OF_LEVEL_1 = 2, SPINS = 5;
};

TEST_F(VipTest, StarsBecomeALevelAndPackages) {
  enterRoom();
  openClub();
  picture("app_vip_newcomer");
  tapPack(CHIPS);
  pass(1);
  EXPECT_TRUE(shows(Dictio::get("tooltipvipstars"))) << texts();
  picture("app_vip_too_few");
  tapText(Dictio::get("tooltipvipstars"));
  tapText(Dictio::get("vipHowItWorks"));
  picture("app_vip_how_it_works");
  back();
  EXPECT_FALSE(find<VipDescription>());
  EXPECT_TRUE(screens().VIP_STARS.showing());

  // Each dollar brings a star.
  openStore("COINS");
  willPay();
  tapOn(*tile("coins.5"));
  celebrate();
  openClub();
  ASSERT_TRUE(runUntil([] { return find<VipAnimaLevelUp>(); }, 3));
  // Fetches the status again in the middle of the celebration. The fresh answer must not disturb
  // the running animation, so the count of gems is checked after it.
  VipController::ME->request();
  film("vip_level_up", 5);
  picture("app_vip_level_up");
  EXPECT_EQ(findAll<VipNextStone>().size(), 3u) << "news leave the gem that flies alone";
  EXPECT_EQ(status().stars, 0) << "the level is asked for when it has been celebrated";
  awaitLevel(1);
  pass(5);
  EXPECT_FALSE(find<VipAnimaLevelUp>());
  EXPECT_EQ(status().consumableGlimlets, 20);
  EXPECT_EQ(DailyBonus3::ME->getTodayMoney().coins, 300);
  VipController::ME->request();
  settle();
  EXPECT_TRUE(shows("30 " + Dictio::get("day[p]"))) << texts();
  picture("app_vip_amethyst");
  tapText(Dictio::get("Vip1Name"));
  picture("app_vip_description");
  tapOn<VipDescription>();

  // Both numbers are read before the order, because the balance changes as soon as the package
  // arrives.
  int before = coins(), chips = offered(CHIPS_OF_LEVEL_1).money->coins;
  tapPack(CHIPS_OF_LEVEL_1);
  ASSERT_TRUE(opens(Screens::ME->VIP_CONFIRM_SHOP));
  picture("app_vip_confirm");
  tapText(Dictio::get("ok"));
  pass(8);
  EXPECT_EQ(settledBooks().coins, before + chips);
  EXPECT_TRUE(locked().empty());
  // The package costs 8 stars: 20 - 8 = 12.
  EXPECT_EQ(status().consumableGlimlets, 12);

  int spins = offered(SPINS).extras;
  order(SPINS);
  pass(1);
  picture("app_vip_spins");
  EXPECT_EQ(settledBooks().integerFlags[VarloIFlagsInventory::FREE_SPIN_VIP_ZAVI], spins);

  // Both swipes end far from where they start, one high on the page and one lower down. Neither
  // may open a confirmation or a description.
  swipe({600, 330}, {150, 330});
  swipe({600, 900}, {60, 900});
  EXPECT_FALSE(navigator()->popup() || find<VipDescription>()) << "a drag is no tap";
  picture("app_vip_dragged");

  // The player has bought free spins with VIP stars. In the room, a round must now use up one of them and
  // cost nothing.
  tapNamed("back");
  pass(1);
  EXPECT_TRUE(shows("+" + std::to_string(spins) + " " + Dictio::upper("free"))) << texts();
  before = coins();
  play(zavi::Script().win(zavi::Pattern::FULL, 29));
  EXPECT_EQ(IFlagsController::ME->retrieve(VarloIFlagsInventory::FREE_SPIN_VIP_ZAVI), spins - 1);
  EXPECT_GE(coins(), before);
  ASSERT_TRUE(playUntil([] { return findPicture("cashinhud_sk"); }));
  pass(2);
  picture("app_vip_room");

  restart();
  expectedErrors = 0;
  reachLobby();
  // The spins cost 1 star: 12 - 1 = 11. A refund at the restart would show as 12 or more.
  EXPECT_EQ(status().consumableGlimlets, 11) << "what has arrived is not paid back";
}

TEST_F(VipTest, TheRoomKnowsANewLevelAtOnce) {
  enterRoom();
  // Puts a status into the app without the host and tells the HUD about it, so what follows tests
  // only how the room reacts to the news.
  auto reach = [](int level) {
    auto status = make<VipStatus2>();
    status->stars = level;
    VipStatus2::ME = status;
    hud<VipServices>()->notifyVipStatus(status);
  };
  // The level goes up first and then down, so both pictures are seen after a change. It ends at 0,
  // which the check of the hidden golden button below relies on.
  for (int level : {1, 0}) {
    reach(level);
    EXPECT_TRUE(findPicture(level ? "barravipon" : "barravipoff"));
  }
  reachTheCars();
  auto& golden = *zavi::ChooseKart::ME->offers[2].button;
  EXPECT_FALSE(golden.visible());
  reach(1);
  EXPECT_TRUE(golden.visible());
}

TEST_F(VipTest, ALetterLeadsWhoHasBoughtStarsToHisLevelWhichCountsWithoutTheCelebration) {
  enterRoom();
  // Gives the link of the message that is next in the inbox, or an empty text if there is none.
  auto lettersOf = [] {
    return InboxxController::ME->available() ? InboxxController::ME->message()->buttonUrl : "";
  };
  ASSERT_TRUE(lettersOf().ends_with("DAILY_BONUS")) << lettersOf();
  openStore("COINS");
  willPay();
  tapOn(*tile("coins.5"));
  celebrate();
  pass(3);
  EXPECT_FALSE(navigator()->popup()) << "the letter does not cover the store";
  back();
  ASSERT_TRUE(opens(screens().NOTIFICATION)) << endOfLog();
  picture("app_vip_letter_level");
  tapText("ok");
  ASSERT_TRUE(opens(screens().VIP_STARS));
  EXPECT_TRUE(lettersOf().ends_with("DAILY_BONUS")) << "the purchase has not read it: " << lettersOf();
  ASSERT_TRUE(runUntil([] { return find<VipAnimaLevelUp>(); }, 5));
  // Leaves while the celebration is still running. The level must be reached all the same.
  back();
  awaitLevel(1);
  settle();
  EXPECT_EQ(status().stars, 1);
  EXPECT_FALSE(navigator()->popup() || navigator()->secondary());

  earn(40);
  openClub();
  Pinger::ME->makePing();  // fetches the inbox message about the next VIP level from the server
  settle();
  pass(0.5);
  EXPECT_FALSE(navigator()->popup()) << "no letter covers the page to which it leads";
  awaitLevel(2);
}

TEST_F(VipTest, ALetterWaitsForTheEndOfTheRoundAndBringsNoOldNews) {
  enterRoom();
  // Stops in the middle of a round, at the offer of an extra, and lets the news of a level arrive
  // there. The message must be in the inbox, but nothing may open over the round.
  auto letterInMidRound = [this](int stars) {
    play(zavi::Script().oneShort(zavi::Pattern::FULL, 30));
    ASSERT_TRUE(playUntil(Button::EXTRA));
    earn(stars);
    Pinger::ME->makePing();
    settle();
    pass(2);
    ASSERT_TRUE(InboxxController::ME->message()->buttonUrl.ends_with("VIP_STARS"));
    EXPECT_FALSE(navigator()->popup());
  };
  letterInMidRound(10);
  // Visiting the club before the round ends makes the waiting letter old news. The second time
  // there is no such visit, so the letter opens after the round.
  openClub();
  awaitLevel(1);
  closeScreens();
  ASSERT_TRUE(finishRound());
  pass(5);
  EXPECT_FALSE(navigator()->popup()) << "he has been to the club";
  letterInMidRound(40);
  ASSERT_TRUE(finishRound());
  EXPECT_TRUE(opens(screens().NOTIFICATION));
}

TEST_F(VipTest, TheFirstLevelIsKeptLapsesAndComesBack) {
  enterRoom();
  earn(20);
  openClub();
  awaitLevel(1);

  // A new level shows 30 days in the first test, so after 25 days it is about to lapse but still
  // counts.
  skip(25 * DAY);
  openClub();
  EXPECT_TRUE(shows(Dictio::get("vipMaintenanceStars", {{"num", 5}}))) << texts();
  picture("app_vip_expiring");
  order(CHIPS_OF_LEVEL_1);
  settle();
  EXPECT_TRUE(shows(Dictio::get("vipRenewed"))) << texts();
  picture("app_vip_renewed");

  // The level expires while the screen is open. The screen still shows packages as affordable, but no longer
  // sells them.
  skip(31 * DAY);
  EXPECT_TRUE(status().expired());
  tapPack(CHIPS_OF_LEVEL_1);
  pass(1);
  EXPECT_FALSE(navigator()->popup());
  EXPECT_TRUE(shows(Dictio::get("tooltipvip"))) << texts();
  picture("app_vip_locked");
  tapText(Dictio::get("tooltipvip"));
  // The progress bar has a target of 0 stars here. Its marker must still get a valid position, without a
  // division by 0.
  VipScreenController::ME->updateView();
  pass(3);
  EXPECT_TRUE(std::isfinite(findNamed("marker")->x()));
  await("the lower level", [] { return !status().vip(); });

  // After a restart, a message in the lobby leads to a warning that the VIP status has expired. The warning's
  // button opens the VIP page.
  restart();
  reachLobby();
  await("the letter", [] { return find<InboxFeatureCard>(); });
  pass(3);  // the inbox card reacts to taps only when its content is loaded
  tapOn<InboxFeatureCard>();
  ASSERT_TRUE(opens(Screens::ME->NOTIFICATION));
  settle();
  picture("app_vip_letter");
  tapText("ok");
  ASSERT_TRUE(opens(Screens::ME->VIP_WARNING));
  picture("app_vip_warning");
  tapText(Dictio::get("getVip"));
  ASSERT_TRUE(opens(Screens::ME->VIP_STARS));
  pass(12);
  EXPECT_EQ(status().stars, 0);
  EXPECT_FALSE(find<VipAnimaLevelUp>()) << "his old stars alone do not bring it back";
  picture("app_vip_expired");

  enterRoom();
  earn(5);
  openClub();
  awaitLevel(1);

  skip(31 * DAY);
  restart();
  comeIn();
  earn(5);
  VipController::ME->request();
  settle();
  VipController::ME->upgrade();
  awaitLevel(1);
  std::string letters;
  // Consuming each message brings up the next one, and the loop ends when none is left. Without
  // it, the same message would be read forever.
  for (auto& inbox = *InboxxController::ME; inbox.available(); inbox.consume(inbox.message()))
    letters += inbox.message()->buttonUrl;
  EXPECT_EQ(letters.find("VIP_WARNING"), letters.npos) << "the lapsed level is back";
  enterRoom();
  earn(400);
  openClub();
  // Waits for each level in turn, because `awaitLevel` needs an exact match and the levels 2 and 3
  // are only passed through.
  for (int level = 2; level <= 4; ++level) awaitLevel(level);
  pass(4);
  picture("app_vip_opal");
  // The first level was gone after 31 days, but level 4 must outlast 100.
  skip(100 * DAY);
  EXPECT_FALSE(status().expired());
}

TEST_F(VipTest, TheStatusIsAskedForAtTheStartOfNewcomersAndOthers) {
  int asked = 0;
  onHost([&](host::Backend& backend) {
    backend.onRooms("vipr2", [&](const host::PlayerRequest&, host::Reply&) { ++asked; });
  });
  reachLobby();
  settle();
  EXPECT_EQ(asked, 1);
  restart();
  reachLobby();
  settle();
  EXPECT_EQ(asked, 2);
}

TEST_F(VipTest, APackageArrivesOnceOrItsStarsComeBack) {
  enterRoom();
  earn(9);
  loseRequest("vipr2");
  openClub();
  const int before = coins(), chips = offered(CHIPS).money->coins;
  // Settles before it sets the fault, so that the fault hits the order and not a request that was
  // still under way. A dialog that is left over is closed, or the next tap on the pack would not
  // reach it.
  auto orderWith = [&](host::Fault fault) {
    tapPack(CHIPS);
    ASSERT_TRUE(opens(Screens::ME->VIP_CONFIRM_SHOP));
    settle();
    local.server.faults.next(fault);
    tapText(Dictio::get("ok"));
    pass(8);
    if (navigator()->popup()) navigator()->releasePopup();
    pass(1);
  };

  orderWith(host::Fault::REJECTED);
  orderWith(host::Fault::CUT);
  EXPECT_EQ(coins(), before);
  orderWith(host::Fault::NONE);
  EXPECT_EQ(coins(), before + chips);
  // The pack costs 2 stars. Of the three orders so far only the last one is paid: 9 - 2 = 7.
  EXPECT_EQ(status().consumableGlimlets, 7) << "the order whose answer was lost is not paid again";

  orderWith(host::Fault::TWICE);
  expectedErrors = RemoteContext::ME->errorCount();
  EXPECT_EQ(coins(), before + 2 * chips);

  // Closes all screens while the order is under way. The chips must be credited even though no
  // screen is left to show them.
  order(CHIPS);
  navigator()->releaseAll();
  pass(1);
  EXPECT_EQ(coins(), before + 3 * chips);
  EXPECT_TRUE(locked().empty()) << "nothing flies without the screen";

  openClub();
  orderWith(host::Fault::CUT);
  restart();
  reachLobby();
  expectedErrors = 0;
  EXPECT_EQ(coins(), before + 3 * chips);
  // Three packs were paid in all, 9 - 3 * 2 = 3, and the order that was cut off before the restart
  // has cost nothing.
  EXPECT_EQ(status().consumableGlimlets, 3);
}

TEST_F(VipTest, WhatCannotBeShownOrCreditedIsNotSold) {
  enterRoom();
  earn(9);
  openClub();
  VipScreenController::ME->shopPack();
  EXPECT_FALSE(VipController::ME->pendingPackagePurchase) << "a yes without a question";

  // The refusal must come before the purchase is noted as pending, which the check after the throw
  // confirms.
  auto unknown = make<VipPackage>();
  unknown->game = WildSlott::ME;
  EXPECT_THROW(VipController::ME->purchasePackage(unknown), MorveskError) << "nobody counts its free rounds";
  EXPECT_FALSE(VipController::ME->pendingPackagePurchase);

  auto packages = VipPackages::ME.ref();
  auto pack = packages->list[CHIPS];
  VipController::ME->purchasePackage(pack);
  // A confirmation for another package than the pending one. It must credit nothing and is
  // reported as one error, while the real purchase stays open for its own answer.
  auto foreign = make<VipPackagePurchase>();
  foreign->packageId = pack->packageId + 1;
  int before = coins();
  VipController::ME->execute(foreign);
  ++expectedErrors;
  EXPECT_EQ(coins(), before);
  settle();
  EXPECT_EQ(coins(), before + pack->money->coins) << "the right confirmation still counts";

  pack->packageId = 7;
  VipController::ME->purchasePackage(pack);
  settle();
  EXPECT_FALSE(VipController::ME->pendingPackagePurchase) << "the host has declined";

  closeScreens();
  settle();
  local.server.faults.delay(60'000);
  // Holds back the next answer, so that the screen stays in its loading state. The `settle` before
  // it keeps an earlier request from taking the fault.
  local.server.faults.next(host::Fault::LATE);
  Screens::ME->VIP_STARS.trigger();
  ASSERT_TRUE(runUntil([] { return find<VipScreen>(); }));
  pass(1);
  EXPECT_TRUE(shows(Dictio::get("loading")));
  picture("app_vip_loading");
  const std::tuple<int, const char*, Ref<Gamee>> OTHER_GOODS[] = {{1, VipPackage::EXTRAS, HalvukVBB::ME},
                                                                  {2, VipPackage::CARDS, TolvaniBingoo::ME},
                                                                  {5, VipPackage::CARDS, AmbloBingoo::ME},
                                                                  {6, VipPackage::CARDS, NubeloVBB::ME}};
  for (const auto& [place, category, game] : OTHER_GOODS) {
    auto& other = *packages->list[place];
    other.category = category, other.game = game, other.extras = 25;
  }
  // No `VipPack` is made for a category that the screen does not know, so one fewer is shown than
  // the list holds.
  pack->category = "PONIES";
  VipPackages::ME = packages;
  VipScreenController::ME->updateView();
  EXPECT_EQ(findAll<VipPack>().size(), packages->list.size() - 1);
  pass(3);
  picture("app_vip_other_goods");
}

}  // namespace
}  // namespace varlo
