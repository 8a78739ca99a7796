#pragma once

#include "mob/fb/fb_controller.h"

namespace mob {

/// For devices without the social network. Each login fails with "not connected" after a moment, and a notice
/// tells the player why if he asked for the login.
class AbsentFBEngine : public FBEngine {
 public:
  void initiate() override {}
  bool isAvailable() const override { return false; }
  bool isEmailAvailable() const override { return false; }
  bool connected() const override { return false; }
  bool checkPermission(const std::string&) const override { return false; }
  void requestFbPermission(const std::string&) override { connect(); }

  void connect() override;
  void reconnect() override { connect(); }
  bool connectIfExistingSession() override;
  void disconnect() override {}

  void postToFeed(const std::string&, const std::string&, const std::string&, const std::string&) override {
    explain();
  }
  void showFacebookGameRequestDialog(const std::string&, const std::string&, const std::string&,
                                     const std::string&) override;
  void showFacebookAppInviteDialog(const std::string&, const std::string&) override { explain(); }
  void presentFacebookPageOrProfile(const std::string&) override { explain("noFanPage"); }
  void facebookGraphRequest(const std::string&, const std::string&, const Value&,
                            const std::string&) override {}
  void showEmailComposer(const std::string&, const std::string&, const std::string&) override {}
  /// Sharing works without the social network, because the device does it.
  void showSocialComposer(const std::string& subject, const std::string& message,
                          const Ref<Bitmap>& image) override;

 private:
  static void explain(const char* key = "noSocialNetwork");
};

}  // namespace mob
