#pragma once

#include <string>
#include <vector>

#include "domain/base.h"
#include "platform/scene/display_object.h"

namespace domain {

class NonPrimaryScreen;

/// Builds a popup or a secondary screen each time it is shown.
///
///   class HelpController : public DynamicScreenController {
///    protected:
///     Ref<DisplayObject> createComp(const Value::List&) override { return Component::createComp<Help>(); }
///   };
///
/// `start` may be replaced to fill the new component from the carry, and `dispose` to free what was loaded
/// for it; both call the base. A covered screen keeps its component, so there may be several at a time.
class ScreenController : public Object {
 public:
  /// Starts and answers the component that it made. When the start fails, the component goes too.
  Ref<DisplayObject> open(const Value::List& carry);
  virtual void start(const Value::List& carry);
  /// Ends the newest component, or that one; the newest that is left is the current one again.
  void release();
  void release(const Ref<DisplayObject>& component);
  bool displaying() const { return !stack_.empty(); }
  const Ref<DisplayObject>& component() const { return comp_; }
  template <class T>
  Ref<T> comp() const {
    return std::dynamic_pointer_cast<T>(comp_);
  }

  /// The screen that it was linked to last; null for none.
  NonPrimaryScreen* screen() const { return screen_; }
  virtual void setScreen(NonPrimaryScreen* screen) { screen_ = screen; }

  virtual std::string toString() const;

 protected:
  /// The drawn component.
  virtual Ref<DisplayObject> createComp(const Value::List& carry) = 0;
  /// Every change of the current component comes through here.
  virtual void setComp(Ref<DisplayObject> component) { comp_ = std::move(component); }
  virtual void dispose();
  /// Puts the component into the middle of the stage.
  void center();

 private:
  NonPrimaryScreen* screen_ = nullptr;
  Ref<DisplayObject> comp_;
  std::vector<Ref<DisplayObject>> stack_;  ///< the oldest first
  Ref<DisplayObject>* made_ = nullptr;     ///< where the start under way notes its component
};
using DynamicScreenController = ScreenController;

/// A component that wants to say itself when the primary screen behind it may go.
struct FullScreenSecondary {
  virtual ~FullScreenSecondary() = default;
  virtual void setFullScreenControlCallback(Callback<> hidePrimary) = 0;
};

}  // namespace domain
