#pragma once

namespace mob {

// Each makes messages known by their names on the wire and in the device's memory. Later calls change nothing.

/// Of the social network.
struct FBRemoteClassRegistry {
  static void registerAllClasses();
};

/// Of the phone.
struct MobRemoteClassRegistry {
  static void registerAllClasses();
};

}  // namespace mob
