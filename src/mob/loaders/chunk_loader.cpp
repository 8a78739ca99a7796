#include "mob/loaders/chunk_loader.h"

#include "mob/context.h"
#include "mob/device/core_mobile_services.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/content_record.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace mob {

ChunkLoader::ChunkLoader() {
  // the progress bar shows the download as its first half, and the writing of files as its second
  unpacker_.progress = {this, [this](double loaded, double total) {
                          if (total > 0) advance(loaded / total / 2);
                        }};
  unpacker_.written = {
      this, [this](int count) { advance(double(count) / CompressedCacheManager::TOTAL_ELEMENTS); }};
  unpacker_.done = {this, &ChunkLoader::ended};
}

void ChunkLoader::load(const std::string& fileId, const std::string& store,
                       const std::string& targetDirectory, Callback<> completeHandler,
                       Callback<ChunkLoader&> progressHandler) {
  unpacker_.stop();
  endWait();
  fileId_ = fileId;
  targetDirectory_ = targetDirectory;
  completeHandler_ = std::move(completeHandler);
  progressHandler_ = std::move(progressHandler);
  triesLeft_ = NOTIFY_PROBLEM_MAX_TRIES;
  problem_ = false;
  if (ContentRecord::ME->isValid(fileId) && folder().isFolder()) {
    progress_ = 100;
    return complete();
  }
  progress_ = 0;
  const auto& version = MobContext::ME->version;
  url_ = Utils::props().asString("staticUrl") + "/mobile/" + store +
         (store == "commons" ? "" : "/v" + version) + "/" + fileId + ".zip?v=" + version;
  start();
}

/// The archive's folder. Its name is the last part of the archive's: "en_US" for "zavi/en_US".
File ChunkLoader::folder() const {
  return FileCache::retrieveLocal(targetDirectory_).resolve(fileId_.substr(fileId_.rfind('/') + 1));
}

/// Deletes what an earlier download of this archive has left, and starts a new download.
void ChunkLoader::start() {
  problem_ = false;
  ContentRecord::ME->invalidate(fileId_);
  guarded([&] { folder().remove(); });
  Utils::log("CHUNK LOAD " + url_);
  unpacker_.start(url_, FileCache::retrieveLocal(targetDirectory_), fileId_);
}

void ChunkLoader::ended(Unpacker::End how, const std::string& problem) {
  if (how == Unpacker::End::COMPLETE) {
    ContentRecord::ME->validate(fileId_);
    return complete();
  }
  problem_ = true;
  Utils::log("CHUNK PROBLEM " + problem);
  if (how == Unpacker::End::NO_SPACE) {  // the disk is full, so trying again would not help
    CoreMobileServices::ME->tellNoSpace();
    return complete();
  }
  if (--triesLeft_ > 0) {
    nextTry_ = juggler->delayCall({this, &ChunkLoader::tryNow}, NOTIFY_PROBLEM_DELAY);
    return WAITING.dispatch();
  }
  Utils::logError(MorveskError("[notifyProblem] CHUNK PROBLEM " + problem + ", PATH: " + url_), false);
  complete();
}

void ChunkLoader::tryNow() {
  if (endWait()) start();
}

bool ChunkLoader::endWait() {
  if (!nextTry_) return false;
  juggler->remove(std::exchange(nextTry_, nullptr));
  WAITING.dispatch();
  return true;
}

void ChunkLoader::complete() {
  progressHandler_ = {};
  std::exchange(completeHandler_, {})();
}

void ChunkLoader::advance(double part) {
  progress_ = static_cast<int>(part * 100);
  progressHandler_(*this);
}

}  // namespace mob
