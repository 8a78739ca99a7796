#pragma once

#include <cstddef>
#include <deque>
#include <functional>
#include <string>
#include <thread>

#include "platform/core/one.h"
#include "platform/core/pipe.h"

namespace platform {

/// A thread for work that takes longer than a frame, such as unpacking a large picture. Meanwhile the game
/// goes on.
///
///   auto picture = std::make_shared<PictureFile>(bytes);
///   Worker::ME->run([picture] { return picture->unpack(); },
///                   {this, [this, picture](const std::string& problem) { show(*picture); }});
///
/// The work runs beside the main loop. So it may only use what nobody else touches before the answer, and no
/// `Callback` or `Weak`.
class Worker : public Object {
 public:
  static inline One<Worker> ME;
  /// Returns how many bytes the result has. When too many wait for their answer, the thread pauses.
  using Work = std::function<std::size_t()>;

  Worker();
  ~Worker() override;

  /// Runs the work after all that was given before it. The answer comes in a later turn, with the message of
  /// the error that ended the work, or with an empty text.
  void run(Work work, Callback<const std::string&> answer = {});

  /// Whether any work has not been answered yet.
  bool busy() const { return !answers_.empty(); }

  /// Whether each turn waits until everything is done that was given before it. With this, tests play the same
  /// on every computer.
  static inline bool awaited = false;

 private:
  struct Done {
    std::string problem;
    std::size_t size = 0;
  };
  void work();
  void turn();

  Pipe<Work> given_;
  Pipe<Done> done_;
  std::deque<Callback<const std::string&>> answers_;  ///< in the order of the work
  std::thread thread_;
};

}  // namespace platform
