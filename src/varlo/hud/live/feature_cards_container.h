#pragma once

#include <vector>

#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class FeatureCard;
class FeatureItem;

/// A column of the cards of one ranked list, in the middle of the page's width. They get their content one after
/// the other, follow their features and leave when those are over; none joins later.
///
///   cards = page->content().addComp(make<FeatureCardsContainer>(FeatureItemsController::ME->createLiveList()));
class FeatureCardsContainer : public TouchableComponent {
 public:
  /// For a page in the units of the stage.
  explicit FeatureCardsContainer(std::vector<Ref<FeatureItem>> items);
  FeatureCardsContainer(std::vector<Ref<FeatureItem>> items, double cardScale, int pageWidth)
      : items_(std::move(items)), cardScale_(cardScale), pageWidth_(pageWidth) {}

  const std::vector<Ref<FeatureCard>>& cards() const { return containerList_; }
  /// With the room above the first card and below the last.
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
