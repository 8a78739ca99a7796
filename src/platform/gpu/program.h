#pragma once

namespace platform {

/// A pair of shaders on the card.
struct Program {
  /// Compiles and links them, and uses them. Throws with the compiler's words when they are wrong.
  Program(const char* corners, const char* fragments);
  /// Where a value that the shaders can be told has its place.
  int place(const char* name) const;

  unsigned handle;
};

}  // namespace platform
