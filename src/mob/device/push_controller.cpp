/*
 * Registers the device for push notifications, sends its token to the server and reports opened
 * notifications. `PushController` starts its engine after a delay. `NativePushEngine` listens to
 * the push service and hands tokens and opened notifications back to the controller, which sends
 * them as login requests. `Notice` hides how the platforms arrange the payload.
 */
#include "mob/device/push_controller.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/money/main_stats.h"
#include "domain/money/reverse_stats.h"
#include "domain/varlo_statics.h"
#include "engine/analytics/analytics.h"
#include "engine/net/data_source_dispatcher.h"
#include "mob/context.h"
#include "platform/data/json.h"
#include "platform/device/phone_services.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "qorbin/time/utimer.h"

namespace mob {

namespace {

// A token shorter than `SHOWN` appears whole, and an empty one is allowed.
std::string shown(const std::string& token) { return token.substr(0, PushController::SHOWN); }
std::string shown(const Value& token) { return token.isNull() ? "null" : shown(token.toText()); }

/// Removes brackets and blanks, because some services write a token as "<ab12 cd34>".
std::string cleaned(std::string token) {
  // Only the first bracket of each kind is removed, but all blanks are: "<ab12 cd34>" becomes
  // "ab12cd34".
  for (char bracket : {'<', '>'}) {
    if (auto at = token.find(bracket); at != std::string::npos) token.erase(at, 1);
  }
  std::erase(token, ' ');
  return token;
}

/// The content of a notification.
struct Notice {
  Value flag, message;
  std::string deeplink;

  // Throws if the payload is not JSON or the platform is unknown; `opened` catches this. For
  // Amazon the notice stays empty.
  static Notice parse(const std::string& payload) {
    auto json = readJson(payload);
    if (!json) throw MorveskError("no JSON");
    Notice notice;
    const auto& platform = MorveskContext::ME->platformServices()->platform();
    if (&platform == &Platform::IOS) {
      // On iOS the flag and the link are at the top level, and only the message is deeper, under
      // `aps`.
      notice.read(*json, (*json)["aps"]["alert"]);
    } else if (&platform == &Platform::Android) {
      const Value& extras = (*json)["extras"];
      // On Android all three values are in one record, either `extras` or, if that is null,
      // `data`.
      const Value& content = extras.isNull() ? (*json)["data"] : extras;
      if (content.isNull()) Utils::log("UNPARSED PAYLOAD android");
      notice.read(content, content["alert"]);
    } else if (&platform != &Platform::Amazon) {
      throw MorveskError("platform:" + platform.toString());
    }
    return notice;
  }
  void read(const Value& content, const Value& alert) {
    flag = content["flag"];
    message = alert;
    // `text` gives a pointer, and a null one leaves the link empty.
    if (auto* link = content["deeplink"].text()) deeplink = *link;
  }
};

}  // namespace

std::string PushTokenNotification::toString() { return "PushTokenNotification[" + shown(getObject(0)) + "]"; }
std::string PushNotificationRead::toString() {
  return "PushNotificationRead[" + shown(getObject(0)) + "," + getObject(1).toText() + "," +
         getObject(2).toText() + "]";
}

void PushController::initiate(Ref<PushEngine> engine) {
  if (engine_) throw MorveskError("already initiated");
  engine_ = std::move(engine);
  // The callback gets a bare pointer. The controller keeps the engine in `engine_`, and the test
  // above prevents its replacement here.
  UTimer::timeout("PushController", {engine_.get(), &PushEngine::initiate}, DELAY);
}

bool PushController::tokenPendingPush() const { return !tokenPushed_ && engine_ && engine_->isAvailable(); }
bool PushController::tokenGrantAvailable() const {
  return tokenPendingPush() && !MainStats::ME->containsFlagOrFalse(FlagInventory::PUSH_FIRST_ACCEPT);
}
void PushController::activatePushTokenGrant() {
  // Remembers that the next token earns the reward, unless the flag shows that the player already
  // had it.
  grantActivated_ = !MainStats::ME->containsFlagOrFalse(FlagInventory::PUSH_FIRST_ACCEPT);
}

void PushController::testForTokenNotification(bool forcePush) {
  // An empty token is not sent even with `forcePush`.
  if (token_.empty() || (tokenPushed_ && !forcePush)) {
    return Utils::log("tokenPushed=" + logText(tokenPushed_) + " forcePush=" + logText(forcePush) +
                      " token=" + shown(token_));
  }
  // Means that the token was handed to the dispatcher, not that the server has received it.
  tokenPushed_ = true;
  DataSourceDispatcher::ME->sendLogin(make<PushTokenNotification>(token_));
}

void PushController::notifyToken(const std::string& token) {
  token_ = token;
  // Forced, because a new token must reach the server even if an earlier one was sent.
  testForTokenNotification(true);
  Analytics::ME->registerDevicePushToken(token);
  // The exchange uses up the grant, so a further token brings no second reward. The flag set below
  // also keeps `activatePushTokenGrant` from opening it again.
  if (!std::exchange(grantActivated_, false)) return;
  MainStats::ME->produceFlagSafe(FlagInventory::PUSH_FIRST_ACCEPT);
  auto grant = make<CollectableMoney>(0, 100, &StatsAction::PUSH_FIRST_ACCEPT);
  if (auto* credits = hud<CreditServices>()) credits->notifyCollectableCredit(grant, "MOB_PUSH_ACTIVATED");
}

void PushController::notifyTokenFailed() {
  // Lets a later `testForTokenNotification` send the stored token again without force.
  tokenPushed_ = false;
  Utils::logError(MorveskError("notifyTokenFailed"), false);
}

void PushController::notifyPushRead(const std::string& token, const Value& flag, const Value& message,
                                    const std::string& deeplink) {
  if (!deeplink.empty()) PushNotificationEvents::ME->NOTIFY_PUSH_READ_EVENT.dispatch(deeplink);
  // The notification's own token comes first, then the stored one. If both are empty, the server
  // gets null.
  const std::string& known = token.empty() ? token_ : token;
  DataSourceDispatcher::ME->sendLogin(
      make<PushNotificationRead>(known.empty() ? Value() : Value(known), flag, message));
}

void NativePushEngine::initiate() {
  const auto* store = MobContext::ME->store;
  if (store == &Platform::Amazon) return;
  auto& service = *PushService::ME;
  if (!service.supported() || !service.available()) {
    return Utils::log("push not supported " + logText(service.supported()) + " " +
                      logText(service.available()));
  }
  // The listeners are set before `start`, so that a token or a notification that arrives at once
  // is not missed.
  service.registered.listen({this, &NativePushEngine::registered});
  service.registrationFailed.listen({this, [](int id, const std::string& text) {
                                       Utils::log("reg failed: " + std::to_string(id) + "=" + text);
                                       PushController::ME->notifyTokenFailed();
                                     }});
  service.opened.listen({this, &NativePushEngine::opened});
  available_ = true;
  // iOS gets no project number. Elsewhere a missing property gives an empty text.
  service.start(
      store == &Platform::IOS ? "" : Utils::props().asStringOrNull("GoogleAPIProjectNumber").value_or(""));
}

void NativePushEngine::registered(const std::string& token) {
  Utils::log("token registered:" + shown(token));
  // The token is cleaned before it is stored, so the server and the analytics get the same form.
  PushController::ME->notifyToken(cleaned(token));
}

void NativePushEngine::opened(const std::string& type, const std::string& payload,
                              const std::optional<std::string>& token) {
  Utils::log(type + " rawPayload=" + payload);
  Notice notice;
  try {
    notice = Notice::parse(payload);
  } catch (const std::exception& error) {
    Utils::log("UNPARSED PAYLOAD json " + std::string(error.what()));
    Utils::logError(MorveskError("problem parsing notification payload"), false);
  }
  // A missing token becomes an empty text, for which `notifyPushRead` uses the stored token.
  std::string known = cleaned(token.value_or(""));
  Utils::log("token=" + shown(known) + " flag=" + notice.flag.toText() +
             " message=" + notice.message.toText() + " deeplink=" + notice.deeplink);
  PushController::ME->notifyPushRead(known, notice.flag, notice.message, notice.deeplink);
}

}  // namespace mob
