#pragma once

#include <string>

#include "platform/core/one.h"

namespace platform {

/// Leaves the program for a page.
class Links : public Object {
 public:
  static inline One<Links> ME;

  /// Opens a web page in the user's browser. Only `http://` and `https://` addresses are opened; a page of
  /// the app store (`market://details?id=…`) shows a dialog, because this device has no store. Anything else
  /// answers false.
  bool open(const std::string& address);

 protected:
  /// Hands a checked address to the system. Tests look at it instead.
  virtual bool launch(const std::string& address);
};

}  // namespace platform
