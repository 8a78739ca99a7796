#pragma once

#include "qorbin/statics.h"
#include "varlo/features/bingo/feeds.h"

namespace varlo {

/// Measures how long the server takes to answer, and tells the player when it is slow several times in a row.
/// At present it is not in use, because nothing calls `start`.
class EnginePingController : public Object {
 public:
  static inline Singleton<EnginePingController> ME;

  static constexpr int MAX_THRESHOLD = 3;  ///< slow answers in a row until the player gets a warning
  static constexpr std::int64_t SLOW = 7 * Statics::SECOND;

  void start();
  void stop();
  /// Handles the answer to the ping with the number `stamp`.
  void process(int stamp);
  /// Called when the server sends a ping back. An error in handling it is only logged.
  void onPing(const Ref<EnginePing>& ping);

 private:
  void ping();

  int threshold_ = 0;
};

}  // namespace varlo
