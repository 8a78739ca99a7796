/*
 * Lets the player edit text, with a caret, a selection, composed words and the clipboard. The text
 * is kept as whole characters in `text_`, and `caret_` and `anchor_` are positions in it with the
 * selection between them. Typed text, keys and touches end in `insert`, `erase` or `move`, and
 * these call `renew`, which lays out the field, scrolls it and redraws caret and selection. One
 * input at a time has the focus, kept in the shared `focused_`, and only while it has it does it
 * listen to the app's typed text and frames.
 */
#include "platform/overlay/text_input.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "platform/app/app.h"
#include "platform/core/clock.h"
#include "platform/device/dialogs.h"
#include "platform/device/phone_services.h"
#include "platform/scene/layer.h"
#include "platform/scene/leaves.h"
#include "platform/text/fonts.h"
#include "platform/text/styled_text.h"
#include "platform/text/text_field.h"

namespace platform {

namespace {

constexpr int BACKSPACE = 8, TAB = 9, ENTER = 13, KEYPAD_ENTER = 108, END = 35, HOME = 36, LEFT = 37, UP = 38,
              RIGHT = 39, DOWN = 40, DELETE = 46;
constexpr std::uint32_t SELECTION = 0x8CB8FF;

/// The length of a text in UTF-16 units.
std::size_t unitsOf(std::u32string_view text) {
  return text.size() +
         static_cast<std::size_t>(std::ranges::count_if(text, [](char32_t c) { return c > 0xFFFF; }));
}

/// Removes what makes a text longer than this many UTF-16 units.
void cut(std::u32string& text, std::size_t units) {
  std::size_t length = 0;
  for (char32_t character : text) {
    std::size_t needed = unitsOf({&character, 1});
    // Stops at the first character that does not fit, so no character is split and none is
    // skipped. With 2 units, a letter, an emoji and a letter are cut to the first letter: the
    // emoji needs 2 units, but 1 is left.
    if (needed > units) break;
    units -= needed;
    ++length;
  }
  text.resize(length);
}

/// Finds all usable inputs within an object that are not covered by something.
void gatherInputs(DisplayObject& object, DisplayObject& root, std::vector<TextInput*>& found) {
  if (!object.visible()) return;
  if (auto* input = dynamic_cast<TextInput*>(&object)) {
    // Only the middle of the input is tested. If a hit test from the root finds something outside
    // the input there, the input counts as covered.
    Point middle = input->localToGlobal({input->viewPort().width / 2, input->viewPort().height / 2});
    if (input->editable() && input->contains(root.hitTest(middle))) found.push_back(input);
  } else if (auto* container = dynamic_cast<Container*>(&object)) {
    for (const auto& child : container->children()) gatherInputs(*child, root, found);
  }
}

}  // namespace

TextInput::TextInput(bool multiline) : multiline_(multiline) {
  ground_ = std::make_shared<Quad>(1, 1);
  ground_->alpha(0);
  marks_ = std::make_shared<Container>();
  field_ = std::make_shared<TextField>(1, 1, "", FontRegistry::SYSTEM, 24, 0);
  field_->hAlign("left");
  field_->wordWrap(multiline);
  if (multiline) field_->vAlign("top");
  caretMark_ = std::make_shared<Quad>(2, 1);
  caretMark_->visible(false);
  // The order of the children is the order of drawing: the selection lies behind the text, and the
  // caret in front of it.
  for (const Ref<DisplayObject>& part :
       std::initializer_list<Ref<DisplayObject>>{ground_, marks_, field_, caretMark_}) {
    addChild(part);
  }
  touched().listen({this, &TextInput::hear});
}

TextInput::~TextInput() {
  if (hasFocus()) loseKeys();
}

void TextInput::dispose() {
  if (hasFocus()) loseKeys();
  Container::dispose();
}

void TextInput::viewPort(const Rectangle& value) {
  viewPort_ = value;
  x(value.x);
  y(value.y);
  clipRect({0, 0, value.width, value.height});
  ground_->width(std::max(value.width, 1.0));
  ground_->height(std::max(value.height, 1.0));
  // The app must learn the new place, as it was told the old one when the input got the focus.
  if (hasFocus()) App::ME->textInput(true, onScreen());
  renew();
}

std::string TextInput::text() const { return utf8(text_); }

// Sets the text as it is: neither `restrict` nor `maxChars` is applied, and `change` is not
// called. A word being composed and the selection are given up, and the caret stays where it was
// unless the new text is shorter.
void TextInput::text(const std::string& value) {
  text_ = plainText(value).characters;
  composing_.clear();
  caret_ = std::min(caret_, text_.size());
  anchor_ = caret_;
  renew();
}

const std::string& TextInput::fontFamily() const { return field_->fontName(); }
int TextInput::fontSize() const { return static_cast<int>(field_->fontSize()); }
std::uint32_t TextInput::color() const { return field_->color(); }
const std::string& TextInput::textAlign() const { return field_->hAlign(); }

void TextInput::fontFamily(const std::string& value) {
  field_->fontName(value);
  renew();
}

void TextInput::fontSize(int value) {
  field_->fontSize(std::max(value, 1));
  renew();
}

void TextInput::color(std::uint32_t value) {
  field_->color(value);
  renew();
}

void TextInput::textAlign(const std::string& value) {
  field_->hAlign(value);
  renew();
}

void TextInput::editable(bool value) {
  editable_ = value;
  if (!value && hasFocus()) dropFocus();
}

void TextInput::visible(bool value) {
  Container::visible(value);
  if (!value && hasFocus()) dropFocus();
}

void TextInput::assignFocus() {
  if (hasFocus() || !editable_) return;
  // The former input loses the focus first, so its `focusOut` comes before the `focusIn` of this
  // one.
  dropFocus();
  focused_ = this;
  App::ME->typed.listen({this, &TextInput::type});
  App::ME->enterFrame.listen({this, &TextInput::blink});
  App::ME->textInput(true, onScreen());
  renew();
  focusIn();
  softKeyboardActivate();
}

/// Gives up the focus without calling `focusOut`. The destructor needs this, because the listeners may be
/// about to be destroyed together with this input.
void TextInput::loseKeys() {
  focused_ = {};
  // at the program's end the app may be gone already, and then there is nothing to unregister from
  if (!App::ME.peek()) return;
  App::ME->typed.unlisten({this, &TextInput::type});
  App::ME->enterFrame.unlisten({this, &TextInput::blink});
  App::ME->textInput(false);
}

// Takes the focus from whichever input has it, which need not be this one. A word still being
// composed is discarded. The focus is gone before `renew`, which therefore draws no caret and no
// selection, and the signals come last, when the state is settled.
void TextInput::dropFocus() {
  TextInput* input = focused();
  if (!input) return;
  input->loseKeys();
  input->composing_.clear();
  input->anchor_ = input->caret_;
  input->renew();
  input->focusOut();
  input->softKeyboardDeactivate();
}

Rectangle TextInput::onScreen() {
  Layer* layer = Layer::current();
  // An input that is not on the current layer's stage has no known place on the screen, so its
  // view port is returned unconverted.
  if (!layer || stage() != &layer->stage()) return viewPort_;
  Matrix toScreen = layer->stage().toScreen(layer->viewPort()) * matrixTo(nullptr);
  return toScreen.bounds({0, 0, viewPort_.width, viewPort_.height});
}

// Climbs from parent to parent. An invisible object below the stage stops the climb early, and an
// input that is on no stage ends at some other object, so both give false.
bool TextInput::shows() const {
  const DisplayObject* object = this;
  while (object->visible() && object->parent()) object = object->parent();
  return dynamic_cast<const Stage*>(object) != nullptr;
}

void TextInput::passFocus(int direction) {
  std::vector<TextInput*> inputs;
  gatherInputs(*root(), *root(), inputs);
  // The order is from top to bottom, and from left to right at the same height.
  std::ranges::sort(inputs, {}, [](TextInput* input) {
    Point corner = input->localToGlobal({});
    return std::pair(corner.y, corner.x);
  });
  auto own = std::ranges::find(inputs, this);
  if (own == inputs.end()) return;
  auto count = std::ssize(inputs);
  // Adding `count` keeps the number from being negative: from the first of three inputs, one step
  // back is (0 - 1 + 3) % 3 = 2, the last one.
  TextInput* next = inputs[static_cast<std::size_t>((own - inputs.begin() + direction + count) % count)];
  next->assignFocus();
  next->caretToEnd();
}

void TextInput::caretToEnd() { move(text_.size(), false); }

void TextInput::type(const TextEvent& event) {
  if (Dialogs::ME->current()) return;
  // A composed word is only a preview that `renew` shows at the caret. Each event replaces the one
  // before, and the text itself changes only when the finished word arrives.
  composing_ = event.composing ? plainText(event.text).characters : std::u32string();
  if (event.composing) return renew();
  insert(plainText(event.text).characters);
}

/// Removes the characters that cannot be typed here.
void TextInput::filter(std::u32string& typed) const {
  std::u32string set = plainText(restrict).characters;
  auto allows = [&](char32_t character) {
    // Line breaks depend on the kind of field alone, whatever `restrict` says.
    if (character == '\n') return multiline_;
    if (set.empty()) return true;
    for (std::size_t i = 0; i < set.size(); ++i) {
      // A "-" between two characters makes a range, and elsewhere it stands for itself. In "a-z0"
      // the range is a to z, then `i` jumps past it to the "0".
      bool isRange = i + 2 < set.size() && set[i + 1] == '-';
      char32_t last = isRange ? set[i + 2] : set[i];
      if (character >= set[i] && character <= last) return true;
      if (isRange) i += 2;
    }
    return false;
  };
  std::erase_if(typed, [&](char32_t character) { return !allows(character); });
}

/// Replaces the selection by the typed text, without characters that are not allowed or do not fit.
void TextInput::insert(std::u32string typed) {
  filter(typed);
  std::size_t from = std::min(caret_, anchor_), to = std::max(caret_, anchor_);
  if (maxChars > 0) {
    // The selection is about to be replaced, so its units are free again. With `maxChars` 10, a
    // text of 9 units and 3 of them selected, 6 are kept and 4 may be typed. A text that was set
    // longer than allowed leaves room for 0, where a plain subtraction would wrap around.
    std::size_t kept = unitsOf(text_) - unitsOf(selected()), most = static_cast<std::size_t>(maxChars);
    cut(typed, most - std::min(kept, most));
  }
  // If nothing is left to insert, the selection stays, but a composed word may have to vanish from
  // the field.
  if (typed.empty()) return renew();
  text_.replace(from, to - from, typed);
  move(from + typed.size(), false);
  change();
}

void TextInput::erase(std::size_t from, std::size_t to) {
  if (from >= to) return;
  text_.erase(from, to - from);
  move(from, false);
  change();
}

std::u32string TextInput::selected() const {
  std::size_t from = std::min(caret_, anchor_);
  return text_.substr(from, std::max(caret_, anchor_) - from);
}

// Keeps the caret within the text, so callers may pass a position past the end. Without
// `selecting` the anchor follows the caret, which ends the selection.
void TextInput::move(std::size_t caret, bool selecting) {
  caret_ = std::min(caret, text_.size());
  if (!selecting) anchor_ = caret_;
  renew();
}

/// Where the caret goes when it moves one line up (-1) or down (1).
std::size_t TextInput::lineAway(int direction) const {
  Rectangle at = field_->caretAt(caret_);
  // Aims at the middle of the neighbouring line. For a caret at y 40 with height 20, that is 70
  // for down and 30 for up.
  double y = at.y + at.height * (0.5 + direction);
  if (y < field_->textBounds().y) return 0;
  if (y > field_->textBounds().bottom()) return text_.size();
  return field_->characterAt({at.x, y});
}

void TextInput::key(const KeyEvent& event) {
  if (!event.down || !composing_.empty())
    // while a word is being composed, the input method handles the keys; this object must ignore them
    return;
  if (event.control) return control(event.keyCode);
  bool some = caret_ != anchor_;
  std::size_t from = std::min(caret_, anchor_), to = std::max(caret_, anchor_);
  switch (event.keyCode) {
    case BACKSPACE:
      // Without a selection this removes the character before the caret, so at position 5 it
      // erases from 4 to 5. At the start both ends are 0, and `erase` does nothing.
      return erase(some ? from : from - std::min<std::size_t>(from, 1), to);
    case DELETE:
      return erase(from, some ? to : std::min(to + 1, text_.size()));
    case LEFT:
      // With a selection from 3 to 7, the left key without Shift goes to 3 and the right key to 7,
      // instead of one step from the caret.
      return move(some && !event.shift ? from : caret_ - std::min<std::size_t>(caret_, 1), event.shift);
    case RIGHT:
      return move(some && !event.shift ? to : caret_ + 1, event.shift);
    case UP:
      return move(lineAway(-1), event.shift);
    case DOWN:
      return move(lineAway(1), event.shift);
    case HOME:
      // The far x finds the first place on the caret's line, and the 1 added to y keeps the point
      // inside that line.
      return move(field_->characterAt({-1e6, field_->caretAt(caret_).y + 1}), event.shift);
    case END:
      return move(field_->characterAt({1e6, field_->caretAt(caret_).y + 1}), event.shift);
    case ENTER:
    case KEYPAD_ENTER:
      // With `submit` set, only Shift and Enter together in a field of several lines still make a
      // line break. The callback runs as a copy, so it stays intact even if it replaces `submit`
      // meanwhile.
      if (submit && !(multiline_ && event.shift)) return Callback<>(submit)();
      return multiline_ ? insert(U"\n") : dropFocus();
    case TAB:
      return passFocus(event.shift ? -1 : 1);
    case App::BACK:
      return dropFocus();
    default:
      return;
  }
}

/// Handles keys that are pressed together with Control.
void TextInput::control(int keyCode) {
  switch (keyCode) {
    case 'A':
      anchor_ = 0;
      return move(text_.size(), true);
    case 'C':
    case 'X':
      // Without a selection the clipboard keeps what it holds.
      if (caret_ == anchor_) return;
      PhoneServices::ME->clipboard(utf8(selected()));
      if (keyCode == 'X') erase(std::min(caret_, anchor_), std::max(caret_, anchor_));
      return;
    case 'V':
      return paste();
    default:
      return;
  }
}

/// In a field with one line, line breaks become blanks, so that the words stay separate.
void TextInput::paste() {
  std::u32string text = plainText(PhoneServices::ME->clipboard()).characters;
  if (!multiline_) {
    while (text.ends_with(U'\n')) text.pop_back();
    // This must come before `insert`, whose filter would simply remove the breaks and join "one"
    // and "two" to "onetwo".
    std::ranges::replace(text, U'\n', U' ');
  }
  insert(std::move(text));
}

void TextInput::hear(TouchEvent& event) {
  const Touch* touch = event.getTouch(*this);
  if (!touch || !editable_ || (touch->phase != TouchPhase::BEGAN && touch->phase != TouchPhase::MOVED))
    return;
  assignFocus();
  // The first touch sets caret and anchor, and moving the finger then extends the selection from
  // there. The place is taken relative to the field, which is shifted when scrolled.
  move(field_->characterAt(touch->getLocation(*field_)), touch->phase == TouchPhase::MOVED);
}

void TextInput::blink() {
  // `visible` notices only when this input itself is hidden. A hidden parent or a removal from the
  // stage is found here, in the next frame.
  if (!shows()) return dropFocus();  // give up the focus, because the input's screen is no longer visible
  double since = DeviceClock::ME->steadySeconds() - changedAt_;
  // The caret is on for the first half of each second since the last `renew`: on at 0.3, off at
  // 0.7, on again at 1.2. So it is always visible right after typing or moving.
  caretMark_->visible(std::fmod(since, 1) < 0.5);
}

void TextInput::renew() {
  changedAt_ = DeviceClock::ME->steadySeconds();
  std::u32string shown = text_;
  shown.insert(caret_, composing_);
  field_->text(utf8(shown));

  // Scrolls a long text so that the caret is visible.
  Point room = {viewPort_.width, viewPort_.height};
  field_->width(room.x);
  field_->height(room.y);
  // The field first gets the size of the view port, so that the text is measured in it, and then
  // grows if the text needs more. In a room 200 wide, a single line of 300 makes the field 308
  // wide.
  if (!multiline_) field_->width(std::max(room.x, field_->textBounds().width + 8));
  if (multiline_) field_->height(std::max(room.y, field_->textBounds().height + 4));
  Rectangle caret = field_->caretAt(caret_ + composing_.size());
  Point most = {field_->width() - room.x, std::max(field_->height() - room.y, 0.0)};
  // In that field, a caret at 250 gives 250 + 4 - 200 = 54, so the field moves 54 to the left. Up
  // to 196 nothing moves. The inner `max` keeps the upper bound of `clamp` from falling below the
  // lower one.
  field_->x(-std::clamp(caret.x + 4 - room.x, 0.0, std::max(most.x, 0.0)));
  field_->y(-std::clamp(caret.bottom() + 2 - room.y, 0.0, most.y));
  caretMark_->x(std::round(caret.x + field_->x()));
  caretMark_->y(caret.y + field_->y());
  caretMark_->height(caret.height);
  caretMark_->color(field_->color());
  caretMark_->visible(hasFocus());

  marks_->removeChildren();
  std::size_t end = std::max(caret_, anchor_);
  // Makes one mark for each line of the selection.
  for (std::size_t from = std::min(caret_, anchor_); hasFocus() && from < end;) {
    Rectangle start = field_->caretAt(from);
    auto rest = std::views::iota(from + 1, end);
    // Heights do not decrease along the text, so a binary search finds where the line ends. With
    // "abc" and "def" on two lines and 1 to 6 selected, the first mark covers 1 to 4, where the
    // next line starts, and the second 4 to 6. `to` is at least `from + 1`, so the loop ends.
    auto nextLine = std::ranges::partition_point(
        rest, [&](std::size_t character) { return field_->caretAt(character).y == start.y; });
    std::size_t to = from + 1 + static_cast<std::size_t>(nextLine - rest.begin());
    Rectangle stop = field_->caretAt(to);
    // If the selection goes on in the next line, the mark reaches to the field's right edge.
    double right = stop.y == start.y ? stop.x : field_->width();
    auto mark = std::make_shared<Quad>(std::max(right - start.x, 1.0), start.height, SELECTION);
    mark->x(start.x + field_->x());
    mark->y(start.y + field_->y());
    marks_->addChild(mark);
    from = to;
  }
}

}  // namespace platform
