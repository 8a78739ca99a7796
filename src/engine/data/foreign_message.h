#pragma once

#include "engine/data/dto.h"

namespace engine {

/// A message of a feature that this program does not have: its name on the wire is taken, and nobody here can
/// read its body. A reply that holds one ends there, and the error names it.
class ForeignMessage : public RequestReplyDto {
 public:
  void fields(Fields& f) override {
    if (f.reading()) throw Error("nobody can read a " + std::string(classOf(*this)));
  }
};

}  // namespace engine
