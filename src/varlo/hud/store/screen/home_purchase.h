#pragma once

#include "platform/core/one.h"
#include "varlo/components/scroll/page_slider.h"

namespace varlo {

/// The column of cards on the store's first page, in the HUD's units. It updates itself. The store knows only
/// this base class, because the cards depend on all features.
class DealCards : public Component {
 public:
  /// Reports the visible cards to the analytics.
  virtual void trackAnal() {}
  virtual Point columnSize() const { return {}; }
  /// Dispatched when a card was added or removed.
  Event<> RESIZED{"DEAL_CARDS_RESIZED"};
};

/// Makes the cards. The app with many rooms sets its own class: `DealCardsMaker::ME.use<…>()`.
class DealCardsMaker : public Object {
 public:
  static inline One<DealCardsMaker> ME;
  /// Makes the column of cards for the store's first page.
  virtual Ref<DealCards> createCards() { return make<DealCards>(); }
};

/// The store's first page: cards with the current offers, and below them the link to support.
class HomePurchase : public SliderContent {
 public:
  /// `height` is the visible height, which is also the page's smallest height.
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
