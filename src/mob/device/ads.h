#pragma once

#include <string>

#include "mob/base.h"
#include "platform/core/singleton.h"

namespace mob {

/// A service that shows advertisements.
class AdsEngine : public Object {
 public:
  virtual void displayAd(Callback<const Value&> done) = 0;
  virtual void displayIncentivizedAd(Callback<const Value&> done) = 0;
  /// Answers whether there is an advertisement to show.
  virtual void isAdAvailable(bool rewarded, Callback<const Value&> answer) = 0;
  virtual void setUserId(const std::string& userId) = 0;
  virtual std::string getAdNetworkID() const = 0;
};

/// Passes requests to the advertisement service. Without a service nothing is shown and no callback is
/// called.
class Ads : public Object {
 public:
  static inline Singleton<Ads> ME;

  /// Sets or replaces the service. Null removes it.
  void setEngine(Ref<AdsEngine> engine) { engine_ = std::move(engine); }

  void displayAd(Callback<const Value&> done) {
    if (engine_) engine_->displayAd(std::move(done));
  }
  void displayIncentivizedAd(Callback<const Value&> done) {
    if (engine_) engine_->displayIncentivizedAd(std::move(done));
  }
  void isAdAvailable(bool rewarded, Callback<const Value&> answer = {}) {
    if (engine_) engine_->isAdAvailable(rewarded, std::move(answer));
  }
  void setUserId(const std::string& userId) {
    if (engine_) engine_->setUserId(userId);
  }
  std::string getAdNetworkID() const { return engine_ ? engine_->getAdNetworkID() : ""; }

 private:
  Ref<AdsEngine> engine_;
};

}  // namespace mob
