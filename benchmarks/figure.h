#pragma once

#include <algorithm>
#include <chrono>
#include <ctime>
#include <string_view>
#include <vector>

/// One measurement of the benchmark program. To add one, write `Figure sprites("sprites", [] { …
/// std::printf(…); });` in a new file. The function prints the results.
class Figure {
 public:
  Figure(std::string_view name, void (*measure)()) : name(name), measure(measure) { all().push_back(this); }
  static std::vector<Figure*>& all() {
    static std::vector<Figure*> figures;
    return figures;
  }

  std::string_view name;
  void (*measure)();
};

/// How long some work takes, in milliseconds.
template <class Work>
double milliseconds(Work&& work) {
  auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

/// The time of one of the system's clocks, in milliseconds.
inline double timeOf(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}
/// The processor time of this thread in milliseconds. Unlike real time, it is not longer on a busy computer.
inline double coreTime() { return timeOf(CLOCK_THREAD_CPUTIME_ID); }
/// The processor time of all threads of the program.
inline double programTime() { return timeOf(CLOCK_PROCESS_CPUTIME_ID); }

/// The processor time that some work takes, in milliseconds.
template <class Work>
double coreMilliseconds(Work&& work) {
  double start = coreTime();
  work();
  return coreTime() - start;
}

inline double median(std::vector<double> values) {
  auto middle = values.begin() + static_cast<std::ptrdiff_t>(values.size() / 2);
  std::nth_element(values.begin(), middle, values.end());
  return *middle;
}

inline double percentile(std::vector<double> values, double part) {
  std::ranges::sort(values);
  return values[static_cast<std::size_t>(part * static_cast<double>(values.size() - 1))];
}
