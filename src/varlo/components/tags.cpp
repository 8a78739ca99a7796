/*
 * Builds small labels for free spins, rooms and missions. `draww` creates the pictures and texts,
 * and the other methods only change these, so they need it to have run before. The free spin tag
 * uses its visibility as the sign that its animation is running, while the hint plays a single
 * sequence and then disposes of itself.
 */
#include "varlo/components/tags.h"

#include "domain/texts/dictio.h"
#include "qorbin/statics.h"
#include "varlo/components/backgrounds.h"

namespace varlo {

// --- free spins

void FreeSpinTag::draww() {
  background_ = addMovie("etiqueta_gratis");
  label_ =
      addText(static_cast<int>(background_->width()) - 30, static_cast<int>(background_->height()) - 30, "",
              "PTSans-Bold", {{X, 10}, {Y, 10}, {FONT_SIZE, 25}, {COLOR, 0xFF3300}, {RESIZE_OFFSET, true}});
  touchable(false);
  touchGroup(false);
  hide();
}

void FreeSpinTag::startBGAnim(int spinNumber) {
  std::string free = Dictio::upper("free");
  // A count of 3 puts "+3" before the word; 1, 0 or a negative count gives the word alone. The
  // text also changes while the tag is visible, but the running animation is not started again.
  label_->text(spinNumber >= 2 ? "+" + std::to_string(spinNumber) + " " + free : free);
  if (visible()) return;
  show();
  playAnima(background_);
}

void FreeSpinTag::stopBGAnim() {
  if (!visible()) return;
  hide();
  stop(background_);
}

void FreeSpinBigTag::draww() {
  Props look{{FONT_SIZE, 25}, {COLOR, 0xE75C00}, {RESIZE_OFFSET, true}};
  addImage("gratis_sembotao");
  addText(130, 40, Dictio::upper("free"), "PTSans-Bold", look, {{X, 40}, {Y, 5}});
  addText(130, 40, Dictio::upper("Stake") + " 1", "PTSans-Bold", look, {{X, 40}, {Y, 30}});
}

// --- how a room plays

void GameTypeHint::draww() {
  int width = Statics::STAGE_WIDTH;
  band_ = addComp({{Y, 250}, {ALPHA, 0}, {VISIBLE, false}});
  band_->addQuad(width, 7, 0x000000, {{Y, 75}, {ALPHA, 0.4}});
  band_->addObject(RoundQuad::drawGradientQuad(width, 75, 0x2748BE, 0x4565DC));
  text_ = band_->addText(width, 75, "", "Rumpelstiltskin", {{Y, 4}, {FONT_SIZE, 40}, {COLOR, 0xFFFFFF}});
}

void GameTypeHint::animate(const char* key, bool delay) {
  text_->text(Dictio::upper(key));
  // With the delay, the band appears at 1.5 seconds, is opaque at 2, begins to leave at 4 and is
  // gone at 4.5. The object is then disposed of, so each hint can be played only once.
  double start = delay ? 1.5 : 0;
  playSteps({{start, band_, {{VISIBLE, true}}},
             {start, start + 0.5, band_, {{ALPHA, 1}}},
             {start, start + 0.5, band_, {{Y, 350}}, "easeOutBack"},
             {start + 2.5, start + 3, band_, {{Y, 200}, {ALPHA, 0}}, "easeInBack"},
             {start + 3, {this, &GameTypeHint::dispose}}});
}

// --- missions

void MissionVip::draww() {
  Props look{{SCALE, 0.75}, {SMOOTHING, "bilinear"}};
  lock_ = addImage("viplock_sk", look);
  seal_ = addImage("vipseal_sk", look, {{X, -5}});
  expired_ = addImage("vipseal2_sk", look, {{X, -5}});
}

void MissionVip::choose(const Ref<MorveskImage>& look) {
  hide(lock_, seal_, expired_);
  look->visible(true);
}

}  // namespace varlo
