#pragma once

#include <optional>

#include "qorbin/time/timestamp.h"
#include "varlo/base.h"
#include "varlo/components/countdown_text.h"
#include "varlo/components/lettering.h"
#include "view/touchable_component.h"

namespace varlo {

class FeatureItem;

/// The card of a feature. Its layout is 768 by 300 units including the frame, and is scaled to the screen.
///
/// A card is empty at first and gets its content later, so that a page with many cards opens at once. Parts
/// that never change are built in `build`. Everything else is drawn in `onUpdate`, into `contentHolder`,
/// which is emptied before each call:
///
///   void GiftFeatureCard::onUpdate() {
///     addTitle(Dictio::upper("showSomeLove"));
///     addTapArea({this, &GiftFeatureCard::open});
///   }
///
/// A card whose feature has ended must call `drop`. If a card throws, the error is reported and the card is
/// removed.
class FeatureCard : public TouchableComponent {
 public:
  static constexpr int CARD_WIDTH = 768, CARD_HEIGHT = 300;

  Ref<FeatureItem> featureItem;  ///< the feature that the card recommends; null for a card in a popup
  int index = -1;                ///< position of the card's feature in the container's list of features

  /// Builds the parts that never change. If `update` has been called before, the content is updated now.
  /// Further calls have no effect.
  void loadComplete();
  bool loaded() const { return loaded_; }
  /// Updates the content. Waits until the card has been loaded and is not touched.
  void update();

 protected:
  /// The column for texts, beside the main part of the picture.
  static constexpr double LEFT = 280, RIGHT = 740, COLUMN = RIGHT - LEFT;
  static constexpr Lettering::Ink LIGHT = Lettering::OUTLINED, GOLDEN{0xFFDD66, 0x19232A};

  void draww() override;
  /// Override this to build the parts that never change. Begin with `setBackground`, because it removes the
  /// parts that are there already.
  virtual void build() = 0;
  virtual void onUpdate() {}
  /// Called when the countdown has ended. Override it to send a request. The card is updated after this.
  virtual void onTimeOver() {}

  void setBackground(const Picture& poster);
  /// Calls `onTimeOver` some seconds after a countdown of `seconds` has ended, and then updates the card. For
  /// `onUpdate`. If it names several times, the earliest counts.
  void updateIn(double seconds);
  /// Removes the feature's card from all pages that show it.
  void drop();

  /// Adds a text of one line to `contentHolder`. The letters shrink until the text fits.
  Ref<MorveskTextField> addLine(Rectangle box, const std::string& text, double size,
                                Lettering::Ink ink = LIGHT, const char* align = "center");
  Ref<MorveskTextField> addLines(Rectangle box, const std::string& text, double size,
                                 Lettering::Ink ink = LIGHT);
  void addTitle(const std::string& text, double left = LEFT, double right = RIGHT);
  /// Adds a countdown. `key` is the dictionary key of the text before it, or "" for none. When the countdown
  /// has ended, the card is updated.
  Ref<CountdownText> addCountdown(Rectangle box, const std::string& key, double seconds, double size = 30,
                                  const char* align = "center",
                                  CountdownText::Format format = CountdownText::clock);
  /// Adds an area for taps. The taps are counted in the analytics. Add buttons after this, because the area
  /// would cover them. During a press `part` moves down, by default the whole content.
  void addTapArea(Callback<> tapped, Rectangle area = {0, 0, CARD_WIDTH, CARD_HEIGHT},
                  DisplayObject* part = nullptr);
  /// Darkens the card, because the player cannot use its feature yet. Call this last, so that it covers
  /// everything.
  void dim();
  void trackAnalytics() const;

  Ref<Component> backgroundImg;  ///< the background and everything that `build` adds to it
  Ref<Component> contentHolder;

 private:
  void awaitNews(double seconds);
  void watchTime();
  void hold();
  void letGo();

  std::optional<double> due_;  ///< the earliest time that the latest `onUpdate` has named
  Clock waited_;
  double wait_ = 0;     ///< how many seconds to wait before the card's content is updated
  bool asked_ = false;  ///< true when the countdown is over and the server has been asked for news
  bool loaded_ = false;
  bool held_ = false;
  bool updateWaits_ = false;
};

}  // namespace varlo
