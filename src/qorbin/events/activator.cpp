#include "qorbin/events/activator.h"

#include "qorbin/log/errors.h"

namespace qorbin {

void Activator::offer(Callback<> call) {
  if (!call) throw MorveskError(" f: null");
  queue_.push_back(std::move(call));
}

void Activator::wakeup() {
  waken_ = true;
  while (!queue_.empty()) {
    auto call = std::move(queue_.front());
    queue_.pop_front();
    call();
  }
}

}  // namespace qorbin
