#pragma once

#include <typeindex>
#include <vector>

#include "engine/net/data_source.h"
#include "qorbin/events/event.h"
#include "qorbin/statics.h"

namespace qorbin {
class UTimer;
}

namespace engine {

/// Sends a `Resendable` request again until it arrives. Meanwhile the player sees that the network is
/// missing. The first repetition is sent at once; before each further one the pause grows.
class DeliverProblemHandler : public Object {
 public:
  static inline Singleton<DeliverProblemHandler> ME;
  /// Dispatched after every failed request.
  static inline Event<> DELIVER_PROBLEM{"DELIVER_PROBLEM"};

  static constexpr double FIRST_WAIT = Statics::SECOND;
  static constexpr double LONGEST_WAIT = Statics::MINUTE;

  DeliverProblemHandler();

  /// Call this when a request has failed. A `Resendable` request is sent again. Any other is given up.
  void notify(const std::string& errorMessage, const Ref<Dto>& request, RemoteDataSource* remote);
  /// Keeps a `Lasting` request that the server has refused because the session has ended.
  void keepForNextSession(const Ref<Dto>& request, RemoteDataSource* remote);
  /// Call this when a new session has begun. Sends the kept requests.
  void sessionBegun();
  /// Sends all waiting requests at once, for example because the program ends.
  void hurry();
  /// Ends the open calls of all requests that are being repeated as time-outs.
  void giveUpAnswers();

 protected:
  /// Called when no failed request waits for delivery any more. Hides the notice about the network.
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

  /// classes of requests that were sent again and have no answer yet
  std::vector<std::type_index> transitionQueue_;
  std::vector<Retry> retries_;
  std::vector<Retry> kept_;  ///< for the next session
};

}  // namespace engine
