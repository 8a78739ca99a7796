#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace platform {
struct WheelEvent;
}

namespace varlo {

/// How a scroll view looks.
struct ScrollSetup {
  double width = 768;  ///< of the window through which one looks
  double height = 1024;
  bool bar = true;  ///< a thumb at the right edge, while the content moves
  std::uint32_t barColor = 0x3558B0;
  bool fromBottom = false;  ///< content that is shorter than the window lies at its lower edge
};

/// A window on something long, which follows a finger, coasts on after a fling, and turns with the wheel.
///
///   list = addComp(make<ScrollView>(ScrollSetup{.width = 700, .height = 506}), {{X, 34}, {Y, 200}});
///   list->add(createComp<Heading>(), 60);
///   list->addRows(friends.size(), 90, {this, [this](int index, Component& row) { row.addComp(…); }});
///
/// Rows out of sight are not drawn: the view sets their `y` and `visible`. What does not stand in rows goes
/// into `content()`, and `contentHeight` says how far it reaches.
///
/// A finger that starts to drag has left what it pressed: that hears UNHOVER, and neither RELEASE nor CLICK.
class ScrollView : public TouchableComponent {
 public:
  /// Builds what is in a row: its index among those that were added together, and the empty row.
  using Filler = Callback<int, Component&>;

  explicit ScrollView(ScrollSetup setup) : setup_(setup) {}

  /// Puts a drawn row below the others. Without a height it takes the one that it has now.
  void add(const Ref<DisplayObject>& row, double height = -1);
  /// Rows that are built when they come into sight, and let go of when they are far out of it.
  void addRows(std::size_t count, double rowHeight, const Filler& fill);
  /// The same with a height for each.
  void addRows(const std::vector<int>& heights, const Filler& fill);
  /// Leaves room below what is there.
  void addSpace(double height) { contentHeight(contentHeight_ + height); }
  /// Disposes of the rows and of all else in `content()`. The place stays as far as what comes next allows, so
  /// that a list can be filled anew under the reader's eyes; `scrollTo(0)` goes back to the top.
  void clear();

  Component& content() { return *content_; }
  double contentHeight() const { return contentHeight_; }
  void contentHeight(double value);
  /// Another size of the window.
  void resize(double width, double height);
  double windowHeight() const { return setup_.height; }

  /// How much of the content lies above the window: from 0 to `maxOffset()`.
  double offset() const;
  double maxOffset() const;
  bool atEnd() const { return offset() >= maxOffset() - 1; }
  void scrollTo(double offset, double seconds = 0);
  void scrollToEnd(double seconds = 0) { scrollTo(maxOffset(), seconds); }
  /// While a finger holds the content.
  bool dragging() const { return drag_.state == Drag::HOLDING; }

  /// The player has moved it, by finger, thumb or wheel; also while it coasts.
  Event<> SCROLLED{"SCROLLED"};

  Rectangle localBounds() const override { return {0, 0, setup_.width, setup_.height}; }
  Rectangle boundsIn(const Matrix& matrix) const override { return matrix.bounds(localBounds()); }
  /// VALUE is the offset.
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

  /// How far a notch of the wheel moves any list.
  static constexpr double WHEEL_STEP = 110;

 protected:
  void draww() override;

 private:
  struct Row {
    double top;
    double height;
    Ref<DisplayObject> object;  ///< null while a row with a filler is far away
    Filler fill;
    int index = 0;
  };
  struct Drag {
    enum State { NONE, UNDECIDED, HOLDING } state = NONE;
    bool byThumb = false;
    Point finger;  ///< where it took hold, as the next
    double offset = 0;
    double movedAt = 0;                          ///< in seconds
    double speed = 0;                            ///< units a second
    std::vector<Weak<TouchableComponent>> left;  ///< what was pressed, and is deaf until the finger lifts
  };

  void onTouch(TouchEvent& event);
  void onPress(const Touch& touch);
  void onMove(const Touch& touch);
  void onRelease();
  void takeHold(const Touch& touch);
  void onWheel(WheelEvent& event);
  void glide(double offset, double seconds, bool byPlayer);

  void place(double offset);
  void showRows();
  void showRow(Row& row);
  void placeThumb();
  void flashThumb();
  double thumbHeight() const;

  ScrollSetup setup_;
  Ref<Quad> ground_;  ///< takes the touches between the rows
  Ref<Component> content_;
  Ref<TouchableComponent> thumb_;
  std::vector<Row> rows_;
  std::vector<std::size_t> alive_;  ///< the rows that show, or that were built and are still near
  double contentHeight_ = 0;
  double offset_ = 0;  ///< as asked for: beyond the end while the content is being filled anew
  double goal_ = 0;    ///< of the glide under way
  bool byPlayer_ = false;
  Drag drag_;
};

}  // namespace varlo
