#pragma once

#include <string_view>

#include "varlo/components/input_context.h"

namespace varlo {

/// Whether a name holds what was typed, in any case of letters. A dot stands for any one character and a blank
/// also for a line break; all else stands for itself.
bool nameMatches(std::string_view name, std::string_view typed);

/// Adds a field for that to a page, across its width, with its ground, a magnifier and the text of the key as a hint.
Ref<InputField> addSearchField(Component& page, const InputSlot& slot, const char* hintKey, int top);

}  // namespace varlo
