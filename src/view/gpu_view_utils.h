#pragma once

#include "view/images/image.h"

namespace view {

class MorveskTextField;

/// Places, measures and describes display objects.
class GpuViewUtils {
 public:
  GpuViewUtils() = delete;

  // Centre an object on another one.
  static void centerRelativeTo(DisplayObject& object, const DisplayObject& base) {
    object.centerRelativeTo(base);
  }
  static void centerXRelativeTo(DisplayObject& object, const DisplayObject& base) {
    object.centerXRelativeTo(base);
  }
  static void centerYRelativeTo(DisplayObject& object, const DisplayObject& base) {
    object.centerYRelativeTo(base);
  }
  /// Puts the pivot into the middle of an object that is not scaled. For a scaled one use the property
  /// CENTER_PIVOTS.
  static void centerPivots(DisplayObject& object);
  static void rotateDegrees(DisplayObject& object, double degrees);

  /// Sets a text in a bitmap font, with a fixed distance between the letters. The distance is stored in the
  /// font, so it applies to all fields that use it.
  static void setText(MorveskTextField& field, const Value& text, double kerning = 0);
  static void setLineHeight(MorveskTextField& field, double lineHeight);

  // The sum of the positions of an object and all its parents. Scales and rotations are ignored.
  static double getAbsoluteX(const DisplayObject& object);
  static double getAbsoluteY(const DisplayObject& object);
  static double getAbsoluteBoundX(const DisplayObject& object);
  static double getAbsoluteBoundY(const DisplayObject& object);

  /// Draws a rounded rectangle. Throws when an older one with this `name` has not been freed yet. `round` is
  /// the width of the corner's ellipse, which is twice the radius.
  static Ref<DisposableImage> createRoundedQuad(const std::string& name, const Rectangle& rect, double round,
                                                std::uint32_t color, double alpha = 1);
  /// Frees the bitmap that `createRoundedQuad` has drawn for this name. Then the name can be used again.
  static void disposeRoundedQuad(const std::string& name);
  /// How many pixels a picture that the game draws itself must have for each unit, to be as sharp as the loaded
  /// pictures around it: 1, or 2 on a fine screen.
  static int pixelsAUnit();
  /// Returns a plain blue square, which can stand in for a picture.
  static Ref<Texture> emptyTexture();

  // For developers.

  /// Lists an object and everything in it, one line each. V means visible, T touchable, and F that the
  /// object's children are left out.
  static std::string dumpChildren(const DisplayObject& object, bool visibleOnly = true);
  static std::string dumpParents(const DisplayObject& object);
  static std::string dumpGpuView();
  static std::string toString(const DisplayObject& object);
  static std::string embeddedFontsToString();
  // Draw the outlines of an object above everything else, to check a layout. They stay on screen.
  static void drawBoundingBox(const DisplayObject& object, std::uint32_t color);
  static void drawAbsoluteBoundingBox(const DisplayObject& object, std::uint32_t color);
  static void drawBox(const DisplayObject& object, std::uint32_t color);
  static void drawAbsoluteBox(const DisplayObject& object, std::uint32_t color);
  static void drawPivot(const DisplayObject& object, std::uint32_t color);
};

}  // namespace view
