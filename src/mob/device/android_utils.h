#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "mob/base.h"
#include "platform/core/geometry.h"
#include "platform/core/singleton.h"

namespace mob {

/// Finds an id for this device, so that the server recognises a player without an account.
///
/// Whoever knows this id can log in as the player. So neither the id nor its parts are ever logged.
class CommonAndroidUtils : public Object {
 public:
  static inline Singleton<CommonAndroidUtils> ME;

  /// The system's properties as a tree: `systemInfo()["ro"]["build"]["version"]["release"]`. Null when there
  /// are none.
  const Value& systemInfo();
  static Value parseProperties(std::string_view text);

  /// Stores the id in the setting "hardwareId" and opens the gate `SYSTEM_PROPS_PERMISSION`. If the program
  /// needs the user's permission to read the id, this happens only after the user has answered. The user is
  /// asked once in the life of the installation.
  void setHardwareId();
  /// Whether the user allows the program to read the phone's ids, such as the IMEI.
  bool canCollectIMEI = false;

  /// The size of the screen in pixels.
  Point getDeviceScreen(bool landscape = false) const;

 private:
  void resolve(int permission);
  std::string hardwareId();
  bool firstQuestion();

  Value systemInfo_;
};

/// Recognises ids that a maker has given to all its devices. Players with such devices would share one
/// account.
class AndroidHardwareIdValidator {
 public:
  AndroidHardwareIdValidator() = delete;

  /// Looks the id up in the list of ids that many devices share, and returns its index there. No value when
  /// the id is not in the list.
  static std::optional<int> bogus(std::string_view hardwareId);
};

}  // namespace mob
