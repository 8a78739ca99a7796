#pragma once

#include "varlo/components/scroll/page_slider.h"
#include "view/animation/frame_clip.h"

namespace varlo {

/// A tab. Subclasses show whether it is selected.
class NavigatorMenuButton : public TouchableComponent {
 public:
  /// `animaTex` are the frames of an animation that is shown beside the label. Without them there is only the
  /// label.
  explicit NavigatorMenuButton(std::string initLabel, int w = 192, int h = 60, std::uint32_t color = 0xFFFFFF,
                               std::vector<Ref<Texture>> animaTex = {})
      : label(std::move(initLabel)), width_(w), height_(h), color_(color), animaTex_(std::move(animaTex)) {}

  virtual bool selected() const { return selected_; }
  virtual void selected(bool value) { selected_ = value; }
  /// Stops the animation beside the tab's label. Its picture stays visible.
  void stopAnim();

  std::string label;  ///< text of the tab; changing it after the tab has been drawn has no effect
  int index = 0;      ///< index in the menu

 protected:
  void draww() override;

  Ref<MorveskTextField> field;  ///< shows the label

 private:
  int width_;
  int height_;
  std::uint32_t color_;
  std::vector<Ref<Texture>> animaTex_;
  Ref<MorveskFrameClip> clip_;
  bool selected_ = false;
};

/// Options for a menu.
struct NavigatorMenuSetup {
  int w = 192;  ///< width of a tab
  int h = 60;
  /// whether the line below the first tab has the colour `firstItemColor` instead of white
  bool firstItemSpecial = false;
  std::uint32_t firstItemColor = 0xFFFFFF;
};

/// Tabs above a page slider, with a line below the selected one. Without a touch screen there are also
/// arrows, and a scroll bar for long pages.
///
/// A subclass makes the tabs in `createButtons` and connects the slider.
class NavigatorMenu : public TouchableComponent {
 public:
  explicit NavigatorMenu(NavigatorMenuSetup setup = {}) : setup_(setup) {}

  void setTab(int index);

  Ref<Quad> bgQuad;

 protected:
  void draww() override;
  virtual void createButtons();
  virtual void changeTab(NavigatorMenuButton* button, const Touch* touch) { setTab(button->index); }

  virtual int getCurrentPage() const = 0;
  virtual int getTotalPages() const = 0;
  virtual void navigatorGotoPage(int page) = 0;

  // The next three functions describe the current page to the scroll bar: whether the page can be scrolled,
  // which object moves then, and how much of that object's height is visible.
  virtual bool hasScroll() const { return false; }
  virtual DisplayObject* getContentToScroll() const { return nullptr; }
  virtual double getHLimit() const { return 0; }
  virtual Point getArrowPosition() const { return {}; }
  virtual Point getScrollPosition() const { return {}; }
  virtual double getScale() const { return 1; }

  std::vector<Ref<NavigatorMenuButton>> buttons;

 private:
  void createArrows();
  Ref<TouchableComponent> createArrow(const Ref<Component>& arrows, const Props& props, int step);
  void createScrollBar();
  void updateArrows();
  void updateScroll();
  void onSliderAction(TouchPhase phase);
  void onThumb(TouchEvent& event);
  double thumbRoom() const;
  void placeThumb(double y);

  NavigatorMenuSetup setup_;
  Ref<Quad> underline_;
  /// arrows; on touch screens they are null, and so is the scroll bar
  Ref<TouchableComponent> left_, right_;
  Ref<Component> scrollBar_;
  Ref<Component> thumb_;
};

}  // namespace varlo
