#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "platform/sound/sound.h"
#include "view/base.h"

namespace view {

class EmbedClass;

/// Plays the game's sounds: effects, and one piece of music at a time. Sounds have ids.
///
///   Sounds::ME->playFx("CLICK_01", {}, 1, Sounds::SOUND_TRANSFORM_VOLUME_30);
///   Sounds::ME->playMusic("trilha", {}, Sounds::LOOP);
///
/// A sound can have presets for loops and volume, which apply when a call does not give them. `loops` of 0
/// means the preset, 1 plays once.
class Sounds : public Object {
 public:
  static inline Singleton<Sounds> ME;

  static constexpr int LOOP = Sound::ENDLESS;
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_10{0.1, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_20{0.2, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_30{0.3, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_40{0.4, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_50{0.5, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_60{0.6, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_70{0.7, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_80{0.8, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_100{1, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_130{1.3, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_150{1.5, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_200{2, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_50_PAN_LEFT{0.5, -1};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_50_PAN_RIGHT{0.5, 1};

  using Transform = std::optional<SoundTransform>;
  /// A callback that is given the channel of the started sound, before `playFx` or `playMusic` returns. The
  /// channel is null when none was free.
  using Started = Callback<const Ref<SoundChannel>&>;

  // Registry.
  void registerFromEmbed(const std::string& id, const EmbedClass& table);
  /// Adds a sound, or replaces the one with this id.
  void registerFromSound(const std::string& id, Ref<Sound> sound);
  /// Sets defaults for the sounds with these ids: how loud a sound is, and how many times in a row it plays
  /// when it is started.
  void registerProps(const std::vector<std::string>& ids, int loops, Transform transform = {});
  void unregister(const std::string& id);
  std::string toString() const;

  // The next functions play sound effects. At most one effect of a category starts in each frame. Without a
  // `category`, the effect's id is its category.
  void playFx(const std::string& id, Started callback = {}, int loops = 0, Transform transform = {},
              const std::string& category = "");
  /// Plays an effect, and stops it after `delay` seconds.
  void playFxDelay(const std::string& id, double delay, Started callback = {}, int loops = 0,
                   Transform transform = {}, const std::string& category = "");
  /// Stops the effect. If it was started several times, only the last one stops.
  void stopFx(const std::string& id);
  bool fxIsPlaying(const std::string& id) const;
  void stopAllSounds();

  // The next functions play music, one track at a time. `music(false)` stops the current track, and
  // `music(true)` starts it again.

  /// `playMusic` plays a track at the music volume, in place of the current one. False when there is no such
  /// sound or music is muted.
  bool playMusic(const std::string& id, Started callback = {}, int loops = 0,
                 Transform musicSndTransform = {}, bool gamePlaying = false);
  /// Plays the track `id` in a loop, in place of the current music. When `id` is not registered, the current
  /// music stops and nothing else is played.
  void returnToMusic(const std::string& id);
  /// Stops the music at once, or fades it out for a second.
  void stopMusic(bool fadeOut = false, bool gamePlaying = false);
  /// Starts the current track again from its beginning. If music is switched off, the track is stopped
  /// instead.
  void resumeMusic();
  /// Changes the volume at once, or over `transitionDuration` seconds. The callback is called at the end of
  /// such a transition only.
  void setMusicVolume(double volume, double transitionDuration = 0, Callback<> callback = {});
  double getMusicVolume() const;
  /// The id of the current track, or "".
  std::string getCurrentMusicId() const;
  Ref<SoundChannel> getSoundChannel() const;
  Ref<Sound> getSound() const;
  /// When the track `ifid` is interrupted, `playid` plays when the music resumes. So an interrupted
  /// introduction does not start again; the loop that follows it plays instead.
  void addMusicExceptions(const std::string& ifid, const std::string& playid) {
    musicExceptions_[ifid] = playid;
  }
  void removeMusicExceptions(const std::string& id) { musicExceptions_.erase(id); }
  void clearExceptions() { musicExceptions_.clear(); }

  // Switches for music, effects and all sounds. All are on at the start of the program.
  bool music() const { return musicEnabled_; }
  void music(bool on);
  bool fx() const { return fxEnabled_; }
  void fx(bool on);
  void muteSounds();
  void unmuteSounds();
  /// A factor from 0 to 1 by which the volumes of all sounds are multiplied.
  double playerVolume() const { return playerVolumee_; }
  void playerVolume(double value);

  /// Begins a new frame, in which every effect may start again. Without this call for each drawn frame, each
  /// effect would play only once.
  void onEnterFrame() { startedThisFrame_.clear(); }

  /// The prefix of the announcer's sounds in the current language, such as "PT_".
  std::string locale() const;

 protected:
  virtual void playSound(const std::string& id, const Started& callback, int loops, Transform transform,
                         const std::string& category);
  /// Whether an effect of this category can start now. Only one per category can start in each frame.
  bool canStart(const std::string& category) const { return !startedThisFrame_.contains(category); }

 private:
  struct Entry {
    /// null while only the sound's presets are known: `registerProps` may be called before the sound is
    /// registered
    Ref<Sound> sound;
    Transform transform;
    int loops = 0;
    Ref<SoundChannel> channel;  ///< the channel on which the sound was last played; null when none was free
    Ref<SoundChannel> effect;   ///< the channel on which the sound last played as an effect, not as music
    SoundTransform effectTransform;  ///< how that effect sounds while effects are on
    Ref<SoundChannel> play(const Started& callback, int loops, const Transform& transform,
                           const std::string& id);
  };
  /// Holds the music's volume, because a tween needs an object whose value it can change.
  struct VolumeTicket : Object {
    double value = 1;
    void set(Key key, const Value& to) override;
    Value get(Key key) const override;
  };

  Entry& entry(const std::string& id);
  bool isLoop(const std::string& id, int loops) const;
  Transform scaled(Transform transform) const;
  double wantedMusicVolume() const;
  bool musicSounds() const { return musicEnabled_ && musicPlaying_ && musicPlaying_->channel; }
  void tweenVolume(double to, double seconds, Callback<> complete);
  void applyVolume();
  void endFade();
  void dropMusic();

  std::map<std::string, Ref<Entry>> sounds_;
  std::set<std::string> ids_;  ///< ids of sounds that ship with the program
  std::set<std::string> startedThisFrame_;
  std::map<std::string, std::string> musicExceptions_;

  bool fxEnabled_ = true;
  bool musicEnabled_ = true;
  bool muted_ = false;
  bool gamePlaying_ = false;
  Ref<Entry> musicPlaying_;
  std::string currentMusicID_;
  /// volume of the music as it was last set, without the factor `playerVolume`
  double currentMusicVolume_ = 1;
  Ref<VolumeTicket> volume_ = make<VolumeTicket>();
  bool fading_ = false;  ///< the track is fading out
  double playerVolumee_ = 1.0001;
};

/// Registers sounds in groups, so that a room can remove its own sounds again.
class SoundEmbeds : public Object {
 public:
  static inline Singleton<SoundEmbeds> ME;

  /// Registers all sounds of a table. When one fails, the error is reported and the others are still
  /// registered.
  void registerFromClass(const std::string& key, const EmbedClass* table);
  /// Adds a sound to a group, such as the sounds of one room, which are removed together. Does nothing when
  /// another group has the sound already.
  void registerFromSound(const std::string& key, const std::string& id, Ref<Sound> sound);
  void dispose(const std::string& key);

 private:
  std::map<std::string, std::vector<std::string>> hash_;
};

}  // namespace view
