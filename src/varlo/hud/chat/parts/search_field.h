#pragma once

#include "varlo/components/input_context.h"

namespace varlo {

/// Adds a field for searching names, with background and magnifier. It is as wide as the page. `hintKey` is
/// the key of the placeholder.
Ref<InputField> addSearchField(Component& page, const InputSlot& slot, const char* hintKey, int top);

}  // namespace varlo
