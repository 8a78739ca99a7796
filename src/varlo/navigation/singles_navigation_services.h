#pragma once

#include "varlo/navigation/main_navigation_services.h"

namespace varlo {

/// Takes the room down and builds it anew, with its packs and its sounds. The start-up gives its own:
/// `RoomBuilder::ME.use<…>()`.
class RoomBuilder : public Object {
 public:
  static inline One<RoomBuilder> ME;
  /// Answers whether the room is there.
  virtual void rebuild(Callback<bool> done) = 0;
};

/// The navigator of the program with one room. The room is the primary screen from the start on and for good.
class MobSinglesNavigationServices : public MainNavigationServices {
 public:
  /// Makes the room the primary screen, once. The start-up has built it.
  void forceCurrent(PrimaryScreen& screen);
  /// The network came or went.
  void notifyNetworkState(bool available);
  /// The back key: closes what is in front. False when there is nothing that it may close.
  bool goBack();

  void triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> invocation = nullptr,
                         Value::List carry = {}) override;
  void triggerPrimary(PrimaryScreen& screen, PrimaryInvocation invocation = {}) override;
  void triggerGame(const Gamee& game) override;
  void notifyAppActivation() override;
  void notifyAppDeactivation() override;
  bool fullEngineMode() const override { return false; }

  /// After a fault: all screens close and the room is built anew. Nothing while that is under way.
  void reload() override;
  bool reloading() const { return reloading_; }

  void deliver(const Ref<Invocation>& invocation) override;

 private:
  /// There is a room, and somebody before it.
  bool takesScreens() const { return isAppActive() && primary() && !reloading_; }
  void rebuild();
  void rebuilt(bool success);

  bool reloading_ = false;
};

}  // namespace varlo
