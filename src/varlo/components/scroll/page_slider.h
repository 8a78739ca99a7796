#pragma once

#include <set>
#include <typeindex>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace platform {
struct WheelEvent;
}

namespace varlo {

/// A page of a slider. Add the content to `componentHolder`. `bgQuad` defines the page's size.
class SliderContent : public TouchableComponent {
 public:
  Ref<Quad> bgQuad;
  Ref<Component> componentHolder;
  bool verticalScroll = false;  ///< whether a page that is higher than the screen can be scrolled

  /// Whether the page is drawn. This is switched off when the page has moved out of view.
  bool active() const { return active_; }
  void active(bool value);

  /// Called with true when the player has not touched the visible page for 15 seconds, so that the page can
  /// hint at how to turn it. Called with false when the hint must end.
  virtual bool idle() const { return false; }
  virtual void idle(bool) {}

  void render(Painter& painter) override;

 protected:
  void draww() override;

 private:
  bool active_ = true;
};

/// Options for a slider.
struct PageSliderSetup {
  bool horizontal = true;  ///< whether the player can turn the pages by dragging them to the left or right
  int visibleWidth = 768;
  int visibleHeight = 1024;
  int padding = 180;  ///< how far a page must be dragged to get to the next one
  bool masked = true;
  Point maskPosition;
  /// A page can be scrolled up until its lower end reaches this y of the slider. 0 stands for the height of
  /// the screen.
  int bottom = 0;
};

/// Several pages side by side, of which one is visible. The player turns pages by dragging. Pages that are
/// added with `true` can also be scrolled up and down.
///
///   class StorePages : public PageSlider {
///     void draww() override {
///       PageSlider::draww();
///       addPage(make<DealsPage>());
///       addPage(make<CoinsPage>(), true);
///       initSlider();
///     }
///   };
class PageSlider : public TouchableComponent {
 public:
  static constexpr int HORIZONTAL_MOVE_TOLERANCE = 30;
  static constexpr int VERTICAL_MOVE_TOLERANCE = 200;
  /// True while a page of any slider follows the finger.
  static inline bool MOVING = false;
  /// Dispatched when the finger is lifted, with the index of the page that the slider moves to, and the
  /// slider.
  static inline Event<int, PageSlider*> CHANGE_PAGE{"CHANGE_PAGE"};

  explicit PageSlider(PageSliderSetup setup = {}) : setup_(setup) {}

  void addPage(const Ref<SliderContent>& page, bool contentVerticalSlide = false);
  /// Adds a page and scales it to the visible area of the slider.
  void addForceSizePage(const Ref<SliderContent>& page, bool contentVerticalSlide = false);
  /// Lets the player turn and scroll the pages. Call this once, after adding all pages.
  void initSlider();

  void setPage(int page, bool tween = true);
  /// The index of the current page.
  int getPage() const;
  const std::vector<Ref<SliderContent>>& pages() const { return pages_; }

  bool locked = false;  ///< when true, the player can neither turn nor scroll pages

 protected:
  void draww() override;

 private:
  void onTouch(TouchEvent& event);
  void onPress(const Touch& touch);
  void onMove(const Touch& touch);
  void onRelease();
  void onWheel(WheelEvent& event);

  int snappedPage() const;
  double lowestY(const SliderContent& page) const;
  void scroll(SliderContent& page, double y, double seconds = 0.45001);
  /// Moves a page back into its bounds. False when that was not necessary.
  bool springBack(SliderContent& page, double seconds = 0.45001);

  PageSliderSetup setup_;
  Ref<Component> row_;
  std::vector<Ref<SliderContent>> pages_;
  int previousPage_ = -1;

  struct Gesture {
    Ref<SliderContent> page;  ///< the touched page
    int index = 0;
    /// positions when the touch began: of the finger, of the row of pages (`rowX`), and of the touched page
    /// (`pageY`)
    Point finger;
    double rowX = 0;
    double pageY = 0;
    enum { UNDECIDED, HORIZONTAL, VERTICAL } direction = UNDECIDED;
    bool slides = false;  ///< whether the finger has begun to turn pages or to scroll a page
  } gesture_;
  double goal_ = 0;  ///< the y to which a page is being scrolled
  /// when true, a page that stops moving beyond its bounds is moved back into them
  bool fixVertical_ = false;
};

/// Controls all sliders. It chooses which pages are drawn, prevents presses on a page that is being dragged,
/// and tells a page when the player has not touched it for some time.
class PageSliderController : public Object {
 public:
  static inline Singleton<PageSliderController> ME;

  static constexpr double DELAY_ON = 15;
  static constexpr double DELAY_OFF = 3;

  /// Dispatched with MOVED while a page moves, and with ENDED when it has arrived. The touch is null when the
  /// page moves by itself.
  Event<TouchPhase, SliderContent*, const Touch*> ACTION{"PAGE_SLIDER_ACTION"};

  PageSliderController();
  /// Call this when the player has turned `page`. Pages of its class then no longer show him a hint on how to
  /// turn them.
  void addMovedComp(const SliderContent& page) { moved_.insert(typeid(page)); }
  /// Cancels the timers that report an untouched page as idle.
  void reset();

 private:
  void onAction(TouchPhase phase, SliderContent* page);
  void idle(SliderContent* page, bool on);

  std::set<std::type_index> moved_;
  std::vector<Weak<SliderContent>> toDeactivate_;
  Ref<DelayedCall> idleOn_;
  Ref<DelayedCall> idleOff_;
};

}  // namespace varlo
