/*
 * Loads pictures over HTTP and hands them to receivers, with a least-recently-used cache in front
 * of the network. A request first takes either the portrait or the address; an address then goes
 * through the cache, the failed addresses and the table of pending loads, where requests for the
 * same address share one download. The answer puts the bitmap into the cache and then serves the
 * waiting receivers. They all share that one bitmap, so `ExternalImage` draws a copy of its own.
 */
#include "view/images/external_images.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "platform/net/http.h"
#include "qorbin/log/tried.h"
#include "view/assets/common_assets.h"
#include "view/images/bitmap_utils.h"

namespace view {

namespace {
constexpr std::size_t LARGEST_PICTURE = 8 << 20;  // bytes
}

void ExternalImageManager::retrieveUrl(const std::string& url, const Receiver& receiver,
                                       const std::optional<UserPicture>& picture) {
  if (!picture || picture->facebook()) return load(url, receiver);
  if (auto* callback = receiver.get())
    callback->callbackTexture(CommonAssets::ME->profilePicture(picture->pix));
}

void ExternalImageManager::retrieve(const UserInfo& userInfo, const Receiver& receiver,
                                    const std::string& type, bool forceFBPhoto) {
  if (!userInfo.annex()) throw MorveskError();
  auto picture = userInfo.annex()->picture();
  if (forceFBPhoto && !picture.uid.empty()) picture.pix = 0;
  // The address may stay empty for a portrait, because `retrieveUrl` then answers from `picture`
  // and does not look at it.
  retrieveUrl(picture.facebook() ? FacebookAssetUtils::getImageURL(userInfo, type) : "", receiver, picture);
}

void ExternalImageManager::preloadBatch(const std::vector<std::string>& urls, const Receiver& receiver) {
  // Without a `picture` each address goes to `load`, so the receiver is called once for each one
  // that gives a bitmap.
  for (const auto& url : urls) retrieveUrl(url, receiver);
}

void ExternalImageManager::load(const std::string& url, const Receiver& receiver) {
  // "null" in the address means that the user has no id at the social network, so there is no picture to
  // load.
  if (url.empty() || url.find("/null/") != std::string::npos)
    return Utils::log("ExternalImageManager NULL url:" + url);
  if (auto known = std::ranges::find(cache_, url, &Cached::url); known != cache_.end()) {
    // Moves the entry to the front without copying it. `known` stays valid, so it can still be
    // read below.
    cache_.splice(cache_.begin(), cache_, known);
    ++hits_;
    auto bitmap = known->bitmap;
    return deliver(bitmap, receiver);
  }
  // Counts each request that the cache could not answer, also one for a failed address or one that
  // joins a running download.
  ++misses_;
  if (failed_.contains(url)) return;
  // Only the first request for an address starts a download. Three requests during one download
  // leave three receivers in the list.
  auto [pending, isNew] = pendingLoaders_.try_emplace(url);
  pending->second.push_back(receiver);
  if (!isNew) return;
  Http::ME->start({.url = url, .largestAnswer = LARGEST_PICTURE},
                  {this, [this, url](const HttpAnswer& answer) { complete(url, answer); }});
}

void ExternalImageManager::complete(const std::string& url, const HttpAnswer& answer) {
  // Takes the list out before any receiver runs, so a receiver that asks for a picture again
  // cannot change the list during the loop below. The address must have an entry here.
  auto receivers = std::move(pendingLoaders_.extract(url).mapped());
  Ref<Bitmap> bitmap;
  tried([&] {
    if (answer.ok()) {
      bitmap = Bitmap::decode(answer.body);
    } else if (answer.outcome != HttpAnswer::IO_ERROR) {
      throw MorveskError("event:" + answer.errorText);
    }
  });
  if (!bitmap) {
    // A lost connection may be tried again later: an `IO_ERROR` with status 0 leaves the address
    // open, but one with status 404 puts it into `failed_`. So does an answer that gives no
    // bitmap.
    bool lineLost = answer.outcome == HttpAnswer::IO_ERROR && answer.status < 300;
    if (!lineLost) failed_.insert(url);
    return;
  }
  // The cache comes first, so that a receiver that asks for this address again in its callback
  // gets the bitmap at once.
  offer(url, bitmap);
  for (const auto& receiver : receivers) tried([&] { deliver(bitmap, receiver); });
}

void ExternalImageManager::offer(const std::string& url, Ref<Bitmap> bitmap) {
  cache_.push_front({url, std::move(bitmap)});
  // Each call adds one entry, so dropping one keeps the limit: the 81st picture pushes out the
  // least recently used. The bitmap is not disposed of, because receivers may still show it.
  if (cache_.size() > CACHE_SIZE) cache_.pop_back();
}

void ExternalImageManager::deliver(const Ref<Bitmap>& bitmap, const Receiver& receiver) {
  if (auto* callback = receiver.get()) callback->callbackBitmap(bitmap);
}

void ExternalImageManager::dump(const std::string& message) const {
  Utils::print(message + " hits=" + std::to_string(hits_) + " misses=" + std::to_string(misses_) +
               " size=" + std::to_string(cache_.size()));
}

std::string FacebookAssetUtils::getImageURL(const UserInfo& user, const std::string& type, int size) {
  return getImageURL(user.annex() ? user.annex()->uid : "", type, size);
}
std::string FacebookAssetUtils::getImageURL(const std::string& uid, const std::string& type, int size) {
  auto* services = MorveskContext::ME->platformServices();
  return services ? services->facebookServices().retrieveUserPictureURL(uid, type, size) : "";
}
void FacebookAssetUtils::retrieveExternalImage(const UserInfo& user, const std::string& size,
                                               const ExternalImageManager::Receiver& receiver) {
  ExternalImageManager::ME->retrieve(user, receiver, size);
}

void ExternalImage::adjustImage(const std::string& name, int cropWidth, int cropHeight) {
  if (isDisposed() || !bitmap_) return;
  // Taking the bitmap out makes this work once; a later call returns above.
  auto source = std::exchange(bitmap_, nullptr);
  auto copy = BitmapUtils::cropBitmap(*source, cropWidth > 0 ? cropWidth : source->width(),
                                      cropHeight > 0 ? cropHeight : source->height());
  // `true` lets the image dispose of the copy. The source is only released, as the cache may still
  // hold it.
  addObject(DisposableImage::fromBitmapData(name, copy, true),
            {{BLEND_MODE, "normal"}, {SMOOTHING, "trilinear"}});
}

}  // namespace view
