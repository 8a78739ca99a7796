#pragma once

#include "varlo/navigation/phone_navigation_services.h"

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
class MobSinglesNavigationServices : public PhoneNavigationServices {
 public:
  /// Makes the room the primary screen, once. The start-up has built it.
  void forceCurrent(PrimaryScreen& screen);

  void triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> invocation = nullptr,
                         Value::List carry = {}) override;
  void triggerPrimary(PrimaryScreen& screen, PrimaryInvocation invocation = {}) override;
  void triggerGame(const Gamee& game) override;
  void notifyAppActivation() override;
  bool fullEngineMode() const override { return false; }

  /// After a fault: all screens close and the room is built anew. Nothing while that is under way.
  void reload() override;
  bool reloading() const { return reloading_; }

 private:
  bool takesScreens() const override { return PhoneNavigationServices::takesScreens() && !reloading_; }
  void rebuild();
  void rebuilt(bool success);

  bool reloading_ = false;
};

}  // namespace varlo
