#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "mob/base.h"
#include "platform/core/geometry.h"
#include "platform/core/one.h"

namespace mob {

/// Finds out which device this is, so that its player is known again without an account.
///
/// The id and what it is made of are the player's login: none of it is ever logged.
class CommonAndroidUtils : public Object {
 public:
  static inline One<CommonAndroidUtils> ME;

  /// The system's properties as a tree: `systemInfo()["ro"]["build"]["version"]["release"]`. Null without them.
  const Value& systemInfo();
  static Value parseProperties(std::string_view text);

  /// Puts the id into the setting "hardwareId" and then opens the gate `SYSTEM_PROPS_PERMISSION`, now or when
  /// the user has answered the question for a permission, which comes once in the life of the installation.
  void setHardwareId();
  /// The user lets the program read the phone's own number.
  bool canCollectIMEI = false;

  /// The screen in pixels, upright unless it is asked for lying.
  Point getDeviceScreen(bool landscape = false) const;

 private:
  void resolve(int permission);
  std::string hardwareId();
  bool firstQuestion();

  Value systemInfo_;
};

/// Some makers gave all their devices one number. Players of such devices would share an account.
class AndroidHardwareIdValidator {
 public:
  AndroidHardwareIdValidator() = delete;

  /// The place in the list of the ids that many devices have.
  static std::optional<int> bogus(std::string_view hardwareId);
};

}  // namespace mob
