#pragma once

#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/assets/embed_class.h"

namespace varlo {

/// Lists of the pictures, particle effects and sounds that ship with the program. After setting a list,
/// dispatch the event for its kind of file, so that `CommonAssetsManager` uses the list.
class CommonImportEvents : public Object {
 public:
  static inline Singleton<CommonImportEvents> ME;

  const EmbedClass* syncSprites = nullptr;
  const EmbedClass* asyncSprites = nullptr;
  const EmbedClass* particles = nullptr;
  const EmbedClass* syncSounds = nullptr;
  // Each list below contains the files of one pack, such as the pack for the daily bonus.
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

/// Loads the pictures, particles and sounds that many screens share. `CommonImportEvents` lists their files.
class CommonAssetsManager : public Object {
 public:
  static inline Singleton<CommonAssetsManager> ME;
  /// The atlases that are loaded first at the start, before the rest of the common pictures.
  static constexpr std::string_view HALF_ATLASES_FROM_COMMON_ASSETS[] = {"SheetA", "SheetB", "SheetC",
                                                                         "HudMain0"};
  CommonAssetsManager();

  /// Does nothing itself, but `ME->wakeup()` creates this object if it does not exist yet. The constructor
  /// then loads the files.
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
