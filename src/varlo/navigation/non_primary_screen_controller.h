#pragma once

#include <set>
#include <string>
#include <vector>

#include "domain/navigation/screens.h"
#include "platform/time/juggler.h"
#include "varlo/base.h"

namespace varlo {

class MainNavigationServices;

/// Shows one screen of its kind at a time and keeps the others waiting.
///
/// A screen is asked for (`trigger`), prepared while its pre-tasks run, built and shown, and released; then the
/// next one comes out of the queue, inside the same call. Each step ends on every way out: what fails is
/// reported, what it had built goes, and the way is free for the next.
class NonPrimaryScreenController : public Object {
 public:
  enum class State {
    IDLE,
    PREPARING,  ///< an urgent screen may be prepared while another one shows
    SHOWN,
    RELEASING,  ///< what is asked for now waits until the end of it
  };
  static constexpr double PREPARATION_TIME = 15;  ///< seconds after which a screen is given up

  explicit NonPrimaryScreenController(MainNavigationServices& services) : services_(services) {}

  State state() const;
  /// What shows, under which invocation; null for nothing.
  const Ref<Invocation>& currentInvocation() const { return shown_; }
  const Ref<Invocation>& loadingInvocation() const { return preparing_; }

  void trigger(const Ref<Invocation>& invocation);
  /// Closes what shows. Answers whether there was something to close.
  bool release();
  /// Ends the preparation under way, as if the screen had never been asked for.
  void giveUp(const std::string& reason);
  /// Takes what shows off the screen and puts it at the head of the queue. It comes back as it was.
  void enqueueCurrent();

  // The queue.
  void enqueue(const Ref<Invocation>& invocation, bool first = false);
  /// Shows the next one that may come now, if any.
  bool triggerQueue();
  /// Forgets the screen wherever it waits; answers whether it did.
  bool removeFromQueue(const NonPrimaryScreen& screen);
  bool hasPopupQueued(const NonPrimaryScreen& screen) const;
  /// Whether a blocking notice shows or waits.
  bool hasBlocking() const;
  /// Drops what is neither persistent nor blocking.
  void clearNonPersistent();
  void clearQueue();
  const std::vector<Ref<Invocation>>& queue() const { return queue_; }
  bool hasQueuedScreens() const { return !queue_.empty(); }
  /// Writes what waits into the remote log.
  void dumpQueue(const std::string& header) const;

  std::string toString() const;

 protected:
  /// Whether it is dropped at once.
  virtual bool refuses(const Invocation& invocation) const = 0;
  /// Whether it may not come now.
  virtual bool mustWait(const Invocation& invocation) const = 0;
  /// Whether it goes before all others that wait.
  virtual bool isNext(const Invocation& invocation) const { return false; }
  /// Whether this one keeps all behind it waiting.
  virtual bool holdsQueue(const Invocation& invocation) const { return false; }
  /// It is about to show: what is in its way goes back into the queues.
  virtual void makeRoom(const Invocation& invocation, bool fromQueue) { enqueueCurrent(); }
  virtual void released(const Invocation& invocation) {}
  virtual void timeIsUp() { giveUp("it takes too long"); }
  /// The pictures of the screen are part of its preparation.
  virtual void loadAssets(const Ref<Invocation>& invocation) {}
  /// It is closed or dropped for good, and its component is gone.
  virtual void ended(const Invocation& invocation) {}

  /// What the program opens by itself waits for the end of a round, and nothing closes the menu under the player's
  /// finger. His own choice in the menu closes it first.
  bool isLocked(const Invocation& invocation) const;

  MainNavigationServices& services_;

 private:
  void prepare(const Ref<Invocation>& invocation, bool fromQueue);
  void open(const Ref<Invocation>& invocation);
  void show(const Ref<Invocation>& invocation);
  Ref<Invocation> endPreparation();
  void drop(const Ref<Invocation>& invocation);
  bool isEnqueued(const Ref<Invocation>& invocation) const;

  Ref<Invocation> preparing_;
  bool fromQueue_ = false;  ///< the one that is prepared
  Ref<DelayedCall> deadline_;
  Ref<Invocation> shown_;
  bool releasing_ = false;
  std::vector<Ref<Invocation>> queue_;  ///< the next one first
};

/// Popups: over everything else.
class PopupScreenController : public NonPrimaryScreenController {
 public:
  using NonPrimaryScreenController::NonPrimaryScreenController;
  PopupScreen* current() const;

 protected:
  bool refuses(const Invocation& invocation) const override;
  bool mustWait(const Invocation& invocation) const override;
  bool isNext(const Invocation& invocation) const override { return invocation.is(Invocation::TOP_IN_QUEUE); }
  bool holdsQueue(const Invocation& invocation) const override;
  void released(const Invocation& invocation) override;
};

/// Secondary screens: over the primary one, behind a popup.
class SecondaryScreenController : public NonPrimaryScreenController {
 public:
  using NonPrimaryScreenController::NonPrimaryScreenController;
  SecondaryScreen* current() const;

 protected:
  bool refuses(const Invocation& invocation) const override;
  bool mustWait(const Invocation& invocation) const override;
  void makeRoom(const Invocation& invocation, bool fromQueue) override;
  /// All are there in the program with one room.
  void loadAssets(const Ref<Invocation>& invocation) override;
};

/// Loads the packs under a page's key before it opens, and lets go of them when it has closed: the page itself
/// need not care.
class MobSecondaryScreenController : public SecondaryScreenController {
 public:
  using SecondaryScreenController::SecondaryScreenController;

 protected:
  void loadAssets(const Ref<Invocation>& invocation) override;
  void ended(const Invocation& invocation) override;
  /// What its pages wait for is the server, and the player is told so.
  void timeIsUp() override;

 private:
  void loaded(const Ref<Invocation>& invocation, bool success);

  std::set<int> holders_;  ///< the invocations that count as users of their packs
};

}  // namespace varlo
