#pragma once

#include <string>

#include "mob/loaders/unpacker.h"
#include "qorbin/events/event.h"
#include "view/animation/juggler.h"

namespace mob {

/// Fetches the sounds of a room, which travel in archives of their own: one of effects and one for each language
/// of the announcer. A download that fails is tried again some times; then the game goes on without these
/// sounds, and the next start tries again.
class ChunkLoader : public Object {
 public:
  static inline One<ChunkLoader> ME;

  static constexpr int NOTIFY_PROBLEM_MAX_TRIES = 5;
  static constexpr double NOTIFY_PROBLEM_DELAY = 8;  ///< seconds until the next try

  ChunkLoader();

  /// Calls back once, whether the sounds are there or not; at once when they are here already. One archive is
  /// loaded at a time: another one takes its place, and who waited for the first hears nothing more.
  void load(const std::string& fileId, const std::string& store, const std::string& targetDirectory,
            Callback<> completeHandler, Callback<ChunkLoader&> progressHandler = {});
  int progress() const { return progress_; }  ///< in percent
  /// False from a failure until the next try.
  bool isLoaded() const { return !problem_; }

  /// When a failed download begins to wait for its next try, and when that begins.
  Event<> WAITING{"WAITING"};
  bool isWaiting() const { return nextTry_ != nullptr; }
  /// Ends such a wait.
  void tryNow();

 private:
  void start();
  bool endWait();
  void ended(Unpacker::End how, const std::string& problem);
  void complete();
  void advance(double part);

  Unpacker unpacker_;
  std::string fileId_;
  std::string targetDirectory_;
  std::string url_;
  Callback<> completeHandler_;
  Callback<ChunkLoader&> progressHandler_;
  int progress_ = 0;
  int triesLeft_ = 0;
  bool problem_ = false;
  Ref<DelayedCall> nextTry_;  ///< while it waits
};

}  // namespace mob
