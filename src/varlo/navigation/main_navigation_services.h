#pragma once

#include <array>
#include <limits>
#include <optional>
#include <string>

#include "domain/navigation/navigation_services.h"
#include "varlo/navigation/layers/alpha_background.h"
#include "varlo/navigation/layers/log_panel.h"
#include "varlo/navigation/network_notice.h"
#include "varlo/navigation/non_primary_screen_controller.h"
#include "varlo/navigation/primary_screen_controller.h"

namespace varlo {

/// Makes the controllers for the primary screen, for secondary screens and for popups. Derive from this class
/// to use other controllers.
struct ScreenControllerFactory {
  virtual ~ScreenControllerFactory() = default;
  virtual Ref<PrimaryScreenController> createPrimaryController(MainNavigationServices& services) const;
  virtual Ref<SecondaryScreenController> createSecondaryController(MainNavigationServices& services) const;
  virtual Ref<PopupScreenController> createPopupController(MainNavigationServices& services) const;
};

/// The navigator. It has three controllers: for popups, for secondary screens and for the primary screen.
///
/// The controllers decide what is open. `arrange` alone decides how that lies on the screen: the room, the
/// secondary screen, the popup, the HUD with the room's bars, and the dimming. No other code shows or hides
/// any of these when a page opens or closes.
class MainNavigationServices : public NavigationServices {
  Ref<PrimaryScreenController> primary_;
  Ref<SecondaryScreenController> secondary_;
  Ref<PopupScreenController> popup_;

 public:
  explicit MainNavigationServices(const ScreenControllerFactory& factory = {});

  PrimaryScreenController& primaryController = *primary_;
  SecondaryScreenController& secondaryController = *secondary_;
  PopupScreenController& popupController = *popup_;

  /// Begins to show popups and pages. Call this once, after the HUD has been built.
  virtual void initiate();

  PrimaryScreen* primary() const override { return primaryController.current(); }
  SecondaryScreen* secondary() const override { return secondaryController.current(); }
  PopupScreen* popup() const override { return popupController.current(); }
  bool checkLoadingSecondary(const SecondaryScreen& screen) const override;
  bool primaryInFront() const override;
  /// Whether the HUD's menu lies over the room.
  bool menuOpen() const;
  void arrange() override;

  void triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> invocation = nullptr,
                         Value::List carry = {}) override;
  void releasePopup(PopupScreen* screen = nullptr) override;
  void releaseSecondary(SecondaryScreen* screen = nullptr) override;
  bool removePopupFromQueue(PopupScreen& screen) override { return popupController.removeFromQueue(screen); }
  bool removeSecondaryFromQueue(SecondaryScreen& screen) override {
    return secondaryController.removeFromQueue(screen);
  }
  bool hasQueuedSecondary() const override { return secondaryController.hasQueuedScreens(); }
  void clearTransientQueue() override;
  void purgeNonPrimary() override;

  void triggerPrimary(PrimaryScreen& screen, PrimaryInvocation invocation = {}) override;
  void triggerGame(const Gamee& game) override;
  bool triggeringGame() const override { return primaryController.triggeringGame(); }
  void goToRoom(const Gamee& room, const Ref<RoomFeed>& feed) override;

  bool takesLinks() const override;
  void clearTheWay() override;
  void triggerDeepLinkGame(const Gamee& game) override;
  void triggerDeepLinkScreen(NonPrimaryScreen& screen, Value::List carry = {}) override;
  void triggerDeepLinkZuv() override;
  bool blocked() const override { return popup() && popup()->is(Invocation::BLOCKING); }
  void navigateTo(const std::string& url, const std::string& target = "_blank") override;
  void triggerRoomGame(const Gamee& game) override;
  void openRoomsGame(bool open = true) override;
  void goToPlovo(const Gamee& game, const Ref<RoomFeed>& room = nullptr) override;
  void reloadGame(const Gamee& game) override;

  bool autoInitiatedLock() const override { return autoInitiatedLock_; }
  void autoInitiatedLock(bool on) override;
  double unlockedFor() const override;
  bool gameExitLock() const override { return gameExitLock_; }
  void gameExitLock(bool on) override { gameExitLock_ = on; }
  void queueMode(bool on) override { queueMode_ = on; }
  void forcePopupQueue(bool on) override;
  bool popupsQueue() const { return forcePopupQueue_; }
  void triggerQueues() override;

  bool isAppActive() const override { return appActive_; }
  void notifyAppActivation() override;
  void notifyAppDeactivation() override;

  void syncing(bool on) override;
  /// Tells the player that a page could not open because the server did not answer.
  void tellServerLate() { network_.tellLate(); }
  void networkPopup(bool on) override { network_.set(NetworkNotice::UNDELIVERED, on); }
  bool checkWelcomeReceived() override;
  void onWaitScreenOpen(const std::string& message = "") override;
  void onWaitScreenClose() override;
  void campaignAlert(int answer) override;

  void addMain(const Ref<DisplayObject>& component) override;
  void removeMain(const Ref<DisplayObject>& component) override;
  void showMain(bool visible) override;
  void swapLoader() override;
  void addLoginMain(const Ref<DisplayObject>& component) override;
  void removeLoginMain(const Ref<DisplayObject>& component, bool dispose = false) override;
  bool containsLogin(const Ref<DisplayObject>& component) const override;
  void showLogin(bool visible) override;
  void setLogsVisibility(bool show) override;
  void changeBackground(const std::string& name = "") override;
  std::string dump() const override;

  // Internal functions, which only other classes of the navigation call.

  /// Passes the request for a popup or a page to the controller for its kind. While no screens can open, the
  /// request is put into the queue.
  void deliver(const Ref<Invocation>& invocation);
  /// While `on`, screens that are not urgent wait in the queue, because the old primary screen is closed and
  /// the next one is not there yet.
  void holdPopups(bool on) { forcePopupQueue_ = on; }
  /// Keeps the dimming for a moment after a popup has closed, so that the screen does not flash when a page
  /// follows.
  void keepDim();
  /// Hides the primary screen until the open full-screen page closes.
  void hidePrimary();

 protected:
  /// Whether screens can open now: there is a primary screen and the app is visible.
  virtual bool takesScreens() const { return appActive_ && primary(); }
  /// Returns the controllers for popups and for secondary screens. Popups come first, because the back key
  /// must close the front-most screen.
  std::array<NonPrimaryScreenController*, 2> frontToBack() const;
  /// While `on`, the HUD ignores touches.
  void holdHud(bool on);
  /// Returns a new request to open `screen`. It copies the options of `given`, so that the caller can use
  /// `given` again.
  static Ref<Invocation> buildInvocation(NonPrimaryScreen& screen, const Ref<Invocation>& given,
                                         Value::List carry);
  NonPrimaryScreenController& controllerOf(const NonPrimaryScreen& screen);
  /// Empties both queues.
  void clearQueues(bool queueMode);
  void clearSyncing();
  NetworkNotice& network() { return network_; }

 private:
  /// Closes all popups and pages, and drops those that wait to be opened, except where `stays` says so.
  void closeAllBut(bool (*stays)(const Invocation&));
  void arrangeBars();
  void onDimPress();
  void syncTakesLong();

  NetworkNotice network_{*this};
  Ref<AlphaBackground> dim_;
  Ref<DelayedCall> dimStays_;
  Ref<Invocation> hidesPrimary_;  ///< the page that has asked to hide the primary screen while it is open
  /// the popup that was open when the chat was opened; it stays behind the chat
  Ref<Invocation> behindChat_;
  std::optional<std::string> waitMessage_;  ///< the message of the wait screen; no value while that is closed
  Ref<LogPanel> logPanel_;
  const Gamee* roomGame_ = nullptr;  ///< the bingo room that was requested last

  bool appActive_ = true;
  bool hudHeld_ = false;
  bool syncing_ = false;
  Ref<DelayedCall> syncTimer_;
  bool autoInitiatedLock_ = false;
  double unlockedAt_ = -std::numeric_limits<double>::infinity();  ///< time of the steady clock
  bool gameExitLock_ = false;
  bool queueMode_ = true;
  bool forcePopupQueue_ = false;
};

}  // namespace varlo
