#pragma once

#include <string>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The background of the marathon's screen and of its pages. Important parts are within `WIDTH`, which is
/// visible on all devices.
class MarathonPage : public TouchableComponent {
 public:
  static constexpr int WIDTH = 768;
  static constexpr int MARGIN = 12;
  static constexpr int INNER_WIDTH = WIDTH - 2 * MARGIN;
  static constexpr int TOP = 236;        ///< upper edge of the content, below the title
  static constexpr int TEAM_BAR = 1146;  ///< y of the strip at the bottom that shows the player's team

  explicit MarathonPage(const char* titleKey) : titleKey_(titleKey) {}

 protected:
  void draww() override;
  void title(const std::string& key);

 private:
  const char* titleKey_;
  Ref<MorveskTextField> title_;
};

}  // namespace varlo
