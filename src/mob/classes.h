#pragma once

namespace mob {

// These functions register messages with the names that they have on the wire and on the disk. Only the first
// call has an effect.

/// Registers the messages of the social network.
struct FBRemoteClassRegistry {
  static void registerAllClasses();
};

/// Registers the messages and stored items of programs for phones.
struct MobRemoteClassRegistry {
  static void registerAllClasses();
};

}  // namespace mob
