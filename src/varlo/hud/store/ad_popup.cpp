/*
 * Shows an advertising popup whose download button leads to another app. The popup is drawn with
 * its lines of text transparent and both buttons hidden, so it looks unfinished until the
 * controller has called `show`. That builds one list of timed steps: light sweeps over the lines
 * while they fade in, then the buttons appear, and in between the stars are started. From then on
 * each star keeps itself going, because the end of its twinkle calls back into the popup, which
 * moves it and lets it twinkle again.
 */
#include "varlo/hud/store/ad_popup.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/hud/base/singles_offers.h"
#include "view/buttons/simple_button.h"

namespace varlo {

// --- a star

void StarShine::draww() {
  star_ = addImage("ad_shine", {{CENTER_PIVOTS, true}});
  rest();
}

void StarShine::rest() { setDynamics(star_, {{SCALE, 0}, {ALPHA, 0}, {ROTATION, 0}}); }

void StarShine::show(double delay, Callback<StarShine&> callback) {
  // Small draws are lifted so that the star does not get too tiny: 0.25 becomes 0.55, while 0.4
  // stays as it is.
  double size = Utils::randomReal();
  if (size < 0.4) size += 0.3;
  // Must come before the steps, because the list reads the rotation while it is being built and
  // sets the target 0.2 away from it.
  star_->rotation(Utils::randomReal(0, 10));
  playSteps({
      {delay, delay + 0.7, star_, {{ALPHA, 1}, {SCALE, size}}, "easeOutBack"},
      {delay, delay + 0.69, star_, {{ROTATION, star_->rotation() + (size < 0.4 ? -0.2 : 0.2)}}},
      {delay + 0.7, delay + 1.6, star_, {{ALPHA, 0}, {SCALE, 0}}, "easeOutCubic"},
      {delay + 1.6,
       {this,
        [this, callback] {
          // Reset first and call back afterwards. The callback may start the next twinkle at once,
          // and a later reset would wipe out the rotation just chosen for it.
          rest();
          callback(*this);
        }}},
  });
}

// --- the popup

namespace {

class AdDownloadButton : public SimpleButtonComponent {
 public:
  AdDownloadButton()
      : SimpleButtonComponent({.text = Dictio::upper("freeDownload"),
                               .fontName = Fonts::RUMPELSTILTSKIN,
                               .fontSize = 34,
                               .defaultTexture = "ad_bt",
                               .defaultFontColor = 0xFFFFFF,
                               .pressedTexture = "ad_bt_hit",
                               .pressedFontColor = 0xFFFFFF,
                               .textWidthOffset = -40,
                               .textHeightOffset = -20}) {}

 protected:
  Props getExtraTextProps() const override {
    auto look = Lettering::lines(34, Lettering::ON_GREEN);
    look.push_back({YD, -5});
    return look;
  }
};

}  // namespace

void VarloAdPopup::draww() {
  constexpr int TOP = 370, LINE = 55;
  const char* keys[] = {"freeChips", "uniqueBingo", "multiplayerBingo"};
  background_ = addImage("bg_ad");
  auto light = addComp();
  for (std::size_t i = 0; i < lines_.size(); ++i) {
    int y = TOP + LINE * static_cast<int>(i);
    lines_[i] = addText(520, LINE, Dictio::string(keys[i]), Fonts::RUMPELSTILTSKIN, Lettering::line(34),
                        {{CENTER_X_RELATIVE_TO, background_}, {Y, y}, {ALPHA, 0}});
    streaks_[i] = light->addImage("ad_textlight", {{CENTER_Y_RELATIVE_TO, lines_[i]}});
    // Each streak waits just left of the popup, and `show` moves it to the right edge. The mask
    // below leaves out 12 units on either side, so the streak is unseen before and after its
    // sweep.
    streaks_[i]->x(-streaks_[i]->width());
  }
  light->mask(addQuad(background_->width() - 24, background_->height(), 0, {{X, 12}}));

  download_ = addComp<AdDownloadButton>({{NAME, "download"}, {CENTER_X_RELATIVE_TO, background_}, {Y, 568}});
  download_->RELEASE.listen({this, [] { navigator()->navigateTo(SinglesOffers::get().crossAppLink()); }});
  close_ = addButton("ad_btx", "", "ad_btx", "", {{NAME, "close"}, {X, background_->width() - 65}, {Y, 22}});
  close_->RELEASE.listen({this, [] { navigator()->releasePopup(); }});
  hide(download_, close_);
  pos(static_cast<int>(Statics::STAGE_WIDTH - background_->width()) / 2,
      static_cast<int>(Statics::STAGE_HEIGHT - background_->height()) / 2);
}

// A step with one time sets its values at that moment, a step with two times moves towards them.
// The lines follow each other by 0.15: the third streak runs from 0.3 to 1.1, and its text fades
// in from 0.6 to 1.0, just when the download button begins to appear.
void VarloAdPopup::show() {
  constexpr const char* SOFT = "easeInOutCubic";
  std::vector<Step> steps{
      {1.0, download_, {{ALPHA, 0}, {VISIBLE, true}}}, {1.0, close_, {{ALPHA, 0}, {VISIBLE, true}}},
      {1.0, 1.6, download_, {{ALPHA, 1}}, SOFT},       {1.6, {this, &VarloAdPopup::startStars}},
      {1.7, 2.3, close_, {{ALPHA, 1}}, SOFT},
  };
  for (std::size_t i = 0; i < lines_.size(); ++i) {
    double at = 0.15 * static_cast<double>(i);
    steps.push_back({at, at + 0.8, streaks_[i], {{X, background_->width()}}, SOFT});
    steps.push_back({at + 0.3, at + 0.7, lines_[i], {{ALPHA, 1}}, SOFT});
  }
  playSteps(std::move(steps));
}

void VarloAdPopup::startStars() {
  for (int i = 0; i < TOTAL_STARS; ++i) {
    auto star = addComp<StarShine>();
    // The stars are added after the download button and scattered over it, so they must not catch
    // its touches.
    star->touchable(false);
    // The index serves as the delay, so the five stars begin at 0, 1, 2, 3 and 4 seconds and not
    // all together.
    twinkle(*star, i);
  }
}

// Picks a place on the download button or slightly around it, up to 50 units beside and 25 above
// or below. The callback comes back here with a delay of 2, so with the 1.6 seconds of the twinkle
// a star has a round of 3.6 seconds.
void VarloAdPopup::twinkle(StarShine& star, double delay) {
  star.setPos({download_->x() + Utils::randomReal(-50, download_->width() + 50),
               download_->y() + Utils::randomReal(-25, download_->height() + 25)});
  star.show(delay, {this, [this](StarShine& faded) { twinkle(faded, 2); }});
}

void VarloAdPopupController::start(const Value::List& carry) {
  DynamicScreenController::start(carry);
  comp<VarloAdPopup>()->show();
}

}  // namespace varlo
