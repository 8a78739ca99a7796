/*
 * Chooses the texture for a bonus or for the pawn and builds the icon from it. A null id makes
 * draww take the pawn's branch; other ids go through getPowerUpByType. getSign gives a different
 * picture for EmptyBonus alone, and unknown input ends in a MorveskError.
 */
#include "varlo/zavi/board/icon_power_up.h"

#include "qorbin/log/errors.h"
#include "varlo/zavi/rules/bonus.h"

namespace varlo::zavi {

Ref<Texture> IconPowerUp::getPowerUpByType(const Bonus& bonus) {
  static constexpr std::pair<const Bonus*, const char*> PICTURES[] = {
      {&EmptyBonus, "boardbasex"},
      {&CashFishBonus, "icashim"},
      {&ExtraSilhouetteBonus, "ishowcolor"},
      {&HandpickBonus, "ispecialball"},
      {&AdditionalDefaultBallsBonus, "iextraball"},
      {&DoublePayoutBonus, "ilinha2x"},
      {&BoxPatternBonus, "isquare"},
      {&FreeExtrasBonus, "ifreeballs"},
      {&BombBonus, "ibomb"},
      {&HammerBonus, "imarker"},
      {&KartSquare, "ibonus"},
      {&PunchBonus, "icartmarked"},
  };
  for (auto [known, picture] : PICTURES) {
    // Addresses are compared, so a copy of a listed bonus is not found and reaches the throw.
    if (known == &bonus) return Picture(picture).texture();
  }
  throw MorveskError("Invalid bonus:" + std::string(bonus.bonusName));
}

Ref<Texture> IconPowerUp::getSign(const Bonus& bonus) {
  return bonus == EmptyBonus ? Picture("inopower").texture() : getPowerUpByType(bonus);
}

Ref<Texture> IconPowerUp::getPowerUpTexture(int id) {
  if (id != PLAYER) throw MorveskError("Invalid id:" + std::to_string(id));
  return Picture("ipeao").texture();
}

void IconPowerUp::draww() {
  const Props SMOOTH{{SMOOTHING, "trilinear"}, {CENTER_PIVOTS, true}};
  if (!id) {
    auto pawn = addImage(getPowerUpTexture(PLAYER), SMOOTH);
    return pawn->pivotY(pawn->height() - 15);
  }
  bool empty = id == &EmptyBonus;
  // Added before the picture so that it lies under it; shadow_ stays null for the pawn and the
  // empty square.
  if (!empty) shadow_ = addImage("ishadow", SMOOTH, {{Y, 5}});
  addImage(getPowerUpByType(*id), SMOOTH, {{SCALE, SIZE}, {Y, MIDDLE.y - (empty ? 2 : 0)}});
}

}  // namespace varlo::zavi
