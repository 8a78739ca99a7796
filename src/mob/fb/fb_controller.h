#pragma once

#include <string>
#include <vector>

#include "engine/data/dto.h"
#include "mob/base.h"
#include "platform/core/singleton.h"
#include "qorbin/events/event.h"

namespace platform {
class Bitmap;
}

namespace mob {

/// The social network's library for phones.
class FBEngine : public Object {
 public:
  virtual void initiate() = 0;
  virtual bool isAvailable() const = 0;
  virtual bool isEmailAvailable() const = 0;
  virtual bool connected() const = 0;  ///< a user is logged in
  virtual void connect() = 0;
  /// Continues an existing session without asking the player. False when there is none.
  virtual bool connectIfExistingSession() = 0;
  virtual void disconnect() = 0;
  virtual void reconnect() = 0;
  virtual void postToFeed(const std::string& title, const std::string& description, const std::string& link,
                          const std::string& picture) = 0;
  /// `recipients` has the ids of friends, each followed by a comma. If it is "", the player chooses the
  /// friends, and `filter` limits the choice.
  virtual void showFacebookGameRequestDialog(const std::string& message, const std::string& title,
                                             const std::string& filter, const std::string& recipients) = 0;
  virtual void showFacebookAppInviteDialog(const std::string& appLinkURL,
                                           const std::string& previewImageURL) = 0;
  /// Sends a request to the social network. The answer contains the same `tag`, by which it is recognised.
  virtual void facebookGraphRequest(const std::string& path, const std::string& method = "GET",
                                    const Value& parameters = {}, const std::string& tag = "") = 0;
  virtual void showEmailComposer(const std::string& subject, const std::string& to,
                                 const std::string& body) = 0;
  virtual void showSocialComposer(const std::string& subject, const std::string& message,
                                  const Ref<Bitmap>& image) = 0;
  virtual void presentFacebookPageOrProfile(const std::string& pageId) = 0;
  virtual bool checkPermission(const std::string& permission) const = 0;
  /// Asks the player for a permission. Afterwards the engine reports the login status again.
  virtual void requestFbPermission(const std::string& permission) = 0;
};

/// Handles the player's session in the social network, and its dialogs.
///
/// The access token works like a password, so it is never logged.
class FBController : public Object {
 public:
  static inline Singleton<FBController> ME;

  /// Call this once.
  void initiate(Ref<FBEngine> engine);
  /// Whether the player is logged in, both in the social network and in the game.
  bool connected() const;
  Event<bool> FACEBOOK_LOGIN_STATUS{"FACEBOOK_LOGIN_STATUS"};

  void connect();
  void connectIfExistingSession();
  void disconnect();
  void reconnect();

  // Functions for the social network's dialogs and permissions. In a build without its library, they do
  // nothing.
  bool isAvailable() const { return engine_ && engine_->isAvailable(); }
  bool isEmailAvailable() const { return engine_ && engine_->isEmailAvailable(); }
  bool checkMobPermission(const std::string& permission) const {
    return engine_ && engine_->checkPermission(permission);
  }
  void requestFbPermission(const std::string& permission) {
    if (engine_) engine_->requestFbPermission(permission);
  }
  /// Posts a picture in the social network, with a title and a description from the dictionary.
  void postToFeed(const std::string& pictureName, const std::string& titleKey,
                  const std::string& descriptionKey);
  /// Lets the player choose friends to invite. The answer has their ids under "to", or is null if he has
  /// invited nobody.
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

  // Called by the engine.
  void dispatchLoginStatus(bool success, const std::string& accessToken);
  void notifyFacebookEvent(const std::string& jsonData);
  void dispatchErrorDialog(const std::string& message, int code, const std::string& userMessage);

 private:
  void loggedIn(const std::string& accessToken);
  void announce(bool on);

  Ref<FBEngine> engine_;
  /// the access token that the account service has already received, so that it is not sent twice
  std::string pushedToken_;
  Callback<const Value&> answer_;
};

}  // namespace mob
