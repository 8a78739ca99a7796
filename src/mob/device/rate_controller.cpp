#include "mob/device/rate_controller.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/texts/dictio.h"
#include "mob/device/network_controller.h"
#include "mob/services.h"
#include "platform/device/links.h"
#include "platform/device/rating_prompt.h"
#include "qorbin/log/utils.h"
#include "view/animation/juggler.h"

namespace mob {

void RateController::initiate(Ref<RateEngine> engine) {
  if (!waiting_) return;
  if (engine_) throw MorveskError("already initiated");
  engine_ = std::move(engine);
  engine_->initiate();
}

void RateController::relevantEvent() {
  if (!engine_ || relevant_) return;
  Utils::log("RELEVANT EVENT");
  relevant_ = true;
  if (lockModeDisabled_) lockDisabled();
}

void RateController::lockDisabled() {
  Utils::log("LOCK DISABLED " + logText(relevant_));
  if (relevant_ || activated_) juggler->delayCall({this, &RateController::ask}, DELAY);
}

/// Tells the engine what has happened, upon which it may ask the player. If he plays on already, this waits for
/// the end of the next round.
void RateController::ask() {
  if (!Links::ME->hasStore()) return;  // nobody can rate the app here
  if (!lockModeDisabled_ && hud() && !hud()->canBotherWithAutomaticPopups()) return;
  if (std::exchange(activated_, false)) engine_->notifyAppActivation();
  if (!std::exchange(relevant_, false)) return;
  if (shown_++ == 0) {
    engine_->showRateNow();
  } else {
    engine_->incrementEventCount();
  }
}

void RateController::notifyAppActivation() {
  if (!engine_ || !NetworkController::ME->network()) return;
  activated_ = true;
  ask();
}

void RateController::showRatingPrompt(const std::string& title, const std::string& description,
                                      const std::string& rateNow, const std::string& later,
                                      const std::string& never) {
  if (engine_) engine_->showRatingPrompt(title, description, rateNow, later, never);
}

NativeRateEngine::NativeRateEngine() = default;
NativeRateEngine::~NativeRateEngine() = default;

void NativeRateEngine::initiate() {
  constexpr int LAUNCHES_TO_IGNORE = 3;
  prompt_ = std::make_unique<RatingPrompt>(
      RatingTexts{Dictio::get("rateTitle"), Dictio::get("rateDesc"), Dictio::get("rateNow"),
                  Dictio::get("rateLater"), Dictio::get("rateNever")},
      RatingConditions{.launches = 0, .events = 3, .days = 0, .remindDays = 0});
  prompt_->displayed.listen({this, [this] { ignoreLaunches_ = LAUNCHES_TO_IGNORE; }});
  prompt_->rate.listen({this, [this] {
                          ignoreLaunches_ = 0;
                          RateController::ME->notifyAppRated();
                          MobServices::ME->gotoStore();
                        }});
  prompt_->later.listen({this, [this] {
                           ignoreLaunches_ = 0;
                           prompt_->reset();
                         }});
  prompt_->never.listen({this, [this] {
                           ignoreLaunches_ = 0;
                           RateController::ME->notifyAppRateDeclinedForever();
                         }});
  prompt_->testMode(!MorveskContext::ME->production());
}

void NativeRateEngine::notifyAppActivation() {
  if (ignoreLaunches_ > 0) --ignoreLaunches_;
  if (ignoreLaunches_ == 0) prompt_->countLaunch();
}
void NativeRateEngine::incrementEventCount() { prompt_->countEvent(); }
void NativeRateEngine::showRateNow() {
  for (int i = 0; i < 3; ++i) incrementEventCount();
}
void NativeRateEngine::showRatingPrompt(const std::string& title, const std::string& description,
                                        const std::string& rateNow, const std::string& later,
                                        const std::string& never) {
  prompt_->show({title, description, rateNow, later, never});
}

}  // namespace mob
