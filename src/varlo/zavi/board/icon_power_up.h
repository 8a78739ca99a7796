#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

struct Bonus;

/// The picture of a power-up on its square of the board, or the pawn. Both stand with their foot on the
/// component's origin.
class IconPowerUp : public Component {
 public:
  static constexpr int PLAYER = -1;

  /// Without a power-up it is the pawn.
  explicit IconPowerUp(const Bonus* bonus = nullptr) : id(bonus) {}

  /// The picture of a power-up on the board, where an empty square is a cross.
  static Ref<Texture> getPowerUpByType(const Bonus& bonus);
  /// The same off the board, where it is the sign for no power.
  static Ref<Texture> getSign(const Bonus& bonus);
  static Ref<Texture> getPowerUpTexture(int id);

  /// Null for the pawn and for an empty square.
  const Ref<MorveskImage>& getShadowImage() const { return shadow_; }
  /// Where the middle of a power-up's picture is, and how large it is drawn.
  static constexpr Point MIDDLE{0, -26};
  static constexpr double SIZE = 0.7;

  const Bonus* id;

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> shadow_;
};

}  // namespace varlo::zavi
