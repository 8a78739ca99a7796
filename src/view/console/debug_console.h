#pragma once

#include <map>

#include "view/component.h"

namespace view {

class ConsolePanel;

/// Changes the layout of a screen while it runs. A property set names children and their properties,
/// `{"title": {"x": 66, "fontSize": 30}}`; each set starts from the screen as it was built.
///
/// Code may apply a set in any build. The panel, in which a developer edits the set and drags its numbers, and
/// the polling of an address exist in developer builds only.
class DebugConsole : public Object {
 public:
  using Targets = std::vector<Weak<Container>>;

  /// The component's own console. It lives as long as the component.
  static DebugConsole& getConsole(Component& component);
  explicit DebugConsole(Component& component) : comp_(&component) {}
  ~DebugConsole() override;

  /// Names and properties that the targets lack are skipped, and so is what is neither number, text nor switch.
  void setProps(const Targets& targets, const Value& set);
  /// Opens the panel.
  void console(const Targets& targets);
  /// Follows the sets that are published at an address.
  void mobConsole(const std::string& url, const Targets& targets);

 private:
  class Poll;

  void apply(const std::string& json);
  void update();
  void restore(const Container& target) const;

  Weak<Component> comp_;
  Targets targets_;
  std::map<std::string, std::map<Key, Value>> built_;  ///< what properties were before the first change
  Ref<ConsolePanel> panel_;
  Ref<Poll> poll_;
  /// From the first APPLY on, what is applied is noted in the shared set.
  bool setPropsByApplyButton_ = false;
};

}  // namespace view
