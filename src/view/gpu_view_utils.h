#pragma once

#include "view/images/image.h"

namespace view {

class MorveskTextField;

/// Places, measures and describes what is on screen.
class GpuViewUtils {
 public:
  GpuViewUtils() = delete;

  // The middle of the one on the middle of the other, on whole units.
  static void centerRelativeTo(DisplayObject& object, const DisplayObject& base) {
    object.centerRelativeTo(base);
  }
  static void centerXRelativeTo(DisplayObject& object, const DisplayObject& base) {
    object.centerXRelativeTo(base);
  }
  static void centerYRelativeTo(DisplayObject& object, const DisplayObject& base) {
    object.centerYRelativeTo(base);
  }
  /// Half of the size as it is shown, in whole units. (CENTER_PIVOTS takes the unscaled size.)
  static void centerPivots(DisplayObject& object);
  static void rotateDegrees(DisplayObject& object, double degrees);

  /// A text in a bitmap font with a fixed room between its letters. The font keeps it, for every field.
  static void setText(MorveskTextField& field, const Value& text, double kerning = 0);
  static void setLineHeight(MorveskTextField& field, double lineHeight);

  // Places added up over all parents, without their scales and rotations.
  static double getAbsoluteX(const DisplayObject& object);
  static double getAbsoluteY(const DisplayObject& object);
  static double getAbsoluteBoundX(const DisplayObject& object);
  static double getAbsoluteBoundY(const DisplayObject& object);

  /// A rounded rectangle of the rectangle's size. Its name must be free; the corner is given as an ellipse,
  /// twice its radius.
  static Ref<DisposableImage> createRoundedQuad(const std::string& name, const Rectangle& rect, double round,
                                                std::uint32_t color, double alpha = 1);
  /// Frees what was drawn, and its name.
  static void disposeRoundedQuad(const std::string& name);
  /// An opaque blue texture of 32 by 32.
  static Ref<Texture> emptyTexture();

  // For developers.

  /// The tree below an object, one line each: V visible area, T touchable, F flattened, and how often the
  /// atlas changes on the way.
  static std::string dumpChildren(const DisplayObject& object, bool visibleOnly = true);
  static std::string dumpParents(const DisplayObject& object);
  static std::string dumpGpuView();
  static std::string toString(const DisplayObject& object);
  static std::string embeddedFontsToString();
  // Outlines above everything else, which stay.
  static void drawBoundingBox(const DisplayObject& object, std::uint32_t color);
  static void drawAbsoluteBoundingBox(const DisplayObject& object, std::uint32_t color);
  static void drawBox(const DisplayObject& object, std::uint32_t color);
  static void drawAbsoluteBox(const DisplayObject& object, std::uint32_t color);
  static void drawPivot(const DisplayObject& object, std::uint32_t color);
};

}  // namespace view
