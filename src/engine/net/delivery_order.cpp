/*
 * Keeps requests that depend on each other in order by giving each lane one open request and a
 * line behind it. A request enters through `mayLeave`, which answers false when it has to wait;
 * `leaveLane` frees the lane and sends the next one through its own source. `note` must see a
 * newer write before `outdated` can tell that an older one is obsolete.
 */
#include "engine/net/delivery_order.h"

#include <algorithm>
#include <optional>

#include "engine/context.h"

namespace engine {

namespace {

using LaneId = std::pair<std::type_index, std::int64_t>;
// The key is the mark itself, not a request's class, so all requests that change money share one
// lane.
const LaneId MONEY_LANE(typeid(ChangesMoney), 0);

/// The request's lane. Requests of one lane are sent one after the other. No value when the request need not
/// wait for others.
std::optional<LaneId> laneOf(const Dto& request) {
  if (isMarked<ChangesMoney>(request)) return MONEY_LANE;
  if (isMarked<Ordered>(request)) return LaneId(typeid(request), 0);
  if (auto* write = dynamic_cast<const Overwritable*>(&request)) {
    return LaneId(typeid(request), write->target());
  }
  return {};
}

}  // namespace

void DeliveryOrder::note(Dto& request) {
  if (request.owner == 0) request.owner = RemoteContext::ME->playerId();
  auto* write = dynamic_cast<const Overwritable*>(&request);
  if (!write) return;
  auto& newest = newest_[{typeid(request), write->target()}];
  // With writes made at 5 and then at 3, 5 stays the newest, and only the one made at 3 is
  // outdated.
  newest = std::max(newest, write->made());
}

bool DeliveryOrder::outdated(const Dto& request) const {
  auto* write = dynamic_cast<const Overwritable*>(&request);
  if (!write) return false;
  auto newest = newest_.find({typeid(request), write->target()});
  return newest != newest_.end() && newest->second > write->made();
}

bool DeliveryOrder::orphaned(const Dto& request) const {
  // Owner 0 means nobody yet: with player 9, a request of owner 7 is left over, one of owner 0 is
  // not.
  bool left = request.owner != 0 && request.owner != RemoteContext::ME->playerId();
  return left && !isMarked<ForWhoeverPlays>(request);
}

bool DeliveryOrder::mayLeave(const Ref<Dto>& request, RemoteDataSource& source) {
  auto id = laneOf(*request);
  if (!id) return true;
  auto& lane = lanes_[*id];
  // The open request itself may pass again, for example when it is repeated.
  if (lane.open && lane.open != request) {
    lane.behind.push_back({request, &source});
    return false;
  }
  lane.open = request;
  return true;
}

void DeliveryOrder::pause(const Ref<Dto>& request) {
  // An `Ordered` request keeps its lane during the pause, so that later ones cannot overtake it.
  if (!isMarked<Ordered>(*request)) leaveLane(request);
}

void DeliveryOrder::finished(const Ref<Dto>& request) {
  request->owner = 0;  // some requests are sent again and again, the next time perhaps by another player
  leaveLane(request);
}

void DeliveryOrder::leaveLane(const Ref<Dto>& request) {
  auto id = laneOf(*request);
  auto found = id ? lanes_.find(*id) : lanes_.end();
  if (found == lanes_.end() || found->second.open != request) return;
  auto& lane = found->second;
  lane.open = nullptr;
  // Goes on until a request holds the lane or nobody waits, so that one whose sending fails does
  // not block those behind it.
  while (!lane.open && !lane.behind.empty()) {
    Waiting next = std::move(lane.behind.front());
    lane.behind.pop_front();
    if (!next.source || !guarded([&] { next.source->send(next.request); })) drop(next.request);
  }
}

void DeliveryOrder::drop(const Ref<Dto>& request) {
  // Listeners hear of it first, before `finished` clears the owner and lets the next request go.
  dropped(request);
  finished(request);
}

Ref<Dto> DeliveryOrder::openMoneyChange() const {
  auto lane = lanes_.find(MONEY_LANE);
  return lane == lanes_.end() ? nullptr : lane->second.open;
}

bool DeliveryOrder::isWaiting(std::type_index type) const {
  return std::ranges::any_of(lanes_, [type](const auto& lane) {
    return std::ranges::any_of(lane.second.behind, [type](const Waiting& waiting) {
      return std::type_index(typeid(*waiting.request)) == type;
    });
  });
}

}  // namespace engine
