/*
 * Draws a row of VIP level cards joined by progress bars on a track that can be paged sideways,
 * and moves a marker with the player's portrait along it. `update` stops the running steps and
 * schedules `setUp`, which reads the current status, puts each leg into its state and lets
 * `travel` animate the leg to the next level. After that animation `checkLevelUp` announces a
 * pending level. `cards_` starts at level 0 but `legs_` at level 1, so the leg to a level has the
 * index `level - 1`.
 */
#include "varlo/hud/vip/vip_timeline.h"

#include "domain/player/player_info.h"
#include "varlo/components/hud_particle.h"
#include "varlo/components/scroll/paged_strip.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/hud/vip/vip_cards.h"
#include "varlo/hud/vip/vip_screen.h"
#include "varlo/sounds/touch_sounds.h"
#include "varlo/sounds/varlo_sounds.h"
#include "view/images/photo.h"

namespace varlo {

namespace {

// `LEG` is the distance between neighbouring points and also the width of a full bar.
constexpr int TRACK_Y = 160, LEG = 375;
/// The length of a progress bar at 0 percent. The picture of the current level covers this part, so the bar
/// looks empty.
constexpr int BAR_INSET = 26;

/// The position of a level's point on the timeline. Level 0 is the timeline's start.
constexpr int pointOf(int level) { return 266 + LEG * level; }
/// Where the timeline must be, so that the part leading to `level` is in the middle of the screen.
constexpr int trackPlaceFor(int level) { return LEG / 2 + 1 - pointOf(level); }

}  // namespace

void VipTimeline::draww() {
  addImage("vip_bg1");
  // The outer component sits in the middle of the page, so the track's own x counts from there.
  // For level 1, `trackPlaceFor` gives 188 - 641 = -453, which brings the middle of the leg from
  // 266 to 641 to the centre.
  track_ = addComp<TouchableComponent>({{X, VipScreen::WIDTH / 2}})
               ->addComp<TouchableComponent>({{NAME, "track"}});
  track_->addQuad(pointOf(VipLevel::HIGHEST) + 2 * LEG, 520, 0, {{ALPHA, 0}, {X, -LEG / 2}});
  for (int level = 1; level <= VipLevel::HIGHEST; ++level) {
    const Props place{{PIVOT_Y, 13}, {X, pointOf(level - 1)}, {Y, TRACK_Y}};
    track_->addImage("vip_bar1", place, {{WIDTH, LEG}});
    legs_[level - 1].bar = track_->addImage("vip_bar2", place, {{WIDTH, 0}});
  }
  for (int level = 0; level <= VipLevel::HIGHEST; ++level) drawCard(level);
  track_->addImage("start_point", {{CENTER_PIVOTS, true}, {X, pointOf(0)}, {Y, TRACK_Y}});
  for (int level = 1; level <= VipLevel::HIGHEST; ++level) drawLeg(level);

  marker_ = track_->addComp({{NAME, "marker"}, {X, pointOf(0)}, {Y, TRACK_Y - 88}});
  auto photo = marker_->addComp(make<Photo>(82), {{X, -41}, {Y, -47}});
  if (const auto& user = PlayerInfo::ME->uinfo) photo->setPortrait(*user);
  frame_ = marker_->addImage("vip_photo", {{CENTER_PIVOTS, true}});
  shine_ = make<HudParticle>("vipRiseBarShine", marker_.get(), 0, 88);
  // The stones come to the top last, so the marker passes behind them.
  for (const auto& leg : legs_) track_->topChild(leg.stone);

  addImage("vip_bgmask2")->touchable(false);
  addImage("vip_bgmask1", {{X, VipScreen::WIDTH - 120}})->touchable(false);
  pages_ = make<PagedStrip>(track_, 406);
  // Higher levels need a smaller x, so the place of the highest level is the lower limit.
  pages_->limits(trackPlaceFor(VipLevel::HIGHEST), trackPlaceFor(1));
  Sounds::ME->playFx(SoundID::MIRSOLEN_VIP_SCREEN);
}

void VipTimeline::drawCard(int level) {
  auto choose = [this, level] {
    TouchSounds::softClick();
    CARD_CHOSEN.dispatch(level);
  };
  cards_.push_back(track_->addComp(make<VipInfoCard>(level), {{NAME, "card" + std::to_string(level)},
                                                              {X, pointOf(level)},
                                                              {Y, TRACK_Y + 205},
                                                              {CLICK, {this, choose}}}));
}

void VipTimeline::drawLeg(int level) {
  const Props place{{X, pointOf(level)}, {Y, TRACK_Y}};
  auto& leg = legs_[level - 1];
  track_->addImage("check_point1", {{CENTER_PIVOTS, true}}, place);
  leg.reached = track_->addComp(place, {{VISIBLE, false}});
  leg.reached->addImage("check_point2", {{CENTER_PIVOTS, true}});
  leg.reached->addImage(VipLevel::of(level).gem, {{CENTER_PIVOTS, true}, {SCALE, 0.665}});
  leg.stone = track_->addComp(make<VipNextStone>(level), place);
}

void VipTimeline::update() {
  stopSteps();
  delayCall("setUp", juggler->delayCall({this, &VipTimeline::setUp}, 0.01));
}

void VipTimeline::setUp() {
  const auto& status = VipStatus2::now();
  for (const auto& card : cards_) card->update();
  pages_->placeAt(trackPlaceFor(std::min(status.stars + 1, VipLevel::HIGHEST)));
  frame_->texture(Picture(VipLevel::of(status.stars).photoFrame).texture());
  // Otherwise the marker stays where it is, and `travel` moves it from there.
  if (firstSetup_ || status.opalVip()) marker_->x(pointOf(status.stars));
  for (int level = 1; const auto& leg : legs_) {
    bool reached = level <= status.stars;
    leg.reached->visible(reached);
    leg.stone->visible(!reached);
    leg.stone->clear();
    // The bar to the next level keeps its width, so that `travel` can continue from it. With 2
    // stars, bars 1 and 2 are full, bar 3 is left alone and the rest are empty.
    if (reached || level > status.stars + 1) leg.bar->width(reached ? LEG : 0);
    ++level;
  }
  showTerm();
  if (const auto* next = status.nextVipCriterium()) {
    if (status.expired()) {
      travel(status.maintenanceGlimlets, next->maintenanceGlimlets);
    } else {
      travel(status.levelGlimlets, next->glimlets);
    }
  }
  firstSetup_ = false;
}

void VipTimeline::showTerm() {
  const auto& status = VipStatus2::now();
  if (!status.expirable()) return;
  int days = status.expired() ? 0 : status.daysToExpire();
  // A term that grows means a renewal. An expired level counts as 0 days, so a renewal after that
  // is noticed too. Once set, the flag stays set.
  renewed_ |= daysToExpire_ && days > *daysToExpire_;
  daysToExpire_ = days;
  if (status.expired()) return cards_[1]->setAsExpired();
  if (days <= 10) return cards_[1]->setAsExpiring();
  if (renewed_) cards_[1]->setAsRenewed();
}

void VipTimeline::travel(int progress, int target) {
  // Without a target, progress above 0 fills the bar. Otherwise 50 of 200 gives 0.25 and a length
  // of 26 + 349 * 0.25 = 113.25.
  double fraction = target > 0 ? std::clamp(double(progress) / target, 0., 1.) : progress > 0;
  double length = BAR_INSET + (LEG - BAR_INSET) * fraction;
  const auto& leg = nextLeg();
  leg.stone->update(progress, target);
  if (length > std::max<double>(leg.bar->width(), BAR_INSET) + 1) {
    if (!firstSetup_) Sounds::ME->playFx(SoundID::MIRSOLEN_VIP_RISE_BAR);
    shine_->stop();
    shine_->start(2, 0.3);
  }
  playSteps({{0.3, 2.3, leg.bar, {{WIDTH, length}}},
             {0.3, 2.3, marker_, {{X, leg.bar->x() + length}}},
             {2.3, {this, &VipTimeline::checkLevelUp}}});
}

void VipTimeline::checkLevelUp() {
  const auto& status = VipStatus2::now();
  if (!status.canUpgrade() || !status.pendingUpgrade) return;
  Sounds::ME->playFx(SoundID::MIRSOLEN_VIP_LVL_UP);
  LEVEL_REACHED.dispatch();
}

const VipTimeline::Leg& VipTimeline::nextLeg() const {
  // At the highest level there is no further leg, so the last one is used.
  return legs_[std::min(VipStatus2::now().stars, VipLevel::HIGHEST - 1)];
}

Point VipTimeline::getStoneGlobalPosition() const {
  return nextLeg().stone->localToGlobal({0, -VipNextStone::LIFT});
}
void VipTimeline::hideNextStone() { nextLeg().stone->hide(); }

}  // namespace varlo
