#pragma once

#include <map>

#include "platform/core/one.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "varlo/features/live/feature_items.h"

namespace varlo {

class FeatureCard;

/// Knows which card shows which feature. Half of the features have none.
class FeatureCardsController : public Object {
 public:
  static inline One<FeatureCardsController> ME;
  using Maker = Ref<FeatureCard> (*)();
  FeatureCardsController();

  /// In the place of the card that the feature had.
  void map(Feature feature, Maker maker) { cards_[feature] = maker; }
  bool hasCard(const FeatureItem& item) const;
  /// A new one, empty and without its item; or null.
  Ref<FeatureCard> getFeatureCard(const Ref<FeatureItem>& item) const;

  /// Every container drops its card of that item.
  Event<const Ref<FeatureItem>&> REMOVE_ITEM{"REMOVE_ITEM"};

 private:
  std::map<Feature, Maker> cards_;
};

}  // namespace varlo
