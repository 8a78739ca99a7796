/*
 * Takes a request through the steps that decide whether it leaves now, later or not at all. `send`
 * notes it, offers it to the interceptor, drops it if outdated and asks `DeliveryOrder` for leave.
 * What passes is wrapped in a command for `MessageDeliverController`. The service serves as the
 * sign of being connected, so `connect` must come before `send`.
 */
#include "engine/net/web_data_source.h"

#include "engine/context.h"
#include "engine/data/protocol.h"
#include "engine/net/deliver_controller.h"
#include "engine/net/delivery_order.h"
#include "engine/remoting/round_trip.h"
#include "qorbin/log/utils.h"

namespace engine {

WebDataSource::WebDataSource(InetAddress address, Ref<HttpRemoteInterceptor> interceptor)
    : address_(std::move(address)), interceptor_(std::move(interceptor)) {}

WebDataSource& WebDataSource::withNullPinfo() {
  nullpinfo_ = true;
  return *this;
}

void WebDataSource::connect(Callback<> connected) {
  if (!service_) service_ = make<WebRemoteService>(address_.host);
  connected();
}

void WebDataSource::dispose() {
  service_ = nullptr;
  // After a new `connect`, the handler must be set again, or answers are ignored.
  handler_ = {};
}

bool WebDataSource::send(Ref<Dto> request) {
  if (!service_) throw MorveskError("not connected");
  auto& order = *DeliveryOrder::ME;
  // Noted before the interceptor can take it, so that older requests for the same value are
  // outdated even if this one is held up.
  order.note(*request);
  if (interceptor_ && interceptor_->intercept(request)) return true;
  if (order.outdated(*request)) {
    Utils::log("OUTDATED " + request->toString());
    order.drop(request);
    return true;
  }
  // `DeliveryOrder` has kept the request for later, so the caller still gets true.
  if (!order.mayLeave(request, *this)) return true;
  if (!isMarked<LogIgnore>(*request)) log(*request);
  MessageDeliverController::ME->send(
      make<MorveskRemoteCommand>(this, std::move(request), handler_.get(), service_, nullpinfo_));
  return true;
}

void WebDataSource::connected(const InetAddress& host) { dispatch(make<Connected>(host)); }
void WebDataSource::reconnecting(const InetAddress& host, int interval) {
  dispatch(make<Reconnecting>(host, interval));
}
void WebDataSource::dispatch(const Ref<Dto>& message) {
  if (handler_) handler_->dispatch(message);
}

void WebDataSource::log(Dto& request) {
  ++count_;
  // The user is named in entries 1 to 4, then in 10, 20 and so on.
  bool withUser = count_ < 5 || count_ % 10 == 0;
  Utils::log("< " + (withUser ? RemoteContext::ME->userText() + " " : "") + request.toString());
}

bool WebDataSource::isQueued(std::type_index type) const {
  return service_ && (MessageDeliverController::ME->isQueued(type) || DeliveryOrder::ME->isWaiting(type));
}

}  // namespace engine
