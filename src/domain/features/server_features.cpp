/*
 * Handles the messages of several small features, among them link gifts, inbox letters and the fan
 * page reward. For these three, execute() takes in the server's reply, and the controller keeps it
 * until the player can be told, has read it or collects it. Requests leave through sendLogin().
 * The navigator and the HUDs are looked up at the moment of use, since they can be absent.
 */
#include "domain/features/server_features.h"

#include <algorithm>
#include <cmath>

#include "domain/context/context.h"
#include "domain/money/reverse_stats.h"
#include "domain/navigation/navigation_services.h"
#include "engine/net/data_source_dispatcher.h"
#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"

namespace domain {

void CrossOfferResponse::fields(Fields& f) {
  f.boolean("expired", expired);
  f.boolean("alreadyCollected", alreadyCollected);
  f.text("message", message);
}

void CrossOfferController::processDeepLinkVariables(Hashtable<std::string, std::string>& variables) {
  std::string code = variables.remove("crossofferincentive");
  Utils::log(code.empty() ? "crossofferincentive:none" : "crossofferincentive:given");
  if (!code.empty()) DataSourceDispatcher::ME->sendLogin(make<CrossOfferCollect>(code));
}

void CrossOfferController::execute(const Ref<CrossOfferResponse>& response) {
  response_ = response;
  // Until dispatch() has been called for the first time, the reply only waits in response_.
  if (!locked_) dispatch();
}

void CrossOfferController::dispatch() {
  // Unlocks before looking for a reply, so that one which arrives later is shown by execute() at
  // once.
  locked_ = false;
  auto* navigator = MorveskContext::ME->navigator();
  if (!response_ || !navigator) return;
  // Expiry is tested first: a reply with both flags set gives 1, and one with neither gives 3.
  navigator->campaignAlert(response_->expired ? 1 : response_->alreadyCollected ? 2 : 3);
}

void InboxxMessage::fields(Fields& f) {
  f.int32("id", id);
  f.int32("deliver", deliver);
  f.text("title", title);
  f.text("message", message);
  f.text("buttonText", buttonText);
  f.text("buttonUrl", buttonUrl);
  f.text("imgUrl", imgUrl);
}

void InboxxController::execute(const Ref<InboxxMessages>& messages) {
  auto isNew = [this](const Ref<InboxxMessage>& message) {
    // Null entries are dropped here, which lets the other methods use the letters in list_ without
    // a check.
    return message &&
           std::ranges::none_of(list_, [&](const auto& unread) { return unread->id == message->id; });
  };
  auto arrived = messages->list.clone().retain(isNew);
  if (arrived.empty()) return;
  // New letters go in front of the older ones. With 5 and 4 held, a reply with 6 and 5 leaves 6,
  // 5, 4, and message() then returns 6.
  list_ = arrived.addAll(list_);
  if (MorveskContext::ME->sollex()) Utils::logError(MorveskError("implement inbox in sollex"), false);
  if (auto* inbox = hud<InboxServices>()) inbox->notifyInboxMessages();
}

void InboxxController::consume(const Ref<InboxxMessage>& message, bool pressed) {
  // A letter that is no longer held is ignored, so consuming it twice sends a single read request.
  if (!list_.removeObject(message)) return;
  DataSourceDispatcher::ME->sendLogin(make<InboxxReadRequest>(*message, pressed));
}

void InboxxController::notifyVisit(const std::string& screen) {
  // Loops over a copy, because consume() removes letters from list_ on the way.
  for (const auto& message : list_.clone()) {
    // The "=" makes the whole screen name count: for "shop", a link that ends in "goto=shop"
    // matches, but "goto=workshop" does not.
    if (message->deepLinkButton() && message->deepLink().ends_with("=" + screen)) consume(message);
  }
}

std::int32_t Packet::asInt(const std::string& name) const {
  auto* whole = asObject(name).as<std::int32_t>();
  return whole ? *whole : 0;
}
bool Packet::asBoolean(const std::string& name) const {
  auto* on = asObject(name).as<bool>();
  return on && *on;
}
std::string Packet::asString(const std::string& name) const {
  auto* text = asObject(name).text();
  return text ? *text : "";
}
std::optional<Date> Packet::asDate(const std::string& name) const {
  double time = asObject(name).toNumber();
  // A time of 0 counts as no date, just like a value that is not a number.
  if (time == 0 || std::isnan(time)) return std::nullopt;
  return Date{time};
}
std::vector<std::string> Packet::asArray(const std::string& name, char delimiter) const {
  return StringUtils::split(asString(name), delimiter);
}

void Packet::fields(Fields& f) {
  f.pairs("values", values_, [&](std::string& key, Value& value) {
    f.text("", key);
    f.value("", value);
  });
}

void Packets::fields(Fields& f) {
  f.text("key", key);
  f.objects("list", list);
}

void PacketsRequest::fields(Fields& f) {
  f.text("key", key_);
  f.pairs("params", params_, [&](std::string& name, std::string& value) {
    f.text("", name);
    f.text("", value);
  });
}

void FanpageLikeController::execute(const Ref<FanpageLike>& reward) {
  // Once the reward is collected, a further reply is an error, as it would offer the reward again.
  if (collected_) throw MorveskError("collected=true");
  // A reply without a payout also clears a reward that was waiting, and available() becomes false.
  money_ = reward->payout ? make<CollectableMoney>(*reward->payout) : nullptr;
}

void FanpageLikeController::notifyCollection() {
  auto* credits = hud<CreditServices>();
  // Both conditions are checked before anything changes, so a call that throws here leaves a
  // waiting reward in place.
  if (!available() || !credits) throw MorveskError("no reward for the page");
  collected_ = true;
  credits->notifyCollectableCredit(std::exchange(money_, nullptr), "fbPageCollect");
  DataSourceDispatcher::ME->sendLogin(make<FanpageLikeCollection>());
}

void FeedbackController::dispatch(const std::string& message) {
  DataSourceDispatcher::ME->sendLogin(make<Feedback>(message));
}

void PlayerAddress::fields(Fields& f) {
  // The parts that point to a person go through secret(); state, country and optin do not.
  f.secret().text("name", name);
  f.secret().text("phone", phone);
  f.secret().text("address", address);
  f.secret().text("city", city);
  f.text("state", state);
  f.secret().text("postCode", postCode);
  f.text("country", country);
  f.int32("optin", optin);
}

}  // namespace domain
