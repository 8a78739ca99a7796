/*
 * Asks the Velto rooms for their last jackpots, collects the replies in two slots, and runs the
 * waiting pre-task when enough have arrived or the timer ends.
 */
#include "varlo/features/bingo/last_jackpots.h"

#include "domain/context/context.h"
#include "engine/net/data_source.h"
#include "qorbin/time/utimer.h"
#include "varlo/features/bingo/feeds.h"
#include "varlo/games/games.h"

namespace varlo {

void VeltoLastJackpotController::request() {
  toucanLastJackpot = coralLastJackpot = nullptr;
  auto feed = BingoFeeds::ME->getFeed(*VeltoBingoo::ME);
  if (!feed || feed->roomFeeds.empty()) return finish();
  // There are two slots, so three rooms still mean waiting for 2 replies, and one room for 1.
  awaited_ = std::min(static_cast<int>(feed->roomFeeds.size()), 2);
  if (timer_) timer_->dispose();
  timer_ =
      UTimer::timeout("VeltoLastJackpotController", {this, &VeltoLastJackpotController::finish}, PATIENCE);
  for (const auto& room : feed->roomFeeds) {
    VarloContext::ME->engineDataSource->send(make<bingo::VeltoLastJackpotRequest>(room->roomId));
  }
}

void VeltoLastJackpotController::execute(const Ref<bingo::VeltoLastJackpot>& reply) {
  // A reply of neither type fills the Toucan slot if that is free, otherwise the Coral slot.
  bool toucan = reply->roomType == RoomFeed::VELTO_TOUCAN ||
                (reply->roomType != RoomFeed::VELTO_CORAL && !toucanLastJackpot);
  (toucan ? toucanLastJackpot : coralLastJackpot) = reply;
  if (bool(toucanLastJackpot) + bool(coralLastJackpot) >= awaited_) finish();
}

void VeltoLastJackpotController::finish() {
  if (auto timer = std::exchange(timer_, nullptr)) timer->dispose();
  pretask.invoke();
}

}  // namespace varlo
