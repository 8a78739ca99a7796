#pragma once

namespace mob {

// These functions register messages with the names that they have on the wire and on the disk. Only the first
// call has an effect.

/// Messages of the social network.
struct FBRemoteClassRegistry {
  static void registerAllClasses();
};

/// Messages of the phone.
struct MobRemoteClassRegistry {
  static void registerAllClasses();
};

}  // namespace mob
