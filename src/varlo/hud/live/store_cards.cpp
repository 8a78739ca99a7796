/*
 * Puts the column of feature cards into the store in the shape of DealCards. The column is created
 * in draww, so the size and the tracking can be asked for only after that. A RESIZED of the column
 * is passed on as one of the StoreCards, whose listeners can then read the new columnSize.
 */
#include "varlo/hud/live/store_cards.h"

#include "engine/analytics/analytics.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/hud/live/feature_card.h"
#include "varlo/hud/live/feature_cards_container.h"

namespace varlo {

namespace {

class StoreCards : public DealCards {
 public:
  void trackAnal() override {
    for (const auto& card : column_->cards()) {
      // Sends one event for each card in the column at the time of the call.
      Analytics::ME->track(
          AnalEvent("FEATURE_LOBBY").withStrParam("feature_item", std::string(card->featureItem->name())));
    }
  }
  Point columnSize() const override { return {FeatureCard::CARD_WIDTH, 1.0 * column_->columnHeight()}; }

 protected:
  void draww() override {
    // the scale is 1, because the store scales the whole page that contains the cards
    column_ = addComp(make<FeatureCardsContainer>(
        [] { return FeatureItemsController::ME->createStoreList(); }, 1, FeatureCard::CARD_WIDTH));
    column_->RESIZED.listen({this, [this] { RESIZED.dispatch(); }});
  }

 private:
  Ref<FeatureCardsContainer> column_;
};

}  // namespace

Ref<DealCards> StoreCardsMaker::createCards() { return make<StoreCards>(); }

}  // namespace varlo
