#pragma once

#include <memory>
#include <vector>

namespace qorbin {

/// An iterator that can be kept and continued later. It works on a copy of the elements, so the list may
/// change meanwhile. For a plain loop use a range-based `for`.
template <class T>
class Cursor {
 public:
  Cursor() = default;
  explicit Cursor(std::vector<T> elements)
      : elements_(std::make_shared<const std::vector<T>>(std::move(elements))) {}

  /// Moves to the next element of the list. Returns false after the last one.
  bool next() {
    if (!elements_ || next_ > elements_->size()) return false;
    return ++next_ <= elements_->size();
  }
  const T& current() const { return elements_->at(next_ - 1); }
  /// Whether there is a current element. False before the first call of `next` and after the last element.
  bool available() const { return elements_ && next_ > 0 && next_ <= elements_->size(); }
  /// Moves to the next element and returns it. After the last element, the first one follows again.
  const T& walk() {
    if (!next()) {
      next_ = 0;
      next();
    }
    return current();
  }

 private:
  std::shared_ptr<const std::vector<T>> elements_;
  std::size_t next_ = 0;
};

}  // namespace qorbin
