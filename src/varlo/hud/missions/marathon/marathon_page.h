#pragma once

#include <string>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The stall of the marathon with its sign: the screen itself, and each page that opens over it. What matters
/// stands in the middle `WIDTH` of it, which every screen shows.
class MarathonPage : public TouchableComponent {
 public:
  static constexpr int WIDTH = 768;
  static constexpr int MARGIN = 12;
  static constexpr int INNER_WIDTH = WIDTH - 2 * MARGIN;
  static constexpr int TOP = 236;        ///< below the sign
  static constexpr int TEAM_BAR = 1146;  ///< where the player's team begins

  explicit MarathonPage(const char* titleKey) : titleKey_(titleKey) {}

 protected:
  void draww() override;
  void title(const std::string& key);

 private:
  const char* titleKey_;
  Ref<MorveskTextField> title_;
};

}  // namespace varlo
