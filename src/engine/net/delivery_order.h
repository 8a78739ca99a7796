#pragma once

#include <deque>
#include <map>
#include <typeindex>

#include "engine/net/data_source.h"
#include "platform/core/signal.h"

namespace engine {

/// Sees to it that an old write never follows a newer one, whatever must be sent again.
class DeliveryOrder : public Object {
 public:
  static inline One<DeliveryOrder> ME;

  /// Somebody wants the request to be sent, perhaps later.
  void note(const Dto& request);
  /// Whether a newer request sets the same thing.
  bool outdated(const Dto& request) const;

  /// Whether the request may leave now. One that must not overtake another is kept, and sent through its
  /// source when its turn has come.
  bool mayLeave(const Ref<Dto>& request, RemoteDataSource& source);
  /// The request has failed and goes again after a while. Newer writes need not wait for it.
  void pause(const Ref<Dto>& request);
  /// The request has arrived.
  void finished(const Ref<Dto>& request);
  /// The request is given up, or a newer one makes it needless.
  void drop(const Ref<Dto>& request);
  Signal<const Ref<Dto>&> dropped;
  /// Whether one of that class is kept.
  bool isWaiting(std::type_index type) const;

 private:
  struct Waiting {
    Ref<Dto> request;
    Weak<RemoteDataSource> source;
  };
  struct Lane {
    Ref<Dto> open;  ///< on its way, or to be sent again
    std::deque<Waiting> behind;
  };

  /// One for each `Ordered` class, one for all that change money, and one for each thing that is overwritten.
  std::map<std::pair<std::type_index, std::int64_t>, Lane> lanes_;
  std::map<std::pair<std::type_index, std::int64_t>, std::uint64_t> newest_;
};

}  // namespace engine
