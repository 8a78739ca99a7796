#pragma once

namespace platform {

/// Sets a flag until the end of the scope, also when an error ends it.
class Marked {
 public:
  explicit Marked(bool& mark) : mark_(mark) { mark_ = true; }
  ~Marked() { mark_ = false; }
  Marked(const Marked&) = delete;

 private:
  bool& mark_;
};

}  // namespace platform
