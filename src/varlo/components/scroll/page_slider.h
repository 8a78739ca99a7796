#pragma once

#include <set>
#include <typeindex>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace platform {
struct WheelEvent;
}

namespace varlo {

/// A page of a slider. Its content goes into `componentHolder`; `bgQuad` says how far it reaches.
class SliderContent : public TouchableComponent {
 public:
  Ref<Quad> bgQuad;
  Ref<Component> componentHolder;
  bool verticalScroll = false;  ///< a page higher than the screen scrolls

  /// Pages that are not shown stay built and are not drawn.
  bool active() const { return active_; }
  void active(bool value);

  /// Told when nobody has touched the shown page for a while, and again when that is over.
  virtual bool idle() const { return false; }
  virtual void idle(bool) {}

  void render(Painter& painter) override;

 protected:
  void draww() override;

 private:
  bool active_ = true;
};

/// How a slider works.
struct PageSliderSetup {
  bool horizontal = true;  ///< otherwise its pages only scroll
  int visibleWidth = 768;
  int visibleHeight = 1024;
  int padding = 180;  ///< how far a page is dragged before the next one takes its place
  bool masked = true;
  Point maskPosition;
  int bottom =
      0;  ///< where a page ends that is scrolled to its end; 0 is the lower edge of an unscaled screen
};

/// Pages side by side, one on screen. A finger turns them; a page that is higher than the screen scrolls.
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
  /// While a finger moves any slider.
  static inline bool MOVING = false;
  /// After every release: the page, and the slider.
  static inline Event<int, PageSlider*> CHANGE_PAGE{"CHANGE_PAGE"};

  explicit PageSlider(PageSliderSetup setup = {}) : setup_(setup) {}

  void addPage(const Ref<SliderContent>& page, bool contentVerticalSlide = false);
  /// Scales the page to the visible size.
  void addForceSizePage(const Ref<SliderContent>& page, bool contentVerticalSlide = false);
  /// Starts to listen. Called once, when all pages are in.
  void initSlider();

  void setPage(int page, bool tween = true);
  /// The page nearest to where the row is.
  int getPage() const;
  const std::vector<Ref<SliderContent>>& pages() const { return pages_; }

  bool locked = false;  ///< while set, touches do nothing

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
  /// Answers whether the page was out of its bounds.
  bool springBack(SliderContent& page, double seconds = 0.45001);

  PageSliderSetup setup_;
  Ref<Component> row_;
  std::vector<Ref<SliderContent>> pages_;
  int previousPage_ = -1;

  struct Gesture {
    Ref<SliderContent> page;  ///< the one under the finger
    int index = 0;
    Point finger;  ///< at the press, as the next two
    double rowX = 0;
    double pageY = 0;
    bool vertical = false;
    bool decided = false;  ///< whether it is a vertical one
  } gesture_;
  bool fixVertical_ = false;  ///< a page that comes to rest is checked against its bounds
};

/// Looks after all sliders: which pages are drawn, that a slide is no click, and when a page idles.
class PageSliderController : public Object {
 public:
  static inline One<PageSliderController> ME;

  static constexpr double DELAY_ON = 15;
  static constexpr double DELAY_OFF = 3;

  /// MOVED and ENDED, with the page; the touch only while a finger moves it.
  Event<TouchPhase, SliderContent*, const Touch*> ACTION{"PAGE_SLIDER_ACTION"};

  PageSliderController();
  /// Pages of this class never idle again: the player has found out how to turn them.
  void addMovedComp(const SliderContent& page) { moved_.insert(typeid(page)); }
  /// Ends the idling.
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
