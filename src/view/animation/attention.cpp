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

void BumpingEffect::doEffect(Component& comp) {
  juggler->removeTweens(&comp);
  // The control moves while it grows, so that its middle stays where it was, and ends at its own place whatever has
  // changed on it meanwhile. One with a pivot grows around that point.
  const auto box = comp.bounds();
  const double x = comp.x(), y = comp.y(), left = x - box.x - box.width / 2, top = y - box.y - box.height / 2;
  auto aligned = Handler(&comp, [&comp, x, y, left, top] {
    if (comp.pivotX() == 0) comp.x(x + left * (comp.scaleX() - 1));
    if (comp.pivotY() == 0) comp.y(y + top * (comp.scaleY() - 1));
  });
  std::vector<Ref<Tween>> bumps;
  for (double scale : {1.05, 0.96, 1.0, 0.96, 1.0}) {
    bumps.push_back(MTween->to(&comp, INTERVAL, {{SCALE_X, scale}, {SCALE_Y, scale}, {ON_UPDATE, aligned}}));
  }
  MTween->timeline(bumps)->play();
}

}  // namespace view
