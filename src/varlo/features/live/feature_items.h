#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/one.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace varlo {

/// Everything that the game can tell a player of.
enum class Feature {
  ZivovoItem,
  CrossZaviVBItem,
  DailyDealItem,
  DailyMissionItem,
  DiscoverItem,
  FanpageLikeItem,
  FriendGiftItem,
  InboxxItem,
  InviteItem,
  JackpotFeedItem,
  JamboreeItem,
  LuckySpinItem,
  MarathonItem,
  SorvaneEmailConnectItem,
  SorvaneFacebookConnectItem,
  SorvanePhoneConnectItem,
  MegaSpecialRoundItem,
  PaymentBonusItem,
  PaymentLimitedPromoItem,
  PlayerAddressItem,
  PromoItem,
  PushTokenPendingItem,
  RatingItem,
  ReplayItem,
  SpecialRoundItem,
  TourneyItem,
  VipDealsItem,
  VipExpiredItem,
  VipExpiringItem,
  VipProgramItem,
  VipStoreItem,
  DefaultStoreItem,
};

/// How much a feature wants to be shown just now, in each of four places. Of several numbers one is drawn for each
/// list, so offers take turns; none, or 0, keeps it out.
struct Weights {
  using Odds = std::vector<int>;
  Odds lobby, live, store, storeLabel;
};

/// One feature, as a row of the catalogue in `feature_catalogue.cpp`. It has no state but its last weight.
class FeatureItem : public Object {
 public:
  using Place = Weights::Odds Weights::*;
  struct Row {
    Feature feature;
    const char* name;
    Weights (*weights)();
    bool (*valid)() = nullptr;  ///< null: always
    void (*clicked)() = nullptr;
  };
  static std::span<const Row> catalogue();

  explicit FeatureItem(const Row& row) : row_(row) {}

  Feature feature() const { return row_.feature; }
  std::string_view name() const { return row_.name; }
  /// Drawn anew at each call: `item.weight(&Weights::lobby)`.
  int weight(Place place) const;
  /// False once the feature is gone: its cards go too.
  bool valid() const { return !row_.valid || row_.valid(); }
  void clicked() const;
  /// Counts a tap on its card, where the screen has named itself as the origin.
  void trackAnalytics() const;
  std::string toString() const;

  int lastStoredValue = 0;  ///< its weight in the last list

 private:
  const Row& row_;
};

/// Ranks the items for each place: the heavier first, equal ones by chance. Before the first live reply all lists
/// are empty.
class FeatureItemsController : public Object {
 public:
  static inline One<FeatureItemsController> ME;
  using Items = std::vector<Ref<FeatureItem>>;

  void initiate();

  /// The first few of those that can be shown.
  Items createLobbyList(const std::function<bool(const FeatureItem&)>& showable);
  Items createLiveList() { return createList(&Weights::live); }
  Items createStoreList() { return createList(&Weights::store); }
  Items createStoreLabelList() { return createList(&Weights::storeLabel); }
  /// Null before `initiate`.
  Ref<FeatureItem> getItem(Feature feature) const;

  /// Something behind the items has changed: the cards that show look again.
  void update() { LISTS_UPDATED.dispatch(); }
  Event<> LISTS_UPDATED{"LISTS_UPDATED"};

  std::string toString() const;

 private:
  Items createList(FeatureItem::Place place);

  Items list_;
};

}  // namespace varlo
