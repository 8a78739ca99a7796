#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/analytics/analytics.h"
#include "mob/base.h"
#include "platform/core/singleton.h"

namespace platform {
class RuntimeTimer;
}

namespace mob {

/// Tells the server which id the advertisers use for the player's installation.
class AttributionAssociate : public DirectRequestDto, public CheckPidNullDto, public Resendable {
 public:
  explicit AttributionAssociate(const std::optional<std::string>& installId = {});
  // not logged, because these ids identify the device
  std::string toString() override { return "AttributionAssociate[]"; }
};

/// Tells advertisers that a player has installed the game, and how far he gets in it.
class AttributionTracker : public Object {
 public:
  static inline Singleton<AttributionTracker> ME;
  enum Os { IOS = 1, ANDROID = 2, AMAZON = 4 };
  static constexpr double LAUNCH_DELAY = 2;
  /// the key of our account at the tracking service; it differs for each deployment
  static inline std::string DEVELOPER_KEY;

  AttributionTracker();
  ~AttributionTracker() override;

  /// Call this once.
  void activate(int os, const std::string& androidAppID, const std::string& appleAppID);
  std::optional<std::string> getUID() const;
  /// Sets the player's id for the reports. Shortly afterwards the start of the program is reported, and from
  /// then on events are, too.
  void setAppUserId(const std::string& userId);
  void sendTrackingWithEvent(const std::string& eventId, const std::string& value);
  void registerUninstall(const std::string& pushToken);
  void setCurrency(const std::string& currency);
  void setCollectIMEI(bool collect);

 private:
  bool active_ = false;
  bool launched_ = false;
  std::string userId_;
  std::unique_ptr<RuntimeTimer> launch_;
};

/// Tells advertisers who the player is, and when he reaches certain levels, such as level 10.
class AttributionAnalEngine final : public AnalEngine {
 public:
  static inline Singleton<AttributionAnalEngine> ME;
  static constexpr double ACTIVATION_DELAY = 1;

  AttributionAnalEngine();
  ~AttributionAnalEngine() override;

  void setPlatform(const Platform& platform, const std::string& androidAppID,
                   const std::string& appleAppID) override;
  void activate(bool debug) override;
  void deactivate() override { active_ = false; }
  void setAppUserId(const std::string& userId) override;
  void registerDevicePushToken(const std::string& token) override;
  void track(const AnalEvent& event) override;
  void setCollectIMEI(bool collect) { AttributionTracker::ME->setCollectIMEI(collect); }

 private:
  void reportActivation();

  bool active_ = false;
  std::string userId_;
  std::unique_ptr<RuntimeTimer> activation_;
};

}  // namespace mob
