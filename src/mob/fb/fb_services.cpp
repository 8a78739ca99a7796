#include "mob/fb/fb_services.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/store/products.h"
#include "domain/texts/dictio.h"
#include "mob/fb/host_page.h"
#include "mob/fb/messages.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace mob {

namespace {

constexpr const char* APPLICATION = "Varlo Bingo";

Value::List toList(const std::vector<std::string>& texts) { return {texts.begin(), texts.end()}; }

void call(const std::string& function, Value::List arguments = {}) {
  if (HostPage::ME->available()) HostPage::ME->call("Game.Facebook." + function, arguments);
}

}  // namespace

VarloFBServices::VarloFBServices(Ref<MorveskProfile> profile)
    : FBServices(Platform::Facebook), profile_(std::move(profile)) {
  HostPage::ME->listen("authResponseChange", {this, &VarloFBServices::authResponse});
}

void VarloFBServices::postToFeed(const std::string& pictureName, const std::string& titleKey,
                                 const std::string& descriptionKey) {
  auto& props = Utils::props();
  std::string picture = props.asString("commonsImageDirectory") + pictureName;
  if (!HostPage::ME->available()) Utils::log("no page to post to", picture, titleKey, descriptionKey);
  const auto& user = PlayerInfo::ME->uinfo;
  call("postToFeed", {user && user->annex() ? user->annex()->uid : "", APPLICATION, props.asString("appUrl"),
                      picture, Dictio::string(titleKey), Dictio::string(descriptionKey)});
}

void VarloFBServices::sendRequestToFriend(Callback<const Value&> answer, const std::vector<std::string>& uids,
                                          const std::string& titleKey, const std::string& messageKey) {
  HostPage::ME->listen("friendCallBack", {this, [answer](const Value& data) { answer(data); }});
  call("sendRequestToFriend", {toList(uids), Dictio::string(titleKey), Dictio::random(messageKey)});
}

void VarloFBServices::sendRequestSelectedFriends(Callback<const Value&> answer,
                                                 const std::vector<std::string>& includes,
                                                 const std::vector<std::string>& excludes, int total) {
  HostPage::ME->listen("requestFriendCallBack", {this, [answer](const Value& data) { answer(data); }});
  call("sendRequestSelectedFriends",
       {toList(includes), toList(excludes), total, Dictio::string("InviteFriendTitle"),
        Dictio::random("InviteFriend"), Dictio::string("friends")});
}

void VarloFBServices::renewAccessToken(Callback<const Value&> answer) {
  if (!HostPage::ME->available()) return answer(Value());
  tokenAnswer_ = std::move(answer);
  call("reNewAccessToken");
}

void VarloFBServices::authResponse(const Value& data) {
  const Value& response = data["authResponse"];
  if (response.isNull()) return;
  Utils::props().put(ACCESS_TOKEN, response[ACCESS_TOKEN]);
  std::exchange(tokenAnswer_, {})(data);
}

void VarloFBServices::checkPermission(const std::string& playerId, const std::string& permission,
                                      Callback<bool> answer) {
  permissionAnswer_ = std::move(answer);
  HostPage::ME->listen("callBackPermission", {this, [this](const Value& granted, const Value& data) {
                                                if (granted.toBoolean() && !data.isNull()) {
                                                  Utils::props().put(ACCESS_TOKEN, data[ACCESS_TOKEN]);
                                                }
                                                permissionAnswer_(granted.toBoolean());
                                              }});
  call("callFriendsPermissions", {playerId, permission, true});
}

void VarloFBServices::showFanPageLikeButton(Callback<> liked) {
  HostPage::ME->listen("fanPageLikeCallBack", {this, [liked] { liked(); }});
  call("showFanPageLikeButton");
}
void VarloFBServices::hideFanPageLikeButton() { call("hideFanPageLikeButton"); }
void VarloFBServices::presentFacebookPageOrProfile(const std::string&) {
  if (auto* navigator = MorveskContext::ME->navigator()) {
    navigator->navigateTo(Utils::props().asString("fanPageURL"));
  }
}

void VarloFBServices::initiatePayment(const Ref<Product>& product, const std::string& friendId) {
  if (PlayerInfo::ME->paymentDisabled) return Utils::logError(MorveskError("paymentDisabled"), false);
  if (!product) return Utils::logError(MorveskError("null product"), false);
  Utils::log("INITIATING PAYMENT " + product->toString() + " " + friendId);
  HostPage::ME->listen("buyItemCallBack", {this, [product](const Value& data) {
                                             std::string status = data["status"].toText();
                                             hud()->processPayment(
                                                 product, status == "settled" || status == "completed");
                                           }});
  call("newRequestBuyItem",
       {Utils::props().asString("endpoint") + product->url, "fpid:" + friendId + ":" + Utils::uuid()});
}

std::vector<int> VarloFBServices::getDisabledProductItems() const { return OpenCredits::disabledItems(); }

}  // namespace mob
