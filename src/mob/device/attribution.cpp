/*
 * Connects the game's analytics to the attribution service. `AttributionAnalEngine` takes the
 * calls of the analytics layer and hands them to `AttributionTracker`, which talks to the service.
 * The order of calls matters: `activate` opens the tracker, `setAppUserId` then starts a delay,
 * and events pass only after the launch has been reported at the end of this delay. The engine and
 * the tracker each keep their own `active_` flag and their own copy of the player's id.
 */
#include "mob/device/attribution.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "mob/device/push_controller.h"
#include "mob/services.h"
#include "platform/data/json.h"
#include "platform/device/phone_services.h"
#include "platform/time/timer.h"
#include "qorbin/log/utils.h"

namespace mob {

// Without an installation id the other two ids are not read either, so such an object can be made
// before the platform services exist. There are three arguments in both cases.
AttributionAssociate::AttributionAssociate(const std::optional<std::string>& installId) {
  if (installId) {
    setArgs(MobServices::ME->mid(), MorveskContext::ME->platformServices()->platform().hid(), *installId);
  } else {
    setArgs(Value(), Value(), Value());
  }
}

AttributionTracker::AttributionTracker() = default;
AttributionTracker::~AttributionTracker() = default;

void AttributionTracker::activate(int os, const std::string& androidAppID, const std::string& appleAppID) {
  // `active_` becomes true only at the end, so a call that fails on the platform check can be
  // repeated with a valid one.
  if (active_) throw MorveskError("attribution already activated");
  if (os != IOS && os != ANDROID && os != AMAZON) {
    throw MorveskError("invalid platform:" + std::to_string(os));
  }
  auto& service = *AttributionService::ME;
  // The lambda reads `userId_` when a report arrives, not now. Reports that come before
  // `setAppUserId` are therefore logged with an empty pid.
  service.report.listen({this, [this](const std::string& name, const std::string& data) {
                           Utils::log(name + ": " + data + ", [pid:" + userId_ + "]");
                         }});
  // Amazon has no app id of its own here and uses the one for Android.
  service.start(DEVELOPER_KEY, os == IOS ? appleAppID : androidAppID);
  if (os != IOS) service.setCollectAndroidId(true);
  active_ = true;
  Utils::print("attribution activated", getUID().has_value());
}

std::optional<std::string> AttributionTracker::getUID() const {
  return active_ ? AttributionService::ME->installId() : std::nullopt;
}

void AttributionTracker::setAppUserId(const std::string& userId) {
  if (userId.empty()) Utils::logError(MorveskError("userID is null"), false);
  userId_ = userId;
  // Before activation the id is only stored. `activate` does not hand it to the service, so the id
  // has to be set after activation to get there.
  if (!active_) return;
  Utils::log("setAppUserId: " + userId);
  AttributionService::ME->setUserId(userId);
  // A later call replaces the timer, and the launch is tracked again for the new id. `launched_`
  // is not reset, so events keep passing during that second delay.
  launch_ = std::make_unique<RuntimeTimer>(Callback<>(this,
                                                      [this] {
                                                        AttributionService::ME->trackLaunch();
                                                        launched_ = true;
                                                      }),
                                           LAUNCH_DELAY);
  launch_->start();
}

void AttributionTracker::sendTrackingWithEvent(const std::string& eventId, const std::string& value) {
  // Refused events are dropped, not queued. With a `LAUNCH_DELAY` of 2, an event that comes 1
  // after the first `setAppUserId` is lost.
  if (!active_ || !launched_) return Utils::log("attribution refused event: " + eventId);
  AttributionService::ME->trackEvent(eventId, value);
  Utils::log("attribution event: " + eventId + " " + value);
}

void AttributionTracker::registerUninstall(const std::string& pushToken) {
  if (!active_) return;
  // The log gets only the beginning of the token, the service gets all of it.
  Utils::log("registerUninstall: " + pushToken.substr(0, PushController::SHOWN));
  AttributionService::ME->registerUninstall(pushToken);
}

void AttributionTracker::setCurrency(const std::string& currency) {
  if (active_) AttributionService::ME->setCurrency(currency);
}

void AttributionTracker::setCollectIMEI(bool collect) {
  if (!active_) return;
  AttributionService::ME->setCollectIMEI(collect);
  Utils::log("setCollectIMEI: " + logText(collect));
}

AttributionAnalEngine::AttributionAnalEngine() = default;
AttributionAnalEngine::~AttributionAnalEngine() = default;

void AttributionAnalEngine::setPlatform(const Platform& platform, const std::string& androidAppID,
                                        const std::string& appleAppID) {
  // The platforms are compared by address, so `platform` must be one of the shared objects and not
  // a copy. 0 is no value of `Os` and marks an unknown platform.
  int os = 0;
  if (&platform == &Platform::Android) os = AttributionTracker::ANDROID;
  if (&platform == &Platform::IOS) os = AttributionTracker::IOS;
  if (&platform == &Platform::Amazon) os = AttributionTracker::AMAZON;
  if (!os) throw MorveskError("platform:" + platform.toString());
  // The tracker refuses a second activation, so a second call of `setPlatform` throws as well.
  AttributionTracker::ME->activate(os, androidAppID, appleAppID);
}

void AttributionAnalEngine::activate(bool debug) {
  // Repeated calls do nothing until `deactivate` has cleared the flag.
  if (std::exchange(active_, true)) return;
  // Report the start of the app even if nothing is drawn at the moment. Other timers stand still then, but a
  // `RuntimeTimer` does not.
  activation_ = std::make_unique<RuntimeTimer>(Callback<>(this, &AttributionAnalEngine::reportActivation),
                                               ACTIVATION_DELAY);
  activation_->start();
}

// Runs from the timer and from `setAppUserId`. While the player's id is unknown it only writes to
// the log. The tracker still decides whether the event goes out.
void AttributionAnalEngine::reportActivation() {
  Utils::log("attribution: app activated");
  if (userId_.empty()) return;
  AttributionTracker::ME->sendTrackingWithEvent("Activate",
                                                writeJson(Value::Record{{"customer_user_id", userId_}}));
}

void AttributionAnalEngine::setAppUserId(const std::string& userId) {
  userId_ = userId;
  if (active_) reportActivation();
  AttributionTracker::ME->setAppUserId(userId);
}

void AttributionAnalEngine::registerDevicePushToken(const std::string& token) {
  AttributionTracker::ME->registerUninstall(token);
}

// Only the first text parameter is passed on: {"10", "x"} gives the value "10", and an event
// without text parameters gives an empty value.
void AttributionAnalEngine::track(const AnalEvent& event) {
  if (!active_ || event.category != "KM") return;
  AttributionTracker::ME->sendTrackingWithEvent(event.id, event.strParams.empty() ? "" : event.strParams[0]);
}

}  // namespace mob
