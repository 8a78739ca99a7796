/*
 * Serves the shared portraits, and reports fonts that were loaded but never used, with the names
 * that were registered for them.
 */
#include "view/assets/common_assets.h"

#include "qorbin/log/utils.h"

namespace view {

Ref<Texture> CommonAssets::profilePicture(int number) {
  // Number 0 becomes -1, which wraps to a huge unsigned index, so the one comparison rejects
  // numbers that are too low as well as too high.
  auto index = static_cast<std::size_t>(number - 1);
  return index < PROFL_TEXTURES.size() ? texture(PROFL_TEXTURES[index]) : defaultAvatar();
}

void CommonAssets::dispose(bool) { throw MorveskError("Should not dispose COMMON ASSETS"); }

void CommonAssets::registerHash(const std::string& name, const FontNames& fontNames) {
  for (const auto& font : fontNames) useHash_[font].push_back(name);
}

std::string CommonAssets::getUnusedTextureList(bool numbered) const {
  std::string list;
  int lines = 0;
  for (const auto& font : loads_) {
    bool used = uses_.contains(font);
    Utils::print("FONT LOADS:" + font + " " + logText(used));
    if (used) continue;
    std::string names;
    if (auto lists = useHash_.find(font); lists != useHash_.end()) {
      // The names are joined with commas; a font that nobody registered is listed with no names.
      for (const auto& name : lists->second) names += (names.empty() ? "" : ",") + name;
    }
    list += "\n" + (numbered ? std::to_string(++lines) + ":: " : "") + getId() + ":" + font + ".." + names;
  }
  return list + Assets::getUnusedTextureList(numbered);
}

}  // namespace view
