#pragma once

#include <optional>
#include <string>

#include "domain/money/stats_money.h"
#include "engine/data/dto.h"
#include "mob/base.h"
#include "platform/core/one.h"

namespace mob {

/// Registers this device for notices from the server.
class PushEngine : public Object {
 public:
  virtual void initiate() = 0;
  virtual bool isAvailable() const = 0;
};

/// The server may send notices to this device. The log shows no more than the beginning of a token.
class PushTokenNotification : public DirectRequestDto, public CheckPidNullDto {
 public:
  explicit PushTokenNotification(const std::string& token = "") : DirectRequestDto(token) {}
  std::string toString() override;
};

/// The player has opened a notice.
class PushNotificationRead : public DirectRequestDto, public CheckPidNullDto, public Resendable {
 public:
  explicit PushNotificationRead(Value token = {}, Value flag = {}, Value message = {})
      : DirectRequestDto(std::move(token), std::move(flag), std::move(message)) {}
  std::string toString() override;
};

/// Tells the server how to reach this device and what came of it, and rewards who lets it.
class PushController : public Object {
 public:
  static inline One<PushController> ME;
  static constexpr double DELAY = 15000;    ///< ms until the engine starts
  static constexpr std::size_t SHOWN = 10;  ///< characters of a token in the log

  /// Once.
  void initiate(Ref<PushEngine> engine);

  /// The device could be reached, but the server does not know how yet.
  bool tokenPendingPush() const;
  /// The player gets coins for allowing it.
  bool tokenGrantAvailable() const;
  /// The player asks for the coins.
  void activatePushTokenGrant();
  void testForTokenNotification(bool forcePush = false);

  // What the engine reports.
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

/// Over the phone's own service.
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
