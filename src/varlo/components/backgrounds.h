#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// Makes rounded rectangles and gradients.
class RoundQuad {
 public:
  RoundQuad() = delete;

  /// Makes a rectangle with round corners. Their radius `corner` can only be 10, 16, 20 or 28, because there
  /// are pictures for these.
  static Ref<Component> drawRoundQuad(int width, int height, int corner, std::uint32_t color);
  /// Adds a rounded rectangle with a border, for example the background of an input.
  static void addRimmed(Component& parent, const Rectangle& box, int corner, int rim, std::uint32_t rimColor,
                        std::uint32_t face = 0xFFFFFF);
  /// A vertical gradient.
  static Ref<Quad> drawGradientQuad(double width, double height, std::uint32_t top, std::uint32_t bottom,
                                    double topAlpha = 1, double bottomAlpha = 1);
};

/// The background at the top of a screen: a plain area behind the header, and a colour that fades out below
/// it.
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
