#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/core/singleton.h"

namespace platform {

/// Describes this device. Tests replace it by another one.
class DeviceInfo : public Object {
 public:
  static inline Singleton<DeviceInfo> ME;

  // The next functions tell the device's system and its ids. Whoever knows the ids can open the player's
  // account, so never log them.
  virtual std::string os() const { return "android"; }
  /// The permission to read the phone's ids: 1 means granted, 2 and 3 mean refused but the user may be asked
  /// again, all others mean refused.
  virtual int phoneStatePermission() const { return 0; }
  /// Asks the user for the permission to read the phone's ids. Later `answer` is called: with 1 if he has
  /// agreed, with another number if he has refused.
  virtual void requestPhoneState(Callback<int> answer);
  /// The phone's IMEI. No value when the device has none.
  virtual std::optional<std::string> imei() const { return std::nullopt; }
  virtual std::optional<std::string> serial() const { return "0"; }
  /// The MAC address of each network interface. Some may be empty.
  virtual std::vector<std::string> hardwareAddresses() const { return {}; }
  /// An id for this device: 32 hexadecimal digits, which are made at the first start and stored.
  virtual std::string androidId() const;

  /// The device's language, always with a country, such as "pt-BR". "en-US" when the system has no language.
  virtual std::string locale() const;
  /// Returns `portuguese` if the player's language is Portuguese, otherwise `english`. For messages that are
  /// not in the game's dictionary, such as "The game is already open."
  const char* says(const char* english, const char* portuguese) const {
    return (spoken.empty() ? languages().front() : spoken).starts_with("pt") ? portuguese : english;
  }
  std::string spoken;  ///< the game's current language, such as "pt"; empty before its texts are loaded
  /// The user's preferred languages, the best one first.
  virtual std::vector<std::string> languages() const;

  // For reports
  virtual std::string processor() const;     ///< "x86_64"
  virtual std::string manufacturer() const;  ///< who made the computer
  virtual std::string model() const;
  virtual std::string name() const;    ///< the name that the owner has given the device
  virtual std::string system() const;  ///< "Debian GNU/Linux 12"
  /// the library that opens the window, with its version: "SDL 2.26.5"
  virtual std::string runtimeVersion() const;
  virtual int yearClass() const;  ///< the year in which a good phone had as much memory as this device
  virtual std::uint64_t freeMemory() const;  ///< free memory of the device, in bytes
  virtual std::uint64_t totalMemory() const;

 private:
  mutable std::string androidId_;
};

/// The program's own memory, in bytes.
struct MemoryUse {
  std::uint64_t total = 0;         ///< used by objects
  std::uint64_t privateBytes = 0;  ///< all memory that is not shared with other programs
  std::uint64_t free = 0;          ///< reserved but not used
};
MemoryUse memoryUse();

/// Prints a line for developers to the error output.
void debugOutput(const std::string& line);

}  // namespace platform
