#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace platform {
struct WheelEvent;
}

namespace varlo {

/// Options for a scroll view.
struct ScrollSetup {
  double width = 768;  ///< width of the visible area
  double height = 1024;
  bool bar = true;  ///< shows a scroll bar while the content moves
  std::uint32_t barColor = 0x3558B0;
  bool fromBottom = false;  ///< puts short content at the lower edge
};

/// A scrolling list. It follows the finger, moves on after a fast release, and can be scrolled with the mouse
/// wheel.
///
///   list = addComp(make<ScrollView>(ScrollSetup{.width = 700, .height = 506}), {{X, 34}, {Y, 200}});
///   list->add(createComp<Heading>(), 60);
///   list->addRows(friends.size(), 90, {this, [this](int index, Component& row) { row.addComp(…); }});
///
/// The view sets `y` and `visible` of the rows, and draws only those in sight. Add other things to
/// `content()` and set `contentHeight`.
///
/// When the player begins to drag, the pressed row gets UNHOVER, and neither RELEASE nor CLICK.
class ScrollView : public TouchableComponent {
 public:
  /// Builds the content of a row. Gets the empty row, and its index among the rows of the same `addRows`.
  using Filler = Callback<int, Component&>;

  explicit ScrollView(ScrollSetup setup) : setup_(setup) {}

  /// Adds a row at the end of the list, by default with its own height. If the row is a component, call its
  /// `draw()` first, or it stays empty.
  void add(const Ref<DisplayObject>& row, double height = -1);
  /// Adds rows that are built when they come into sight, and disposed of when they are far away.
  void addRows(std::size_t count, double rowHeight, const Filler& fill);
  /// Adds a row for each of these heights. The rows are built only when they come into sight.
  void addRows(const std::vector<int>& heights, const Filler& fill);
  /// Adds an empty space at the end.
  void addSpace(double height) { contentHeight(contentHeight_ + height); }
  /// Disposes of all rows and of everything in `content()`. The scroll position is kept, so that the list can
  /// be filled again while the player is reading. Call `scrollTo(0)` to return to the top.
  void clear();

  Component& content() { return *content_; }
  double contentHeight() const { return contentHeight_; }
  void contentHeight(double value);
  /// Changes the visible size.
  void resize(double width, double height);
  double windowHeight() const { return setup_.height; }

  /// The scroll position, from 0 to `maxOffset()`.
  double offset() const;
  double maxOffset() const;
  bool atEnd() const { return offset() >= maxOffset() - 1; }
  void scrollTo(double offset, double seconds = 0);
  void scrollToEnd(double seconds = 0) { scrollTo(maxOffset(), seconds); }
  /// True while the player is dragging the content.
  bool dragging() const { return drag_.state == Drag::HOLDING; }

  /// Dispatched when the player has scrolled, by finger, scroll bar or wheel, and while the list moves on by
  /// itself.
  Event<> SCROLLED{"SCROLLED"};

  Rectangle localBounds() const override { return {0, 0, setup_.width, setup_.height}; }
  Rectangle boundsIn(const Matrix& matrix) const override { return matrix.bounds(localBounds()); }
  /// The property VALUE is the scroll position, so that tweens and property lists can set it.
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

  /// How far each notch of the wheel scrolls.
  static constexpr double WHEEL_STEP = 110;

 protected:
  void draww() override;

 private:
  struct Row {
    double top;
    double height;
    Ref<DisplayObject> object;  ///< the row's component; null until the row has been built
    Filler fill;
    int index = 0;
  };
  struct Drag {
    enum State { NONE, UNDECIDED, HOLDING } state = NONE;
    bool byThumb = false;
    Point finger;  ///< where the finger was when the touch began; `offset` is the list's position then
    double offset = 0;
    double movedAt = 0;      ///< time of the last movement, in seconds
    double speed = 0;        ///< how fast the finger moves the list, in units for each second
    double speedBefore = 0;  ///< the speed without the last movement
    /// components that were under the finger when scrolling began; they ignore it until it is lifted, so that
    /// scrolling presses nothing
    std::vector<Weak<TouchableComponent>> left;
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
  Ref<Quad> ground_;  ///< an invisible area that receives touches between the rows
  Ref<Component> content_;
  Ref<TouchableComponent> thumb_;
  std::vector<Row> rows_;
  /// indices of the visible rows, and of rows nearby that are hidden but not disposed of yet
  std::vector<std::size_t> alive_;
  double contentHeight_ = 0;
  /// the scroll position, which `clear` keeps; so it may be beyond the end until the list is filled again
  double offset_ = 0;
  double goal_ = 0;  ///< scroll position at which the current movement will end
  bool byPlayer_ = false;
  Drag drag_;
};

}  // namespace varlo
