#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// The icons of groups and teams in a grid, from which the player picks one.
class IconGroupList : public Component {
 public:
  enum Type {
    ICONS_ZUV,      ///< known by their cells, from 0
    ICONS_MARATHON  ///< by the numbers of teams' icons, from 120
  };
  explicit IconGroupList(Type type = ICONS_ZUV, int columns = 6, int cellSize = 112)
      : type_(type), columns_(columns), cellSize_(cellSize) {}

  /// -1 while none is chosen.
  int selectedIcon() const { return selected_; }
  void update(int newIcon);
  /// Chooses one by chance.
  void random();
  void reset();

 protected:
  void draww() override;

 private:
  int firstNumber() const;
  Props placeOf(int cell) const;

  Type type_;
  int columns_;
  int cellSize_;
  int selected_ = -1;
  Ref<MorveskImage> mark_;
};

}  // namespace varlo
