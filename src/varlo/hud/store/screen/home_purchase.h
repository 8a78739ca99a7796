#pragma once

#include "platform/core/singleton.h"
#include "varlo/components/scroll/page_slider.h"

namespace varlo {

/// The column of cards on the store's first page. This base class keeps the store independent of the features
/// that the cards show.
class DealCards : public Component {
 public:
  /// Reports to the analytics which live cards the store shows.
  virtual void trackAnal() {}
  virtual Point columnSize() const { return {}; }
  /// Dispatched when a card was added or removed.
  Event<> RESIZED{"DEAL_CARDS_RESIZED"};
};

/// Makes the live cards for the store's first page. The app with many rooms sets its own class:
/// `DealCardsMaker::ME.use<…>()`.
class DealCardsMaker : public Object {
 public:
  static inline Singleton<DealCardsMaker> ME;
  /// Makes the column of cards for the store's first page.
  virtual Ref<DealCards> createCards() { return make<DealCards>(); }
};

/// The store's first page: cards with the current offers, and below them the link to support.
class HomePurchase : public SliderContent {
 public:
  /// The page is at least `height` high, so that it fills the space below the store's tabs.
  explicit HomePurchase(int height) : height_(height) {}
  void trackAnal() { featureCards_->trackAnal(); }

 protected:
  void draww() override;

 private:
  void align();

  int height_;
  Ref<Quad> ground_;
  Ref<DealCards> featureCards_;
  Ref<Component> help_;
};

}  // namespace varlo
