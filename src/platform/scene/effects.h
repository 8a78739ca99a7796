#pragma once

#include "platform/scene/display_object.h"
#include "platform/scene/filter.h"

namespace platform {

class FilterPicture;

/// Members that few objects need. They are separate to keep the other objects small.
struct DisplayObject::Effects {
  Ref<DisplayObject> mask;
  DisplayObject* masked = nullptr;  ///< the object that this one masks
  Ref<Filter> filter;
  std::shared_ptr<FilterPicture> picture;  ///< the filtered drawing, kept until the object changes
};

}  // namespace platform
