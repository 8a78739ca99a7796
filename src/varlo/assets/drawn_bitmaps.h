#pragma once

#include <string_view>
#include <vector>

#include "platform/texture/bitmap.h"
#include "varlo/base.h"

namespace varlo {

/// Draws the button, scroll track or corner with this name, for which there is no picture file. Returns null
/// when the program cannot draw a picture of this name.
Ref<Bitmap> drawBitmap(std::string_view name);
std::vector<std::string_view> drawnBitmapNames();

}  // namespace varlo
