#pragma once

#include <limits>
#include <string>

#include "domain/navigation/screens.h"
#include "platform/scene/display_object.h"
#include "qorbin/events/event.h"

namespace varlo {
class RoomFeed;
}

namespace domain {

/// Opens and closes all screens: `VarloContext::ME->navigator()`.
///
/// Most functions do nothing here. Derived classes override them.
class NavigationServices : public Object {
 public:
  // What is open.
  virtual PrimaryScreen* primary() const = 0;
  virtual SecondaryScreen* secondary() const { return nullptr; }
  virtual PopupScreen* popup() const { return nullptr; }
  /// The class of what the primary screen shows; "" while there is nothing.
  std::string primaryClass() const {
    auto shown = primary() ? primary()->component() : nullptr;
    return shown ? std::string(classOf(*shown)) : "";
  }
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
  /// True when the player sees the primary screen with nothing over it: no page, popup or dialog, no menu and
  /// no chat. Things that act for the player, such as autoplay, wait until this is true.
  virtual bool primaryInFront() const { return !secondary() && !popup(); }
  /// Puts everything on the screen into the right order, from back to front. Call this after adding a part of
  /// the bar.
  virtual void arrange() {}
  /// Whether the pictures of the given page are still being loaded.
  virtual bool checkLoadingSecondary(const SecondaryScreen& screen) const { return false; }

  // Functions for popups and secondary screens. A shorter way to open one is `Screens::ME->SHOP.trigger()`.
  virtual void triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> invocation = nullptr,
                                 Value::List carry = {}) {}
  /// Closes the open popup, and opens the next one in the queue. If `screen` is set and is not the open
  /// popup, it is only removed from the queue.
  virtual void releasePopup(PopupScreen* screen = nullptr) {}
  virtual void releaseSecondary(SecondaryScreen* screen = nullptr) {}
  void releaseAll() {
    releasePopup();
    releaseSecondary();
  }
  /// Removes a popup that waits to be opened. False when it was not in the queue.
  virtual bool removePopupFromQueue(PopupScreen& screen) { return false; }
  virtual bool removeSecondaryFromQueue(SecondaryScreen& screen) { return false; }
  virtual bool hasQueuedSecondary() const { return false; }
  /// Drops the popups and pages that wait to be opened. Those that may stay open from one room to the next
  /// are kept.
  virtual void clearTransientQueue() {}
  /// Closes all popups and pages, and drops those that wait to be opened. Notices that the player must answer
  /// stay.
  virtual void purgeNonPrimary() {}

  // Primary screens.
  virtual void triggerPrimary(PrimaryScreen& screen, PrimaryInvocation invocation = {}) {}
  virtual void triggerGame(const Gamee& game) {}
  virtual bool triggeringGame() const { return false; }  ///< true while a game is being opened
  /// Opens a bingo room. `feed` tells which of the room's open instances the player enters.
  virtual void goToRoom(const Gamee& room, const Ref<varlo::RoomFeed>& feed) {}
  virtual void triggerRoomGame(const Gamee& game) {}
  /// Used by `triggerRoomGame` to open the room. Refuses players who are too young.
  virtual void openRoomsGame(bool open = true) {}
  /// Closes the open page and prepares the bar for a room. Does not open the room itself.
  virtual void goToPlovo(const Gamee& game, const Ref<varlo::RoomFeed>& room = nullptr) {}
  /// Opens a bingo room, or builds it anew if it is open already. Throws for other kinds of games, such as
  /// video bingo.
  virtual void reloadGame(const Gamee& game) {}
  /// Builds the game anew, after an error or for another account. With many rooms, this leads to the lobby.
  virtual void reload() {}
  /// Whether the list of tournaments is requested when a room opens. The program with one room does not do
  /// that.
  virtual bool fullEngineMode() const { return true; }

  // Links and their destinations.

  /// Whether a link can be followed now. If not, it must wait: the game is hidden, a room is opening, or the
  /// player must first answer a notice or sign in.
  virtual bool takesLinks() const { return true; }
  /// Closes everything that lies over the room or the lobby, except what the player must answer.
  virtual void clearTheWay() { purgeNonPrimary(); }
  virtual void triggerDeepLinkGame(const Gamee& game) {}
  virtual void triggerDeepLinkScreen(NonPrimaryScreen& screen, Value::List carry = {}) {}
  virtual void triggerDeepLinkZuv() {}
  /// True while a notice is open that the player must answer first.
  virtual bool blocked() const { return false; }
  /// Opens a web page in the browser. Does nothing for an empty address.
  virtual void navigateTo(const std::string& url, const std::string& target = "_blank") {}

  // While `autoInitiatedLock` is on, for example during a round, screens that open by themselves wait.
  virtual bool autoInitiatedLock() const { return false; }
  virtual void autoInitiatedLock(bool on) {}
  /// Seconds since the lock was last switched off, for example at the end of a round. 0 while it is on.
  virtual double unlockedFor() const { return std::numeric_limits<double>::infinity(); }
  /// True when the player would lose something by leaving the room now.
  virtual bool gameExitLock() const { return false; }
  virtual void gameExitLock(bool on) {}
  /// Tries to open the popups and pages that wait, for example for the end of a round.
  virtual void triggerQueues() {}
  /// Sets whether screens that wait in the queues may open by themselves.
  virtual void queueMode(bool on) {}
  /// While this is set, all popups and pages wait in the queues, except urgent ones.
  virtual void forcePopupQueue(bool on) {}

  // The program.
  virtual bool isAppActive() const { return true; }
  virtual void notifyAppActivation() {}
  virtual void notifyAppDeactivation() {}

  // Waiting for the server.

  /// Dims and blocks the screen while the program waits for an answer of the server.
  virtual void syncing(bool on) = 0;
  /// Shows or hides the notice that requests wait for the network.
  virtual void networkPopup(bool on) {}
  /// Shows the player a notice and returns false if the server has not welcomed him yet.
  virtual bool checkWelcomeReceived() { return true; }
  /// Dims the screen and shows a message.
  virtual void onWaitScreenOpen(const std::string& message = "") {}
  virtual void onWaitScreenClose() {}
  /// Shows the answer after claiming a gift: 1 means it has expired, 2 the player has had it before, 3 it was
  /// given.
  virtual void campaignAlert(int answer) {}

  // Everything on the screen belongs to a layer. For example, there is one for the login. These functions
  // fill, show and hide the layers.
  virtual void addMain(const Ref<DisplayObject>& component) {}
  virtual void removeMain(const Ref<DisplayObject>& component) {}
  virtual void showMain(bool visible) {}
  virtual void swapLoader() {}
  virtual void addLoginMain(const Ref<DisplayObject>& component) {}
  virtual void removeLoginMain(const Ref<DisplayObject>& component, bool dispose = false) {}
  virtual bool containsLogin(const Ref<DisplayObject>& component) const { return false; }
  virtual void showLogin(bool visible) {}
  virtual void setLogsVisibility(bool show) {}
  /// Shows or hides the loading picture.
  virtual void showMainShellLoader(bool visible) {}
  /// Changes the background of the web page around the game. Without a name it becomes that of the current
  /// room. On phones this does nothing, because there is no page.
  virtual void changeBackground(const std::string& name = "") {}

  // The functions of the navigation menu. Only other games have this menu, so in this game they do nothing.
  virtual bool hasPopup() const { return false; }
  virtual Screen* primaryLoadingScreen() const { return nullptr; }
  virtual bool isNavigationHidden() const { return false; }
  virtual void showNavigation(bool visible) {}
  virtual void hideNavigation() {}
  virtual void disableFlattens() {}

  // The window of the chat.

  /// Makes the chat's window. False for a player who may not chat.
  virtual bool createZuv() { return false; }
  virtual void disposeZuv() {}
  virtual void showZuv(bool visible) {}

  /// Dispatched when screens may open by themselves again.
  Event<> AUTO_INITIATED_UNLOCK{"AUTO_INITIATED_UNLOCK"};
  /// Dispatched when the player goes to another screen, which ends autoplay.
  Event<> CANCEL_AUTOPLAY{"CANCEL_AUTOPLAY"};
  /// Dispatched when the player can use the screen again, after it was blocked to wait for the server.
  Event<> SYNC_ENDED{"SYNC_ENDED"};

  /// Describes everything that is open, for the log.
  virtual std::string dump() const { return ""; }
};
using VarloNavigationServices = NavigationServices;

}  // namespace domain
