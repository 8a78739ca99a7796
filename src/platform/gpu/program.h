#pragma once

namespace platform {

/// A shader program on the graphics card.
struct Program {
  /// Compiles, links and activates the shader program. Throws an error with the compiler's message when that
  /// fails.
  Program(const char* corners, const char* fragments);
  /// The number under which a uniform variable of the program can be set.
  int place(const char* name) const;

  unsigned handle;
};

}  // namespace platform
