#pragma once

#include <string>

#include "platform/scene/container.h"

namespace platform {

class Quad;
class TextField;
struct KeyEvent;
struct TextEvent;

/// A field for typing, with keys or an input method. Usually it is in the overlay above all screens, and its
/// units are screen pixels:
///
///   auto input = std::make_shared<TextInput>();
///   App::ME->overlay(OverlayLevel::TEXT_INPUTS).addChild(input);
///   input->viewPort({60, 400, 500, 48});
///   input->change.listen({this, &FriendSearch::search});
///   input->assignFocus();
///
/// It can also be a part of a screen, with the screen's units. While an input has the focus, the game gets no
/// keys. Tab moves the focus to the next visible input, in reading order.
class TextInput : public Container {
 public:
  explicit TextInput(bool multiline = false);
  ~TextInput() override;

  /// The field's position and size.
  const Rectangle& viewPort() const { return viewPort_; }
  void viewPort(const Rectangle& value);

  /// The text in the field. The program may also set characters that the player cannot type here. Setting the
  /// text does not call the listeners of `change`.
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

  /// The longest text that can be typed or pasted, in UTF-16 units. 0 for no limit, but then a very long text
  /// stops the game while its lines are arranged.
  int maxChars = 10'000;
  std::string restrict;  ///< allowed characters, with ranges such as "0-9"; empty allows all
  /// the kind of a phone's keyboard: "default", "email", "number" and so on; no effect on a real keyboard
  std::string softKeyboardType;
  /// the word on a phone's Enter key: "go", "next" and so on; no effect on a real keyboard
  std::string returnKeyLabel;
  bool editable() const { return editable_; }
  void editable(bool value);
  void visible(bool value) override;
  using DisplayObject::visible;

  void assignFocus();
  bool hasFocus() const { return focused() == this; }
  /// Moves the caret to the end.
  void caretToEnd();

  Signal<> change;  ///< the player has typed or pasted something
  Signal<> focusIn;
  Signal<> focusOut;
  Signal<> softKeyboardActivate;  ///< called right after `focusIn`; a phone shows its keyboard then
  Signal<> softKeyboardDeactivate;
  /// Called when Enter is pressed; the field keeps the focus. Shift and Enter still start a new line.
  Callback<> submit;

  /// The input with the focus, or null.
  static TextInput* focused() { return focused_.get(); }
  static void dropFocus();

  /// Handles a key event.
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
  void filter(std::u32string& typed) const;
  void control(int keyCode);
  void move(std::size_t caret, bool selecting);
  std::size_t lineAway(int direction) const;
  std::u32string selected() const;
  void hear(TouchEvent& event);
  void blink();
  void renew();

  static inline Weak<TextInput> focused_;

  std::u32string text_;
  /// the unfinished word that the player is composing with an input method, such as one for Chinese; not yet
  /// in `text_`
  std::u32string composing_;
  std::size_t caret_ = 0;
  std::size_t anchor_ = 0;  ///< one end of the selection; the other one is the caret
  bool multiline_;
  bool editable_ = true;
  Rectangle viewPort_;
  Ref<Quad> ground_;  ///< an invisible area as large as the field, so that all of the field can be touched
  Ref<Container> marks_;
  Ref<TextField> field_;
  Ref<Quad> caretMark_;
  double changedAt_ = 0;
};

}  // namespace platform
