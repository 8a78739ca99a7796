/*
 * Combines the phone's own network state with regular requests to a server address, and tells
 * listeners the result. `UptimeController` calls `NetworkController::check` when its answer
 * changes, and `check` in turn asks for a new request, then goes to `up` or `down`. Until
 * `controllersBuilt` is set no state is dispatched.
 */
#include "mob/device/network_controller.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/money/stats.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/deliver_problem_handler.h"
#include "mob/accounts.h"
#include "mob/device/core_mobile_services.h"
#include "mob/device/leaderboard_controller.h"
#include "mob/payments/payments_controller.h"
#include "mob/services.h"
#include "platform/net/http.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace mob {

void UptimeController::initiate() {
  if (timer_) return;
  timer_ = std::make_unique<RuntimeTimer>(Callback<>(this, &UptimeController::poll), INTERVAL_DOWN, true);
  timer_->start();
  // The timer first fires after a whole interval, so the first question is asked here.
  poll();
}

void UptimeController::check() {
  if (!available_) Utils::log("/**/ CHECKING UPTIME " + logText(available_));
  poll();
}

void UptimeController::poll() {
  // At most one request runs at a time; calls in the meantime are covered by its answer.
  if (probe_) return;
  auto endpoint = Utils::props().asStringOrNull("endpoint");
  // Without an endpoint nothing is asked, and `available_` keeps its initial true.
  if (!endpoint) return;
  HttpRequest question{.url = *endpoint, .headOnly = true, .connectTimeout = PATIENCE, .timeout = PATIENCE};
  probe_ = Http::ME->start(std::move(question), {this, &UptimeController::answered});
}

void UptimeController::answered(const HttpAnswer& answer) {
  // This must come first: the `check` at the end leads back to `poll`, which does nothing while
  // `probe_` is set.
  probe_ = nullptr;
  // An error such as 404 still shows that a server answers, so it counts as up. 503 or a status of
  // 0 counts as down.
  bool now = answer.status > 0 && answer.status < 500;
  // The first answer is news even if it confirms the initial true, because the timer then has to
  // change from 10 to 50.
  bool news = !everAnswered_ || now != available_;
  everAnswered_ = true;
  available_ = now;
  if (!news) return;
  if (!now) Utils::log("/**/ UPTIME " + logText(now) + ":" + answer.errorText);
  if (timer_) {
    timer_ = std::make_unique<RuntimeTimer>(Callback<>(this, &UptimeController::poll),
                                            now ? INTERVAL_UP : INTERVAL_DOWN, true);
    timer_->start();
  }
  // This starts another request through `UptimeController::check`. The circle ends when an answer
  // brings no change.
  NetworkController::ME->check();
}

NetworkController::NetworkController() {
  DeliverProblemHandler::DELIVER_PROBLEM.listen({this, &NetworkController::check});
  MorveskContext::ME->WELCOME_SEMAPHORE.acquire({this, &NetworkController::announceAtWelcome});
}

bool NetworkController::network() const {
  // `available_` is from the last `check`, the other two are current. So the result can turn false
  // at once, but after `down` only `up` makes it true again.
  return available_ && CoreMobileServices::ME->network() && UptimeController::ME->available();
}

void NetworkController::check() {
  // The decision below uses the last known answer. If the new request changes it, `check` runs
  // again.
  UptimeController::ME->check();
  if (CoreMobileServices::ME->network() && UptimeController::ME->available()) {
    up();
  } else {
    down();
  }
}

void NetworkController::up() {
  bool news = !std::exchange(available_, true);
  if (news) {
    Utils::log("<<NETWORK UP>>");
    PaymentsController::ME->initiate();
    LeaderboardController::ME->initiate();
  }
  if (MobServices::ME->controllersBuilt) {
    NETWORK_STATE_CHANGE.dispatch(network());
    if (!MorveskContext::ME->singles()) AccountServices::ME->resendHello();
  }
  // send the waiting requests now; otherwise they would wait for the next ping
  if (news) DataSourceDispatcher::ME->flushQueue();
}

void NetworkController::down() {
  Utils::log("<<NETWORK DOWN>>");
  MorveskStats::ME->notifyNetworkDown();
  // Set before the dispatch, so that listeners who ask `network` get false.
  available_ = false;
  if (MobServices::ME->controllersBuilt) NETWORK_STATE_CHANGE.dispatch(false);
}

void NetworkController::announceAtWelcome() {
  Utils::log("WELCOME LISTENER!");
  // Makes up for an `up` that came before the controllers were built and was not dispatched.
  if (available_ && MobServices::ME->controllersBuilt) NETWORK_STATE_CHANGE.dispatch(network());
}

void NetworkController::registerNetworkChangeListener(Callback<bool> listener) {
  NETWORK_STATE_CHANGE.listen(listener);
  if (MobServices::ME->controllersBuilt && available_) listener(true);
}

void NetworkController::dump() {
  // This is a real check, so a dump also notifies the listeners.
  check();
  Utils::log("DUMPING NETWORKCONTROLLER", "available=" + logText(available_), "network=" + logText(network()),
             "CoreMobileServices.ME.network=" + logText(CoreMobileServices::ME->network()),
             "UptimeController.ME.available=" + logText(UptimeController::ME->available()),
             MorveskStats::ME->dump());
}

}  // namespace mob
