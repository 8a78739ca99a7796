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

/// A pack: the pictures, data and fonts that one part of the game loads and lets go as a whole. Any screen
/// finds a picture by its name, whichever pack brought it.
///
/// A screen counts itself as a user while it is open:
///
///   HudAssets::ME->vip.loadAtlases();
///   …
///   HudAssets::ME->vip.dispose();
///
/// On a phone the content loaders fill packs with what they have downloaded (the operations under "Filling"),
/// and count the users. Elsewhere a pack builds its atlases from a table of files that ship with the program.
///
/// When the last user has gone, the pack lets go of everything. What is still on screen stays alive until it
/// is gone from there.
class Assets : public engine::AbstractAssets {
 public:
  explicit Assets(std::string id);
  ~Assets() override;

  const std::string& getId() const { return id_; }
  const std::string& assetsId() const override { return id_; }
  Registry& getRegistry() { return registry_; }

  // Finding. A name that this pack does not have is looked for in all others.
  Ref<Texture> texture(std::string_view name);
  /// All whose names begin so, sorted by name.
  std::vector<Ref<Texture>> textures(std::string_view prefix);
  /// These throw when there is nothing of that name.
  Ref<Bitmap> getBitmap(const std::string& name);
  const Bytes& getBytes(const std::string& name);
  Ref<Bitmap> getDynamicBitmap(const std::string& name);

  // Users.
  /// One more. True for the first, who has to see to the loading.
  bool checkLoad();
  /// What the first user asked for did not come: as if he had never asked.
  void loadFailed();
  /// One less, or none at all any more.
  virtual void dispose(bool forceDispose = false);
  int loadCount() const { return loadCount_; }
  bool loaded() const { return syncLoaded_; }

  // Filling, with what was downloaded.
  /// An atlas of a known name takes the place of the one before. Waits while there is no graphics context; the
  /// callback comes after each loss of the context and has to see to `restoreAtf`. False for a damaged one.
  bool loadTextureFromByteArrays(const std::string& name, Bytes xmlData, Bytes data,
                                 Callback<Texture&> onRestoreCallback = {});
  void loadBitmapFromByteArray(const std::string& name, Ref<Bitmap> bitmap);
  void loadBytes(const std::string& name, Bytes bytes);
  /// Null when it cannot be made; a font that is there already throws.
  Ref<Texture> loadFontTextureFromBitmap(const std::string& name, const Bytes& xmlData,
                                         const Ref<Bitmap>& data);
  bool isBitmapFontLoaded(const std::string& name) const { return bitmapTextures_.contains(name); }
  void restoreAtf(const std::string& name, const Bytes& data);
  void restoreBitmap(const std::string& name, const Bitmap& bitmap);
  /// A drawn bitmap; a known name throws.
  void mapDynamicBitmap(const std::string& name, Ref<Bitmap> data);
  void disposeDynamicBitmap();

  // Filling, from the tables of files that ship with the program. On a phone these load nothing.
  const EmbedClass* getTextureClass() const { return textureClass_; }
  void setTextureClass(const EmbedClass* textureClass, bool load = true);
  void setTextureClassIgnoreFonts(const EmbedClass* textureClass, FontNames ignoreTextureNames);
  void setAsyncTextureClass(const EmbedClass* asyncTextureClass, bool load = true);
  void loadAtlases(const Callback<>& callback = {});
  using Validator = std::function<bool(const std::string& member)>;
  /// Only what the validator accepts; the last of several such loads is final and counts as a user.
  void loadWithValidator(bool finalLoad, const Validator& validator);

  /// Makes fonts known to all texts, for good.
  void loadBitmapFonts(const FontNames& fonts);
  /// They stay known; only the report on their use forgets them.
  void unloadBitmapFonts(const FontNames& fonts);

  // For the report on what nobody looks at.
  bool isCached() const override { return !textureAtlasCache_.empty(); }
  std::string getUnusedTextureList(bool numbered = false) const override;
  std::string dumpLiveCaches() const override;

  /// The room is built anew: atlases may come while the app sleeps.
  static inline bool BUG_RELOAD = false;

 protected:
  friend class AssetsAggregator;
  // This pack's own answers.
  Ref<Texture> texture2(std::string_view name);
  const std::vector<Ref<Texture>>& textures2(std::string_view prefix);

  /// Whether atlases may be replaced.
  virtual bool disposable() const { return true; }
  /// Draws a bitmap when it is first asked for; null for a name that it does not know.
  virtual Ref<Bitmap> drawDynamicBitmap(const std::string& name) const { return nullptr; }
  /// Searched when the pack's own tables lack a member.
  virtual const EmbedClass* commmonAssetsTextureClass() const { return nullptr; }
  virtual Bytes create(const std::string& member);
  virtual Ref<Texture> getTexture(const std::string& member);

  // What the report knows; written only while it is on.
  std::set<std::string, std::less<>> uses_;
  std::set<std::string> loads_;

 private:
  enum class Set { SYNC, ASYNC };
  struct Atlas;
  bool push(const Ref<Atlas>& atlas);
  void load(Set set, bool finalLoad = true, const Validator& validator = {});
  void build(const std::string& atlas);
  /// Takes the place of an atlas of that name.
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
