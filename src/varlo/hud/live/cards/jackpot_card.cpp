/*
 * Shows jackpot winners on a card and moves from one to the next. feeds() supplies the list,
 * onUpdate draws the current winner, and a delayed call named "animCards" leads to showNext, which
 * plans its own successor. The index and the plate in `winner_` are shared by both ways of
 * drawing, so an update in between keeps the place in the list.
 */
#include "varlo/hud/live/cards/jackpot_card.h"

#include <algorithm>

#include "domain/player/player_annex.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "varlo/assets/common_assets.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/features/bingo/jackpots.h"
#include "varlo/hud/live/card_widgets.h"
#include "view/animation/packed_movie.h"
#include "view/images/photo.h"

namespace varlo {

namespace {
// The middle of the winner's plate at rest, from which showNext also measures its movement.
constexpr double WINNER_Y = 200;
}  // namespace

void JackpotFeedFeatureCard::build() {
  backgroundImg->removeChildren(0, -1, true);
  if (includeBg_) {
    setBackground("feature_jackpot_bg");
  } else {
    backgroundImg->addComp(RoundQuad::drawRoundQuad(CARD_WIDTH, CARD_HEIGHT, 28, 0x7A1457));
  }
  addLights();
}

void JackpotFeedFeatureCard::addLights() {
  // One set of movie data feeds two players. The negative SCALE_X mirrors the second, so that the
  // lights face each other, 24 from either edge.
  auto movie = PackedMovie::read(VarloCommonAssets::ME->getBytes("JackpotFeedLights"));
  for (int side : {1, -1}) {
    MovieSetup setup{.scale = 0.5, .fps = 30, .id = side > 0 ? "JackpotFeedLight1" : "JackpotFeedLight2"};
    backgroundImg
        ->addComp(make<MorveskMovieBytes>(movie, setup),
                  {{SCALE_X, side * 0.94}, {SCALE_Y, 0.94}, {X, side > 0 ? 24 : CARD_WIDTH - 24}, {Y, 17}})
        ->play();
  }
}

/// The jackpots that can be shown, beginning with the newest.
std::vector<Ref<JackpotFeed>> JackpotFeedFeatureCard::feeds() const {
  if (!JackpotFeeds::ME) return {};
  // Works on a copy, so that erasing and reversing leave the shared list alone. A single game may
  // yield a null entry, which the next line removes.
  auto all = gamee_ ? std::vector{JackpotFeeds::ME->getJackpotFeed(*gamee_)} : JackpotFeeds::ME->feeds;
  // addWinner dereferences the winner, the money and the game without a test, so incomplete
  // entries must go here.
  std::erase_if(all, [](const auto& feed) { return !feed || !feed->uinfo || !feed->money || !feed->gamee; });
  std::ranges::reverse(all);
  return all;
}

/// Shows the jackpot at `currentIndex_` in the list. An update does not set this index to 0, because the card
/// would then return to the first jackpot each time.
void JackpotFeedFeatureCard::onUpdate() {
  addTitle(Dictio::upper("bingoAces"), 130, CARD_WIDTH - 130);
  addLine({130, 68, CARD_WIDTH - 260, 44}, Dictio::upper("lastJackpot"), 28);
  auto all = feeds();
  if (all.empty())
    return void(addLine({130, WINNER_Y - 40, CARD_WIDTH - 260, 70}, Dictio::upper("noRecentWinner"), 36));
  // The list may have become shorter: index 4 in a list of 3 becomes 1. The empty list has to be
  // handled before this, since the remainder by 0 is undefined.
  currentIndex_ %= all.size();
  winner_ = addWinner(*all[currentIndex_]);
  // Starts the rotation only if it is not running yet, otherwise each update would add another
  // wait.
  if (all.size() > 1 && !delayRunning("animCards")) awaitNext(3);
}

Ref<Component> JackpotFeedFeatureCard::addWinner(const JackpotFeed& feed) {
  constexpr int WIDE = 500, HIGH = 140, PHOTO = 112, WORDS = PHOTO + 30;
  auto plate = contentHolder->addComp();
  plate->addComp(RoundQuad::drawRoundQuad(WIDE, HIGH, 28, 0xFFF6DF));
  plate->addComp(make<Photo>(PHOTO), {{X, 14}, {Y, 14}})->setPortrait(*feed.uinfo);
  plate->addText(WIDE - WORDS - 14, 50, feed.uinfo->displayName(), Fonts::BOOGALOO,
                 Lettering::line(34, Lettering::DARK), {{X, WORDS}, {Y, 4}});
  plate->addComp(make<MoneyLine>(*feed.money, 38, Lettering::NIGHT), {{X, (WORDS + WIDE - 14) / 2}, {Y, 76}});
  plate->addText(WIDE - WORDS - 14, 36, upperCase(feed.gamee->longName()), Fonts::BOOGALOO,
                 Lettering::line(24, Lettering::RED), {{X, WORDS}, {Y, 100}});
  // The pivot in the middle lets showNext scale the plate around its centre.
  setDynamics(plate, {{PIVOT_X, WIDE / 2}, {PIVOT_Y, HIGH / 2}, {X, CARD_WIDTH / 2}, {Y, WINNER_Y}});
  return plate;
}

void JackpotFeedFeatureCard::awaitNext(double seconds) {
  delayCall("animCards", juggler->delayCall({this, &JackpotFeedFeatureCard::showNext}, seconds));
}

void JackpotFeedFeatureCard::showNext() {
  auto all = feeds();
  // The list is read anew at each turn; with fewer than two entries the rotation ends here, and a
  // later update can start it again.
  if (all.size() < 2) return void(destroyCall("animCards"));
  currentIndex_ = (currentIndex_ + 1) % all.size();
  // From here on `winner_` is the new plate and `outgoing` the old one; both stay on the card for
  // half a second, until the old one has faded and is disposed.
  auto outgoing = std::exchange(winner_, addWinner(*all[currentIndex_]));
  playSteps({
      {0.0, winner_, {{Y, WINNER_Y - 30}, {ALPHA, 0}, {SCALE, 0.9}}},
      {0.0, 0.5, winner_, {{Y, WINNER_Y}, {ALPHA, 1}, {SCALE, 1}}},
      {0.0, 0.5, outgoing, {{Y, WINNER_Y + 30}, {ALPHA, 0}, {SCALE, 0.9}}},
      {0.5, {outgoing.get(), &Component::dispose}},
  });
  awaitNext(5);
}

}  // namespace varlo
