#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "platform/core/singleton.h"
#include "qorbin/base.h"

namespace qorbin {

/// A number from the server that influences every random pick from a list. Negative and infinite numbers are
/// ignored.
class ListSeed {
 public:
  ListSeed& operator=(double seed);
  operator double() const { return seed_; }

 private:
  double seed_ = 13;
};

/// Units of time and size, and the dimensions of the screen. The dimensions are set while the program starts.
class Statics {
 public:
  Statics() = delete;

  static constexpr std::int64_t SECOND = 1000;
  static constexpr std::int64_t MINUTE = 60 * SECOND;
  static constexpr std::int64_t HOUR = 60 * MINUTE;
  static constexpr std::int64_t DAY = 24 * HOUR;
  static constexpr std::int64_t KB = 1024;
  static constexpr std::int64_t MB = 1024 * KB;
  static constexpr std::int64_t GB = 1024 * MB;
  static constexpr std::int64_t LOW_MEMORY_REFERENCE = 100 * MB;

  static inline ListSeed SEED;
  /// Positions in an animation file are multiplied by this factor to get positions in the layout.
  static inline double GAME_CONTAINER_SCALE = 0.41667;
  static inline std::string APP_VERSION;
  /// Our support's id at the social network; each deployment has its own.
  static inline std::string UID_SUPPORT_PROFILE;

  // Which of the sets of pictures fits the device's screen, and their scale.
  static inline std::string BASE_ASSETS_ID;
  static inline int BASE_SCALE = 0;
  static inline double SCALE = 1;

  // Layout, in pixels of the design of 768 by 1024.
  static inline int CONTENT_Y = 0;  ///< where the game begins below the top bar
  static inline int STAGE_WIDTH = 0;
  static inline int STAGE_HEIGHT = 0;
  static inline int TOTAL_W = 768;
  static inline int TOTAL_H = 1024;
  static inline Point SCALE_FACTOR{1, 1};  ///< the factor from layout pixels to those of the device

  /// Divides by 1024: turns kilobytes into megabytes.
  static std::uint64_t toMB(std::uint64_t count) { return count >> 10; }
  static std::string geometryToString();
};

struct BitFlagUtils {
  /// Whether all bits of the mask are set.
  static constexpr bool isSet(std::uint32_t flags, std::uint32_t mask) { return (flags & mask) == mask; }
};

/// Stops the keyboard from pressing the game's buttons, while the game waits for the server or the player
/// writes in the chat. Several holders may block at once; the keys work again when all have let go.
class BlockKeyboard : public Object {
 public:
  static inline Singleton<BlockKeyboard> ME;
  bool isBlocked() const { return !holders_.empty(); }
  void block(const Object& holder, bool on) {
    if (on) {
      holders_.insert(&holder);
    } else {
      holders_.erase(&holder);
    }
  }

 private:
  std::set<const Object*> holders_;
};

}  // namespace qorbin
