#pragma once

#include "platform/scene/display_object.h"
#include "platform/scene/filter.h"

namespace platform {

class FilterPicture;

/// What few objects have, kept apart so that the others stay small.
struct DisplayObject::Effects {
  Ref<DisplayObject> mask;
  DisplayObject* masked = nullptr;  ///< whom this object masks
  Ref<Filter> filter;
  std::shared_ptr<FilterPicture> picture;  ///< the filtered drawing, kept until something changes
};

}  // namespace platform
