#pragma once

#include <string>

#include "varlo/base.h"

namespace varlo {

/// A HUD that has the login screen.
class LoginServices {
 public:
  /// `origin` tells why the login opens. It is one of `LoginScreenController::ORIGIN_…`.
  virtual void showLogin(const std::string& origin = "") = 0;
  virtual void hideLogin() = 0;
  /// Shows the way to sign in by "sms", "email" or "facebook".
  virtual void openLoginScreen(const std::string& screen) = 0;

 protected:
  ~LoginServices() = default;
};

}  // namespace varlo
