#pragma once

namespace varlo {

/// Registers the names of all messages of the game. Also makes sure that all games, money actions, flags and
/// events exist, because messages refer to them.
class RemoteClassRegistry {
 public:
  RemoteClassRegistry() = delete;
  /// Call this before the first message. Only the first call has an effect.
  static void registerAllClasses();
};

/// Registers the names of all messages of the game and of the phone's services.
class VarloMobRemoteClassRegistry {
 public:
  VarloMobRemoteClassRegistry() = delete;
  static void registerAllClasses();
};

}  // namespace varlo
