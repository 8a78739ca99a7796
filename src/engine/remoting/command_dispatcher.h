#pragma once

#include <deque>

#include "engine/remoting/data_handler.h"

namespace engine {

/// Runs the commands of received messages. When one throws, the error is reported and the others still run.
class CommandDispatcher : public Object {
 public:
  static inline Singleton<CommandDispatcher> ME;

  void dispatch(const RemoteCommand& command, const Ref<Dto>& message);
  void notifyAppInactive();
  void notifyAppActive();

  /// Whether messages that arrive while the app is inactive wait until it is active again. If not, they are
  /// handled at once.
  bool shouldQueueIfAppInactive = false;

 private:
  void execute(const RemoteCommand& command, const Ref<Dto>& message);

  bool queueing_ = false;
  std::deque<std::pair<RemoteCommand, Ref<Dto>>> queue_;
};

}  // namespace engine
