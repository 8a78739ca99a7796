/*
 * Adds to the platform's juggler a queue of calls for the end of a frame, the removal of tweens by
 * a list of targets, and a count of what is running. On creation it joins the juggler of the
 * current layer, if there is one.
 */
#include "view/animation/juggler.h"

#include <algorithm>
#include <map>

#include "platform/scene/layer.h"
#include "qorbin/log/utils.h"

namespace view {

MorveskJuggler::MorveskJuggler() {
  if (auto* layer = Layer::current()) layer->juggler().add(*this);
}

void MorveskJuggler::dispatchNextFrame(Callback<> call) {
  if (!call) throw Error("closure cannot be null");
  nextFrame_.push_back(std::move(call));
}

void MorveskJuggler::removeTweenList(std::span<const Object* const> targets) {
  for (std::size_t i = slots_.size(); i-- > 0;) {
    auto* tween = dynamic_cast<Tween*>(slots_[i].animatable);
    if (tween && std::ranges::find(targets, tween->target()) != targets.end()) remove(tween);
  }
}

void MorveskJuggler::advanceTime(double seconds) {
  Juggler::advanceTime(seconds);
  // Use an index, because a call may add further calls to the list `nextFrame_`. An iterator would then be
  // invalid.
  for (std::size_t i = 0; i < nextFrame_.size(); ++i) {
    // Moved out first, because the call may add to `nextFrame_`, and a growing vector would
    // relocate the callback while it runs. A call added this way is still made in the same frame.
    auto call = std::move(nextFrame_[i]);
    guarded([&] { call(); });
  }
  nextFrame_.clear();
}

void MorveskJuggler::dump() const {
  std::map<std::string_view, int> counts;
  for (const auto& slot : slots_) {
    if (slot.animatable) ++counts[classOf(*slot.animatable->asObject())];
  }
  std::string text;
  for (auto [name, count] : counts) text += std::string(name) + "=" + std::to_string(count) + "\n";
  Utils::print(text);
}

}  // namespace view
