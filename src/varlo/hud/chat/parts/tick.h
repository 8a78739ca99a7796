#pragma once

#include <optional>

#include "varlo/features/chat/zuv_message.h"
#include "view/component.h"

namespace varlo {

/// The check marks beside a sent chat message: a grey one for sent, a green one for received, two green ones
/// for read.
class Tick : public Component {
 public:
  /// The delivery state to show, or nothing.
  using Mark = std::optional<ZuvMessage::Tick>;
  static constexpr int WIDTH = 26;

  Mark mark() const { return mark_; }
  void mark(Mark value);

 private:
  Mark mark_;
};

}  // namespace varlo
