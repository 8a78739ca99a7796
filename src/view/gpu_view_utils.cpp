/*
 * Helps to lay out display objects, to set up bitmap fonts and drawn pictures, and to inspect what
 * is on screen. The functions are independent, but share state outside themselves: kerning and
 * line height live in the font, bitmaps of rounded rectangles stay in a table by name until they
 * are freed, and outlines are added to an overlay of the app. The dumps only read the display tree
 * and return text.
 */
#include "view/gpu_view_utils.h"

#include <cmath>
#include <map>
#include <numbers>
#include <set>

#include "platform/app/app.h"
#include "platform/scene/layer.h"
#include "platform/text/fonts.h"
#include "platform/text/styled_text.h"
#include "platform/texture/drawing.h"
#include "qorbin/log/utils.h"
#include "view/text/text_field.h"

namespace view {

// --- places

void GpuViewUtils::centerPivots(DisplayObject& object) {
  double width = object.width(), height = object.height();
  // Truncation keeps the pivot on whole units: a width of 25 gives 12.
  object.pivotX(std::trunc(width / 2));
  object.pivotY(std::trunc(height / 2));
}

void GpuViewUtils::rotateDegrees(DisplayObject& object, double degrees) {
  // The angle is added to the present rotation, which is in radians, so two calls with 45 turn the
  // object by 90 degrees.
  object.rotation(object.rotation() + degrees * std::numbers::pi / 180);
}

double GpuViewUtils::getAbsoluteX(const DisplayObject& object) {
  // Climbs to the root, whose missing parent adds 0. An object at 10 in a parent at 100, which
  // lies in a root at 0, gives 110.
  return object.x() + (object.parent() ? getAbsoluteX(*object.parent()) : 0);
}
double GpuViewUtils::getAbsoluteY(const DisplayObject& object) {
  return object.y() + (object.parent() ? getAbsoluteY(*object.parent()) : 0);
}
double GpuViewUtils::getAbsoluteBoundX(const DisplayObject& object) {
  // The object's own bounds already count from its parent, so only the parents' positions are
  // added, not the object's.
  return object.bounds().x + (object.parent() ? getAbsoluteX(*object.parent()) : 0);
}
double GpuViewUtils::getAbsoluteBoundY(const DisplayObject& object) {
  return object.bounds().y + (object.parent() ? getAbsoluteY(*object.parent()) : 0);
}

// --- bitmap fonts

namespace {

BitmapFont& fontOf(const MorveskTextField& field) {
  auto font = FontRegistry::ME->getBitmapFont(field.fontName());
  // Kerning and line height are stored in a bitmap font, so a field with any other font ends here
  // with an error.
  if (!font) throw MorveskError(field.fontName() + " is not a bitmap font");
  return *font;  // the reference stays valid, because the registry keeps the font until the program ends
}

}  // namespace

void GpuViewUtils::setText(MorveskTextField& field, const Value& value, double kerning) {
  auto& font = fontOf(field);
  std::string text = value.toText();
  auto characters = plainText(text).characters;
  // Kerning belongs to a pair, so the loop starts at the second character: "abc" sets the pairs ab
  // and bc. A pair is skipped if the font lacks its second character. The pairs come from the
  // plain text, while the field gets the text as it was passed.
  for (std::size_t i = 1; i < characters.size(); ++i) {
    if (font.has(characters[i])) font.setKerning(characters[i - 1], characters[i], kerning);
  }
  field.text(text);
}

void GpuViewUtils::setLineHeight(MorveskTextField& field, double lineHeight) {
  fontOf(field).lineHeight(lineHeight);
}

// --- drawn pictures

namespace {
// Keeps each drawn bitmap under its name, so that it can be found and freed later by name alone.
struct RoundedQuads : Object {
  static inline Singleton<RoundedQuads> ME;
  std::map<std::string, Ref<Bitmap>> bitmaps;
};
}  // namespace

Ref<DisposableImage> GpuViewUtils::createRoundedQuad(const std::string& name, const Rectangle& rect,
                                                     double round, std::uint32_t color, double alpha) {
  auto& bitmaps = RoundedQuads::ME->bitmaps;
  if (bitmaps.contains(name)) {
    Utils::log("namee: " + name);
    throw MorveskError("namee Already exist!");
  }
  // Fractions of a pixel are cut off: a width of 100.7 gives 100. The position in the rectangle is
  // not used, since the picture is drawn from 0, 0.
  auto bitmap = make<Bitmap>(static_cast<int>(rect.width), static_cast<int>(rect.height), true, 0);
  bitmaps[name] = bitmap;
  // Halving turns the ellipse's width into a radius, so a value of 20 rounds the corners by 10.
  Drawing(*bitmap).fill(color, alpha).roundRect({0, 0, rect.width, rect.height}, round / 2, round / 2);
  auto image = DisposableImage::fromBitmapData(name, bitmap);
  image->blendMode(alpha < 0.99 ? BlendMode::NORMAL : BlendMode::NONE);
  image->smoothing(Smoothing::NONE);
  image->key = name;
  return image;
}

void GpuViewUtils::disposeRoundedQuad(const std::string& name) {
  // Taking the entry out of the table is what makes the name free again. An unknown name is only
  // logged, so a second call for the same name does no harm.
  auto held = RoundedQuads::ME->bitmaps.extract(name);
  if (!held) return Utils::log("dont have bmpData");
  held.mapped()->dispose();
}

int GpuViewUtils::pixelsAUnit() {
  // A scale factor of 1.5 gives 2, while 1.2 or less gives 1, and so does the time before there is
  // a layer.
  return Layer::current() && Layer::current()->contentScaleFactor() > 1.2 ? 2 : 1;
}

Ref<Texture> GpuViewUtils::emptyTexture() {
  return Texture::fromBitmap("GpuViewUtils.empty", make<Bitmap>(32, 32, false, 0xFF0000FF));
}

// --- what is on screen, in words

namespace {

/// Describes a display tree in drawing order. Also counts how often an image uses another atlas than the
/// image before it.
class Dump {
 public:
  explicit Dump(bool visibleOnly) : visibleOnly_(visibleOnly) {}

  // Each level of depth adds a dot. The object passed first is listed even if it is invisible,
  // because the test for visibility is made on children only.
  std::string of(const DisplayObject& object, const std::string& dots = "") {
    auto* container = dynamic_cast<const Container*>(&object);
    bool flattened = container && container->isFlattened();
    std::string line = dots + " " + std::string(classOf(object));
    if (!object.name().empty()) line += " " + object.name();
    line += std::string(" ") + (object.hasVisibleArea() ? "V" : "") + (object.touchable() ? "T" : "") +
            (flattened ? "F" : "") + " " + atlasOf(object);
    // A flattened container counts as one drawable, like an object without children. Its images
    // are neither listed nor counted among the atlases.
    if (container && !flattened) {
      for (const auto& child : container->children()) {
        // A child that is left out takes its whole subtree with it, so its atlases do not count
        // either.
        if (child->hasVisibleArea() || !visibleOnly_) line += "\n" + of(*child, dots + ".");
      }
    } else if (object.hasVisibleArea()) {
      line += " <" + std::to_string(++drawables_) + ">";
    }
    return line;
  }

  std::string atlases() const {
    std::string text = "\n::ATLASES";
    // The set is sorted, so the names come in alphabetical order. Comparing addresses finds the
    // first one, which gets no comma before it.
    for (const auto& name : seen_) text += (&name == &*seen_.begin() ? "\n" : ",\n") + name;
    return text;
  }

 private:
  static bool counts(const std::string& name) {
    return !name.empty() && !name.starts_with("TF:") && !name.starts_with("BMD:") && !name.starts_with("BA:");
  }

  std::string atlasOf(const DisplayObject& object) {
    auto* image = dynamic_cast<const Image*>(&object);
    if (!image || !image->texture()) return "";
    std::string name = image->texture()->root().name();
    if (name.empty()) name = image->texture()->name();
    if (name.empty()) Utils::log("NULL Image.name");
    auto* clip = dynamic_cast<const FrameClip*>(image);
    // If the texture's name does not stand for an atlas, a clip is judged by the texture of its
    // first frame.
    if (!counts(name) && clip && clip->numFrames() > 0) name = clip->getFrameTexture(0)->name();
    // Returning before last_ changes means that such an image between two images of the same atlas
    // causes no switch.
    if (!counts(name)) return "";
    // The first atlas counts as a switch too. Images from atlases P, Q and P again show 1/1, 2/2
    // and 3/2: switches so far, then different atlases so far.
    if (name != last_) ++switches_;
    last_ = name;
    bool fresh = seen_.insert(name).second;
    return name + "  A=" + std::to_string(switches_) + "/" + std::to_string(seen_.size()) +
           (fresh ? " NEW" : "");
  }

  bool visibleOnly_;
  int drawables_ = 0;
  int switches_ = 0;
  std::string last_;
  std::set<std::string> seen_;
};

}  // namespace

std::string GpuViewUtils::dumpChildren(const DisplayObject& object, bool visibleOnly) {
  Dump dump(visibleOnly);
  // The tree must be complete before the atlases are listed, because walking it fills their set.
  // In a single sum the order of the two calls would not be fixed.
  std::string tree = dump.of(object);
  return tree + dump.atlases();
}

std::string GpuViewUtils::dumpParents(const DisplayObject& object) {
  std::string text, dots;
  // Goes from the object up to the root, so more dots mean further out, the reverse of
  // dumpChildren. The position is given for the object alone.
  for (const DisplayObject* at = &object; at; at = at->parent()) {
    if (at != &object) text += "\n";
    text += dots + std::string(classOf(*at)) + " " + (at->visible() ? "visible" : "") + " " +
            (at->touchable() ? "touch" : "");
    if (at == &object) text += " " + numberToText(at->x()) + ":" + numberToText(at->y());
    dots += ".";
  }
  return text;
}

std::string GpuViewUtils::dumpGpuView() {
  auto* layer = Layer::current();
  // Peeking copes with a surface that does not exist yet: the lines about it then say null.
  auto* surface = Surface::ME.peek();
  if (!layer) return "null";
  const auto& port = layer->viewPort();
  return "context.driverInfo:" + (surface ? surface->driverInfo() : "null") +
         "\nantiAliasing:" + std::to_string(layer->antiAliasing) +
         "\ncontentScaleFactor:" + numberToText(layer->contentScaleFactor()) +
         "\n\nshowStats:" + logText(layer->showStats) +
         "\nsimulateMultitouch:" + logText(layer->simulateMultitouch) + "\nviewPort[topLeft:(" +
         numberToText(port.x) + "," + numberToText(port.y) + "),width:" + numberToText(port.width) +
         ",height:" + numberToText(port.height) +
         "\ncontext.enableErrorChecking:" + (surface ? "false" : "null");
}

std::string GpuViewUtils::toString(const DisplayObject& object) {
  auto bounds = object.bounds();
  std::string text;
  for (Key key : {ALPHA, BLEND_MODE, HEIGHT, NAME, PIVOT_X, PIVOT_Y, ROTATION, SCALE_X, SCALE_Y, TOUCHABLE,
                  VISIBLE, WIDTH, X, Y}) {
    if (!text.empty()) text += ",";
    text += std::string(nameOf(key)) + "=" + object.get(key).toText();
    // The bounds are no property in this list, so they are put in by hand, where the alphabet
    // places them.
    if (key == BLEND_MODE) {
      text += ",bounds=(" + numberToText(bounds.x) + "," + numberToText(bounds.y) + "," +
              numberToText(bounds.width) + "," + numberToText(bounds.height) + ")";
    }
  }
  return text;
}

std::string GpuViewUtils::embeddedFontsToString() {
  std::string text;
  for (const auto& face : FontRegistry::ME->deviceFonts())
    text += "\n" + face.name + ":" + face.style + ":" + face.type;
  return text;
}

// --- outlines

namespace {

void outline(const Rectangle& r, std::uint32_t color) {
  auto& overlay = App::ME->overlay(OverlayLevel::OUTLINES);
  auto line = [&](double x, double y, double width, double height) {
    // At least one unit each way keeps the line visible when the object has no width or height.
    // The lines take no touches, so what lies below can still be pressed.
    auto quad = make<Quad>(std::max(width, 1.0), std::max(height, 1.0), color);
    platform::apply(*quad, {{X, x}, {Y, y}, {TOUCHABLE, false}});
    overlay.addChild(quad);
  };
  line(r.x, r.y, r.width, 1);
  line(r.x, r.bottom(), r.width, 1);
  line(r.x, r.y, 1, r.height);
  line(r.right(), r.y, 1, r.height);
}

}  // namespace

void GpuViewUtils::drawBoundingBox(const DisplayObject& object, std::uint32_t color) {
  outline(object.bounds(), color);
}
void GpuViewUtils::drawAbsoluteBoundingBox(const DisplayObject& object, std::uint32_t color) {
  // The overlay is not inside the object's parents, so their positions are added here. The
  // variants without "Absolute" leave them out and fit only if those positions add up to 0.
  outline({getAbsoluteBoundX(object), getAbsoluteBoundY(object), object.width(), object.height()}, color);
}
void GpuViewUtils::drawBox(const DisplayObject& object, std::uint32_t color) {
  outline({object.x(), object.y(), object.width(), object.height()}, color);
}
void GpuViewUtils::drawAbsoluteBox(const DisplayObject& object, std::uint32_t color) {
  outline({getAbsoluteX(object), getAbsoluteY(object), object.width(), object.height()}, color);
}
void GpuViewUtils::drawPivot(const DisplayObject& object, std::uint32_t color) {
  auto bitmap = make<Bitmap>(10, 10, true, 0);
  Drawing(*bitmap).fill(color).circle({5, 5}, 5);
  auto dot = DisposableImage::fromBitmapData("pivot", bitmap, true);
  platform::apply(*dot, {{X, object.pivotX() - 5}, {Y, object.pivotY() - 5}, {TOUCHABLE, false}});
  App::ME->overlay(OverlayLevel::OUTLINES).addChild(dot);
}

}  // namespace view
