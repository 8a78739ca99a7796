#pragma once

#include <string>

#include "domain/navigation/screens.h"
#include "qorbin/events/event.h"

namespace varlo {
class RoomFeed;
}

namespace domain {

/// The one door through which all screens open and close. `VarloContext::ME->navigator()`.
///
/// The answers here are those of a program without screens.
class NavigationServices : public Object {
 public:
  // What is on show.
  virtual PrimaryScreen* primary() const = 0;
  virtual SecondaryScreen* secondary() const { return nullptr; }
  virtual PopupScreen* popup() const { return nullptr; }
  template <class... Screens>
  bool checkSecondary(const Screens&... screens) const {
    return ((secondary() == &screens) || ...);
  }
  template <class... Screens>
  bool checkPopup(const Screens&... screens) const {
    return ((popup() == &screens) || ...);
  }
  bool checkSecondaryGroup(const ScreenGroup* group) const {
    return secondary() && secondary()->group == group;
  }
  /// The player sees the primary screen and nothing over it: no page, popup or dialog, not the menu, not the
  /// chat. What acts for him there waits until it does.
  virtual bool primaryInFront() const { return !secondary() && !popup(); }
  /// Lays what shows over each other anew. For whoever builds a part of the bar later than the rest.
  virtual void arrange() {}
  /// Whether the pictures of that screen are still loading.
  virtual bool checkLoadingSecondary(const SecondaryScreen& screen) const { return false; }

  // Popups and secondary screens. Mostly reached through the screen: `Screens::ME->SHOP.trigger()`.
  virtual void triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> invocation = nullptr,
                                 Value::List carry = {}) {}
  /// Closes what is on show; the next in the queue follows. A named screen is closed when it is on show, else
  /// taken out of the queue.
  virtual void releasePopup(PopupScreen* screen = nullptr) {}
  virtual void releaseSecondary(SecondaryScreen* screen = nullptr) {}
  void releaseAll() {
    releasePopup();
    releaseSecondary();
  }
  /// Whether it waited.
  virtual bool removePopupFromQueue(PopupScreen& screen) { return false; }
  virtual bool removeSecondaryFromQueue(SecondaryScreen& screen) { return false; }
  virtual bool hasQueuedSecondary() const { return false; }
  /// Drops what waits, except what is persistent.
  virtual void clearTransientQueue() {}
  /// Clears the way: closes all, what waits included. Blocking notices stay.
  virtual void purgeNonPrimary() {}

  // Primary screens.
  virtual void triggerPrimary(PrimaryScreen& screen, PrimaryInvocation invocation = {}) {}
  virtual void triggerGame(const Gamee& game) {}
  virtual bool triggeringGame() const { return false; }  ///< a game is being opened
  /// Opens a bingo room: the feed says which.
  virtual void goToRoom(const Gamee& room, const Ref<varlo::RoomFeed>& feed) {}
  virtual void triggerRoomGame(const Gamee& game) {}
  /// Goes on to the room that was asked for last, for a player who may.
  virtual void openRoomsGame(bool open = true) {}
  /// The player leaves a page for a room that somebody else opens.
  virtual void goToPlovo(const Gamee& game, const Ref<varlo::RoomFeed>& room = nullptr) {}
  /// Enters a bingo room anew; nothing can be pressed until it is ready. Throws for any other game.
  virtual void reloadGame(const Gamee& game) {}
  /// Builds the current room anew, after a fault.
  virtual void reload() {}
  /// Rooms are run on the engine channel.
  virtual bool fullEngineMode() const { return true; }

  // Where links lead.
  virtual void triggerDeepLinkGame(const Gamee& game) {}
  virtual void triggerDeepLinkScreen(NonPrimaryScreen& screen, Value::List carry = {}) {}
  virtual void triggerDeepLinkZuv() {}
  /// A notice is up that the player has to settle first.
  virtual bool blocked() const { return false; }
  /// Opens a web page outside of the program; nothing for an empty address.
  virtual void navigateTo(const std::string& url, const std::string& target = "_blank") {}

  // The locks. What the program opens by itself waits while the first is on.
  virtual bool autoInitiatedLock() const { return false; }
  virtual void autoInitiatedLock(bool on) {}
  /// Leaving the room now would cost the player something.
  virtual bool gameExitLock() const { return false; }
  virtual void gameExitLock(bool on) {}
  /// Shows what waits, as far as it may.
  virtual void triggerQueues() {}
  /// Off, nothing comes out of the queues by itself.
  virtual void queueMode(bool on) {}
  /// On, popups wait, unless they are urgent.
  virtual void forcePopupQueue(bool on) {}

  // The program.
  virtual bool isAppActive() const { return true; }
  virtual void notifyAppActivation() {}
  virtual void notifyAppDeactivation() {}

  // Waiting for the server.
  /// On: dims and blocks the screen while the server is awaited.
  virtual void syncing(bool on) = 0;
  /// Tells the player that requests wait for the network, or takes that off again.
  virtual void networkPopup(bool on) {}
  /// Whether the server has welcomed the player; if not, says so on the screen.
  virtual bool checkWelcomeReceived() { return true; }
  /// Dims the screen under a message.
  virtual void onWaitScreenOpen(const std::string& message = "") {}
  virtual void onWaitScreenClose() {}
  /// Shows the answer to the claim of a gift: 1 it is over, 2 the player has it already, 3 it is there.
  virtual void campaignAlert(int answer) {}

  // The layers of the root display.
  virtual void addMain(const Ref<DisplayObject>& component) {}
  virtual void removeMain(const Ref<DisplayObject>& component) {}
  virtual void showMain(bool visible) {}
  virtual void swapLoader() {}
  virtual void addLoginMain(const Ref<DisplayObject>& component) {}
  virtual void removeLoginMain(const Ref<DisplayObject>& component, bool dispose = false) {}
  virtual bool containsLogin(const Ref<DisplayObject>& component) const { return false; }
  virtual void showLogin(bool visible) {}
  virtual void setLogsVisibility(bool show) {}
  /// The picture that covers the start of the program.
  virtual void showMainShellLoader(bool visible) {}
  /// What a hosting web page shows around the game; without a name that of the current room. A phone has none.
  virtual void changeBackground(const std::string& name = "") {}

  // A navigator with menus of its own would answer these otherwise. To ask for a popup there is `popup()`.
  virtual bool hasPopup() const { return false; }
  virtual Screen* primaryLoadingScreen() const { return nullptr; }
  virtual bool isNavigationHidden() const { return false; }
  virtual void showNavigation(bool visible) {}
  virtual void hideNavigation() {}
  virtual void disableFlattens() {}

  // The window of the chat.
  /// False for a player who may not chat.
  virtual bool createZuv() { return false; }
  virtual void disposeZuv() {}
  virtual void showZuv(bool visible) {}

  /// What the program opens by itself may come again.
  Event<> AUTO_INITIATED_UNLOCK{"AUTO_INITIATED_UNLOCK"};
  /// The player turns to another screen: a running autoplay ends.
  Event<> CANCEL_AUTOPLAY{"CANCEL_AUTOPLAY"};
  /// The server is awaited no longer.
  Event<> SYNC_ENDED{"SYNC_ENDED"};

  /// Everything in one line of the log.
  virtual std::string dump() const { return ""; }
};
using VarloNavigationServices = NavigationServices;

}  // namespace domain
