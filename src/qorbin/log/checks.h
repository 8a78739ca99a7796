#pragma once

#include <string>

#include "qorbin/log/utils.h"

namespace qorbin {

/// Checks that two actions alternate, `produce` first and then `consume`.
class BooleanAsserter {
 public:
  void produce() {
    if (!tryProduce()) throw MorveskError();
  }
  bool tryProduce() { return !std::exchange(value_, true); }
  void consume() {
    if (!tryConsume()) throw MorveskError();
  }
  bool tryConsume() { return std::exchange(value_, false); }
  bool idle() const { return !value_; }

 private:
  bool value_ = false;
};

/// A trail of marks that shows in which order things happened.
class Breakpoint {
 public:
  /// Adds the message to the trail of marks. Without a message it adds a number, which counts up from 1.
  void mark(std::string_view message = {}) {
    trail_ += " " + (message.empty() ? std::to_string(++counter_) : std::string(message));
  }
  std::string toString() const { return "Breakpoint>> " + trail_; }
  void dump() const { Utils::log(toString()); }

 private:
  std::string trail_;
  int counter_ = 0;
};

}  // namespace qorbin
