#pragma once

#include <functional>

#include "domain/navigation/screens.h"
#include "varlo/base.h"

namespace varlo {

class MainNavigationServices;

/// Changes the primary screen in the app with many rooms. It closes the pages over the old one, loads the new
/// one behind a loading screen, builds it and starts its controller. Waiting popups open a moment after the
/// room has appeared.
class PrimaryScreenController : public Object {
 public:
  enum class State {
    IDLE,
    LOADING,   ///< the old screen is closing or the new one is loading
    STARTING,  ///< the new screen has been built, and its controller is starting
  };
  /// Waiting popups and pages open this many seconds after a room or the lobby has appeared.
  static constexpr double QUEUE_DELAY = 0.8;

  explicit PrimaryScreenController(MainNavigationServices& services) : services_(services) {}

  PrimaryScreen* current() const { return current_; }
  State state() const { return state_; }
  /// Whether a room is being opened.
  bool triggeringGame() const { return state_ == State::LOADING && loading_->gamee; }

  /// Notes which primary screen is open, when another part of the program has built it.
  void forceCurrent(PrimaryScreen& screen) { current_ = &screen; }
  /// Opens a screen. Does nothing during another change.
  void trigger(PrimaryScreen& screen, PrimaryInvocation invocation = {});
  /// Opens the room of a game. Throws when the game has none.
  void triggerGame(const Gamee& game);
  /// Rebuilds the lobby and the HUD, and calls back when both exist. If a room is just being opened, that is
  /// cancelled.
  void reload(Callback<> reloaded);
  /// Disposes of the current screen's view. The screen still counts as the current one.
  void disposeCurrent(bool forcePopupQueuing = true);

 protected:
  using Step = void (PrimaryScreenController::*)();
  Callback<bool> next(Step step);

  // The steps of the change to another primary screen, in their order.
  void change(PrimaryScreen& screen, PrimaryInvocation invocation);
  void closeScreens();
  virtual void loadAssets();
  void loadLoader();
  void showLoader();
  void primaryLoaded();
  void start();
  void ready();

 private:
  /// Takes the next step of the change to another screen, if what it needs has been loaded. Every failure
  /// ends in `fail`.
  void take(Step step, bool loaded);
  void fail(const std::exception& error);
  void hideLoading();
  void buildHud();
  void track();

  MainNavigationServices& services_;
  PrimaryScreen* current_ = nullptr;
  PrimaryScreen* loading_ = nullptr;
  PrimaryInvocation invocation_;
  State state_ = State::IDLE;
  Ref<Object> change_;   ///< owns the callbacks for opening a new screen; replace it to cancel them
  bool vacant_ = false;  ///< the current screen's view has been disposed of
  Callback<> reloaded_;  ///< the callback of `reload`
};

/// Downloads rooms that are not on the device yet. It downloads one room at each visit to the lobby, and one
/// whenever the network returns while the player is there.
class RoomCaching : public Object {
 public:
  static inline Singleton<RoomCaching> ME;
  RoomCaching();

  void start();
  /// Call this when the player opens a room. Loading that room cancels the download in the background, and
  /// without this call `start` might never begin another one.
  void stop() { underWay_ = false; }
  bool allGamesCached() const { return allCached_; }

 private:
  void notifyNetworkState(bool available);

  bool allCached_ = false;
  bool underWay_ = false;
};

}  // namespace varlo
