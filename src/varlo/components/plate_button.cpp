/*
 * Draws button backgrounds in code and builds a button's look for each state from background, icon
 * and label. `createLook` gets the background from `createFace`, which uses the style's own
 * picture or else a plate drawn by `drawPlate`. Plates are shared under a name made of size,
 * colour and look. A new label or style rebuilds the looks only if the button is drawn already;
 * otherwise the stored values are used when it is.
 */
#include "varlo/components/plate_button.h"

#include <algorithm>
#include <cmath>

#include "platform/texture/drawing.h"
#include "varlo/components/lettering.h"
#include "view/gpu_view_utils.h"
#include "view/sounds/sounds.h"

namespace varlo {

namespace {

// These measures must be the same as for `plate` in assets/kit/pieces.py, so that drawn buttons look like
// those in the packs.
constexpr double PLATE_LINE = 3, PLATE_RIM = 6, PLATE_SINK = 4;
constexpr std::uint32_t PLATE_INK = 0x19232A, PLATE_OFF = 0x93A3B8;

// A colour as hue, lightness and saturation, for making shades of it. Red, green and blue are kept
// because `lighter` and `darker` choose their target hue by them. The hue counts a full turn as 1
// and may be slightly negative, for reds that lean to blue.
struct Hls {
  explicit Hls(std::uint32_t rgb)
      : r((rgb >> 16 & 0xFF) / 255.0), g((rgb >> 8 & 0xFF) / 255.0), b((rgb & 0xFF) / 255.0) {
    auto [low, high] = std::minmax({r, g, b});
    double range = high - low;
    l = (high + low) / 2;
    // Greys keep hue and saturation 0. Going on would divide by zero.
    if (range == 0) return;
    s = range / (1 - std::abs(2 * l - 1));
    h = (high == r ? (g - b) / range : high == g ? 2 + (b - r) / range : 4 + (r - g) / range) / 6;
  }

  /// Makes a lighter or darker shade. The hue changes slightly, too, so that the shade does not look grey.
  std::uint32_t lit(double part, double towards, double hue) const {
    // `remainder` takes the short way round the colour circle: from hue 0.9 to 0.15 it gives 0.25,
    // not -0.75. The turn is then limited to 0.16, and colours that are almost grey keep their
    // hue.
    double turn = std::remainder(hue - h, 1), reach = s > 0.15 ? 0.16 : 0;
    double newH = h + std::clamp(turn, -reach, reach) * part, newL = l + (towards - l) * part;
    double newS = std::min(1.0, s * (1 + part / 4));
    auto channel = [&](double n) {
      // `fmod` keeps the sign of its argument, so 24, two full turns, is added to keep negative
      // hues in range.
      double k = std::fmod(n + newH * 12 + 24, 12);
      double value = newL - newS * std::min(newL, 1 - newL) * std::clamp(std::min(k - 3, 9 - k), -1.0, 1.0);
      return static_cast<std::uint32_t>(std::lround(value * 255));
    };
    return channel(0) << 16 | channel(8) << 8 | channel(4);
  }
  // Light shades turn towards cyan if there is more blue than red, otherwise towards yellow. Pure
  // red with part 0.3 gets hue 0.045 and lightness 0.65.
  std::uint32_t lighter(double part) const { return lit(part, 1, b > r ? 0.5 : 0.15); }
  std::uint32_t darker(double part) const { return lit(part, 0.04, b >= r || g > r ? 0.68 : 0.94); }

  double r, g, b, h = 0, l = 0, s = 0;
};

std::vector<Drawing::Stop> faceColors(std::uint32_t color, PlateButton::Look look) {
  Hls c(color);
  if (look == PlateButton::Look::OFF) return {{0, c.lighter(0.25)}, {1, color}};
  if (look == PlateButton::Look::DOWN) return {{0, c.darker(0.22)}, {0.5, c.darker(0.1)}, {1, color}};
  // The plain colour fills the middle, from 0.34 to 0.74, between a lit top and a slightly lit
  // bottom.
  return {{0, c.lighter(0.3)}, {0.16, c.lighter(0.12)}, {0.34, color}, {0.74, color}, {1, c.lighter(0.2)}};
}

/// Draws the background of a button. `unit` is the number of pixels for each unit of the design.
Ref<Bitmap> drawPlate(double width, double height, std::uint32_t color, PlateButton::Look look, double unit) {
  bool down = look == PlateButton::Look::DOWN;
  // A pressed face moves down by `sink`, so that the button seems to give way.
  double line = PLATE_LINE * unit, rim = PLATE_RIM * unit, sink = down ? PLATE_SINK * unit : 0;
  double radius = std::min(height * 0.28, height / 2 - line), inset = line * 1.2;
  Rectangle face{line / 2, line / 2 + sink, width - line, height - line - rim};
  // Subtracting `sink` keeps the bottom edge in place when the face moves down. The rim seen below
  // the face shrinks from 6 units to 2.
  Rectangle whole{face.x, face.y, face.width, face.height + rim - sink};
  Rectangle inner{face.x + inset, face.y + inset, face.width - 2 * inset, face.height - 2 * inset};
  Rectangle gloss{face.x + radius * 0.6, face.y + face.height * 0.07, face.width - radius * 1.2,
                  face.height * 0.15};
  Point top{0, face.y}, bottom{0, face.bottom()};
  auto colors = faceColors(color, look);
  std::vector<Drawing::Stop> light{{0, 0xFFFFFF, 0.75}, {0.4, 0xFFFFFF, 0.19}, {1, 0xFFFFFF, 0.09}};
  if (down) light = {{0, 0, 0.31}, {0.4, 0, 0.06}, {1, 0xFFFFFF, 0.19}};

  auto bitmap = make<Bitmap>(static_cast<int>(width), static_cast<int>(height), true, 0);
  Drawing drawing(*bitmap);
  // The order of the layers matters. This dark shape goes first and stays visible only below the
  // face, as the rim.
  drawing.fill(Hls(color).darker(0.42)).roundRect(whole, radius, radius);
  drawing.fillGradient(colors, top, bottom).roundRect(face, radius, radius);
  drawing.fillGradient(light, top, bottom).roundRect(face, radius, radius);
  // Repeats the face's colours over the light, with the same start and end points, so that the
  // light remains only as a border `inset` wide.
  drawing.fillGradient(colors, top, bottom).roundRect(inner, radius - inset, radius - inset);
  if (look == PlateButton::Look::UP) {
    drawing.fillGradient(0xFFFFFF, 0.56, 0xFFFFFF, 0.09, {0, gloss.y}, {0, gloss.bottom()});
    drawing.roundRect(gloss, gloss.height / 2, gloss.height / 2);
  }
  // Drawn last, so that the gradients do not cover the line.
  drawing.fill(0, 0).outline(line, PLATE_INK).roundRect(whole, radius, radius);
  return bitmap;
}

}  // namespace

Ref<MorveskImage> PlateButton::plate(int width, int height, std::uint32_t color, Look look) {
  // Replaced before the name is built, so disabled plates of one size share a texture whatever
  // their style's colour is.
  if (look == Look::OFF) color = PLATE_OFF;
  std::string name = "plate";
  for (int part : {width, height, static_cast<int>(color), static_cast<int>(look)}) {
    name += "_" + std::to_string(part);
  }
  return make<MorveskImage>(Texture::shared(name, [&] {
    // The bitmap is drawn in screen pixels to be sharp, and `scale` relates it to the units of the
    // design.
    double unit = GpuViewUtils::pixelsAUnit();
    return Texture::fromBitmap(name, drawPlate(width * unit, height * unit, color, look, unit),
                               {.scale = unit});
  }));
}

PlateButton::PlateButton(std::string label, const PlateStyle& style)
    : ButtonComponent({.hasPressedState = true, .hasDisabledState = true}),
      label_(std::move(label)),
      style_(style) {}

void PlateButton::label(const std::string& text) {
  // `exchange` stores the new text and returns the old one, so an unchanged label causes no
  // redraw.
  if (std::exchange(label_, text) != text && isDrawn()) redrawContainers();
}

void PlateButton::style(const PlateStyle& value) {
  style_ = value;
  if (isDrawn()) redrawContainers();
}

void PlateButton::pressHandler(const Touch* touch) {
  if (style_.sound) Sounds::ME->playFx(style_.sound);
  ButtonComponent::pressHandler(touch);
}

Ref<MorveskImage> PlateButton::createFace(Look look) const {
  if (!style_.face) return plate(style_.width, style_.height, style_.color, look);
  const char* own = look == Look::UP     ? style_.face
                    : look == Look::DOWN ? style_.pressedFace
                                         : style_.disabledFace;
  // Without a picture of its own, a state uses the normal one with a grey tint, darker for
  // disabled than for pressed.
  return own ? createImage(own)
             : createImage(style_.face, {{COLOR, look == Look::DOWN ? 0xD0D0D0 : 0x909090}});
}

Ref<Component> PlateButton::createLook(Look look) const {
  auto face = createFace(look);
  auto state = createState(face);
  // The rim is left out, so that icon and label are centred on the face. A picture 86 high gives
  // height 80, margin 18 and middle 40, or 44 when pressed.
  double height = face->height() - PLATE_RIM, margin = 8 + height / 8;
  double middle = height / 2 + (look == Look::DOWN ? PLATE_SINK : 0), left = margin;
  if (style_.icon) {
    auto icon = state->addImage(style_.icon, {{CENTER_PIVOTS, true}, {Y, middle}});
    // Icons are only made smaller, to leave 8 units above and below: at height 80, one 128 high is
    // scaled by 0.5.
    icon->scale(std::min(1.0, (height - 16) / icon->height()));
    icon->x(label_.empty() ? face->width() / 2 : margin + icon->width() / 2);
    icon->alpha(look == Look::OFF ? 0.6 : 1);
    // Moves the start of the label's box past the icon.
    left += icon->width() + 6;
  }
  if (label_.empty()) return state;

  std::uint32_t edge = Hls(look == Look::OFF ? PLATE_OFF : style_.color).darker(0.55);
  // Only pure white letters get an outline, in a dark shade of the plate. For other colours the
  // edge is 0, which means none.
  Lettering::Ink ink{style_.fontColor, style_.fontColor == 0xFFFFFF ? edge : 0};
  // Without a size in the style, it follows from the height: 80 gives 38.
  double size = style_.fontSize > 0 ? style_.fontSize : std::round(height * 0.48);
  double width = face->width() - left - margin;
  state->addText(static_cast<int>(width), static_cast<int>(height) - 8, label_, style_.fontName,
                 style_.wrap ? Lettering::lines(size, ink) : Lettering::line(size, ink),
                 Lettering::around(std::round(left + width / 2), std::round(middle + 1)));
  return state;
}

}  // namespace varlo
