#pragma once

#include <string_view>

namespace platform {

/// When a picture, font or sound is missing, the game goes on with a magenta square, another font or silence.
/// Each such case is reported here, so that tests can fail because of it.
class Missing {
 public:
  Missing() = delete;

  enum Kind { TEXT, PICTURE, PARTICLE, FONT, SOUND };

  static void note(Kind kind, std::string_view name) {
    if (watcher) watcher(kind, name);
  }

  static inline void (*watcher)(Kind kind, std::string_view name) = nullptr;
};

}  // namespace platform
