#pragma once

namespace domain {

/// Registers the names that messages have on the wire. Each new message of the model needs a line here.
class MorveskRemoteClassRegistry {
 public:
  MorveskRemoteClassRegistry() = delete;
  /// Call this before the first message. Only the first call has an effect.
  static void registerAllClasses();
};

}  // namespace domain
