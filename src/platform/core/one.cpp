/*
 * Lists the handles that hold an object, in order of creation, and resets them from the newest
 * back.
 */
#include "platform/core/one.h"

#include <algorithm>
#include <vector>

namespace platform {

namespace {

struct Made {
  AnyOne* handle;
  void (*reset)(AnyOne*);
};

std::vector<Made>& allMade() {
  static auto* list = new std::vector<Made>;  // outlives every static that still uses a handle
  return *list;
}

}  // namespace

void AnyOne::resetAll() {
  while (!allMade().empty()) {
    // This is a copy because the reset must remove the entry through gone, or the loop would not
    // end.
    Made last = allMade().back();
    last.reset(last.handle);
  }
}

void AnyOne::made(void (*reset)(AnyOne*)) { allMade().push_back({this, reset}); }

void AnyOne::gone() {
  std::erase_if(allMade(), [this](const Made& made) { return made.handle == this; });
}

}  // namespace platform
