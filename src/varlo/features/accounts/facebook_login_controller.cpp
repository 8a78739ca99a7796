/*
 * Offers and pays the reward for connecting, with the flag FB_FIRST_LOGIN as the record that it is
 * used up. A change of credentials runs checkGrant and a change of connection runs onStatus.
 * Either may reach collect, which sets the flag, tells the HUD and stops listening.
 */
#include "varlo/features/accounts/facebook_login_controller.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/flags/inventories.h"
#include "domain/money/main_stats.h"
#include "domain/money/reverse_stats.h"
#include "domain/varlo_statics.h"
#include "varlo/features/accounts/credential_services.h"

namespace varlo {

void FacebookLoginController::initiate() {
  // Only the answer at the first HUD counts. For an account that connects later, cameLinked_ stays
  // false, so a second HUD does not take its reward away.
  if (!std::exchange(initiated_, true)) cameLinked_ = !CredentialServices::ME->socialId().empty();
  VarloContext::ME->platformServices()->registerFacebookStatsChangeListener(
      {this, &FacebookLoginController::onStatus});
  CredentialsEvents::ME->UPDATE.listen({this, &FacebookLoginController::checkGrant});
  // Runs after the listeners are set, because collect may remove them at once.
  checkGrant();
}

void FacebookLoginController::dispose() {
  CredentialsEvents::ME->UPDATE.unlisten({this, &FacebookLoginController::checkGrant});
  if (auto* services = VarloContext::ME->platformServices()) {
    services->removeFacebookStatsChangeListener({this, &FacebookLoginController::onStatus});
  }
}

bool FacebookLoginController::unused() const {
  return !collected_ && VarloContext::ME->mobile() && MainStats::ME->ready() &&
         !MainStats::ME->containsFlag(FlagInventory::FB_FIRST_LOGIN);
}

bool FacebookLoginController::checkGrant() {
  if (!unused()) return false;
  if (!VarloContext::ME->facebook()) return VarloContext::ME->platformServices()->fbControllerIsAvailable();
  // An account linked from the start gets the flag without the reward, which ends the offer for
  // it.
  if (cameLinked_) {
    MainStats::ME->produceFlag(FlagInventory::FB_FIRST_LOGIN);
  } else {
    collect();
  }
  return false;
}

void FacebookLoginController::onStatus(bool connected) {
  const auto& context = *VarloContext::ME;
  if (connected && context.platformServices()->fbControllerIsAvailable() && context.facebook() && unused()) {
    collect();
  }
}

void FacebookLoginController::collect() {
  MainStats::ME->produceFlag(FlagInventory::FB_FIRST_LOGIN);
  collected_ = true;
  hud<CreditServices>()->notifyCollectableCredit(GRANT, "fbGrantCollect");
  dispose();
}

}  // namespace varlo
