#include "mob/classes.h"

#include "domain/remote_class_registry.h"
#include "mob/cache/items.h"
#include "mob/device/attribution.h"
#include "mob/device/player_stats.h"
#include "mob/device/push_controller.h"
#include "mob/fb/messages.h"
#include "mob/payments/payments.h"

namespace mob {

void FBRemoteClassRegistry::registerAllClasses() {
  auto& aliases = *AmfAliases::ME;
  if (aliases.aliasOf(typeid(OHello))) return;
  MorveskRemoteClassRegistry::registerAllClasses();
  aliases.add<FBTestPayment>("fbtestpayment");
  aliases.add<OpenCredits>("ocs");
  aliases.add<OHello>("ohello");
}

void MobRemoteClassRegistry::registerAllClasses() {
  auto& aliases = *AmfAliases::ME;
  if (aliases.aliasOf(typeid(MobPlayerProps))) return;
  MorveskRemoteClassRegistry::registerAllClasses();  // "mwb"
  aliases.add<ApplePayment>("ap");
  aliases.add<AmazonPayment>("az");
  aliases.add<AttributionAssociate>("afa");
  aliases.add<CachedUserDumps>("cuds");
  aliases.add<CachedProps>("cachedprops");
  aliases.add<GooglePayment>("gp");
  aliases.add<FBLogin>("fbl");
  aliases.add<MobPlayerStats>("mps");
  aliases.add<PaymentCheckFailed>("pcf");
  aliases.add<PaymentPendingToConsume>("ppc");
  aliases.add<MobPlayerProps>("pprops");
  aliases.add<PushTokenNotification>("ptn");
  aliases.add<PushNotificationRead>("pnr");
}

}  // namespace mob
