#pragma once

#include "varlo/components/lettering.h"
#include "varlo/zavi/common/button.h"

namespace varlo::zavi {

/// The button that stops the reels of the race. It pulses while it is enabled, because it must be pressed
/// many times.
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
