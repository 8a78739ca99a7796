#pragma once

#include <map>

#include "platform/core/singleton.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "varlo/features/live/feature_items.h"

namespace varlo {

class FeatureCard;

/// Knows which features have a live card, and makes these cards.
class FeatureCardsController : public Object {
 public:
  static inline Singleton<FeatureCardsController> ME;
  using Maker = Ref<FeatureCard> (*)();
  FeatureCardsController();

  /// Sets or replaces the card of a feature.
  void map(Feature feature, Maker maker) { cards_[feature] = maker; }
  bool hasCard(const FeatureItem& item) const;
  /// Makes an empty card, or null when the feature has none.
  Ref<FeatureCard> getFeatureCard(const Ref<FeatureItem>& item) const;

  /// Dispatched when a feature has ended. All pages then remove its card.
  Event<const Ref<FeatureItem>&> REMOVE_ITEM{"REMOVE_ITEM"};

 private:
  std::map<Feature, Maker> cards_;
};

}  // namespace varlo
