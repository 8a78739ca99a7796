#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// The check marks beside a sent chat message: a grey one for sent, a green one for received, two green ones
/// for read.
class Tick : public Component {
 public:
  /// The delivery state of a chat message. The first three values must have the same numbers as in
  /// `ZuvMessage::Tick`, because values of that type are cast to this one.
  enum Mark { SENT, RECEIVED, READ, EMPTY };
  static constexpr int WIDTH = 26;

  Mark mark() const { return mark_; }
  void mark(Mark value);

 private:
  Mark mark_ = EMPTY;
};

}  // namespace varlo
