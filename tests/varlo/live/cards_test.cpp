/*
 * Puts live cards into chosen states one after another, checks the text each one shows, and saves
 * them side by side in two picture sheets. Each row of a table gives a feature, a function that
 * brings about its state, and a text to look for. The loop in `draw` runs the function, lays out
 * that one card, checks it and copies it from the screen into its cell of the sheet. The rows
 * share the state of the controllers, so their order matters: a row with `nothing` shows what the
 * rows before it, or the login, left behind.
 */
#include "domain/features/server_features.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/live/scripted.h"

using namespace varlo;
using enum Feature;

namespace {

// One row of a table. `draw` runs `cause` before it lays out the card, so a cause may change
// controllers but cannot rely on the card being there. A text in `reads` that starts with "NEXT"
// also makes `draw` tap the card first.
struct Look {
  Feature feature;
  std::function<void()> cause;
  std::string reads;  ///< a text that the live card must show
};

class CardSheet : public LiveTest {
 protected:
  /// Draws each of the given live cards alone on the screen, and saves all of them in one picture.
  void draw(const std::string& name, const std::vector<Look>& looks) {
    constexpr int COLUMNS = 3, WIDE = 600, HIGH = 244;
    // Rounds the number of rows up, so that a last row that is not full still gets its space. For
    // 22 looks, (22 + 2) / 3 gives 8 rows, and the sheet is 1800 by 1952.
    Bitmap sheet(COLUMNS * WIDE, static_cast<int>(looks.size() + COLUMNS - 1) / COLUMNS * HIGH, false);
    Main::ME->showPrimary(false);
    int place = 0;
    for (const auto& look : looks) {
      look.cause();
      Main::ME->showPrimary(false);
      // A failure here leaves `draw` at once, so this sheet is not saved, but the calling test
      // goes on to its next sheet.
      ASSERT_EQ(1u, lay({look.feature}).cards().size()) << look.reads;
      // The list of the next rounds or tournaments is hidden until a tap at this place of the card
      // opens it.
      if (look.reads.starts_with("NEXT")) tapCard(730, 150);
      settle();
      pass(0.4);
      EXPECT_TRUE(shows(look.reads)) << look.reads << " in " << texts();
      // The integer division must come before the multiplication. Place 4 is in column 1 and row
      // 1, so its cell begins at 600, 244.
      double left = place % COLUMNS * WIDE, top = place / COLUMNS * HIGH;
      step();
      // Shifts the picture of the screen so that its point 84, 90, where the card's area begins,
      // falls on the corner of the cell.
      sheet.draw(shown(), {1, 0, 0, 1, left - 84, top - 90}, {left, top, WIDE, HIGH});
      ++place;
    }
    picture(name, sheet);
  }
};

}  // namespace

TEST_F(CardSheet, ShowsEveryCardInEveryState) {
  reachLive();
  endPolls();
  await("the chat", [] { return ZuvController::ME->available(); });
  auto nothing = [] {};
  // A negative `secondsToGo` means that the marathon has already ended: -60 is a minute ago.
  auto marathon = [](int minutesToStart, int secondsToGo) {
    reschedule(MarathonController::ME->marathon(), minutesToStart, secondsToGo);
  };
  auto promo = [](int minutesToStart, int secondsToGo) {
    reschedule(PromoController::ME->promo(), minutesToStart, secondsToGo);
  };
  auto letter = [] {
    auto letters = make<InboxxMessages>();
    auto one = make<InboxxMessage>();
    one->title = "News from the fair";
    one->imgUrl = "/commons/inbox/@screen@/inboxDaily.jpg";
    letters->list.push_back(one);
    hearAtLogin(letters);
  };
  // Do not reorder these rows carelessly. The jackpot row that reads "zavi" needs winners, and the
  // row after it replaces them with an empty list. Both "NEXT ROUNDS" rows use the rounds set by
  // the row above them. 77 hours are three days and five hours, hence "03 days".
  draw("app_live_cards_missions",
       {
           {DailyMissionItem, [] { dailyProgress(0, 2); }, "ending in"},
           {DailyMissionItem, [] { dailyProgress(0, 9999, true), dailyProgress(1, 9999); }, "collect"},
           {MarathonItem, [&] { marathon(100, 9000); }, "create team"},
           {MarathonItem, [&] { marathonTeam(777), marathon(0, 77 * 3600); }, "03 days"},
           {MarathonItem,
            [&] { marathonTeam(MarathonController::ME->scores()->points.at(2)->teamId), marathon(0, 2000); },
            "#3"},
           {MarathonItem, [&] { marathon(0, -60); }, "over"},
           {PromoItem, [&] { promo(50, 9000); }, "starts in"},
           {PromoItem,
            [&] {
              promo(0, 9000), promoProgress({9999, 3, 0});
            },
            "complete all"},
           {PromoItem,
            [] {
              // The promotion still runs, because the row before gave it 9000 seconds, so only the
              // progress changes here.
              promoProgress({9999, 9999, 9999}, true);
            },
            "collect"},
           {PromoItem,
            [&] {
              promo(0, 0), promoProgress({9999, 9999, 9999}, true, true);
            },
            "has expired"},
           {TourneyItem, nothing, "starts at"},
           {TourneyItem, nothing, "NEXT TOURNEYS"},
           {TourneyItem, [] { tourney(Tourney::WARMING_UP); }, "soon"},
           {TourneyItem, [] { tourney(Tourney::RUNNING); }, "ends in"},
           {TourneyItem, [] { tourney(Tourney::COOLING_DOWN); }, "3º"},
           {TourneyItem, [] { tourney(Tourney::TERMINATED); }, "is over"},
           {JackpotFeedItem, nothing, "zavi"},
           {JackpotFeedItem, [] { hear(make<JackpotFeeds>()); }, "no recent winner"},
           {SpecialRoundItem, [] { prizeRounds(1); }, "today - 23:00"},
           {SpecialRoundItem, nothing, "NEXT ROUNDS"},
           {MegaSpecialRoundItem, [] { prizeRounds(30); }, "thu - 4:"},
           {MegaSpecialRoundItem, nothing, "NEXT ROUNDS"},
       });
  // The texts follow from the numbers. 4000 seconds are 1 hour, 6 minutes and 40 seconds, shown as
  // 01:06', and 200 seconds are shown as 03'. The jar is full at 600, so 240 reads 40%, while 119
  // is just below a fifth and reads "filling up" without a percentage.
  draw("app_live_cards_offers", {
                                    {LuckySpinItem, nothing, "spin now"},
                                    {LuckySpinItem, [] { luckySpin(4000); }, "next spin in 01:06'"},
                                    {LuckySpinItem, [] { luckySpin(200, true); }, "next spin in 03'"},
                                    {DailyDealItem, nothing, "expires in"},
                                    {DailyDealItem, [] { dealOfTheDay(-5); }, "expired"},
                                    {DailyDealItem,
                                     [] {
                                       // The row before left the deal expired, so it needs time
                                       // again before it can count as bought.
                                       dealOfTheDay(9000);
                                       LastPurchasedDailyDealController::ME->block();
                                     },
                                     "bought"},
                                    {DailyDealItem,
                                     [] {
                                       auto spin = make<DealSpinAvailable>();
                                       spin->available = true;
                                       DealSpinController::ME->execute(spin);
                                     },
                                     "spin now"},
                                    {ZivovoItem, [] { jar(119); }, "filling up"},
                                    {ZivovoItem, [] { jar(240); }, "40%"},
                                    {ZivovoItem, [] { jar(600); }, "100% full"},
                                    {PaymentBonusItem, [] { paymentBonus(5000); }, "+25%"},
                                    {PaymentBonusItem, [] { paymentBonus(-5); }, "expired"},
                                    {PaymentLimitedPromoItem, [] { twoForOne(5000, 0); }, "ends in"},
                                    {PaymentLimitedPromoItem, [] { twoForOne(0, 17); }, "17"},
                                    {PaymentLimitedPromoItem, [] { twoForOne(5000, 0, false); }, "expired"},
                                    {VipDealsItem, [] { VipStatus2::ME->stars = 1; }, "vip store"},
                                    {VipDealsItem, [] { VipStatus2::ME->stars = 3; }, " + "},
                                    {VipStoreItem, nothing, "vip\nstore"},
                                    {InboxxItem, letter, "news from the fair"},
                                    {FriendGiftItem, nothing, "show some love"},
                                });
}
