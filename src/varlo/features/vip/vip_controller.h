#pragma once

#include "qorbin/events/event.h"
#include "varlo/features/vip/vip_status.h"

namespace domain {
class UserInfo;
}

namespace varlo {

/// All that is said with the server about VIP levels and packages.
class VipController : public Object {
 public:
  static inline One<VipController> ME;
  VipController();

  void request();
  /// One at a time. Throws for a package that the player cannot buy.
  void purchasePackage(const Ref<VipPackage>& pack);
  /// Lets the level that waits count. Throws when none does.
  void upgrade();

  int getAvatarLabel(const UserInfo& uinfo) const;
  void setAvatarLabel(UserInfo& uinfo, int label);

  /// The command of the status, the criteria, the packages, and of both confirmations.
  void execute(const Ref<Dto>& message);

  Ref<VipPackage> pendingPackagePurchase;  ///< asked for and not answered
  /// The request did not arrive, or the server sells no such package to this player.
  Event<> PURCHASE_FAILED{"VIP_PURCHASE_FAILED"};

 private:
  void complete(const Ref<VipPackagePurchase>& reply);
  void onPurchaseFailed();
};

}  // namespace varlo
