#pragma once

#include <condition_variable>
#include <cstddef>
#include <deque>
#include <limits>
#include <mutex>
#include <optional>
#include <utility>

namespace platform {

/// A queue between two threads. It is full when its pieces together have the size `most`.
template <class Piece>
class Pipe {
 public:
  explicit Pipe(std::size_t most = std::numeric_limits<std::size_t>::max()) : most_(most) {}

  /// Adds a piece, and waits if the queue is full. False when the queue has been closed.
  bool waitAndAdd(Piece piece, std::size_t size) {
    std::unique_lock lock(mutex_);
    changed_.wait(lock, [&] { return closed_ || size_ < most_; });
    return append(std::move(piece), size);
  }
  /// Adds a piece without waiting, even if the queue is full. Returns false when it is full afterwards: then
  /// the sender should pause.
  bool add(Piece piece, std::size_t size = 0) {
    std::lock_guard lock(mutex_);
    return !append(std::move(piece), size) || size_ < most_;
  }
  /// Waits for the next piece. No value after the last piece, or when the queue has been closed.
  std::optional<Piece> waitForNext() {
    std::unique_lock lock(mutex_);
    changed_.wait(lock, [&] { return closed_ || ended_ || !pieces_.empty(); });
    return take();
  }
  /// The next piece, without waiting. No value when the queue is empty.
  std::optional<Piece> next() {
    std::lock_guard lock(mutex_);
    return take();
  }
  /// Tells the receiver that the sender has added the last piece.
  void end() {
    std::lock_guard lock(mutex_);
    ended_ = true;
    changed_.notify_all();
  }
  /// The receiver calls this when it needs no more pieces. Removes the waiting pieces. Later ones are not
  /// accepted.
  void close() {
    std::lock_guard lock(mutex_);
    closed_ = true;
    pieces_.clear();
    size_ = 0;
    changed_.notify_all();
  }

  bool hasRoom() {
    std::lock_guard lock(mutex_);
    return size_ < most_ / 2;
  }
  bool done() {
    std::lock_guard lock(mutex_);
    return ended_ && pieces_.empty();
  }

 private:
  bool append(Piece piece, std::size_t size) {
    if (closed_) return false;
    pieces_.emplace_back(std::move(piece), size);
    size_ += size;
    changed_.notify_all();
    return true;
  }
  std::optional<Piece> take() {
    if (closed_ || pieces_.empty()) return std::nullopt;
    auto [piece, size] = std::move(pieces_.front());
    pieces_.pop_front();
    size_ -= size;
    changed_.notify_all();
    return std::move(piece);
  }

  std::mutex mutex_;
  std::condition_variable changed_;
  std::deque<std::pair<Piece, std::size_t>> pieces_;
  std::size_t size_ = 0;
  const std::size_t most_;
  bool ended_ = false;
  bool closed_ = false;
};

}  // namespace platform
