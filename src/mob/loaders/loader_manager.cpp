#include "mob/loaders/loader_manager.h"

#include <algorithm>
#include <set>

#include "domain/texts/locale_manager.h"
#include "mob/context.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/content_record.h"
#include "platform/core/loop.h"
#include "platform/core/worker.h"
#include "platform/data/unicode.h"
#include "platform/files/file.h"
#include "platform/scene/layer.h"
#include "platform/text/fonts.h"
#include "platform/texture/picture_file.h"
#include "platform/texture/texture.h"
#include "qorbin/log/utils.h"
#include "view/animation/juggler.h"
#include "view/assets/common_assets.h"
#include "view/sounds/sounds.h"

namespace mob {

namespace {

constexpr std::string_view SOUNDS = "sounds/";

/// The path of a sound from `sounds/` on. What comes before depends on the device and tells nothing about the
/// sound.
std::string ownPath(const File& sound) {
  std::string path = sound.path().generic_string();
  return path.substr(path.rfind(SOUNDS));
}

}  // namespace

// --- pictures, fonts and data

/// Loads the given assets into their packs. All files are read at the same time, and `done` is called after
/// the last one.
class AssetsCallback : public Object {
 public:
  explicit AssetsCallback(MobileAssets assets) : assets_(std::move(assets)) {}

  void load(Callback<bool> done) {
    done_ = std::move(done);
    std::set<Assets*> toFill;
    for (auto& asset : assets_) users_.insert(asset.pack);
    for (auto* pack : users_) {
      if (pack->checkLoad()) toFill.insert(pack);
    }
    std::erase_if(assets_, [&](const auto& asset) { return !toFill.contains(asset.pack); });
    left_ = assets_.size() + 1;
    for (const auto& asset : assets_) start(asset);
    reported();
  }

  /// Whether this load still reads a pack that one of the given files belongs to. A second load of that pack
  /// must wait, because it would take the half-loaded pack for complete.
  bool fills(const MobileAssets& others) const {
    return std::ranges::any_of(others, [&](const auto& other) {
      return std::ranges::find(assets_, other.pack, &MobileAsset::pack) != assets_.end();
    });
  }

 private:
  void start(const MobileAsset& asset) {
    auto& files = *CommonMobAssetsManager::ME;
    std::string name = asset.path + "/" + asset.file;
    auto downloaded = [&](const std::string& ending) {
      return FileCache::retrieveLocal(name + ending, true);
    };
    switch (asset.type) {
      case MobileAsset::ATLAS:
        return loadSheet(asset, downloaded(files.xmlSuffix()),
                         make<PictureFile>(downloaded(files.txtSuffix())));
      case MobileAsset::FONT:
        if (CommonAssets::ME->isBitmapFontLoaded(asset.embedName)) return reported();
        return loadFont(asset, downloaded(files.fntSuffix()), downloaded(files.fontPngSuffix()));
      case MobileAsset::IMAGE:
        return loadImage(asset, File::install("commons/" + name));
      case MobileAsset::BYTES:
        return loadBytes(asset, File::install("commons/" + name));
    }
  }

  void loadSheet(const MobileAsset& asset, const File& description, const Ref<PictureFile>& picture) {
    auto text = make<platform::Bytes>();
    unpack(
        asset,
        [description, text, picture] {
          *text = description.read();
          return picture->unpackAhead();
        },
        [&asset, text, picture] {
          if (!asset.pack->loadTextureFromByteArrays(asset.embedName, std::move(*text), picture,
                                                     restorer(asset))) {
            throw MorveskError(asset.toString() + " is damaged");
          }
        });
  }

  void loadFont(const MobileAsset& asset, const File& description, const File& picture) {
    auto text = make<platform::Bytes>();
    auto bitmap = make<Ref<Bitmap>>();
    unpack(
        asset,
        [description, picture, text, bitmap] {
          *text = description.read();
          *bitmap = Bitmap::decode(picture.read());
          return (*bitmap)->pixels().size();
        },
        [&asset, text, bitmap] {
          // only a check: this throws when the font's description is damaged
          BitmapFont::read(textOf(*text));
          if (!CommonAssets::ME->loadFontTextureFromBitmap(asset.embedName, *text, *bitmap)) {
            throw MorveskError(asset.toString() + " is damaged");
          }
        });
  }

  void loadImage(const MobileAsset& asset, const File& file) {
    auto bitmap = make<Ref<Bitmap>>();
    unpack(
        asset,
        [file, bitmap] {
          *bitmap = Bitmap::decode(file.read());
          return (*bitmap)->pixels().size();
        },
        [&asset, bitmap] { asset.pack->loadBitmapFromByteArray(asset.embedName, *bitmap); });
  }

  void loadBytes(const MobileAsset& asset, const File& file) {
    auto bytes = make<platform::Bytes>();
    unpack(
        asset,
        [file, bytes] {
          *bytes = file.read();
          return bytes->size();
        },
        [&asset, bytes] {
          if (bytes->empty()) throw MorveskError(asset.toString() + " is empty");
          asset.pack->loadBytes(asset.embedName, std::move(*bytes));
        });
  }

  /// Lets the `Worker` read and unpack a file in one go, and then adds it to its pack. Answers between these
  /// steps would each cost a frame.
  void unpack(const MobileAsset& asset, Worker::Work work, std::function<void()> add) {
    Worker::ME->run(std::move(work), {this, [this, &asset, add](const std::string& problem) {
                                        end(asset, [&] {
                                          if (!problem.empty())
                                            throw MorveskError(asset.toString() + ": " + problem);
                                          add();
                                        });
                                      }});
  }

  /// The last step of each file: adds it to its pack, or reports why that is not possible.
  void end(const MobileAsset& asset, const std::function<void()>& add) {
    try {
      add();
    } catch (const std::exception& error) {
      Utils::logError(error, false);
      bool downloaded = asset.type == MobileAsset::ATLAS || asset.type == MobileAsset::FONT;
      if (downloaded) CompressedCacheManager::ME->invalidate(asset.path);
      // a missing data file only makes a screen plainer, so the load does not fail because of it
      if (asset.type != MobileAsset::BYTES) failed_ = true;
    }
    CommonMobAssetsManager::ME->updatePercent();
    reported();
  }

  /// Reads the picture again after the graphics context was lost.
  static Callback<Texture&> restorer(const MobileAsset& asset) {
    auto* owner = &*CompressedCacheManager::ME;
    return {owner, [owner, asset](Texture&) {
              Utils::log("ATF RESTORING " + asset.embedName);
              std::string file = asset.path + "/" + asset.file + CommonMobAssetsManager::ME->txtSuffix();
              owner->getAsset(file, {owner, [asset](FileContent& content) {
                                       if (!content.bytes.empty())
                                         asset.pack->restoreAtf(asset.embedName, content.bytes);
                                     }});
            }};
  }

  void reported() {
    if (--left_ > 0) return;
    if (failed_) {
      for (auto* pack : users_) pack->loadFailed();
    }
    std::exchange(done_, {})(!failed_);
  }

  MobileAssets assets_;
  /// the packs that this load fills; `loadFailed` is called for each of them when the load fails
  std::set<Assets*> users_;
  Callback<bool> done_;
  std::size_t left_ = 0;
  bool failed_ = false;
};

bool LoaderManager::bugReload() const { return Assets::BUG_RELOAD; }
void LoaderManager::bugReload(bool on) { Assets::BUG_RELOAD = on; }

void LoaderManager::loadAssets(const std::vector<std::string>& keys, Callback<bool> callback) {
  auto assets = CommonMobAssetsManager::ME->getMobileAssets(keys);
  if (std::ranges::any_of(loads_, [&](const auto& earlier) { return earlier->fills(assets); })) {
    return waiting_.push_back({this, [this, keys, callback] { loadAssets(keys, callback); }});
  }
  auto load = make<AssetsCallback>(std::move(assets));
  loads_.push_back(load);
  load->load({this, [this, weak = std::weak_ptr(load), callback](bool success) {
                auto ended = weak.lock();
                std::erase(loads_, ended);
                Loop::ME->bury(ended);
                auto waiting = std::exchange(waiting_, {});
                guarded([&] { callback(success); });
                for (const auto& next : waiting) guarded(next);
              }});
}

std::vector<std::string> LoaderManager::withJoins(const std::string& key) {
  auto keys = CommonMobAssetsManager::ME->getJoins(key);
  keys.insert(keys.begin(), key);
  return keys;
}

void LoaderManager::holdAssets(const std::string& key, Callback<bool> callback) {
  loadAssets(withJoins(key), std::move(callback));
}

void LoaderManager::releaseAssets(const std::string& key) {
  constexpr std::size_t KEPT = 2;
  released_.push_back(key);
  auto dropped = std::ranges::find(released_, key);
  if (dropped == released_.end() - 1) {  // it was not released before
    if (released_.size() <= KEPT) return;
    dropped = released_.begin();
  }
  std::set<Assets*> packs;
  for (const auto& asset : CommonMobAssetsManager::ME->getMobileAssets(withJoins(*dropped)))
    packs.insert(asset.pack);
  released_.erase(dropped);
  for (auto* pack : packs) pack->dispose();
}

void LoaderManager::loadAssetsIntern(const std::string& key, Callback<bool> callback) {
  Callback<> load{this, [this, key, callback] { holdAssets(key, callback); }};
  auto* layer = Layer::current();
  bool drawing = layer && layer->isStarted();
  bool withoutFrames = std::exchange(useNativeTimeoutIfGpuViewNotRunning, false) && !drawing;
  if (withoutFrames || !CommonMobAssetsManager::ME->checkLoader(key)) {
    Loop::ME->post(load);
  } else {
    juggler->dispatchNextFrame(load);
  }
}

// --- screens

void LoaderManager::loadPrimaryAssets(PrimaryScreen& screen, Callback<bool> callback) {
  if (!screen.voices.empty()) loadMp3Voices(screen);
  std::string room = lowerCase(screen.id);
  loadSounds(screen.id, {File::install("sounds/" + room)},
             {this, [this, id = screen.id, callback] { loadAssetsIntern(id, callback); }});
}

void LoaderManager::loadSecondaryAssets(SecondaryScreen& screen, Callback<bool> callback) {
  if (screen.key.empty()) throw MorveskError("key not set");
  loadAssetsIntern(screen.key, std::move(callback));
}

MobileAssets LoaderManager::getPendingLoadAssets(const SecondaryScreen& screen) const {
  return CommonMobAssetsManager::ME->getMobileAssets(withJoins(screen.key));
}

// --- sounds

void LoaderManager::loadFxIntern(PrimaryScreen& screen, Callback<> callback) {
  std::string room = lowerCase(screen.id);
  loadSounds(screen.id, {FileCache::retrieveLocal("sounds/" + room + "/_snds")}, std::move(callback));
}

void LoaderManager::loadMp3Voices(PrimaryScreen& screen) {
  screen.loadedVoice = &LocaleManager::ME->resolveVoiceLocale(&screen);
  std::string locale(screen.loadedVoice->code);
  std::vector<File> folders;
  for (const auto& voice : screen.voices) {
    folders.push_back(
        FileCache::retrieveLocal("sounds/" + lowerCase(screen.id) + "/" + locale + "/" + voice));
  }
  loadSounds(screen.id, folders, {});
}

/// The id of an effect is its file name. In the id of an announcer's line, the speaker and the language come
/// before the file name. They are found in the names of the folders.
std::string LoaderManager::soundId(const File& file) {
  std::string own = ownPath(file);
  std::string name = file.path().stem().string();
  std::string language = Sounds::ME->locale();
  if (upperCase(own.substr(0, own.rfind('/'))).find("/" + language) == own.npos) return name;
  return CommonMobAssetsManager::buildSoundFilename(own) + language + name + "_CLASS";
}

/// Lets the next start download the archive again with which a damaged sound came, such as "zavi/_snds".
void LoaderManager::forget(const File& sound) {
  std::string below = ownPath(sound).substr(SOUNDS.size());
  std::string archive = below.substr(0, below.find('/', below.find('/') + 1));
  if (ContentRecord::ME->isValid(archive)) ContentRecord::ME->invalidate(archive);
}

/// Sounds that cannot be read are left out.
void LoaderManager::loadSounds(const std::string& pack, const std::vector<File>& folders, Callback<> done) {
  auto left = make<int>(1);
  auto reported = [left, done] {
    if (--*left == 0) done();
  };
  for (const auto& folder : folders) {
    for (const auto& file : folder.exists() ? folder.list() : std::vector<File>()) {
      if (file.isFolder()) continue;
      ++*left;
      file.read({this, [pack, file, reported](FileContent& content) {
                   try {
                     auto sound = make<Sound>(std::move(content.bytes));
                     SoundEmbeds::ME->registerFromSound(pack, soundId(file), sound);
                   } catch (const std::exception& error) {
                     Utils::log("SOUND ERROR:" + file.name() + " " + error.what());
                     forget(file);
                   }
                   reported();
                 }});
    }
  }
  reported();
}

}  // namespace mob
