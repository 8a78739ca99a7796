#pragma once

#include <deque>
#include <map>
#include <typeindex>

#include "engine/net/data_source.h"
#include "platform/core/signal.h"

namespace engine {

/// Keeps requests in order when some must be sent again, so that an old value never replaces a newer one on
/// the server. Also remembers whose requests they are, so that none is sent as another player.
class DeliveryOrder : public Object {
 public:
  static inline Singleton<DeliveryOrder> ME;

  /// Call this for every new request, even if it is sent later. Older requests that set the same value are
  /// then not sent any more. Until it has arrived or was dropped, the request belongs to the present player.
  void note(Dto& request);
  /// Whether a newer request sets the same value, so that this one need not be sent again.
  bool outdated(const Dto& request) const;
  /// Whether the request belongs to a player who does not play any more. It must not be sent then, because it
  /// would count for the new player.
  bool orphaned(const Dto& request) const;

  /// Returns whether the request may be sent now. If not, it is kept here and sent later over the connection
  /// `source`.
  bool mayLeave(const Ref<Dto>& request, RemoteDataSource& source);
  /// Call this when a request has failed and will be sent again later. Requests that wait for it are then
  /// sent first. Only a request that derives from `Ordered`, such as a change of money, still holds them
  /// back.
  void pause(const Ref<Dto>& request);
  /// Call this when a request has arrived, so that the next one behind it can leave.
  void finished(const Ref<Dto>& request);
  /// Call this when a request will not be sent again. Otherwise the requests that wait for it would never be
  /// sent.
  void drop(const Ref<Dto>& request);
  Signal<const Ref<Dto>&> dropped;
  /// The change of money that has been sent, but has not arrived yet, or null. All others wait for it.
  Ref<Dto> openMoneyChange() const;
  /// Whether a request of the class `type` is held back until an earlier request has arrived.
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

  void leaveLane(const Ref<Dto>& request);

  /// Requests in the same lane are sent one after the other. For example, all requests that change money
  /// share a lane.
  std::map<std::pair<std::type_index, std::int64_t>, Lane> lanes_;
  std::map<std::pair<std::type_index, std::int64_t>, std::uint64_t> newest_;
};

}  // namespace engine
