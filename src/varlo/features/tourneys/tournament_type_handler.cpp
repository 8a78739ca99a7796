/*
 * Turns the scoring rules of a tournament into translated text. The class of the type object
 * decides the wording; for pattern tournaments, each pattern's id becomes a dictionary key, then a
 * translated name, then a line with its points. The class keeps no state.
 */
#include "varlo/features/tourneys/tournament_type_handler.h"

#include <algorithm>

#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/features/tourneys/tourney.h"

namespace varlo {

std::string TournamentTypeHandler::getTournamentTypeName(const TourneyType& type) {
  return dynamic_cast<const PointsTourneyType*>(&type) ? Dictio::upper("points") : "";
}

std::string TournamentTypeHandler::getTournamentPoints(const TourneyType& type, std::string_view gameId) {
  if (dynamic_cast<const PointsTourneyType*>(&type)) return Dictio::upper("tourneyTooltipPoints");
  const auto* multi = dynamic_cast<const MultiPatternTourneyType*>(&type);
  // A type of neither class gives an empty text.
  if (!multi) return "";
  std::vector<std::pair<std::string, int>> patterns;
  for (const auto& [id, points] : multi->patterns) patterns.emplace_back(id, points);
  // Highest points first. The sort is stable, so patterns with equal points keep the order of the
  // table.
  std::ranges::stable_sort(patterns, std::greater{}, [](const auto& pattern) { return pattern.second; });
  std::string text;
  for (const auto& [id, points] : patterns) {
    if (!text.empty()) text += "\n";
    text += Dictio::upper("tourneyTooltipMulti", {{"patt", Dictio::upper(getPatternName(id, gameId))},
                                                  {"points", TextUtils::formatNumber(points)}});
  }
  return text;
}

std::string TournamentTypeHandler::getPatternName(std::string_view patternId, std::string_view gameId) {
  // The dictionary keys of the patterns' names. Some rows are only for one game, and must stand before the
  // general row for the same pattern.
  static constexpr struct {
    std::string_view id, key, game = {};
  } NAMES[] = {
      {"DOUBLE", "DoubleBingo", "Yulbo"},
      {"TRIPLE", "Jackpot", "Yulbo"},
      {"FULL", "Rebingo", "Amblo"},
      {"FIRST", "Bingo"},
      {"BINGO", "Bingo"},
      {"FULL", "Bingo"},
      {"BOX", "Box"},
      {"LINE", "Line"},
      {"LINES", "Line"},
      {"DOUBLE", "DoubleLine"},
      {"JACKPOT", "Jackpot"},
      {"POT", "Pot"},
      {"FISHAPRIZE", "dk_prizeFishing"},
      {"DIAMOND", "prizediamond"},
      {"CHAMP", "DESSIK_CHAMPAGNE"},
      {"LAST_CALL", "VeltoLastCall"},
      {"MW", "seagulls"},
      {"FRIEND", "friend"},
      {"TURBO", "Turbo"},
  };
  // The first fitting row wins: "DOUBLE" gives "DoubleBingo" in the game "Yulbo", but "DoubleLine"
  // in the others, because the row without a game comes later.
  for (const auto& row : NAMES) {
    if (row.id == patternId && (row.game.empty() || row.game == gameId)) return std::string(row.key);
  }
  // An unknown pattern keeps its id, which `getTournamentPoints` then looks up like a key.
  return std::string(patternId);
}

}  // namespace varlo
