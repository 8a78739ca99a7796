#pragma once

#include <string>

#include "mob/loaders/unpacker.h"
#include "qorbin/events/event.h"
#include "view/animation/juggler.h"

namespace mob {

/// Downloads the sounds of a room: one archive with effects, and one for each language of the announcer. A
/// failed download is repeated a few times. After that the game goes on without these sounds, until the next
/// start.
class ChunkLoader : public Object {
 public:
  static inline Singleton<ChunkLoader> ME;

  static constexpr int NOTIFY_PROBLEM_MAX_TRIES = 5;
  static constexpr double NOTIFY_PROBLEM_DELAY = 8;  ///< seconds until the next attempt

  ChunkLoader();

  /// Calls back once, when the sounds are there or the attempts have ended. If the sounds are on the device
  /// already, this happens at once. Only one archive is loaded at a time: a new call cancels the one before,
  /// whose callback is not called.
  void load(const std::string& fileId, const std::string& store, const std::string& targetDirectory,
            Callback<> completeHandler, Callback<ChunkLoader&> progressHandler = {});
  int progress() const { return progress_; }  ///< percent
  /// False when the last attempt to load the sounds has failed. Otherwise true, even while they are still
  /// loading.
  bool isLoaded() const { return !problem_; }

  /// Dispatched when the pause after a failed attempt begins and ends.
  Event<> WAITING{"WAITING"};
  bool isWaiting() const { return nextTry_ != nullptr; }
  /// Starts the next attempt without waiting any longer.
  void tryNow();

 private:
  File folder() const;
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
  Ref<DelayedCall> nextTry_;  ///< the planned next attempt; null when the loader is not waiting
};

}  // namespace mob
