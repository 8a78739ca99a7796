#pragma once

#include "varlo/assets/fonts.h"
#include "varlo/base.h"
#include "view/buttons/button_component.h"

namespace varlo {

/// How a labelled button looks. Screens keep theirs as constants:
///
///   static constexpr PlateStyle BUY{.color = PlateStyle::GREEN, .width = 240, .height = 84};
struct PlateStyle {
  // Dark enough for light words.
  static constexpr std::uint32_t GREEN = 0x278539, RED = 0xCF2D0E, BLUE = 0x1F6FC4, ORANGE = 0xE3732B,
                                 PURPLE = 0x8A4FC0, NIGHT = 0x3558B0, GOLD = 0xFFC52E;

  std::uint32_t color = GREEN;
  int width = 280;
  int height = 88;
  int fontSize = 0;  ///< 0: by the height. Long words shrink
  const char* fontName = Fonts::RUMPELSTILTSKIN;
  std::uint32_t fontColor = 0xFFFFFF;  ///< white letters get an edge in the plate's shade
  bool wrap = false;                   ///< the label may break into lines
  const char* icon = nullptr;          ///< a picture before the label, or alone in the middle
  /// Pictures of the packs in the place of the drawn plate, whose size they then give.
  const char* face = nullptr;
  const char* pressedFace = nullptr;   ///< none: the face, darker
  const char* disabledFace = nullptr;  ///< the same
  const char* sound = "CLICK_01";      ///< at the press; may be null
};

/// The labelled button of all screens: a thick plate like the painted ones, in any colour and size. It sinks
/// under the finger, is grey while it is disabled, and stays enabled until its owner says otherwise.
///
///   addComp(make<PlateButton>(Dictio::upper("Buy"), BUY), {{X, 40}, {CLICK, {this, &Offer::buy}}});
class PlateButton : public ButtonComponent {
 public:
  enum class Look { UP, DOWN, OFF };

  explicit PlateButton(std::string label, const PlateStyle& style = {});

  const std::string& label() const { return label_; }
  void label(const std::string& text);
  /// Another look: for a tab that is chosen, say.
  void style(const PlateStyle& value);

  /// The bare plate, for what is no button. Equal ones share their texture.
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
