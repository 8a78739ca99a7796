#pragma once

#include "domain/money/stats_money.h"
#include "platform/core/one.h"
#include "varlo/base.h"

namespace varlo {

/// Pays once for connecting the account to the social network.
class FacebookLoginController : public Object {
 public:
  static inline One<FacebookLoginController> ME;

  const Ref<CollectableMoney> GRANT = make<CollectableMoney>(0, 200, &StatsAction::FB_FIRST_LOGIN);

  /// At the first welcome. The ones after it may bring the link that has earned the reward.
  void initiate();
  void dispose();
  /// Whether a button may still promise the reward. An account that came with its link gives the reward up;
  /// one that has got it since is paid.
  bool checkGrant();

 private:
  bool unused() const;
  void onStatus(bool connected);
  void collect();

  bool cameLinked_ = true;  ///< until the first welcome says otherwise
  bool initiated_ = false;
  bool collected_ = false;
};

}  // namespace varlo
