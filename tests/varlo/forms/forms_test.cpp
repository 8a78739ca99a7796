/*
 * Plays through popups of the app against a local host: late prizes, the question for the age, the
 * opinion and address forms, the jackpot and share popups, and those of the bingo rooms. A test
 * opens a screen by a tap, a link, a reply or a direct trigger, then checks the texts on show, the
 * money booked and the messages the host received. FormsTest gathers those messages for the whole
 * test, so counts add up from step to step. BingoPopupsTest builds replies itself and hands them
 * straight to the app's controllers and services.
 */
#include "domain/features/age_gate_controller.h"
#include "domain/features/server_features.h"
#include "domain/money/reverse_stats.h"
#include "domain/navigation/deep_link_invocation.h"
#include "engine/data/fields.h"
#include "host/features/late_prizes.h"
#include "qorbin/text/text_utils.h"
#include "varlo/app.h"
#include "varlo/components/input_context.h"
#include "varlo/components/plate_button.h"
#include "varlo/features/bingo/feeds.h"
#include "varlo/features/bingo/last_jackpots.h"
#include "varlo/games/games.h"
#include "varlo/hud/popups/bingo/auto_buy.h"
#include "varlo/hud/popups/forms/age_popup.h"
#include "varlo/hud/settings/panel/open_settings_button.h"

using namespace varlo;

namespace {

// Starts watching the gateway in the constructor, so messages sent before the first step of a test
// are recorded too. The watcher keeps a bare `this`, so the server must not outlive heard_.
class FormsTest : public AppTest {
 protected:
  FormsTest() {
    local.server.gateway.watch(
        [this](const host::Request& request, host::Reply&) { heard_.push_back(request.message); });
  }
  // Members are destroyed after this body but before the base class. If the server were stopped
  // any later, a request could still append to a heard_ that is already gone.
  ~FormsTest() override { stop(), local.server.stop(); }

  /// All messages of one type that the host has received. `alias` is the type's name, such as "feed".
  std::vector<Ref<host::Message>> heard(std::string_view alias) {
    settle();
    // The watcher appends to heard_ whenever a request comes in, so the server is held while the
    // vector is copied.
    auto held = local.server.hold();
    auto found = heard_;
    // Filters the copy. heard_ itself keeps everything, so a test can ask for "padd" three times
    // and find none, then one, then a second at index 1.
    std::erase_if(found, [&](const auto& message) { return message->alias() != alias; });
    return found;
  }
  void owe(const std::string& message, int cash, int coins) {
    // The counter gives every prize of a test its own id, "prize 1", "prize 2" and so on, even
    // when message and amounts are the same.
    host::LatePrizes::Prize prize{"prize " + std::to_string(++prizes_), message, cash, coins};
    onHost([&](host::Backend& backend) { return backend.the<host::LatePrizes>().owe(player(), prize); });
  }
  /// Offers coins in a popup, which waits while something else is open.
  static void credit(int coins) {
    // The first number is cash and the second is coins, so this credit is worth coins alone.
    hud<CreditServices>()->notifyCollectableCredit(make<CollectableMoney>(0, coins, &StatsAction::ROLLBACK),
                                                   "collect");
  }
  void collect() {
    // at(0) throws when no confirm button is on show, so a popup that failed to open ends the test
    // here.
    tapOn(*findAll<PlateButton>([](auto& button) { return button.name() == "confirm"; }).at(0));
    // Money under way counts as locked until it arrives. Waiting for nil keeps the next step from
    // reading the books too early.
    await("the money to land", [] { return locked().nil(); });
    pass(2);
  }
  void chooseAge(const char* age) {
    // Opens the list, then drags it up by 300 at a time until the wanted row exists and its middle
    // is no lower than 900, where it can be tapped. The age must be written as the list shows it:
    // "09", not "9".
    tapPicture("container_on");
    while (!findText(age) || middleOf(*findText(age)).y > 900) swipe({384, 800}, {384, 500});
    tapText(age);
  }
  void followLink(const std::string& goal) {
    // The variables must be loaded before processActions() can act on them. A goal may carry more
    // after a comma, as "get_address,words" does.
    DeepLinkInvocation::ME->loadVariables("?goto=" + goal, DeepLinkInvocation::Origin::INBOX);
    DeepLinkInvocation::ME->processActions();
  }
  void fill(const std::vector<std::string>& values) {
    auto inputs = findAll<InputField>();
    // findAll() yields the fields in the opposite order to the one the values are written in, so
    // they are turned round to let values[0] meet the first field of the form.
    std::ranges::reverse(inputs);
    for (std::size_t i = 0; i < values.size(); ++i) {
      // Cleared first, so a second fill replaces the words of the first. Fields beyond the last
      // value keep theirs, and more values than fields make at() throw.
      inputs.at(i)->text("");
      tapOn(*inputs[i]);
      type(values[i]);
    }
  }

 private:
  std::vector<Ref<host::Message>> heard_;
  int prizes_ = 0;
};

}  // namespace

// --- late prizes

TEST_F(FormsTest, LatePrizesAreCollectedOneByOneAndPaidOnce) {
  reachLobby();
  int cashBefore = cash(), coinsBefore = coins();
  // Owed first, but with no money in it. The test expects these words after the prizes that pay.
  owe("Welcome back!", 0, 0);
  owe("", 50, 1000);
  owe(R"({"type":"lottery"})", 0, 7);
  owe(R"({"type":"marathon","position":2,"teamname":"Sharks"})", 0, 300);
  owe(R"({"type":"promo","promokey":"collect"})", 0, 20);
  // The game does not know lottery prizes, and reports this one as an error. The other prizes must still be
  // offered.
  expectedErrors = 1;
  ASSERT_TRUE(opens(screens().REVERSE_STATS, 60));
  // A prize with both cash and coins takes two steps: the second one owed gives +50 cash and then
  // +1000 coins. The 7 coins of the lottery have no row.
  const std::pair<int, std::string> expected[] = {
      {50, Dictio::get("textCashinsCredit")},
      {1000, Dictio::get("textFichasCredit")},
      {300, Dictio::get("reverseMessageMarathon", {{"num", 2}, {"teamName", "Sharks"}})},
      {20, Dictio::get("reverseMessagePromo", {{"promo", Dictio::get("collect")}})}};
  for (const auto& [amount, words] : expected) {
    ASSERT_TRUE(shows("+" + TextUtils::formatNumber(amount)) && shows(words)) << texts();
    picture("app_popups_credit+" + std::to_string(amount));
    collect();
  }
  EXPECT_TRUE(shows("Welcome back!"));
  picture("app_popups_credit_text");
  tapText("ok");
  ASSERT_TRUE(closes(screens().REVERSE_STATS));
  EXPECT_EQ(cash(), cashBefore + 50);
  // 1000 + 300 + 20 = 1320. The 7 lottery coins must not be booked.
  EXPECT_EQ(settledBooks().coins, coinsBefore + 1320);
}

TEST_F(FormsTest, ACreditOutlivesItsPopup) {
  reachLobby();
  int before = coins();
  // One error for the missing credit and one for the credit worth nothing. Neither may leave an
  // entry in the queue, or the +100 below would not come first.
  expectedErrors = 2;
  hud<CreditServices>()->notifyCollectableCredit(nullptr, "collect");
  hud<CreditServices>()->notifyCollectableCredit(make<CollectableMoney>(0, 0), "collect");
  hud<CreditServices>()->notifyCollectableCredit(make<CollectableMoney>(0, 100, &StatsAction::ROLLBACK),
                                                 "MOB_PUSH_ACTIVATED");
  ASSERT_TRUE(opens(screens().REVERSE_STATS));
  // Closes the popup without collecting. The 100 coins must stay owed and come up again ahead of
  // the 200 that arrive next.
  navigator()->releasePopup();
  hud<CreditServices>()->notifyCollectableCredit(make<CollectableMoney>(0, 200, &StatsAction::ROLLBACK),
                                                 "fbGrantCollect");
  ASSERT_TRUE(opens(screens().REVERSE_STATS));
  ASSERT_TRUE(shows("+100"));
  tapOn<PlateButton>();
  pass(0.3);
  navigator()->releasePopup();  // closes the popup while the money flies
  await(
      "the money to land", [] { return locked().nil(); }, 5);
  // Asks for the popup again, now that the 100 have landed, to see that the 200 are still waiting
  // behind them.
  screens().REVERSE_STATS.trigger();
  ASSERT_TRUE(opens(screens().REVERSE_STATS));
  ASSERT_TRUE(shows("+200"));
  collect();
  EXPECT_TRUE(closes(screens().REVERSE_STATS));
  // 100 + 200. A prize paid again after its popup was closed in mid-flight would show up as more
  // than 300.
  EXPECT_EQ(coins(), before + 300);
}

TEST_F(FormsTest, CreditsThatComeWhileAPageCoversThePopupAreAllPaid) {
  reachLobby();
  int before = coins();
  // Opens a page with high priority over the popup and checks that the popup has given way.
  auto cover = [&] {
    screens().VIP_STARS.trigger(make<Invocation>(Invocation::HIGH_PRIORITY));
    ASSERT_TRUE(opens(screens().VIP_STARS));
    ASSERT_FALSE(navigator()->popup());
  };
  credit(100);
  ASSERT_TRUE(opens(screens().REVERSE_STATS));
  cover();
  // These two arrive while the page covers the popup, and must join the 100 in the queue: 100 + 20
  // + 3 = 123.
  credit(20);
  credit(3);
  navigator()->releaseSecondary();
  ASSERT_TRUE(opens(screens().REVERSE_STATS));
  collect();
  collect();
  // Pressed without collect(), which would wait for the money to land. The page has to open before
  // that.
  tapNamed("confirm");
  cover();  // opens a page while the last prize flies
  pass(5);
  navigator()->releaseSecondary();
  // Gives the queues one more chance to open something. A popup here would mean that a paid prize
  // was still queued.
  navigator()->triggerQueues();
  pass(1);
  EXPECT_FALSE(navigator()->popup()) << navigator()->dump();
  EXPECT_EQ(coins(), before + 123);
  EXPECT_TRUE(locked().nil());
}

// --- the age

TEST_F(FormsTest, WhoIsTooYoungTwiceWaitsFourHours) {
  // Restarts the app and tells whether the question for the age comes up within five seconds. It
  // settles first, so that the last answer is dealt with before the restart.
  auto askedAnew = [&] {
    settle();
    restart();
    comeIn();
    return opens(screens().AGE_REQUIREMENT, 5);
  };
  // The refusal shows its message and takes the confirm button away, so both are checked.
  auto blocked = [&] { return shows(Dictio::get("messageAge")) && !shows(Dictio::get("CONFIRM")); };
  comeIn();
  ASSERT_TRUE(opens(screens().AGE_REQUIREMENT));
  picture("app_popups_age_asked");
  tapPicture("container_on");
  picture("app_popups_age_list");
  tapText("30");
  picture("app_popups_age");
  // Changes the 30 picked before. The refusal comes on choosing 17, with no press of the confirm
  // button.
  chooseAge("17");
  EXPECT_TRUE(blocked());
  picture("app_popups_age_blocked");
  tap(700, 28);  // the store button
  pass(1);
  back();
  // Neither the store button nor the back key may lead past the refusal.
  EXPECT_TRUE(screens().AGE_REQUIREMENT.showing() && !navigator()->secondary()) << navigator()->dump();

  ASSERT_TRUE(askedAnew());
  // After the first refusal a restart gives another chance. After the second one, for "09", the
  // block must survive the restart.
  EXPECT_FALSE(blocked());
  chooseAge("09");
  ASSERT_TRUE(askedAnew());
  EXPECT_TRUE(blocked());

  // 4 * 3600 + 60 = 14460 seconds, a minute more than the four hours, so the check does not sit on
  // the very edge.
  skip(4 * 3600 + 60);
  ASSERT_TRUE(askedAnew());
  chooseAge("18");
  tapText(Dictio::get("CONFIRM"));
  EXPECT_FALSE(askedAnew());
}

// --- forms

TEST_F(FormsTest, AnOpinionIsSentOnceAndNeverLogged) {
  reachLobby();
  auto open = [&] {
    await("the menu", [] { return find<OpenSettingsButton>(); });
    tapOn<OpenSettingsButton>();
    pass(1);
    tapText(Dictio::get("opinion"));
    return opens(screens().FEEDBACK_POPUP);
  };
  ASSERT_TRUE(open());
  picture("app_popups_feedback");
  tapText(Dictio::get("opinionBox"));
  picture("app_popups_feedback_empty");
  // Presses send with nothing typed. Since one "feed" is expected at the end, this press must not
  // send any.
  tapText(Dictio::get("send"));
  tapOn<InputField>();
  // 14 characters and 400 exclamation marks make 414, of which the message may carry 300.
  type("More seagulls " + std::string(400, '!'));
  tapText(Dictio::get("send"));
  picture("app_popups_feedback_thanks");
  auto sent = heard("feed");
  ASSERT_EQ(sent.size(), 1u);
  EXPECT_EQ((*sent[0])["message"].toText().size(), 300u);
  EXPECT_EQ(endOfLog().find("seagulls"), std::string::npos);

  closeScreens();
  ASSERT_TRUE(open());
  // The credit arrives while the opinion popup is open over the menu, so it is still waiting when
  // the support text is asked for.
  credit(5);
  tapText(Dictio::get("Support"));
  pass(1);
  EXPECT_FALSE(navigator()->popup()) << "it would lie under the menu";
  picture("app_popups_feedback_support");
}

TEST_F(FormsTest, LinksLeadToTheHelpAndToTheAddress) {
  reachLobby();
  auto& help = MorveskScreens::ME->PUSH_NOTIFICATION_HELP;
  followLink("push_notification_help");
  ASSERT_TRUE(opens(help));
  picture("app_popups_push_help");
  EXPECT_TRUE(shows(Dictio::get("pushHelpAndroidStep2")));
  tapPicture("btn_back_sk");
  ASSERT_TRUE(closes(help));

  followLink("get_address");
  ASSERT_TRUE(opens(screens().GET_ADDRESS));
  // Wrong on purpose: "Ana" is refused where "Anna" will pass, the post code is empty, "R" is one
  // letter short of "RN", and nothing is chosen about receiving gifts. The address itself is right
  // and must stay unmarked.
  fill({"Ana", "Rua do Mar 1", "", "Natal", "R", "Brasil"});
  tapText(Dictio::get("send"));
  picture("app_popups_address_wrong");
  for (auto [key, marked] :
       {std::pair{"Name", true}, {"Address", false}, {"Cep", true}, {"Uf", true}, {"receiveGift", true}}) {
    EXPECT_EQ(shows("*" + Dictio::get(key)), marked) << key;
  }
  EXPECT_TRUE(heard("padd").empty());
  // Five values for six fields: "Brasil" stays in the last one from the first attempt.
  fill({"Anna", "Rua do Mar 1", "59000", "Natal", "RN"});
  tapText(Dictio::get("rateNow2"));
  picture("app_popups_address");
  tapText(Dictio::get("send"));
  auto sent = heard("padd");
  ASSERT_EQ(sent.size(), 1u);
  for (auto [field, value] :
       {std::pair{"name", "Anna"}, {"postCode", "59000"}, {"city", "Natal"}, {"optin", "1"}}) {
    EXPECT_EQ((*sent[0])[field].toText(), value);
  }
  EXPECT_EQ(endOfLog().find("Brasil"), std::string::npos);
  answerDialog();

  followLink("get_address,words");
  ASSERT_TRUE(opens(screens().GET_ADDRESS));
  tapText(Dictio::get("rateNever2"));
  tapText("ok");
  // This is the second "padd" of the test, hence index 1. Refusing sends -1 where agreeing sent 1,
  // and here it takes no typing at all.
  EXPECT_EQ((*heard("padd").at(1))["optin"], Value(-1));
  EXPECT_FALSE(Dialogs::ME->current());
}

// --- in the room

TEST_F(FormsTest, TheJackpotIsExplainedAndAFullCardMayBeShared) {
  enterRoom(zavi::HammerBonus);
  tapPicture("barravipoff");
  ASSERT_TRUE(opens(screens().JACKPOT_INFO));
  EXPECT_TRUE(shows("Marisol")) << texts();
  picture("app_popups_jackpot");
  closeScreens();

  // Wins a full card and waits for the offer to share it. It is used twice, because closing the
  // first offer with the back key must not prevent the next.
  auto winFullCard = [this] {
    play(zavi::Script().win(zavi::Pattern::FULL, 34));
    ASSERT_TRUE(finishRound());
    ASSERT_TRUE(opens(screens().SHARE)) << texts();
    // closes the device's request for a rating, which may also appear after a full card
    if (Dialogs::ME->current()) answerDialog(1);
  };
  winFullCard();
  picture("app_popups_share");
  key(App::BACK);
  EXPECT_TRUE(runUntil([] { return !navigator()->popup(); })) << texts();
  winFullCard();
  tapText(Dictio::get("Share"));
  ASSERT_TRUE(opens(screens().FACEBOOK_CONNECTION));
  picture("app_popups_connect");
  tapOn<PlateButton>();
  EXPECT_FALSE(opens(screens().SHARE, 2)) << "there is no network to share it with";
}

TEST_F(FormsTest, TheVipNoticeLeadsToTheClub) {
  reachLobby();
  screens().VIP_ONLY.trigger();
  ASSERT_TRUE(opens(screens().VIP_ONLY));
  picture("app_popups_vip_only");
  tapText(Dictio::get("goToVip"));
  EXPECT_TRUE(opens(screens().VIP_STARS));
  EXPECT_FALSE(navigator()->popup());
}

// --- those of the bingo rooms, with replies that no host of ours gives

class BingoPopupsTest : public FormsTest {
 protected:
  // Tells the gateway the field names of two requests, separated by spaces, so that heard() can
  // find them by alias.
  BingoPopupsTest() {
    auto& gateway = local.server.gateway;
    gateway.messages.add("bljr", "room").add("bwlpr", "game session room");
  }
  void enterBingoRoom() {
    reachLobby();
    auto feed = make<BingoFeed>();
    for (const char* type : {RoomFeed::VELTO_TOUCAN, RoomFeed::VELTO_CORAL}) {
      auto room = feed->roomFeeds.emplace_back(make<RoomFeed>());
      // The type also serves as the id, so a reply made with the same constant finds its room.
      room->roomId = room->roomType = type;
    }
    BingoFeeds::ME->putFeed(*VeltoBingoo::ME, feed);
    // Makes the second room, VELTO_CORAL, the current one. The panel of jackpots is expected to
    // open on it, although it is not first in the feed.
    VarloContext::ME->roomFeed(feed->roomFeeds[1]);
  }
  // Starts from a copy of the player's own record, so that only the names have to be filled in.
  static Ref<UserInfo> user(const std::string& first, const std::string& last) {
    auto one = make<UserInfo>(*PlayerInfo::ME->uinfo);
    one->firstName(first);
    one->lastName(last);
    return one;
  }
  /// Makes a message with the given values, as if it had come from the server.
  template <class T>
  static Ref<T> received(const auto&... values) {
    // Writes the values to bytes and lets the record read them with its own fields(). The values
    // must therefore come in the order in which T reads them; the fold writes them from left to
    // right.
    AmfOutput output;
    Fields writing(output);
    (writing.argument(values), ...);
    AmfInput input(output.bytes());
    Fields reading(input);
    auto record = make<T>();
    record->fields(reading);
    return record;
  }
  static constexpr const char* DATE = "1700000000000";

  static void answerJackpot(const char* type, const std::string& winner, int riders) {
    auto last = received<bingo::VeltoLastJackpot>(type, true, make<StatsMoney>(1200, 0),
                                                  user(winner, "Costa"), make<StatsMoney>(0, 350), 0, DATE);
    // First names run backwards through the alphabet: 0 gives "Zoe", 1 "Yoe", 25 "Aoe", and 26
    // starts again at "Zoe". The panel shows the first as "ZOE L.".
    for (int i = 0; i < riders; ++i)
      last->rideWinners.push_back(user(std::string(1, char('Z' - i % 26)) + "oe", "Lima"));
    VeltoLastJackpotController::ME->execute(last);
  }
};

TEST_F(BingoPopupsTest, EachJackpotStandsUnderItsOwnRoom) {
  enterBingoRoom();
  auto& panel = screens().VELTO_LAST_WINNERS;
  panel.trigger();
  // One request for each of the two rooms. The panel stays closed after the first answer and opens
  // with the second.
  EXPECT_EQ(heard("bljr").size(), 2u);
  answerJackpot(RoomFeed::VELTO_CORAL, "Cora", 50);
  EXPECT_FALSE(panel.showing());
  answerJackpot(RoomFeed::VELTO_TOUCAN, "Tuca", 1);
  ASSERT_TRUE(opens(panel));
  EXPECT_TRUE(shows(Dictio::get("lastRoomJackpot", {{"roomname", Dictio::get(RoomFeed::VELTO_CORAL)}})) &&
              shows("Cora Costa"))
      << texts();
  picture("app_popups_last_winners");
  tapText(Dictio::get(RoomFeed::VELTO_TOUCAN));
  EXPECT_TRUE(shows("Tuca Costa") && !shows("Cora Costa"));
  EXPECT_GT(middleOf(*findText("ZOE L.")).x, 500) << "a single name stands in the last column";
  closeScreens();

  panel.trigger();
  // One answer is left out this time, so the panel has to stop waiting by itself.
  answerJackpot(RoomFeed::VELTO_TOUCAN, "Tuca", 0);
  ASSERT_TRUE(opens(panel, 10)) << "with what has come";
  // Both winners are called Costa. None may show: the room in front has had no answer, and its
  // earlier result must not come back.
  EXPECT_FALSE(shows("Costa"));
}

TEST_F(BingoPopupsTest, AutoBuyIsTurnedOnAndOff) {
  enterBingoRoom();
  std::string told;
  screens().AUTO_BUY_POPUP.trigger(nullptr, {&*VeltoBingoo::ME, Handler{game.get(), [&] { told += "on "; }}});
  ASSERT_TRUE(opens(screens().AUTO_BUY_POPUP));
  picture("app_popups_auto_buy");
  tapText(Dictio::get("activate"));
  hud<BingoServices>()->showAutoBuyButton({game.get(), [&] { told += "off"; }}, *VeltoBingoo::ME);
  hud<BingoServices>()->updateAutoBuyInfo(4, 3, true);
  EXPECT_TRUE(shows(Dictio::get("specialCard") + " (3)"));
  hud<BingoServices>()->updateAutoBuyInfo(1, 3);
  tapText("1 " + Dictio::get("Card") + " (3)");
  ASSERT_TRUE(opens(screens().BINGO_VICTORY_HISTORY));
  EXPECT_EQ(heard("bwlpr").size(), 1u);

  // Prize number i is worth 1111 * i coins, so each row is known by its amount. The second has 9
  // cash as well.
  auto answer = [](const char* room, int count) {
    auto history = make<bingo::BingoWinnerLastPrizes>();
    history->roomId = room;
    for (int i = 1; i <= count; ++i) {
      history->prizes.push_back(
          received<bingo::BingoWinnerLastPrize>(DATE, "FULL", make<StatsMoney>(i == 2 ? 9 : 0, 1111 * i)));
    }
    hud<BingoServices>()->notifyBingoWinnerLastPrizes(history);
  };
  answer(RoomFeed::VELTO_CORAL, 7);
  // The same answer again must not double the rows, and the empty one for the other room must not
  // clear them.
  answer(RoomFeed::VELTO_CORAL, 7);
  answer(RoomFeed::VELTO_TOUCAN, 0);
  picture("app_popups_victory_history");
  EXPECT_EQ(
      findAll<TextField>([](auto& text) { return text.text() == TextUtils::formatNumber(5555); }).size(), 1u);
  // Five rows fit, so the sixth prize, 6666, is left out. 2222 is missing as well, since the prize
  // that also has cash does not show its coins.
  EXPECT_FALSE(shows(TextUtils::formatNumber(6666)) || shows(TextUtils::formatNumber(2222)));
  tapText(Dictio::get("deactivate"));
  // The order matters: the handler of the popup ran once on activating, and that of the button
  // once on deactivating.
  EXPECT_EQ(told, "on off");
  hud<BingoServices>()->hideAutoBuyButton(false);
  EXPECT_FALSE(find<AutoBuyButton>());
}
