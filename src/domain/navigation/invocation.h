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

/// A request to open a popup or a secondary screen. The flags of the screen's row are added to those of the
/// caller.
class Invocation : public Object, public std::enable_shared_from_this<Invocation> {
 public:
  enum Flag : unsigned {
    /// opened by the program, not by the player, so it waits while a round is played
    AUTO_INITIATED = 1 << 0,
    FULL_SCREEN = 1 << 1,       ///< a secondary screen that covers the primary one completely
    NON_CLOSEABLE = 1 << 2,     ///< the screen cannot be closed by a tap beside it or by the back key
    TOP_IN_QUEUE = 1 << 4,      ///< if the popup must wait, it becomes the first in the queue
    HIGH_PRIORITY = 1 << 5,     ///< the screen opens at once. What was open before comes back later
    PERSISTENT = 1 << 6,        ///< the screen stays open when the primary screen changes
    CANCEL_IF_QUEUED = 1 << 8,  ///< the request is dropped when the same screen is waiting already
    REQUIRE_ID = 1 << 11,       ///< the screen opens only for players with a profile or a social login
    NON_QUEUEABLE = 1 << 12,    ///< the request is dropped when the screen cannot open now
    /// this flag has no effect on the screen; it only adds the letter Y to the text of `argsTicker`
    MULTIPLE_CARDINALITY = 1 << 13,
    DO_NOT_KILL_AUTO = 1 << 14,  ///< this flag has no effect on the screen; it is only printed in the log
    NOTICE = NON_CLOSEABLE | HIGH_PRIORITY | PERSISTENT | TOP_IN_QUEUE,

    // The following values belong in the rows of the tables of screens. Do not pass them when you open a
    // screen.

    /// The player must answer this screen before going on. No link closes it, nothing covers it, and it is
    /// never dropped.
    BLOCKING = 1 << 18 | PERSISTENT,
    OPEN_TO_OUTSIDE = 1 << 19,  ///< a link from the command line or another program may open the screen
    ROOMS_ONLY = 1 << 20,       ///< the program with one room ignores requests for this screen
    KEEPS_AUTOPLAY = 1 << 21,   ///< autoplay goes on when the screen opens; any other screen ends it
    HIDES_LEVEL = 1 << 22,      ///< the room's bar for the level is hidden while this page is open
    /// after this popup the screen stays dark for a moment, so that it does not flash when a page follows
    KEEPS_DIM = 1 << 23,
    /// the notice does not hide an open chat, because the chat's window shows a notice of its own
    BEHIND_CHAT = 1 << 24,
  };
  static constexpr double DEFAULT_ALPHA_BG = 0.7;

  explicit Invocation(unsigned flags = 0);

  /// A copy of this request, which can be used again.
  Ref<Invocation> anew() const;

  bool is(Flag flag) const { return (flags_ & flag) == flag; }
  bool closeable() const { return !is(NON_CLOSEABLE); }
  void merge(unsigned flags) { flags_ |= flags; }

  NonPrimaryScreen* screen() const { return screen_; }
  /// Sets the screen to open, and adds the flags that this screen always opens with.
  void screen(NonPrimaryScreen& screen);

  // These functions return the invocation, so that calls can be chained:
  // `screen.trigger(make<Invocation>()->setBgAlpha(0.8))`.
  Ref<Invocation> setCarry(Value::List values);
  Ref<Invocation> setBgAlpha(double alpha);

  Value::List carry;                  ///< values for the controller that builds the screen
  double bgAlpha = DEFAULT_ALPHA_BG;  ///< how dark it becomes behind the screen, up to 1; -1 for not at all

  /// Builds the screen's component and returns it. Call this once. Throws when the screen has no controller
  /// or it made nothing.
  const Ref<DisplayObject>& startController();
  /// True while `startController` is building the screen. Other screens may be opened and closed in that
  /// time.
  bool isStarting() const { return starting_; }
  /// Disposes of the component that this invocation has built.
  void releaseController();
  const Ref<DisplayObject>& component() const { return component_; }

  const int uniqueId;
  /// A description for the log, such as "3 DIALOG highPriority persistent".
  std::string argsToString() const;
  /// The flags with one letter for each, such as "HP".
  std::string argsTicker() const;
  std::string toString() const { return "Invocation[" + argsToString() + "]"; }

 private:
  unsigned flags_;
  NonPrimaryScreen* screen_ = nullptr;
  /// the controller that built the component; by now the screen may have another one
  Ref<ScreenController> controller_;
  Ref<DisplayObject> component_;
  bool starting_ = false;
};

/// A request to open another primary screen.
struct PrimaryInvocation {
  Callback<> callback;       ///< called when the screen is ready
  bool forceReload = false;  ///< rebuilds the screen if it is the current one

  std::string toString() const {
    return std::string("PrimaryInvocation[") + (forceReload ? "forceReload" : "") + "]";
  }
};

}  // namespace domain
