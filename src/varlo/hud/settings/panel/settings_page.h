#pragma once

#include <string>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The boards and the sign of the panel and of its pages. It keeps touches from what lies behind.
class BgSettings : public TouchableComponent {
 public:
  static constexpr int INNER_WIDTH = 587;  ///< up to the post at the right
  /// Writes on the sign, between the arrow back and the menu button.
  static Ref<MorveskTextField> addTitle(Component& page, const char* key);

 protected:
  void draww() override;
};

/// The arrow back of a page, which the back key presses as well. It is hidden until it is shown.
class SettingsBackButton : public TouchableComponent {
 public:
  void show();
  void hide();

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> arrow_;
};

/// What slides in from the left, inside the panel.
class SlidingSheet : public TouchableComponent {
 public:
  virtual void show();
  virtual void hide();
  /// Away at once.
  virtual void reset();
  /// Also while it still slides in.
  bool isOpen() const { return open_; }

 protected:
  /// The slide in has ended.
  virtual void arrived() {}

 private:
  bool open_ = false;
};

/// A sheet with the panel's boards, a title and an arrow back.
class SettingsPage : public SlidingSheet {
 public:
  explicit SettingsPage(const char* titleKey) : titleKey_(titleKey) {}

  void hide() override;
  void reset() override;

 protected:
  void draww() override;
  void arrived() override { back_->show(); }
  virtual void onBack() { hide(); }

 private:
  const char* titleKey_;
  Ref<SettingsBackButton> back_;
};

/// One white bar of a list, with a word. Its owner listens to its click, which a drag is not.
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

/// Stacks the buttons from `top` down in the middle of the panel, as large as they fit above `bottom`.
void stackSettingsButtons(Component& column, const std::vector<Ref<Component>>& buttons, int top, int bottom);

}  // namespace varlo
