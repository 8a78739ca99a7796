/*
 * Compiles two shaders, links them into a program and leaves it active, so that uniforms can be
 * set right after construction.
 */
#include "platform/gpu/program.h"

#include <array>

#include <GLES3/gl3.h>

#include "platform/core/error.h"

namespace platform {

namespace {

GLuint compile(GLenum kind, const char* source) {
  GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  GLint good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (good) return shader;
  std::array<char, 1000> why{};
  glGetShaderInfoLog(shader, why.size(), nullptr, why.data());
  throw Error(std::string("a shader does not compile: ") + why.data());
}

}  // namespace

Program::Program(const char* corners, const char* fragments) : handle(glCreateProgram()) {
  for (GLuint shader : {compile(GL_VERTEX_SHADER, corners), compile(GL_FRAGMENT_SHADER, fragments)}) {
    glAttachShader(handle, shader);
    // This only marks the shader for deletion: OpenGL keeps it as long as it is attached to the
    // program.
    glDeleteShader(shader);
  }
  glLinkProgram(handle);
  glUseProgram(handle);
}

// Gives -1 for a name that the program does not use, and OpenGL ignores values set there.
int Program::place(const char* name) const { return glGetUniformLocation(handle, name); }

}  // namespace platform
