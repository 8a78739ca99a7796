#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "platform/core/one.h"
#include "platform/core/signal.h"

namespace platform {

/// What the device tells the player later, while the program is away.
struct LocalNotification {
  int id = 0;
  std::int64_t time = 0;  ///< by the device's clock
  std::string title, body, actionButton;
  std::string soundName, bigPicture;  ///< "" for none
};

/// What phones can do beside running programs. This device answers as honestly as a computer can.
class PhoneServices : public Object {
 public:
  static inline One<PhoneServices> ME;

  enum class Connection { NONE, MOBILE, WIFI, OTHER };

  virtual bool supported() const { return true; }
  /// Always connected: real outages show when a server does not answer.
  virtual bool reachable() const { return true; }
  virtual Connection connection() const { return Connection::WIFI; }
  Signal<> connectionChanged;

  virtual void vibrate(double seconds) {}
  /// Whether a notification can be shown while the program is away.
  virtual bool notificationsAllowed() const { return false; }
  virtual void registerForNotifications() {}
  virtual void schedule(const LocalNotification& notification) {}
  virtual void cancelNotification(int id) {}

  virtual bool mailAvailable() const { return false; }

  virtual std::string clipboard() const;
  virtual void clipboard(const std::string& text);
  /// Hands a text to other apps. Here it goes to the clipboard, and a dialog says so.
  virtual void share(const std::string& text);
};

/// Notifications that a server sends to the device. There is no such service here.
class PushService : public Object {
 public:
  static inline One<PushService> ME;

  virtual bool supported() const { return false; }
  virtual bool available() const { return false; }
  virtual void start(const std::string& senderId) {}

  Signal<const std::string&> registered;  ///< the token, as the service writes it
  Signal<int, const std::string&> registrationFailed;
  /// The type of the notification, its raw payload and its token, when it has one.
  Signal<const std::string&, const std::string&, const std::optional<std::string>&> opened;
};

/// Tells advertisers which of them an installation comes from. Accepts every call, and knows only
/// the link that the program was started with.
class AttributionService : public Object {
 public:
  static inline One<AttributionService> ME;

  virtual void start(const std::string& developerKey, const std::string& appId) {}
  /// The value "c" of that link, which names who has shared it.
  virtual std::optional<std::string> installId() const { return campaign_; }
  void cameBy(const std::string& link);
  virtual void setUserId(const std::string& id) {}
  virtual void trackLaunch() {}
  virtual void trackEvent(const std::string& id, const std::string& value) {}
  virtual void registerUninstall(const std::string& pushToken) {}
  virtual void setCurrency(const std::string& code) {}
  virtual void setCollectIMEI(bool on) {}
  virtual void setCollectAndroidId(bool on) {}

  /// What the service reports: its name for the report, and the data.
  Signal<const std::string&, const std::string&> report;

 private:
  std::optional<std::string> campaign_;
};

}  // namespace platform
