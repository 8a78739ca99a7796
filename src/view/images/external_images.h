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

/// Receives a picture from the network as a bitmap. For players who have chosen one of the game's portraits,
/// or have no picture, it receives a texture of the common pack. When a picture cannot be loaded, nothing is
/// called.
///
/// A component can be its own receiver. It then implements `isDisposed` with `Component::isDisposed()`.
class ExternalImageCallback {
 public:
  virtual ~ExternalImageCallback() = default;
  virtual bool isDisposed() const = 0;
  virtual void callbackBitmap(const Ref<Bitmap>& bitmap) = 0;
  virtual void callbackTexture(const Ref<Texture>& texture) = 0;
};

/// Loads pictures by their address and keeps the ones that were used last. Also decides which picture to show
/// for a user.
class ExternalImageManager : public Object {
 public:
  static inline One<ExternalImageManager> ME;
  static constexpr std::size_t CACHE_SIZE = 80;

  /// A receiver that is passed as a `Ref` is kept alive until its picture has arrived. One that is passed as
  /// `this` is not.
  class Receiver {
   public:
    template <std::derived_from<ExternalImageCallback> T>
    Receiver(Ref<T> kept) : callback_(kept.get()), kept_(std::move(kept)) {}
    template <std::derived_from<ExternalImageCallback> T>
    Receiver(T* object) : callback_(object), life_(object->life()) {}

    /// The receiver. Null when it no longer exists or is disposed of.
    ExternalImageCallback* get() const {
      return (kept_ || life_.on()) && !callback_->isDisposed() ? callback_ : nullptr;
    }

   private:
    ExternalImageCallback* callback_;
    Ref<ExternalImageCallback> kept_;
    Life life_;
  };

  /// Loads the picture at an address. `picture` can tell what the user has chosen to show. If that is not the
  /// photo from the social network, the receiver gets one of the game's portraits, and the address is not
  /// used.
  void retrieveUrl(const std::string& url, const Receiver& receiver,
                   const std::optional<UserPicture>& picture = {});
  /// Loads the picture of a user. `type` is a size of the social network ("square", "large"). `force` prefers
  /// the photo from there to one of the game's portraits.
  void retrieve(const UserInfo& userInfo, const Receiver& receiver, const std::string& type = "",
                bool forceFBPhoto = false);
  void preloadBatch(const std::vector<std::string>& urls, const Receiver& receiver);

  /// Writes to the remote log how many pictures are kept, and how many requests they could and could not
  /// answer.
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

  std::list<Cached> cache_;  ///< loaded pictures, the most recently used one first
  std::map<std::string, std::vector<Receiver>> pendingLoaders_;
  std::set<std::string> failed_;  ///< addresses whose pictures could not be loaded; they are not tried again
  unsigned hits_ = 0;
  unsigned misses_ = 0;
};

/// Addresses of pictures at the social network.
struct FacebookAssetUtils {
  static std::string getImageURL(const UserInfo& user, const std::string& type = "square", int size = -1);
  static std::string getImageURL(const std::string& uid, const std::string& type = "square", int size = -1);
  static void retrieveExternalImage(const UserInfo& user, const std::string& size,
                                    const ExternalImageManager::Receiver& receiver);
};

/// Shows a loaded bitmap, cut to a size. Makes its own copy.
class ExternalImage : public Component {
 public:
  explicit ExternalImage(Ref<Bitmap> bitmap) : bitmap_(std::move(bitmap)) {}

  /// Cuts the bitmap and shows it. Call this once. A size of 0 means the size of the bitmap.
  void adjustImage(const std::string& name, int cropWidth = 0, int cropHeight = 0);

 private:
  Ref<Bitmap> bitmap_;
};

}  // namespace view
