/*
 * Builds and animates the loading picture in coordinates of its own, 768 units wide and as high as
 * the background requires; `updateSize` stretches them to the real screen. The constructor has the
 * pictures decoded in parallel and stacks the layers from back to front. After that, the loader's
 * calls set state such as the bar's target or the visible error panel, and `onFrame` turns it into
 * movement by the clock.
 */
#include "varlo/rooms/start/loader_splash.h"

#include <cmath>
#include <future>
#include <map>

#include "domain/texts/dictio.h"
#include "mob/cache/cache.h"
#include "mob/context.h"
#include "platform/app/app.h"
#include "platform/core/clock.h"
#include "platform/core/random.h"
#include "platform/files/file.h"
#include "platform/scene/leaves.h"
#include "platform/text/text_field.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/drawing.h"
#include "platform/texture/texture.h"
#include "varlo/assets/fonts.h"
#include "view/sounds/sounds.h"

namespace varlo {

/// The pictures, each of which is unpacked in a thread of its own. The player sees nothing before the last one is
/// ready.
class LoaderSplash::Pictures {
 public:
  // Starts all threads at once and returns without waiting. Only reading and decoding happen
  // there; the file is looked up in the calling thread.
  explicit Pictures(std::initializer_list<std::string> names) {
    for (const auto& name : names) {
      auto unpack = [file = File::install("embeds/rooms_splash/" + name + ".png")] {
        return Bitmap::decode(file.read());
      };
      bitmaps_[name] = std::async(std::launch::async, unpack);
    }
  }
  // Waits until the picture is decoded, and throws here if its thread failed. A future gives its
  // result only once, so take each picture a single time, and only under a name given to the
  // constructor.
  Ref<Texture> take(const std::string& name) { return Texture::fromBitmap(name, bitmaps_.at(name).get()); }

 private:
  std::map<std::string, std::future<Ref<Bitmap>>> bitmaps_;
};

LoaderSplash::LoaderSplash(const std::string& contentsId) : lastFrame_(DeviceClock::ME->steadySeconds()) {
  std::string backgroundName = "lobby_bg_" + contentsId, barName = "lobby_bar_" + contentsId;
  Pictures pictures{
      backgroundName,      "loaderMovie_rays",  "loaderMovie_sun",   "loaderMovie_name", barName,
      "loaderMovie_ball0", "loaderMovie_ball1", "loaderMovie_ball2", "loaderMovie_ball3"};
  Fonts::registerFace(Fonts::RUMPELSTILTSKIN);
  Fonts::registerFace(Fonts::BOOGALOO);
  auto background = make<Image>(pictures.take(backgroundName));
  // A background of 1536 x 2048 is scaled by 0.5, which makes `height_` 1024. All later positions
  // depend on this height, so it must be known before the other parts are added.
  background->scale(WIDTH / background->width());
  height_ = std::round(background->height());
  addChild(background);
  clipRect({0, 0, WIDTH, height_});
  addFront(pictures);
  caption_ = addLabel(*this, {134, height_ * 0.665 - 50, 500, 100}, Fonts::BOOGALOO, 42);
  caption_->color(0xFFEEAC);
  addBar(pictures.take(barName));
  addPanel();
  auto version = addLabel(*this, {WIDTH - 106, height_ - 29, 100, 28}, Fonts::RUMPELSTILTSKIN, 20);
  version->hAlign("right");
  version->text(MobContext::ME->version);
  App::ME->enterFrame.listen({this, &LoaderSplash::onFrame});
  // Draws the first state at once: it sets the first caption and moves the balls from y = 0 to
  // their places. `moveFront` reads `errorContainer_`, so this must come after `addPanel`.
  onFrame();
}

Ref<Image> LoaderSplash::addPiece(const Ref<Texture>& picture, double x, double y) {
  constexpr double FINENESS = 1.5;
  auto piece = make<Image>(picture);
  // With the pivot in the middle, x and y mean the centre of the piece, and it turns around that
  // point.
  piece->centerPivots();
  piece->scale(1 / FINENESS);
  piece->x(x);
  piece->y(y);
  addChild(piece);
  return piece;
}

Ref<TextField> LoaderSplash::addLabel(Container& parent, const Rectangle& box, const char* font,
                                      double size) {
  auto label = make<TextField>(box.width, box.height, "", font, size, 0xFFFFFF);
  label->autoScale(true);
  label->x(box.x);
  label->y(box.y);
  parent.addChild(label);
  return label;
}

void LoaderSplash::addFront(Pictures& pictures) {
  double sunY = height_ * 0.27 - 60;
  rays_ = addPiece(pictures.take("loaderMovie_rays"), WIDTH / 2, sunY);
  sun_ = addPiece(pictures.take("loaderMovie_sun"), WIDTH / 2, sunY);
  addPiece(pictures.take("loaderMovie_name"), WIDTH / 2, sunY + 225);
  // The centres are at 204, 324, 444 and 564, which is symmetrical about the middle, 384.
  for (int i = 0; i < 4; ++i) {
    balls_.push_back(addPiece(pictures.take("loaderMovie_ball" + std::to_string(i)), 204 + 120 * i, 0));
  }
}

void LoaderSplash::addBar(const Ref<Texture>& tile) {
  constexpr double BAR = 20;
  strip_ = make<Container>();
  strip_->y(height_ - STRIP);
  // One tile more than the width needs starts at -128. It fills the gap on the left while the
  // strip moves right by up to one tile.
  for (double x = -TILE; x < WIDTH; x += TILE) {
    auto image = make<Image>(tile);
    image->width(TILE);
    image->height(STRIP);
    image->x(x);
    strip_->addChild(image);
  }
  addChild(strip_);
  auto track = make<Quad>(WIDTH, BAR, 0x19232A);
  loadingBar_ = make<Quad>(WIDTH, BAR, 0xF08A1C);
  for (int corner : {0, 1}) loadingBar_->setVertexColor(corner, 0xFFE27A);
  // The bar is as wide as the picture, so its horizontal scale is also the filled part, from 0 to
  // 1.
  loadingBar_->scaleX(0);
  for (const auto& bar : {track, loadingBar_}) {
    bar->y(strip_->y() - BAR);
    addChild(bar);
  }
  label_ = addLabel(*this, {110, strip_->y(), WIDTH - 220, STRIP}, Fonts::RUMPELSTILTSKIN, 38);
  say("loading");
}

void LoaderSplash::addPanel() {
  constexpr double BAND = 70;
  // Relative to the top of the red band. The negative y puts the button above the band, with 15
  // units between them.
  constexpr Rectangle BUTTON{224, -101, 320, 86};
  errorContainer_ = make<Container>();
  errorContainer_->y(strip_->y() - BAND);
  errorContainer_->addChild(make<Quad>(WIDTH, BAND, 0xB51415));
  addLabel(*errorContainer_, {20, 0, WIDTH - 40, BAND}, Fonts::RUMPELSTILTSKIN, 36)
      ->text(Dictio::upper("errorMessage"));

  auto shape = make<Bitmap>(int(BUTTON.width), int(BUTTON.height), true, 0);
  Drawing(*shape).fill(0x19232A).roundRect({0, 0, BUTTON.width, BUTTON.height}, 48, 48);
  // The inner shape leaves a border of 3 at the top and sides but 8 at the bottom, so the plate
  // looks raised.
  Drawing(*shape).fill(0x278539).roundRect({3, 3, BUTTON.width - 6, BUTTON.height - 11}, 42, 42);
  auto plate = make<Image>(Texture::fromBitmap("RetryPlate", shape));
  plate->x(BUTTON.x);
  plate->y(BUTTON.y);
  errorContainer_->addChild(plate);
  addLabel(*errorContainer_, {BUTTON.x + 18, BUTTON.y + 6, BUTTON.width - 36, BUTTON.height - 18},
           Fonts::RUMPELSTILTSKIN, 40)
      ->text(Dictio::upper("tryAgain"));

  errorContainer_->useHandCursor(true);
  // The listener is on the whole container, so a touch on the red band tries again too, not just
  // one on the button.
  errorContainer_->touched().listen({this, &LoaderSplash::onTouch});
  errorContainer_->visible(false);
  addChild(errorContainer_);
}

void LoaderSplash::updateSize(double across, double down) {
  scaleX(across / WIDTH);
  scaleY(down / height_);
}

// --- how things are

void LoaderSplash::startLoading() {
  loading_ = true;
  errorContainer_->visible(false);
  label_->visible(true);
}

void LoaderSplash::notifyElementDownloading() {
  say("downloading");
  const auto& props = Cache::ME->cachedProps();
  // Without cached properties the music plays; only a stored choice against music prevents it.
  if (props && !props->musicEnabled()) return;
  // Start the music silently while the app is hidden. `MobMainShell` restores the volume when the player
  // returns.
  Sounds::ME->setMusicVolume(App::ME->awake() ? Sounds::SOUND_TRANSFORM_VOLUME_50.volume : 0);
  Sounds::ME->playMusic(LOADER_SOUNDTRACK, {}, Sounds::LOOP);
}

/// Sets how far the progress bar is filled, from 0 to 1. The download fills the first half. Loading the
/// downloaded files fills the second half.
void LoaderSplash::setPercent(double value) {
  if (value >= 0.5) say("loading");
  // Only the target changes here. `onFrame` moves the bar towards it, also backwards if the value
  // is smaller than before.
  percent_ = value;
}

void LoaderSplash::say(const char* key) { label_->text(Dictio::upper(key) + "..."); }

void LoaderSplash::stopLoading() {
  loading_ = false;
  // Other music may have replaced the soundtrack by now, and that must go on playing.
  if (Sounds::ME->getCurrentMusicId() == LOADER_SOUNDTRACK) Sounds::ME->stopMusic();
}

void LoaderSplash::problem() {
  stopLoading();
  // The label gives way to the panel, which also covers the progress bar. `startLoading` swaps
  // them back.
  label_->visible(false);
  errorContainer_->visible(true);
}

void LoaderSplash::onTouch(TouchEvent& event) {
  if (event.getTouch(*errorContainer_, TouchPhase::ENDED)) retry();
}

// --- what moves

void LoaderSplash::onFrame() {
  constexpr int CAPTIONS = 17;
  constexpr double CAPTION_SECONDS = 3;
  double now = DeviceClock::ME->steadySeconds();
  // The time is taken even while nothing loads. Otherwise the bar and the strip would jump by the
  // whole waiting time when loading starts again.
  double frames = (now - std::exchange(lastFrame_, now)) * 60;
  if (now >= nextCaption_) {
    // Counted from now, so a long interruption leads to one new caption and not to several in a
    // row.
    nextCaption_ = now + CAPTION_SECONDS;
    int number = 1 + Random::ME->below(CAPTIONS);
    caption_->text(Dictio::upper((number < 10 ? "introLoader0" : "introLoader") + std::to_string(number)));
  }
  moveFront(now);
  if (!loading_) return;
  // Fill the progress bar gradually, equally fast at every frame rate. `frames` is the time since the last
  // call, in sixtieths of a second.
  loadingBar_->scaleX(percent_ + (loadingBar_->scaleX() - percent_) * std::pow(5. / 6, frames));
  // The strip jumps back by exactly one tile, which cannot be seen because all tiles are equal.
  strip_->x(std::fmod(strip_->x() + 2 * frames, TILE));
}

/// Moves the sun and the balls. The balls jump one after the other, and are hidden while the panel for trying
/// again is open.
void LoaderSplash::moveFront(double seconds) {
  rays_->rotation(std::fmod(seconds * 0.25, M_PI));
  sun_->rotation(0.06 * std::sin(seconds * 2));
  double phase = seconds * 3.2;
  for (const auto& ball : balls_) {
    // The absolute value turns the wave into jumps of up to 56 units, each lasting about a second.
    ball->y(height_ - STRIP - 80 - 56 * std::abs(std::sin(phase)));
    ball->rotation(0.2 * std::cos(phase));
    ball->visible(!errorContainer_->visible());
    // Each ball is 0.55 / 3.2, about 0.17 seconds, behind the one to its left.
    phase -= 0.55;
  }
}

}  // namespace varlo
