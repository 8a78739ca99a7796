#pragma once

#include <array>
#include <optional>
#include <string>

#include "domain/navigation/navigation_services.h"
#include "varlo/navigation/layers/alpha_background.h"
#include "varlo/navigation/layers/log_panel.h"
#include "varlo/navigation/network_notice.h"
#include "varlo/navigation/non_primary_screen_controller.h"
#include "varlo/navigation/primary_screen_controller.h"

namespace varlo {

/// Makes the three controllers of a navigator. A program that needs others derives its own.
struct ScreenControllerFactory {
  virtual ~ScreenControllerFactory() = default;
  virtual Ref<PrimaryScreenController> createPrimaryController(MainNavigationServices& services) const;
  virtual Ref<SecondaryScreenController> createSecondaryController(MainNavigationServices& services) const;
  virtual Ref<PopupScreenController> createPopupController(MainNavigationServices& services) const;
};

/// The navigator over its controllers: popups, secondary screens and the primary one.
///
/// What shows is decided by the controllers; how it lies on the screen follows from that alone, in `arrange`:
/// the room, the secondary screen, the popup, the HUD with the bars that belong to the room, and the one dim behind
/// the foremost that needs it. Nobody else shows or hides any of them when a page opens or closes.
class MainNavigationServices : public NavigationServices {
  Ref<PrimaryScreenController> primary_;
  Ref<SecondaryScreenController> secondary_;
  Ref<PopupScreenController> popup_;

 public:
  explicit MainNavigationServices(const ScreenControllerFactory& factory = {});

  PrimaryScreenController& primaryController = *primary_;
  SecondaryScreenController& secondaryController = *secondary_;
  PopupScreenController& popupController = *popup_;

  /// Once the stage and the HUD are there.
  virtual void initiate();

  PrimaryScreen* primary() const override { return primaryController.current(); }
  SecondaryScreen* secondary() const override { return secondaryController.current(); }
  PopupScreen* popup() const override { return popupController.current(); }
  bool checkLoadingSecondary(const SecondaryScreen& screen) const override;
  bool primaryInFront() const override;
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

  void triggerDeepLinkGame(const Gamee& game) override;
  void triggerDeepLinkScreen(NonPrimaryScreen& screen, Value::List carry = {}) override;
  void triggerDeepLinkZuv() override;
  bool blocked() const override { return popup() && popup()->blocking; }
  void navigateTo(const std::string& url, const std::string& target = "_blank") override;
  void triggerRoomGame(const Gamee& game) override;
  void openRoomsGame(bool open = true) override;
  void goToPlovo(const Gamee& game, const Ref<RoomFeed>& room = nullptr) override;
  void reloadGame(const Gamee& game) override;

  bool autoInitiatedLock() const override { return autoInitiatedLock_; }
  void autoInitiatedLock(bool on) override;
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
  /// A page was given up for lack of an answer.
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

  // For its parts.
  /// Hands a request over to whoever shows it.
  virtual void deliver(const Ref<Invocation>& invocation);
  /// Popups wait while there is no room behind them.
  void holdPopups(bool on) { forcePopupQueue_ = on; }
  /// The dim stays a moment after the popup that closes now.
  void keepDim();
  /// A full-screen page wants to be alone; until it closes.
  void hidePrimary();

 protected:
  /// The popups, and behind them the pages.
  std::array<NonPrimaryScreenController*, 2> frontToBack() const;
  /// The bar takes no touches, whatever opens and closes meanwhile.
  void holdHud(bool on);
  /// One request, with the screen's flags and its own carry.
  static Ref<Invocation> buildInvocation(NonPrimaryScreen& screen, const Ref<Invocation>& given,
                                         Value::List carry);
  NonPrimaryScreenController& controllerOf(const NonPrimaryScreen& screen);
  /// Empties both queues.
  void clearQueues(bool queueMode);
  void clearSyncing();
  NetworkNotice& network() { return network_; }

 private:
  void arrangeBars();
  void onDimPress();
  void syncTakesLong();

  NetworkNotice network_{*this};
  Ref<AlphaBackground> dim_;
  Ref<DelayedCall> dimStays_;
  Ref<Invocation> hidesPrimary_;            ///< of the page that wanted the primary screen hidden
  Ref<Invocation> behindChat_;              ///< the popup over which the chat was opened
  std::optional<std::string> waitMessage_;  ///< of the wait screen while it is open
  Ref<LogPanel> logPanel_;
  const Gamee* roomGame_ = nullptr;  ///< the bingo room that was asked for last

  bool appActive_ = true;
  bool hudHeld_ = false;
  bool syncing_ = false;
  Ref<DelayedCall> syncTimer_;
  bool autoInitiatedLock_ = false;
  bool gameExitLock_ = false;
  bool queueMode_ = true;
  bool forcePopupQueue_ = false;
};

}  // namespace varlo
