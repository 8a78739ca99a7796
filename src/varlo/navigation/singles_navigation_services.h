#pragma once

#include "varlo/navigation/phone_navigation_services.h"

namespace varlo {

/// An interface for rebuilding the room after an error. The program with one room sets the class that does
/// this: `RoomBuilder::ME.use<SinglesRoomBuilder>()`.
class RoomBuilder : public Object {
 public:
  static inline Singleton<RoomBuilder> ME;
  /// Rebuilds the room, and then calls `done` with whether that has worked.
  virtual void rebuild(Callback<bool> done) = 0;
};

/// The navigator of the program with one room. This room is always the primary screen.
class MobSinglesNavigationServices : public PhoneNavigationServices {
 public:
  /// Sets the room as the primary screen. Called once, after the start-up has built it.
  void forceCurrent(PrimaryScreen& screen);

  void triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> invocation = nullptr,
                         Value::List carry = {}) override;
  void triggerPrimary(PrimaryScreen& screen, PrimaryInvocation invocation = {}) override;
  void triggerGame(const Gamee& game) override;
  void notifyAppActivation() override;
  bool fullEngineMode() const override { return false; }

  /// Closes all screens and rebuilds the room after an error. Does nothing while that is running.
  void reload() override;
  bool reloading() const { return reloading_; }

 private:
  bool takesScreens() const override { return PhoneNavigationServices::takesScreens() && !reloading_; }
  void rebuild();
  void rebuilt(bool success);

  bool reloading_ = false;
};

}  // namespace varlo
