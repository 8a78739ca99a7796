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

/// A request to open a popup or a secondary screen.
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
    /// no screen uses this flag
    MULTIPLE_CARDINALITY = 1 << 13,
    DO_NOT_KILL_AUTO = 1 << 14,  ///< has no effect in the game; to keep autoplay on, use `KEEPS_AUTOPLAY`
    NOTICE = NON_CLOSEABLE | HIGH_PRIORITY | PERSISTENT | TOP_IN_QUEUE,

    // The following flags describe a screen, so they belong in its row in the table of screens. Do not pass
    // them when you open the screen.

    /// the player must answer this notice before he can go on
    BLOCKING = 1 << 18 | PERSISTENT,
    OPEN_TO_OUTSIDE = 1 << 19,  ///< a link from the command line or another program may open the screen
    ROOMS_ONLY = 1 << 20,       ///< the program with one room ignores requests for this screen
    KEEPS_AUTOPLAY = 1 << 21,   ///< autoplay goes on when the screen opens; any other screen ends it
    /// after this popup the screen stays dark for a moment, so that it does not flash when a page follows
    KEEPS_DIM = 1 << 22,
    /// a popup normally hides an open chat; with this flag, the chat stays open in front of the popup
    BEHIND_CHAT = 1 << 23,
  };
  static constexpr double DEFAULT_ALPHA_BG = 0.7;

  explicit Invocation(unsigned flags = 0);

  /// Returns a new request to open a screen, with the same options as this one. The screen itself is not
  /// copied and must be set.
  Ref<Invocation> anew() const;

  bool is(Flag flag) const { return (flags_ & flag) == flag; }
  bool closeable() const { return !is(NON_CLOSEABLE); }
  /// Whether only the player may close the screen, by an answer. He would lose a late prize, for example, if a
  /// link closed it.
  bool mustBeAnswered() const { return is(BLOCKING) || (is(PERSISTENT) && is(NON_CLOSEABLE)); }
  void merge(unsigned flags) { flags_ |= flags; }

  NonPrimaryScreen* screen() const { return screen_; }
  /// Sets which screen to open. Adds the options that this screen always has, such as `FULL_SCREEN`.
  void screen(NonPrimaryScreen& screen);

  // These functions return the invocation, so that calls can be chained:
  // `screen.trigger(make<Invocation>()->setBgAlpha(0.8))`.
  Ref<Invocation> setCarry(Value::List values);
  Ref<Invocation> setBgAlpha(double alpha);

  Value::List carry;  ///< what the screen is opened with, such as "COINS" for a page of the store
  /// How dark it becomes behind the screen, from 0 to 1. With -1 it stays bright, and the player can still
  /// press what is behind the screen.
  double bgAlpha = DEFAULT_ALPHA_BG;

  /// Builds the screen's component and returns it. Throws if the screen has no controller or cannot be built.
  const Ref<DisplayObject>& startController();
  /// True while the screen is being built. It must not be opened a second time then.
  bool isStarting() const { return starting_; }
  /// Disposes of the screen that was built for this request.
  void releaseController();
  const Ref<DisplayObject>& component() const { return component_; }

  const int uniqueId;
  /// Describes this request for the log: its number, screen and options, such as "3 DIALOG highPriority
  /// persistent".
  std::string argsToString() const;
  /// Returns the options of this invocation as letters. For example, "HP" means high priority and persistent.
  std::string argsTicker() const;
  std::string toString() const { return "Invocation[" + argsToString() + "]"; }

 private:
  unsigned flags_;
  NonPrimaryScreen* screen_ = nullptr;
  /// The controller that has built the screen. It must also dispose of it, even if the screen has got another
  /// controller since.
  Ref<ScreenController> controller_;
  Ref<DisplayObject> component_;
  bool starting_ = false;
};

/// Options for opening a primary screen.
struct PrimaryInvocation {
  Callback<> callback;       ///< called when the screen is ready
  bool forceReload = false;  ///< builds the screen again if it is open already

  std::string toString() const {
    return std::string("PrimaryInvocation[") + (forceReload ? "forceReload" : "") + "]";
  }
};

}  // namespace domain
