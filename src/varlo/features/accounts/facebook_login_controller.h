#pragma once

#include "domain/money/stats_money.h"
#include "platform/core/singleton.h"
#include "varlo/base.h"

namespace varlo {

/// Pays a reward, once, for connecting the account to the social network.
class FacebookLoginController : public Object {
 public:
  static inline Singleton<FacebookLoginController> ME;

  const Ref<CollectableMoney> GRANT = make<CollectableMoney>(0, 200, &StatsAction::FB_FIRST_LOGIN);

  /// Called for each new HUD. The first call checks whether the account is already connected to the social
  /// network. Such an account gets no reward for connecting.
  void initiate();
  void dispose();
  /// Whether a button may offer the reward for connecting the account to the social network. An account that
  /// was already connected at the first welcome gets none.
  bool checkGrant();

 private:
  bool unused() const;
  void onStatus(bool connected);
  void collect();

  bool cameLinked_ = true;  ///< already connected to the social network at the start, so no reward is due
  bool initiated_ = false;
  bool collected_ = false;
};

}  // namespace varlo
