#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// A grid of icons for groups or teams, from which the player chooses one.
class IconGroupList : public Component {
 public:
  enum Type {
    ICONS_ZUV,      ///< icons for chat groups, numbered from 0
    ICONS_MARATHON  ///< icons for teams, numbered from 120
  };
  explicit IconGroupList(Type type = ICONS_ZUV, int columns = 6, int cellSize = 112)
      : type_(type), columns_(columns), cellSize_(cellSize) {}

  /// The chosen icon, or -1.
  int selectedIcon() const { return selected_; }
  void update(int newIcon);
  /// Chooses a random icon.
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
