#include "view/sounds/sounds.h"

#include "qorbin/log/utils.h"

namespace view {

void Sounds::playFx(const std::string& id, Started callback, int loops,
                    std::optional<SoundTransform> transform, const std::string& category) {
  if (id.empty()) throw MorveskError("no id");
  if (!startedThisFrame_.insert(category.empty() ? id : category).second) return;
  auto sound = sounds_.find(id);
  if (sound == sounds_.end()) return Utils::log("/******** missing sound " + id + " ********/");
  callback(sound->second->play(loops, transform.value_or(SoundTransform())));
}

}  // namespace view
