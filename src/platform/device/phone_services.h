#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "platform/core/signal.h"
#include "platform/core/singleton.h"

namespace platform {

/// A notification that the device shows later, when the program is not on the screen.
struct LocalNotification {
  int id = 0;
  std::int64_t time = 0;  ///< when the device shows it, in milliseconds since 1970, UTC
  std::string title, body, actionButton;
  std::string soundName, bigPicture;  ///< "" for none
};

/// Services of a phone. On a computer most of them are not available.
class PhoneServices : public Object {
 public:
  static inline Singleton<PhoneServices> ME;

  enum class Connection { NONE, MOBILE, WIFI, OTHER };

  virtual bool supported() const { return true; }
  /// Whether there is a network. A computer always answers true. If its network is missing, the requests to
  /// the servers fail.
  virtual bool reachable() const { return true; }
  virtual Connection connection() const { return Connection::WIFI; }
  Signal<> connectionChanged;

  virtual void vibrate(double seconds) {}
  /// Whether notifications can be shown while the program is not on the screen.
  virtual bool notificationsAllowed() const { return false; }
  virtual void registerForNotifications() {}
  virtual void schedule(const LocalNotification& notification) {}
  virtual void cancelNotification(int id) {}

  virtual std::string clipboard() const;
  virtual void clipboard(const std::string& text);
  /// Copies a text to the clipboard, and asks the player to paste it where he wants to share it.
  virtual void share(const std::string& text);
};

/// Push notifications. Only phones have them, so on a computer these functions do nothing.
class PushService : public Object {
 public:
  static inline Singleton<PushService> ME;

  virtual bool supported() const { return false; }
  virtual bool available() const { return false; }
  virtual void start(const std::string& senderId) {}

  Signal<const std::string&> registered;  ///< called with this device's token, in the service's own format
  Signal<int, const std::string&> registrationFailed;
  /// Called when the player has opened a notification. Passes its type, its content and, if known, the token
  /// that identifies this device.
  Signal<const std::string&, const std::string&, const std::optional<std::string>&> opened;
};

/// On phones, this service tells advertisers which advertisement has led to an installation. On a computer it
/// sends nothing.
class AttributionService : public Object {
 public:
  static inline Singleton<AttributionService> ME;

  virtual void start(const std::string& developerKey, const std::string& appId) {}
  /// The value "c" of the last link that has opened the program. It tells who has shared that link.
  virtual std::optional<std::string> installId() const { return campaign_; }
  /// Takes the value "c" from a link. Returns whether the link has one.
  bool cameBy(const std::string& link);
  virtual void setUserId(const std::string& id) {}
  virtual void trackLaunch() {}
  virtual void trackEvent(const std::string& id, const std::string& value) {}
  virtual void registerUninstall(const std::string& pushToken) {}
  virtual void setCurrency(const std::string& code) {}
  virtual void setCollectIMEI(bool on) {}
  virtual void setCollectAndroidId(bool on) {}

  /// Called when the service has something for the log, with a name and the data.
  Signal<const std::string&, const std::string&> report;

 private:
  std::optional<std::string> campaign_;
};

}  // namespace platform
