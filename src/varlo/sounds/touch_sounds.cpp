/*
 * Ties each kind of touch to a shared sound. Both clicks play CLICK_01, and the soft one passes a
 * transform for lower volume.
 */
#include "varlo/sounds/touch_sounds.h"

#include "varlo/sounds/sound_ids.h"
#include "view/sounds/sounds.h"

namespace varlo {

void TouchSounds::click() { Sounds::ME->playFx(CommonSoundID::CLICK_01); }

void TouchSounds::softClick() {
  Sounds::ME->playFx(CommonSoundID::CLICK_01, {}, 1, Sounds::SOUND_TRANSFORM_VOLUME_30);
}

void TouchSounds::swish() {
  Sounds::ME->playFx(CommonSoundID::MIRSOLEN_NAVIGATION_SWIPE, {}, 1, Sounds::SOUND_TRANSFORM_VOLUME_30);
}

}  // namespace varlo
