/*
 * Runs the controls that take the place of the play button: a menu with two kinds of autoplay, a
 * button that closes it, and a button that ends autoplay. A choice in the menu swaps the first two
 * for the third and passes (true, extras) to autoHandler_; ending passes (false, false). The
 * caller makes both buttons, and draww attaches their handlers. The menu exists only after draww,
 * so the methods that show or hide it must not run earlier.
 */
#include "varlo/zavi/screen/panel/auto_play_panel.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "platform/app/app.h"
#include "platform/core/clock.h"
#include "platform/input/presses.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/components/play_keys.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/zavi/screen/panel/play_button.h"
#include "varlo/zavi/screen/panel/price_tag.h"

namespace varlo::zavi {

// --- the button of a running autoplay

void CancelAutoPlayButton::draww() {
  SinkingPlate::draww();
  assignKeys(PLAY_KEYS);
}

void CancelAutoPlayButton::appears() { appearedAt_ = DeviceClock::ME->steadySeconds(); }

// Refuses only while three things hold together: fewer than OPENED_BY_KEY seconds have passed
// since appears(), presses.key() is not 0, and no rest is reported since then.
bool CancelAutoPlayButton::refuses() {
  auto& presses = App::ME->presses();
  bool isNew = DeviceClock::ME->steadySeconds() - appearedAt_ < Presses::OPENED_BY_KEY;
  if (!isNew || presses.key() == 0 || presses.hasRestedSince(appearedAt_)) return false;
  // AutoPlayPanel::draww connects this signal to AutoPlayController::hesitate, so a refused press
  // still has an effect.
  presses.refused(std::string(classOf(*this)) + " has come by itself, and the hand taps on");
  return true;
}

void CancelAutoButton::draww() {
  CancelAutoPlayButton::draww();
  constexpr std::uint32_t EDGE = 0x32145A;
  auto font = Fonts::OPENSANS_EXTRA_BOLD;
  auto look = addComp();
  look->addImage("btiplay_auto");
  mode_ = look->addText(194, 62, "", font, Lettering::line(40, {0xFFB8EC, EDGE}), Lettering::around(113, 37));
  hint_ = look->addText(190, 36, Dictio::upper("turnOff"), font, Lettering::line(20, {0xDCC4FA, 0}),
                        Lettering::around(113, 76), {{VISIBLE, false}});
  // The price lies at the same place as the hint, so updatePrice and hidePrice show one and remove
  // the other.
  price_ = look->addComp(make<PriceTag>(Lettering::Ink{0xFFFFFF, EDGE}), {{X, 113}, {Y, 75}});
  look->scale(buttonScale());
}

void CancelAutoButton::showMode(bool withExtras) {
  mode_->text(Dictio::upper(withExtras ? "autoextras" : "auto"));
}

void CancelAutoButton::updatePrice(const StatsMoney& money) {
  hide(hint_);
  price_->update(money);
}

void CancelAutoButton::hidePrice() {
  price_->clear();
  show(hint_);
}

// --- the panel

AutoPlayPanel::AutoPlayPanel(Ref<TouchableComponent> buttonCancel, Ref<CancelAutoPlayButton> buttonCancelAuto,
                             Callback<bool, bool> autoHandler)
    : buttonCancel_(std::move(buttonCancel)),
      buttonCancelAuto_(std::move(buttonCancelAuto)),
      autoHandler_(std::move(autoHandler)) {
  singleton(ME, this);
}

void AutoPlayPanel::draww() {
  addComp(buttonCancel_, {{RELEASE, {this, &AutoPlayPanel::closeMenu}}});
  addComp(buttonCancelAuto_, {{RELEASE, {this, &AutoPlayPanel::cancelAutoPlay}}});
  menu_ = addComp({{TOUCHABLE, true}});
  addOption(true);
  addOption(false);
  // This must follow both addOption calls, because it needs the full height: a menu 200 high gets
  // Y -210.
  apply(*menu_, {{CENTER_X_RELATIVE_TO, buttonCancel_}, {Y, -10 - menu_->height()}});
  putAway();
  if (navigator()) navigator()->CANCEL_AUTOPLAY.listen({this, &AutoPlayPanel::cancelAutoPlay});
  // when the window comes back, and when he has pressed the button too early
  App::ME->activate.listen({AutoPlayController::ME.get(), &AutoPlayController::hesitate});
  App::ME->presses().refused.listen({AutoPlayController::ME.get(), &AutoPlayController::hesitate});
}

void AutoPlayPanel::addOption(bool withExtras) {
  // The menu's height before this option is added becomes the option's Y, so the second one lands
  // below the first.
  auto option = menu_->addComp<SinkingPlate>(
      {{Y, menu_->height()}, {RELEASE, {this, [this, withExtras] { choose(withExtras); }}}});
  option->addImage("btauto_option_sk", {{SCALE, 0.75}});
  auto line = [&](const char* key, double y, std::uint32_t color) {
    option->addText(200, 44, Dictio::upper(key), Fonts::PTSANS_BOLD, Lettering::line(30, {color, 0}),
                    Lettering::around(112, y));
  };
  line("autoon", withExtras ? 28 : 40, 0xFFFFFF);
  if (withExtras) line("autowithextras", 55, 0xFFF001);
}

void AutoPlayPanel::showAutoModeOptions() {
  state_ = MENU_OPENED;
  show(menu_, buttonCancel_);
  buttonCancel_->enable();
}

void AutoPlayPanel::hideAutoModeOptions() {
  state_ = MENU_CLOSED;
  hide(menu_);
}

void AutoPlayPanel::closeMenu() {
  hideAutoModeOptions();
  apply(*buttonCancel_, {{VISIBLE, false}, {ENABLED, false}});
}

void AutoPlayPanel::choose(bool withExtras) {
  closeMenu();
  buttonCancelAuto_->hidePrice();
  buttonCancelAuto_->showMode(withExtras);
  apply(*buttonCancelAuto_, {{VISIBLE, true}, {ENABLED, true}});
  // The handler comes last, so that it finds the menu closed and the button in place.
  autoHandler_(true, withExtras);
}

void AutoPlayPanel::cancelAutoPlay() {
  putAway();
  autoHandler_(false, false);
}

void AutoPlayPanel::putAway() {
  closeMenu();
  apply(*buttonCancelAuto_, {{VISIBLE, false}, {ENABLED, false}});
}

void AutoPlayPanel::visible(bool value) {
  // This needs the old visibility, so it stands before the base call. A repeated visible(true)
  // does not restart the time in refuses().
  if (value && !visible()) buttonCancelAuto_->appears();
  Component::visible(value);
  // While autoplay is on, its button stays ready for the panel's return. Before draww there is no
  // menu_, which putAway needs.
  if (!value && menu_ && !AutoPlayController::ME->autoPlay()) putAway();
}

}  // namespace varlo::zavi
