#include "mob/loaders/mobile_assets.h"

#include "mob/context.h"
#include "mob/profile.h"
#include "qorbin/log/errors.h"
#include "qorbin/statics.h"

namespace mob {

namespace {

std::string scaleText(int scale) { return scale == 1 ? "" : std::to_string(scale) + "x"; }

std::string screenSuffix() { return "_" + Statics::BASE_ASSETS_ID + scaleText(Statics::BASE_SCALE); }

/// The ending of a font's file name, such as "_M22x" for short phone screens ("M2") at scale 2. Long phone
/// screens at scale 1 have no fonts of their own and use the "_M22x" ones.
std::string fontSuffix() {
  bool borrowed = Statics::BASE_ASSETS_ID == "M3" && Statics::BASE_SCALE == 1;
  return borrowed ? "_M22x" : screenSuffix();
}

}  // namespace

std::string MobileAsset::toString() const {
  constexpr const char* names[] = {"Atf", "Font", "Jpg", "Bytes"};
  return std::string(names[type]) + "[" + file + "]";
}

std::string CommonMobAssetsManager::xmlSuffix() const { return screenSuffix() + ".xml"; }
/// The ending of a texture's file name depends on the store, because each kind of phone has its own texture
/// format.
std::string CommonMobAssetsManager::txtSuffix() const {
  return screenSuffix() + ofStore(MobContext::ME->store, "_E.atf", "_P.atf", "_E.atf");
}
std::string CommonMobAssetsManager::fntSuffix() const { return fontSuffix() + ".fnt"; }
std::string CommonMobAssetsManager::fontPngSuffix() const { return fontSuffix() + "_0.png"; }

void CommonMobAssetsManager::add(const std::string& key, const std::string& path, Assets& pack,
                                 MobileAssets assets) {
  for (auto& asset : assets) {
    asset.path = path;
    asset.pack = &pack;
  }
  if (!entries_.emplace(key, Entry{&pack, std::move(assets)}).second) {
    throw MorveskError("assets registered twice: " + key);
  }
}

void CommonMobAssetsManager::join(const std::string& key, std::vector<std::string> keys) {
  if (!joins_.emplace(key, std::move(keys)).second) throw MorveskError("assets joined twice: " + key);
}

MobileAssets CommonMobAssetsManager::getMobileAssets(const std::vector<std::string>& keys) const {
  MobileAssets list;
  for (const auto& key : keys) {
    auto entry = entries_.find(key);
    if (entry == entries_.end()) continue;
    const auto& assets = entry->second.assets;
    list.insert(list.end(), assets.begin(), assets.end());
  }
  return keysFilter ? keysFilter(keys, std::move(list)) : list;
}

Assets* CommonMobAssetsManager::getAssets(const std::string& key) const {
  auto entry = entries_.find(key);
  return entry == entries_.end() ? nullptr : entry->second.pack;
}

std::vector<std::string> CommonMobAssetsManager::getJoins(const std::string& key) const {
  auto joins = joins_.find(key);
  return joins == joins_.end() ? std::vector<std::string>() : joins->second;
}

int CommonMobAssetsManager::filesIn(const std::string& archive) const {
  int files = 0;
  for (const auto& [key, entry] : entries_) {
    for (const auto& asset : entry.assets) {
      // Only atlases and fonts are in the archive. Each of them has two files: a picture, and a list of its
      // regions or letters.
      bool pair = asset.type == MobileAsset::ATLAS || asset.type == MobileAsset::FONT;
      if (pair && asset.path.starts_with(archive + "/")) files += 2;
    }
  }
  return files;
}

std::string CommonMobAssetsManager::buildSoundFilename(std::string_view file) {
  auto names = [&](std::string_view word) { return file.find(word) != file.npos; };
  // look for "female" first, because it contains "male"
  if (names("female") || names("ball_f")) return "LOC_F_";
  if (names("male") || names("ball_m")) return "LOC_M_";
  return "";
}

}  // namespace mob
