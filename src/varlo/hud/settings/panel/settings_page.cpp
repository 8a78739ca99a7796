/*
 * Provides the building blocks of the panel's pages: background, back arrow, sliding, list rows
 * and the column of buttons. A page waits hidden at the left; `show` slides it in, and only when
 * it has arrived does the back arrow appear. The arrow calls `goBack`, which asks the virtual
 * `onBack` what to close. `open_` changes when a slide begins, while visibility lasts until the
 * slide out has ended.
 */
#include "varlo/hud/settings/panel/settings_page.h"

#include <algorithm>

#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/hud/settings/panel/settings_button.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

// --- the boards

Ref<MorveskTextField> BgSettings::addTitle(Component& page, const char* key) {
  return page.addText(340, 96, Dictio::upper(key), Fonts::BOOGALOO, Lettering::line(66, {0xFFC52E, 0x142250}),
                      Lettering::around(INNER_WIDTH / 2.0, 58));
}

void BgSettings::draww() {
  // Reaches 40 beyond the layout at the top and at the bottom: with a height of 800 it covers -40
  // to 840.
  addImage("menu-baserepeat", {{HEIGHT, HudLayout::height() + 80}, {Y, -40}});
  addImage("menu-basetop");
  useHandCursor(false);
  flatten();
}

// --- the arrow back

void SettingsBackButton::draww() {
  setDynamics(shared_from_this(), {{NAME, "back"}, {X, 33}, {Y, 24}, {VISIBLE, false}});
  // Invisible area around the arrow. With the offsets above it covers 0 to 117 across and 7 to 107
  // down on the page.
  addQuad(117, 100, 0, {{ALPHA, 0}, {X, -33}, {Y, -17}});
  arrow_ = addImage("menu-back", Lettering::around(26, 33), {{ALPHA, 0}});
  PRESS.listen({this, [this] { arrow_->scale(1.2); }});
  RELEASE.listen({this, [this] { arrow_->scale(1); }});
}

void SettingsBackButton::show() {
  visible(true);
  enable();
  playSteps({{0.0, 0.4, arrow_, {{ALPHA, 1}, {X, 19}}, "easeInOutCubic"}});
}

void SettingsBackButton::hide() {
  // Disabled before the fade, so the fading arrow takes no second click. Once it is transparent,
  // it returns to 26, from where `show` moves it to 19.
  disable();
  playSteps({{0.0, 0.3, arrow_, {{ALPHA, 0}}, "easeInOutCubic"},
             {0.3, arrow_, {{X, 26}}},
             {0.3, {this, [this] { visible(false); }}}});
}

// --- sliding

void SlidingSheet::show() {
  open_ = true;
  visible(true);
  // Drops a slide out that is still running. Otherwise its completion would make the reopened
  // sheet invisible.
  juggler->removeTweens(this);
  MTween->to(this, 0.4, {{X, 0}, {ON_COMPLETE, {this, &SlidingSheet::arrived}}}, "easeOutExpo", true);
}

void SlidingSheet::hide() {
  open_ = false;
  juggler->removeTweens(this);
  MTween->to(this, 0.4, {{X, -Settings::WIDTH}, {ON_COMPLETE, {this, [this] { visible(false); }}}},
             "easeOutExpo", true);
}

void SlidingSheet::reset() {
  open_ = false;
  // This also cancels a pending `arrived`, which would show the back arrow on a closed page.
  juggler->removeTweens(this);
  x(-Settings::WIDTH);
  visible(false);
}

void SettingsPage::draww() {
  name(std::string(titleKey_) + "Page");
  addComp<BgSettings>();
  BgSettings::addTitle(*this, titleKey_);
  back_ = addComp<SettingsBackButton>();
  back_->CLICK.listen({this, [this] { goBack(); }});
  // Called with the class name on purpose: a plain `reset()` would reach the override of a
  // subclass, whose own parts, such as the list of languages, do not exist yet.
  SlidingSheet::reset();
}

bool SettingsPage::goBack() {
  if (!isOpen()) return false;
  TouchSounds::softClick();
  onBack();
  return true;
}

void SettingsPage::hide() {
  back_->hide();
  SlidingSheet::hide();
}

void SettingsPage::reset() {
  if (back_->isEnabled()) back_->hide();
  SlidingSheet::reset();
}

// --- lists and columns

void SettingsRow::draww() {
  // Rows are 102 apart but 99 high, which leaves a gap of 3 between them.
  constexpr int WIDE = BgSettings::INNER_WIDTH, HIGH = STEP - 3;
  name(text_);
  addQuad(WIDE, HIGH, 0xFFFFFF);
  highlight_ = addQuad(WIDE, HIGH, 0xFFF55F, {{VISIBLE, false}});
  auto text = addText(WIDE - 40, HIGH, text_, Fonts::BOOGALOO, Lettering::line(50, {0x715F51, 0}), {{X, 20}});
  sinkUnderFinger(*this, *text, 2);
  enable();
}

// Hides every child of the column and then shows the listed ones, so a button can be left out by
// not listing it. For example, 6 buttons 160 apart need 960; with 720 free the scale is 0.75, the
// width 340.5 and the left edge (587 - 340.5) / 2, cut to 123.
void stackSettingsButtons(Component& column, const std::vector<Ref<Component>>& buttons, int top,
                          int bottom) {
  for (const auto& child : column.children()) child->visible(false);
  int y = 0;
  for (const auto& button : buttons) {
    button->pos(0, y)->visible(true);
    y += Settings::BUTTONS_SPACE;
  }
  // Must come before the position, which uses the new scale. With an empty list `y` is 0 and the
  // quotient infinite if there is room, so the scale stays 1.
  column.scale(std::min(1.0, static_cast<double>(bottom - top) / y));
  column.pos(static_cast<int>((BgSettings::INNER_WIDTH - SettingsButton::WIDE * column.scale()) / 2), top);
}

}  // namespace varlo
