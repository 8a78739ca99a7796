#pragma once

#include <deque>
#include <typeindex>
#include <vector>

#include "engine/remoting/remote_command.h"

namespace engine {

/// Sends requests to the servers one after the other. Each request waits until the one before it has been
/// answered or has failed.
class MessageDeliverController : public Object {
 public:
  static inline Singleton<MessageDeliverController> ME;

  virtual void send(Ref<MorveskRemoteCommand> command);
  /// Called when a request was answered or has failed.
  virtual void notifyResponse(const MorveskRemoteCommand& command, bool error);
  virtual bool isQueued(std::type_index type) const;
  virtual bool sync() const { return true; }

 private:
  bool opened(std::type_index type) const;

  Ref<MorveskRemoteCommand> holdingCommand_;  ///< the request that was sent and has no answer yet
  std::deque<Ref<MorveskRemoteCommand>> queue_;
};

/// Sends each request at once, even while earlier ones have no answer yet. Only `Syncable` requests, such as
/// changed flags, wait for these answers first.
class DirectMessageDeliverController final : public MessageDeliverController {
 public:
  /// Makes the whole program deliver its requests with this class.
  static void install();

  void send(Ref<MorveskRemoteCommand> command) override;
  void notifyResponse(const MorveskRemoteCommand& command, bool error) override;
  bool isQueued(std::type_index type) const override;
  bool sync() const override { return false; }

 private:
  /// Starts the call of a request, even while other calls are open.
  void transmit(Ref<MorveskRemoteCommand> command);
  bool moneyRests() const;
  void reportStranger(const MorveskRemoteCommand& command, bool error);
  void pollSync();
  void forceSync();

  std::vector<Ref<MorveskRemoteCommand>> transit_;
  std::deque<Ref<MorveskRemoteCommand>> syncqueue_;
  std::int64_t synctimestamp_ = 0;  ///< when requests began to wait for earlier answers; 0 if none waits
  int notInTransitCount_ = 0;
};

}  // namespace engine
