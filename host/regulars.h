#pragma once

#include <array>
#include <cstdint>
#include <string_view>
#include <vector>

#include "host/wire/message.h"

namespace host {

/// A made-up rival. He is ranked together with the real players, is nobody's contact and never writes.
struct Regular {
  int id;  ///< where a player's id may stand; no player ever gets it
  const char* name;
  const char* sex;
  int picture;

  Ref<Message> user(const Vocabulary& words) const;
  /// What he has after that part of an event, from 0 to 1. It only grows, in leaps, and ends between a tenth and
  /// four fifths of `steady`: what a player gets who plays all the time. `event` tells one from the next.
  std::int64_t score(std::string_view event, double elapsed, std::int64_t steady) const;
};

struct Regulars {
  static const std::array<Regular, 12> ALL;
  /// Null for a real player.
  static const Regular* find(int id);
  /// That many of them; for one event always the same.
  static std::vector<const Regular*> pick(std::string_view event, std::size_t count);
};

/// From 0 up to 1, and for the same words always the same: chance that need not be kept.
double fate(std::string_view event, std::int64_t number = 0);

}  // namespace host
