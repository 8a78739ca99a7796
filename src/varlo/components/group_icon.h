#pragma once

#include <array>
#include <string_view>

#include "domain/shared_numbers.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// A range that includes both bounds.
struct MinMax {
  int min = 0;
  int max = 0;
};

/// Shows the icon of a chat group or a team. Each icon has a number, which the server stores.
class GroupIcon : public TouchableComponent {
 public:
  static constexpr int DEFAULT_ICON = 2;  ///< index of the icon that is shown when a group's icon is unknown
  static constexpr int SUPPORT = -1;
  static constexpr MinMax RANGE_JAMBOREE_ICON_INDEX{101, 119};
  static constexpr MinMax RANGE_MARATHON_ICON_INDEX{shared::FIRST_MARATHON_ICON, shared::LAST_MARATHON_ICON};
  static constexpr std::array<std::string_view, 18> listIcons = {
      "gavatar-01heart", "gavatar-06freeball", "gavatar-13birdred", "gavatar-16corval", "teambones02",
      "teamdiamond02",   "teamfish01",         "teamfood01",        "teamguardasol01",  "teamprancha",
      "teamsoccerball",  "teamstar03",         "teamsun01",         "teamsunglasses01", "teamsunglasses04",
      "teamtree01",      "teamtuba01",         "teamturtle03"};
  static constexpr std::array<std::string_view, 16> listJamboreeIcons = {
      "gavatar-01heart",   "gavatar-02azulejob", "gavatar-03azulejoy", "gavatar-04blackball",
      "gavatar-05kart",    "gavatar-06freeball", "gavatar-07hearts",   "gavatar-08star",
      "gavatar-09bolt",    "gavatar-10wall",     "gavatar-11cara",     "gavatar-12birdblue",
      "gavatar-13birdred", "gavatar-14birdyell", "gavatar-15leaves",   "gavatar-16corval"};

  explicit GroupIcon(int iconIndex) : iconIndex(iconIndex) {}

  void setIcon(int index);
  /// Removes the picture.
  void reset() { removeChildren(0, -1, true); }
  /// The name of the picture for an icon's number.
  static std::string_view pictureOf(int index);

  int iconIndex;

 protected:
  void draww() override { showIcon(iconIndex); }

 private:
  void showIcon(int index) { addImage(pictureOf(index), {{SMOOTHING, "bilinear"}}); }
};

}  // namespace varlo
