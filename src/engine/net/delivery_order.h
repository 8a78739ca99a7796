#pragma once

#include <deque>
#include <map>
#include <typeindex>

#include "engine/net/data_source.h"
#include "platform/core/signal.h"

namespace engine {

/// Keeps requests in order when some must be sent again, so that an old value never replaces a newer one on
/// the server.
class DeliveryOrder : public Object {
 public:
  static inline One<DeliveryOrder> ME;

  /// Call this for every new request, even if it is sent later. It remembers the newest `Overwritable`
  /// request for each target, so that `outdated` can recognise the older ones.
  void note(const Dto& request);
  /// Whether a newer request sets the same value, so that this one need not be sent again.
  bool outdated(const Dto& request) const;

  /// Whether the request may be sent now. If not, it is kept and sent to `source` when its turn comes.
  bool mayLeave(const Ref<Dto>& request, RemoteDataSource& source);
  /// Call this when a request has failed and will be sent again later. Requests that wait for it are sent
  /// meanwhile, unless their class is `Ordered`.
  void pause(const Ref<Dto>& request);
  /// Call this when a request has arrived, so that the next one behind it can leave.
  void finished(const Ref<Dto>& request);
  /// Call this when a request will not be sent again. Otherwise the requests that wait for it would never be
  /// sent.
  void drop(const Ref<Dto>& request);
  Signal<const Ref<Dto>&> dropped;
  /// Whether a request of that class waits here for an earlier one.
  bool isWaiting(std::type_index type) const;

 private:
  struct Waiting {
    Ref<Dto> request;
    Weak<RemoteDataSource> source;
  };
  struct Lane {
    Ref<Dto> open;  ///< the request that is being sent, or waits to be sent again
    std::deque<Waiting> behind;
  };

  /// The requests of a lane are sent one after the other. There is one lane for each `Ordered` class, one for
  /// all requests that change money, and one for each target of `Overwritable` requests.
  std::map<std::pair<std::type_index, std::int64_t>, Lane> lanes_;
  std::map<std::pair<std::type_index, std::int64_t>, std::uint64_t> newest_;
};

}  // namespace engine
