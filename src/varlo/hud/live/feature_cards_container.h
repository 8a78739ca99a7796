#pragma once

#include <functional>
#include <vector>

#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class FeatureCard;
class FeatureItem;

/// A column with the cards of a list. The cards get their content one after the other. They are updated, and
/// removed when their features end. When a link opens a page before the server has sent the list of features, the
/// column is filled as soon as the list arrives.
///
///   cards = page->content().addComp(
///       make<FeatureCardsContainer>([] { return FeatureItemsController::ME->createLiveList(); }));
class FeatureCardsContainer : public TouchableComponent {
 public:
  using List = std::function<std::vector<Ref<FeatureItem>>()>;
  /// For a page that is as wide as the stage. For other pages, use the constructor with `cardScale` and
  /// `pageWidth`.
  explicit FeatureCardsContainer(List list);
  FeatureCardsContainer(List list, double cardScale, int pageWidth)
      : list_(std::move(list)), cardScale_(cardScale), pageWidth_(pageWidth) {}

  const std::vector<Ref<FeatureCard>>& cards() const { return containerList_; }
  /// The height of all cards together, with the space above the first and below the last one.
  int columnHeight() const { return columnHeight_; }
  Event<> RESIZED{"RESIZED"};

 protected:
  void draww() override;

 private:
  void addCards();
  void awaitTick();
  void loadNext();
  void updateFeatures();
  void removeItem(const Ref<FeatureItem>& item);
  void align();

  List list_;
  double cardScale_;
  int pageWidth_;
  std::vector<Ref<FeatureCard>> containerList_;
  int columnHeight_ = 0;
};
using FeatureCardsComp = FeatureCardsContainer;

}  // namespace varlo
