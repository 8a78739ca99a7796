#pragma once

namespace platform {

/// Keeps a Boolean variable true until the end of the scope, and then sets it to false, also when an error
/// ends the scope.
class Marked {
 public:
  explicit Marked(bool& mark) : mark_(mark) { mark_ = true; }
  ~Marked() { mark_ = false; }
  Marked(const Marked&) = delete;

 private:
  bool& mark_;
};

}  // namespace platform
