#pragma once

#include <memory>
#include <string>

#include "mob/base.h"
#include "platform/core/one.h"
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
  /// Something good has happened. After some of these it asks.
  virtual void incrementEventCount() = 0;
  virtual void showRateNow() = 0;
  virtual void showRatingPrompt(const std::string& title, const std::string& description,
                                const std::string& rateNow, const std::string& later,
                                const std::string& never) = 0;
};

/// Picks the moment: something good has happened, and nothing else wants to open by itself any more.
class RateController : public Object {
 public:
  static inline One<RateController> ME;
  static constexpr double DELAY = 5;  ///< seconds

  /// Once; nothing for who has answered for good.
  void initiate(Ref<RateEngine> engine);
  void setRelevantEvent(Event<>& event) { event.listen({this, &RateController::relevantEvent}); }
  void setLockDisabledEvent(Event<>& event) { event.listen({this, &RateController::lockDisabled}); }
  /// From now on the lock is not waited for.
  void disableLockMode() { lockModeDisabled_ = true; }

  /// The player has not answered for good in this run.
  bool waitingForRate() const { return waiting_; }
  void notifyAppActivation();
  void showRatingPrompt(const std::string& title, const std::string& description, const std::string& rateNow,
                        const std::string& later, const std::string& never);

  // What the engine reports.
  void notifyAppRated() { waiting_ = false; }
  void notifyAppRateDeclinedForever() { waiting_ = false; }

 private:
  void relevantEvent();
  void lockDisabled();

  Ref<RateEngine> engine_;
  int shown_ = 0;
  bool relevant_ = false;  ///< something good has happened and waits for its moment
  bool lockModeDisabled_ = false;
  bool waiting_ = true;
};

/// Over the phone's own prompt.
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
  int ignoreLaunches_ = 0;  ///< the prompt itself sends the program to sleep and wakes it
};

}  // namespace mob
