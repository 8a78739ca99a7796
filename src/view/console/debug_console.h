#pragma once

#include <map>

#include "view/component.h"

namespace view {

class ConsolePanel;

/// Changes the layout of a screen while it runs. A property set names children and their properties,
/// `{"title": {"x": 66, "fontSize": 30}}`. Before a set is applied, the original values are restored.
///
/// `setProps` works in every build. The panel for editing a set, and reading sets from an address, exist in
/// developer builds only.
class DebugConsole : public Object {
 public:
  using Targets = std::vector<Weak<Container>>;

  /// Returns the console for changing this component's layout while it is shown. Each component has its own.
  static DebugConsole& getConsole(Component& component);
  explicit DebugConsole(Component& component) : comp_(&component) {}
  ~DebugConsole() override;

  /// Changes objects in the containers `targets`. For example, `{"title": {"x": 66}}` moves the object with
  /// the name "title" to x = 66. Unknown names and properties are ignored.
  void setProps(const Targets& targets, const Value& set);
  /// Opens the panel.
  void console(const Targets& targets);
  /// Reads properties such as positions from a URL every few seconds, and sets them on the children of
  /// `targets`.
  void mobConsole(const std::string& url, const Targets& targets);

 private:
  class Poll;

  void apply(const std::string& json);
  void update();
  void restore(const Container& target) const;

  Weak<Component> comp_;
  Targets targets_;
  std::map<std::string, std::map<Key, Value>> built_;  ///< values to which changed properties are reset
  Ref<ConsolePanel> panel_;
  Ref<Poll> poll_;
  /// whether the panel lists the objects that the developer has changed; true after he has pressed APPLY
  bool setPropsByApplyButton_ = false;
};

}  // namespace view
