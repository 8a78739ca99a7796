/*
 * Runs a room's loads one after another, effects, voices and then pictures, each started by the
 * callback of the one before, and hands `done` on to the last.
 */
#include "varlo/navigation/room_content.h"

#include "domain/texts/locale_manager.h"
#include "mob/loaders/chunk_loader.h"
#include "mob/loaders/loader_manager.h"
#include "platform/data/unicode.h"

namespace varlo {

void RoomContent::load(PrimaryScreen& screen, Callback<bool> done) {
  LoaderManager::ME->loadFxIntern(screen, {this, [this, &screen, done] { loadVoices(screen, done); }});
}

void RoomContent::loadVoices(PrimaryScreen& screen, Callback<bool> done) {
  Callback<> loadPictures{this, [&screen, done] {
                            screen.asyncSoundsComplete = true;
                            LoaderManager::ME->loadPrimaryAssets(screen, done);
                          }};
  if (screen.voices.empty()) return loadPictures();
  std::string room = lowerCase(screen.id);
  std::string locale(LocaleManager::ME->resolveVoiceLocale(&screen).code);
  // For the id `Abc` and the locale code `en`, this passes `abc/en` and `sounds/abc/`. Pictures
  // start only from its callback.
  ChunkLoader::ME->load(room + "/" + locale, "commons", "sounds/" + room + "/", loadPictures,
                        {this, [this](ChunkLoader& download) { PROGRESS.dispatch(download.progress()); }});
}

}  // namespace varlo
