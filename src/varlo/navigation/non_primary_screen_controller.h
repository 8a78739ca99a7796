#pragma once

#include <set>
#include <string>
#include <vector>

#include "domain/navigation/screens.h"
#include "platform/time/juggler.h"
#include "varlo/base.h"

namespace varlo {

class MainNavigationServices;

/// Shows one screen of its kind, and keeps the others in a queue.
///
/// A screen is requested (`trigger`), prepared by its pre-tasks, built, shown and released. Releasing opens
/// the next screen of the queue, during the same call. When a step fails, the error is reported, everything
/// built so far is removed, and the next screen can open.
class NonPrimaryScreenController : public Object {
 public:
  enum class State {
    IDLE,
    PREPARING,  ///< the next screen is being prepared; another one may still be open
    SHOWN,
    RELEASING,  ///< a screen is closing; requests that are made meanwhile wait until it has closed
  };
  /// seconds after which a screen is cancelled that is still not ready to open
  static constexpr double PREPARATION_TIME = 15;

  explicit NonPrimaryScreenController(MainNavigationServices& services) : services_(services) {}

  State state() const;
  /// Returns the request that has opened the current screen; null when no screen is open.
  const Ref<Invocation>& currentInvocation() const { return shown_; }
  const Ref<Invocation>& loadingInvocation() const { return preparing_; }

  void trigger(const Ref<Invocation>& invocation);
  /// Closes the open screen. False when there is none.
  bool release();
  /// Cancels the screen that is being prepared.
  void giveUp(const std::string& reason);
  /// Puts the open screen aside, so that another one can open. The screen returns later, just as the player
  /// left it.
  void enqueueCurrent();

  // The queue.
  void enqueue(const Ref<Invocation>& invocation, bool first = false);
  /// Opens the next screen from the queue. False when none of them may open now.
  bool triggerQueue();
  /// Removes a screen from the queue. False when it was not there.
  bool removeFromQueue(const NonPrimaryScreen& screen);
  bool hasPopupQueued(const NonPrimaryScreen& screen) const;
  /// Whether a blocking notice, such as the one about maintenance, is open or waits.
  bool hasBlocking() const;
  /// Removes the screens that wait to open. Those marked `PERSISTENT` stay, because they may open in any
  /// room.
  void clearNonPersistent();
  void clearQueue();
  const std::vector<Ref<Invocation>>& queue() const { return queue_; }
  bool hasQueuedScreens() const { return !queue_.empty(); }
  /// Writes to the remote log which screens wait to open.
  void dumpQueue(const std::string& header) const;

  std::string toString() const;

 protected:
  /// Whether the request for a screen is dropped, instead of being opened or put into the queue.
  virtual bool refuses(const Invocation& invocation) const = 0;
  /// Whether the screen must wait in the queue, because it cannot open now.
  virtual bool mustWait(const Invocation& invocation) const = 0;
  /// Whether a screen that must wait is put at the front of the queue.
  virtual bool isNext(const Invocation& invocation) const { return false; }
  /// Whether this waiting screen blocks the queue, so that the screens behind it must wait too.
  virtual bool holdsQueue(const Invocation& invocation) const { return false; }
  /// Called before a new screen opens. Puts the open screen back into the queue, so that it returns later.
  virtual void makeRoom(const Invocation& invocation, bool fromQueue) { enqueueCurrent(); }
  virtual void released(const Invocation& invocation) {}
  virtual void timeIsUp() { giveUp("it takes too long"); }
  /// Loads the pictures of a screen before it opens.
  virtual void loadAssets(const Ref<Invocation>& invocation) {}
  /// Called when a screen has been closed, or will not open after all. Override this to free its pictures.
  virtual void ended(const Invocation& invocation) {}

  /// Whether a lock keeps the screen from opening. During a round, screens that open by themselves are
  /// locked. While the HUD's menu or the chat is open, or the room changes, all screens are.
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
  bool fromQueue_ = false;  ///< true when the screen being prepared comes from the queue of waiting screens
  Ref<DelayedCall> deadline_;
  Ref<Invocation> shown_;
  bool releasing_ = false;
  std::vector<Ref<Invocation>> queue_;  ///< the first one is the next
};

/// The controller for popups, which lie over everything else.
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

/// The controller for secondary screens, which lie over the primary screen and behind a popup.
class SecondaryScreenController : public NonPrimaryScreenController {
 public:
  using NonPrimaryScreenController::NonPrimaryScreenController;
  SecondaryScreen* current() const;

 protected:
  bool refuses(const Invocation& invocation) const override;
  bool mustWait(const Invocation& invocation) const override;
  void makeRoom(const Invocation& invocation, bool fromQueue) override;
  /// Has nothing to load, because the program with one room loads the pictures of all pages at its start.
  void loadAssets(const Ref<Invocation>& invocation) override;
};

/// The controller for secondary screens in the app with many rooms. It loads a page's packs before the page
/// opens, and frees them after it has closed.
class MobSecondaryScreenController : public SecondaryScreenController {
 public:
  using SecondaryScreenController::SecondaryScreenController;

 protected:
  void loadAssets(const Ref<Invocation>& invocation) override;
  void ended(const Invocation& invocation) override;
  /// Tells the player that the server did not answer.
  void timeIsUp() override;

 private:
  void loaded(const Ref<Invocation>& invocation, bool success);

  /// `Invocation::uniqueId` of each page whose packs are loaded; the packs are freed when the page closes
  std::set<int> holders_;
};

}  // namespace varlo
