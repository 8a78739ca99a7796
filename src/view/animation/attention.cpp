#include "view/animation/attention.h"

#include <algorithm>

#include "domain/player/player_info.h"
#include "qorbin/log/errors.h"

namespace view {

// --- whose turn it is

void ActionCallEffect::add(Component& comp, const ActionEffectable& wish, int delayInSecs) {
  if (delayInSecs < 2) throw MorveskError("min delayInSecs should be 2");
  comps_.push_back({&comp, &wish, delayInSecs, ++enrolled_});
  if (comps_.size() == 1) Animatables::play(static_cast<Animatable*>(this));
}

ActionCallEffect::Unit* ActionCallEffect::find(const Component& comp) {
  auto unit = std::ranges::find(comps_, &comp, [](const Unit& unit) { return unit.comp.get(); });
  return unit == comps_.end() ? nullptr : &*unit;
}

void ActionCallEffect::unregister(const Component& comp) {
  if (auto* unit = find(comp)) comps_.erase(comps_.begin() + (unit - comps_.data()));
  juggler->removeTweens(&comp);
}

void ActionCallEffect::resetTimer(const Component& comp) {
  if (auto* unit = find(comp)) unit->seconds = 0;
}

bool ActionCallEffect::walk() {
  std::erase_if(comps_, [](const Unit& unit) { return !unit.comp || unit.comp->isDisposed(); });
  for (auto unit : std::vector(comps_)) {
    auto* comp = unit.comp.get();
    // An effect may remove entries from the list `comps_`, so this loop runs over a copy of the list. Skip
    // the entries that have been removed.
    auto mine = std::ranges::find(comps_, unit.id, &Unit::id);
    if (!comp || mine == comps_.end() || ++mine->seconds < mine->period) continue;
    mine->seconds = 0;
    if (forceBumping || (comp->hasVisibleArea() && unit.wish->shouldEffect() && forNewPlayers()))
      doEffect(*comp);
  }
  return comps_.empty();
}

bool ActionCallEffect::forNewPlayers() const { return PlayerInfo::ME->loginCount < 25; }

// --- the bump

namespace {

/// Moves the control while it grows, so that its middle stays where it was. A control with a pivot is not
/// moved, because it grows around that point.
void align(Component& comp, const Rectangle& initial) {
  auto now = comp.bounds();
  if (comp.pivotX() == 0) comp.x(comp.x() + initial.x + initial.width / 2 - now.x - now.width / 2);
  if (comp.pivotY() == 0) comp.y(comp.y() + initial.y + initial.height / 2 - now.y - now.height / 2);
}

}  // namespace

void BumpingEffect::doEffect(Component& comp) {
  juggler->removeTweens(&comp);
  auto aligned = Handler(&comp, [&comp, initial = comp.bounds()] { align(comp, initial); });
  std::vector<Ref<Tween>> bumps;
  for (double scale : {1.05, 0.96, 1.0, 0.96, 1.0}) {
    bumps.push_back(MTween->to(&comp, INTERVAL, {{SCALE_X, scale}, {SCALE_Y, scale}, {ON_UPDATE, aligned}}));
  }
  MTween->timeline(bumps)->play();
}

}  // namespace view
