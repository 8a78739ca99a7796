/*
 * Sends a numbered ping on each call from `Pinger` and counts the slow answers in a row. An answer
 * finds its ping by the stamp, in a table that `start` and `stop` both empty.
 */
#include "varlo/features/bingo/engine_ping_controller.h"

#include "domain/context/context.h"
#include "engine/net/pinger.h"
#include "qorbin/log/utils.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void EnginePingController::start() {
  stop();
  Pinger::ME->listen({this, &EnginePingController::ping});
}

void EnginePingController::stop() {
  EnginePing::clear();
  threshold_ = 0;
  Pinger::ME->unlisten({this, &EnginePingController::ping});
}

void EnginePingController::ping() {
  if (auto& engine = VarloContext::ME->engineDataSource) engine->send(EnginePing::create());
}

void EnginePingController::process(int stamp) {
  auto ping = EnginePing::pop(stamp);
  // An unknown stamp, such as one from before `stop`, ends the row just like a quick answer.
  if (!ping || ping->elapsedTime() <= SLOW) {
    threshold_ = 0;
  } else if (++threshold_ >= MAX_THRESHOLD) {
    // The count is not reset here, so a fourth slow answer in a row triggers again.
    Screens::ME->ENGINE_PING_TIMEOUT.trigger();
  }
}

void EnginePingController::onPing(const Ref<EnginePing>& ping) {
  try {
    process(ping->stamp);
  } catch (const std::exception& error) {
    Utils::log("eping:" + ping->toString());
    Utils::logError(error, false);
  }
}

}  // namespace varlo
