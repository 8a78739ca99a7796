#pragma once

#include <string>

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// The small picture of a task: its pattern, the sign of what is to be done, or its game's lettering. Its place
/// is its middle.
class MissionIcon : public Component {
 public:
  static constexpr int SIZE = 84;  ///< no picture is wider

  void switchIcon(const std::string& category, const std::string& task = "", const std::string& param = "");
  static std::string pictureOf(const std::string& category, const std::string& task,
                               const std::string& param);
};

}  // namespace varlo
