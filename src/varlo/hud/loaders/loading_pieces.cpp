/*
 * Supplies the parts of a loading page: a tinted band, a text that appears late, a sliding strip
 * and a sun that changes its frames. The components create their children in draww, so blinking,
 * sliding and walking can begin only after it.
 */
#include "varlo/hud/loaders/loading_pieces.h"

#include <cmath>

#include "domain/context/context.h"
#include "domain/texts/dictio.h"
#include "qorbin/statics.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"

namespace varlo {

Ref<Component> tintedBand(std::uint32_t color, int height, bool fadesDown) {
  constexpr int FADE = 90;
  constexpr std::uint32_t UNTINTED = 0xFFFFFF;
  auto band = Component::createComp({{ALPHA, 0.6}, {BLEND_MODE, "multiply"}});
  band->addQuad(Statics::TOTAL_W, height, color);
  // Multiplying by white changes nothing, so the tint fades out towards it. The fade is added
  // outside the given height: a band of 150 that fades down reaches to 240, and one that fades up
  // begins at -90.
  auto fade = fadesDown ? RoundQuad::drawGradientQuad(Statics::TOTAL_W, FADE, color, UNTINTED)
                        : RoundQuad::drawGradientQuad(Statics::TOTAL_W, FADE, UNTINTED, color);
  band->addObject(fade, {{Y, fadesDown ? height : -FADE}});
  return band;
}

int LoadingMessage::hintHeight() { return VarloContext::ME->mobile() ? 40 : 110; }

void LoadingMessage::draww() {
  if (!VarloContext::ME->mobile()) addComp(tintedBand(bgColor_, hintHeight(), false));
  label_ = addText(Statics::TOTAL_W, hintHeight(), Dictio::upper("loading") + "...", Fonts::BOOGALOO,
                   Lettering::line(hintHeight() * 0.58, {labelColor_, Lettering::ON_BLUE.edge}));
  // The text stays hidden at first, so a short loading time shows none.
  hide();
  delayCall2({this, [this] { show(); }}, 2);
  delayCall2({this, &LoadingMessage::startBlink}, 5);
}

void LoadingMessage::startBlink() {
  playSteps({{0.0, 0.5, label_, {{ALPHA, 0}, {REVERSE, true}, {REPEAT_COUNT, 0}}}});
}

void BarLoading::draww() {
  Picture tile("carregando2x");
  tileWidth_ = tile.texture()->width();
  strip_ = addComp({{Y, -tile.texture()->height()}});
  // One tile lies left of the edge, to fill the gap that opens when the strip moves right by one
  // tile.
  for (double x = -tileWidth_; x < Statics::TOTAL_W; x += tileWidth_) {
    strip_->addImage(tile, {{X, x}, {BLEND_MODE, "none"}});
  }
  strip_->flatten();
}

void BarLoading::startLoading() {
  strip_->x(0);
  Handler wholePixels{this, [this] { strip_->x(std::round(strip_->x())); }};
  // After one tile width the strip looks as it did at 0, so the jump back at each repeat is not
  // seen. The rounding keeps the tiles on whole positions in between.
  MTween->to(strip_, 4, {{X, tileWidth_}, {REPEAT_COUNT, 0}, {ON_UPDATE, wholePixels}}, "linear", true);
}

void Sun::draww() {
  frames_ = Pictures("solcarregando").textures();
  image_ = addImage(frames_.at(0));
}

bool Sun::walk() {
  // The remainder starts the frames over: with 12 frames, a count of 25 shows the frame at index
  // 1.
  image_->texture(frames_[static_cast<std::size_t>(frameCount_) % frames_.size()]);
  return false;
}

}  // namespace varlo
