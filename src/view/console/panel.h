#pragma once

#include "platform/input/touch.h"
#include "platform/overlay/text_input.h"
#include "qorbin/events/event.h"
#include "view/component.h"

namespace view {

/// The set that all consoles share, and who hears of its changes.
struct ConsoleData : Object {
  static inline One<ConsoleData> ME;

  void set(const std::string& item, const std::string& property, Value value);
  std::string toJson() const;

  Value::Record data;       ///< child, then property
  double displacement = 1;  ///< how far a dragged number follows the pointer
  Event<> UPDATE{"UPDATE"};
};

/// The developer's panel over the game: a text to edit, a button that applies it, and a box for each child whose
/// numbers can be dragged.
class ConsolePanel : public Component {
 public:
  explicit ConsolePanel(std::string title) : title_(std::move(title)) {}

  Callback<const std::string&> onApply;
  /// Shows the shared set in the text and in the boxes.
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
  Ref<Quad> inputField_;  ///< the grey behind the two
  Ref<Quad> displacementField_;
};

}  // namespace view
