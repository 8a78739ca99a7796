#pragma once

#include "mob/loaders/mobile_assets.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/assets/assets.h"
#include "view/assets/embed_class.h"
#include "view/particles/particles.h"

namespace varlo::zavi {

/// The room's pictures.
class ZaviAssets : public Assets {
 public:
  static inline Singleton<ZaviAssets> ME;
  ZaviAssets() : Assets("zavi") {}
  /// The picture and font files in the room's pack.
  static MobileAssets files();
};

/// The room's particle effects. Use them through `ZaviParticle`.
class ZaviParticles : public Particles {
 public:
  static inline Singleton<ZaviParticles> ME;
};
extern const EmbedClass ZaviParticlesEmbeds;

/// The room's two fonts.
class FontEmbeds {
 public:
  FontEmbeds() = delete;
  static void init();
};

/// Lists of the files with the room's pictures, sounds and particle effects. First set the lists, then
/// dispatch `SYNC_SPRITES` and `SYNC_SOUNDS` to load the files.
class ImportEventsZavi : public Object {
 public:
  static inline Singleton<ImportEventsZavi> ME;

  const EmbedClass* syncSounds = nullptr;
  const EmbedClass* syncSprites = nullptr;
  const EmbedClass* particles = nullptr;

  Event<> SYNC_SPRITES{"SYNC_SPRITES"};
  Event<> SYNC_SOUNDS{"SYNC_SOUNDS"};
};

/// Loads the room's fonts and effects, and also its pictures and sounds if they ship with the program. Frees
/// all of them when the room closes.
class AssetsManagerZavi : public Object {
 public:
  static inline Singleton<AssetsManagerZavi> ME;
  AssetsManagerZavi();

  /// Registers the room's fonts and particle effects. Call this when the room opens, after its packs have
  /// been loaded.
  void load();
  void loadSounds();
  void unload();

 private:
  void loadSprites();
};

}  // namespace varlo::zavi
