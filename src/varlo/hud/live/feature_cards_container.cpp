#include "varlo/hud/live/feature_cards_container.h"

#include <algorithm>

#include "domain/varlo_statics.h"
#include "qorbin/statics.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/hud/live/feature_card.h"
#include "varlo/hud/live/feature_cards_controller.h"

namespace varlo {

namespace {
/// largest part of the page's width that a card fills; without a margin, the card's frame would look cut off
constexpr double WIDEST_CARD = 0.96;
}  // namespace

FeatureCardsContainer::FeatureCardsContainer(List list)
    : FeatureCardsContainer(std::move(list), std::min(VarloStatics::SCALE_MIRSOLEN(), WIDEST_CARD),
                            Statics::TOTAL_W) {}

void FeatureCardsContainer::draww() {
  FeatureItemsController::ME->LISTS_UPDATED.listen({this, &FeatureCardsContainer::updateFeatures});
  FeatureCardsController::ME->REMOVE_ITEM.listen({this, &FeatureCardsContainer::removeItem});
  VarloEvents::ME->LIVE_READY_EVENT.listen({this, &FeatureCardsContainer::addCards});
  addCards();
}

void FeatureCardsContainer::addCards() {
  if (isDisposed()) return;
  containerList_.clear();
  removeChildren(0, -1, true);
  auto items = list_();
  for (std::size_t place = 0; place < items.size(); ++place) {
    auto card = FeatureCardsController::ME->getFeatureCard(items[place]);
    if (!card) continue;
    card->index = static_cast<int>(place);
    card->featureItem = items[place];
    containerList_.push_back(addComp(card, {{SCALE, cardScale_}}));
  }
  align();
  awaitTick();
  RESIZED.dispatch();
}

void FeatureCardsContainer::awaitTick() {
  if (std::ranges::all_of(containerList_, &FeatureCard::loaded)) return;
  delayCall("load", juggler->delayCall({this, &FeatureCardsContainer::loadNext},
                                       VarloStatics::FEATURE_CARD_LOAD_INTERVAL()));
}

void FeatureCardsContainer::loadNext() {
  auto next = std::ranges::find_if_not(containerList_, &FeatureCard::loaded);
  if (next == containerList_.end()) return;
  auto card = *next;
  // The card is not loaded yet, so `update` only requests its content. `loadComplete` then draws the card
  // with this content.
  card->update();
  card->loadComplete();
  MTween->from(card, 0.25, {{ALPHA, 0.3}}, "linear", true);
  awaitTick();
}

/// Updates the cards from top to bottom. If the feature of a card has ended, removes this card and stops
/// there.
void FeatureCardsContainer::updateFeatures() {
  for (const auto& card : std::vector(containerList_)) {
    if (!card->featureItem->valid())
      return FeatureCardsController::ME->REMOVE_ITEM.dispatch(card->featureItem);
    card->update();
  }
}

/// Removes a card. It is disposed of later, because the call may come from the card itself.
void FeatureCardsContainer::removeItem(const Ref<FeatureItem>& item) {
  auto found = std::ranges::find(containerList_, item, &FeatureCard::featureItem);
  if (found == containerList_.end() || isDisposed()) return;
  auto* card = found->get();
  containerList_.erase(found);
  card->hide();
  delayCall2({card, &FeatureCard::dispose}, 0);
  align();
  RESIZED.dispatch();
}

void FeatureCardsContainer::align() {
  using Sizes = VarloStatics;
  auto step = static_cast<int>((Sizes::FEATURE_CARD_HEIGHT + Sizes::FEATURE_CARD_SPACER) *
                               Sizes::ADJUST_MIRSOLEN * cardScale_);
  columnHeight_ = 20;
  for (const auto& card : containerList_) {
    card->pos(static_cast<int>((pageWidth_ - FeatureCard::CARD_WIDTH * cardScale_) / 2), columnHeight_);
    columnHeight_ += step;
  }
}

}  // namespace varlo
