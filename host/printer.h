#pragma once

#include <memory>
#include <string>
#include <thread>

#include <unistd.h>

#include "platform/core/pipe.h"

namespace host {

/// Writes lines in a thread of its own. All players wait while the host tells something, and a terminal after
/// Ctrl+S, or a pipe that nobody reads, takes no text. When too much is waiting, new lines are dropped.
class Printer {
 public:
  explicit Printer(int file) {
    // Nobody joins this thread, because a line that is never taken would keep the program from ending.
    std::thread([file, lines = lines_] {
      while (auto line = lines->waitForNext())
        [[maybe_unused]] auto written = ::write(file, line->data(), line->size());
    }).detach();
  }
  ~Printer() { lines_->end(); }
  Printer(const Printer&) = delete;

  void print(const std::string& line) {
    if (lines_->hasRoom()) lines_->add(line + "\n", line.size());
  }

 private:
  using Lines = platform::Pipe<std::string>;
  static constexpr std::size_t MOST_WAITING = 100'000;  ///< bytes
  std::shared_ptr<Lines> lines_ = std::make_shared<Lines>(MOST_WAITING);
};

}  // namespace host
