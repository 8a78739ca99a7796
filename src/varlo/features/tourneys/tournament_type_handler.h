#pragma once

#include <string>
#include <string_view>

#include "varlo/base.h"

namespace varlo {

class TourneyType;

/// What the player reads about the way in which a tournament is scored.
class TournamentTypeHandler {
 public:
  TournamentTypeHandler() = delete;

  /// Only a tournament by points has one.
  static std::string getTournamentTypeName(const TourneyType& type);
  /// How points are earned; patterns a line each, the richest first.
  static std::string getTournamentPoints(const TourneyType& type, std::string_view gameId);
  /// The key under which that game calls the pattern.
  static std::string getPatternName(std::string_view patternId, std::string_view gameId);
};

}  // namespace varlo
