#pragma once

#include <list>
#include <map>
#include <optional>
#include <set>

#include "domain/player/user_info.h"
#include "view/component.h"

namespace platform {
struct HttpAnswer;
}

namespace view {

/// Who asks for a picture from the network: it gets a bitmap, or a texture of the common pack where a player
/// has chosen a ready-made picture or has none. Nobody hears of a picture that cannot be loaded.
///
/// A component may be one itself: it answers `Component::isDisposed()` and asks with `this`.
class ExternalImageCallback {
 public:
  virtual ~ExternalImageCallback() = default;
  virtual bool isDisposed() const = 0;
  virtual void callbackBitmap(const Ref<Bitmap>& bitmap) = 0;
  virtual void callbackTexture(const Ref<Texture>& texture) = 0;
};

/// Fetches pictures by their address, each once, and keeps the last ones that were asked for. It also knows
/// which picture shows a user.
class ExternalImageManager : public Object {
 public:
  static inline One<ExternalImageManager> ME;
  static constexpr std::size_t CACHE_SIZE = 80;

  /// One that is given in a `Ref` is kept until its picture has come; one that gives `this` is not.
  class Receiver {
   public:
    template <std::derived_from<ExternalImageCallback> T>
    Receiver(Ref<T> kept) : callback_(kept.get()), kept_(std::move(kept)) {}
    template <std::derived_from<ExternalImageCallback> T>
    Receiver(T* object) : callback_(object), life_(object->life()) {}

    /// Null once it is gone or disposed of.
    ExternalImageCallback* get() const {
      return (kept_ || life_.on()) && !callback_->isDisposed() ? callback_ : nullptr;
    }

   private:
    ExternalImageCallback* callback_;
    Ref<ExternalImageCallback> kept_;
    Life life_;
  };

  /// With a picture record it decides what is shown, and the address serves only a social network's photo.
  void retrieveUrl(const std::string& url, const Receiver& receiver,
                   const std::optional<UserPicture>& picture = {});
  /// The picture of a user. `type` is one of the social network ("square", "large"), whose photo wins over a
  /// ready-made one when it is forced.
  void retrieve(const UserInfo& userInfo, const Receiver& receiver, const std::string& type = "",
                bool forceFBPhoto = false);
  void preloadBatch(const std::vector<std::string>& urls, const Receiver& receiver);

  /// Sends a line on how the cache does to the remote log.
  void dump(const std::string& message) const;
  unsigned hits() const { return hits_; }
  unsigned misses() const { return misses_; }

 private:
  struct Cached {
    std::string url;
    Ref<Bitmap> bitmap;
  };
  void load(const std::string& url, const Receiver& receiver);
  void complete(const std::string& url, const HttpAnswer& answer);
  void offer(const std::string& url, Ref<Bitmap> bitmap);
  static void deliver(const Ref<Bitmap>& bitmap, const Receiver& receiver);

  std::list<Cached> cache_;  ///< the last one used first
  std::map<std::string, std::vector<Receiver>> pendingLoaders_;
  std::set<std::string> failed_;  ///< not asked for again
  unsigned hits_ = 0;
  unsigned misses_ = 0;
};

/// The social network's picture of a user, or of whom has that id there.
struct FacebookAssetUtils {
  static std::string getImageURL(const UserInfo& user, const std::string& type = "square", int size = -1);
  static std::string getImageURL(const std::string& uid, const std::string& type = "square", int size = -1);
  static void retrieveExternalImage(const UserInfo& user, const std::string& size,
                                    const ExternalImageManager::Receiver& receiver);
};

/// Shows a loaded bitmap, cut to a size, from a copy of its own.
class ExternalImage : public Component {
 public:
  explicit ExternalImage(Ref<Bitmap> bitmap) : bitmap_(std::move(bitmap)) {}

  /// Once. A size of 0 is the bitmap's.
  void adjustImage(const std::string& name, int cropWidth = 0, int cropHeight = 0);

 private:
  Ref<Bitmap> bitmap_;
};

}  // namespace view
