#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

struct Bonus;

/// The picture of a power-up on the board, or of the pawn. The component's origin is at its foot.
class IconPowerUp : public Component {
 public:
  static constexpr int PLAYER = -1;

  /// Makes the icon of a power-up. Pass null for the icon of the pawn.
  explicit IconPowerUp(const Bonus* bonus = nullptr) : id(bonus) {}

  /// The power-up's picture on the dice board. A square without a power-up shows a cross.
  static Ref<Texture> getPowerUpByType(const Bonus& bonus);
  /// The power-up's picture outside the board. For the empty square it is the sign for "no power-up".
  static Ref<Texture> getSign(const Bonus& bonus);
  static Ref<Texture> getPowerUpTexture(int id);

  /// The picture of the icon's shadow, or null if the icon has none.
  const Ref<MorveskImage>& getShadowImage() const { return shadow_; }
  /// The middle of a power-up's picture, and its scale.
  static constexpr Point MIDDLE{0, -26};
  static constexpr double SIZE = 0.7;

  const Bonus* id;

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> shadow_;
};

}  // namespace varlo::zavi
