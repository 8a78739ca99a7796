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
/// Override `start` to fill the new component from the carry, and `dispose` to free what was loaded for it.
/// Both must call the base. A covered screen keeps its component, so there may be several at the same time.
class ScreenController : public Object {
 public:
  /// Calls `start` and returns the component that it has made. If `start` throws, the component is disposed
  /// of.
  Ref<DisplayObject> open(const Value::List& carry);
  virtual void start(const Value::List& carry);
  /// Disposes of the given component, or of the newest one. The newest remaining one becomes the current one.
  void release();
  void release(const Ref<DisplayObject>& component);
  bool displaying() const { return !stack_.empty(); }
  const Ref<DisplayObject>& component() const { return comp_; }
  template <class T>
  Ref<T> comp() const {
    return std::dynamic_pointer_cast<T>(comp_);
  }

  /// The screen that this controller was last linked to, or null.
  NonPrimaryScreen* screen() const { return screen_; }
  virtual void setScreen(NonPrimaryScreen* screen) { screen_ = screen; }

  virtual std::string toString() const;

 protected:
  /// Creates and draws the component that this screen shows.
  virtual Ref<DisplayObject> createComp(const Value::List& carry) = 0;
  /// Called whenever another of the open components becomes the current one, and with null when none is left.
  virtual void setComp(Ref<DisplayObject> component) { comp_ = std::move(component); }
  virtual void dispose();
  /// Centres the component on the stage.
  void center();

 private:
  NonPrimaryScreen* screen_ = nullptr;
  Ref<DisplayObject> comp_;
  std::vector<Ref<DisplayObject>> stack_;  ///< the screen's open components, the oldest first
  /// where `start` puts the new component, so that `open` can return it
  Ref<DisplayObject>* made_ = nullptr;
};
using DynamicScreenController = ScreenController;

/// A page that chooses the moment when the primary screen behind it is hidden.
struct FullScreenSecondary {
  virtual ~FullScreenSecondary() = default;
  virtual void setFullScreenControlCallback(Callback<> hidePrimary) = 0;
};

}  // namespace domain
