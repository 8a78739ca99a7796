#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/singleton.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace varlo {

/// All features that the game can recommend to the player.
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

/// Numbers that tell how important a feature is now for the lobby, the page with all live cards, the store
/// and the store's button. Without a number, or with 0, the feature is not shown there. If there are several
/// numbers, one is chosen at random, so that offers alternate.
struct Weights {
  using Odds = std::vector<int>;
  Odds lobby, live, store, storeLabel;
};

/// Something that the game can recommend to the player, such as a mission or an offer. Each is defined by a
/// row in `feature_catalogue.cpp`.
class FeatureItem : public Object {
 public:
  using Place = Weights::Odds Weights::*;
  struct Row {
    Feature feature;
    const char* name;
    Weights (*weights)();
    bool (*valid)() = nullptr;  ///< null means always
    void (*clicked)() = nullptr;
  };
  static std::span<const Row> catalogue();

  explicit FeatureItem(const Row& row) : row_(row) {}

  Feature feature() const { return row_.feature; }
  std::string_view name() const { return row_.name; }
  /// How important the feature is now for one of the four lists, such as the lobby's:
  /// `item.weight(&Weights::lobby)`. For some features the number is random, so that the lists vary.
  int weight(Place place) const;
  /// False when the feature is no longer available. Its cards are then removed.
  bool valid() const { return !row_.valid || row_.valid(); }
  void clicked() const;
  /// Reports to the analytics that the player has tapped the feature's card.
  void trackAnalytics() const;
  std::string toString() const;

  int lastStoredValue = 0;  ///< weight in the last list

 private:
  const Row& row_;
};

/// Makes the lists of recommended features for the lobby, the live page, the store and its button. The most
/// important ones come first, and equal ones are in random order. The lists are empty before the first
/// `LiveReply`.
class FeatureItemsController : public Object {
 public:
  static inline Singleton<FeatureItemsController> ME;
  using Items = std::vector<Ref<FeatureItem>>;

  void initiate();

  /// The most important features for the lobby: the first few that `showable` accepts.
  Items createLobbyList(const std::function<bool(const FeatureItem&)>& showable);
  Items createLiveList() { return createList(&Weights::live); }
  Items createStoreList() { return createList(&Weights::store); }
  Items createStoreLabelList() { return createList(&Weights::storeLabel); }
  /// Returns the item that recommends this feature to the player. Null before `initiate`.
  Ref<FeatureItem> getItem(Feature feature) const;

  /// Call this when the data of an item has changed. Updates the visible cards.
  void update() { LISTS_UPDATED.dispatch(); }
  Event<> LISTS_UPDATED{"LISTS_UPDATED"};

  std::string toString() const;

 private:
  Items createList(FeatureItem::Place place);

  Items list_;
};

}  // namespace varlo
