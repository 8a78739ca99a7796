#pragma once

#include <vector>

#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class FeatureCard;
class FeatureItem;

/// A column with the cards of a list. The cards get their content one after the other. They are updated, and
/// removed when their features end. No new cards are added later.
///
///   cards = page->content().addComp(make<FeatureCardsContainer>(FeatureItemsController::ME->createLiveList()));
class FeatureCardsContainer : public TouchableComponent {
 public:
  /// For a page that is as wide as the stage. For other pages, use the constructor with `cardScale` and
  /// `pageWidth`.
  explicit FeatureCardsContainer(std::vector<Ref<FeatureItem>> items);
  FeatureCardsContainer(std::vector<Ref<FeatureItem>> items, double cardScale, int pageWidth)
      : items_(std::move(items)), cardScale_(cardScale), pageWidth_(pageWidth) {}

  const std::vector<Ref<FeatureCard>>& cards() const { return containerList_; }
  /// The height of all cards together, with the space above the first and below the last one.
  int columnHeight() const { return columnHeight_; }
  Event<> RESIZED{"RESIZED"};

 protected:
  void draww() override;

 private:
  void awaitTick();
  void loadNext();
  void updateFeatures();
  void removeItem(const Ref<FeatureItem>& item);
  void align();

  std::vector<Ref<FeatureItem>> items_;
  double cardScale_;
  int pageWidth_;
  std::vector<Ref<FeatureCard>> containerList_;
  int columnHeight_ = 0;
};
using FeatureCardsComp = FeatureCardsContainer;

}  // namespace varlo
