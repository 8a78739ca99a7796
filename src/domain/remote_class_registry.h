#pragma once

namespace domain {

/// The names under which messages travel. A new message of the model is one line here.
class MorveskRemoteClassRegistry {
 public:
  MorveskRemoteClassRegistry() = delete;
  /// Before the first message; later calls change nothing.
  static void registerAllClasses();
};

}  // namespace domain
