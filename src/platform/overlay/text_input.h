#pragma once

#include <string>

#include "platform/scene/container.h"

namespace platform {

class Quad;
class TextField;
struct KeyEvent;
struct TextEvent;

/// A field into which people type, by keys or by an input method. It lies in the overlay, above all screens, and
/// speaks in screen pixels:
///
///   auto input = std::make_shared<TextInput>();
///   App::ME->overlay(OverlayLevel::TEXT_INPUTS).addChild(input);
///   input->viewPort({60, 400, 500, 48});
///   input->change.listen({this, &FriendSearch::search});
///   input->assignFocus();
///
/// It may also lie among the objects of a screen, in their units. While an input has the focus, no key reaches
/// the game. Tab goes on to the next one that a finger could reach, in the order of reading.
class TextInput : public Container {
 public:
  explicit TextInput(bool multiline = false);
  ~TextInput() override;

  /// The rectangle that it fills.
  const Rectangle& viewPort() const { return viewPort_; }
  void viewPort(const Rectangle& value);

  /// A text that the program sets passes no filter and raises no `change`.
  std::string text() const;
  void text(const std::string& value);
  std::size_t textLength() const { return text_.size(); }

  const std::string& fontFamily() const;
  void fontFamily(const std::string& value);
  int fontSize() const;
  void fontSize(int value);
  std::uint32_t color() const;
  void color(std::uint32_t value);
  const std::string& textAlign() const;  ///< "left" or "center"
  void textAlign(const std::string& value);
  bool multiline() const { return multiline_; }

  int maxChars = 0;      ///< in units of 16 bits; 0 is no limit
  std::string restrict;  ///< what can be typed: characters and ranges such as "0-9"; empty is everything
  std::string softKeyboardType;  ///< "default", "email", "number" …; a keyboard of plastic has all keys
  std::string returnKeyLabel;    ///< "go", "next" …; the same
  bool editable() const { return editable_; }
  void editable(bool value);
  void visible(bool value) override;
  using DisplayObject::visible;

  void assignFocus();
  bool hasFocus() const { return focused() == this; }
  /// Puts the caret behind the last character.
  void caretToEnd();

  Signal<> change;  ///< somebody typed or pasted
  Signal<> focusIn;
  Signal<> focusOut;
  Signal<> softKeyboardActivate;  ///< these two follow the focus
  Signal<> softKeyboardDeactivate;
  /// When it is set, Enter calls it and keeps the focus. Shift and Enter still break a line.
  Callback<> submit;

  /// The one that has the focus, or null.
  static TextInput* focused() { return focused_.get(); }
  static void dropFocus();

  /// The device hands on what was pressed.
  void key(const KeyEvent& event);
  void dispose() override;

 private:
  void loseKeys();
  Rectangle onScreen();
  bool shows() const;
  void passFocus(int direction);
  void paste();
  void type(const TextEvent& event);
  void insert(std::u32string typed);
  void erase(std::size_t from, std::size_t to);
  bool allows(char32_t character) const;
  void control(int keyCode);
  void move(std::size_t caret, bool selecting);
  std::size_t lineAway(int direction) const;
  std::u32string selected() const;
  void hear(TouchEvent& event);
  void blink();
  void renew();

  static inline Weak<TextInput> focused_;

  std::u32string text_;
  std::u32string composing_;  ///< what an input method has not finished yet
  std::size_t caret_ = 0;
  std::size_t anchor_ = 0;  ///< the other end of the selection
  bool multiline_;
  bool editable_ = true;
  Rectangle viewPort_;
  Ref<Quad> ground_;  ///< takes the touches
  Ref<Container> marks_;
  Ref<TextField> field_;
  Ref<Quad> caretMark_;
  double changedAt_ = 0;
};

}  // namespace platform
