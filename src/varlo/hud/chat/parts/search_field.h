#pragma once

#include "varlo/components/input_context.h"

namespace varlo {

/// Adds a field for searching names to a page, across its width, with its ground, a magnifier and the text of the key as a hint.
Ref<InputField> addSearchField(Component& page, const InputSlot& slot, const char* hintKey, int top);

}  // namespace varlo
