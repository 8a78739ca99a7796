#include "varlo/hud/base/flights/stats_update_with_objects.h"

#include <cmath>
#include <deque>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "qorbin/log/utils.h"
#include "varlo/hud/base/hud.h"
#include "varlo/sounds/sound_ids.h"
#include "view/sounds/sounds.h"

namespace varlo {

namespace {

/// Keeps the prizes whose money is flying to the counters. If one were deleted too early, the rest of its
/// money would stay locked.
struct RecentRuns : Object {
  static inline Singleton<RecentRuns> ME;
  std::deque<Ref<StatsUpdateWithObjects2>> list;  ///< sorted, the newest first
};

}  // namespace

void StatsUpdateWithObjects2::run(std::string id, const StatsMoney& money, Callback<> complete,
                                  Callback<int> repeat, std::vector<Ref<Object>> sprites, int millis) {
  auto run = make<StatsUpdateWithObjects2>();
  run->kind_ = money.getInventory();
  run->id_ = std::move(id);
  run->money_ = money;
  run->complete_ = std::move(complete);
  run->repeat_ = std::move(repeat);
  run->sprites_ = std::move(sprites);
  // Each flying piece unlocks its share of the money. Without any piece, all the money would stay locked, and
  // the counters would not show it. So if the caller has passed no pieces, add a null that counts as one.
  if (run->sprites_.empty()) {
    Utils::logError(MorveskError("UpdateEvent.repeatFunction"), false);
    run->sprites_.emplace_back();
  }
  run->count_ = static_cast<int>(run->sprites_.size());

  constexpr std::size_t LOGGED = 9;
  auto& recent = RecentRuns::ME->list;
  recent.push_front(run);
  while (recent.size() > LOGGED && recent.back()->completes_ > 0) recent.pop_back();

  run->timer_.setMultiple(std::max(1, millis / run->count_), run->count_,
                          {run.get(), &StatsUpdateWithObjects2::tick});
}

/// Returns how much of the prize one flying banknote or chip brings to the counter. If the prize cannot be
/// divided evenly, the last ones bring 1 more than the others.
int StatsUpdateWithObjects2::shareOf(int index) const {
  int total = money_.get(kind_);
  return total / count_ + (index >= count_ - total % count_ ? 1 : 0);
}

void StatsUpdateWithObjects2::tick() {
  const bool cash = kind_ == MoneyInventory::CASH;
  const int index = repeats_++;
  const int share = shareOf(index);

  HudContainer::ME->addThruPath2(kind_, sprites_.back());
  sprites_.pop_back();
  if (index % std::max(1, static_cast<int>(std::log(count_))) == 0) {
    Sounds::ME->playFx(cash ? SoundID::COLLECT_CASH : SoundID::COLLECT_CHIPS);
  }
  unlock(share);
  hud()->update(cash, !cash, false);
  repeat_(share);
  if (repeats_ < count_) return;
  ++completes_;
  complete_();
}

void StatsUpdateWithObjects2::unlock(int share) {
  try {
    StatsMoney piece = StatsMoney(share, share).filter(kind_);
    hud()->unlock("StatsUpdateWithObjects2:repeat", piece.cash, piece.coins);
  } catch (const std::exception& error) {
    for (const auto& run : RecentRuns::ME->list) Utils::log(run->toString());
    Utils::log("id:" + id_ + " money:" + money_.text());
    Utils::logError(error, false);
  }
}

std::string StatsUpdateWithObjects2::toString() const {
  return id_ + "," + money_.text() + ":" + std::to_string(completes_) + ":" + std::to_string(repeats_);
}

}  // namespace varlo
