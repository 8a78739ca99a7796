#pragma once

#include <string>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The background of the panel and its pages, with the sign for the title. It blocks touches.
class BgSettings : public TouchableComponent {
 public:
  static constexpr int INNER_WIDTH = 587;  ///< width of the panel without the border at its right edge
  /// Adds the title, between the back arrow and the menu button.
  static Ref<MorveskTextField> addTitle(Component& page, const char* key);

 protected:
  void draww() override;
};

/// The back arrow of a page. The back key presses it, too. It is hidden at first.
class SettingsBackButton : public TouchableComponent {
 public:
  void show();
  void hide();

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> arrow_;
};

/// A part of the menu panel that slides in from the left, for example a page.
class SlidingSheet : public TouchableComponent {
 public:
  virtual void show();
  virtual void hide();
  /// Closes without an animation.
  virtual void reset();
  /// True as soon as the page begins to slide in.
  bool isOpen() const { return open_; }

 protected:
  /// Called when the opening animation has ended.
  virtual void arrived() {}

 private:
  bool open_ = false;
};

/// A page with the panel's background, a title and a back arrow.
class SettingsPage : public SlidingSheet {
 public:
  explicit SettingsPage(const char* titleKey) : titleKey_(titleKey) {}

  void hide() override;
  void reset() override;
  /// Has the same effect as the back arrow, also while the page still slides in. False when the page is closed.
  virtual bool goBack();

 protected:
  void draww() override;
  void arrived() override { back_->show(); }
  virtual void onBack() { hide(); }

 private:
  const char* titleKey_;
  Ref<SettingsBackButton> back_;
};

/// A white row of a list, with a text. The owner handles the click. Dragging the list is no click.
class SettingsRow : public TouchableComponent {
 public:
  static constexpr int STEP = 102;

  explicit SettingsRow(std::string text) : text_(std::move(text)) {}
  bool selected() const { return highlight_->visible(); }
  void selected(bool on) { highlight_->visible(on); }

 protected:
  void draww() override;

 private:
  std::string text_;
  Ref<Quad> highlight_;
};

/// Arranges buttons in a column between `top` and `bottom`. They are scaled if they do not fit.
void stackSettingsButtons(Component& column, const std::vector<Ref<Component>>& buttons, int top, int bottom);

}  // namespace varlo
