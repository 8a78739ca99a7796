#pragma once

#include <map>
#include <optional>
#include <set>

#include "platform/sound/sound.h"
#include "view/base.h"

namespace view {

/// The game's one sound player. Sounds are known by their ids.
class Sounds : public Object {
 public:
  static inline One<Sounds> ME;

  static constexpr int LOOP = Sound::ENDLESS;
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_30{0.3, 0};
  static constexpr SoundTransform SOUND_TRANSFORM_VOLUME_50{0.5, 0};

  using Started = Callback<const Ref<SoundChannel>&>;

  /// Plays an effect; its category, the id unless one is given, starts at most once a frame. The callback
  /// gets the channel at once.
  virtual void playFx(const std::string& id, Started callback = {}, int loops = 0,
                      std::optional<SoundTransform> transform = {}, const std::string& category = "");
  void registerFromSound(const std::string& id, Ref<Sound> sound) { sounds_[id] = std::move(sound); }
  /// Once a drawn frame.
  void onEnterFrame() { startedThisFrame_.clear(); }

 private:
  std::map<std::string, Ref<Sound>, std::less<>> sounds_;
  std::set<std::string> startedThisFrame_;
};

}  // namespace view
