/*
 * Turns gained XP into coins that pile up in a jar, which a completed purchase pays out to the
 * player. The server's reply supplies the jar; the controller then fills it locally and sends a
 * changed coin count back when the pinger calls. Before the first reply, gained XP is dropped, but
 * a purchase is remembered.
 */
#include "varlo/features/rewards/zivovo.h"

#include <cmath>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/pinger.h"

namespace varlo {

void Zivovo::fields(Fields& f) {
  f.int32("coins", coins);
  f.int32("coinTopping", coinTopping);
  f.int32("xpStep", xpStep);
}

void Zivovo::addXp(double gained) {
  xp += gained;
  if (full() || xp < std::max(xpStep, 0)) return;
  double room = static_cast<double>(coinTopping) - coins;
  // Only whole steps become coins: with room for them, an `xpStep` of 10 and 27 XP add 2 coins and
  // leave 7 XP. A step of zero or less fills the jar at once.
  double earned = xpStep > 0 ? std::min(std::floor(xp / xpStep), room) : room;
  coins = static_cast<std::int32_t>(coins + earned);
  xp -= earned * std::max(xpStep, 0);
}

void ZivovoFlush::failed() { ZivovoController::ME->missed(); }

void ZivovoController::initiate() { Pinger::ME->listen({this, &ZivovoController::report}); }

void ZivovoController::execute(const Ref<Zivovo>& reply) {
  jar_ = reply;
  reported_ = reply->coins;
  // Pays out a purchase that completed before the jar was known, once, because the flag is cleared
  // here.
  if (std::exchange(owed_, false)) return notifyPurchaseCompleted();
  checkRequest();
}

void ZivovoController::addXp(double xp) {
  if (!jar_ || full()) return;
  jar_->addXp(xp);
  if (full()) checkRequest();
}

void ZivovoController::report() {
  if (jar_ && jar_->coins != reported_) flush();
}

void ZivovoController::flush() {
  if (!jar_) return;
  // Remembered so that the next ping does not send an unchanged count again.
  reported_ = jar_->coins;
  DataSourceDispatcher::ME->sendLogin(make<ZivovoFlush>(reported_));
}

void ZivovoController::checkRequest() {
  if (jar_) ZIVOVO_UPDATE_EVENT.dispatch(jar_);
}

void ZivovoController::notifyPurchaseCompleted() {
  if (!jar_) {
    owed_ = true;
    return;
  }
  auto saved = StatsMoney::makeCoins(jar_->coins);
  jar_->reset();
  hud()->addMoney(&StatsAction::PURCHASE, saved);
  checkRequest();
}

}  // namespace varlo
