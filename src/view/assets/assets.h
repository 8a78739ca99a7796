#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/log/asset_dumper.h"
#include "platform/data/bytes.h"
#include "view/assets/registry.h"

namespace view {

class EmbedClass;

/// Names of bitmap fonts.
using FontNames = std::vector<std::string>;

/// A pack: the pictures, data and fonts that one part of the game loads and frees together. A screen finds a
/// picture by its name, whichever pack contains it.
///
/// The content loaders (`mob/loaders/`) load the pack before a screen that needs it opens, and release it when that
/// closes. The pack frees its pictures when the last screen has released it. `loadAtlases` loads something only
/// inside a page of the social network.
class Assets : public engine::AbstractAssets {
 public:
  explicit Assets(std::string id);
  ~Assets() override;

  const std::string& getId() const { return id_; }
  const std::string& assetsId() const override { return id_; }
  Registry& getRegistry() { return registry_; }

  // The next two functions find pictures by their names: first in the pack itself, then in all other packs.
  Ref<Texture> texture(std::string_view name);
  /// All textures whose names begin with the prefix, sorted by name.
  std::vector<Ref<Texture>> textures(std::string_view prefix);
  /// The next three functions find a bitmap or data by its name, and throw when the name is unknown.
  Ref<Bitmap> getBitmap(const std::string& name);
  const Bytes& getBytes(const std::string& name);
  Ref<Bitmap> getDynamicBitmap(const std::string& name);
  /// Shows that bitmap.
  Ref<Texture> getDynamicTexture(const std::string& name);

  // The users of a pack are the open screens that need it.

  /// Tells the pack that one more screen needs it. Returns true for the first screen: then the caller must
  /// load the pack.
  bool checkLoad();
  /// Call this when the pack's files could not be loaded. Otherwise the next screen would not load them
  /// again, and its pictures would be missing.
  void loadFailed();
  /// Tells the pack that a screen no longer needs it. The pack frees its pictures when no screen needs them,
  /// or at once with `forceDispose`.
  virtual void dispose(bool forceDispose = false);
  int loadCount() const { return loadCount_; }
  bool loaded() const { return syncLoaded_; }

  // The next functions fill the pack with downloaded files.

  /// Adds an atlas to the pack. Returns false when its files are damaged. When the graphics context was lost,
  /// `onRestoreCallback` must load the picture again with `restoreAtf`.
  bool loadTextureFromByteArrays(const std::string& name, Bytes xmlData, Bytes data,
                                 Callback<Texture&> onRestoreCallback = {});
  /// The same for a picture that may have been unpacked already.
  bool loadTextureFromByteArrays(const std::string& name, Bytes xmlData, Ref<PictureFile> data,
                                 Callback<Texture&> onRestoreCallback = {});
  void loadBitmapFromByteArray(const std::string& name, Ref<Bitmap> bitmap);
  void loadBytes(const std::string& name, Bytes bytes);
  /// Adds a bitmap font to the pack. Null when its texture cannot be made. Throws when the pack has that font
  /// already.
  Ref<Texture> loadFontTextureFromBitmap(const std::string& name, const Bytes& xmlData,
                                         const Ref<Bitmap>& data);
  bool isBitmapFontLoaded(const std::string& name) const { return bitmapTextures_.contains(name); }
  void restoreAtf(const std::string& name, const Bytes& data);
  void restoreBitmap(const std::string& name, const Bitmap& bitmap);
  /// Adds a bitmap that was drawn by the program. Throws when the name exists already.
  void mapDynamicBitmap(const std::string& name, Ref<Bitmap> data);
  void disposeDynamicBitmap();

  // The next functions load the pack from files that are installed with the program. Phones download their
  // packs instead, so there these functions load nothing.
  const EmbedClass* getTextureClass() const { return textureClass_; }
  void setTextureClass(const EmbedClass* textureClass, bool load = true);
  void setTextureClassIgnoreFonts(const EmbedClass* textureClass, FontNames ignoreTextureNames);
  void setAsyncTextureClass(const EmbedClass* asyncTextureClass, bool load = true);
  void loadAtlases(const Callback<>& callback = {});
  using Validator = std::function<bool(const std::string& member)>;
  /// Loads only the files that the validator accepts. Set `finalLoad` only in the last of several calls,
  /// because it marks the whole pack as loaded.
  void loadWithValidator(bool finalLoad, const Validator& validator);

  /// Makes the fonts known to all texts until the program ends.
  void loadBitmapFonts(const FontNames& fonts);
  /// Removes a closed room's fonts from the report on unused fonts. The fonts themselves stay loaded.
  void unloadBitmapFonts(const FontNames& fonts);

  // `AssetDumper` reports to the server which pictures are never used. It gets its data from the next three
  // functions.
  bool isCached() const override { return !textureAtlasCache_.empty(); }
  std::string getUnusedTextureList(bool numbered = false) const override;
  std::string dumpLiveCaches() const override;

  /// True while the app closes all screens and builds them again, for example after an error.
  static inline bool BUG_RELOAD = false;

 protected:
  friend class AssetsAggregator;
  // An `Assets` object is one pack. These functions search for pictures only in this pack.
  Ref<Texture> texture2(std::string_view name);
  const std::vector<Ref<Texture>>& textures2(std::string_view prefix);

  /// Whether a newly loaded atlas replaces an older one of the same name. If not, the new one is ignored.
  virtual bool disposable() const { return true; }
  /// Subclasses draw the bitmap of that name here. This is called when the bitmap is needed for the first
  /// time. Null for an unknown name.
  virtual Ref<Bitmap> drawDynamicBitmap(const std::string& name) const { return nullptr; }
  /// Keeps a bitmap that was drawn before it is needed.
  void keepDynamicBitmap(const std::string& name, Ref<Bitmap> drawn);
  /// Returns a fallback table of files. It is searched when a file is not in the pack's own tables. May be
  /// null.
  virtual const EmbedClass* commmonAssetsTextureClass() const { return nullptr; }
  virtual Bytes create(const std::string& member);
  virtual Ref<Texture> getTexture(const std::string& member);

  // The pictures that have been used, for the report on unused ones. Empty while that report is off.
  std::set<std::string, std::less<>> uses_;
  std::set<std::string> loads_;

 private:
  enum class Set { SYNC, ASYNC };
  struct Atlas;
  bool push(const Ref<Atlas>& atlas);
  void load(Set set, bool finalLoad = true, const Validator& validator = {});
  void build(const std::string& atlas);
  /// Adds an atlas, and replaces an older one of that name.
  void enter(const std::string& name, const std::string& textureName, Ref<Texture> texture,
             std::string_view description);
  void removeAtlas(const std::string& name);
  void reset();
  void used(std::string_view name);
  [[noreturn]] void notFound(const std::string& name, const std::string& tables = "") const;

  const std::string id_;
  Registry registry_{*this};
  std::map<std::string, Ref<TextureAtlas>> textureAtlasCache_;
  std::map<std::string, Ref<Texture>> textureCache_;
  std::map<std::string, Ref<Bitmap>> bitmapCache_;
  std::map<std::string, Ref<Bitmap>> dynamicBitmapCache_;
  std::map<std::string, Bytes> bytesCache_;
  std::set<std::string> byteLoads_;  ///< for the report
  std::map<std::string, Ref<Texture>> bitmapTextures_;
  std::map<std::string, std::string> bitmapXMLs_;

  int loadCount_ = 0;
  bool syncLoaded_ = false;
  bool asyncLoaded_ = false;
  const EmbedClass* textureClass_ = nullptr;
  const EmbedClass* asyncTextureClass_ = nullptr;
  FontNames ignoreTextureNames_;
};

}  // namespace view
