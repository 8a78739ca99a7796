#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/core/value.h"

namespace platform {

/// Reads a JSON text. Objects become records, with the members in the same order, and arrays become lists. No
/// value when the text is invalid or nested deeper than 64 levels.
std::optional<Value> readJson(std::string_view text);

/// Writes a value as one line of JSON. Values that JSON does not have (NaN, objects, handlers) are written as
/// null.
std::string writeJson(const Value& value);

}  // namespace platform
