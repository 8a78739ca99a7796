/*
 * Shows the shared ConsoleData as editable text and as boxes of draggable numbers. APPLY hands the
 * text to `onApply`, and `refresh` rebuilds text and boxes from the data. Dragging a number writes
 * to the data and dispatches UPDATE, so that listeners can change the screen. `draww` creates the
 * objects that `layOut` and `refresh` use, so it must run before them.
 */
#include "view/console/panel.h"

#include <algorithm>
#include <utility>

#include "platform/data/json.h"

namespace view {

namespace {

constexpr double ROW = 15;
const char* const FONT = "Courier new";

/// A white box with an outline.
void box(Component& parent, double width, double height) {
  // The outline is the rim of the grey quad that the white one leaves uncovered: a box of 14 by 14
  // has a white area of 12 by 12.
  parent.addQuad(width, height, 0x888888);
  parent.addQuad(width - 2, height - 2, 0xFFFFFF, {{X, 1}, {Y, 1}});
}

// The label must stay the second child, after the quad, because `addItem` fetches it with
// `getChildAt(1)` to show a new number.
Ref<Component> pushButton(Component& parent, const std::string& label, int width) {
  auto button = parent.addComp({{TOUCHABLE, true}});
  button->addQuad(width, ROW, 0x888888);
  button->addText(width, static_cast<int>(ROW), label, FONT, {{FONT_SIZE, 10}, {COLOR, 0xFFFFFF}});
  return button;
}

}  // namespace

// --- the shared set

void ConsoleData::set(const std::string& item, const std::string& property, Value value) {
  // Finds a member by name or appends an empty one, so members keep the order in which they were
  // first set.
  auto find = [](Value::Record& record, const std::string& name) -> Value& {
    auto at = std::ranges::find(record, name, &Value::Member::first);
    return at != record.end() ? at->second : record.emplace_back(name, Value()).second;
  };
  Value& properties = find(data, item);
  // A new entry is not a record yet, and the next line needs one.
  if (!properties.record()) properties = Value(Value::Record());
  find(*properties.record(), property) = std::move(value);
}

// Each entry of `data` must hold a record. `set` ensures this for the entries it touches, and the
// poll removes others.
std::string ConsoleData::toJson() const {
  std::string text = "{";
  for (const auto& [item, properties] : data) {
    // A length of 1 means that only the opening brace is there, so no comma is due.
    text += (text.size() > 1 ? ",\n" : "\n") + writeJson(item) + ":{";
    bool first = true;
    for (const auto& [name, value] : *properties.record()) {
      text += (std::exchange(first, false) ? "\n" : ",\n") + writeJson(name) + ":" + writeJson(value);
    }
    text += "\n}";
  }
  return text + "\n}";
}

// --- the panel

void ConsolePanel::draww() {
  touchable(true);
  background_ = addQuad(size_.x, size_.y, 0xFFFFFF);
  background_->touched().listen({this, &ConsolePanel::onDrag});
  addText(200, static_cast<int>(ROW), title_, FONT,
          {{X, 2}, {Y, 2}, {FONT_SIZE, 10}, {H_ALIGN, "left"}, {TOUCHABLE, false}});
  apply_ = pushButton(*this, "APPLY", 70);
  apply_->touched().listen({this, [this](TouchEvent& event) {
                              if (event.getTouch(*apply_, TouchPhase::ENDED)) onApply(input_->text());
                            }});
  handle_ = addComp({{TOUCHABLE, true}});
  box(*handle_, 14, 14);
  handle_->touched().listen({this, &ConsolePanel::onHandle});
  // The boxes have a container of their own, so that `refresh` can remove them and leave the rest
  // of the panel alone.
  items_ = addComp({{TOUCHABLE, true}});

  inputField_ = addQuad(1, 1, 0xCCCCCC, {{TOUCHABLE, false}});
  displacementField_ = addQuad(1, 1, 0xCCCCCC, {{TOUCHABLE, false}});
  input_ = addObject(make<TextInput>(true));
  input_->fontFamily(FONT);
  input_->fontSize(12);
  input_->text("{\"?\":{\"y\":0,\"x\":0}}");
  displacement_ = addObject(make<TextInput>());
  displacement_->fontFamily(FONT);
  displacement_->fontSize(10);
  displacement_->text(numberToText(ConsoleData::ME->displacement));
  displacement_->change.listen({this, [this] {
                                  double value = textToNumber(displacement_->text());
                                  // While the typed text gives no finite number, the last usable
                                  // factor stays in force.
                                  if (std::isfinite(value)) ConsoleData::ME->displacement = value;
                                }});
  layOut();
}

void ConsolePanel::layOut() {
  // Dragging the handle can ask for less than the minimum: 220 by 170 becomes 250 by 170.
  size_ = {std::max(size_.x, 250.0), std::max(size_.y, 100.0)};
  background_->width(size_.x);
  background_->height(size_.y);
  handle_->xy(Point{size_.x - 16, size_.y - 16});
  apply_->xy(Point{size_.x - 16 - 72, size_.y - 16});
  auto place = [](TextInput& input, Quad& field, const Rectangle& where) {
    input.viewPort(where);
    platform::apply(field, {{X, where.x}, {Y, where.y}, {WIDTH, where.width}, {HEIGHT, where.height}});
  };
  // At 300 by 200 the text area is 294 by 162 and ends at y = 180, just above the button and the
  // handle at y = 184.
  place(*input_, *inputField_, {3, 18, size_.x - 6, size_.y - 38});
  place(*displacement_, *displacementField_, {size_.x - 33, 2, 30, ROW});
}

void ConsolePanel::onDrag(TouchEvent& event) {
  if (auto* touch = event.getTouch(*background_, TouchPhase::MOVED)) {
    // Global positions are needed because the panel moves along with the touch, which would
    // distort distances measured inside it.
    Point way = touch->global - touch->previousGlobal;
    xy(Point{x() + way.x, y() + way.y});
  }
}

void ConsolePanel::onHandle(TouchEvent& event) {
  if (auto* touch = event.getTouch(*handle_, TouchPhase::MOVED)) {
    size_ = size_ + (touch->global - touch->previousGlobal);
    layOut();
  }
}

void ConsolePanel::refresh() {
  const auto& data = ConsoleData::ME->data;
  input_->text(ConsoleData::ME->toJson());
  items_->removeChildren(0, -1, true);
  double bottom = 0;
  for (const auto& [name, properties] : data) addItem(name, *properties.record(), bottom);
}

/// Adds a box that shows the properties of one child. It stands to the left of the panel, below the box that
/// was added before.
void ConsolePanel::addItem(const std::string& name, const Value::Record& properties, double& bottom) {
  constexpr int width = 130;
  auto item = items_->addComp({{X, -width}, {Y, bottom}, {TOUCHABLE, true}});
  // One row is for the name and one for each property, so two properties give a height of 45.
  box(*item, width, ROW * static_cast<double>(properties.size() + 1));
  Props look{{FONT_SIZE, 10}, {H_ALIGN, "left"}, {X, 2}};
  item->addText(width, static_cast<int>(ROW), name, FONT, look);
  double y = ROW;
  for (const auto& [property, value] : properties) {
    item->addText(76, static_cast<int>(ROW), property + ":", FONT, look, {{Y, y}});
    auto button = pushButton(*item, value.toText(), 50);
    button->xy(Point{width - 52.0, y});
    // Moves on before the check below, since a value that cannot be dragged takes up a row too.
    y += ROW;
    if (!value.isNumber()) continue;
    // A property's number can be changed by dragging it to the left or right.
    auto hear = [this, button = Weak<Component>(button), name, property, number = value.toNumber(),
                 from = 0.0](TouchEvent& event) mutable {
      if (auto* down = event.getTouch(*button.get(), TouchPhase::BEGAN)) from = down->global.x;
      auto* moved = event.getTouch(*button.get(), TouchPhase::MOVED);
      if (!moved) return;
      // With a factor of 0.5, a move from 100 to 108 adds 4, so 66 becomes 70. The next move is
      // then measured from 108.
      number += (moved->global.x - std::exchange(from, moved->global.x)) * ConsoleData::ME->displacement;
      // The data must be changed before the dispatch, because listeners read the new number from
      // there. Label and text are updated directly, since `refresh` would remove the button during
      // the drag.
      ConsoleData::ME->set(name, property, number);
      static_cast<TextField*>(button->getChildAt(1).get())->text(numberToText(number));
      input_->text(ConsoleData::ME->toJson());
      ConsoleData::ME->UPDATE.dispatch();
    };
    button->touched().listen({this, hear});
  }
  // `y` now equals the height of this box, so the next one starts right below it.
  bottom += y;
}

void ConsolePanel::dispose() {
  // Drops the callback, so that the disposed panel no longer refers to the console.
  onApply = {};
  Component::dispose();
}

}  // namespace view
