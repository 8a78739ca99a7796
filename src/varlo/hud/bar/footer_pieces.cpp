/*
 * Draws the two pieces that the footer can show, the level with its progress bar and the free
 * coins with their countdown, and the collect button that both use. `draww` creates the children
 * that `update` later fills, so it must have run before the first update. A press goes through
 * `onCollect`, which first marks the button as taken and then tells a controller to collect; the
 * next `update` with a prize to collect makes the button usable again. The base piece places the
 * offer and stops the shared particle effects at the end.
 */
#include "varlo/hud/bar/footer_pieces.h"

#include "domain/player/player_info.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/countdown_text.h"
#include "varlo/components/lettering.h"
#include "varlo/features/rewards/singles_bonus.h"
#include "varlo/hud/bar/footer.h"
#include "varlo/hud/bar/footer_offers.h"
#include "view/text/dynamic_text.h"

namespace varlo {

// --- the button

void FooterCollectButton::draww() {
  SinkingPlate::draww();
  // Both looks get the same layout. The returned text field is the one for the prize, so that
  // `update` can write the number into either look.
  auto dress = [](Component& look, const char* plate, Lettering::Ink ink) {
    look.addImage(plate);
    look.addDynamicText(120, 34, "collect", true, Fonts::PTSANS_BOLD, Lettering::line(20, ink),
                        {{X, 6}, {Y, 6}});
    return look.addText(76, 44, "", Fonts::PTSANS_BOLD, Lettering::line(28, ink), {{X, 48}, {Y, 33}});
  };
  const Props coin{{SCALE, 0.85}, {X, 13}, {Y, 38}};
  off_ = addComp();
  offPrize_ = dress(*off_, "btfooter_off", {0xE9F1FA, 0x44536A});
  off_->addImage("ficha_lvup_bottomhud_off", coin);
  on_ = addComp({{VISIBLE, false}});
  onPrize_ = dress(*on_, "bonus_collect_bt", Lettering::ON_GREEN);
  coin_ = on_->addImage("ficha_lvup_bottomhud", coin);
  glow_ = make<SinglesHudParticle>("singles_bonus_colect_glow", on_.get(), 66, 45);
  glow_->addFirst = true;
  disable();
}

void FooterCollectButton::update(bool on, int prize) {
  for (const auto& text : {offPrize_, onPrize_}) text->text(TextUtils::formatNumber(prize));
  on_->visible(on);
  off_->visible(!on);
  // Brings back the coin that `taken` hid after the last press.
  show(coin_);
  if (on) {
    glow_->start();
  } else {
    glow_->stop();
  }
  enabled(on);
}

void FooterCollectButton::taken() {
  hide(coin_);
  disable();
}

// --- what both pieces have

void SinglesFooterComp::checkState() { showOffer(FooterOffer::pick()); }

void SinglesFooterComp::showOffer(Ref<TouchableComponent> offer) {
  if (offer_) offer_->dispose();
  // Position 1 puts the offer just above the background, child 0, and under the rest of the piece.
  // Each `draww` must therefore add the background first. Its height is also used below: with a
  // background of 110 and an offer of 90, y is 110 - 90 - 2 = 18.
  offer_ = addCompAt(1, std::move(offer), {{NAME, "offer"}, {X, 423}});
  offer_->y(getChildAt(0)->height() - offer_->height() - 2);
}

void SinglesFooterComp::dispose() {
  // Stop the particle effects of the button and the chips. A stopped effect returns to the common pool, and
  // can be used again.
  if (collect_) collect_->update(false, 0);
  if (chips_) chips_->stop();
  TouchableComponent::dispose();
}

// --- the level

void FooterLevel::draww() {
  addImage("lv_up_bottomhud_bg");
  addDynamicText(200, 46, "singleslevel1", true, Fonts::PTSANS_BOLD, Lettering::lines(16),
                 {{X, 81}, {Y, 15}});
  auto bar = addComp({{X, 83}, {Y, 62}, {SCALE_X, 0.79}, {SCALE_Y, 0.9}});
  bar->addImage("lv_up_bar");
  // Starts at width 0. `update` uses its `percent` directly as the horizontal scale, so 1 is a
  // full bar and 0.5 is half of it.
  fill_ = bar->addObject(RoundQuad::drawGradientQuad(240, 24, 0xFFE27A, 0xF0A21C),
                         {{X, 3}, {Y, 3}, {SCALE_X, 0}});
  addImage("lv_up_container", {{X, 4}, {Y, 17}});
  addDynamicText(48, 24, "singleslevel0", true, Fonts::PTSANS_BOLD, Lettering::line(13),
                 {{ALPHA, 0.75}, {X, 18}, {Y, 29}});
  level_ = addText(50, 46, "", Fonts::PTSANS_BOLD, Lettering::line(28), {{NAME, "level"}, {X, 17}, {Y, 39}});
  collect_ = addComp<FooterCollectButton>(
      {{NAME, "collect"}, {X, 284}, {Y, 5}, {CLICK, {this, &FooterLevel::onCollect}}});
  chips_ = make<SinglesHudParticle>("singles_bonus_chips", this, 350, 30);

  // Up to the fifth login the player first sees how to play, and the random offers start 120
  // seconds later.
  if (PlayerInfo::ME->loginCount > NEWCOMER_LOGINS) return checkState();
  showOffer(make<FooterHowToPlay>());
  delayCall2({this, &FooterLevel::checkState}, OFFER_STAYS);
}

void FooterLevel::checkState() {
  SinglesFooterComp::checkState();
  // Each run schedules the next, which keeps the offers changing.
  delayCall("offer", juggler->delayCall({this, &FooterLevel::checkState}, OFFER_STAYS));
}

void FooterLevel::update(int level, double percent, bool hasBonusToCollect, int bonusPrize) {
  level_->text(std::to_string(level));
  fill_->scaleX(percent);
  collect_->update(hasBonusToCollect, bonusPrize);
}

void FooterLevel::onCollect() {
  // Comes before the collecting, so that an `update` sent during it is not undone by `taken`.
  collect_->taken();
  SinglesFooterController::ME->levelBonusCollect();
}

// --- the free coins

void FooterBonus::draww() {
  addImage("bonus_bottomhud_bg");
  auto movie =
      PackedMovie::read(SinglesHudAssets::ME->getBytes("footerBonusTreasure"), "footerBonusTreasure");
  treasure_ = addComp(make<MorveskMovieBytes>(movie, MovieSetup{.scale = 0.5, .fps = 30}),
                      {{SCALE_X, -1}, {X, 215}, {Y, 8}, {VISIBLE, false}});

  waiting_ = addComp();
  waiting_->addImage("ficha_lvup_bottomhud", {{X, 26}, {Y, 24}});
  prize_ = waiting_->addText(86, 44, "", Fonts::PTSANS_BOLD, Lettering::line(28, Lettering::ON_BLUE),
                             {{X, 4}, {Y, 62}});
  waiting_->addImage("bau_bonus_off", {{SCALE_X, -1}, {X, 208}, {Y, 19}});
  waiting_->addDynamicText(210, 32, "singlesbonus0", true, Fonts::PTSANS_BOLD,
                           Lettering::line(18, Lettering::CREAM), {{X, 209}, {Y, 19}});
  countdown_ = waiting_->addObject(make<CountdownText>(210, 66, Fonts::PTSANS_BOLD, &countdownText),
                                   Lettering::line(44), {{NAME, "countdown"}, {X, 209}, {Y, 39}});
  sparkle_ = make<SinglesHudParticle>("singles_bonus_unavailable", this, 150, 50);

  collect_ = addComp<FooterCollectButton>(
      {{NAME, "collect"}, {X, 244}, {Y, 17}, {VISIBLE, false}, {RELEASE, {this, &FooterBonus::onCollect}}});
  chips_ = make<SinglesHudParticle>("singles_bonus_chips", this, 310, 30);
  checkState();
}

void FooterBonus::update(bool hasBonusToCollect, int bonusPrize, int seconds) {
  // A time of 0 or less counts as available even without the flag, so no countdown starts from a
  // time already over.
  bool available = hasBonusToCollect || seconds <= 0;
  // Kept for the end of the countdown, when the callback below calls `update` with no new prize at
  // hand.
  lastPrize_ = bonusPrize;
  prize_->text(TextUtils::formatNumber(bonusPrize));
  waiting_->visible(!available);
  treasure_->visible(available);
  collect_->visible(available);
  collect_->update(available, bonusPrize);
  if (available) {
    countdown_->stop();
    treasure_->play();
    sparkle_->stop();
  } else {
    treasure_->stop();
    sparkle_->start();
    countdown_->startSeconds(seconds, {this, [this] { update(true, lastPrize_); }});
  }
}

std::string FooterBonus::countdownText(std::int64_t seconds) {
  auto twoDigits = [](std::int64_t number) { return TextUtils::headWithZeros(2, number); };
  // 3725 seconds give 1 hour, 3725 % 3600 / 60 = 2 minutes and 5 seconds, so 1:02'05. The hours
  // are not padded and do not wrap after a day: 90000 gives 25:00'00.
  return std::to_string(seconds / 3600) + ":" + twoDigits(seconds % 3600 / 60) + "'" +
         twoDigits(seconds % 60);
}

void FooterBonus::onCollect() {
  collect_->taken();
  SinglesBonusController::ME->collect();
}

}  // namespace varlo
