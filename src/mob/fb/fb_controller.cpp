#include "mob/fb/fb_controller.h"

#include "domain/context/context.h"
#include "domain/navigation/screens.h"
#include "domain/player/user_info.h"
#include "domain/texts/dictio.h"
#include "engine/data/protocol.h"
#include "mob/accounts.h"
#include "mob/device/network_controller.h"
#include "mob/fb/messages.h"
#include "mob/services.h"
#include "platform/data/json.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "view/frame/activation_controller.h"

namespace mob {

namespace {

std::string setting(const char* key) { return Utils::props().asStringOrNull(key).value_or(""); }

/// Whether the error only means that the player has closed the social network's dialog.
bool isCancelled(int code) { return code == 2 || code == 5; }

/// Finds the chosen friends in a dialog's answer: the members named "to[0]", "to[1]" and so on, at any depth.
void collect(const Value& value, Value::List& recipients) {
  auto* members = value.record();
  if (!members) return;
  for (const auto& [name, member] : *members) {
    if (name.find("to[") != std::string::npos) recipients.push_back(member);
    collect(member, recipients);
  }
}

}  // namespace

void FBController::initiate(Ref<FBEngine> engine) {
  if (engine_) throw MorveskError("already initiated");
  engine_ = std::move(engine);
  engine_->initiate();
  NetworkController::ME->registerNetworkChangeListener({this, [this](bool network) {
                                                          if (network) announce(connected());
                                                        }});
  Utils::log("FBC:init");
  ErrorDto::FB_ACCESS_TOKEN.listen({this, &FBController::reconnect});
}

bool FBController::connected() const {
  auto& account = *AccountServices::ME;
  return engine_ && engine_->connected() && account.welcomed() && !account.socialId().empty();
}

void FBController::connect() {
  if (!engine_) return;
  LobbyServices::ME->startLoadingFacebookLogin();
  engine_->connect();
  Utils::log("FBC:connect");
}
void FBController::connectIfExistingSession() {
  Utils::log("FBC:connectIfExistingSession");
  if (engine_) engine_->connectIfExistingSession();
}
void FBController::reconnect() {
  Utils::log("FBC:reconnect");
  if (engine_) engine_->reconnect();
}
void FBController::disconnect() {
  Utils::log("FBC:DISCONNECTING");
  if (engine_) engine_->disconnect();
  pushedToken_.clear();
  // the player is logged out of the social network, so forget his access token
  Utils::props().put(ACCESS_TOKEN, Value());
}

void FBController::dispatchLoginStatus(bool success, const std::string& accessToken) {
  MorveskContext::ME->HUD_SEMAPHORE.acquire({this, [this, success, accessToken] {
                                               if (success) return loggedIn(accessToken);
                                               Utils::log("FBC:false");
                                               announce(false);
                                               AccountServices::ME->cancelFacebookConnection();
                                             }});
}

void FBController::loggedIn(const std::string& accessToken) {
  auto& account = *AccountServices::ME;
  Utils::props().put(ACCESS_TOKEN, accessToken);
  Utils::log("FBC:welcomed " + logText(account.welcomed()));
  if (accessToken.empty() || (accessToken == pushedToken_ && account.welcomed())) {
    return account.cancelFacebookConnection();
  }
  Utils::log("FBC:PUSHING_TOKEN");
  pushedToken_ = accessToken;
  announce(true);
  account.verify("UID", accessToken, account.shouldAutoSignIn());
}

void FBController::announce(bool on) {
  auto tell = [this, on] { FACEBOOK_LOGIN_STATUS.dispatch(on); };
  if (!ActivationController::ME->offerGpuView2({this, tell})) tell();
}

void FBController::postToFeed(const std::string& pictureName, const std::string& titleKey,
                              const std::string& descriptionKey) {
  if (!engine_) return;
  engine_->postToFeed(Dictio::string(titleKey), Dictio::string(descriptionKey), setting("appUrl"),
                      setting("commonsImageDirectory") + pictureName);
}

void FBController::sendRequestSelectedFriends(Callback<const Value&> answer) {
  if (!engine_) return;
  answer_ = std::move(answer);
  engine_->showFacebookGameRequestDialog(Dictio::random("InviteFriend"), Dictio::string("InviteFriendTitle"),
                                         "app_non_users", "");
}

void FBController::sendRequestToFriend(Callback<const Value&> answer, const std::vector<std::string>& uids,
                                       const std::string& titleKey, const std::string& messageKey) {
  if (!engine_) return;
  answer_ = std::move(answer);
  std::string recipients;
  for (const auto& uid : uids) recipients += uid + ",";
  engine_->showFacebookGameRequestDialog(Dictio::random(messageKey), Dictio::string(titleKey), "",
                                         recipients);
}

void FBController::notifyFacebookEvent(const std::string& jsonData) {
  Value::List recipients;
  if (auto json = readJson(jsonData)) collect(*json, recipients);
  auto answer = std::exchange(answer_, {});
  answer(recipients.empty() ? Value() : Value(Value::Record{{"to", recipients}}));
}

void FBController::dispatchErrorDialog(const std::string& message, int code, const std::string& userMessage) {
  if (LobbyServices::ME->shouldDispatchFacebookErrorDialog()) {
    std::string text = userMessage;
    if (text.empty() && !isCancelled(code)) text = Dictio::get("FBNotPossible");
    if (!text.empty()) MorveskScreens::ME->DIALOG.trigger(nullptr, {text});
  }
  if (!isCancelled(code)) Utils::logError(MorveskError(message), false);
}

}  // namespace mob
