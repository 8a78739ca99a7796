#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// The delivery state of a sent message: a grey check mark, a green one, two green ones, or none.
class Tick : public Component {
 public:
  /// The states that can be shown. The numbers of the first three must be those of a message's delivery
  /// states, because a state is cast to this type.
  enum Mark { SENT, RECEIVED, READ, EMPTY };
  static constexpr int WIDTH = 26;

  Mark mark() const { return mark_; }
  void mark(Mark value);

 private:
  Mark mark_ = EMPTY;
};

}  // namespace varlo
