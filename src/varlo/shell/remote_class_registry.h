#pragma once

namespace varlo {

/// Registers the names of all messages of the game. Also creates all games, money actions, flags and events,
/// because a message can refer to any of them.
class RemoteClassRegistry {
 public:
  RemoteClassRegistry() = delete;
  /// Registers all messages. Call this before the first message is sent or received.
  static void registerAllClasses();
};

/// Registers the names of all messages that the game's version for phones uses.
class VarloMobRemoteClassRegistry {
 public:
  VarloMobRemoteClassRegistry() = delete;
  static void registerAllClasses();
};

}  // namespace varlo
