#pragma once

#include "domain/base.h"
#include "platform/core/one.h"

namespace view {

using namespace domain;
using enum platform::Key;  // so that a screen reads {{X, 150}, {Y, 50}}

/// Makes an object that is shared from its first moment: `addComp(make<ConfirmationButton>(24, "PLAY"))`.
template <class T, class... Args>
Ref<T> make(Args&&... args) {
  return std::make_shared<T>(std::forward<Args>(args)...);
}

}  // namespace view
