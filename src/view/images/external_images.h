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

/// Receives a loaded picture: a bitmap from the network, or a texture if the player has chosen one of the
/// game's own portraits or has no photo. When a picture cannot be loaded, nothing is called.
///
/// A component can receive pictures itself. Its `isDisposed` then returns `Component::isDisposed()`, so that
/// no picture reaches it after its end.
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
  static inline Singleton<ExternalImageManager> ME;
  static constexpr std::size_t CACHE_SIZE = 80;

  /// The object that gets a loaded picture. If you pass a `Ref`, the object is kept alive until the picture
  /// arrives. If you pass `this`, the object may be destroyed earlier, and the picture is then ignored.
  class Receiver {
   public:
    template <std::derived_from<ExternalImageCallback> T>
    Receiver(Ref<T> kept) : callback_(kept.get()), kept_(std::move(kept)) {}
    template <std::derived_from<ExternalImageCallback> T>
    Receiver(T* object) : callback_(object), life_(object->life()) {}

    /// The object that gets the loaded picture. Null when it no longer exists or is disposed of.
    ExternalImageCallback* get() const {
      return (kept_ || life_.on()) && !callback_->isDisposed() ? callback_ : nullptr;
    }

   private:
    ExternalImageCallback* callback_;
    Ref<ExternalImageCallback> kept_;
    Life life_;
  };

  /// Loads the picture from `url`. If the user has chosen one of the game's portraits as his `picture`, the
  /// receiver gets this portrait instead.
  void retrieveUrl(const std::string& url, const Receiver& receiver,
                   const std::optional<UserPicture>& picture = {});
  /// Loads the picture of a user. `type` is a size that the social network offers, such as "square" or
  /// "large". With `forceFBPhoto` the photo from there is loaded even if the user has chosen one of the
  /// game's portraits.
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
  std::set<std::string> failed_;  ///< addresses that have no picture; they are not tried again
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

  /// Shows the bitmap, scaled and cropped to a size. 0 means the bitmap's own width or height.
  void adjustImage(const std::string& name, int cropWidth = 0, int cropHeight = 0);

 private:
  Ref<Bitmap> bitmap_;
};

}  // namespace view
