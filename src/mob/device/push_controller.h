#pragma once

#include <optional>
#include <string>

#include "domain/money/stats_money.h"
#include "engine/data/dto.h"
#include "mob/base.h"
#include "platform/core/singleton.h"
#include "qorbin/statics.h"

namespace mob {

/// Registers this device for push notifications.
class PushEngine : public Object {
 public:
  virtual void initiate() = 0;
  virtual bool isAvailable() const = 0;
};

/// Tells the server how it can send notifications to this device. The log shows only the beginning of the
/// token.
class PushTokenNotification : public DirectRequestDto, public CheckPidNullDto {
 public:
  explicit PushTokenNotification(const std::string& token = "") : DirectRequestDto(token) {}
  std::string toString() override;
};

/// Tells the server that the player has opened a notification.
class PushNotificationRead : public DirectRequestDto, public CheckPidNullDto, public Resendable {
 public:
  explicit PushNotificationRead(Value token = {}, Value flag = {}, Value message = {})
      : DirectRequestDto(std::move(token), std::move(flag), std::move(message)) {}
  std::string toString() override;
};

/// Registers the device for notifications at the server, and offers coins to players who allow them.
class PushController : public Object {
 public:
  static inline Singleton<PushController> ME;
  /// from the game's start until the device registers for notifications
  static constexpr double DELAY = 15 * Statics::SECOND;
  static constexpr std::size_t SHOWN = 10;  ///< how many characters of a token the log may show

  /// Call this once.
  void initiate(Ref<PushEngine> engine);

  /// True when the device could get notifications, but the server does not have its token yet.
  bool tokenPendingPush() const;
  /// Whether the player gets coins for allowing notifications.
  bool tokenGrantAvailable() const;
  /// Called when the player wants the coins for allowing notifications.
  void activatePushTokenGrant();
  void testForTokenNotification(bool forcePush = false);

  // Called by the engine.
  void notifyToken(const std::string& token);
  void notifyTokenFailed();
  void notifyPushRead(const std::string& token, const Value& flag, const Value& message,
                      const std::string& deeplink);

 private:
  Ref<PushEngine> engine_;
  std::string token_;  ///< "" until one arrives
  bool tokenPushed_ = false;
  bool grantActivated_ = false;
};

/// Uses the phone's push service.
class NativePushEngine : public PushEngine {
 public:
  void initiate() override;
  bool isAvailable() const override { return available_; }

 private:
  void registered(const std::string& token);
  void opened(const std::string& type, const std::string& payload, const std::optional<std::string>& token);

  bool available_ = false;
};

}  // namespace mob
