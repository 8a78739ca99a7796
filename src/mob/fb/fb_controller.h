#pragma once

#include <string>
#include <vector>

#include "engine/data/dto.h"
#include "mob/base.h"
#include "platform/core/one.h"
#include "qorbin/events/event.h"

namespace platform {
class Bitmap;
}

namespace mob {

/// The social network's own part of the program, as phones have one.
class FBEngine : public Object {
 public:
  virtual void initiate() = 0;
  virtual bool isAvailable() const = 0;
  virtual bool isEmailAvailable() const = 0;
  virtual bool connected() const = 0;  ///< somebody is logged in
  virtual void connect() = 0;
  /// Without asking anybody; false when there is no session.
  virtual bool connectIfExistingSession() = 0;
  virtual void disconnect() = 0;
  virtual void reconnect() = 0;
  virtual void postToFeed(const std::string& title, const std::string& description, const std::string& link,
                          const std::string& picture) = 0;
  /// The recipients' ids, each with a comma behind it; "" lets the player choose, by the filter.
  virtual void showFacebookGameRequestDialog(const std::string& message, const std::string& title,
                                             const std::string& filter, const std::string& recipients) = 0;
  virtual void showFacebookAppInviteDialog(const std::string& appLinkURL,
                                           const std::string& previewImageURL) = 0;
  /// Asks the network itself. The tag comes back with the answer.
  virtual void facebookGraphRequest(const std::string& path, const std::string& method = "GET",
                                    const Value& parameters = {}, const std::string& tag = "") = 0;
  virtual void showEmailComposer(const std::string& subject, const std::string& to,
                                 const std::string& body) = 0;
  virtual void showSocialComposer(const std::string& subject, const std::string& message,
                                  const Ref<Bitmap>& image) = 0;
  virtual void presentFacebookPageOrProfile(const std::string& pageId) = 0;
  virtual bool checkPermission(const std::string& permission) const = 0;
  /// Asks the player for it; a new login status follows.
  virtual void requestFbPermission(const std::string& permission) = 0;
};

/// The player's session in the social network, and its dialogs.
///
/// The access token is as good as the player's password: no log line shows it.
class FBController : public Object {
 public:
  static inline One<FBController> ME;

  /// Once.
  void initiate(Ref<FBEngine> engine);
  /// Whether the player is logged in, there and here.
  bool connected() const;
  Event<bool> FACEBOOK_LOGIN_STATUS{"FACEBOOK_LOGIN_STATUS"};

  void connect();
  void connectIfExistingSession();
  void disconnect();
  void reconnect();

  // Without an engine these do nothing and answer false.
  bool isAvailable() const { return engine_ && engine_->isAvailable(); }
  bool isEmailAvailable() const { return engine_ && engine_->isEmailAvailable(); }
  bool checkMobPermission(const std::string& permission) const {
    return engine_ && engine_->checkPermission(permission);
  }
  void requestFbPermission(const std::string& permission) {
    if (engine_) engine_->requestFbPermission(permission);
  }
  /// With the texts of two keys.
  void postToFeed(const std::string& pictureName, const std::string& titleKey,
                  const std::string& descriptionKey);
  /// The answer names whom the player has asked, under "to", or is null.
  void sendRequestSelectedFriends(Callback<const Value&> answer);
  void sendRequestToFriend(Callback<const Value&> answer, const std::vector<std::string>& uids,
                           const std::string& titleKey, const std::string& messageKey);
  void showFacebookAppInviteDialog(const std::string& appLinkURL, const std::string& previewImageURL = "") {
    if (engine_) engine_->showFacebookAppInviteDialog(appLinkURL, previewImageURL);
  }
  void presentFacebookPageOrProfile(const std::string& pageId) {
    if (engine_) engine_->presentFacebookPageOrProfile(pageId);
  }
  void showEmailComposer(const std::string& subject, const std::string& to, const std::string& body) {
    if (engine_) engine_->showEmailComposer(subject, to, body);
  }
  void showSocialComposer(const std::string& subject, const std::string& message,
                          const Ref<Bitmap>& image = nullptr) {
    if (engine_) engine_->showSocialComposer(subject, message, image);
  }

  // What the engine reports.
  void dispatchLoginStatus(bool success, const std::string& accessToken);
  void notifyFacebookEvent(const std::string& jsonData);
  void dispatchErrorDialog(const std::string& message, int code, const std::string& userMessage);

 private:
  void loggedIn(const std::string& accessToken);
  void announce(bool on);

  Ref<FBEngine> engine_;
  std::string pushedToken_;  ///< the account service has it
  Callback<const Value&> answer_;
};

}  // namespace mob
