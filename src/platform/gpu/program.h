#pragma once

namespace platform {

/// A shader program on the graphics card.
struct Program {
  /// Compiles, links and activates it. Throws with the compiler's message when that fails.
  Program(const char* corners, const char* fragments);
  /// The location of a uniform variable.
  int place(const char* name) const;

  unsigned handle;
};

}  // namespace platform
