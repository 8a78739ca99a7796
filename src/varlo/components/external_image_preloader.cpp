/*
 * Turns lists of users into picture addresses and asks the image manager to load them ahead of
 * time. The public methods differ in which users they pick and which picture type they request.
 * They all end in `loadIntern`, which discards the results through a receiver that ignores them.
 */
#include "varlo/components/external_image_preloader.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "qorbin/log/utils.h"

namespace varlo {

namespace {

/// A receiver that does nothing with the loaded pictures. They are only loaded to be in the cache when they
/// are needed.
struct Nobody : ExternalImageCallback {
  // Reports itself as alive at all times, because no component stands behind it that could be
  // disposed.
  bool isDisposed() const override { return false; }
  void callbackBitmap(const Ref<Bitmap>&) override {}
  void callbackTexture(const Ref<Texture>&) override {}
};

std::vector<std::string> idsOf(const RoomFeed& feed) {
  std::vector<std::string> uids;
  for (const auto& value : feed.users) {
    auto user = value.object<UserInfo>();
    // Users without an annex have no uid to look up and are skipped.
    if (user && user->annex()) uids.push_back(user->annex()->uid);
  }
  return uids;
}

}  // namespace

void ExternalImagePreLoader::loadFirstTime() {
  const auto& feed = VarloContext::ME->roomFeed();
  if (!feed) return;
  Utils::print("LOAD FIRST TIME " + std::to_string(feed->users.size()));
  loadIntern(idsOf(*feed), "square");
}

void ExternalImagePreLoader::loadRoomFeeds(const std::vector<Ref<RoomFeed>>& list) {
  const auto& current = VarloContext::ME->roomFeed();
  for (const auto& feed : list) {
    // Feeds of other rooms are ignored, and without a current room nothing is loaded. This call
    // uses the default type "large", whereas `loadFirstTime` asks for "square".
    if (current && feed->roomId == current->roomId) loadIntern(idsOf(*feed));
  }
}

void ExternalImagePreLoader::loadZuvPhotos(const std::vector<UserPicture>& friends, int size) {
  std::vector<std::string> uids;
  for (const auto& picture : friends) {
    if (picture.facebook()) uids.push_back(picture.uid);
  }
  Utils::print("LOAD ZUV " + std::to_string(size) + " " + std::to_string(uids.size()));
  loadIntern(uids, "square", size);
}

void ExternalImagePreLoader::loadIntern(const std::vector<std::string>& uids, const std::string& type,
                                        int size) {
  auto& services = VarloContext::ME->platformServices()->facebookServices();
  ExternalImageManager::ME->preloadBatch(services.retrieveUserPictureURLs(uids, type, size), make<Nobody>());
}

}  // namespace varlo
