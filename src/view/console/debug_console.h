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

  /// The component's console, which lives as long as the component.
  static DebugConsole& getConsole(Component& component);
  explicit DebugConsole(Component& component) : comp_(&component) {}
  ~DebugConsole() override;

  /// Ignores names and properties that the targets do not have, and values that are neither number, text nor
  /// Boolean.
  void setProps(const Targets& targets, const Value& set);
  /// Opens the panel.
  void console(const Targets& targets);
  /// Reads property sets from an address every few seconds, and applies them.
  void mobConsole(const std::string& url, const Targets& targets);

 private:
  class Poll;

  void apply(const std::string& json);
  void update();
  void restore(const Container& target) const;

  Weak<Component> comp_;
  Targets targets_;
  std::map<std::string, std::map<Key, Value>> built_;  ///< original values of changed properties
  Ref<ConsolePanel> panel_;
  Ref<Poll> poll_;
  /// True once the developer has pressed APPLY. From then on, the values that this console applies are also
  /// written to the property set that all consoles share.
  bool setPropsByApplyButton_ = false;
};

}  // namespace view
