/*
 * Lists the living global objects in the order they were finished, and destroys them from the
 * newest back. An object enters the list in `fill` and leaves it in `reset`.
 */
#include "platform/core/singleton.h"

#include <algorithm>
#include <vector>

namespace platform {

namespace {

struct Made {
  AnySingleton* handle;
  void (*reset)(AnySingleton*);
};

std::vector<Made>& allMade() {
  // never destroyed, because other static objects may use it until the end
  static auto* list = new std::vector<Made>;
  return *list;
}

}  // namespace

void AnySingleton::resetAll() {
  // Reads the list afresh each time, because a destructor may make or reset others. Each reset
  // must call `gone`, or this never ends.
  while (!allMade().empty()) {
    Made last = allMade().back();
    last.reset(last.handle);
  }
}

void AnySingleton::made(void (*reset)(AnySingleton*)) { allMade().push_back({this, reset}); }

void AnySingleton::gone() {
  std::erase_if(allMade(), [this](const Made& made) { return made.handle == this; });
}

void* detail::Lazy::fill(void* (*create)(), void (*destroy)(void*)) const {
  auto& self = const_cast<Lazy&>(*this);
  if (making_) throw Error("an object of one of a kind needs itself while it is made");
  Marked making(self.making_);
  self.object_ = maker_ ? maker_() : create();
  if (!object_) throw Error("nobody said which class stands for this one");
  self.destroy_ = destroy;
  // Registered after construction, so objects its constructor used are older and outlive it.
  self.made([](AnySingleton* handle) { static_cast<Lazy*>(handle)->reset(); });
  return object_;
}

void detail::Lazy::reset() {
  if (!object_) return;
  // Cleared before the destructor runs, so a nested reset finds nothing to do.
  void* old = std::exchange(object_, nullptr);
  gone();
  destroy_(old);
}

}  // namespace platform
