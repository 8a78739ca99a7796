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

/// The base class of the platform services for phones and for the social network's page. It does what both
/// need, such as finding the players' photos.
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
  /// One open channel to each login server that the build profile lists.
  const std::vector<Ref<WebDataSource>>& getDataSources();

 protected:
  /// Stores the addresses of the game's web pages, such as the one for support. Without `force`, existing
  /// ones are kept.
  static void putLinks(bool force);
  /// Stores the addresses of all the game's web pages, also those of the terms of service.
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
  /// Starts the game anew, for example after a fatal error. If it is still loading, only the loading is
  /// repeated.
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
