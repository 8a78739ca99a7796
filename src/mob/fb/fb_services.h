#pragma once

#include <string>
#include <vector>

#include "mob/platform_services.h"

namespace mob {

/// For the program inside a page of the social network. Everything social goes through the page's script.
/// Without a script nothing happens.
class VarloFBServices : public FBServices {
 public:
  explicit VarloFBServices(Ref<MorveskProfile> profile);

  MorveskProfile& profile() override { return *profile_; }
  bool mobile() const override { return false; }
  bool network() const override { return true; }
  std::string networkType() const override { return "online"; }
  void registerNetworkChangeListener(Callback<bool>) override {}
  void removeNetworkChangeListener(const Callback<bool>&) override {}
  /// Adds the addresses of web pages, such as the support page, to the program's settings. Existing ones are
  /// kept.
  void uploadProps() override { putAllLinks(false); }

  // The program runs inside a page of the social network, where the player is always logged in. So there is
  // nothing to connect.
  bool facebook() const override { return true; }
  void registerFacebookStatsChangeListener(Callback<bool>) override {}
  void removeFacebookStatsChangeListener(const Callback<bool>&) override {}
  void connect() override {}
  void connectIfExistingSession() override {}
  void disconnect() override {}

  void postToFeed(const std::string& pictureName, const std::string& titleKey,
                  const std::string& descriptionKey) override;
  void sendRequestToFriend(Callback<const Value&> answer, const std::vector<std::string>& uids,
                           const std::string& titleKey, const std::string& messageKey) override;
  void sendRequestSelectedFriends(Callback<const Value&> answer, const std::vector<std::string>& includes,
                                  const std::vector<std::string>& excludes, int total) override;
  /// Asks for a new access token. If this is called again before the token has arrived, only the newer
  /// callback is called.
  void renewAccessToken(Callback<const Value&> answer) override;
  void checkPermission(const std::string& playerId, const std::string& permission,
                       Callback<bool> answer) override;
  void showFanPageLikeButton(Callback<> liked) override;
  void hideFanPageLikeButton() override;
  void presentFacebookPageOrProfile(const std::string& pageId) override;

  void initiatePayment(const Ref<Product>& product, const std::string& friendId) override;
  bool storeAvailable() const override { return true; }
  bool storeEngineAvailable() const override { return true; }
  std::vector<int> getDisabledProductItems() const override;
  void loadCommands() override {}
  void unloadCommands() override {}

  bool isEmailAvailable() const override { return false; }
  void showEmailComposer(const std::string&, const std::string&, const std::string&) override {}
  void showSocialComposer(const std::string&, const std::string&, const Ref<Bitmap>&) override {}

 private:
  void authResponse(const Value& data);

  Ref<MorveskProfile> profile_;
  Callback<const Value&> tokenAnswer_;
  Callback<bool> permissionAnswer_;
};

}  // namespace mob
