#pragma once

#include <memory>
#include <string>

#include "domain/context/platform_services.h"
#include "mob/base.h"
#include "platform/core/one.h"
#include "qorbin/events/event.h"
#include "qorbin/events/holder.h"
#include "qorbin/time/timestamp.h"
#include "qorbin/time/utimer.h"

namespace domain {
class WelcomeBonus;
}

namespace mob {

class MobProfile;

/// What the phone's services ask of the lobby.
class LobbyServices : public Object {
 public:
  static inline One<LobbyServices> ME;

  virtual void initiate() {}
  virtual void startLoadingFacebookLogin() {}
  virtual bool shouldDispatchFacebookErrorDialog() const { return true; }
  virtual void dispatchWelcomeBonus(const WelcomeBonus& bonus) {}
};

/// Starts the phone's services in their order and leads each request to the one that serves it. A program may
/// have an order of its own: it derives from this class and says `MobServices::ME.use<…>()`.
class MobServices : public Object {
 public:
  static inline One<MobServices> ME;
  static constexpr double REDISPATCH_MOB_PRE_HELLO_INTERVAL = 1500000;
  MobServices();

  /// The program's controllers are there, so that news of the network can be told.
  bool controllersBuilt = false;

  virtual void initiate();
  /// The server has welcomed the player.
  virtual void notifyWelcomeReceived();
  Event<> PRE_WELCOME_RECEIVED{"PRE_WELCOME_RECEIVED"};

  void notifyAppActivation();
  /// What has changed goes out at once.
  void notifyAppDeactivation();

  /// Of this installation; "" until the store has been read.
  std::string mid() const;
  MobProfile* profile() const;
  std::string networkType() const;
  Value getDeviceDetails() const;

  // The store.
  void initiatePayment(const Ref<Product>& product, const std::string& friendId = "");
  void loadProducts();
  void gotoStore();

  /// The listener hears at once when something is known.
  void registerFacebookStatsChangeListener(Callback<bool> listener);
  void removeFacebookStatsChangeListener(const Callback<bool>& listener);

  void notifyReinstallNotSupported();

 protected:
  // Steps that every order has.
  /// Tells the server when the device keeps nothing, and lets who has just won much be asked for a rating.
  void watch();
  /// Reads what the device remembers, and notes this visit.
  void startCache();
  /// Lets the player be asked for a rating once the server's texts are here.
  void startRating();
  /// The services that count players, the server's knowledge of the installation, and what waited for the id.
  void tellPlayer();

 private:
  void connectLogin();
  void resendHello();

  std::unique_ptr<Holder<bool>> facebookStatus_;
  Ref<UTimer> helloTimer_;
  double welcomed_ = -1;  ///< when, by the steady clock; below 0 before
};

}  // namespace mob
