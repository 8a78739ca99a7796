#pragma once

#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/assets/embed_class.h"

namespace varlo {

/// Where the start-up leaves the tables of what ships with the program; then it dispatches the event, and
/// whoever binds them hears of it.
class CommonImportEvents : public Object {
 public:
  static inline One<CommonImportEvents> ME;

  const EmbedClass* syncSprites = nullptr;
  const EmbedClass* asyncSprites = nullptr;
  const EmbedClass* particles = nullptr;
  const EmbedClass* syncSounds = nullptr;
  // Those of the packs that some screens load for themselves.
  const EmbedClass* vipstore = nullptr;
  const EmbedClass* dailybonus = nullptr;
  const EmbedClass* particle3d = nullptr;
  const EmbedClass* feature_live = nullptr;
  const EmbedClass* feature_store = nullptr;
  const EmbedClass* ondemand = nullptr;

  Event<> SYNC_SPRITES{"SYNC_SPRITES"};
  Event<> ASYNC_SPRITES{"ASYNC_SPRITES"};
  Event<> SYNC_SOUNDS{"SYNC_SOUNDS"};
};

/// Gives the common pack, its particles and the sound player what the start-up has left for them, whether that
/// was before this object existed or comes later.
class CommonAssetsManager : public Object {
 public:
  static inline One<CommonAssetsManager> ME;
  /// The atlases of the first phase.
  static constexpr std::string_view HALF_ATLASES_FROM_COMMON_ASSETS[] = {"SheetA", "SheetB", "SheetC",
                                                                         "HudMain0"};
  CommonAssetsManager();

  /// Makes sure that it exists.
  void wakeup() {}
  void loadAsyncSprites();
  void loadSyncSprites();
  /// One part of it, 1 to 3, for a start that takes a breath between them.
  void loadSyncSpritesPhase(int phase);
  void loadSyncSounds();
  void unload();
};

}  // namespace varlo
