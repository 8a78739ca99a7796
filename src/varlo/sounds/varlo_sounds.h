#pragma once

#include "varlo/sounds/sound_ids.h"
#include "view/assets/embed_class.h"
#include "view/sounds/sounds.h"

namespace varlo {

/// The game's sound player. In addition to other sounds it plays the announcer's lines, in the player's
/// language and with the room's voice.
///
/// The id of a line contains voice, language and name: "LOC_F_PT_bingo_prize_CLASS". Callers only give the
/// name: `VarloSounds::ME->playVoice("bingo_prize_CLASS")`.
class VarloSounds : public Sounds {
 public:
  static inline SingletonAs<VarloSounds, Sounds> ME;

  static constexpr const char* MALE_VOICE = "LOC_M_";
  static constexpr const char* FEMALE_VOICE = "LOC_F_";

  /// The announcer's voice for the current screen, or "" when there is none.
  std::string voice() const;
  /// Sets the player's choice: one of the two voices, or "" for none. In a room with only one announcer, both
  /// voices mean that announcer.
  void voice(std::string type) { voiceType_ = std::move(type); }
  /// Sets the player's choice of voice from the settings, where it is MALE, FEMALE or NO_VOICE.
  void preferVoice(std::string_view setting);
  /// Sets music, effects and announcer from the player's settings. Also saves the first two on the device,
  /// because the next start plays sounds before it has received the settings.
  void updatePlayerSettings();

  /// Plays one of the announcer's lines. Set `ignoreVoiceID` for a line that is the same for all voices, and
  /// `ignoreLocale` for one that exists in English only.
  void playVoice(const std::string& id, Started callback = {}, int loops = 0, Transform sndTransform = {},
                 bool ignoreVoiceID = false, const std::string& category = "", bool ignoreLocale = false);
  /// Announces a ball, if the room's sounds have been loaded. A second ball in the same frame is not
  /// announced.
  void playBall(const std::string& id);

 private:
  std::string getLocaleForCommonLocs() const;

  std::string voiceType_;
};

// Lists of sound files, for a program that ships with them. The app with many rooms does not use these lists:
// it loads its sounds with `HudSoundsAssets`.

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
