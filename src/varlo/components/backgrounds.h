#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// Rounded rectangles and gradients of any size and colour.
class RoundQuad {
 public:
  RoundQuad() = delete;

  /// Corners of 10, 16, 20 and 28 exist.
  static Ref<Component> drawRoundQuad(int width, int height, int corner, std::uint32_t color);
  /// Adds one of the colour `face` with a rim of that width around it: the ground of an input, say.
  static void addRimmed(Component& parent, const Rectangle& box, int corner, int rim, std::uint32_t rimColor,
                        std::uint32_t face = 0xFFFFFF);
  /// From the top colour to the bottom colour.
  static Ref<Quad> drawGradientQuad(double width, double height, std::uint32_t top, std::uint32_t bottom,
                                    double topAlpha = 1, double bottomAlpha = 1);
};

/// The fading background below a screen's header.
class GradientBG {
 public:
  GradientBG() = delete;
  static Ref<Component> createEffectBg(int width, std::uint32_t baseColor, std::uint32_t headerColor);
};

/// The two-tone frame of tool tips.
class ToolTipBg : public Component {
 public:
  enum Type { BG, SHARE };
  explicit ToolTipBg(Type type = BG) : type_(type) {}

 protected:
  void draww() override;

 private:
  Type type_;
};

}  // namespace varlo
