#pragma once

#include "platform/input/touch.h"
#include "platform/overlay/text_input.h"
#include "qorbin/events/event.h"
#include "view/component.h"

namespace view {

/// The property set that all consoles share, and an event for its changes.
struct ConsoleData : Object {
  static inline One<ConsoleData> ME;

  void set(const std::string& item, const std::string& property, Value value);
  std::string toJson() const;

  Value::Record data;       ///< the property set: values by the child's name, and then by the property's name
  double displacement = 1;  ///< how much a number changes for each unit of dragging
  Event<> UPDATE{"UPDATE"};
};

/// A panel for developers that lies over the game. It has a text to edit and a button that applies it. For
/// each child that the text names there is a box with the child's properties. Numbers in the box change when
/// the pointer drags them.
class ConsolePanel : public Component {
 public:
  explicit ConsolePanel(std::string title) : title_(std::move(title)) {}

  Callback<const std::string&> onApply;
  /// Shows the values of the shared property set in the text and the boxes.
  void refresh();
  void dispose() override;

 protected:
  void draww() override;

 private:
  void layOut();
  void onDrag(TouchEvent& event);
  void onHandle(TouchEvent& event);
  void addItem(const std::string& name, const Value::Record& properties, double& bottom);

  std::string title_;
  Point size_{300, 200};
  Ref<Quad> background_;
  Ref<Component> handle_;
  Ref<Component> apply_;
  Ref<Component> items_;
  Ref<TextInput> input_;
  Ref<TextInput> displacement_;
  Ref<Quad> inputField_;  ///< the grey background of the text and the button
  Ref<Quad> displacementField_;
};

}  // namespace view
