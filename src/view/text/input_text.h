#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/overlay/text_input.h"
#include "view/component.h"

namespace view {

/// The kinds of keyboard that a phone can show.
struct SoftKeyboardType {
  static constexpr const char* CONTACT = "contact";
  static constexpr const char* DEFAULT = "default";
  static constexpr const char* EMAIL = "email";
  static constexpr const char* NUMBER = "number";
  static constexpr const char* PUNCTUATION = "punctuation";
  static constexpr const char* URL = "url";
};

/// A text that the player types. It lies above all screens, in the pixels of the device, so its screen places
/// it, hides it below popups, and disposes of it:
///
///   email = addComp(make<MorveskInputText>(Rectangle{60, 400, 500, 48}, 60));
///   email->updatePlaceholder(Dictio::get("YourEmail"));
///   email->setSoftKeyboardType(SoftKeyboardType::EMAIL);
///   email->setChangeListener({this, &Login::check});
class MorveskInputText : public Component {
 public:
  explicit MorveskInputText(const Rectangle& inputRect, int maxChars = 100, bool multiline = false);
  ~MorveskInputText() override;

  /// The letters follow the height of the rectangle unless their size is fixed.
  void setViewPort(const Rectangle& viewPort, bool fixedFont = false);
  const Rectangle& getViewPort() const { return input_->viewPort(); }
  void updateInputPosition(Point point);
  /// Draws what the input shows now into the upper left corner, also while it is hidden.
  void drawViewPortToBitmapData(Bitmap& bitmap) const;
  /// No event climbs from an input to the screen around it.
  bool willTrigger(std::string_view type) const { return false; }

  std::string text() const { return input_->text(); }
  void text(const std::string& value);
  int textLength() const { return static_cast<int>(input_->textLength()); }
  /// Whether something was typed.
  bool checkText() const { return textLength() > 0 && text() != placeholder_; }

  /// Shown while the field is empty, and cleared when it gets the focus. It takes the place of what was typed.
  void updatePlaceholder(const std::string& text);
  /// The same, and what `removePlaceholderEvents` has switched off is on again.
  void initPlaceholder(const std::string& text);
  /// The placeholder neither goes nor comes back any more, and its three callbacks are silent.
  void removePlaceholderEvents() { placeholderEvents_ = false; }
  /// A placeholder that the player may write on from, unless `clearMessageDefault` is set.
  void defaultText(const std::string& text);
  bool clearMessageDefault() const { return clearMessageDefault_; }
  void clearMessageDefault(bool value) { clearMessageDefault_ = value; }

  void disableText() { input_->visible(false); }
  void enableText() { input_->visible(true); }
  void setFocus() { input_->assignFocus(); }
  void setSelection() { input_->caretToEnd(); }
  /// Also switches the events of the placeholder.
  void editable(bool value);
  void color(std::uint32_t value) { input_->color(*(color_ = value)); }
  void setSoftKeyboardType(const char* type) { input_->softKeyboardType = type; }

  /// Called with the current text.
  using Listener = Callback<const std::string&>;
  void setChangeListener(Listener listener) { changeListener_ = std::move(listener); }
  Listener placeholderChangeCallback;
  Listener placeholderFocusInCallback;
  Listener placeholderFocusOutCallback;

  /// The field itself, for its font and the like.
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
  std::optional<std::uint32_t> color_;  ///< in the place of the regular one
  bool placeholderEvents_ = true;
  bool isDefaultText_ = false;
  bool clearMessageDefault_ = false;
};
/// What screens hold their inputs as.
using InputTextField = MorveskInputText;

/// Checks of what was typed.
struct GetInfoValidator {
  /// Longer than that many characters, and not a single blank.
  static bool isValidField(std::string_view value, int len = 3);
  static bool isValidEmail(std::string_view text);
};

}  // namespace view
