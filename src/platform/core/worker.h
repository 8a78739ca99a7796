#pragma once

#include <cstddef>
#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "platform/core/pipe.h"
#include "platform/core/singleton.h"

namespace platform {

/// Threads for work that takes longer than a frame, such as unpacking a large picture. Meanwhile the game
/// goes on.
///
///   auto picture = std::make_shared<PictureFile>(bytes);
///   Worker::ME->run([picture] { return picture->unpack(); },
///                   {this, [this, picture](const std::string& problem) { show(*picture); }});
///
/// The work runs beside the main loop and other work. So it may only use what nobody else touches before the
/// answer, and no `Callback` or `Weak`.
class Worker : public Object {
 public:
  static inline Singleton<Worker> ME;
  /// Returns how many bytes the result has. When too many wait for their answer, the thread pauses.
  using Work = std::function<std::size_t()>;

  /// With one thread, each work begins when all that was given before it has ended.
  explicit Worker(int threads = 2);
  ~Worker() override;

  /// Runs the work. The answer comes in a later turn, after those of all work that was given before, with the
  /// message of the error that ended the work, or with an empty text.
  void run(Work work, Callback<const std::string&> answer = {});

  /// Whether any work has not been answered yet.
  bool busy() const { return !answers_.empty(); }

  /// Whether each turn waits until everything is done that was given before it. With this, tests play the same
  /// on every computer.
  static inline bool awaited = false;

 private:
  struct Given {
    std::size_t number;
    Work work;
  };
  struct Done {
    std::size_t number;
    std::string problem;
    std::size_t size = 0;
  };
  struct Answer {
    Callback<const std::string&> callback;
    std::optional<Done> done;
  };
  void work();
  void turn();

  Pipe<Given> given_;
  Pipe<Done> done_;
  std::deque<Answer> answers_;  ///< in the order of the work
  std::size_t answered_ = 0;    ///< how many were given, which is the number of the first that waits
  std::vector<std::thread> threads_;
};

}  // namespace platform
