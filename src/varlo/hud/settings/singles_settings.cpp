/*
 * Shows a drawer with switches for music and sound effects and applies what the player chooses. A
 * touch on a row flips its icon and dispatches the new state as an event. The controller listens
 * to these events, writes the state to `PlayerSettings` and then lets `VarloSounds` update itself.
 * In the other direction, `updateSettings` copies the stored state to the icons without
 * dispatching anything.
 */
#include "varlo/hud/settings/singles_settings.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/player/player_settings.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "qorbin/statics.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"
#include "varlo/sounds/varlo_sounds.h"
#include "view/text/dynamic_text.h"

namespace varlo {

// --- the sign

void SingleSettingsToggleIcon::draww() {
  // All three pictures have their pivot in the middle, so they stay concentric whatever their
  // sizes.
  const Props centred{{CENTER_PIVOTS, true}};
  addImage("popupfundoiconechat", centred);
  off_ = addImage(offTexture_, centred);
  on_ = addImage(onTexture_, centred);
  // Brings the pictures in line with the constructor's state, since both start out visible.
  setState(state_);
  enable();
}

// Exactly one of the two pictures is visible afterwards. It works only after `draww`, which
// creates them, and it tells no listener.
void SingleSettingsToggleIcon::setState(bool on) {
  state_ = on;
  on_->visible(on);
  off_->visible(!on);
}

// --- the button

namespace {

// Line breaks become spaces, so "SOUND\nEFFECTS" gives "SOUND EFFECTS". The text is taken by
// value, which leaves the caller's string as it was.
std::string inOneLine(std::string text) {
  std::ranges::replace(text, '\n', ' ');
  return text;
}

}  // namespace

SinglesSettingsButton::SinglesSettingsButton(const std::string& text)
    : SimpleButtonComponent({.text = inOneLine(text),
                             .fontName = Fonts::RUMPELSTILTSKIN,
                             .fontSize = VarloContext::ME->mobile() ? 26 : 17,
                             .defaultTexture = "botaosettingsnormal",
                             .defaultFontColor = 0x26353A,
                             .pressedTexture = "botaosettingsclique",
                             .pressedFontColor = 0xFFFFFF,
                             .textWidthOffset = -16,
                             .textHeightOffset = 5}) {
  name(label());
}

void SinglesSettingsButton::draww() {
  SimpleButtonComponent::draww();
  // `img` is read after the base class has drawn, because its size is needed to put the origin in
  // the middle.
  pivotX(img->width() / 2);
  pivotY(img->height() / 2);
}

// Together with the removed line breaks, this keeps a long label on one line.
Props SinglesSettingsButton::getExtraTextProps() const { return {{WORD_WRAP, false}, {YD, -3}}; }

void SinglesSettingsButton::changeText(const std::string& text) { label(inOneLine(text)); }

// --- the drawer

void SinglesSettingsPopup::draww() {
  addObject(RoundQuad::drawGradientQuad(PANEL_WIDTH, Statics::STAGE_HEIGHT, 0x3558B0, 0x142250));
  // The edge lies outside the panel's 250: a dark strip from 250 to 260, with a golden one from
  // 252 to 258 on it, so 2 of the dark strip remain on each side.
  addQuad(10, Statics::STAGE_HEIGHT, 0x19232A, {{X, PANEL_WIDTH}});
  addQuad(6, Statics::STAGE_HEIGHT, 0xE6A031, {{X, PANEL_WIDTH + 2}});
  addDynamicText(PANEL_WIDTH - 20, 64, "audio", true, Fonts::RUMPELSTILTSKIN,
                 Lettering::line(36, {0xFFC52E, 0x142250}), {{X, 10}, {Y, 136}});
  music_ = addRow(280, "Music", "settingsmusica", VarloEvents::ME->TOGGLE_MUSIC_EVENT);
  fx_ = addRow(410, "SoundEffects", "settingsefeitos", VarloEvents::ME->TOGGLE_SOUNDFX_EVENT);
  // The icons are created as switched on; this replaces that with the stored settings.
  updateSettings();
}

Ref<SingleSettingsToggleIcon> SinglesSettingsPopup::addRow(int y, const char* key, const char* picture,
                                                           Event<bool>& toggled) {
  auto icon = addComp(make<SingleSettingsToggleIcon>(picture, "settingsdesligado"),
                      {{NAME, picture}, {X, 198}, {Y, y}});
  // Holds the icon by plain pointer, because the icon keeps this handler in its own `CLICK` and an
  // owning reference would keep it alive forever. The event is held by reference and must outlive
  // the row.
  Handler toggle{this, [sign = icon.get(), &toggled] {
                   sign->setState(!sign->state());
                   // Sent after the flip, so listeners receive the new state: a touch on an icon
                   // that is on dispatches false.
                   toggled.dispatch(sign->state());
                 }};
  icon->CLICK.listen(toggle);
  // The text button shares the icon's handler, so touching either one flips the same icon.
  addComp(make<SinglesSettingsButton>(Dictio::upper(key)), {{X, 87}, {Y, y}})->RELEASE.listen(toggle);
  return icon;
}

void SinglesSettingsPopup::updateSettings() {
  music_->setState(PlayerSettings::ME->musicEnabled());
  fx_->setState(PlayerSettings::ME->fxEnabled());
}

// --- its controller

SinglesSettingsPopupController::SinglesSettingsPopupController() {
  // Registered once for the controller and not for each drawer, so a choice is applied once
  // however often the drawer is built.
  VarloEvents::ME->TOGGLE_MUSIC_EVENT.listen({this, &SinglesSettingsPopupController::onToggleMusic});
  VarloEvents::ME->TOGGLE_SOUNDFX_EVENT.listen({this, &SinglesSettingsPopupController::onToggleSoundFX});
}

Ref<DisplayObject> SinglesSettingsPopupController::createComp(const Value::List&) {
  return Component::createComp<SinglesSettingsPopup>();
}

void SinglesSettingsPopupController::onToggleMusic(bool on) {
  // Stored first, so the new value is in place when the sounds are told to update.
  PlayerSettings::ME->musicEnabled(on);
  VarloSounds::ME->updatePlayerSettings();
}

void SinglesSettingsPopupController::onToggleSoundFX(bool on) {
  PlayerSettings::ME->fxEnabled(on);
  VarloSounds::ME->updatePlayerSettings();
}

}  // namespace varlo
