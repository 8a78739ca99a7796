#pragma once

#include "platform/core/one.h"
#include "varlo/components/scroll/page_slider.h"

namespace varlo {

/// The column of cards on the store's first page, in the HUD's units, from its upper left corner on. It keeps
/// itself up to date. The cards lead to all features and so stand above the store, which knows them by this face.
class DealCards : public Component {
 public:
  /// Tells the analytics which cards are there.
  virtual void trackAnal() {}
  virtual Point columnSize() const { return {}; }
  /// A card has come or gone.
  Event<> RESIZED{"DEAL_CARDS_RESIZED"};
};

/// Whoever has cards puts his own in its place: `DealCardsMaker::ME.use<…>()`.
class DealCardsMaker : public Object {
 public:
  static inline One<DealCardsMaker> ME;
  /// Not drawn yet.
  virtual Ref<DealCards> createCards() { return make<DealCards>(); }
};

/// The store's first page: the cards of what is on offer just now, and below them the link to support.
class HomePurchase : public SliderContent {
 public:
  /// The height of its place; the page is at least that long.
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
