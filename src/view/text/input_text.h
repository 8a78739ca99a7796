#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/overlay/text_input.h"
#include "view/component.h"

namespace view {

/// Kinds of a phone's keyboard.
struct SoftKeyboardType {
  static constexpr const char* CONTACT = "contact";
  static constexpr const char* DEFAULT = "default";
  static constexpr const char* EMAIL = "email";
  static constexpr const char* NUMBER = "number";
  static constexpr const char* PUNCTUATION = "punctuation";
  static constexpr const char* URL = "url";
};

/// A field for typing. It lies above all screens and popups, so hide it with `disableText` while a popup is
/// open. This example makes a field for 60 characters, and places it in pixels of the device:
///
///   email = addComp(make<MorveskInputText>(Rectangle{60, 400, 500, 48}, 60));
///   email->updatePlaceholder(Dictio::get("YourEmail"));
///   email->setSoftKeyboardType(SoftKeyboardType::EMAIL);
///   email->setChangeListener({this, &Login::check});
class MorveskInputText : public Component {
 public:
  explicit MorveskInputText(const Rectangle& inputRect, int maxChars = 100, bool multiline = false);
  ~MorveskInputText() override;

  /// The letters grow with the rectangle's height, unless `fixedFont` is set.
  void setViewPort(const Rectangle& viewPort, bool fixedFont = false);
  const Rectangle& getViewPort() const { return input_->viewPort(); }
  void updateInputPosition(Point point);
  /// Draws the field's current picture into the upper left corner of the bitmap, even while the field is
  /// hidden.
  void drawViewPortToBitmapData(Bitmap& bitmap) const;
  /// Whether the components around the field hear its events. They never do.
  bool willTrigger(std::string_view type) const { return false; }

  std::string text() const { return input_->text(); }
  void text(const std::string& value);
  int textLength() const { return static_cast<int>(input_->textLength()); }
  /// Whether the player has typed something.
  bool checkText() const { return textLength() > 0 && text() != placeholder_; }

  /// Replaces the field's content by a placeholder, which disappears when the player taps the field.
  void updatePlaceholder(const std::string& text);
  /// Sets the text that is shown while the field is empty. From now on it disappears when the field gets the
  /// focus, and returns when the field is left empty.
  void initPlaceholder(const std::string& text);
  /// From now on the placeholder neither disappears nor returns by itself, and the callbacks
  /// `placeholder…Callback` are not called any more.
  void removePlaceholderEvents() { placeholderEvents_ = false; }
  /// Sets a text that the player can edit. With `clearMessageDefault` it disappears when the field gets the
  /// focus.
  void defaultText(const std::string& text);
  bool clearMessageDefault() const { return clearMessageDefault_; }
  void clearMessageDefault(bool value) { clearMessageDefault_ = value; }

  void disableText() { input_->visible(false); }
  void enableText() { input_->visible(true); }
  void setFocus() { input_->assignFocus(); }
  void setSelection() { input_->caretToEnd(); }
  /// Whether the player can type. Only while this is on, the placeholder disappears and returns by itself.
  void editable(bool value);
  void color(std::uint32_t value) { input_->color(*(color_ = value)); }
  void setSoftKeyboardType(const char* type) { input_->softKeyboardType = type; }

  /// A callback that is given the field's text, for example whenever the player has typed a letter.
  using Listener = Callback<const std::string&>;
  void setChangeListener(Listener listener) { changeListener_ = std::move(listener); }
  Listener placeholderChangeCallback;
  Listener placeholderFocusInCallback;
  Listener placeholderFocusOutCallback;

  /// The device's text field that this component controls. Set the font and other details there.
  TextInput& input() const { return *input_; }

  void dispose() override;

 protected:
  virtual std::uint32_t regularColor() const { return 0; }
  virtual std::uint32_t placeholderColor() const { return 0; }
  virtual int fontSizeAt(double height) const;

 private:
  void showPlaceholder();
  void onChange();
  void onFocusIn();
  void onFocusOut();

  Ref<TextInput> input_;
  std::string placeholder_;
  Listener changeListener_;
  /// the colour that was set with `color`; without one the text has the `regularColor`
  std::optional<std::uint32_t> color_;
  bool placeholderEvents_ = true;
  bool isDefaultText_ = false;
  bool clearMessageDefault_ = false;
};
/// Screens call `MorveskInputText` by this shorter name.
using InputTextField = MorveskInputText;

/// Checks typed texts.
struct GetInfoValidator {
  /// True for a text of more than `len` characters. A single blank does not count as a text.
  static bool isValidField(std::string_view value, int len = 3);
  static bool isValidEmail(std::string_view text);
};

}  // namespace view
