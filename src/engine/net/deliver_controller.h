#pragma once

#include <deque>
#include <typeindex>
#include <vector>

#include "engine/remoting/remote_command.h"

namespace engine {

/// Decides when the call of a request starts. This class makes one call after the other.
class MessageDeliverController : public Object {
 public:
  static inline One<MessageDeliverController> ME;

  virtual void send(Ref<MorveskRemoteCommand> command);
  /// Called when a call has ended, with or without an error.
  virtual void notifyResponse(const MorveskRemoteCommand& command, bool error);
  virtual bool isQueued(std::type_index type) const;
  virtual bool sync() const { return true; }

 private:
  bool opened(std::type_index type) const;

  Ref<MorveskRemoteCommand> holdingCommand_;  ///< the request whose call is open
  std::deque<Ref<MorveskRemoteCommand>> queue_;
};

/// Starts each call at once, even while others are open. Only `Syncable` requests wait until no other call is
/// open. When they have waited for more than 25 seconds, the next call that ends lets them start, even if
/// others are still open.
class DirectMessageDeliverController final : public MessageDeliverController {
 public:
  /// Replaces `MessageDeliverController::ME`, which makes one call after the other, by a controller of this
  /// class.
  static void install();

  void send(Ref<MorveskRemoteCommand> command) override;
  void notifyResponse(const MorveskRemoteCommand& command, bool error) override;
  bool isQueued(std::type_index type) const override;
  bool sync() const override { return false; }

 private:
  /// Starts the call of a request, even while other calls are open.
  void transmit(Ref<MorveskRemoteCommand> command);
  void reportStranger(const MorveskRemoteCommand& command, bool error);
  void pollSync();
  void forceSync();

  std::vector<Ref<MorveskRemoteCommand>> transit_;
  std::deque<Ref<MorveskRemoteCommand>> syncqueue_;
  std::int64_t synctimestamp_ = 0;  ///< since when `Syncable` requests have been waiting; 0 when none waits
  int notInTransitCount_ = 0;
};

}  // namespace engine
