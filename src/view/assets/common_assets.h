#pragma once

#include "view/assets/assets.h"

namespace view {

/// The pack that all screens share. It holds every bitmap font, and nobody ever lets go of it.
class CommonAssets : public Assets {
 public:
  static inline One<CommonAssets> ME;

  explicit CommonAssets(std::string id = "common") : Assets(std::move(id)) {}

  /// The ready-made pictures that a player can choose, by their numbers from 1 on.
  std::vector<std::string> PROFL_TEXTURES;
  /// That picture; the default one for a number that has none.
  Ref<Texture> profilePicture(int number);
  Ref<Texture> defaultAvatar() { return texture("avatar_default_sk"); }

  void dispose(bool forceDispose = false) override;

  /// Tells the report on unused fonts in which list they stand.
  void registerHash(const std::string& name, const FontNames& fontNames);
  std::string getUnusedTextureList(bool numbered = false) const override;

 protected:
  bool disposable() const override { return false; }

 private:
  std::map<std::string, std::vector<std::string>> useHash_;
};

}  // namespace view
