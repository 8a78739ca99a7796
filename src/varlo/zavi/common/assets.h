#pragma once

#include "mob/loaders/mobile_assets.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/assets/assets.h"
#include "view/assets/embed_class.h"
#include "view/particles/particles.h"

namespace varlo::zavi {

/// The pictures of the room.
class ZaviAssets : public Assets {
 public:
  static inline One<ZaviAssets> ME;
  ZaviAssets() : Assets("zavi") {}
  /// What fills the pack, in both programs.
  static MobileAssets files();
};

/// The effects of the room; `ZaviParticle` borrows them.
class ZaviParticles : public Particles {
 public:
  static inline One<ZaviParticles> ME;
};
extern const EmbedClass ZaviParticlesEmbeds;

/// The two faces that the room brings.
class FontEmbeds {
 public:
  FontEmbeds() = delete;
  static void init();
};

/// Where a start-up that ships the room's content leaves its tables; then it dispatches the event. A phone
/// downloads that content, and leaves them unset.
class ImportEventsZavi : public Object {
 public:
  static inline One<ImportEventsZavi> ME;

  const EmbedClass* syncSounds = nullptr;
  const EmbedClass* syncSprites = nullptr;
  const EmbedClass* particles = nullptr;

  Event<> SYNC_SPRITES{"SYNC_SPRITES"};
  Event<> SYNC_SOUNDS{"SYNC_SOUNDS"};
};

/// Gives the room what ships with the program, and takes all its content away when it closes.
class AssetsManagerZavi : public Object {
 public:
  static inline One<AssetsManagerZavi> ME;
  AssetsManagerZavi();

  /// The room opens, and its packs are there: makes its fonts and effects known.
  void load();
  void loadSounds();
  void unload();

 private:
  void loadSprites();
};

}  // namespace varlo::zavi
