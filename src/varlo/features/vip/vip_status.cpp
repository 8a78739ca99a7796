/*
 * Reads and writes the messages about VIP levels and packages, and works out what the latest ones
 * mean for the player now. The rest of level 1's term arrives as a number of seconds and is then
 * counted down locally, so a status can expire without a new message. Packages are checked against
 * this same current status.
 */
#include "varlo/features/vip/vip_status.h"

#include "domain/games/gamee.h"
#include "qorbin/statics.h"

namespace varlo {

// --- levels

void VipCriterium::fields(Fields& f) {
  f.int32("stars", stars);
  f.int32("glimlets", glimlets);
  f.int32("maintenanceGlimlets", maintenanceGlimlets);
}

const VipCriterium* VipCriteria::retrieve(int position) const {
  return position >= 0 && position < std::ssize(list) ? list[position].get() : nullptr;
}

const VipStatus2& VipStatus2::now() {
  static const VipStatus2 plain;
  return ME ? *ME : plain;
}

int VipStatus2::secsToExpire() const {
  if (!expirable()) return 0;
  // With 90 seconds received and 30 elapsed, this gives 60. Fractions are cut off, so `expired()`
  // already holds during the last second.
  return static_cast<int>((secsToExpire_ * Statics::SECOND - timestamp_.elapsed()) / Statics::SECOND);
}

int VipStatus2::daysToExpire() const {
  return static_cast<int>(secsToExpire() * Statics::SECOND / Statics::DAY);
}

int VipStatus2::daysLeft() const {
  // Rounds up, while `daysToExpire` rounds down: 36 hours give 2 here and 1 there.
  return static_cast<int>((secsToExpire() * Statics::SECOND + Statics::DAY - 1) / Statics::DAY);
}

const VipCriterium* VipStatus2::getVipCriterium(int position) const {
  // The highest level has no next one. Level 0 asks for its own entry with -1, which `retrieve`
  // turns into null.
  return position < VipLevel::HIGHEST && VipCriteria::ME ? VipCriteria::ME->retrieve(position) : nullptr;
}

bool VipStatus2::canUpgrade() const {
  const auto* next = nextVipCriterium();
  return next && levelGlimlets >= next->glimlets;
}

bool VipStatus2::closerToVip2ThanToMaintenance() const {
  const auto *first = getVipCriterium(0), *second = getVipCriterium(1);
  if (!expirable() || expired() || !first || !second) return false;
  // Compares what is missing: with 700 of 1000 for level 2 and 100 of 500 for the renewal, 300 <
  // 400 gives true. A tie gives false.
  return std::int64_t{second->glimlets} - levelGlimlets <
         std::int64_t{first->maintenanceGlimlets} - maintenanceGlimlets;
}

void VipStatus2::fields(Fields& f) {
  f.int32("stars", stars);
  f.boolean("pendingUpgrade", pendingUpgrade);
  f.int32("levelGlimlets", levelGlimlets);
  f.int32("consumableGlimlets", consumableGlimlets);
  f.date("star1Date", star1Date_);
  // The next two values are transferred only under this condition, so the date and the level must
  // be read before it.
  if (star1Date_ && stars <= 1) {
    f.int32("maintenanceGlimlets", maintenanceGlimlets);
    f.int32("secsToExpire", secsToExpire_);
  }
  if (!f.reading()) return;
  // the level is limited to the known ones, because all screens use it as an index
  stars = std::clamp(stars, 0, 4);
  timestamp_.reset();
}

// --- packages

int VipPackage::lockedByStars() const {
  const auto& status = VipStatus2::now();
  // An expired level counts as none, so even a package for level 1 is locked again.
  return stars > (status.expired() ? 0 : status.stars) ? stars : 0;
}

void VipPackage::fields(Fields& f) {
  f.int32("packageId", packageId);
  f.text("category", category);
  f.int32("stars", stars);
  f.int32("glimlets", glimlets);
  f.object("money", money);
  f.int32("extras", extras);
  if (f.reading()) {
    game = Gamee::read(f.input());
  } else {
    f.object("game", game);
  }
}

int VipPackages::secsToGo() const {
  return static_cast<int>(std::max<std::int64_t>(renewal.getRemaining(Statics::SECOND), 0));
}

void VipPackages::fields(Fields& f) {
  f.objects("list", list);
  if (!f.reading()) return;
  // Afterwards no entry is null, so the list can be walked without checks.
  std::erase(list, nullptr);
  renewal = Timestamp::fromInputToGo(f.input(), Statics::SECOND);
}

void registerVipClasses(AmfAliases& aliases) {
  aliases.add<VipStatus2>("vip2");
  aliases.add<VipStatus2Request>("vipr2");
  aliases.add<VipCriteria>("vca");
  aliases.add<VipCriterium>("vc");
  aliases.add<VipPackage>("vp");
  aliases.add<VipPackages>("vps");
  aliases.add<VipUpgrade>("vipu");
  aliases.add<VipUpgradeRequest>("vipur");
  aliases.add<VipPackagePurchase>("vipp");
  aliases.add<VipPackagePurchaseRequest>("vippr");
  aliases.add<VipLabelReset>("viplr");
  aliases.add<FilteredVips>("fv");
  aliases.add<FilteredVipsRequest>("fvr");
}

}  // namespace varlo
