#pragma once

#include <string_view>

namespace platform {

/// The game goes on when something that it asks for by name is not there: with a magenta square, another font, or in
/// silence. Whoever stands in says so here, every time, so that a watcher can take it more seriously than a player should.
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
