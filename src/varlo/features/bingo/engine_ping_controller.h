#pragma once

#include "varlo/features/bingo/feeds.h"

namespace varlo {

/// Watches how long the engine takes to answer and tells the player when it is slow again and again. Nothing
/// starts it in this program.
class EnginePingController : public Object {
 public:
  static inline One<EnginePingController> ME;

  static constexpr int MAX_THRESHOLD = 3;  ///< slow answers in a row
  static constexpr std::int64_t SLOW = 7000;

  void start();
  void stop();
  /// The answer to the ping of that stamp has come.
  void process(int stamp);
  /// The command for `EnginePing` on the engine's channel.
  void onPing(const Ref<EnginePing>& ping);

 private:
  void ping();

  int threshold_ = 0;
};

}  // namespace varlo
