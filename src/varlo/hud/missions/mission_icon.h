#pragma once

#include <string>

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// The small picture of a task: the bingo pattern that must be made, an icon, or the game's picture. Its
/// origin is the middle.
class MissionIcon : public Component {
 public:
  static constexpr int SIZE = 84;  ///< largest width of the picture

  void switchIcon(const std::string& category, const std::string& task = "", const std::string& param = "");
  static std::string pictureOf(const std::string& category, const std::string& task,
                               const std::string& param);
};

}  // namespace varlo
