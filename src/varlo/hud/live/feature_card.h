#pragma once

#include "qorbin/time/timestamp.h"
#include "varlo/base.h"
#include "varlo/components/lettering.h"
#include "view/touchable_component.h"

namespace varlo {

class CountdownText;
class FeatureItem;

/// The poster of one feature. It is laid out in 768 by 300 units, frame included, and scaled to the screen.
///
/// A card comes in two steps, so that a page of them opens at once: first as an empty place, then, on its turn,
/// with its content. What never changes it builds in `build`. All else it draws anew from its feature's state in
/// each `onUpdate`, into a `contentHolder` that has just been emptied:
///
///   void GiftFeatureCard::onUpdate() {
///     addTitle(Dictio::upper("showSomeLove"));
///     addTapArea({this, &GiftFeatureCard::open});
///   }
///
/// A card whose feature is over calls `drop`; one that throws is dropped and reported.
class FeatureCard : public TouchableComponent {
 public:
  static constexpr int CARD_WIDTH = 768, CARD_HEIGHT = 300;

  Ref<FeatureItem> featureItem;  ///< null for a card outside of a container
  int index = -1;                ///< of its item in the list

  /// Builds the content; once.
  void loadComplete();
  bool loaded() const { return loaded_; }
  /// Looks at its feature again; before it is loaded, or under a finger, as soon as that is over.
  void update();

 protected:
  /// The column for words, beside the subject of the picture.
  static constexpr double LEFT = 280, RIGHT = 740, COLUMN = RIGHT - LEFT;
  static constexpr Lettering::Ink LIGHT = Lettering::OUTLINED, GOLDEN{0xFFDD66, 0x19232A};

  void draww() override;
  /// Begins with `setBackground`.
  virtual void build() = 0;
  virtual void onUpdate() {}
  /// Its clock has run out. Here a card asks for what only the server can tell; it is updated afterwards.
  virtual void onTimeOver() {}

  void setBackground(const Picture& poster);
  /// Something will have run out by then. An update before that takes its place. While it should be over already, the
  /// card looks again at once, and then every now and then.
  void updateIn(double seconds);
  /// Asks every container to take this feature's card out. The call under way may go on.
  void drop();

  // These add to `contentHolder`.
  /// One line that shrinks until it fits.
  Ref<MorveskTextField> addLine(Rectangle box, const std::string& text, double size,
                                Lettering::Ink ink = LIGHT, const char* align = "center");
  Ref<MorveskTextField> addLines(Rectangle box, const std::string& text, double size,
                                 Lettering::Ink ink = LIGHT);
  void addTitle(const std::string& text, double left = LEFT, double right = RIGHT);
  /// The words of the key, if any, and a clock behind them. When it has run out the card is updated.
  Ref<CountdownText> addCountdown(Rectangle box, const std::string& key, double seconds, double size = 30,
                                  const char* align = "center");
  /// Takes the taps there, which are counted for the feature. Buttons come after it. What gives way under the
  /// finger is that part, or the whole content.
  void addTapArea(Callback<> tapped, Rectangle area = {0, 0, CARD_WIDTH, CARD_HEIGHT},
                  DisplayObject* part = nullptr);
  /// Last of all: the card cannot be used just now.
  void dim();
  void trackAnalytics() const;

  Ref<Component> backgroundImg;  ///< the poster, and what `build` puts on it
  Ref<Component> contentHolder;

 private:
  void watchTime();
  void hold();
  void letGo();

  Clock waited_;
  double wait_ = 0;     ///< seconds until the next look
  bool asked_ = false;  ///< its time was over at the last one
  bool loaded_ = false;
  bool held_ = false;
  bool updateWaits_ = false;
};

}  // namespace varlo
