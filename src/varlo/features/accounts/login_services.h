#pragma once

#include <string>

#include "varlo/base.h"

namespace varlo {

/// Functions of the HUD that open and close the login screen.
class LoginServices {
 public:
  /// `origin` tells why the login opens. It is one of `LoginScreenController::ORIGIN_…`.
  virtual void showLogin(const std::string& origin = "") = 0;
  virtual void hideLogin() = 0;
  /// Opens the login screen for signing in by "sms", "email" or "facebook".
  virtual void openLoginScreen(const std::string& screen) = 0;

 protected:
  ~LoginServices() = default;
};

}  // namespace varlo
