#pragma once

#include <string>
#include <vector>

#include "domain/context/platform_services.h"
#include "domain/texts/locale_manager.h"
#include "mob/base.h"

namespace engine {
class WebDataSource;
}

namespace mob {

/// The base of the platform services of all builds. Functions that a build does not override keep the answers
/// of `PlatformServices`, which throws for those that must not be called.
class FBServices : public PlatformServices {
 public:
  static inline std::string GRAPH_VERSION = "v2.6/";
  static inline std::string GRAPH_ADDRESS = "https://graph.example.com/";  ///< the social network's address

  explicit FBServices(const Platform& platform);

  const Platform& platform() const override { return platform_; }
  using PlatformServices::retrieveUserPictureURL;
  std::string retrieveUserPictureURL(const std::string& uid, const std::string& type = "",
                                     int size = -1) const override;
  void killApp(bool reload) override;
  /// An open channel to each login server of the profile.
  const std::vector<Ref<WebDataSource>>& getDataSources();

 protected:
  /// Adds the game's links to the settings, for buttons that open a web page. Without `force`, existing ones
  /// are kept.
  static void putLinks(bool force);
  /// Does the same as `putLinks`, and also adds the links to the game in the social network and to the terms
  /// of service.
  static void putAllLinks(bool force);

 private:
  const Platform& platform_;
  std::vector<Ref<WebDataSource>> dataSources_;
  MorveskPropsController propsController_;
};

/// The platform services on a phone, which use the phone's network state, dialogs, store and rating.
class PhonePlatformServices : public FBServices {
 public:
  using FBServices::FBServices;

  bool mobile() const override { return true; }
  std::string mid() const override;
  /// Rebuilds all screens. While the game is still loading, this tries the loading again instead.
  void killApp(bool reload) override;

  bool network() const override;
  std::string networkType() const override;
  void checkNetwork() override;

  std::vector<std::string> getCachedLocales() const override;
  void setCachedLocales(const Locale& translation, const Locale* group) override;

  void initiatePayment(const Ref<Product>& product, const std::string& friendId = "") override;
  void gotoStore() override;

  bool nativeOKPopup(const std::string& title, const std::string& body, const std::string& button,
                     Callback<> listener) override;
  bool nativeYesNoPopup(const std::string& title, const std::string& body, const std::string& yes,
                        const std::string& no, Callback<bool> listener) override;
  bool dispatchLocalNotification(int id, int seconds, const std::string& title, const std::string& body,
                                 const std::string& actionButton, const std::string& soundName,
                                 const std::string& bigPicture) override;
  void showRatingPrompt(const std::string& title, const std::string& description, const std::string& now,
                        const std::string& later, const std::string& never) override;
  bool waitingForRate() const override;
  void notifyReinstallNotSupported() override;
  Value getDeviceDetails() const override;
};

}  // namespace mob
