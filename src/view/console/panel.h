#pragma once

#include "platform/input/touch.h"
#include "platform/overlay/text_input.h"
#include "qorbin/events/event.h"
#include "view/component.h"

namespace view {

/// The layout changes that developers try out while the game is running.
struct ConsoleData : Object {
  static inline Singleton<ConsoleData> ME;

  void set(const std::string& item, const std::string& property, Value value);
  std::string toJson() const;

  /// the properties of display objects, by the name of the object, such as {"title": {"x": 66}}
  Value::Record data;
  double displacement = 1;  ///< how fast a number changes while the developer drags it
  Event<> UPDATE{"UPDATE"};
};

/// A panel over the game, in which developers try out changes of the layout. For example, the text `{"title":
/// {"x": 66}}` moves the object "title". Numbers can also be changed by dragging them.
class ConsolePanel : public Component {
 public:
  explicit ConsolePanel(std::string title) : title_(std::move(title)) {}

  Callback<const std::string&> onApply;
  /// Updates the panel's list of the objects that the developer has moved or changed.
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
