#pragma once

namespace varlo {

/// Makes every message of the game known by its name on the wire, and with them what messages name: games, money
/// actions, flags and events.
class RemoteClassRegistry {
 public:
  RemoteClassRegistry() = delete;
  /// Before the first message; later calls change nothing.
  static void registerAllClasses();
};

/// The same with those of the phone.
class VarloMobRemoteClassRegistry {
 public:
  VarloMobRemoteClassRegistry() = delete;
  static void registerAllClasses();
};

}  // namespace varlo
