/*
 * Builds the loading picture once and then switches between loading, stopped and failed by showing
 * and hiding its parts. The constructor picks up the measures from a Form, creates the background,
 * bar, caption and error panel, and lets lay place them, which needs the sizes of all of them. It
 * ends with bar and panel hidden, so the stripes appear after startLoading. A frame listener moves
 * the stripes, and a tap on the panel shown by problem leads to retry.
 */
#include "varlo/singles/loader_splash.h"

#include <algorithm>

#include "domain/texts/dictio.h"
#include "platform/app/app.h"
#include "platform/files/file.h"
#include "platform/scene/leaves.h"
#include "platform/text/text_field.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/drawing.h"
#include "platform/texture/texture.h"
#include "varlo/assets/fonts.h"

namespace varlo {

namespace {

// Each row gives contentsId, suffix, barTop, scale and captionTop. For "m1x2" the bar starts at
// 1630, the caption at 1400, and its font size is 36 * 2 = 72.
constexpr SinglesLoaderSplash::Form FORMS[] = {
    {"m1x1", "M1X1", 812, 1, 700},    {"m1x2", "M1X2", 1630, 2, 1400},   {"m1x3", "M1X3", 2170, 2.66, 1702},
    {"m2x1", "M2X1", 384, 0.47, 290}, {"m2x2", "M2X2", 768, 0.94, 580},  {"m3x1", "M3X1", 812, 0.94, 650},
    {"m3x2", "M3X2", 958, 1.05, 760}, {"m3x3", "M3X3", 1378, 1.5, 1098},
};

// An unknown id gets the first row, "m1x1", so the order of FORMS matters.
const SinglesLoaderSplash::Form& formOf(const std::string& contentsId) {
  auto form = std::ranges::find(FORMS, contentsId, &SinglesLoaderSplash::Form::contentsId);
  return form == std::end(FORMS) ? FORMS[0] : *form;
}

/// The stripes in the progress bar consist of this many equal pictures side by side. The bar is one picture
/// narrower than that, so that the stripes can move.
constexpr double TILES = 7;
constexpr double STEP = 4;  ///< pixels that the stripes move with each frame
constexpr double MARGIN = 10;
constexpr std::uint32_t CAPTION = 0x203672;
constexpr std::uint32_t PANEL = 0x000000;
constexpr std::uint32_t BUTTON = 0xF0A52D;

// The kind "Bar" with the suffix "M1X2" reads embeds/splash/BarM1X2.png, and "BarM1X2" also
// becomes the texture's name.
Ref<Texture> shipped(std::string_view kind, std::string_view suffix) {
  std::string name = std::string(kind) + std::string(suffix);
  auto file = File::install("embeds/splash/" + name + ".png");
  return Texture::fromBitmap(name, Bitmap::decode(file.read()));
}

Ref<Texture> roundedPlate(const std::string& name, int width, int height, double corner,
                          std::uint32_t color) {
  auto shape = make<Bitmap>(width, height, true, 0);
  Drawing(*shape).fill(color).roundRect({0, 0, double(width), double(height)}, corner, corner);
  return Texture::fromBitmap(name, shape);
}

Ref<TextField> addLine(Container& parent, const std::string& text, double size, std::uint32_t color) {
  auto line = make<TextField>(10, 10, text, Fonts::RUMPELSTILTSKIN, size, color);
  line->autoSize("bothDirections");
  line->touchable(false);
  parent.addChild(line);
  return line;
}

/// The left or upper edge of something that is centred in a space, as a whole pixel.
double centred(double space, double width) { return int(space - width) >> 1; }

// The current width already contains the current scale, so repeated calls work: at scale 0.5 and
// width 100, a target of 200 gives scale 1. The width must not be 0.
void scaleTo(DisplayObject& object, double width) { object.scale(object.scale() * width / object.width()); }

}  // namespace

SinglesZaviLoaderSplash::SinglesZaviLoaderSplash(const std::string& contentsId)
    : SinglesLoaderSplash(formOf(contentsId), "BgImage", "vb90ballsAuto") {}

SinglesLoaderSplash::SinglesLoaderSplash(const Form& form, const std::string& picture,
                                         const std::string& captionKey) {
  Fonts::registerFace(Fonts::RUMPELSTILTSKIN);
  auto background = make<Image>(shipped(picture, form.suffix));
  addChild(background);
  addBar(form);
  caption_ = addLine(*this, Dictio::upper(captionKey), 36 * form.scale, CAPTION);
  caption_->leading(-8 * form.scale);
  addPanel();
  lay(form, background->width());
  stopLoading();
  panel_->visible(false);
}

void SinglesLoaderSplash::addBar(const Form& form) {
  auto tile = shipped("Bar", form.suffix);
  period_ = tile->width();
  bar_ = make<Container>();
  stripes_ = make<Container>();
  for (int i = 0; i < TILES; ++i) {
    auto image = make<Image>(tile);
    image->x(i * period_);
    stripes_->addChild(image);
  }
  // With a tile 50 wide, the stripes are 350 wide and the mask 300. The mask lies in bar_ beside
  // stripes_, so it stays in place while the stripes move under it.
  int width = static_cast<int>((TILES - 1) * period_), height = static_cast<int>(tile->height());
  auto mask = make<Image>(roundedPlate("BarMask", width, height, 10 * form.scale, 0xFFFFFF));
  stripes_->mask(mask);
  bar_->addChild(stripes_);
  bar_->addChild(mask);
  addChild(bar_);
  App::ME->enterFrame.listen({this, &SinglesLoaderSplash::moveBar});
}

void SinglesLoaderSplash::addPanel() {
  panel_ = make<Container>();
  panelBackground_ = make<Quad>(1, 1, PANEL);
  panel_->addChild(panelBackground_);
  message_ = addLine(*panel_, Dictio::upper("errorMessage"), 36, 0xFFFFFF);
  button_ = make<Container>();
  auto label = addLine(*button_, Dictio::upper("tryAgain"), 36, 0xFFFFFF);
  // Leaves 30 pixels at each side of the label and 4 above and below. The label has to exist first
  // to be measured, so the plate is put behind it afterwards, at index 0.
  auto width = static_cast<int>(label->width()) + 60, height = static_cast<int>(label->height()) + 8;
  label->x(centred(width, label->width()));
  label->y(centred(height, label->height()));
  button_->addChildAt(make<Image>(roundedPlate("RetryPlate", width, height, 12, BUTTON)), 0);
  panel_->addChild(button_);
  panel_->useHandCursor(true);
  panel_->touched().listen({this, &SinglesLoaderSplash::onTouch});
  addChild(panel_);
}

void SinglesLoaderSplash::lay(const Form& form, double width) {
  double barWidth = (TILES - 1) * period_;
  double barHeight = stripes_->height();
  bar_->x(centred(width, barWidth));
  bar_->y(form.barTop);

  scaleTo(*button_, 0.4 * width);
  // Makes the message 0.8 times as high as the button, which therefore has to be scaled first.
  // With a button 100 high and a message of 300 by 40, the new width is 600 and the height 80. The
  // next line limits the width to 90% of the picture.
  scaleTo(*message_, message_->width() * 0.8 * button_->height() / message_->height());
  if (message_->width() >= 0.9 * width) scaleTo(*message_, 0.9 * width);
  message_->x(centred(width, message_->width()));
  message_->y(MARGIN);
  button_->x(centred(width, button_->width()));
  button_->y(message_->y() + message_->height() + MARGIN);
  panelBackground_->width(width);
  panelBackground_->height(MARGIN + button_->y() + button_->height() + MARGIN);
  // Puts the panel's lower edge MARGIN pixels below that of the bar, so the panel grows upwards.
  panel_->y(MARGIN + bar_->y() + barHeight - panelBackground_->height());

  caption_->x(centred(width, caption_->width()));
  caption_->y(form.captionTop);
}

void SinglesLoaderSplash::startLoading() {
  panel_->visible(false);
  // Undoes the hiding by problem, which uses alpha. A caption hidden by hideLabel stays hidden,
  // since that uses visible.
  caption_->alpha(1);
  stripes_->x(-period_);
  bar_->visible(true);
}

void SinglesLoaderSplash::stopLoading() { bar_->visible(false); }

void SinglesLoaderSplash::problem() {
  stopLoading();
  panel_->visible(true);
  caption_->alpha(0);  // hides the caption, because the panel for trying again covers a part of it
}

void SinglesLoaderSplash::hideLabel() { caption_->visible(false); }

// The listener stays registered while the bar is hidden, hence the first check. With a period of
// 50, x runs from -50 to -2; the next value, 2, would uncover the left end, so x returns to -50,
// where the repeated pictures look alike.
void SinglesLoaderSplash::moveBar() {
  if (!bar_->visible()) return;
  double next = stripes_->x() + STEP;
  stripes_->x(next >= 0 ? -period_ : next);
}

/// Starts loading again when the player taps the panel that appears after an error. The panel's button moves
/// down while it is pressed.
void SinglesLoaderSplash::onTouch(TouchEvent& event) {
  if (event.getTouch(*panel_, TouchPhase::BEGAN)) button_->y(button_->y() + 2);
  if (!event.getTouch(*panel_, TouchPhase::ENDED)) return;
  // Takes back the shift from the press before retry is called, so the button is in its place if
  // the panel appears again.
  button_->y(button_->y() - 2);
  retry();
}

}  // namespace varlo
