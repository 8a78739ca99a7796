#pragma once

namespace domain {

/// Registers the aliases of the messages in `domain/` and `engine/`. A message without an alias cannot be
/// sent or read.
class MorveskRemoteClassRegistry {
 public:
  MorveskRemoteClassRegistry() = delete;
  /// Registers all messages. Call this before the first one is written or read. Only the first call has an
  /// effect.
  static void registerAllClasses();
};

}  // namespace domain
