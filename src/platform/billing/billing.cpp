/*
 * Posts each answer to the loop instead of calling listeners directly; `start` reports a missing
 * store this way.
 */
#include "platform/billing/billing.h"

#include "platform/core/loop.h"

namespace platform {

void Billing::start(const std::string&) {
  answer(serviceNotSupported, {.type = "iabBillingServiceNotSupported"});
}

void Billing::answer(Event& event, BillingEvent content) {
  Loop::ME->post({this, [&event, content = std::move(content)] { event(content); }});
}

}  // namespace platform
