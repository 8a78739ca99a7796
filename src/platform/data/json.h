#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/core/value.h"

namespace platform {

/// Reads a JSON text. Objects become records with their members in the order of the text, arrays become
/// lists. A malformed text, or one nested deeper than 64, has no answer.
std::optional<Value> readJson(std::string_view text);

/// The value as one line of JSON. What JSON cannot say (NaN, objects, handlers) is written as null.
std::string writeJson(const Value& value);

}  // namespace platform
