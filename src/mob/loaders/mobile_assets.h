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

/// One thing that a pack of pictures is filled with.
struct MobileAsset {
  enum Type { ATLAS, FONT, IMAGE, BYTES };

  Type type;
  std::string file;       ///< without what tells the kind of screen
  std::string embedName;  ///< under which the pack keeps it
  std::string path = {};  ///< of its folder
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

/// Says which files fill which pack, by keys: a screen loads its key. Each program registers its own.
class CommonMobAssetsManager : public Object {
 public:
  static inline One<CommonMobAssetsManager> ME;

  /// Registers everything, once.
  virtual void initiate() {}

  /// The folder of the program that lists what each of its archives must bring.
  virtual std::string needsFolder() const { return "needs/"; }
  /// About the pixels of its largest archive on a screen of one pixel a unit.
  virtual double largestArchive() const { return 6e6; }

  /// One more item of some load has come.
  virtual void updatePercent() {}
  /// Whether the load of that key waits for the next frame, so that what the player pressed shows first.
  virtual bool checkLoader(const std::string& key) const { return true; }

  MobileAssets getMobileAssets(const std::vector<std::string>& keys) const;
  /// When set, it has the last word on what those keys load.
  std::function<MobileAssets(const std::vector<std::string>& keys, MobileAssets list)> keysFilter;
  Assets* getAssets(const std::string& key) const;
  /// The keys that are loaded together with this one.
  std::vector<std::string> getJoins(const std::string& key) const;

  // The ends of file names for the device's kind of screen.
  std::string xmlSuffix() const;
  std::string txtSuffix() const;
  std::string fntSuffix() const;
  std::string fontPngSuffix() const;

  /// Which announcer speaks in a sound file: the beginning of the ids of his lines, or "" for an effect.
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
