#pragma once

#include <deque>
#include <typeindex>
#include <vector>

#include "engine/remoting/remote_command.h"

namespace engine {

/// Decides when the call of a request starts. This one lets one call after the other go.
class MessageDeliverController : public Object {
 public:
  static inline One<MessageDeliverController> ME;

  virtual void send(Ref<MorveskRemoteCommand> command);
  /// The call has ended, well or not.
  virtual void notifyResponse(const MorveskRemoteCommand& command, bool error);
  virtual bool isQueued(std::type_index type) const;
  virtual bool sync() const { return true; }

 private:
  bool opened(std::type_index type) const;

  Ref<MorveskRemoteCommand> holdingCommand_;  ///< its call is open
  std::deque<Ref<MorveskRemoteCommand>> queue_;
};

/// Lets all calls go at once. Only a `Syncable` request waits until nothing else is on its way, but hardly
/// longer than 25 seconds.
class DirectMessageDeliverController final : public MessageDeliverController {
 public:
  /// From now on requests go out side by side.
  static void install();

  void send(Ref<MorveskRemoteCommand> command) override;
  void notifyResponse(const MorveskRemoteCommand& command, bool error) override;
  bool isQueued(std::type_index type) const override;
  bool sync() const override { return false; }

 private:
  /// What `send` does with a request that need not wait any more.
  void transmit(Ref<MorveskRemoteCommand> command);
  void reportStranger(const MorveskRemoteCommand& command, bool error);
  void pollSync();
  void forceSync();

  std::vector<Ref<MorveskRemoteCommand>> transit_;
  std::deque<Ref<MorveskRemoteCommand>> syncqueue_;
  std::int64_t synctimestamp_ = 0;  ///< since when the first of them waits; 0 when none is timed
  int notInTransitCount_ = 0;
};

}  // namespace engine
