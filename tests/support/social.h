/*
 * Plays a social network that is always connected and grants every permission. The calls that
 * matter are written to one string, in order, so that a test can compare them at once.
 */
#pragma once

#include "mob/fb/fb_controller.h"

namespace mob {

/// A social network with a logged-in player. It records the calls.
class Social : public FBEngine {
 public:
  void initiate() override {}
  bool isAvailable() const override { return true; }
  bool isEmailAvailable() const override { return false; }
  bool connected() const override { return true; }
  // Only notes the call. No login status is reported, so a test that needs an answer must override
  // this.
  void connect() override { calls += "connect "; }
  bool connectIfExistingSession() override { return false; }
  void disconnect() override { calls += "disconnect "; }
  void reconnect() override { calls += "reconnect "; }
  void postToFeed(const std::string&, const std::string&, const std::string&, const std::string&) override {}
  void showFacebookGameRequestDialog(const std::string&, const std::string&, const std::string& filter,
                                     const std::string& recipients) override {
    // Filter and recipients follow each other without a gap: "a" and "1,2" give "ask:a1,2 ".
    calls += "ask:" + filter + recipients + " ";
  }
  void showFacebookAppInviteDialog(const std::string&, const std::string&) override {}
  void facebookGraphRequest(const std::string&, const std::string&, const Value&,
                            const std::string&) override {}
  void showEmailComposer(const std::string&, const std::string&, const std::string&) override {}
  void showSocialComposer(const std::string&, const std::string&, const Ref<Bitmap>&) override {}
  void presentFacebookPageOrProfile(const std::string&) override {}
  bool checkPermission(const std::string&) const override { return true; }
  void requestFbPermission(const std::string& permission) override { calls += permission + " "; }

  // Each entry ends with a space, also the last one, which matters when a test compares the whole
  // string.
  std::string calls;
};

}  // namespace mob
