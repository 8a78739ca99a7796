#pragma once

#include <optional>

#include "domain/money/stats_money.h"
#include "engine/data/dto.h"
#include "qorbin/time/timestamp.h"
#include "varlo/base.h"
#include "varlo/features/vip/vip_levels.h"

namespace domain {
class Gamee;
}

namespace varlo {

// In the code, `stars` is the VIP level, 0 to 4, which the player sees as a gem. What the player collects is
// called "stars" on the screen and `glimlets` in the code.

/// The requirements of a level.
class VipCriterium : public ReplyDto {
 public:
  int stars = 0;
  int glimlets = 0;             ///< glimlets to reach the level
  int maintenanceGlimlets = 0;  ///< glimlets to keep the level

  void fields(Fields& f) override;
};

class VipCriteria : public ReplyDto {
 public:
  static inline Current<VipCriteria> ME;

  std::vector<Ref<VipCriterium>> list;  ///< beginning with level 1

  /// The requirements of the level at `position` in the list, or null. Position 0 is level 1.
  const VipCriterium* retrieve(int position) const;
  void fields(Fields& f) override { f.objects("list", list); }
};

/// The player's VIP status. Only level 1 can expire. This happens by the clock, and `VipController` then asks
/// for the new status.
class VipStatus2 : public ReplyDto {
 public:
  static inline Current<VipStatus2> ME;
  /// The current status. Until one has arrived, that of a player without a level.
  static const VipStatus2& now();

  int stars = 0;
  bool pendingUpgrade = false;  ///< the next level has been reached and waits for its celebration
  int levelGlimlets = 0;        ///< all glimlets collected so far, which lead to the next level
  int consumableGlimlets = 0;   ///< glimlets that can be spent on packages
  int maintenanceGlimlets = 0;  ///< level 1 expires after a time; these glimlets count towards its renewal

  bool vip() const { return stars > 0; }
  bool opalVip() const { return stars == VipLevel::HIGHEST; }
  bool vip1EverActive() const { return star1Date_.has_value(); }
  bool expirable() const { return stars < 2 && vip1EverActive(); }
  /// Seconds until VIP level 1 expires, negative after that. 0 for higher levels, which never expire.
  int secsToExpire() const;
  bool expired() const { return expirable() && secsToExpire() <= 0; }
  int daysToExpire() const;  ///< whole days
  int daysLeft() const;      ///< the days for a text, with the one that has begun

  // The requirements of the current level, the next one, or any other. Null when there is no such level.
  const VipCriterium* currentVipCriterium() const { return getVipCriterium(stars - 1); }
  const VipCriterium* nextVipCriterium() const { return getVipCriterium(stars); }
  const VipCriterium* getVipCriterium(int position) const;
  bool canUpgrade() const;
  bool closerToVip2ThanToMaintenance() const;

  void fields(Fields& f) override;

 private:
  std::optional<Date> star1Date_;  ///< when level 1 was reached for the first time
  int secsToExpire_ = 0;           ///< the received value
  Timestamp timestamp_;
};

/// Something that can be bought with glimlets: money, or free items for a room.
class VipPackage : public ReplyDto {
 public:
  static constexpr auto COINS = "COINS", CASH = "CASH", EXTRAS = "EXTRAS", CARDS = "CARDS", SPINS = "SPINS";

  int packageId = 0;
  std::string category;
  int stars = 0;     ///< the VIP level that is needed to buy the package
  int glimlets = 0;  ///< price
  Ref<StatsMoney> money;
  int extras = 0;  ///< number of items
  Ref<Gamee> game;

  /// The VIP level that the player must still reach to buy this package. 0 when the player's level is high
  /// enough.
  int lockedByStars() const;
  bool hasEnoughGlimlets() const { return VipStatus2::now().consumableGlimlets >= glimlets; }
  bool canBuy() const { return !lockedByStars() && hasEnoughGlimlets(); }

  void fields(Fields& f) override;
};

class VipPackages : public ReplyDto {
 public:
  static inline Current<VipPackages> ME;

  std::vector<Ref<VipPackage>> list;
  Timestamp renewal;  ///< the time at which new packages replace these

  int secsToGo() const;
  void fields(Fields& f) override;
};

class VipStatus2Request : public DirectRequestDto, public Resendable, public WithoutContent {};

/// The base of requests for buying a package with VIP stars, and for a higher VIP level. They are not sent
/// again after a failure, because the server could execute them twice.
class VipOrder : public DirectRequestDto {
 public:
  using DirectRequestDto::DirectRequestDto;
  void failed() override { whenFailed(); }

  Callback<> whenFailed;
};

class VipUpgradeRequest : public VipOrder {};
class VipUpgrade : public ReplyDto {};

class VipPackagePurchaseRequest : public VipOrder {
 public:
  explicit VipPackagePurchaseRequest(int packageId = 0) : VipOrder(packageId) {}
};
class VipPackagePurchase : public ReplyDto {
 public:
  int packageId = 0;
  void fields(Fields& f) override { f.int32("packageId", packageId); }
};

/// Tells the server which VIP badge the player has put on his profile picture, and in which corner.
class VipLabelReset : public DirectRequestDto {
 public:
  explicit VipLabelReset(int label = 0) : DirectRequestDto(label) {}
};

/// Asks which of these friends are VIP players. `FilteredVips` is the answer.
class FilteredVipsRequest : public DirectRequestDto {
 public:
  FilteredVipsRequest() : DirectRequestDto(Value()) {}
  explicit FilteredVipsRequest(Value::List friends) : DirectRequestDto(std::move(friends)) {}
};
class FilteredVips : public ReplyDto {
 public:
  std::vector<Value> friends;
  void fields(Fields& f) override { f.values("friends", friends); }
};

/// Registers the names of all VIP messages.
void registerVipClasses(AmfAliases& aliases);

}  // namespace varlo
