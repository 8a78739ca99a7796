#pragma once

#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/assets/embed_class.h"

namespace varlo {

/// Lists of the pictures, particle effects and sounds that ship with the program. The start-up sets the lists
/// and then dispatches the event for that kind of file.
class CommonImportEvents : public Object {
 public:
  static inline One<CommonImportEvents> ME;

  const EmbedClass* syncSprites = nullptr;
  const EmbedClass* asyncSprites = nullptr;
  const EmbedClass* particles = nullptr;
  const EmbedClass* syncSounds = nullptr;
  // The files of packs that only single screens load.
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

/// Fills the common pack, its particles and the sound player from the tables in `CommonImportEvents`, whether
/// they are set before or after this object is made.
class CommonAssetsManager : public Object {
 public:
  static inline One<CommonAssetsManager> ME;
  /// The atlases that `loadSyncSpritesPhase(1)` loads.
  static constexpr std::string_view HALF_ATLASES_FROM_COMMON_ASSETS[] = {"SheetA", "SheetB", "SheetC",
                                                                         "HudMain0"};
  CommonAssetsManager();

  /// This function is empty. It is called only so that this object is made, which fills the packs and the
  /// sound player as soon as the start-up has listed the files.
  void wakeup() {}
  void loadAsyncSprites();
  void loadSyncSprites();
  /// Loads one of the three parts of the common pack, numbered from 1. So the start can pause between them,
  /// and the screen does not freeze.
  void loadSyncSpritesPhase(int phase);
  void loadSyncSounds();
  void unload();
};

}  // namespace varlo
