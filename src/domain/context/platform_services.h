#pragma once

#include <string>
#include <vector>

#include "domain/base.h"
#include "qorbin/platform_identity.h"

namespace platform {
class Bitmap;
}
namespace engine {
class Dto;
}

namespace domain {

class FBUserAnnex;
class Gamee;
struct Locale;
class MorveskProfile;
class PlayerAnnex;
class PrimaryScreen;
class Product;
class UserInfo;

/// The services of a social network, as they are in a program without one. Other programs override these
/// functions.
class FacebookServices : public Object {
 public:
  /// The two keys name texts.
  virtual void postToFeed(const std::string& pictureName, const std::string& titleKey,
                          const std::string& descriptionKey) {}
  /// The address of a user's picture: a square with `size` pixels if that is above 0, else a picture of the
  /// given type ("large").
  virtual std::string retrieveUserPictureURL(const std::string& uid, const std::string& type = "",
                                             int size = -1) const;
  std::string retrieveUserPictureURL(const UserInfo& user, const std::string& type = "", int size = -1) const;
  /// The addresses of several users' pictures. Users without an id are left out.
  std::vector<std::string> retrieveUserPictureURLs(const std::vector<std::string>& uids,
                                                   const std::string& type = "", int size = -1) const;
  virtual void sendRequestToFriend(Callback<const Value&> answer, const std::vector<std::string>& uids,
                                   const std::string& titleKey, const std::string& messageKey) {}
  virtual void sendRequestSelectedFriends(Callback<const Value&> answer,
                                          const std::vector<std::string>& includes,
                                          const std::vector<std::string>& excludes, int total) {}
  virtual void renewAccessToken(Callback<const Value&> answer) { answer(Value()); }
  virtual void showFanPageLikeButton(Callback<> liked) {}
  virtual void hideFanPageLikeButton() {}
  virtual bool fbControllerIsAvailable() const { return false; }
  virtual void checkPermission(const std::string& playerId, const std::string& permission,
                               Callback<bool> answer) {}
  virtual void presentFacebookPageOrProfile(const std::string& pageId) {}
  virtual bool checkMobPermission(const std::string& permission) const { return false; }
  virtual void requestFbPermission(const std::string& permission) { unsupported("requestFbPermission"); }
  virtual void showFacebookAppInviteDialog(const std::string& appLinkURL,
                                           const std::string& previewImageURL = "") {}

 protected:
  /// Throws. For functions that must not be called on this platform.
  [[noreturn]] static void unsupported(const char* operation);
};

/// The services of the platform that the program runs on: its identity, network state, store, dialogs and
/// notifications. A platform overrides the functions that it supports. A function that it does not override
/// answers as if the platform did not have that service, or throws.
class PlatformServices : public FacebookServices {
 public:
  FacebookServices& facebookServices() { return *this; }

  virtual std::string applicationId() const { return "varlo"; }
  virtual MorveskProfile& profile() = 0;
  virtual const Platform& platform() const { return Platform::Android; }
  virtual bool mobile() const = 0;
  virtual std::string mid() const { return ""; }  ///< the id of this installation

  virtual bool network() const = 0;  ///< true when there is a network
  /// The kind of network: "offline", "mobile" or "wifi", or "?" when it is unknown. In the social network's
  /// page it is always "online".
  virtual std::string networkType() const { return "?"; }
  virtual void checkNetwork() {}
  virtual void registerNetworkChangeListener(Callback<bool>) { unsupported("registerNetworkChangeListener"); }
  virtual void removeNetworkChangeListener(const Callback<bool>&) {
    unsupported("removeNetworkChangeListener");
  }

  // These functions start, end and watch the player's session in the social network.
  virtual bool facebook() const { return false; }
  virtual void registerFacebookStatsChangeListener(Callback<bool>) {
    unsupported("registerFacebookStatsChangeListener");
  }
  virtual void removeFacebookStatsChangeListener(const Callback<bool>&) {
    unsupported("removeFacebookStatsChangeListener");
  }
  virtual void connect() { unsupported("connect"); }
  virtual void reconnect() {}
  virtual void connectIfExistingSession() { unsupported("connectIfExistingSession"); }
  virtual void disconnect() { unsupported("disconnect"); }

  // The player.
  virtual Ref<PlayerAnnex> createPlayerAnnex() const;
  virtual Ref<FBUserAnnex> createUserAnnex(const std::string& uid) const;
  virtual int getAvatarLabel(const UserInfo& user) const;
  virtual void setAvatarLabel(UserInfo& user, int label);
  const Platform* retrievePlatform(const UserInfo& user) const;
  /// Adds the addresses of web pages to the settings, such as the game's page in the social network.
  virtual void uploadProps() { unsupported("uploadProps"); }
  /// Two codes: the language of the game's texts, as it was stored on this device, and the system's language.
  /// An unknown one is "".
  virtual std::vector<std::string> getCachedLocales() const { return {"", ""}; }
  virtual void setCachedLocales(const Locale& translation, const Locale* group = nullptr) {}

  // The store. The result of a payment is reported to `HudServices::processPayment`.
  virtual void initiatePayment(const Ref<Product>& product, const std::string& friendId = "") = 0;
  virtual bool storeAvailable() const { unsupported("storeAvailable"); }
  virtual bool storeEngineAvailable() const { unsupported("storeEngineAvailable"); }
  virtual void gotoStore() {}
  virtual std::vector<int> getDisabledProductItems() const { unsupported("getDisabledProductItems"); }

  // Dialogs and notifications. The popup functions return false if the device cannot show the popup. The
  // listener is called when the player closes it.
  virtual bool nativeOKPopup(const std::string& title, const std::string& body, const std::string& button,
                             Callback<> listener = {}) {
    return false;
  }
  virtual bool nativeYesNoPopup(const std::string& title, const std::string& body, const std::string& yes,
                                const std::string& no, Callback<bool> listener = {}) {
    return false;
  }
  virtual bool dispatchLocalNotification(int id, int seconds, const std::string& title,
                                         const std::string& body, const std::string& actionButton,
                                         const std::string& soundName = "",
                                         const std::string& bigPicture = "") {
    return false;
  }
  virtual void showRatingPrompt(const std::string& title, const std::string& description,
                                const std::string& now, const std::string& later, const std::string& never) {}
  virtual bool waitingForRate() const { return false; }
  virtual bool tokenPendingPush() const { return false; }
  virtual void activatePushTokenGrant() {}
  virtual bool tokenGrantAvailable() const { return false; }
  virtual void notifyReinstallNotSupported() {}
  virtual bool isEmailAvailable() const { unsupported("isEmailAvailable"); }
  virtual void showEmailComposer(const std::string& subject, const std::string& to, const std::string& body) {
    unsupported("showEmailComposer");
  }
  virtual void showSocialComposer(const std::string& subject, const std::string& message,
                                  const Ref<Bitmap>& image = nullptr) {
    unsupported("showSocialComposer");
  }

  // Leaderboards.
  virtual void submitLeaderboardScore(const std::string& category, int score) {}
  virtual void showLeaderboard(const std::string& category) {}
  virtual bool isSignedInLeaderboard() const { return false; }
  virtual bool canSignLeaderboard(bool signIn) const { return false; }
  virtual void signLeaderboard(bool signIn, Callback<> done = {}) {}

  // The program itself.
  virtual void killApp(bool reload = false) = 0;
  virtual void loadCommands() { unsupported("loadCommands"); }
  virtual void unloadCommands() { unsupported("unloadCommands"); }
  virtual void notifyEngineAndChatStarted() {}
  /// The device's model, memory and other details, or null if they are not known.
  virtual Value getDeviceDetails() const { return {}; }
  /// Stores a request that cannot be sent now. False when it cannot be stored.
  virtual bool cacheDto(const Ref<Dto>& dto) { return false; }
  virtual void useNativeTimeoutIfGpuViewNotRunning(bool on) {}
  /// Whether the packed assets of a game are on this device.
  virtual bool checkMobGameAssets(const std::string& gameId, Callback<> loaded, const Gamee& game) {
    return false;
  }
  virtual void loadGameAssets(PrimaryScreen& screen, Callback<> loaded) {}
};
using VarloPlatformServices = PlatformServices;

}  // namespace domain
