#pragma once

#include "varlo/assets/fonts.h"
#include "varlo/base.h"
#include "view/buttons/button_component.h"

namespace varlo {

/// The look of a button with a label. Screens define theirs as constants:
///
///   static constexpr PlateStyle BUY{.color = PlateStyle::GREEN, .width = 240, .height = 84};
struct PlateStyle {
  // Button colours, dark enough for light text.
  static constexpr std::uint32_t GREEN = 0x278539, RED = 0xCF2D0E, BLUE = 0x1F6FC4, ORANGE = 0xE3732B,
                                 PURPLE = 0x8A4FC0, NIGHT = 0x3558B0, GOLD = 0xFFC52E;

  std::uint32_t color = GREEN;
  int width = 280;
  int height = 88;
  /// The label's font size. 0 derives it from the button's height. If the label does not fit, its letters
  /// shrink.
  int fontSize = 0;
  const char* fontName = Fonts::RUMPELSTILTSKIN;
  /// the label's colour; white letters get an outline in a dark shade of the plate
  std::uint32_t fontColor = 0xFFFFFF;
  bool wrap = false;           ///< whether the label may have several lines
  const char* icon = nullptr;  ///< a picture before the label, or in the middle if there is no label
  /// Names of pictures to show instead of the drawn background. The button then has their size.
  const char* face = nullptr;
  const char* pressedFace = nullptr;   ///< null for a darker `face`
  const char* disabledFace = nullptr;  ///< null for a darker `face`
  const char* sound = "CLICK_01";      ///< sound that a press plays; null for none
};

/// The button with a label that all screens use. It is drawn like the buttons in the packs, in any colour and
/// size. It moves down while it is pressed, and is grey while it is disabled. A press does not disable it.
///
///   addComp(make<PlateButton>(Dictio::upper("Buy"), BUY), {{X, 40}, {CLICK, {this, &Offer::buy}}});
class PlateButton : public ButtonComponent {
 public:
  enum class Look { UP, DOWN, OFF };

  explicit PlateButton(std::string label, const PlateStyle& style = {});

  const std::string& label() const { return label_; }
  void label(const std::string& text);
  /// Changes the button's colour, size and so on, for example to mark a selected tab.
  void style(const PlateStyle& value);

  /// Only the button's background, for screens that put something else on it. Backgrounds of the same size
  /// and colour share a texture.
  static Ref<MorveskImage> plate(int width, int height, std::uint32_t color, Look look = Look::UP);

 protected:
  Ref<Component> defaultComp() override { return createLook(Look::UP); }
  Ref<Component> pressedComp() override { return createLook(Look::DOWN); }
  Ref<Component> disabledComp() override { return createLook(Look::OFF); }
  void pressHandler(const Touch* touch) override;
  void releaseHandler(const Touch*) override { turn(isEnabled()); }

 private:
  Ref<Component> createLook(Look look) const;
  Ref<MorveskImage> createFace(Look look) const;

  std::string label_;
  PlateStyle style_;
};

}  // namespace varlo
