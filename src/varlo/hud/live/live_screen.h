#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

class FeatureCardsContainer;
class ScrollView;

/// The page with all live cards.
class LiveScreen : public Component {
 protected:
  void draww() override;

 private:
  void fitPage();

  Ref<ScrollView> page_;
  Ref<FeatureCardsContainer> cards_;
};

}  // namespace varlo
