#pragma once

#include "varlo/sounds/sound_ids.h"
#include "view/assets/embed_class.h"
#include "view/sounds/sounds.h"

namespace varlo {

/// The game's sound player. Beside the others it knows the lines of the announcer, who speaks the player's
/// language with the voice that belongs to the room.
///
/// A line is registered under its voice, its language and its name: "LOC_F_PT_bingo_prize_CLASS". Callers give
/// the name alone: `VarloSounds::ME->playVoice("bingo_prize_CLASS")`.
class VarloSounds : public Sounds {
 public:
  static inline OneOf<VarloSounds, Sounds> ME;

  static constexpr const char* MALE_VOICE = "LOC_M_";
  static constexpr const char* FEMALE_VOICE = "LOC_F_";

  /// The voice on the screen on show; "" for none.
  std::string voice() const;
  /// What the player chose: one of the two, or "" for lines without a voice. Rooms with one announcer only
  /// look whether there is a choice.
  void voice(std::string type) { voiceType_ = std::move(type); }
  /// The same by the text in the player's settings: MALE, FEMALE or NO_VOICE.
  void preferVoice(std::string_view setting);
  /// Music, effects and the announcer as the player's settings say. The device remembers the first two, because the
  /// next start makes sounds before the server has told the settings.
  void updatePlayerSettings();

  /// `ignoreVoiceID`: a line that is the same for all voices. `ignoreLocale`: one that exists in English only.
  void playVoice(const std::string& id, Started callback = {}, int loops = 0, Transform sndTransform = {},
                 bool ignoreVoiceID = false, const std::string& category = "", bool ignoreLocale = false);
  /// Calls a ball, once the room's sounds are there; one a frame.
  void playBall(const std::string& id);

 private:
  std::string getLocaleForCommonLocs() const;

  std::string voiceType_;
};

// The sounds that ship with a program that has a lobby. Whoever makes one of the two HUD packs hands it to those
// who bind it.

extern const EmbedClass CommonSoundEmbeds;

struct HudSyncSoundsPack {
  HudSyncSoundsPack();
  static const EmbedClass EMBEDS;
};

struct HudAsyncSoundsPack {
  HudAsyncSoundsPack();
  static const EmbedClass EMBEDS;
};

}  // namespace varlo
