/*
 * Makes plates, fitted texts and a button from a drawn bitmap and the system font. The button's
 * constructor stacks a plate and a label in one face container, and the later steps work on that
 * face as a whole. A touch event first updates the look of the face and then, on a release inside,
 * calls the stored callback.
 */
#include "platform/overlay/widgets.h"

#include <cmath>
#include <numbers>

#include "platform/input/touch.h"
#include "platform/scene/leaves.h"
#include "platform/text/fonts.h"
#include "platform/text/text_field.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/drawing.h"
#include "platform/texture/texture.h"

namespace platform {

namespace {

// pixels for each unit of a drawn rectangle, so that it stays sharp in a large window
constexpr double PIXELS = 2;

}  // namespace

Ref<DisplayObject> makePlate(double width, double height, double radius, std::uint32_t top,
                             std::uint32_t bottom) {
  // All columns between the round corners are the same. So draw only one of them, and stretch it.
  double side = std::ceil(radius), all = 2 * side + 1;
  // With height 48 and radius 14.4, `side` is 15 and `all` is 31, so the bitmap has 62 x 96
  // pixels, whatever the plate's width is.
  Rectangle size = {0, 0, all * PIXELS, std::round(height * PIXELS)};
  auto bitmap =
      std::make_shared<Bitmap>(static_cast<int>(size.width), static_cast<int>(size.height), true, 0);
  Drawing(*bitmap)
      .fillGradient(top, bottom, std::numbers::pi / 2)
      .roundRect(size, radius * PIXELS, radius * PIXELS);
  auto texture = Texture::fromBitmap("BMD:plate", bitmap, {.scale = PIXELS});
  auto plate = std::make_shared<Container>();
  // `x` and `end` are places on the plate, `from` and `to` are columns of the drawn rectangle.
  // Corners 0 and 1 are the top ones; even corners are on the left.
  auto add = [&](double x, double end, double from, double to) {
    auto part = std::make_shared<Image>(texture);
    part->x(x);
    part->width(end - x);
    for (int corner : {0, 1, 2, 3}) {
      part->setTexCoords(corner, {(corner % 2 == 0 ? from : to) / all, corner < 2 ? 0.0 : 1.0});
    }
    plate->addChild(part);
  };
  add(0, side, 0, side);
  // Both edges read the middle of the single straight column, so the stretched part takes in
  // nothing of the round corners.
  add(side, width - side, side + 0.5, side + 0.5);
  add(width - side, width, side + 1, all);
  return plate;
}

Ref<TextField> makeText(const std::string& text, double width, double height, double size,
                        std::uint32_t color, bool bold) {
  auto field = std::make_shared<TextField>(width, height, text, FontRegistry::SYSTEM, size, color, bold);
  field->touchable(false);
  field->autoSize("vertical");
  if (field->height() > height) {
    field->autoSize("none");
    field->autoScale(true);
    // The height now follows the shrunk letters, so it can be less than the `height` that was
    // asked for.
    field->height(std::ceil(field->textBounds().height) + 4);
  }
  return field;
}

PlainButton::PlainButton(double width, double height, const std::string& label, const Look& look,
                         Callback<> pressed)
    : pressed_(std::move(pressed)) {
  auto face = std::make_shared<Container>();
  face->addChild(makePlate(width, height, height * 0.3, look.top, look.bottom));
  double margin = height * 0.2;
  auto text = std::make_shared<TextField>(width - 2 * margin, height, label, FontRegistry::SYSTEM,
                                          height * 0.38, look.label, true);
  text->x(margin);
  text->autoScale(true);
  text->wordWrap(false);
  text->touchable(false);
  face->addChild(text);
  // With the pivot in the middle, the face must be moved by half its size to fill the button from
  // 0, 0. In return, `show` shrinks it evenly towards its centre.
  face->centerPivots();
  face->x(width / 2);
  face->y(height / 2);
  addChild(face);
  face_ = face;
  show(false);
  touched().listen({this, &PlainButton::hear});
}

void PlainButton::show(bool down) {
  face_->scale(down ? 0.95 : 1);
  face_->alpha(down ? 0.85 : 1);
}

void PlainButton::hear(TouchEvent& event) {
  const Touch* touch = event.getTouch(*this);
  if (!touch || touch->phase == TouchPhase::HOVER) return;
  bool inside = localBounds().contains(touch->getLocation(*this)), ends = touch->phase == TouchPhase::ENDED;
  show(inside && !ends);
  // The callback comes last, after the face is back to normal: it may remove this button, and
  // nothing here uses a member afterwards.
  if (inside && ends) pressed_();
}

}  // namespace platform
