/*
 * Lays a property set over the named children of some containers and can take it back again. A set
 * passed to `setProps`, directly or by APPLY, is applied at once, and after APPLY the accepted
 * changes are also written to the shared ConsoleData. Polling and dragging go the other way: they
 * change ConsoleData first and then dispatch UPDATE, on which each listening console restores the
 * recorded values and applies the data anew.
 */
#include "view/console/debug_console.h"

#include "domain/context/context.h"
#include "platform/app/app.h"
#include "platform/data/json.h"
#include "qorbin/http_retriever.h"
#include "qorbin/log/utils.h"
#include "view/console/panel.h"

namespace view {

namespace {

struct Consoles : Object {
  static inline Singleton<Consoles> ME;
  std::map<const Component*, std::pair<Weak<Component>, Ref<DebugConsole>>> all;
};

bool developerBuild() { return !MorveskContext::ME->production(); }

/// Whether a display object's property may change from `a` to `b`. A number must stay a number, a text a
/// text, and a Boolean a Boolean.
bool alike(const Value& a, const Value& b) {
  return (a.isNumber() && b.isNumber()) || (a.text() && b.text()) || (a.as<bool>() && b.as<bool>());
}

}  // namespace

/// Reads the layout of a screen from a URL every few seconds, so that developers can change it while the game
/// runs.
class DebugConsole::Poll : public HttpCommand {
 public:
  explicit Poll(std::string url) : url_(std::move(url)) { ask(); }

  void execute(const std::string& data) override {
    // An answer equal to the last one is ignored, so changes made by dragging stay until the text
    // at the URL changes.
    if (std::exchange(last_, data) != data) {
      auto set = readJson(data);
      bool good = set && set->record();
      if (!good) Utils::print("this is no property set: " + data);
      // Text that is no property set leaves the data empty, and the dispatch below then resets the
      // screen.
      auto& properties = ConsoleData::ME->data = good ? *set->record() : Value::Record();
      // `toJson` and `refresh` dereference the record of each entry without a check, so other
      // entries must go.
      std::erase_if(properties, [](const auto& child) { return !child.second.record(); });
      ConsoleData::ME->UPDATE.dispatch();
    }
    again_ = juggler->delayCall({this, &Poll::ask}, PAUSE);
  }
  void notifyProblem() override {}

 private:
  static constexpr double PAUSE = 3;
  // The changing timestamp keeps caches from answering with an old copy. `url_` must not contain a
  // query already.
  void ask() { retriever_.retrieve(*this, url_ + "?" + std::to_string(Utils::timestamp())); }

  std::string url_;
  std::string last_;
  HttpRetriever retriever_;
  Ref<DelayedCall> again_;
};

DebugConsole::~DebugConsole() {
  // The panel hangs in the overlay, not in the component, so it must be removed here.
  if (panel_) panel_->dispose();
}

DebugConsole& DebugConsole::getConsole(Component& component) {
  auto& all = Consoles::ME->all;
  // The keys are bare addresses. Without this step, a new component at the address of a deleted
  // one could get the old console.
  std::erase_if(all, [](const auto& entry) { return !entry.second.first; });
  auto& [owner, console] = all[&component];
  if (!console) {
    owner = &component;
    console = make<DebugConsole>(component);
  }
  return *console;
}

void DebugConsole::restore(const Container& target) const {
  for (const auto& child : target.children()) {
    auto known = built_.find(child->name());
    if (known == built_.end()) continue;
    for (const auto& [key, value] : known->second) child->set(key, value);
  }
}

void DebugConsole::setProps(const Targets& targets, const Value& set) {
  for (const auto& target : targets) {
    if (!target) continue;
    // Going back to the recorded values first means that a property missing from the new set does
    // not keep its last change. A set that is no record therefore only resets.
    restore(*target.get());
    if (!set.record()) continue;
    for (const auto& [name, properties] : *set.record()) {
      if (!properties.record()) continue;
      for (const auto& child : target->children()) {
        if (child->name() != name) continue;
        for (const auto& [property, value] : *properties.record()) {
          auto key = keyNamed(property);
          // The name is how children are found here and in `restore`, so a set must not change it.
          if (!key || *key == NAME) continue;
          Value now;
          try {
            now = child->get(*key);
          } catch (const Error&) {
            continue;  // skip a property that the display object does not have
          }
          if (!alike(now, value)) continue;
          // An existing record is kept: if x goes from 10 to 66 and then to 80, the recorded value
          // remains 10.
          built_[name].try_emplace(*key, now);
          child->set(*key, value);
          // Only accepted changes are noted, so unknown names and unfit values vanish from the
          // panel's text at the refresh.
          if (setPropsByApplyButton_) ConsoleData::ME->set(name, property, value);
        }
      }
    }
  }
  if (setPropsByApplyButton_ && panel_) panel_->refresh();
}

void DebugConsole::console(const Targets& targets) {
  if (!developerBuild()) return;
  // Stored before the check for an open panel, so a second call gives that panel new targets.
  targets_ = targets;
  for (const auto& target : targets) {
    if (!target) continue;
    for (const auto& child : target->children()) {
      if (child->name().empty()) child->name(std::string(classOf(*child)));
    }
  }
  if (panel_) return;
  panel_ = make<ConsolePanel>(comp_ ? comp_->toString() : "");
  panel_->draw();
  panel_->onApply = {this, &DebugConsole::apply};
  panel_->xy(Point{150, 100});
  App::ME->overlay(OverlayLevel::CONSOLE).addChild(panel_);
}

void DebugConsole::apply(const std::string& json) {
  setPropsByApplyButton_ = true;
  ConsoleData::ME->UPDATE.listen({this, &DebugConsole::update});
  // Must come before `setProps`, which fills the data again with the changes that it accepts.
  ConsoleData::ME->data.clear();
  auto set = readJson(json);
  if (!set) return Utils::log("this is no property set: " + json);
  setProps(targets_, *set);
}

void DebugConsole::update() {
  // Keeps `setProps` from rebuilding the panel. That would interrupt a developer who is dragging a number in
  // it.
  bool noting = std::exchange(setPropsByApplyButton_, false);
  setProps(targets_, Value(ConsoleData::ME->data));
  setPropsByApplyButton_ = noting;
}

void DebugConsole::mobConsole(const std::string& url, const Targets& targets) {
  if (!developerBuild()) return;
  targets_ = targets;
  // Listening comes first because the constructor of Poll already sends a request.
  ConsoleData::ME->UPDATE.listen({this, &DebugConsole::update});
  poll_ = make<Poll>(url);
}

// --- the ways in from a component

void Component::setProps(const Ref<Container>& target, const Value& set) {
  DebugConsole::getConsole(*this).setProps({target}, set);
}
void Component::console(const std::vector<Weak<Container>>& targets) {
  DebugConsole::getConsole(*this).console(targets);
}
void Component::mobConsole(const std::string& url, const std::vector<Weak<Container>>& targets) {
  DebugConsole::getConsole(*this).mobConsole(url, targets);
}

}  // namespace view
