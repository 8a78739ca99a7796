#include "domain/navigation/screen_controller.h"

#include <algorithm>
#include <exception>

#include "qorbin/log/utils.h"
#include "qorbin/statics.h"

namespace domain {

/// While `start` runs, it may open the same screen again. Then `open` is called inside `open`. Each of the
/// two calls must return its own component, so each keeps it in a variable of its own.
Ref<DisplayObject> ScreenController::open(const Value::List& carry) {
  Ref<DisplayObject> component;
  auto* outer = std::exchange(made_, &component);
  try {
    start(carry);
  } catch (...) {
    made_ = outer;
    release(component);
    throw;
  }
  made_ = outer;
  return component;
}

void ScreenController::start(const Value::List& carry) {
  auto component = createComp(carry);
  if (!component) throw MorveskError("null component of " + toString());
  if (auto* made = std::exchange(made_, nullptr)) *made = component;
  stack_.push_back(component);
  setComp(component);
  component->visible(true);
}

void ScreenController::release() { release(comp_); }

void ScreenController::release(const Ref<DisplayObject>& component) {
  auto found = std::ranges::find(stack_, component);
  if (!component || found == stack_.end()) return;
  // `component` may be a reference to the member `comp_`, which changes below; so keep a copy
  auto kept = component;
  stack_.erase(found);
  if (comp_ != kept) setComp(kept);
  std::exception_ptr error;
  try {
    dispose();
  } catch (...) {
    error = std::current_exception();
    kept->dispose();
  }
  setComp(stack_.empty() ? nullptr : stack_.back());
  if (error) std::rethrow_exception(error);
}

void ScreenController::dispose() {
  if (!comp_) return;
  comp_->visible(false);
  comp_->dispose();
}

void ScreenController::center() {
  if (!comp_) throw MorveskError("there isn't any screen");
  auto middle = [](int stage, double size) { return static_cast<int>(stage - size) >> 1; };
  comp_->x(middle(Statics::STAGE_WIDTH, comp_->width()));
  comp_->y(middle(Statics::STAGE_HEIGHT, comp_->height()));
}

std::string ScreenController::toString() const {
  return std::string(classOf(*this)) + "[" + (screen_ ? "true," : "false,") + (comp_ ? "true]" : "false]");
}

}  // namespace domain
