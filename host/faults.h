#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <random>
#include <string>

namespace host {

/// What goes wrong with an answer.
enum class Fault {
  NONE,
  LATE,      ///< it comes after a while
  CUT,       ///< the request is handled, but the connection ends in the middle of the answer
  REJECTED,  ///< the request is not handled
  TWICE,     ///< the answer stands twice in its packet
};

/// Rehearses a bad network. May be switched from any thread.
class Faults {
 public:
  /// For the next request that has none of its own yet.
  void next(Fault fault);
  /// Befalls requests at random: `share` of 1 is every one.
  void some(Fault fault, double share, unsigned seed = 1);
  /// From now on faults befall only addresses that end so.
  void only(std::string ending);
  void none();

  /// How late a late answer is.
  void delay(int milliseconds);
  /// Lets the late ones go now.
  void release();

  /// Decides over one request.
  Fault draw(std::string_view path);
  /// How often late answers have been let go.
  int releases();
  /// Waits as long as a late answer does: until the next release after the given one.
  void waitLate(int releases);
  int drawn() const { return drawn_; }  ///< how many requests went wrong

 private:
  std::mutex mutex_;
  std::condition_variable released_;
  std::deque<Fault> next_;
  Fault some_ = Fault::NONE;
  std::string only_;
  double share_ = 0;
  std::mt19937 random_;
  int delay_ = 1000;
  int releases_ = 0;
  std::atomic<int> drawn_ = 0;
};

}  // namespace host
