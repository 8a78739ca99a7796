#pragma once

namespace platform {

/// Compiles and links a pair of shaders, and uses them. Throws with the compiler's words when they are wrong.
unsigned makeProgram(const char* corners, const char* fragments);

}  // namespace platform
