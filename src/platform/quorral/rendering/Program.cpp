/*
 * Builds a GPU program from its two sources when it is first used, and remembers its uniform
 * locations. A name of 0 makes use() compile and link, so after forget() the next use() builds the
 * program afresh. uniform() asks about the current name and therefore comes after use().
 */
#include "platform/quorral/rendering/Program.h"

#include <GLES3/gl3.h>

#include <stdexcept>

namespace quorral {

namespace {

void attach(GLuint program, GLenum type, const char* source) {
  const GLuint shader = glCreateShader(type);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  glAttachShader(program, shader);
  GLint compiled = GL_FALSE;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  char log[1024] = "";
  if (!compiled) glGetShaderInfoLog(shader, sizeof log, nullptr, log);
  // It goes with the program.
  glDeleteShader(shader);
  if (!compiled) throw std::runtime_error(std::string("a GPU program doesn't compile: ") + log);
}

GLuint link(const char* vertexSource, const char* fragmentSource) {
  const GLuint program = glCreateProgram();
  try {
    attach(program, GL_VERTEX_SHADER, vertexSource);
    attach(program, GL_FRAGMENT_SHADER, fragmentSource);
    // Slots take effect at linking, so they are bound before it.
    glBindAttribLocation(program, POSITION, "position");
    glBindAttribLocation(program, TEX_COORDS, "texCoords");
    glBindAttribLocation(program, COLOR, "color");
    glLinkProgram(program);
    GLint linked = GL_FALSE;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (!linked) throw std::runtime_error("a GPU program doesn't link");
  } catch (...) {
    // A failed shader or link leaves no program behind, and name_ stays 0, so the next use() tries
    // again.
    glDeleteProgram(program);
    throw;
  }
  return program;
}

}  // namespace

Program::~Program() {
  glDeleteProgram(name_);
}

void Program::use() {
  if (!name_) {
    name_ = link(vertexSource_, fragmentSource_);
    // Locations belong to one linked program; the next one may number them differently.
    uniforms_.clear();
  }
  glUseProgram(name_);
}

int32_t Program::uniform(const char* name) {
  if (const auto known = uniforms_.find(name); known != uniforms_.end()) return known->second;
  return uniforms_[name] = glGetUniformLocation(name_, name);
}

}  // namespace quorral
