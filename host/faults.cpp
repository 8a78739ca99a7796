/*
 * Picks the simulated network fault for a request path and holds late answers back. Queued faults
 * go before random ones, and a path without the wanted ending uses up neither. One mutex guards
 * the settings; a waiting answer gives it up, so `release` can get in.
 */
#include "host/faults.h"

namespace host {

void Faults::next(Fault fault) {
  std::lock_guard lock(mutex_);
  next_.push_back(fault);
}

void Faults::some(Fault fault, double share, unsigned seed) {
  std::lock_guard lock(mutex_);
  some_ = fault;
  share_ = share;
  random_.seed(seed);
}

void Faults::only(std::string ending) {
  std::lock_guard lock(mutex_);
  only_ = std::move(ending);
}

void Faults::none() {
  std::lock_guard lock(mutex_);
  only_.clear();
  next_.clear();
  share_ = 0;
}

void Faults::delay(int milliseconds) {
  std::lock_guard lock(mutex_);
  delay_ = milliseconds;
}

void Faults::release() {
  std::lock_guard lock(mutex_);
  ++releases_;
  released_.notify_all();
}

Fault Faults::draw(std::string_view path) {
  std::lock_guard lock(mutex_);
  if (!path.ends_with(only_)) return Fault::NONE;
  Fault fault = Fault::NONE;
  if (!next_.empty()) {
    fault = next_.front();
    next_.pop_front();
  } else if (share_ > 0 && std::uniform_real_distribution<>()(random_) < share_) {
    fault = some_;
  }
  if (fault != Fault::NONE) ++drawn_;
  return fault;
}

int Faults::releases() {
  std::lock_guard lock(mutex_);
  return releases_;
}

void Faults::waitLate(int releases) {
  std::unique_lock lock(mutex_);
  // Comparing with the count that the caller passes in means a release that came before this wait
  // still ends it at once.
  released_.wait_for(lock, std::chrono::milliseconds(delay_), [&] { return releases_ != releases; });
}

}  // namespace host
