/*
 * Keeps the current promo and the player's progress in step with the server. The poll asks for the
 * promo at intervals, onPromo stores it, kicks report what the player does, and onScores measures
 * each answer against the scores held before. A prize passes through collect, which notes it in
 * prizes_ and collecting_, and is booked in onCollected. The promo's id ties this together: when
 * it changes, scores, tallies and kicked tasks start anew.
 */
#include "varlo/features/missions/promo_controller.h"

#include "engine/remoting/data_handler.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/utils.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/missions/mission_kick_processor.h"

namespace varlo {

// --- what is sent

void PromoController::poll(int tick) {
  if (tick % CYCLE != 0) return;
  int cycle = tick / CYCLE;
  // A running or imminent promo is requested in each cycle. Otherwise a request goes out in cycles
  // divisible by CYCLES_WITHOUT and, with a promo held, also in those divisible by CYCLES_HELD.
  if (cycle % CYCLES_WITHOUT == 0 || running() || imminent() || (promo_ && cycle % CYCLES_HELD == 0))
    request();
}

void PromoController::checkRequest() {
  if (promo_ && promo_->expired()) request();
}

void PromoController::startOver() {
  // kicked_ and tallies_ need no reset here: with promo_ null, onPromo clears them when the next
  // promo comes.
  promo_ = nullptr;
  scores_ = nullptr;
  prizes_ = {};
  collecting_.reset();
  request();
}

void PromoController::addKickers(MissionKickProcessor& processor) {
  for (const auto& task : promo_->tasks) {
    processor.add(*task, {this, [this, task](int count) { kick(*task, count); }});
  }
}

void PromoController::kick(const PromoTask& task, int count) {
  if (sendKick(make<PromoKick>(task.taskId, count), &tallies_[task.taskId])) kicked_.insert(task.taskId);
}

void PromoController::collect(const Ref<Promo>& promo) {
  if (!promo) throw MorveskError("no promo");
  if (!promo_ || promo->id != promo_->id || !accomplished() || collected() || collecting()) {
    Utils::log(promo->toString() + " collecting=" + logText(collecting()));
    throw MorveskError("already collected");
  }
  prizes_.request(promo);
  collecting_ = promo->id;
  auto request = make<PromoCollect>(promo->id);
  request->whenOver = {this, [this, id = promo->id] {
                         // The ids are compared because this request may end after a later one has
                         // begun. If promo 7 was requested, then startOver ran and promo 8 was
                         // requested, the end of 7 must leave the mark of 8.
                         if (collecting_ == id) collecting_.reset();
                       }};
  send(request);
}

// --- what comes

void PromoController::registerReplies(DataHandler& engine) {
  engine.registerCommand<Promo>(this, &PromoController::onPromo)
      .registerCommand<PromoScores>(this, &PromoController::onScores)
      .registerCommand<PromoCollected>(this, &PromoController::onCollected)
      .registerCommand<PromoFeed>(this, &PromoController::onFeed);
}

void PromoController::onPromo(const Ref<Promo>& promo) {
  if (!promo_ || promo_->id != promo->id) {
    scores_ = nullptr;
    kicked_.clear();
    tallies_.clear();
  }
  promo_ = promo;
  MissionKickProcessor::ME->update();
  if (const auto& chats = ZuvController::ME->chats()) {
    auto ids = chats->contactIds();
    send(make<PromoFeedRequest>(promo->id, Value::List(ids.begin(), ids.end())));
  }
}

void PromoController::onScores(const Ref<PromoScores>& scores) {
  // The promo may have ended, or another account may have taken over, before this answer has come.
  if (!promo_ || scores->promoId != promo_->id) return Utils::log("of another promo: " + scores->toString());
  if (RemoteContext::ME->answersFormerSession)
    return Utils::log("of the last session: " + scores->toString());
  Ref<PromoTask> advanced;
  for (std::size_t step = 0; step < promo_->tasks.size(); ++step) {
    // Without earlier scores the whole count is a gain; with 3 before and 5 now the gain is 2. So
    // scores_ may be replaced only after this loop.
    int gained = scores->at(step).count - (scores_ ? scores_->at(step).count : 0);
    if (gained < 0) return;  // ignore this answer, because a newer one has arrived before it
    if (gained > 0 && kicked_.contains(promo_->tasks[step]->taskId)) advanced = promo_->tasks[step];
  }
  scores_ = scores;
  PROMO_UPDATE_EVENT.dispatch(promo_, advanced != nullptr, advanced);
  for (std::size_t step = 0; step < promo_->tasks.size(); ++step) {
    const auto& task = promo_->tasks[step];
    int missing = tallies_[task->taskId].compare(scores->at(step).count);
    if (missing > 0 && !scores->accomplished) kick(*task, missing);
  }
}

void PromoController::onCollected(const Ref<PromoCollected>& collected) {
  // A null from confirm ends the method before anything is booked. The prize comes from the promo
  // that confirm returns, since promo_ may be another one by now.
  auto promo = prizes_.confirm(collected->promoId);
  if (!promo) return Utils::log("already collected: " + collected->toString());
  book(*promo->prize);
  PROMO_UPDATE_EVENT.dispatch(promo_, false, nullptr);
  services().notifyPromoCollect(promo);
}

void PromoController::onNone(std::string_view className) {
  if (className == "Promo" || className == "PromoScores")
    PROMO_UPDATE_EVENT.dispatch(nullptr, false, nullptr);
}

}  // namespace varlo
