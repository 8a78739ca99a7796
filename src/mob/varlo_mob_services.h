#pragma once

#include <string>
#include <vector>

#include "mob/platform_services.h"
#include "qorbin/events/event.h"

namespace mob {

/// Gives the app with many rooms access to the phone's network state, store, push messages and leaderboards.
class VarloMobServices : public PhonePlatformServices {
 public:
  explicit VarloMobServices(Ref<MorveskProfile> profile);

  /// Starts the phone's services. Call this after the build profile has been set. `autoInitiatedUnlock` is
  /// dispatched when screens may open by themselves again. A question for a rating waits for it.
  void initiate(Event<>& autoInitiatedUnlock);

  MorveskProfile& profile() override { return *profile_; }
  void registerNetworkChangeListener(Callback<bool> listener) override;
  void removeNetworkChangeListener(const Callback<bool>& listener) override;
  void uploadProps() override;
  void setAvatarLabel(UserInfo& user, int label) override;
  /// Stores error reports on the device.
  bool cacheDto(const Ref<Dto>& dto) override;

  bool facebook() const override;
  void registerFacebookStatsChangeListener(Callback<bool> listener) override;
  void removeFacebookStatsChangeListener(const Callback<bool>& listener) override;
  void connect() override;
  void reconnect() override;
  void connectIfExistingSession() override;
  void disconnect() override;
  bool fbControllerIsAvailable() const override;
  bool checkMobPermission(const std::string& permission) const override;
  void requestFbPermission(const std::string& permission) override;
  void postToFeed(const std::string& pictureName, const std::string& titleKey,
                  const std::string& descriptionKey) override;
  void sendRequestToFriend(Callback<const Value&> answer, const std::vector<std::string>& uids,
                           const std::string& titleKey, const std::string& messageKey) override;
  void sendRequestSelectedFriends(Callback<const Value&> answer, const std::vector<std::string>& includes,
                                  const std::vector<std::string>& excludes, int total) override;
  void presentFacebookPageOrProfile(const std::string& pageId) override;
  void showFacebookAppInviteDialog(const std::string& appLinkURL,
                                   const std::string& previewImageURL) override;
  bool isEmailAvailable() const override;
  void showEmailComposer(const std::string& subject, const std::string& to, const std::string& body) override;
  void showSocialComposer(const std::string& subject, const std::string& message,
                          const Ref<Bitmap>& image) override;

  /// Loads the products. An open store shows the known ones meanwhile.
  void loadProducts();
  bool storeAvailable() const override;
  bool storeEngineAvailable() const override { return storeAvailable(); }
  std::vector<int> getDisabledProductItems() const override;
  void loadCommands() override {}
  void unloadCommands() override {}

  bool tokenPendingPush() const override;
  bool tokenGrantAvailable() const override;
  void activatePushTokenGrant() override;

  void submitLeaderboardScore(const std::string& category, int score) override;
  void showLeaderboard(const std::string& category) override;
  bool isSignedInLeaderboard() const override;
  bool canSignLeaderboard(bool signIn) const override;
  void signLeaderboard(bool signIn, Callback<> done) override;

  void useNativeTimeoutIfGpuViewNotRunning(bool on) override;
  bool checkMobGameAssets(const std::string& gameId, Callback<> loaded, const Gamee& game) override;
  void loadGameAssets(PrimaryScreen& screen, Callback<> loaded) override;

 private:
  Ref<MorveskProfile> profile_;
};

}  // namespace mob
