#pragma once

#include <string>

#include "varlo/base.h"

namespace varlo {

/// A bar with the login screen.
class LoginServices {
 public:
  /// `origin` is the place where the player pressed. Going back leads there.
  virtual void showLogin(const std::string& origin = "") = 0;
  virtual void hideLogin() = 0;
  /// Shows the way to sign in by "sms", "email" or "facebook".
  virtual void openLoginScreen(const std::string& screen) = 0;

 protected:
  ~LoginServices() = default;
};

}  // namespace varlo
