#include "mob/loaders/pack_validator.h"

#include "mob/loaders/mobile_assets.h"
#include "platform/files/file.h"
#include "platform/sound/sound.h"
#include "platform/texture/atlas.h"
#include "platform/texture/bitmap.h"
#include "qorbin/log/errors.h"
#include "qorbin/statics.h"

namespace mob {

namespace {

/// The most pixels that the pictures of one archive may have together.
double mostPixels() {
  return CommonMobAssetsManager::ME->largestArchive() * (1 + Statics::SCALE * Statics::SCALE);
}

}  // namespace

PackValidator::PackValidator(const std::string& fileId) {
  auto list = File::install(CommonMobAssetsManager::ME->needsFolder() + fileId + ".txt");
  // An archive of sounds must contain the same files for the app with one room and for the one with many. So
  // there is only one list for it, in the folder `needs/`.
  if (!list.exists()) list = File::install("needs/" + fileId + ".txt");
  if (!list.exists()) return;
  auto bytes = list.read();
  for (auto rest = textOf(bytes); !rest.empty();) {
    auto line = rest.substr(0, rest.find('\n'));
    missing_.emplace(line);
    rest.remove_prefix(std::min(line.size() + 1, rest.size()));
  }
}

void PackValidator::take(const std::string& name, ByteView content) {
  auto [width, height] = Bitmap::sizeOf(content);
  pixels_ += std::int64_t{width} * height;
  if (static_cast<double>(pixels_) > mostPixels()) throw MorveskError("the pictures are too large together");
  if (name.ends_with(".xml")) {
    for (const auto& region : readAtlas(textOf(content))) missing_.erase(region.name);
  } else if (name.ends_with(".mp3")) {
    if (Sound(platform::Bytes(content.begin(), content.end())).length() > 0) missing_.erase(name);
  }
}

void PackValidator::end() const {
  if (!missing_.empty()) throw MorveskError("the archive lacks " + *missing_.begin());
}

}  // namespace mob
