#include "engine/net/delivery_order.h"

#include <algorithm>

namespace engine {

namespace {

std::type_index laneOf(const Dto& request) {
  return isMarked<ChangesMoney>(request) ? typeid(ChangesMoney) : typeid(request);
}

}  // namespace

void DeliveryOrder::note(const Dto& request) {
  auto* write = dynamic_cast<const Overwritable*>(&request);
  if (!write) return;
  auto& newest = newest_[{typeid(request), write->target()}];
  newest = std::max(newest, write->made());
}

bool DeliveryOrder::outdated(const Dto& request) const {
  auto* write = dynamic_cast<const Overwritable*>(&request);
  if (!write) return false;
  auto newest = newest_.find({typeid(request), write->target()});
  return newest != newest_.end() && newest->second > write->made();
}

bool DeliveryOrder::mayLeave(const Ref<Dto>& request, RemoteDataSource& source) {
  if (!isMarked<Ordered>(*request)) return true;
  auto& lane = lanes_[laneOf(*request)];
  if (lane.open && lane.open != request) {
    lane.behind.push_back({request, &source});
    return false;
  }
  lane.open = request;
  return true;
}

void DeliveryOrder::finished(const Ref<Dto>& request) {
  auto found = lanes_.find(laneOf(*request));
  if (found == lanes_.end() || found->second.open != request) return;
  auto& lane = found->second;
  lane.open = nullptr;
  while (!lane.open && !lane.behind.empty()) {
    Waiting next = std::move(lane.behind.front());
    lane.behind.pop_front();
    if (!next.source || !guarded([&] { next.source->send(next.request); })) drop(next.request);
  }
}

void DeliveryOrder::drop(const Ref<Dto>& request) {
  dropped(request);
  finished(request);
}

bool DeliveryOrder::isWaiting(std::type_index type) const {
  return std::ranges::any_of(lanes_, [type](const auto& lane) {
    return std::ranges::any_of(lane.second.behind, [type](const Waiting& waiting) {
      return std::type_index(typeid(*waiting.request)) == type;
    });
  });
}

}  // namespace engine
