#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <random>
#include <string>

namespace host {

/// Simulated faults.
enum class Fault {
  NONE,
  LATE,      ///< the answer is delayed
  CUT,       ///< the request is handled, but the connection breaks during the answer
  REJECTED,  ///< the request is refused without being handled
  TWICE,     ///< the host sends the same answer twice in one packet
};

/// Simulates a bad network. Can be used from any thread.
class Faults {
 public:
  /// Simulates a fault in the next request. After several calls, each of the next requests gets one of the
  /// faults.
  void next(Fault fault);
  /// Adds faults to random requests. A `share` of 0.1 means a tenth of all requests, and 1 means all.
  void some(Fault fault, double share, unsigned seed = 1);
  /// Simulates faults only for requests whose path has this ending, such as "version.txt".
  void only(std::string ending);
  void none();

  /// Sets the delay for late answers.
  void delay(int milliseconds);
  /// Sends all delayed answers now.
  void release();

  /// Returns the fault to simulate for a request, or `NONE`.
  Fault draw(std::string_view path);
  /// How often `release` has been called to end all simulated delays.
  int releases();
  /// Waits until the simulated delay of an answer is over, or until `release` is called.
  void waitLate(int releases);
  int drawn() const { return drawn_; }  ///< number of requests with a simulated fault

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
