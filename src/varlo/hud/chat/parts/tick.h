#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// How far a message of mine has come: a grey tick, a green one, two green ones, or nothing.
class Tick : public Component {
 public:
  /// The first three are the delivery ticks of a message.
  enum Mark { SENT, RECEIVED, READ, EMPTY };
  static constexpr int WIDTH = 26;

  Mark mark() const { return mark_; }
  void mark(Mark value);

 private:
  Mark mark_ = EMPTY;
};

}  // namespace varlo
