#include "varlo/hud/live/feature_card.h"

#include <algorithm>

#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "platform/app/app.h"
#include "platform/input/presses.h"
#include "qorbin/log/tried.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/countdown_text.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/hud/live/feature_cards_controller.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

namespace {
Props cornerOf(const Rectangle& box) { return {{X, box.x}, {Y, box.y}}; }
}  // namespace

void FeatureCard::draww() {
  backgroundImg = addComp();
  backgroundImg->addImage("card_waiting", {{WIDTH, CARD_WIDTH}, {HEIGHT, CARD_HEIGHT}});
  contentHolder = addComp({{TOUCHABLE, true}});
  scale(VarloStatics::SCALE_MIRSOLEN());
  PRESS.listen({this, &FeatureCard::hold});
  RELEASE.listen({this, &FeatureCard::letGo});
  UNHOVER.listen({this, &FeatureCard::letGo});
}

/// Delays updates while the card is touched, because they would replace the pressed button. The delay ends
/// after some seconds even if the touch seems to go on, because the end of a touch may be missed.
void FeatureCard::hold() {
  constexpr double LONGEST = 6;
  held_ = true;
  delayCall("held", juggler->delayCall({this, &FeatureCard::letGo}, LONGEST));
}

void FeatureCard::letGo() {
  held_ = false;
  if (std::exchange(updateWaits_, false)) update();
}

void FeatureCard::loadComplete() {
  if (std::exchange(loaded_, true)) return;
  enable();
  if (!tried([this] { build(); })) return drop();
  if (std::exchange(updateWaits_, false)) update();
}

void FeatureCard::update() {
  if (isDisposed()) return;
  if (!loaded_ || held_) return void(updateWaits_ = true);
  destroyCall("expiry");
  const bool again = contentHolder->numChildren() > 0;
  contentHolder->removeChildren(0, -1, true);
  contentHolder->y(0);  // moves the content back up, because a press may have moved it down
  due_.reset();
  if (!tried([this] { onUpdate(); })) return drop();
  if (again) App::ME->presses().hasRedrawn(*this);
  if (due_) awaitNews(*due_);
}

void FeatureCard::updateIn(double seconds) { due_ = std::min(due_.value_or(seconds), seconds); }

void FeatureCard::awaitNews(double seconds) {
  // seconds from the end of a countdown to the card's update, because some features end one second late
  constexpr double SURELY_OVER = 2;
  constexpr double PATIENCE = 15;
  if (seconds > 0) asked_ = false;
  wait_ = std::max(seconds, 0.0) + (asked_ ? PATIENCE : SURELY_OVER);
  waited_ = Clock();
  watchTime();
}

/// Checks each second whether the card's countdown has ended. A single delayed call would come too late when
/// the device has slept.
void FeatureCard::watchTime() {
  double left = wait_ - waited_.seconds();
  if (left > 0) {
    return delayCall("expiry", juggler->delayCall({this, &FeatureCard::watchTime}, std::min(left, 1.0)));
  }
  asked_ = true;
  tried([this] { onTimeOver(); });
  update();
}

void FeatureCard::drop() { FeatureCardsController::ME->REMOVE_ITEM.dispatch(featureItem); }

void FeatureCard::setBackground(const Picture& poster) {
  backgroundImg->removeChildren(0, -1, true);
  backgroundImg->addImage(poster);
}

void FeatureCard::dim() {
  contentHolder->addImage("card_shade", {{WIDTH, CARD_WIDTH}, {HEIGHT, CARD_HEIGHT}});
}

void FeatureCard::trackAnalytics() const {
  if (featureItem) featureItem->trackAnalytics();
}

// --- what stands on a card

Ref<MorveskTextField> FeatureCard::addLine(Rectangle box, const std::string& text, double size,
                                           Lettering::Ink ink, const char* align) {
  return contentHolder->addText(static_cast<int>(box.width), static_cast<int>(box.height), text,
                                Fonts::BOOGALOO, Lettering::line(size, ink), {{H_ALIGN, align}},
                                cornerOf(box));
}

Ref<MorveskTextField> FeatureCard::addLines(Rectangle box, const std::string& text, double size,
                                            Lettering::Ink ink) {
  return contentHolder->addText(static_cast<int>(box.width), static_cast<int>(box.height), text,
                                Fonts::BOOGALOO, Lettering::lines(size, ink), cornerOf(box));
}

void FeatureCard::addTitle(const std::string& text, double left, double right) {
  addLine({left, 16, right - left, 56}, text, 38, GOLDEN);
}

Ref<CountdownText> FeatureCard::addCountdown(Rectangle box, const std::string& key, double seconds,
                                             double size, const char* align, CountdownText::Format format) {
  auto time =
      make<CountdownText>(static_cast<int>(box.width), static_cast<int>(box.height), Fonts::BOOGALOO, format);
  contentHolder->addObject(time, Lettering::line(size, LIGHT), {{H_ALIGN, align}}, cornerOf(box));
  if (!key.empty()) time->prefix = Dictio::upper(key) + " ";
  time->startSeconds(seconds);
  updateIn(seconds);
  return time;
}

void FeatureCard::addTapArea(Callback<> tapped, Rectangle area, DisplayObject* part) {
  auto field = contentHolder->addComp<TouchableComponent>(cornerOf(area), {{ENABLED, true}});
  field->addQuad(area.width, area.height, 0, {{ALPHA, 0}});
  sinkUnderFinger(*field, part ? *part : *contentHolder, 4);
  field->CLICK.listen({this, [this, tapped] {
                         TouchSounds::softClick();
                         trackAnalytics();
                         tapped();
                       }});
}

}  // namespace varlo
