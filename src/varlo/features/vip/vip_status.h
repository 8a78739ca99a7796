#pragma once

#include <optional>

#include "domain/money/stats_money.h"
#include "engine/data/dto.h"
#include "qorbin/time/timestamp.h"
#include "varlo/base.h"

namespace domain {
class Gamee;
}

namespace varlo {

// A VIP level is counted in `stars`, 0 to 4, and shown as a gem. What the player collects, and his texts call
// stars, are `glimlets` here.

/// What a level takes.
class VipCriterium : public ReplyDto {
 public:
  int stars = 0;
  int glimlets = 0;             ///< to reach it
  int maintenanceGlimlets = 0;  ///< to keep it

  void fields(Fields& f) override;
};

class VipCriteria : public ReplyDto {
 public:
  static inline Current<VipCriteria> ME;

  std::vector<Ref<VipCriterium>> list;  ///< from level 1 on

  /// Null outside the list.
  const VipCriterium* retrieve(int position) const;
  void fields(Fields& f) override { f.objects("list", list); }
};

/// Where the player stands. Only level 1 can lapse; that happens by the clock, without a message.
class VipStatus2 : public ReplyDto {
 public:
  static inline Current<VipStatus2> ME;
  /// The status in force; that of a plain player while none has come.
  static const VipStatus2& now();

  int stars = 0;
  bool pendingUpgrade = false;  ///< the server waits for the celebration of the next level
  int levelGlimlets = 0;        ///< towards the next level
  int consumableGlimlets = 0;   ///< to be spent on packages
  int maintenanceGlimlets = 0;  ///< towards keeping level 1

  bool vip() const { return stars > 0; }
  bool opalVip() const { return stars == 4; }
  bool vip1EverActive() const { return star1Date_.has_value(); }
  bool expirable() const { return stars < 2 && vip1EverActive(); }
  /// Below 0 once the time has run out.
  int secsToExpire() const;
  bool expired() const { return expirable() && secsToExpire() <= 0; }
  int daysToExpire() const;

  // Null where there is none.
  const VipCriterium* currentVipCriterium() const { return getVipCriterium(stars - 1); }
  const VipCriterium* nextVipCriterium() const { return getVipCriterium(stars); }
  const VipCriterium* getVipCriterium(int position) const;
  bool canUpgrade() const;
  bool closerToVip2ThanToMaintenance() const;

  void fields(Fields& f) override;

 private:
  std::optional<Date> star1Date_;  ///< when level 1 was first reached
  int secsToExpire_ = 0;           ///< as received
  Timestamp timestamp_;
};

/// Something that glimlets buy: money, or free items of a room.
class VipPackage : public ReplyDto {
 public:
  static constexpr auto COINS = "COINS", CASH = "CASH", EXTRAS = "EXTRAS", CARDS = "CARDS", SPINS = "SPINS";

  int packageId = 0;
  std::string category;
  int stars = 0;     ///< the lowest level that may buy it
  int glimlets = 0;  ///< its price
  Ref<StatsMoney> money;
  int extras = 0;  ///< how many items
  Ref<Gamee> game;

  /// The level that the player lacks for it, or 0. A level 1 that has lapsed is lacking.
  int lockedByStars() const;
  bool hasEnoughGlimlets() const { return VipStatus2::now().consumableGlimlets >= glimlets; }
  bool canBuy() const { return !lockedByStars() && hasEnoughGlimlets(); }

  void fields(Fields& f) override;
};

class VipPackages : public ReplyDto {
 public:
  static inline Current<VipPackages> ME;

  std::vector<Ref<VipPackage>> list;
  Timestamp renewal;  ///< when others are offered

  int secsToGo() const;
  void fields(Fields& f) override;
};

class VipStatus2Request : public DirectRequestDto {};

/// Never sent again: a repeat could be paid twice, or raise the player by two levels.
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

/// The player has another badge.
class VipLabelReset : public DirectRequestDto {
 public:
  explicit VipLabelReset(int label = 0) : DirectRequestDto(label) {}
};

/// Ids of friends who are VIP players, asked for and answered.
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

/// Gives all of these their names on the wire.
void registerVipClasses(AmfAliases& aliases);

}  // namespace varlo
