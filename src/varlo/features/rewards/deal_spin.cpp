#include "varlo/features/rewards/deal_spin.h"

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/context/hud_services.h"
#include "domain/money/main_stats.h"
#include "domain/store/product_controller.h"
#include "domain/varlo_statics.h"
#include "engine/net/data_source_dispatcher.h"
#include "platform/core/random.h"
#include "qorbin/log/errors.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/games/stats_actions.h"

namespace varlo {

// --- the wheel

StatsMoney DealSpin::Sector::money() const {
  return {kind == CASH ? amount : 0, kind == COINS ? amount : 0, &VarloStatsAction::LOGIN_DEALSPIN};
}

std::vector<int> DealSpin::pointers(int stars) {
  switch (stars) {
    case 1:
      return {0, 8};
    case 2:
      return {0, 12, 8};
    case 3:
    case 4:
      return {0, 4, 12, 8};
    default:
      return {0};
  }
}

Ref<DealSpinSession> DealSpin::createSession(int stopPosition, int stars) {
  auto session = make<DealSpinSession>();
  session->stopPosition = stopPosition;
  session->pointers = pointers(stars);
  for (int pointer : session->pointers) {
    session->prizes.push_back((stopPosition + pointer) % static_cast<int>(VALUES.size()));
  }
  return session;
}

StatsMoney DealSpinSession::money() const {
  StatsMoney sum(0, 0, &VarloStatsAction::LOGIN_DEALSPIN);
  for (int sector : prizes) sum.add(DealSpin::VALUES[sector].money());
  return sum;
}

// --- the spin

namespace {

void updateOffers() {
  VarloEvents::ME->BONUSSPIN_UPDATED.dispatch();
  if (auto* offers = hud<OfferServices>()) offers->updateStoreLabels();
}

}  // namespace

DealSpinController::DealSpinController() {
  // the player may have used the known spin on another device, or it belonged to the former account
  CredentialServices::ME->NEW_SESSION.listen({this, [this] {
                                                if (reply_) reply_->available = false;
                                                request();
                                              }});
  CredentialServices::ME->REPLACE.listen({this, [this] {
                                            report_ = {};
                                            request();
                                          }});
}

void DealSpinController::execute(const Ref<DealSpinAvailable>& reply) {
  reply_ = reply;
  reply_->available &= RemoteContext::ME->answeredRequest >= collected_;
  if (auto* bar = hud<DealServices>()) bar->notifyPendingSpinAvailable(available());
  if (available()) updateOffers();
}

void DealSpinController::request() {
  // until the last spin's prizes have arrived, the server would offer that spin again
  if (!report_) DataSourceDispatcher::ME->sendLogin(make<DealSpinRequest>());
}

void DealSpinController::checkRequest() {
  if (!reply_) return request();
  if (auto* bar = hud<DealServices>()) bar->notifyPendingSpinAvailable(available());
}

const Ref<DealSpinSession>& DealSpinController::createSession() {
  if (!available()) throw MorveskError("no spin is available");
  session_ =
      DealSpin::createSession(Random::ME->below(DealSpin::VALUES.size()), GameServices::ME->vipStars());
  updateOffers();
  return session_;
}

void DealSpinController::collect() {
  auto session = std::exchange(session_, nullptr);
  if (!session) throw MorveskError("no spin is open");
  // The spin has been used, so it must not be offered again. Clearing `available` before the wheel turns
  // would not be enough, because the server may have offered the same spin again while the wheel was turning.
  reply_->available = false;
  collected_ = RemoteContext::ME->requests;

  auto report = make<DealSpinCollect>();
  report_ = report;
  for (int index : session->prizes) {
    const auto& sector = DealSpin::VALUES[index];
    if (sector.isMoney()) {
      hud()->addLockedMoney(&VarloStatsAction::LOGIN_DEALSPIN, sector.money());
    } else {
      report->list.push_back(sector.amount);
    }
  }
  // Send the money and the other prizes to the server right after each other. If the program ended between
  // these two messages, the player would lose a part of the prizes.
  MainStats::ME->dispatchUpdate(true);
  DataSourceDispatcher::ME->sendLogin(report);
  updateOffers();
}

// --- the deal

void LastPurchasedDailyDealController::execute(const Ref<LastPurchasedDailyDeal>& reply) {
  blocked_ = false;
  reply_ = reply;
  auto* bar = hud<DealServices>();
  if (bar && ProductSchedule::ME) bar->notifyLastPurchasedDailyDeal(reply);
}

bool LastPurchasedDailyDealController::purchased() const {
  if (blocked_) return true;
  auto deal = reply_ ? ProductsController::ME->findDeal() : nullptr;
  return deal && deal->item == reply_->lastPurchasedItem;
}

}  // namespace varlo
