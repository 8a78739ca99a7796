#pragma once

#include <string>

#include "qorbin/log/utils.h"

namespace qorbin {

/// Throws when `produce` and `consume` are not called in turn, `produce` first. The `try…` functions return
/// false instead.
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

/// Notes which points of the code the program has passed. After an error, the log shows how far it came.
class Breakpoint {
 public:
  /// Records that the program has reached this point. Without a `message`, the point gets the next number.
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
