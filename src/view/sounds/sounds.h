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

/// The game's one sound player: effects, and one piece of music at a time. Sounds are known by their ids.
///
///   Sounds::ME->playFx("CLICK_01", {}, 1, Sounds::SOUND_TRANSFORM_VOLUME_30);
///   Sounds::ME->playMusic("trilha", {}, Sounds::LOOP);
///
/// A sound can have presets: its loops and its volume, for plays that say nothing of them. Loops of 0 mean the
/// preset, 1 plays once.
class Sounds : public Object {
 public:
  static inline One<Sounds> ME;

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
  /// Gets the channel at once, inside the call; null when no channel was free.
  using Started = Callback<const Ref<SoundChannel>&>;

  // Registry.
  void registerFromEmbed(const std::string& id, const EmbedClass& table);
  /// Takes the place of a sound of that id; the presets stay.
  void registerFromSound(const std::string& id, Ref<Sound> sound);
  /// Presets, also for sounds that are still to come.
  void registerProps(const std::vector<std::string>& ids, int loops, Transform transform = {});
  void unregister(const std::string& id);
  std::string toString() const;

  // Effects. Each category, which is the id unless one is given, starts once a frame at most.
  void playFx(const std::string& id, Started callback = {}, int loops = 0, Transform transform = {},
              const std::string& category = "");
  /// The same, cut off after some seconds.
  void playFxDelay(const std::string& id, double delay, Started callback = {}, int loops = 0,
                   Transform transform = {}, const std::string& category = "");
  /// Stops the one that was started last.
  void stopFx(const std::string& id);
  bool fxIsPlaying(const std::string& id) const;
  void stopAllSounds();

  // Music. While `gamePlaying`, switching music on or off leaves the track as it is.
  /// Takes the place of what plays, at the music volume. False when there is no such sound, and while muted.
  bool playMusic(const std::string& id, Started callback = {}, int loops = 0,
                 Transform musicSndTransform = {}, bool gamePlaying = false);
  /// Ends music of one's own: loops the track that played before it, unless that has gone meanwhile.
  void returnToMusic(const std::string& id);
  /// At once, or fading for a second.
  void stopMusic(bool fadeOut = false, bool gamePlaying = false);
  /// Starts the track anew, for good; with music off it stops it.
  void resumeMusic();
  /// At once, or over some seconds; only then the callback comes, at the end.
  void setMusicVolume(double volume, double transitionDuration = 0, Callback<> callback = {});
  double getMusicVolume() const;
  /// "" when there is none.
  std::string getCurrentMusicId() const;
  Ref<SoundChannel> getSoundChannel() const;
  Ref<Sound> getSound() const;
  /// Whoever asks for the track, or resumes it, gets the other one: the loop behind an introduction.
  void addMusicExceptions(const std::string& ifid, const std::string& playid) {
    musicExceptions_[ifid] = playid;
  }
  void removeMusicExceptions(const std::string& id) { musicExceptions_.erase(id); }
  void clearExceptions() { musicExceptions_.clear(); }

  // Switches, on at every start of the program.
  bool music() const { return musicEnabled_; }
  void music(bool on);
  bool fx() const { return fxEnabled_; }
  void fx(bool on) { fxEnabled_ = on; }
  void muteSounds();
  void unmuteSounds();
  /// A factor for everything, as long as it is below 1.
  double playerVolume() const { return playerVolumee_; }
  void playerVolume(double value);

  /// Once a drawn frame.
  void onEnterFrame() { startedThisFrame_.clear(); }

  /// The language of the announcer, as ids of localized sounds begin: "PT_".
  std::string locale() const;

 protected:
  virtual void playSound(const std::string& id, const Started& callback, int loops, Transform transform,
                         const std::string& category);
  /// Whether a category could start in this frame.
  bool canStart(const std::string& category) const { return !startedThisFrame_.contains(category); }

 private:
  struct Entry {
    Ref<Sound> sound;  ///< null while there are only presets
    Transform transform;
    int loops = 0;
    Ref<SoundChannel> channel;  ///< of the last play; null when none was free
    Ref<SoundChannel> effect;   ///< of the last play as an effect
    Ref<SoundChannel> play(const Started& callback, int loops, const Transform& transform,
                           const std::string& id);
  };
  /// The volume of the music, as tweens move it.
  struct VolumeTicket : Object {
    double value = 1;
    void set(Key key, const Value& to) override;
    Value get(Key key) const override;
  };

  Entry& entry(const std::string& id);
  Transform scaled(Transform transform) const;
  double wantedMusicVolume() const;
  bool musicSounds() const { return musicEnabled_ && musicPlaying_ && musicPlaying_->channel; }
  void tweenVolume(double to, double seconds, Callback<> complete);
  void applyVolume();
  void endFade();
  void dropMusic();

  std::map<std::string, Ref<Entry>> sounds_;
  std::set<std::string> ids_;  ///< of sounds that ship with the program
  std::set<std::string> startedThisFrame_;
  std::map<std::string, std::string> musicExceptions_;

  bool fxEnabled_ = true;
  bool musicEnabled_ = true;
  bool muted_ = false;
  bool gamePlaying_ = false;
  Ref<Entry> musicPlaying_;
  std::string currentMusicID_;
  double currentMusicVolume_ = 1;  ///< as asked for, without the player's factor
  Ref<VolumeTicket> volume_ = make<VolumeTicket>();
  bool fading_ = false;  ///< the track plays its last second
  double playerVolumee_ = 1.0001;
};

/// Registers sounds by packs, so that a room can take its own away again.
class SoundEmbeds : public Object {
 public:
  static inline One<SoundEmbeds> ME;

  /// Every sound of a table; one that fails is reported, the others come.
  void registerFromClass(const std::string& key, const EmbedClass* table);
  /// A sound that another pack has brought stays that pack's.
  void registerFromSound(const std::string& key, const std::string& id, Ref<Sound> sound);
  void dispose(const std::string& key);

 private:
  std::map<std::string, std::vector<std::string>> hash_;
};

}  // namespace view
