#pragma once

#include <typeindex>
#include <vector>

#include "engine/net/data_source.h"
#include "qorbin/events/event.h"

namespace qorbin {
class UTimer;
}

namespace engine {

/// Sends a `Resendable` request again until it arrives, and shows the player that the network is missing as
/// long as one is pending. The first repetition goes out at once; the further ones wait longer each time.
class DeliverProblemHandler : public Object {
 public:
  static inline One<DeliverProblemHandler> ME;
  /// After every failure, whatever is done about it.
  static inline Event<> DELIVER_PROBLEM{"DELIVER_PROBLEM"};

  static constexpr double FIRST_WAIT = 1000;
  static constexpr double LONGEST_WAIT = 60000;

  DeliverProblemHandler();

  /// The request has failed on that source.
  void notify(const std::string& errorMessage, const Ref<Dto>& request, RemoteDataSource* remote);
  /// What waits to be sent again goes now: the program ends.
  void hurry();

 protected:
  /// The last pending class has arrived.
  virtual void notifyEmptyQueue();

 private:
  struct Retry {
    Ref<Dto> request;
    Weak<RemoteDataSource> remote;
    int failures = 0;
    Weak<UTimer> timer;
  };

  void process(const Ref<Dto>& request, RemoteDataSource* remote);
  void dump(Dto& request);
  void resend(const Ref<Dto>& request, RemoteDataSource* remote);
  void resendNow(const Ref<Dto>& request);
  void notifyResponse(bool success, const Ref<Dto>& request);
  void dropped(const Ref<Dto>& request);
  bool forget(const Ref<Dto>& request);
  bool pending(std::type_index type) const;
  void addPending(std::type_index type);
  void removePending(std::type_index type);

  std::vector<std::type_index> transitionQueue_;  ///< classes sent again and not answered since
  std::vector<Retry> retries_;
};

}  // namespace engine
