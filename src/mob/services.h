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

/// What the phone's services need from the lobby.
class LobbyServices : public Object {
 public:
  static inline One<LobbyServices> ME;

  virtual void initiate() {}
  virtual void startLoadingFacebookLogin() {}
  virtual bool shouldDispatchFacebookErrorDialog() const { return true; }
  virtual void dispatchWelcomeBonus(const WelcomeBonus& bonus) {}
};

/// Starts the phone's services in order, and passes requests on to them. A program that needs another order
/// derives from this class and calls `MobServices::ME.use<…>()`.
class MobServices : public Object {
 public:
  static inline One<MobServices> ME;
  static constexpr double REDISPATCH_MOB_PRE_HELLO_INTERVAL = 1500000;
  MobServices();

  /// True when the program's controllers exist, so that changes of the network can be reported to them.
  bool controllersBuilt = false;

  virtual void initiate();
  /// Called when the server's welcome has arrived.
  virtual void notifyWelcomeReceived();
  Event<> PRE_WELCOME_RECEIVED{"PRE_WELCOME_RECEIVED"};

  void notifyAppActivation();
  /// Called when the app leaves the screen. Sends all changes of money at once, because the app may be ended
  /// now.
  void notifyAppDeactivation();

  /// The id of this installation. "" until the storage has been read.
  std::string mid() const;
  MobProfile* profile() const;
  std::string networkType() const;
  Value getDeviceDetails() const;

  // The store.
  void initiatePayment(const Ref<Product>& product, const std::string& friendId = "");
  void loadProducts();
  void gotoStore();

  /// The listener is told whether the player is logged in to the social network: now if that is known, and
  /// after each change.
  void registerFacebookStatsChangeListener(Callback<bool> listener);
  void removeFacebookStatsChangeListener(const Callback<bool>& listener);

  void notifyReinstallNotSupported();

 protected:
  // Steps of the start that every program needs.

  /// Reports to the server when the device cannot store anything. Offers the rating after a large win.
  void watch();
  /// Reads what the device has stored, and stores the date of this start.
  void startCache();
  /// Starts the rating service as soon as the server's texts have arrived.
  void startRating();
  /// Starts everything that needs the player's id: the analytics services, the report of the installation,
  /// and waiting requests.
  void tellPlayer();

 private:
  void connectLogin();
  void resendHello();

  std::unique_ptr<Holder<bool>> facebookStatus_;
  Ref<UTimer> helloTimer_;
  double welcomed_ = -1;  ///< when the welcome arrived, by the steady clock; below 0 before
};

}  // namespace mob
