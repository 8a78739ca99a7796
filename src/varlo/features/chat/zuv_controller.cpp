#include "varlo/features/chat/zuv_controller.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/handshake/echo.h"
#include "domain/player/player_info.h"
#include "engine/remoting/remote_command.h"
#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "qorbin/log/tried.h"
#include "qorbin/statics.h"
#include "varlo/features/accounts/credential_services.h"

namespace varlo {

namespace {

/// Whether the news is that somebody has left a chat.
bool endsMembership(const Dto& news) {
  if (auto* member = dynamic_cast<const ZuvMember*>(&news)) return !member->present();
  auto* message = dynamic_cast<const ZuvMetaMessage*>(&news);
  return message && message->action() == ZuvMetaMessage::LEFT_GROUP;
}

/// Whether the player would do this again if he thought that it has failed. The server may have done it, so
/// the chats must be loaded at once.
bool isDeed(const Dto& request) {
  if (auto* action = dynamic_cast<const ZuvChatAction*>(&request))
    return action->code != ZuvChatAction::READ_NOTIFICATION;
  return dynamic_cast<const ZuvRequest*>(&request) && !dynamic_cast<const ZuvLoad*>(&request);
}

// The chats are loaded so long after the start of the game, when a phone is less busy.
constexpr int FIRST_LOAD_DELAY = 20 * Statics::SECOND;
constexpr int LOAD_PAUSE = 30 * Statics::SECOND;
constexpr int DELAY_WHEN_BACK = 6 * Statics::SECOND;
constexpr int LOOK_FOR_NETWORK = Statics::SECOND / 2;

}  // namespace

// --- its life

bool ZuvController::pidMode() { return Echo::inPidMode(); }

template <class T>
void ZuvController::answerTo(void (ZuvController::*handle)(const Ref<T>&)) {
  services_->getZuvDataHandler().registerCommand<T>(this, [this, handle](const Ref<T>& reply) {
    bool wasAvailable = available();
    line_.answered();
    (this->*handle)(reply);
    if (!wasAvailable && available()) services_->notifyAvailable(true);
  });
}

void ZuvController::initiate() {
  if (!active_ || services_) return;
  services_ = hud()->getZuvClientServices();
  dsource_ = services_->getZuvRemoteDataSource();
  if (!dsource_) Utils::log("dsource cannot be null");
  answerTo(&ZuvController::onProfile);
  answerTo(&ZuvController::onInvitationReply);
  answerTo(&ZuvController::onActivities);
  answerTo(&ZuvController::onChats);
  answerTo(&ZuvController::onLoadCall);
  answerTo(&ZuvController::onRemoteProperties);
  answerTo(&ZuvController::onBountyCollect);
  answerTo(&ZuvController::onProps);
  myself_ = ZuvUser2::create(PlayerInfo::ME->uinfo);
  MorveskRemoteCommand::REMOTE_PROBLEM.listen({this, &ZuvController::onProblem});
  if (services_->shouldActivateZuv()) start();
}

void ZuvController::start() {
  running_ = true;
  companionRides_ = companion && companion->initiate();
  timer_.setMultipleNonStop(POOLING_INTERVAL_MAX, {this, &ZuvController::tick});
  CredentialServices::ME->REPLACE.listen({this, &ZuvController::reset});
  CredentialServices::ME->LEAVING.listen({this, &ZuvController::keepGifts});
  if (MorveskContext::ME->mobile()) {
    UTimer::timeout("ZuvController.reload@initiate", {this, [this] { reload(); }}, FIRST_LOAD_DELAY);
    MorveskContext::ME->platformServices()->registerFacebookStatsChangeListener(
        {this, &ZuvController::onSocialLogin});
    MorveskContext::ME->platformServices()->registerNetworkChangeListener({this, &ZuvController::onNetwork});
  } else {
    reload();
  }
  XInviteController::ME->initiate();
}

/// The player has switched accounts, so remove all data of the old account.
void ZuvController::reset() {
  chats_ = nullptr;
  line_ = {};
  refused_.clear();
  pendingPosts_.clear();
  gifts_.clear();
  claim_ = nullptr;
  endInvitation(false, false);
  if (companion) companion->reset();
  services_->notifyZuvChats(nullptr);
  services_->notifyAvailable(false);
  // Load the chats in the next turn of the main loop, because the data of the new account has arrived only
  // then.
  Loop::ME->post({this, [this] {
                    companionRides_ = companion && companion->initiate();
                    reload(true);
                  }});
}

void ZuvController::onSocialLogin(bool connected) {
  if (!connected || !MorveskContext::ME->platformServices()->fbControllerIsAvailable() || !mayLoad()) {
    return services_->notifyfbStatsChange(connected);
  }
  onfacebookcallback();
  reload();
}

/// When the network is back, loads the chats at once, because the player cannot write before that.
void ZuvController::onNetwork(bool network) {
  if (!std::exchange(network_, network) && network && line_.stale()) reload(true);
}

// --- asking

bool ZuvController::mayLoad() const {
  return !loadedAt_ || DeviceClock::ME->steady() - *loadedAt_ > LOAD_PAUSE;
}

void ZuvController::reload(bool force) {
  if (!dsource_ || !running_) return Utils::log("ZUVCONTROLLER NOT INITIATED");
  if (!force && !mayLoad()) return Utils::log("lastLoadTimestamp:" + std::to_string(*loadedAt_));
  MorveskContext::ME->WELCOME_SEMAPHORE.acquire({this, &ZuvController::load});
}

void ZuvController::load() {
  loadedAt_ = DeviceClock::ME->steady();
  line_.loadSent();
  // the player may have changed his name or account, so update the sender of all later requests
  myself_ = ZuvUser2::create(PlayerInfo::ME->uinfo);
  send(make<ZuvLoad>(), {this, [this] {
                           if (line_.loading()) line_.newsLost();  // the chats have not come
                         }});
}

void ZuvController::notifyAppActivation() {
  reload(true);
  setDelay(DELAY_WHEN_BACK);
}

void ZuvController::setDelay(double delay) {
  if (running_ && std::trunc(delay) != timer_.delay()) timer_.delay(std::trunc(delay));
}

void ZuvController::tick() {
  if (line_.stale()) return reload(true);
  if (!chats_) return;
  setDelay(std::min<double>(POOLING_INTERVAL_MAX, timer_.delay() * INTERVAL_MULTIPLIER));
  if (!line_.mayPoll()) return;
  if (dsource_->send(make<ZuvPool>())) line_.pollSent();
  if (companionRides_) companion->pool();
}

void ZuvController::send(const Ref<ZuvRequest>& request, Callback<bool> ended) {
  request->ended = std::move(ended);
  if (!dsource_) return request->end(false);
  if (refused_.empty() && dsource_->send(request)) return;
  // There was no network when the game has last looked. The refusal makes it look again, so try once more.
  refused_.push_back(request);
  if (refused_.size() == 1)
    UTimer::timeout("ZuvController.send", {this, &ZuvController::sendRefused}, LOOK_FOR_NETWORK);
}

void ZuvController::sendRefused() {
  for (const auto& request : std::exchange(refused_, {})) {
    if (!dsource_->send(request)) request->end(false);
  }
}

void ZuvController::sendDeed(const Ref<ZuvRequest>& request, std::function<bool()> done) {
  send(request, {this, [this, done = std::move(done)](bool answered) {
                   if (!answered) return services_->notifyActionLost();
                   if (done && !done()) services_->notifyActionRefused();
                 }});
}

void ZuvController::requestProfile(const Ref<ZuvUser>& user) {
  auto request = make<ZuvProfileRequest>();
  request->user = user;
  send(request);
}

void ZuvController::onProblem(RemoteDataSource*, const Ref<Dto>& request) {
  setDelay(POOLING_INTERVAL_MAX);
  bool look = isDeed(*request) && !line_.loading();
  if (dynamic_cast<ZuvRequest*>(request.get())) line_.newsLost();
  if (look) reload(true);
  if (dynamic_cast<ZuvPool*>(request.get())) {
    line_.pollLost();
    services_->notifyAvailable(false);
  }
  if (companionRides_) companion->remoteProblemHandler(request);
}

// --- hearing

void ZuvController::onChats(const Ref<ZuvChats>& chats) {
  line_.loaded();
  auto old = std::exchange(chats_, chats);
  for (const auto& chat : chats->chats) keepNewerMessages(old ? old->getChat(chat->chatId) : nullptr, *chat);
  services_->notifyZuvChats(chats);
  for (const auto& chat : chats->chats) tellMissed(old ? old->getChat(chat->chatId) : nullptr, chat);
  services_->resort(chats);
  if (companionRides_) companion->reload();
}

/// Tells the chat's window what is new in a chat, such as a message that arrived while the game was closed.
void ZuvController::tellMissed(const Ref<ZuvChat>& old, const Ref<ZuvChat>& renewed) {
  if (!old) services_->notifyZuvChat(renewed);
  auto last = renewed->lastTextMessage();
  auto known = old ? old->lastTextMessageTimestamp() : std::nullopt;
  if (!last || !last->unread() || (known && known->time >= last->timestamp.time)) return;
  services_->notifyZuvMessage(renewed, last);
}

void ZuvController::tellUnread() {
  for (const auto& chat : chats_->chats) tellMissed(nullptr, chat);
}

/// Copies messages that were written after the server made this list of chats, from the chat's old object to
/// the new one. Such a message may have arrived before the list, and the server does not send it again.
void ZuvController::keepNewerMessages(const Ref<ZuvChat>& old, ZuvChat& renewed) const {
  if (!old || !remoteProps_->serverTime || renewed.chatId == ZuvChat::NO_ID) return;
  for (const auto& message : old->messages) {
    if (message->timestamp.time >= remoteProps_->serverTime->time) renewed.pushMessage(message);
  }
}

void ZuvController::onActivities(const Ref<ZuvRecentActivities>& news) {
  if (news->activities.empty()) return;
  // the chats that are being loaded may be older than this news, so load them again
  if (!chats_) return line_.newsLost();
  setDelay();
  for (const auto& activity : news->activities) {
    Utils::log(logText(activity));
    tried([&] {
      if (auto message = std::dynamic_pointer_cast<ZuvMessage>(activity)) return onMessage(message);
      if (auto member = std::dynamic_pointer_cast<ZuvMember>(activity)) return onMember(member);
      if (auto chat = std::dynamic_pointer_cast<ZuvChat>(activity)) return onChat(chat);
      Utils::log("no activity of a chat");
    });
  }
  services_->resort(chats_);
}

void ZuvController::onMessage(const Ref<ZuvMessage>& message) {
  if (!message->isValid()) return;
  auto chat = chats_->getChat(message->chatId);
  if (!chat) return missChat(*message);
  bool added = chat->pushMessage(message);
  if (added && message->userGenerated() && message->shouldDisplay()) chats_->top(chat);
  if (!checkMyPost(*message) && added) services_->notifyZuvMessage(chat, message);
  checkMyGift(chat, *message);
}

void ZuvController::onMember(const Ref<ZuvMember>& member) {
  auto chat = chats_->getChat(member->chatId, member->zuser.get());
  if (!chat) return missChat(*member);
  chat->setMember(member);
  services_->notifyMember(chat, member);
}

void ZuvController::onChat(const Ref<ZuvChat>& chat) {
  bool unseen = chats_->setChat(chat);
  if (!chats_->chats.contains(chat)) return;
  services_->notifyZuvChat(chat);
  if (!unseen) return;
  for (const auto& message : chat->messages) services_->notifyZuvMessage(chat, message);
}

/// Called for news of a chat that is not in the player's list. The answer with that chat may have been lost,
/// so all chats must be loaded again. But nothing is missing when the player has just left the chat, and the
/// list without it has arrived before this news.
void ZuvController::missChat(Dto& activity) {
  if (endsMembership(activity)) return;
  chats_->dump();
  Utils::logError(MorveskError("chat not found @" + std::string(classOf(activity))), false);
  line_.newsLost();
}

void ZuvController::onLoadCall(const Ref<ZuvLoadCall>&) {
  // Wait for a random time, so that not all players load at the same moment.
  UTimer::timeout("ZuvController.reload@ZuvLoadCall", {this, [this] { reload(); }},
                  Utils::randomReal(5, 20) * Statics::SECOND);
}

void ZuvController::onRemoteProperties(const Ref<ZuvRemoteProperties>& properties) {
  remoteProps_ = properties;
  services_->notifyRemoteProperties();
}

void ZuvController::onProps(const Ref<ZuvProps>& props) {
  // the answer to an earlier change does not have the player's latest one
  if (chats_ && settingsUnderWay_ <= 1) chats_->props = props;
}

}  // namespace varlo
