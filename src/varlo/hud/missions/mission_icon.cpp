/*
 * Chooses a picture name from a task's category, name and parameter, and shows that picture
 * centred and shrunk to fit. pictureOf is static and keeps no state besides its constant table, so
 * the name can be had without an icon. switchIcon may be called repeatedly, since it removes the
 * old picture first.
 */
#include "varlo/hud/missions/mission_icon.h"

#include <algorithm>
#include <map>

#include "platform/data/unicode.h"
#include "varlo/components/icon_names.h"

namespace varlo {

std::string MissionIcon::pictureOf(const std::string& category, const std::string& task,
                                   const std::string& param) {
  // Pictures for tasks outside of the games, such as "chat" or "vip".
  static const std::map<std::string, std::string> SIGNS = {{"daily_bonus", "bonus"},
                                                           {"sollex_cross", "sollex"},
                                                           {"feedbackk", "rate"},
                                                           {"video_tutorial", "tutorial"},
                                                           {"mob_only_rating", "rate"},
                                                           {"mob_only_facebook", "face"},
                                                           {"mob_only_game_center", "gamecenter"},
                                                           {"mob_push_activated", "mobile"},
                                                           {"process_payment", "mobile"},
                                                           {"chat", "chat"},
                                                           {"zuv", "zuv"},
                                                           {"vip", "vip"},
                                                           {"km", "km"}};
  // Patterns are tested first, so they win over the category. The task "BINGO_PATTERN" with the
  // parameter "X" gives "bingo_pattern_x_sk".
  if (!param.empty() && task.find("_PATTERN") != std::string::npos)
    return lowerCase(task + "_" + param) + "_sk";
  auto kind = lowerCase(category);
  // In the category "general" the task's name selects the sign, otherwise the category does.
  // "GENERAL" with the task "VIP" gives "torneioicvip_sk".
  auto sign = SIGNS.find(kind == "general" ? lowerCase(task) : kind);
  if (sign != SIGNS.end()) return "torneioic" + sign->second + "_sk";
  // getGameIconName serves as the test for a known game. Anything else gets the general daily
  // picture.
  return VarloIconNames::getGameIconName(kind) ? VarloIconNames::getBigGameIconName(kind) : "selo_daily";
}

void MissionIcon::switchIcon(const std::string& category, const std::string& task, const std::string& param) {
  removeChildren(0, -1, true);
  auto icon = addImage(pictureOf(category, task, param),
                       {{NAME, "icon"}, {SMOOTHING, "trilinear"}, {CENTER_PIVOTS, true}});
  // Pictures are shrunk but not enlarged: a width of 168 is scaled by 0.5, a width of 60 stays as
  // it is.
  icon->scale(std::min(1.0, SIZE / icon->width()));
}

}  // namespace varlo
