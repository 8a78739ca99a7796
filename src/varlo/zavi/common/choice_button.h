#pragma once

#include "varlo/zavi/common/button.h"

namespace varlo::zavi {

/// The green button below something that can be chosen. It is 190 by 64, with a word or a price in cash.
class ChoiceButton : public ZaviButton {
 public:
  explicit ChoiceButton(bool drawCash) : drawCash(drawCash) {}

  void update(std::string text);
  const std::string& text() const { return text_; }

  void enable() override {
    ZaviButton::enable();
    surprises(drawCash);
  }
  void disable() override {
    ZaviButton::disable();
    surprises(false);
  }

  const bool drawCash;  ///< whether it costs cash, which a hand that taps on never pays

 protected:
  Ref<Component> defaultComp() override { return look("botao_escolher", 0); }
  Ref<Component> pressedComp() override { return look("botao_escolher_press", 4); }
  Ref<Component> disabledComp() override { return look("botao_escolher", 0); }
  void showWaiting(bool on) override { alpha(on ? 0.5 : 1); }

 private:
  Ref<Component> look(const char* plate, int sunk);

  std::string text_;
  std::vector<Ref<MorveskTextField>> labels_;
};

}  // namespace varlo::zavi
