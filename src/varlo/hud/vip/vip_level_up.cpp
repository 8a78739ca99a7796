/*
 * Draws the header band with the gem of the player's level, and plays the animation for a newly
 * reached one. The animation creates its images and texts at the start, puts their movements and
 * effects into one list of timed steps and plays it. The callback `ended` is the last step.
 * `clear` stops the steps and removes everything, and `start` calls it first, so each run begins
 * with an empty component.
 */
#include "varlo/hud/vip/vip_level_up.h"

#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/hud_particle.h"
#include "varlo/components/lettering.h"
#include "varlo/features/vip/vip_levels.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/hud/vip/vip_cards.h"
#include "varlo/hud/vip/vip_screen.h"

namespace varlo {

// --- the header

void VipHeader::draww() {
  band_ = addQuad(VipScreen::WIDTH, 125, VipLevel::of(0).color);
  addImage("vip_topbg");
  addText(220, 110, Dictio::upper("vip"), Fonts::BOOGALOO, Lettering::line(88, Lettering::ON_BLUE),
          Lettering::around(VipScreen::WIDTH / 2 - 40, 58));
  mark_ = addComp({{X, MARK.x}, {Y, MARK.y}});
}

void VipHeader::update() {
  const auto& status = VipStatus2::now();
  // An expired status takes the colour and the gem of level 0. If the player is neither VIP nor
  // expired, the band stays without a gem.
  const auto& level = VipLevel::of(status.expired() ? 0 : status.stars);
  band_->color(level.color);
  mark_->removeChildren(0, -1, true);
  if (status.vip() || status.expired()) mark_->addImage(level.gem, {{CENTER_PIVOTS, true}, {SCALE, 0.8}});
}

Point VipHeader::getStoneGlobalPosition() const { return localToGlobal(MARK); }

// --- the celebration

namespace {
constexpr Point GEM_STAGE{0, 450};
constexpr Point BENEFIT_PLACES[] = {{-190, 680}, {-190, 215}, {190, 290}, {190, 605}};
constexpr double GEM_ARRIVES = 1.7, BENEFIT_PACE = 0.7;
}  // namespace

void VipAnimaLevelUp::start(int level, Point timelineStone, Point headerStone, Callback<> ended) {
  clear();
  show();
  // Both points are in stage coordinates, but the images below are children of this component and
  // need local ones.
  Point from = globalToLocal(timelineStone), home = globalToLocal(headerStone);
  auto light = addImage("vip_rays", {{CENTER_PIVOTS, true}, {SCALE, 2}, {Y, GEM_STAGE.y}, {ALPHA, 0}});
  auto gem =
      addImage(VipLevel::of(level).gem, {{CENTER_PIVOTS, true}, {SCALE, 0.8}, {X, from.x}, {Y, from.y}});
  burst("vipLvUpFireworks", from, 0.2);

  auto lines = VipInfoCard::linesOf(Dictio::upper(VipLevel::of(level).benefits));
  // There are four places, so further benefits are dropped. The `min` also keeps `resize` from
  // adding empty lines.
  lines.resize(std::min(lines.size(), std::size(BENEFIT_PLACES)));
  // With four lines, `shown` is 1.7 + 0.7 * 5 = 5.2, the gem lands at 6.3 and `ended` runs at 7.0.
  // Without lines these are 2.4, 3.5 and 4.2.
  const double shown = GEM_ARRIVES + BENEFIT_PACE * (1 + std::ssize(lines)), landed = shown + 1.1;
  std::vector<Step> steps{
      {0.0, 0.2, gem, {{SCALE, 1.3}}},
      {0.8, GEM_ARRIVES, gem, {{X, GEM_STAGE.x}, {Y, GEM_STAGE.y}, {SCALE, 1.6}}, "easeInOut"},
      {1.0, GEM_ARRIVES, light, {{ALPHA, 1}}},
      {1.0, landed, light, {{ROTATION, 0.8}}},
      {GEM_ARRIVES,
       {this,
        [this] {
          burst("vipLvUpStarflux", {GEM_STAGE.x, GEM_STAGE.y + 53}, 2);
          burst("vipLvUpConfeti", {0, 110}, 4);
        }}},
      {shown + 0.3, landed, gem, {{X, home.x}, {Y, home.y}, {SCALE, 0.8}}, "easeInOut"},
      {shown + 0.3, landed, light, {{ALPHA, 0}}},
      {landed, {this, [this, home] { burst("vipLvUpFireworks", home, 0.1); }}},
      {landed + 0.7, ended},
  };
  // The first benefit starts at 2.1 and the fourth at 4.2. The fourth text is complete at 4.7,
  // before the gem leaves at 5.5.
  for (int slot = 0; slot < std::ssize(lines); ++slot) {
    addBenefit(steps, slot, lines[slot], GEM_ARRIVES + 0.4 + BENEFIT_PACE * slot);
  }
  playSteps(std::move(steps));
}

/// Adds a benefit: a comet flies from the gem to the benefit's position, where the text then appears.
void VipAnimaLevelUp::addBenefit(std::vector<Step>& steps, int slot, const std::string& text, double at) {
  Point place = BENEFIT_PLACES[slot];
  auto words = addText(370, 96, text, Fonts::BOOGALOO, Lettering::lines(36, {0xFFFF00, 0x142250}),
                       Lettering::around(place.x, place.y), {{ALPHA, 0}});
  // The effect itself stays at the origin and its emitter moves from the gem's height to the
  // benefit within 0.2, before the text starts to appear at 0.3. An effect without a particle is
  // skipped.
  auto launch = [this, place] {
    for (auto name : {"vipLvUpCometTrail", "vipLvUpComet"}) {
      auto comet = burst(name, {}, 0.2)->particle();
      if (!comet) continue;
      comet->set(EMITTER_Y, GEM_STAGE.y);
      MTween->to(comet, 0.2, {{EMITTER_X, place.x}, {EMITTER_Y, place.y}}, "linear", true);
    }
  };
  steps.push_back({at, {this, launch}});
  steps.push_back({at + 0.3, at + 0.5, words, {{ALPHA, 1}}});
  steps.push_back({at + 0.3, {this, [this, place] { burst("vipLvUpFireworks", place, 0.1); }}});
}

Ref<HudParticle> VipAnimaLevelUp::burst(const char* name, Point place, double seconds) {
  auto particle = make<HudParticle>(name, this, static_cast<int>(place.x), static_cast<int>(place.y));
  particle->start(seconds);
  // The list holds a reference to each effect until `clear`.
  return particles_.emplace_back(particle);
}

void VipAnimaLevelUp::clear() {
  stopSteps();
  particles_.clear();
  removeChildren(0, -1, true);
  hide();
}

}  // namespace varlo
