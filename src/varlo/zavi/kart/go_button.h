#pragma once

#include "varlo/components/lettering.h"
#include "varlo/zavi/common/button.h"

namespace varlo::zavi {

/// The GO button of the kart race. It stops the reels of a slot machine, which can speed up the player's
/// kart.
class GoButton : public ZaviButton {
 public:
  void enable() override;
  void disable() override;

 protected:
  void draww() override;
  Ref<Component> defaultComp() override { return look("botao_go_idle", Lettering::ON_GREEN, 0); }
  Ref<Component> pressedComp() override { return look("botao_go_press", Lettering::ON_GREEN, 6); }
  Ref<Component> disabledComp() override { return look("botao_go_off", {0xB4C0D2, 0x39465E}, 0); }

 private:
  static Ref<Component> look(const char* plate, Lettering::Ink ink, int sunk);
};

}  // namespace varlo::zavi
