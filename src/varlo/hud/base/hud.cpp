/*
 * Implements what the bars share: the text of a money counter, the overlay for loading and the
 * switch for touches. Showing the overlay also blocks touches and starts a timer that hides it
 * again; `removeLoading` undoes all of this in one place. `HudContainer` passes changes of money
 * and experience on to the current bar, which it finds through `Hud::ME`.
 */
#include "varlo/hud/base/hud.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/money/main_stats.h"
#include "domain/player/player_info.h"
#include "platform/app/app.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"
#include "varlo/games/levels.h"
#include "varlo/hud/base/flights/stats_paths.h"
#include "varlo/hud/base/water_loading.h"
#include "varlo/navigation/screens.h"

namespace varlo {

Hud::Hud() : id_(Utils::randomNumber(0, 999'999)) { singleton(ME, this); }

void Hud::dispose() {
  // Removing the overlay also enables touches again, which needs the app, so this step is skipped
  // when the app does not exist.
  if (loading_ && App::ME.peek()) removeLoading();
  killTweens();
  Component::dispose();
  // Another bar may have taken this one's place already, and its entry must stay.
  if (ME.get() == this) ME = nullptr;
}

std::string Hud::shownMoney(MoneyInventory kind) {
  const auto& stats = *MainStats::ME;
  const auto& locked = hud()->getLockedMoney();
  // With 500 coins of which 200 are locked, the counter shows 300.
  auto shown = kind == MoneyInventory::CASH ? stats.tryCash(-locked.cash) : stats.tryCoins(-locked.coins);
  // The player can spend locked money before the counter shows it. Without `max`, the counter could then be
  // below 0.
  return TextUtils::formatNumber(std::max<std::int64_t>(shown, 0));
}

// --- the overlay

void Hud::playLoadingHud(const std::string& id) {
  // A remembered id returns before the timer is touched, so repeated calls cannot prolong the
  // overlay.
  if (!loaders_.insert(id).second) return;
  logLoading("ADDED", id);
  delayCall("autoHide", juggler->delayCall({this,
                                            [this] {
                                              // Nobody has hidden the loading overlay in time. Forget the
                                              // callers' ids, because a caller whose id is remembered cannot
                                              // show the overlay again.
                                              loaders_.clear();
                                              hideLoadingHud();
                                            }},
                                           LONGEST_LOADING));
  disableTouch();
  if (loading_) return;
  loading_ = addComp<WaterLoading>({{NAME, "WaterLoading"}});
  loading_->x(static_cast<int>(Statics::TOTAL_W / scaleX() - loading_->width()) / 2);
  // Touches are blocked at once, but on a device that is not mobile the strip starts only after
  // the delay. Until then `isLoadingHudPlaying` returns false.
  loading_->delayCall2({loading_.get(), &WaterLoading::playMe}, VarloContext::ME->mobile() ? 0 : 0.5);
}

void Hud::hideLoadingHud(const std::string& id) {
  loaders_.erase(id);
  logLoading("REMOVED", id);
  removeLoading();
}

void Hud::removeLoading() {
  if (auto overlay = std::exchange(loading_, nullptr)) {
    overlay->stopMe();
    overlay->dispose();
  }
  // These two steps run even when there is no overlay, so a call to hide it always enables
  // touches.
  destroyCall("autoHide");
  enableTouch();
}

bool Hud::isLoadingHudPlaying() const { return loading_ && loading_->isPlaying(); }

void Hud::logLoading(const char* what, const std::string& id) const {
  std::string line = std::string("WATERBAR ") + what + " " + id;
  for (const auto& loader : loaders_) line += " [" + loader + "]";
  Utils::log(line);
}

void Hud::enableTouch() { App::ME->pointerInput(true); }
void Hud::disableTouch() { App::ME->pointerInput(false); }

// --- the chat

void Hud::gotoZuv() {
  if (PlayerInfo::ME->canAccessRooms) return openZuvList();
  Screens::ME->UNDERAGE.trigger();
}

// --- the way to the bar

void HudContainer::update(bool cash, bool coins, bool xp) {
  if (!Hud::ME) return Utils::logError(MorveskError("cannot update"), false);
  if (cash || coins) Hud::ME->updateMoney();
  if (!xp) return;
  // The experience needs the table of levels, but the current level is set without it too. `false`
  // means that this refresh does not try to raise the level.
  if (LevelTable::ME) Hud::ME->updateXP(false);
  Hud::ME->setCurrentLevel();
}

void HudContainer::addThruPath2(MoneyInventory inv, const Ref<Object>& sprite) {
  if (auto piece = std::dynamic_pointer_cast<StatObject>(sprite)) {
    Animatables::play(make<EllipticStatsPath2>(inv, piece));
  }
}

}  // namespace varlo
