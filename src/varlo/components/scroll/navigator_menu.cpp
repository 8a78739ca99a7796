/*
 * Draws a strip of tabs with a sliding underline and, off mobile, page arrows and a draggable
 * scroll bar. `draww` builds the background, calls `createButtons`, and adds the underline last.
 * Arrow clicks ask the subclass to change page, and the thumb moves the content that the subclass
 * names. In the other direction, the sliders' shared ACTION signal refreshes arrows and thumb once
 * a page has come to rest.
 */
#include "varlo/components/scroll/navigator_menu.h"

#include <algorithm>
#include <cmath>

#include "domain/context/context.h"
#include "domain/varlo_statics.h"
#include "varlo/assets/common_assets.h"

namespace varlo {

namespace {
constexpr double TRACK = 508;
constexpr double TRACK_TOP = 12;
}  // namespace

// --- a tab

void NavigatorMenuButton::draww() {
  addQuad(width_, height_, 0xFFFFFF, {{ALPHA, 0.01}});
  field = addText(width_, height_, label, "BoogalooRegular",
                  {{FONT_SIZE, 36}, {COLOR, color_}, {RESIZE_OFFSET, true}});
  // The label makes room for the animation: it starts at 50 and is 142 wide, which together fill
  // the default tab width of 192.
  if (animaTex_.empty()) return;
  field->x(50);
  field->width(142);
  clip_ = addMovie(animaTex_, {{CENTER_PIVOTS, true},
                               {SCALE, 0.8},
                               {X, 28},
                               {Y, 28 * VarloStatics::ADJUST_MIRSOLEN * VarloStatics::SCALE_MIRSOLEN()}});
  playAnima(clip_);
}

void NavigatorMenuButton::stopAnim() {
  if (!clip_) return;
  stop(clip_);
  clip_->visible(true);
}

// --- the menu

void NavigatorMenu::draww() {
  bgQuad = addQuad(768, setup_.h, 0x000000, {{ALPHA, 0.2}});
  createButtons();
  // The underline does not exist while `createButtons` runs, so a subclass must not call `setTab`
  // from there once it has added tabs.
  underline_ = addQuad(setup_.w, 5, 0xFFFFFF, {{Y, setup_.h - 5}, {BLEND_MODE, "none"}, {VISIBLE, false}});
}

// An override has to call this version to get arrows, a scroll bar and their updates.
void NavigatorMenu::createButtons() {
  if (MorveskContext::ME->mobile()) return;
  createArrows();
  createScrollBar();
  PageSliderController::ME->ACTION.listen({this, &NavigatorMenu::onSliderAction});
}

// Moves the mark but not the slider. An index outside the range goes to the nearest tab: 7 with
// three tabs selects index 2.
void NavigatorMenu::setTab(int index) {
  if (buttons.empty()) return;
  index = std::clamp(index, 0, static_cast<int>(buttons.size()) - 1);
  for (const auto& button : buttons) button->selected(false);
  const auto& chosen = buttons[static_cast<std::size_t>(index)];
  chosen->selected(true);

  bool special = index == 0 && setup_.firstItemSpecial;
  underline_->visible(true);
  // Stops an unfinished move, so that two tweens do not pull the line to different tabs.
  juggler->removeTweens(underline_);
  MTween->to(underline_, 0.3, {{X, chosen->x()}, {COLOR, special ? setup_.firstItemColor : 0xFFFFFF}},
             "easeOutCirc", true);
  updateArrows();
}

// --- arrows

void NavigatorMenu::createArrows() {
  Point place = getArrowPosition();
  auto arrows = addComp();
  left_ = createArrow(arrows, {{X, 45}, {SCALE_X, -1}, {NAME, "l"}}, -1);
  right_ = createArrow(arrows, {{X, 692}, {NAME, "r"}}, 1);
  setDynamics(arrows, {{X, place.x}, {Y, place.y}, {SCALE, getScale()}});
}

Ref<TouchableComponent> NavigatorMenu::createArrow(const Ref<Component>& arrows, const Props& props,
                                                   int step) {
  auto arrow = arrows->addComp<TouchableComponent>(props);
  auto pressed = arrow->addImage("lobby-arrow2", {{SMOOTHING, "bilinear"}, {VISIBLE, false}});
  auto idle = arrow->addImage("lobby-arrow1", {{SMOOTHING, "bilinear"}});
  auto look = [pressed, idle](bool down) {
    pressed->visible(down);
    idle->visible(!down);
  };
  arrow->PRESS.listen({this, [look] { look(true); }});
  arrow->RELEASE.listen({this, [look] { look(false); }});
  // The target page is worked out at the click, so one handler serves all pages. Clicks are
  // ignored while a finger drags a slider.
  arrow->CLICK.listen({this, [this, step] {
                         int page = getCurrentPage() + step;
                         if (!PageSlider::MOVING && page >= 0 && page < getTotalPages())
                           navigatorGotoPage(page);
                       }});
  arrow->enable();
  return arrow;
}

void NavigatorMenu::updateArrows() {
  int page = getCurrentPage(), total = getTotalPages();
  if (!left_) return;
  left_->visible(page > 0);
  right_->visible(page < total - 1);
}

// --- scroll bar

void NavigatorMenu::createScrollBar() {
  Point place = getScrollPosition();
  scrollBar_ = addComp();
  scrollBar_->addImage(VarloCommonAssets::ME->getDynamicTexture("navigatorScrollBg"));
  auto thumb = scrollBar_->addComp<TouchableComponent>({{X, 4}, {Y, TRACK_TOP}});
  // The unscaled thumb is 484 high, which fills the track between its margins and leaves no room
  // to move. `updateScroll` shrinks it from there.
  thumb->addQuad(18, TRACK - 24, 0xB9EBFF, {{BLEND_MODE, "none"}});
  thumb->touched().listen({this, &NavigatorMenu::onThumb});
  thumb_ = thumb;
  setDynamics(scrollBar_, {{X, place.x}, {Y, place.y}, {SCALE, getScale()}});
  updateScroll();
}

/// How far the scroll bar's thumb can move.
double NavigatorMenu::thumbRoom() const { return std::max(TRACK - thumb_->height() - 2 * TRACK_TOP, 0.0); }

void NavigatorMenu::placeThumb(double y) { thumb_->y(std::clamp(y, TRACK_TOP, TRACK_TOP + thumbRoom())); }

// Turns the thumb's share of its room into the content's position. With 600 of 1000 visible, the
// thumb is 290 high and has 194 of room; 97 below its top position it puts the content at -200.
// `updateScroll` does the reverse.
void NavigatorMenu::onThumb(TouchEvent& event) {
  auto* touch = event.getTouch(*thumb_, TouchPhase::MOVED);
  auto* content = getContentToScroll();
  // Without room there is nothing to drag, and the division below would be by zero.
  if (!touch || !content || thumbRoom() == 0) return;
  placeThumb(thumb_->y() + std::trunc(touch->getMovement(*scrollBar_).y));
  content->y((getHLimit() - content->height()) * (thumb_->y() - TRACK_TOP) / thumbRoom());
}

void NavigatorMenu::updateScroll() {
  auto* content = getContentToScroll();
  double visible = getHLimit();
  // Content that just fits counts as not scrolling, which also keeps the divisor in the last line
  // from being zero.
  bool scrolls = content && visible > 0 && hasScroll() && visible < content->height();
  scrollBar_->visible(scrolls);
  if (!scrolls) return;
  thumb_->scaleY(visible / content->height());
  // A whole height: 484 * 0.6 = 290.4 becomes 290. The thumb is placed afterwards because its room
  // depends on this height.
  thumb_->height(std::floor(thumb_->height()));
  placeThumb(TRACK_TOP + content->y() / (visible - content->height()) * thumbRoom());
}

void NavigatorMenu::onSliderAction(TouchPhase phase) {
  // MOVED comes repeatedly during a drag. Releasing a vertical drag also runs the slider's
  // `setPage`, so the bar is refreshed after that too.
  if (phase != TouchPhase::ENDED) return;
  updateArrows();
  updateScroll();
}

}  // namespace varlo
