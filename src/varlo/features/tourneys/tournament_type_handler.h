#pragma once

#include <string>
#include <string_view>

#include "varlo/base.h"

namespace varlo {

class TourneyType;

/// Texts that explain how a tournament is scored.
class TournamentTypeHandler {
 public:
  TournamentTypeHandler() = delete;

  /// The translated word "points" if players earn points with the money that they win. "" if they earn them
  /// with patterns: the screen then shows another text.
  static std::string getTournamentTypeName(const TourneyType& type);
  /// Explains how points are earned. Patterns are on separate lines, sorted by points.
  static std::string getTournamentPoints(const TourneyType& type, std::string_view gameId);
  /// The dictionary's key for the name of a pattern. The same pattern may have another name in another game.
  static std::string getPatternName(std::string_view patternId, std::string_view gameId);
};

}  // namespace varlo
