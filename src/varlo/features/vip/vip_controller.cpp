#include "varlo/features/vip/vip_controller.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/flags/flags.h"
#include "domain/games/gamee.h"
#include "engine/data/protocol.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/pinger.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/tried.h"
#include "qorbin/log/utils.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/games/inventories.h"
#include "varlo/games/stats_actions.h"

namespace varlo {

VipController::VipController() {
  Ack::ACK_EVENT.listen({this, [this](const Ref<Ack>& ack) {
                           if (ack->acked == "VipPackagePurchase") onPurchaseFailed();
                         }});
  // the server refuses an order of a session that has ended
  CredentialServices::ME->NEW_SESSION.listen({this, &VipController::onPurchaseFailed});
  Pinger::ME->listen({this, [this] {
                        const auto& status = VipStatus2::now();
                        if (status.vip() && status.expired()) request();
                      }});
}

void VipController::request() { DataSourceDispatcher::ME->sendLogin(make<VipStatus2Request>()); }

void VipController::upgrade() {
  if (!VipStatus2::now().pendingUpgrade) throw MorveskError();
  // Remember that the next VIP level has been requested. A second request could raise the player again.
  VipStatus2::ME->pendingUpgrade = false;
  auto request = make<VipUpgradeRequest>();
  // If no answer to the upgrade arrives, ask for the player's VIP level. The server may have raised it all
  // the same.
  request->whenFailed = {this, &VipController::request};
  DataSourceDispatcher::ME->sendLogin(request);
}

int VipController::getAvatarLabel(const UserInfo& uinfo) const {
  return VarloContext::ME->platformServices()->getAvatarLabel(uinfo);
}

void VipController::setAvatarLabel(UserInfo& uinfo, int label) {
  if (getAvatarLabel(uinfo) == label) return;
  VarloContext::ME->platformServices()->setAvatarLabel(uinfo, label);
  DataSourceDispatcher::ME->sendLogin(make<VipLabelReset>(label));
}

void VipController::execute(const Ref<Dto>& message) {
  if (auto criteria = std::dynamic_pointer_cast<VipCriteria>(message)) {
    VipCriteria::ME = criteria;
  } else if (auto packages = std::dynamic_pointer_cast<VipPackages>(message)) {
    VipPackages::ME = packages;
  } else if (auto status = std::dynamic_pointer_cast<VipStatus2>(message)) {
    VipStatus2::ME = status;
    if (auto* bar = hud<VipServices>()) bar->notifyVipStatus(status);
  } else if (auto upgrade = std::dynamic_pointer_cast<VipUpgrade>(message)) {
    if (auto* bar = hud<VipServices>()) bar->notifyVipUpgrade(upgrade);
  } else if (auto purchase = std::dynamic_pointer_cast<VipPackagePurchase>(message)) {
    tried([&] { complete(purchase); });
  } else {
    throw MorveskError(message->toString());
  }
}

// --- packages

void VipController::purchasePackage(const Ref<VipPackage>& pack) {
  if (pendingPackagePurchase) {
    Utils::log(pendingPackagePurchase->toString() + " " + pack->toString());
    return Utils::logError(MorveskError("VipController already processing a purchase"), false);
  }
  if (!pack->canBuy()) throw MorveskError("VipController pack.canBuy:" + pack->toString());
  // The room needs a flag that counts its free balls, cards or spins. Without it, the player would pay and
  // get nothing.
  if (pack->game && !VarloIFlagsInventory::FREE_ITEMS.get(*pack->game)) {
    throw MorveskError("cannot map pack.game:" + pack->game->toString());
  }
  if (!pack->game && !pack->money) throw MorveskError("VipController pendingPackagePurchases");
  pendingPackagePurchase = pack;
  auto request = make<VipPackagePurchaseRequest>(pack->packageId);
  request->whenFailed = {this, &VipController::onPurchaseFailed};
  DataSourceDispatcher::ME->sendLogin(request);
}

void VipController::onPurchaseFailed() {
  pendingPackagePurchase = nullptr;
  PURCHASE_FAILED.dispatch();
}

void VipController::complete(const Ref<VipPackagePurchase>& reply) {
  if (!pendingPackagePurchase) throw MorveskError("VipController pendingPackagePurchases");
  // This is the answer to another purchase. Keep waiting for the answer to the current purchase, which may
  // still come.
  if (pendingPackagePurchase->packageId != reply->packageId) {
    Utils::log(std::to_string(pendingPackagePurchase->packageId) + ":" + std::to_string(reply->packageId));
    throw MorveskError("VipController wrong packages");
  }
  auto pack = std::exchange(pendingPackagePurchase, nullptr);
  Utils::log("pendingPackagePurchase=" + pack->toString());
  if (pack->game) {
    IFlagsController::ME->add(VarloIFlagsInventory::FREE_ITEMS.get(*pack->game), pack->extras);
  } else {
    hud()->addLockedMoney(&VarloStatsAction::VIP_PACKAGES, *pack->money);
  }
  hud<VipServices>()->notifyVipPackagePurchase(pack->game ? StatsMoney() : *pack->money, reply);
}

}  // namespace varlo
