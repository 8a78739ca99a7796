#pragma once

#include <string>

#include "domain/base.h"
#include "platform/core/value.h"

namespace platform {
class DisplayObject;
}

namespace domain {

class NonPrimaryScreen;
class ScreenController;

/// One request for a popup or a secondary screen. The screen's own flags join those of the caller.
class Invocation : public Object, public std::enable_shared_from_this<Invocation> {
 public:
  enum Flag : unsigned {
    AUTO_INITIATED = 1 << 0,         ///< by the program, not by the player: waits while a round runs
    FULL_SCREEN = 1 << 1,            ///< a secondary that hides the primary screen
    NON_CLOSEABLE = 1 << 2,          ///< neither a tap beside it nor the back key closes it
    TOP_IN_QUEUE = 1 << 4,           ///< a popup that has to wait is the next one
    HIGH_PRIORITY = 1 << 5,          ///< comes at once, over what is there, which comes back later
    PERSISTENT = 1 << 6,             ///< stays when the primary screen changes
    CANCEL_IF_QUEUED = 1 << 8,       ///< waits only once
    REQUIRE_ID = 1 << 11,            ///< only for players whom the game knows
    NON_QUEUEABLE = 1 << 12,         ///< comes now or never
    MULTIPLE_CARDINALITY = 1 << 13,  ///< shows in the ticker only
    DO_NOT_KILL_AUTO = 1 << 14,      ///< shows in the log only
    NOTICE = NON_CLOSEABLE | HIGH_PRIORITY | PERSISTENT | TOP_IN_QUEUE,
  };
  static constexpr double DEFAULT_ALPHA_BG = 0.7;

  explicit Invocation(unsigned flags = 0);

  /// The same request once more, for another screen or another time.
  Ref<Invocation> anew() const;

  bool is(Flag flag) const { return (flags_ & flag) == flag; }
  bool closeable() const { return !is(NON_CLOSEABLE); }
  void merge(unsigned flags) { flags_ |= flags; }

  NonPrimaryScreen* screen() const { return screen_; }
  /// The screen's flags join.
  void screen(NonPrimaryScreen& screen);

  // For a chain: `screen.trigger(make<Invocation>()->setBgAlpha(0.8))`.
  Ref<Invocation> setCarry(Value::List values);
  Ref<Invocation> setBgAlpha(double alpha);

  Value::List carry;                  ///< for the controller that builds the screen
  double bgAlpha = DEFAULT_ALPHA_BG;  ///< of the dim behind the screen; -1 for none

  /// Has the screen built, once, and answers what was built. Throws when nobody builds it or nothing came.
  const Ref<DisplayObject>& startController();
  /// While it builds, it may open other screens and close them.
  bool isStarting() const { return starting_; }
  /// Ends what this very invocation had built, nothing else.
  void releaseController();
  const Ref<DisplayObject>& component() const { return component_; }

  const int uniqueId;
  /// "3 DIALOG highPriority persistent"
  std::string argsToString() const;
  /// The same in a letter a flag: "HP".
  std::string argsTicker() const;
  std::string toString() const { return "Invocation[" + argsToString() + "]"; }

 private:
  unsigned flags_;
  NonPrimaryScreen* screen_ = nullptr;
  Ref<ScreenController> controller_;  ///< who built the component; the screen may have another one by now
  Ref<DisplayObject> component_;
  bool starting_ = false;
};

/// One request for another primary screen.
struct PrimaryInvocation {
  Callback<> callback;       ///< once the screen is ready
  bool forceReload = false;  ///< builds it anew when it is the current one

  std::string toString() const {
    return std::string("PrimaryInvocation[") + (forceReload ? "forceReload" : "") + "]";
  }
};

}  // namespace domain
