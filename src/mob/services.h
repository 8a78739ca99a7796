#pragma once

#include <memory>
#include <string>

#include "domain/context/platform_services.h"
#include "mob/base.h"
#include "platform/core/singleton.h"
#include "qorbin/events/event.h"
#include "qorbin/events/holder.h"
#include "qorbin/statics.h"
#include "qorbin/time/timestamp.h"
#include "qorbin/time/utimer.h"

namespace domain {
class WelcomeBonus;
}

namespace mob {

class MobProfile;

/// Functions that a program with a lobby can override, for example to show that a login with Facebook has
/// started.
class LobbyServices : public Object {
 public:
  static inline Singleton<LobbyServices> ME;

  virtual void initiate() {}
  virtual void startLoadingFacebookLogin() {}
  virtual bool shouldDispatchFacebookErrorDialog() const { return true; }
  virtual void dispatchWelcomeBonus(const WelcomeBonus& bonus) {}
};

/// Starts the phone's services in order, and passes requests on to them. A program that needs another order
/// derives from this class and calls `MobServices::ME.use<…>()`.
class MobServices : public Object {
 public:
  static inline Singleton<MobServices> ME;
  static constexpr double REDISPATCH_MOB_PRE_HELLO_INTERVAL = 25 * Statics::MINUTE;
  MobServices();

  /// False while the program is still starting. During this time, nobody is told when the network is lost or
  /// comes back.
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

  /// Listens for two events. When the device cannot store something, the server is told. After a large win,
  /// the player may be asked to rate the app.
  void watch();
  /// Reads what the device has stored, and stores the date of this start.
  void startCache();
  /// Prepares the question whether the player wants to rate the app. Its texts come from the server, so this
  /// waits for them.
  void startRating();
  /// Starts everything that needs the player's id: the analytics services, the report of the installation,
  /// and waiting requests.
  void tellPlayer();

 private:
  void connectLogin();
  void resendHello();

  std::unique_ptr<Holder<bool>> facebookStatus_;
  Ref<UTimer> helloTimer_;
  double welcomed_ = -1;  ///< the steady clock's seconds when the welcome arrived; negative before
};

}  // namespace mob
