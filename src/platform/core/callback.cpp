#include "platform/core/callback.h"

namespace platform::detail {

AnyCallback::Body::Body(const Object* owner) : owner(const_cast<Object*>(owner)), life(owner->life()) {}
AnyCallback::Body::~Body() = default;

AnyCallback::AnyCallback(const AnyCallback& other) noexcept : body_(other.body_) {
  if (body_) ++body_->holders;
}
AnyCallback::~AnyCallback() { release(body_); }

// Copy `other` first and release the old function last. The old function may own `other`, and then `other` is
// destroyed with it.
AnyCallback& AnyCallback::operator=(const AnyCallback& other) noexcept {
  if (other.body_) ++other.body_->holders;
  release(std::exchange(body_, other.body_));
  return *this;
}

AnyCallback& AnyCallback::operator=(AnyCallback&& other) noexcept {
  release(std::exchange(body_, std::exchange(other.body_, nullptr)));
  return *this;
}

bool AnyCallback::equals(const AnyCallback& other) const {
  if (body_ == other.body_) return true;
  return *this && other && typeid(*body_) == typeid(*other.body_) && body_->same(*other.body_);
}

void AnyCallback::release(Body* body) noexcept {
  if (body && --body->holders == 0) delete body;
}

}  // namespace platform::detail
