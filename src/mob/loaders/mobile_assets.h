#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "domain/navigation/screens.h"
#include "mob/base.h"

namespace view {
class Assets;
}

namespace mob {

/// A file that belongs to a pack of pictures.
struct MobileAsset {
  enum Type { ATLAS, FONT, IMAGE, BYTES };

  Type type;
  std::string file;       ///< file name; the loader adds the ending of an atlas or font, such as "_M2.xml"
  std::string embedName;  ///< its name in the pack
  std::string path = {};  ///< its folder
  Assets* pack = nullptr;

  std::string toString() const;
};
using MobileAssets = std::vector<MobileAsset>;

inline MobileAsset Atf(std::string file) { return {MobileAsset::ATLAS, file, file}; }
inline MobileAsset Font(std::string file, std::string embedName) {
  return {MobileAsset::FONT, std::move(file), std::move(embedName)};
}
inline MobileAsset Jpg(std::string file, std::string embedName) {
  return {MobileAsset::IMAGE, file + ".jpg", std::move(embedName)};
}
inline MobileAsset Png(std::string file, std::string embedName) {
  return {MobileAsset::IMAGE, file + ".png", std::move(embedName)};
}
inline MobileAsset Bytes(std::string file) { return {MobileAsset::BYTES, file, file}; }

/// Knows which files belong to each pack. Screens load a pack by its key, such as "Shop".
class CommonMobAssetsManager : public Object {
 public:
  static inline Singleton<CommonMobAssetsManager> ME;

  /// Registers the program's packs, each with its key and its list of files. Called once.
  virtual void initiate() {}

  /// The folder with the lists of what each archive must contain.
  virtual std::string needsFolder() const { return "needs/"; }
  /// About how many pixels the pictures in the largest archive have, at scale 1. An archive with far more is
  /// refused, because a phone could not hold its pictures.
  virtual double largestArchive() const { return 6e6; }

  /// Called whenever a load has read one of its files, for the progress bar.
  virtual void updatePercent() {}
  /// Whether loading a screen's pictures waits for the next frame, so that the player first sees the button
  /// react.
  virtual bool checkLoader(const std::string& key) const { return true; }

  MobileAssets getMobileAssets(const std::vector<std::string>& keys) const;
  /// An optional function that replaces the list of files before they are loaded. It gets the packs' keys and
  /// the old list, and returns the new list.
  std::function<MobileAssets(const std::vector<std::string>& keys, MobileAssets list)> keysFilter;
  Assets* getAssets(const std::string& key) const;
  /// The keys of the other packs that are loaded together with this key's pack.
  std::vector<std::string> getJoins(const std::string& key) const;
  /// The number of files in an archive.
  int filesIn(const std::string& archive) const;

  // Endings of file names for the device's kind of screen.
  std::string xmlSuffix() const;
  std::string txtSuffix() const;
  std::string fntSuffix() const;
  std::string fontPngSuffix() const;

  /// The beginning of a sound's id: "LOC_F_" for the file of a female announcer, "LOC_M_" for that of a male
  /// one, and "" for an effect.
  static std::string buildSoundFilename(std::string_view file);

 protected:
  void add(const std::string& key, const std::string& path, Assets& pack, MobileAssets assets);
  void join(const std::string& key, std::vector<std::string> keys);

 private:
  struct Entry {
    Assets* pack;
    MobileAssets assets;
  };
  std::map<std::string, Entry> entries_;
  std::map<std::string, std::vector<std::string>> joins_;
};

}  // namespace mob
