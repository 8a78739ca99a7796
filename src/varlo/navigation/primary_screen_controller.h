#pragma once

#include <functional>

#include "domain/navigation/screens.h"
#include "varlo/base.h"

namespace varlo {

class MainNavigationServices;

/// Changes the primary screen in a program with many rooms: closes what is over the old one, loads the new one
/// behind its loading screen, builds it and starts its controller. What waits in the queues follows once the
/// player has seen the room.
class PrimaryScreenController : public Object {
 public:
  enum class State {
    IDLE,
    LOADING,   ///< the old one goes, the new one is not there yet
    STARTING,  ///< it is built; its controller gets ready
  };
  static constexpr double QUEUE_DELAY = 0.8;  ///< seconds from a ready room to what waits

  explicit PrimaryScreenController(MainNavigationServices& services) : services_(services) {}

  PrimaryScreen* current() const { return current_; }
  State state() const { return state_; }
  /// A game is being opened.
  bool triggeringGame() const { return state_ == State::LOADING && loading_->gamee; }

  /// The screen is there already: somebody else has built it.
  void forceCurrent(PrimaryScreen& screen) { current_ = &screen; }
  /// Nothing while a change is under way.
  void trigger(PrimaryScreen& screen, PrimaryInvocation invocation = {});
  /// Throws for a game without a room.
  void triggerGame(const Gamee& game);
  /// Leaves any change under way, and builds the lobby and the HUD anew. Calls back once both are there.
  void reload(Callback<> reloaded);
  /// Takes the screen down. It stays the current one, until another one comes or it is built anew.
  void disposeCurrent(bool forcePopupQueuing = true);

 protected:
  /// Loads what the screen needs and answers whether it is there.
  virtual void loadAssets(PrimaryScreen& screen, Callback<bool> done);
  /// The content of the current screen is there: builds and starts it.
  virtual void primaryLoaded();

 private:
  void change(PrimaryScreen& screen, PrimaryInvocation invocation);
  /// The next step of the change under way, once somebody is there to see it.
  Callback<bool> whenAwake(std::function<void(bool success)> step);
  void closeScreens();
  void showLoader(PrimaryScreen& screen, Callback<bool> done);
  void loaded(bool success);
  void lobbyReloaded();
  void disposeHud();
  void track();
  void ready();
  void fail(const std::exception& error);

  MainNavigationServices& services_;
  PrimaryScreen* current_ = nullptr;
  PrimaryScreen* loading_ = nullptr;
  PrimaryInvocation invocation_;
  State state_ = State::IDLE;
  Ref<Object> change_;   ///< owns the callbacks of the change under way, which fall silent with it
  bool vacant_ = false;  ///< the current screen has been taken down
  Callback<> reloaded_;  ///< while the program is built anew
};

/// Fetches the rooms that the device does not have yet, one at each visit to the lobby and whenever the network
/// comes back there.
class RoomCaching : public Object {
 public:
  static inline One<RoomCaching> ME;
  RoomCaching();

  void start();
  /// The player's own room takes over the way of the packs.
  void stop() { underWay_ = false; }
  bool allGamesCached() const { return allCached_; }

 private:
  void notifyNetworkState(bool available);

  bool allCached_ = false;
  bool underWay_ = false;
};

}  // namespace varlo
