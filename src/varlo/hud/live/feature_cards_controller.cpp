/*
 * Maps each kind of feature to a function that makes its card, and decides whether an item gets a
 * card at all. `FeatureCardsContainer` asks for a card per item, skips null results, and sets the
 * item and index on the card itself.
 */
#include "varlo/hud/live/feature_cards_controller.h"

#include "domain/player/player_info.h"
#include "varlo/hud/live/cards/daily_mission_card.h"
#include "varlo/hud/live/cards/jackpot_card.h"
#include "varlo/hud/live/cards/marathon_card.h"
#include "varlo/hud/live/cards/promo_card.h"
#include "varlo/hud/live/cards/round_cards.h"
#include "varlo/hud/live/cards/tourney_card.h"
#include "varlo/hud/live/offers/invitation_cards.h"
#include "varlo/hud/live/offers/payment_cards.h"
#include "varlo/hud/live/offers/spin_cards.h"
#include "varlo/hud/live/offers/zivovo_card.h"

namespace varlo {

namespace {
// Gives the factories one common signature, returning the base type, so that they fit into the
// same map whatever card they make.
template <class Card>
Ref<FeatureCard> newCard() {
  return make<Card>();
}
}  // namespace

// A feature missing from this table gets no card, so a new kind of card must be entered here.
FeatureCardsController::FeatureCardsController()
    : cards_{
          {Feature::ZivovoItem, newCard<ZivovoFeatureCard>},
          {Feature::DailyDealItem, newCard<BonusSpinFeatureCard>},
          {Feature::DailyMissionItem, newCard<DailyMissionFeatureCard>},
          {Feature::FriendGiftItem, newCard<GiftFeatureCard>},
          {Feature::InboxxItem, newCard<InboxFeatureCard>},
          {Feature::JackpotFeedItem, newCard<JackpotFeedFeatureCard>},
          {Feature::LuckySpinItem, newCard<LuckySpinFeatureCard>},
          {Feature::MarathonItem, newCard<MarathonFeatureCard>},
          {Feature::MegaSpecialRoundItem, newCard<MegaTreasureFeatureCard>},
          {Feature::PaymentBonusItem, newCard<PaymentBonusFeatureCard>},
          {Feature::PaymentLimitedPromoItem, newCard<PaymentLimitedFeatureCard>},
          {Feature::PromoItem, newCard<PromoFeatureCard>},
          {Feature::SpecialRoundItem, newCard<SpecialRoundFeatureCard>},
          {Feature::TourneyItem, newCard<TourneyFeatureCard>},
          {Feature::VipDealsItem, newCard<VipDealsFeatureCard>},
          {Feature::VipStoreItem, newCard<VipStoreFeatureCard>},
      } {}

// The lucky spin is withheld from blocked players although the table has a card for it.
bool FeatureCardsController::hasCard(const FeatureItem& item) const {
  if (item.feature() == Feature::LuckySpinItem && PlayerInfo::ME->blocked) return false;
  return cards_.contains(item.feature());
}

Ref<FeatureCard> FeatureCardsController::getFeatureCard(const Ref<FeatureItem>& item) const {
  // `hasCard` has confirmed the entry, so `at` does not throw. Each call makes a new card, so two
  // pages showing the same item do not share one.
  return item && hasCard(*item) ? cards_.at(item->feature())() : nullptr;
}

}  // namespace varlo
