#pragma once

#include <string_view>
#include <vector>

#include "platform/texture/bitmap.h"
#include "varlo/base.h"

namespace varlo {

/// The buttons, tracks and corners that are drawn instead of being painted. Null for any other name.
Ref<Bitmap> drawBitmap(std::string_view name);
std::vector<std::string_view> drawnBitmapNames();

}  // namespace varlo
