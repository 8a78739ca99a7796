/*
 * Draws the small pieces of a tournament display: an amount with its icon, a ranked player's tile
 * in two forms, and a countdown strip. A tile takes picture, name and medal from a post and hands
 * the prize to the amount, which picks the icon and centres the pair. The children are created in
 * `draww`, so that must have run before an update or show method is called. In the time bar,
 * countdown and state texts share one label, and the blinking runs on delayed calls.
 */
#include "varlo/hud/tourneys/bar_pieces.h"

#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/features/tourneys/tourney.h"
#include "varlo/sounds/varlo_sounds.h"
#include "view/images/photo.h"

namespace varlo {

// --- money

void TourneyAmount::draww() {
  const Props sign{{CENTER_PIVOTS, true}, {SMOOTHING, "bilinear"}};
  coin_ = addImage("fichahud_sk", sign, {{SCALE, fontSize_ / 54.}});
  cash_ = addImage("cashinhud_sk", sign, {{SCALE, fontSize_ / 66.}});
  text_ = addText(width_ - fontSize_ - 4, 2 * fontSize_, "", Fonts::RUMPELSTILTSKIN,
                  Lettering::line(fontSize_, {color_, 0}), {{H_ALIGN, "left"}, {Y, -fontSize_}});
  hide();
}

void TourneyAmount::showAmount(std::int64_t amount, bool cash) {
  coin_->visible(!cash);
  cash_->visible(cash);
  text_->text(TextUtils::formatNumber(static_cast<double>(amount)));
  auto& sign = cash ? *cash_ : *coin_;
  // The text is set first, because its measured width counts here. With an icon 20 wide and a text
  // 50 wide, `left` is -37, the icon's centre goes to -27 and the text starts at -14.
  double left = -std::round((sign.width() + 4 + text_->textBounds().width) / 2);
  sign.x(left + sign.width() / 2);
  text_->x(std::round(left + sign.width() + 3));
  show();
}

void TourneyAmount::showMoney(const StatsMoney& money) {
  showAmount(money.cashOnly() ? money.cash : money.coins, money.cashOnly());
}

// --- places

void TourneyPlace::addParts(int width, int pictureTop, int pictureSize, int prizeY) {
  // A tile 116 wide with a picture of 64 gets `left` 26, so the medals start at 10 and overlap the
  // photo's corner.
  int left = (width - pictureSize) / 2;
  photo_ = addComp(make<Photo>(pictureSize), {{X, left}, {Y, pictureTop}});
  medals_ = addComp({{X, left - 16}, {Y, pictureTop - 4}});
  // `showPost` picks a medal by its child index, so this order must match the numbers there.
  for (const char* medal : {"ictorneiomedalha1_sk", "ictorneiomedalha2_sk", "ictorneiomedalha3_sk"}) {
    medals_->addImage(medal, {{SCALE, pictureSize / 150.}, {SMOOTHING, "bilinear"}});
  }
  name_ = addText(width - 6, 34, "", Fonts::PTSANS_BOLD, Lettering::line(18),
                  {{X, 3}, {Y, pictureTop + pictureSize - 6}});
  prize_ = addComp(make<TourneyAmount>(width, 19, 0xFFEEAC), {{X, width / 2}, {Y, prizeY}});
  hide();
}

void TourneyPlace::showPost(const TourneyPost& post) {
  constexpr int PLACES_WITH_A_MEDAL = 25;
  const UserInfo& user = *post.uinfo;
  UserPicture picture = user.annex() ? user.annex()->picture() : UserPicture{};
  std::string looks = picture.uid + "/" + std::to_string(picture.pix);
  // The portrait is set only when user or picture number changes. `looks` contains a slash in any
  // case, so it differs from the empty start value and the first post sets the photo.
  if (std::exchange(pictured_, looks) != looks) photo_->setPortrait(picture);
  name_->text(user.displayName());
  prize_->showMoney(*post.prize);
  // Index 0 gets the first medal, 1 and 2 the second, 3 to 24 the third. From 25 on, -1 matches no
  // child and all three are hidden.
  int medal = post.index == 0 ? 0 : post.index < 3 ? 1 : post.index < PLACES_WITH_A_MEDAL ? 2 : -1;
  for (int i = 0; i < 3; ++i) medals_->getChildAt(i)->visible(i == medal);
  show();
}

void TournamentBarPlayer::draww() {
  background_ = addImage("torneiomeu");
  place_ = addText(WIDTH, 42, "", Fonts::RUMPELSTILTSKIN, Lettering::line(24), {{Y, -4}});
  addParts(WIDTH, 32, 64, 154);
  points_ = addText(WIDTH - 8, 38, "", Fonts::RUMPELSTILTSKIN, Lettering::line(21), {{X, 4}, {Y, 111}});
  const Props waiting{{X, WIDTH - 30}, {ALPHA, 0}};
  up_ = addImage("icsetatorneio1", waiting);
  down_ = addImage("icsetatorneio2", waiting);
}

void TournamentBarPlayer::update(int myIndex, const TourneyPost& post) {
  showPost(post);
  bool own = post.index == myIndex;
  background_->visible(own);
  place_->text("#" + std::to_string(std::int64_t{post.index} + 1));
  points_->text(TextUtils::formatNumber(post.points) + "p");
  for (const auto& text : {place_, name_, points_}) text->color(own ? 0xFFE27A : 0xFFFFFF);
  // Must follow `showPost`, which has just made the prize visible through `showMoney`.
  prize_->visible(!post.prize->nil());
}

void TournamentBarPlayer::showArrow(bool up) {
  constexpr int MIDDLE = 50;
  const auto& arrow = up ? up_ : down_;
  // Y grows downwards. The arrow for a rise starts at 76, fades in until 50 and fades out towards
  // 24; the other one runs from 24 to 76.
  int way = up ? -26 : 26;
  Sounds::ME->playFx(up ? SoundID::TOURNEY_POSITION_UP : SoundID::TOURNEY_POSITION_DOWN);
  playSteps({
      {0.0, up ? down_ : up_, {{ALPHA, 0}}},
      {0.0, arrow, {{ALPHA, 0}, {Y, MIDDLE - way}}},
      {0.0, 0.6, arrow, {{ALPHA, 1}, {Y, MIDDLE}}},
      {0.6, 1.2, arrow, {{ALPHA, 0}, {Y, MIDDLE + way}}},
  });
}

void TournamentPrize::draww() {
  addParts(WIDTH, 0, 54, 92);
  place_ = addText(36, 32, "", Fonts::RUMPELSTILTSKIN, Lettering::line(20, Lettering::OUTLINED),
                   {{X, WIDTH - 36}, {Y, -10}});
}

void TournamentPrize::update(const TourneyPost* post) {
  if (!post) return reset();
  showPost(*post);
  place_->text("#" + std::to_string(std::int64_t{post->index} + 1));
}

// --- the time

std::string TimeBar::timeCode(double milliseconds) {
  auto seconds = static_cast<std::int64_t>(milliseconds / 1000);
  auto two = [](std::int64_t number) { return TextUtils::formatWithHeadingZeros(number, 2); };
  // Parts of a second are cut off. 3725900 ms become 3725 s and give 01:02:05; below 3600 s the
  // hours are left out.
  return (seconds >= 3600 ? two(seconds / 3600 % 24) + ":" : "") + two(seconds / 60 % 60) + ":" +
         two(seconds % 60);
}

void TimeBar::draww() {
  background_ = addQuad(WIDTH, HEIGHT, 0);
  fill_ = addQuad(WIDTH, HEIGHT, 0x278539);
  for (int corner : {0, 1}) fill_->setVertexColor(corner, 0x3DAA4B);
  addImage("torneiotempo", {{X, -4}, {Y, -4}});
  label_ =
      addText(WIDTH - 16, HEIGHT + 12, "", Fonts::RUMPELSTILTSKIN, Lettering::line(23), {{X, 8}, {Y, -6}});
  paint(false);
  showState("tourney");
}

void TimeBar::showTime(double milliseconds, double fraction) {
  if (std::exchange(blinked_, false)) reset();
  label_->text(timeCode(milliseconds));
  // Round to whole units, so that the picture rarely changes and need not be drawn again.
  fill_->scaleX(std::round(fraction * WIDTH) / WIDTH);
}

void TimeBar::showState(const std::string& key) {
  label_->text(Dictio::upper(key));
  fill_->scaleX(0);
}

void TimeBar::startBlink() {
  // The flag outlasts `reset`, so the blinking does not start anew when it has run its 30 seconds.
  if (std::exchange(blinked_, true)) return;
  delayCall("timeBlinking", juggler->delayCall({this, &TimeBar::reset}, 30));
  blink(false);
}

void TimeBar::blink(bool inverted) {
  paint(inverted);
  // Each call plans the next one with the colours swapped, so the chain runs until `reset`
  // destroys the delayed calls.
  delayCall("blink", juggler->delayCall({this, [this, inverted] { blink(!inverted); }}, 0.5));
}

void TimeBar::reset() {
  destroyDelayedCalls();
  paint(false);
}

void TimeBar::paint(bool inverted) {
  constexpr std::uint32_t DARK = 0x142250, LIGHT = 0xFFEEAC;
  background_->color(inverted ? LIGHT : DARK);
  label_->color(inverted ? DARK : LIGHT);
}

}  // namespace varlo
