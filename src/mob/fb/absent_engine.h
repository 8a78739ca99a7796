#pragma once

#include "mob/fb/fb_controller.h"

namespace mob {

/// The engine of a device without the social network. Every login ends in "not connected" a turn later, so
/// that nobody waits for it; a player who has asked for one is told why.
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
  /// Sharing needs no network of friends: the device does it.
  void showSocialComposer(const std::string& subject, const std::string& message,
                          const Ref<Bitmap>& image) override;

 private:
  static void explain(const char* key = "noSocialNetwork");
};

}  // namespace mob
