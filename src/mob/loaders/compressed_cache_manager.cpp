#include "mob/loaders/compressed_cache_manager.h"

#include "domain/context/context.h"
#include "domain/money/stats.h"
#include "mob/context.h"
#include "mob/device/core_mobile_services.h"
#include "mob/loaders/chunk_loader.h"
#include "mob/loaders/content_record.h"
#include "mob/loaders/loader_splash.h"
#include "mob/profile.h"
#include "platform/data/unicode.h"
#include "qorbin/log/tried.h"

namespace mob {

File FileCache::retrieveLocal(const std::string& key, bool prefix) {
  bool direct = key.find("sounds/") != key.npos || key.find("videos/") != key.npos;
  std::string folder = direct ? "" : ofStore(MobContext::ME->store, "caches/", "Library/Caches/", "caches/");
  return File::storage(folder + (prefix ? MobContext::ME->contentsPath() : "") + key);
}

CompressedCacheManager::CompressedCacheManager() {
  auto base = [this] { return fileId_ == BASE; };
  unpacker_.opened = {this, [base] {
                        if (base()) HudSyncAssetLoadListener::ME->started();
                      }};
  unpacker_.written = {this, [this, base](int count) {
                         if (base())
                           HudSyncAssetLoadListener::ME->setPercent(std::min(count / 2. / baseElements, 0.5));
                       }};
  unpacker_.done = {this, &CompressedCacheManager::ended};
}

bool CompressedCacheManager::isValid(const std::string& fileId) const {
  // a phone that is short of space may have emptied its caches
  return ContentRecord::ME->isValid(fileId) && FileCache::retrieveLocal(fileId, true).isFolder();
}

bool CompressedCacheManager::isValid(const std::string& fileId, Callback<> arrived) {
  bool valid = isValid(fileId);
  if (valid) {
    arrived();
  } else if (arrived) {
    std::erase_if(awaited_, [](const auto& other) { return !other.second; });
    awaited_.emplace_back(fileId, std::move(arrived));
  }
  return valid;
}

void CompressedCacheManager::load(const std::string& fileId, Callback<bool> completed) {
  unpacker_.stop();
  auto overtaken = std::exchange(completed_, {});
  fetch(fileId, std::move(completed));
  // Call the cancelled load's callback after `fetch`. It may start another load, and `fetch` would overwrite
  // that load's callback.
  overtaken(false);
}

void CompressedCacheManager::fetch(const std::string& fileId, Callback<bool> completed) {
  fileId_ = fileId;
  downloadFailed_ = false;
  if (isValid(fileId)) return completed(true);
  completed_ = std::move(completed);
  // The old files are deleted now. Mark the pack as missing first: if the program ends in between, the next
  // start downloads it again.
  ContentRecord::ME->invalidate(fileId);
  for (const auto& old : FileCache::retrieveLocal("").list()) {
    // What was made for another screen stays, because the next start may need it: the player has two displays.
    if (ContentRecord::ME->isValid(fileId, old.name())) continue;
    // if the old files cannot be deleted, the new ones overwrite them
    tried([&] { old.resolve(fileId).remove(); });
  }
  std::string url = MobContext::ME->baseZipPath + fileId + ".zip";
  Utils::log("Loading Assets " + url);
  ++MorveskStats::ME->zipFilesDownloaded;
  unpacker_.start(url, FileCache::retrieveLocal(MobContext::ME->contentsId()), fileId);
  if (fileId == BASE) HudSyncAssetLoadListener::ME->notifyElementDownloading();
}

void CompressedCacheManager::ended(Unpacker::End how) {
  bool complete = how == Unpacker::End::COMPLETE;
  downloadFailed_ = !complete;
  if (complete) ContentRecord::ME->validate(fileId_);
  if (how == Unpacker::End::NO_SPACE) CoreMobileServices::ME->tellNoSpace();
  // clear `completed_` before the call, because the callback may load the next pack and set it again
  auto completed = std::exchange(completed_, {});
  if (complete) tellArrived(std::string(fileId_));
  completed(complete);
}

void CompressedCacheManager::tellArrived(const std::string& fileId) {
  for (const auto& [pack, arrived] : std::vector(awaited_)) {
    if (pack == fileId) guarded(arrived);
  }
}

void CompressedCacheManager::invalidate(const std::string& fileOfPack) {
  ContentRecord::ME->invalidate(fileOfPack.substr(0, fileOfPack.find('/')));
}

void CompressedCacheManager::getAsset(const std::string& key, Callback<FileContent&> answer) {
  FileCache::retrieveLocal(key, true).read(std::move(answer));
}

// --- a room's content

void CompressedCacheManager::loadGameAssets(PrimaryScreen& screen, Callback<bool> completed) {
  std::string room = lowerCase(screen.id);
  ChunkLoader::ME->load(room + "/_snds", "commons", "sounds/" + room + "/",
                        {this, [this, room, completed] { load(room, completed); }});
}

void CompressedCacheManager::loadStartupGames(std::vector<PrimaryScreen*> gamesList,
                                              Callback<bool> completed) {
  if (gamesList.empty()) return completed(true);
  PrimaryScreen* first = gamesList.front();
  gamesList.erase(gamesList.begin());
  loadGameAssets(*first, {this, [this, gamesList, completed](bool success) {
                            if (success) {
                              loadStartupGames(gamesList, completed);
                            } else {
                              completed(false);
                            }
                          }});
}

// --- the first step

void CompressedRemoteLoader::load() {
  auto& packs = *CompressedCacheManager::ME;
  const auto& content = *SubVersion::ME;
  if (content.hasOtherVersion()) ContentRecord::ME->renew(content.remoteVersion());
  if (packs.isValid(CompressedCacheManager::BASE)) HudSyncAssetLoadListener::ME->started();
  packs.load(CompressedCacheManager::BASE, {&*HudSyncAssetLoadListener::ME, [](bool success) {
                                              if (success) {
                                                HudSyncAssetLoadListener::ME->completed();
                                              } else {
                                                HudSyncAssetLoadListener::ME->problem();
                                              }
                                            }});
}

}  // namespace mob
