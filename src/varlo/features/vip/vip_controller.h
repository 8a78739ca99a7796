#pragma once

#include "qorbin/events/event.h"
#include "varlo/features/vip/vip_status.h"

namespace domain {
class UserInfo;
}

namespace varlo {

/// The HUD's functions that show news of the VIP club, such as a new level.
class VipServices {
 public:
  virtual void notifyVipStatus(const Ref<VipStatus2>& vip) = 0;
  /// Called when the player has bought a package. `money` is what was in it. It is booked but locked: the
  /// counters do not show it until it is unlocked. It is empty for a package of free rounds.
  virtual void notifyVipPackagePurchase(const StatsMoney& money, const Ref<VipPackagePurchase>& purchase) = 0;
  virtual void notifyVipUpgrade(const Ref<VipUpgrade>& upgrade) = 0;

 protected:
  ~VipServices() = default;
};

/// Handles all messages about VIP levels and packages.
class VipController : public Object {
 public:
  static inline Singleton<VipController> ME;
  VipController();

  void request();
  /// Buys a package. Throws when the player cannot buy it. While an earlier purchase is unanswered, only logs
  /// an error.
  void purchasePackage(const Ref<VipPackage>& pack);
  /// Moves the player up to the next VIP level. Throws when he has not earned it yet.
  void upgrade();

  int getAvatarLabel(const UserInfo& uinfo) const;
  void setAvatarLabel(UserInfo& uinfo, int label);

  /// Handles the server's messages: the VIP status, the requirements of the levels, the packages, and the
  /// confirmations of a new level and of a purchase.
  void execute(const Ref<Dto>& message);

  /// the package that the player is buying, until the server has answered
  Ref<VipPackage> pendingPackagePurchase;
  /// Dispatched when the order for a package did not arrive or the server has refused it.
  Event<> PURCHASE_FAILED{"VIP_PURCHASE_FAILED"};

 private:
  void complete(const Ref<VipPackagePurchase>& reply);
  void onPurchaseFailed();
};

}  // namespace varlo
