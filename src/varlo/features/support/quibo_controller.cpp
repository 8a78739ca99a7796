/*
 * Keeps the support chat in step with the server and passes the changes on to services_. Requests
 * leave through send() on the connection of the friends' chat, and answers come back through the
 * handlers that initiate() registers, so it has to run first. A failed request tells line_ that
 * news may be lost, and while line_ is stale, pool() loads the whole chat again instead of asking
 * for news. Each post waits in postQueue_ until its echo, its failure or the end of its answer
 * settles it.
 */
#include "varlo/features/support/quibo_controller.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "engine/data/protocol.h"
#include "engine/remoting/data_handler.h"
#include "platform/core/loop.h"
#include "qorbin/log/utils.h"
#include "varlo/features/chat/zuv_controller.h"

namespace varlo {

bool QuiboController::hasSettingsAccess() { return PlayerInfo::ME->supportEnabled; }
bool QuiboController::hasStoreAccess() { return PlayerInfo::ME->supportPurchaseEnabled; }

// --- its life

bool QuiboController::initiate() {
  services_ = hud()->getQuiboClientServices();
  if (!services_) return false;
  hud()
      ->getZuvClientServices()
      ->getZuvDataHandler()
      .registerCommand<QuiboChat>(this, &QuiboController::onChat)
      .registerCommand<QuiboRecentActivities>(this, &QuiboController::onActivities)
      .registerCommand<QuiboAvailable>(this, [this](const Ref<QuiboAvailable>& pulse) { pulse_ = pulse; });
  meAsModerator_ = PlayerInfo::ME->isModerator() ? PlayerInfo::ME->uinfo : nullptr;
  Ack::ACK_EVENT.listen({this, &QuiboController::onAck});
  return (hasSettingsAccess() || hasStoreAccess()) && services_->shouldActivateQuibo();
}

void QuiboController::reset() {
  chat_ = nullptr;
  pulse_ = nullptr;
  // Waiting posts are dropped without a status. A late answer then finds nothing to settle.
  postQueue_.clear();
  line_ = {};
  if (services_) services_->notifyQuiboChat(nullptr);
}

void QuiboController::reload() {
  line_.loadSent();
  if (!send(make<QuiboLoadPlayer>())) line_.newsLost();
}

void QuiboController::pool() {
  if (line_.stale()) return reload();
  if (chat_) send(make<QuiboPoolPlayer>());
}

bool QuiboController::send(const Ref<QuiboRequest>& request) {
  auto source = hud()->getZuvClientServices()->getZuvRemoteDataSource();
  return source && source->send(request);
}

void QuiboController::remoteProblemHandler(const Ref<Dto>& request) {
  // Other requests can come by here too and are ignored. Any failed support request counts as lost
  // news, even a poll, because its answer may have carried some.
  if (!dynamic_cast<QuiboRequest*>(request.get())) return;
  line_.newsLost();
  if (auto* post = dynamic_cast<QuiboPostPlayer*>(request.get())) settle(post->receipt, false);
  if (dynamic_cast<QuiboKickoff*>(request.get()) || dynamic_cast<QuiboZipping*>(request.get())) {
    services_->notifyQuiboUnreachable();
  }
}

// --- hearing

void QuiboController::onChat(const Ref<QuiboChat>& chat) {
  line_.loaded();
  chat_ = chat;
  services_->notifyQuiboChat(chat);
  pool();
}

void QuiboController::onActivities(const Ref<QuiboRecentActivities>& news) {
  if (!chat_) return Utils::log("EXECUTING " + news->toString() + " chat is null");
  ZuvController::ME->setDelay();
  for (const auto& activity : news->activities) {
    auto item = activity.object<QuiboAbstractMessage>();
    if (item) {
      onItem(item);
    } else {
      Utils::log("no item of a support chat");
    }
  }
  checkAvailability();
}

void QuiboController::onItem(const Ref<QuiboAbstractMessage>& item) {
  // The owner is checked first, so that an item of another player's chat never gets into this one.
  // An item that push() refuses was there already and is not announced again.
  if (item->pid != chat_->pid() || !chat_->push(item)) return;
  if (auto meta = std::dynamic_pointer_cast<QuiboMetaMessage>(item)) {
    return services_->notifyQuiboMetaMessage(chat_, meta);
  }
  // The receipt is not sent, so an echo is recognised by its text. If two waiting posts have the
  // same text, the first echo settles the older one. An own message that matches no waiting post
  // is announced like any other.
  auto echoed = std::ranges::find(postQueue_, item->text, &QuiboPostPlayer::text);
  if (item->mine() && echoed != postQueue_.end()) return settle((*echoed)->receipt, true);
  services_->notifyQuiboMessage(chat_, std::static_pointer_cast<QuiboMessage>(item));
}

void QuiboController::settle(int receipt, bool delivered) {
  auto is = [receipt](const auto& post) { return post->receipt == receipt; };
  // Whoever settles a receipt first decides. If the echo has settled post 7 as delivered, the
  // later settle(7, false) from its callback erases nothing and reports nothing.
  if (std::erase_if(postQueue_, is) > 0) services_->notifyQuiboPostStatus(receipt, delivered);
}

void QuiboController::onAck(const Ref<Ack>& ack) {
  // Support can become unavailable just by the passing of time, when its last pulse has expired.
  // No message announces that, so the answer to a poll is the occasion to check.
  if (ack->acked == "QuiboPoolPlayer") checkAvailability();
}

void QuiboController::checkAvailability() {
  bool now = available();
  if (std::exchange(lastAvailableStatus_, now) != now) services_->notifyAvailabilityStatusChange(now);
}

// --- speaking

Ref<QuiboMessage> QuiboController::post(const std::string& text) {
  auto request = make<QuiboPostPlayer>();
  request->text = ZuvController::adjust(text);
  if (!chat_ || !ZuvController::ME->available() || !ZuvController::validate(request->text, MAX_TEXT_LENGTH)) {
    return nullptr;
  }
  // Refuse a support moderator's message if news from the server was lost. The server may have moved him to
  // the chat of another player, who would then get the message.
  if (meAsModerator_ && line_.stale()) return nullptr;
  int receipt = request->receipt = ++ZuvPost::receiptCount;
  // The server confirms a post by returning its message in the answer. If the post is still unconfirmed when
  // the answer has been handled, the server has refused it.
  request->handled = {this, [this, receipt] { settle(receipt, false); }};
  // Queued before sending, so that settle() can find it. If sending fails, the callback goes
  // through the loop, because the caller must get the receipt before it hears of the failure.
  postQueue_.push_back(request);
  if (!send(request)) Loop::ME->post(request->handled);
  ZuvController::ME->setDelay();

  // This copy is only for showing and is not put into chat_. The server's own copy gets there
  // through onItem().
  auto shown = make<QuiboMessage>();
  shown->pid = chat_->pid();
  shown->text = request->text;
  shown->timestamp = ZuvController::ME->remoteProps().now();
  shown->moderator = meAsModerator_;
  shown->receipt = receipt;
  return shown;
}

bool QuiboController::kickoff(const std::string& subject) {
  auto request = make<QuiboKickoff>();
  request->subject = subject;
  if (auto* primary = navigator()->primary()) request->primary = primary->id;
  if (auto* secondary = navigator()->secondary()) request->secondary = secondary->id;
  return ZuvController::ME->available() && send(request);
}

bool QuiboController::zip(int rating) {
  // After a lost answer, a support moderator could close another player's ticket (see `post`).
  if (meAsModerator_ && line_.stale()) return false;
  return ZuvController::ME->available() && send(make<QuiboZipping>(rating));
}

void QuiboController::notifyRead() {
  // Nothing is marked here. The messages become read when a READ event passes through push(), so
  // another call before that sends the notice again.
  if (chat_ && chat_->hasMessageToNotifyRead()) send(make<QuiboReadNotification>(chat_->pid()));
}

}  // namespace varlo
