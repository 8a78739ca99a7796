/*
 * Keeps one pack of pictures, bytes and fonts, and hands them out by name. Downloads are pushed in
 * by the functions that take data, while embedded files are built by load() through build(),
 * getTexture() and create(). Both ways put their atlases in through enter(), which keeps the
 * registry and the caches in step. loadCount_ counts the pack's users, and when the last one
 * leaves, reset() empties the caches. While reporting is on, lookups note names in uses_, and the
 * report lists what was loaded but not asked for.
 */
#include "view/assets/assets.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "platform/core/missing.h"
#include "platform/scene/leaves.h"
#include "platform/text/fonts.h"
#include "platform/texture/picture_file.h"
#include "qorbin/log/tried.h"
#include "qorbin/statics.h"
#include "view/assets/assets_aggregator.h"
#include "view/assets/embed_class.h"
#include "view/frame/activation_controller.h"

namespace view {

namespace {

constexpr int TOO_LARGE = 3766;

void logFailure(const std::exception& error) {
  // Only an Error has a name and an id; any other exception is logged under the plain name
  // "Error".
  auto* known = dynamic_cast<const Error*>(&error);
  Utils::log((known ? known->name : "Error") + " " + error.what());
  if (known && known->id == TOO_LARGE) Utils::logError(MorveskError("Texture size"));
}

bool mobile() { return MorveskContext::ME->mobile(); }

bool reported() { return engine::AssetDumper::ME->REMOTE_DUMP_USES; }

}  // namespace

Assets::Assets(std::string id) : id_(std::move(id)) {
  // The aggregator can search this pack from now on, so the destructor has to take the pack out
  // again.
  AssetsAggregator::ME->push(*this);
  auto& dumper = *engine::AssetDumper::ME;
  if (dumper.REMOTE_DUMP_USES) dumper.registerAssets(*this);
  if (dumper.PRINT_LIVE_CACHES) dumper.registerLiveCaches(*this);
}

Assets::~Assets() {
  // peek() can give null, and then there is no list to leave.
  if (auto* aggregator = AssetsAggregator::ME.peek()) aggregator->remove(*this);
}

void Assets::used(std::string_view name) {
  if (reported()) uses_.emplace(name);
}

void Assets::notFound(const std::string& name, const std::string& tables) const {
  Missing::note(Missing::PICTURE, name);
  Utils::log("ASSETS Cannot instantiate " + name + " from " + std::string(classOf(*this)) + tables);
  // This function does not return, so callers need no path for a missing picture after it.
  throw MorveskError("asset not found");
}

// --- finding

Ref<Texture> Assets::texture2(std::string_view name) {
  // Looks in this pack alone and may give null, while texture() goes on to the aggregator.
  auto texture = registry_.texture(name);
  if (texture) used(name);
  return texture;
}

const std::vector<Ref<Texture>>& Assets::textures2(std::string_view prefix) {
  const auto& frames = registry_.textures(prefix);
  if (reported()) {
    // Notes each frame's full name and not the prefix, because the report compares full names.
    for (const auto& frame : frames) uses_.insert(frame->name());
  }
  return frames;
}

Ref<Texture> Assets::texture(std::string_view name) {
  if (auto texture = texture2(name)) return texture;
  Utils::log("FALLINGTHRU " + std::string(name));
  return AssetsAggregator::ME->texture(name);
}

std::vector<Ref<Texture>> Assets::textures(std::string_view prefix) {
  if (const auto& frames = textures2(prefix); !frames.empty()) return frames;
  Utils::log("FALLINGTHRU " + std::string(prefix));
  return AssetsAggregator::ME->textures(prefix);
}

Ref<Bitmap> Assets::getBitmap(const std::string& name) {
  // loadBitmapFromByteArray() fills the same cache, so a bitmap that was pushed in is found before
  // an embedded one is decoded.
  if (auto known = bitmapCache_.find(name); known != bitmapCache_.end()) return known->second;
  auto bitmap = Bitmap::decode(create(name + "Bitmap"));
  return bitmapCache_[name] = bitmap;
}

const Bytes& Assets::getBytes(const std::string& name) {
  // Noted before the cache is searched, so that bytes which loadBytes() put there count as used
  // too.
  used(name);
  if (auto known = bytesCache_.find(name); known != bytesCache_.end()) return known->second;
  auto bytes = create(name + "Bytes");
  if (reported()) byteLoads_.insert(name);
  // The caller gets a reference into the cache. It must not be kept beyond a reset() that clears
  // the bytes.
  return bytesCache_[name] = std::move(bytes);
}

Ref<Bitmap> Assets::getDynamicBitmap(const std::string& name) {
  if (auto known = dynamicBitmapCache_.find(name); known != dynamicBitmapCache_.end()) return known->second;
  auto drawn = drawDynamicBitmap(name);
  // notFound() throws, so a failed drawing is not stored and the next call tries again.
  if (!drawn) notFound(name);
  return dynamicBitmapCache_[name] = drawn;
}

Ref<Texture> Assets::getDynamicTexture(const std::string& name) {
  // The pack's id is part of the key, so two packs can each have a dynamic texture of the same
  // name.
  return Texture::shared(id_ + "/" + name, [&] { return Texture::fromBitmap(name, getDynamicBitmap(name)); });
}

void Assets::mapDynamicBitmap(const std::string& name, Ref<Bitmap> data) {
  // A name can be mapped once; a second bitmap for it is an error. keepDynamicBitmap() instead
  // keeps the first one silently.
  if (!dynamicBitmapCache_.emplace(name, std::move(data)).second) throw MorveskError();
}

void Assets::keepDynamicBitmap(const std::string& name, Ref<Bitmap> drawn) {
  if (drawn) dynamicBitmapCache_.emplace(name, std::move(drawn));
}

void Assets::disposeDynamicBitmap() { dynamicBitmapCache_.clear(); }

// --- users

bool Assets::checkLoad() {
  // Every call adds a user, but only the first gets true and has to load. Three calls in a row
  // give true, false, false.
  bool first = ++loadCount_ == 1;
  if (!first && !syncLoaded_) MorveskError::dump("syncLoaded=false");
  return first;
}

void Assets::loadFailed() {
  // Takes back the user that checkLoad() counted. The check keeps the count from going below 0
  // when nobody is counted.
  if (loadCount_ > 0 && --loadCount_ == 0) reset();
}

void Assets::dispose(bool forceDispose) {
  if (loadCount_ == 0) {
    if (syncLoaded_) MorveskError::dump("syncLoaded=true");
    return;
  }
  // With three users, a plain call leaves 2 and keeps the pictures. A forced one goes straight to
  // 0, and the pack is reset although others still count on it.
  loadCount_ = forceDispose ? 0 : loadCount_ - 1;
  if (loadCount_ == 0) return reset();
  if (!syncLoaded_) MorveskError::dump("syncLoaded=false");
}

/// Frees the pack's pictures. Those that are still on screen stay alive, because the screen holds them too.
void Assets::reset() {
  registry_.reset();
  textureAtlasCache_.clear();
  textureCache_.clear();
  bitmapCache_.clear();
  dynamicBitmapCache_.clear();
  // On mobile the bytes outlive the reset, and loadBytes() then keeps the old ones when the same
  // name arrives again.
  if (!mobile()) bytesCache_.clear();
  syncLoaded_ = asyncLoaded_ = false;
}

// --- atlases

/// Adds an atlas to the pack. When this throws, nothing has been changed.
void Assets::enter(const std::string& name, const std::string& textureName, Ref<Texture> texture,
                   std::string_view description) {
  // Built before anything is replaced: a description that cannot be read throws here, while the
  // old atlas is still in the cache.
  auto atlas = make<TextureAtlas>(name, &registry_, texture, description);
  // For a new name the map creates an empty entry, so `old` is null and there is nothing to
  // unregister.
  if (auto old = std::exchange(textureAtlasCache_[name], std::move(atlas))) registry_.unregister(*old);
  textureCache_[textureName] = std::move(texture);
}

void Assets::removeAtlas(const std::string& name) {
  auto found = textureAtlasCache_.find(name);
  // The atlas must be in the cache, as the name is not checked here. loadFontTextureFromBitmap()
  // makes sure of that before it calls.
  registry_.unregister(*found->second);
  textureAtlasCache_.erase(found);
  textureCache_.erase(name);
}

// Bundles what push() needs in one shared object, so that a postponed push can hold on to it and
// run again later.
struct Assets::Atlas : Object {
  std::string name;
  Bytes xmlData;
  Ref<PictureFile> data;
  Callback<Texture&> onRestore;
};

bool Assets::loadTextureFromByteArrays(const std::string& name, Bytes xmlData, Bytes data,
                                       Callback<Texture&> onRestoreCallback) {
  return loadTextureFromByteArrays(name, std::move(xmlData), make<PictureFile>(std::move(data)),
                                   std::move(onRestoreCallback));
}

bool Assets::loadTextureFromByteArrays(const std::string& name, Bytes xmlData, Ref<PictureFile> data,
                                       Callback<Texture&> onRestoreCallback) {
  auto atlas = make<Atlas>();
  atlas->name = name;
  atlas->xmlData = std::move(xmlData);
  atlas->data = std::move(data);
  atlas->onRestore = std::move(onRestoreCallback);
  return push(atlas);
}

bool Assets::push(const Ref<Atlas>& atlas) {
  Callback<> again{this, [this, atlas] { push(atlas); }};
  // If the controller takes the offer, true means that the atlas is accepted, not that it can be
  // used already. It is entered when `again` runs.
  if (ActivationController::ME->offerGpuContext2(again)) return true;
  auto* services = MorveskContext::ME->platformServices();
  bool sleepStopsTheGpu = services && &services->platform() == &qorbin::Platform::IOS;
  if (sleepStopsTheGpu && !BUG_RELOAD && ActivationController::ME->offerGpuView2(again)) return true;

  // An atlas that is already there is replaced only if the pack is disposable. Otherwise the new
  // data is dropped, and the caller still gets true.
  if (textureAtlasCache_.contains(atlas->name) && !disposable()) return true;
  syncLoaded_ = true;
  // Empty data adds no atlas; it just marks the asynchronous part as loaded.
  if (atlas->data->empty()) {
    asyncLoaded_ = true;
    return true;
  }
  try {
    // The data is moved out of the atlas here, so the offers above, which can lead to another
    // push() of the same atlas, have to come first.
    auto texture = Texture::fromFile(atlas->name, std::move(atlas->data), Statics::SCALE);
    if (atlas->onRestore) texture->onRestore(atlas->onRestore);
    enter(atlas->name, atlas->name, texture, textOf(atlas->xmlData));
    return true;
  } catch (const std::exception& error) {
    logFailure(error);
    Utils::logError(error, false);
    // A picture that cannot be loaded is logged and told by false, so the caller does not have to
    // catch anything for it.
    return false;
  }
}

void Assets::restoreAtf(const std::string& name, const Bytes& data) {
  // A texture that has left the cache in the meantime is passed over.
  if (auto texture = textureCache_.find(name); texture != textureCache_.end()) texture->second->upload(data);
}

void Assets::restoreBitmap(const std::string& name, const Bitmap& bitmap) {
  if (auto texture = textureCache_.find(name); texture != textureCache_.end())
    texture->second->upload(bitmap);
}

// --- other downloads

void Assets::loadBitmapFromByteArray(const std::string& name, Ref<Bitmap> bitmap) {
  auto [held, isNew] = bitmapCache_.emplace(name, bitmap);
  // Pushing the same bitmap twice is fine. A different one under a known name is logged, and the
  // first one stays.
  if (!isNew && held->second != bitmap) Utils::logError(MorveskError("duplicate bitmap " + name), false);
}

void Assets::loadBytes(const std::string& name, Bytes bytes) {
  // The first bytes for a name win. A repeated download changes neither the cache nor the report.
  if (bytesCache_.emplace(name, std::move(bytes)).second && reported()) byteLoads_.insert(name);
}

Ref<Texture> Assets::loadFontTextureFromBitmap(const std::string& name, const Bytes& xmlData,
                                               const Ref<Bitmap>& data) {
  if (isBitmapFontLoaded(name)) throw MorveskError("bitmap font loaded:" + name);
  if (textureAtlasCache_.contains(name)) {
    Utils::log(name);
    Utils::logError(MorveskError("disposing texture atlas cache"), false);
    removeAtlas(name);
  }
  if (reported()) loads_.insert(name);
  Ref<Texture> texture;
  tried([&] {
    // Comes before the two maps are filled, so that a texture that fails leaves no description or
    // picture behind for this font.
    texture = Texture::fromBitmap(name, data, {.scale = Statics::SCALE});
    bitmapXMLs_[name] = textOf(xmlData);
    bitmapTextures_[name] = texture;
  });
  return texture;
}

void Assets::loadBitmapFonts(const FontNames& fonts) {
  auto& registry = *FontRegistry::ME;
  for (const auto& name : fonts) {
    if (registry.getBitmapFont(name)) continue;
    used(name);
    try {
      // A font that was pushed in uses its stored description and texture. Otherwise both come
      // from embedded members: a font named "Bold" needs "BoldTexture" and "BoldXML".
      bool pushed = isBitmapFontLoaded(name);
      auto texture = pushed ? bitmapTextures_[name] : getTexture(name + "Texture");
      auto font = make<BitmapFont>(texture, pushed ? bitmapXMLs_[name] : textOf(create(name + "XML")));
      font->smoothing(Image::defaultSmoothing);
      registry.registerBitmapFont(name, font);
    } catch (const std::exception& error) {
      // A font that fails is logged, and the loop goes on with the others.
      Utils::logErrorUnique(error, false);
    }
  }
}

void Assets::unloadBitmapFonts(const FontNames& fonts) {
  for (const auto& name : fonts) {
    // Only the notes for the report are erased. The font registry and the stored descriptions and
    // textures keep the fonts.
    uses_.erase(name);
    loads_.erase(name);
  }
}

// --- files that ship with the program

void Assets::setTextureClass(const EmbedClass* textureClass, bool load) {
  textureClass_ = textureClass;
  if (load) this->load(Set::SYNC);
}

void Assets::setTextureClassIgnoreFonts(const EmbedClass* textureClass, FontNames ignoreTextureNames) {
  // The names must be in place before the table is set, because setting it can start the load that
  // reads them.
  ignoreTextureNames_ = std::move(ignoreTextureNames);
  setTextureClass(textureClass);
}

void Assets::setAsyncTextureClass(const EmbedClass* asyncTextureClass, bool load) {
  asyncTextureClass_ = asyncTextureClass;
  if (load) this->load(Set::ASYNC);
}

void Assets::loadAtlases(const Callback<>& callback) {
  load(Set::SYNC);
  if (asyncTextureClass_) load(Set::ASYNC);
  callback();
}

void Assets::loadWithValidator(bool finalLoad, const Validator& validator) {
  load(Set::SYNC, finalLoad, validator);
}

void Assets::load(Set set, bool finalLoad, const Validator& validator) {
  // On mobile this path loads nothing and counts no user.
  if (mobile()) return;
  bool& loaded = set == Set::SYNC ? syncLoaded_ : asyncLoaded_;
  // A final load of the synchronous set counts a user, and every user after the first stops here.
  // Partial and asynchronous loads leave the count alone.
  if (set == Set::SYNC && finalLoad && !checkLoad()) return;
  // A validator asks for certain members, so it is obeyed even if the set is marked as loaded;
  // build() skips the atlases that exist.
  if (!validator && loaded) return;
  // A load that is not final leaves the mark unset, so that a later one can still bring in the
  // rest.
  if (finalLoad) loaded = true;
  // Without a synchronous table, the asynchronous one serves both sets.
  auto* table = set == Set::SYNC && textureClass_ ? textureClass_ : asyncTextureClass_;
  if (!table) throw MorveskError("textureClass is null");
  try {
    table->eachTexture([&](const std::string& member, const std::string& atlas) {
      // The validator is given the member's name, but the list of ignored names is compared with
      // the atlas's name.
      bool wanted = !validator || validator(member);
      if (wanted && std::ranges::find(ignoreTextureNames_, atlas) == ignoreTextureNames_.end()) build(atlas);
    });
  } catch (const std::exception& error) {
    Utils::logError(error);
    throw;
  }
}

void Assets::build(const std::string& atlas) {
  if (textureAtlasCache_.contains(atlas)) return;
  // For the atlas "ui", the members are "uiTexture" and "uiXML". The texture is cached under the
  // member's name, which is also the key that getTexture() uses.
  auto member = atlas + "Texture";
  auto texture = getTexture(member);
  enter(atlas, member, texture, textOf(create(atlas + "XML")));
  Utils::log("%% REGISTERED " + atlas);
}

Bytes Assets::create(const std::string& member) {
  // The pack's own tables come first, so their member wins over a common one of the same name.
  for (const auto* table : {textureClass_, asyncTextureClass_}) {
    if (table && table->has(member)) return table->create(member);
  }
  const auto* common = commmonAssetsTextureClass();
  if (!common || !common->has(member)) {
    auto nameOf = [](const EmbedClass* table) { return table ? table->name() : "null"; };
    // Throws, so the lines below can rely on a common table that has the member.
    notFound(member, " " + nameOf(textureClass_) + "/" + nameOf(asyncTextureClass_) + " " + nameOf(common));
  }
  Utils::log("ASSETS COMMONASSETS " + id_ + "/" + member);
  return common->create(member);
}

Ref<Texture> Assets::getTexture(const std::string& member) {
  if (auto known = textureCache_.find(member); known != textureCache_.end()) return known->second;
  try {
    auto texture = Texture::fromBytes(member, create(member), Statics::SCALE);
    // When the texture is lost, its bytes are created again from the table, so they need not be
    // kept in memory until then.
    texture->onRestore({this, [this, member](Texture& lost) {
                          Utils::log("%% RESTORING ATF:" + member);
                          lost.upload(create(member));
                          Utils::log("%% DONE");
                        }});
    return textureCache_[member] = texture;
  } catch (const std::exception& error) {
    Utils::log("getTexture: name:" + member);
    logFailure(error);
    throw;
  }
}

// --- the report

std::string Assets::getUnusedTextureList(bool numbered) const {
  std::string list;
  int lines = 0;
  auto add = [&](const std::string& line) {
    // A line for the pack "ui" reads "ui:icons.arrow", or "1:: ui:icons.arrow" with numbers.
    list += "\n" + (numbered ? std::to_string(++lines) + ":: " : "") + id_ + ":" + line;
  };
  for (const auto& [name, atlas] : textureAtlasCache_) {
    for (const auto& texture : atlas->getNames()) {
      // uses_ is filled only while reporting is on; without it every texture would appear here as
      // unused.
      if (!uses_.contains(texture)) add(name + "." + texture);
    }
  }
  for (const auto& name : byteLoads_) {
    if (!uses_.contains(name)) add(name + "...");
  }
  return list;
}

std::string Assets::dumpLiveCaches() const {
  if (!isCached()) return "";
  std::string list = "\nid=" + id_ + "\n";
  for (const auto& [name, atlas] : textureAtlasCache_) {
    const auto& texture = *atlas->texture();
    list += name + "=" + numberToText(texture.width()) + "x" + numberToText(texture.height()) + "\n";
  }
  return list;
}

}  // namespace view
