#pragma once

namespace varlo {

/// Makes every message of the game known by its name on the wire. With it all games exist.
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
