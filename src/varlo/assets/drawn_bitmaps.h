#pragma once

#include <string_view>
#include <vector>

#include "platform/texture/bitmap.h"
#include "varlo/base.h"

namespace varlo {

/// Draws buttons, tracks and corners that have no picture files. Null for other names.
Ref<Bitmap> drawBitmap(std::string_view name);
std::vector<std::string_view> drawnBitmapNames();

}  // namespace varlo
