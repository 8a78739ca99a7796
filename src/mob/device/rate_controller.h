#pragma once

#include <memory>
#include <string>

#include "mob/base.h"
#include "platform/core/singleton.h"
#include "qorbin/events/event.h"

namespace platform {
class RatingPrompt;
}

namespace mob {

/// Asks the player to rate the app.
class RateEngine : public Object {
 public:
  virtual void initiate() = 0;
  virtual void notifyAppActivation() = 0;
  /// Called when the player has had luck. After several calls the player is asked to rate the app.
  virtual void incrementEventCount() = 0;
  virtual void showRateNow() = 0;
  virtual void showRatingPrompt(const std::string& title, const std::string& description,
                                const std::string& rateNow, const std::string& later,
                                const std::string& never) = 0;
};

/// Chooses the moment to ask for a rating: after a stroke of luck, when the player rests between two rounds.
class RateController : public Object {
 public:
  static inline Singleton<RateController> ME;
  static constexpr double DELAY = 5;  ///< seconds from the end of a round to the question

  /// Sets and starts the engine that asks for the rating. Call this once. Does nothing if the player has
  /// already rated or refused for good.
  void initiate(Ref<RateEngine> engine);
  void setRelevantEvent(Event<>& event) { event.listen({this, &RateController::relevantEvent}); }
  void setLockDisabledEvent(Event<>& event) { event.listen({this, &RateController::lockDisabled}); }
  /// After this call, the player may be asked for a rating even during a round.
  void disableLockMode() { lockModeDisabled_ = true; }

  /// Whether the player may be asked to rate the app. False if he has already rated it, or refused for good,
  /// since the program started.
  bool waitingForRate() const { return waiting_; }
  /// Call this when the player has come back to the game, or has just won a lot. The engine may ask him again
  /// then, if he has not answered the last time. So it hears of this only when he rests.
  void notifyAppActivation();
  void showRatingPrompt(const std::string& title, const std::string& description, const std::string& rateNow,
                        const std::string& later, const std::string& never);

  // Called by the engine.
  void notifyAppRated() { waiting_ = false; }
  void notifyAppRateDeclinedForever() { waiting_ = false; }

 private:
  void relevantEvent();
  void lockDisabled();
  void ask();

  Ref<RateEngine> engine_;
  int shown_ = 0;
  /// the player has had luck, so he will be asked for a rating at the next good moment
  bool relevant_ = false;
  bool activated_ = false;  ///< `notifyAppActivation` was called, and the engine has not been told yet
  bool lockModeDisabled_ = false;
  bool waiting_ = true;
};

/// Asks the player to rate the app, with the phone's own dialog.
class NativeRateEngine : public RateEngine {
 public:
  NativeRateEngine();
  ~NativeRateEngine() override;

  void initiate() override;
  void notifyAppActivation() override;
  void incrementEventCount() override;
  void showRateNow() override;
  void showRatingPrompt(const std::string& title, const std::string& description, const std::string& rateNow,
                        const std::string& later, const std::string& never) override;

 private:
  std::unique_ptr<RatingPrompt> prompt_;
  /// the dialog itself pauses and resumes the program, which must not count as a new launch
  int ignoreLaunches_ = 0;
};

}  // namespace mob
