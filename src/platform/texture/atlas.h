#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/core/geometry.h"

namespace platform {

/// One picture on the page of an atlas, in pixels of the page.
struct AtlasRegion {
  std::string name;
  Rectangle region;
  Rectangle
      frame;  ///< of a trimmed picture: its full size, at the trimmed part's negative offset; else empty
  double density = 1;  ///< its pixels for one unit, in parts of the page's
};

/// Reads the XML text of an atlas description. A damaged one throws.
std::vector<AtlasRegion> readAtlas(std::string_view description);

}  // namespace platform
