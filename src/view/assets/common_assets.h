#pragma once

#include "view/assets/assets.h"

namespace view {

/// The pack that all screens share. It has all bitmap fonts, and is never freed.
class CommonAssets : public Assets {
 public:
  static inline Singleton<CommonAssets> ME;

  explicit CommonAssets(std::string id = "common") : Assets(std::move(id)) {}

  /// The ready-made portraits that a player can choose, by their numbers from 1 on.
  std::vector<std::string> PROFL_TEXTURES;
  /// The portrait with that number, or the default one when there is none.
  Ref<Texture> profilePicture(int number);
  Ref<Texture> defaultAvatar() { return texture("avatar_default_sk"); }

  void dispose(bool forceDispose = false) override;

  /// Notes which room or screen needs these fonts, for the report on unused ones.
  void registerHash(const std::string& name, const FontNames& fontNames);
  std::string getUnusedTextureList(bool numbered = false) const override;

 protected:
  bool disposable() const override { return false; }

 private:
  std::map<std::string, std::vector<std::string>> useHash_;
};

}  // namespace view
