#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/core/one.h"

namespace platform {

/// Who and what this device is. Tests put another device in its place.
class DeviceInfo : public Object {
 public:
  static inline One<DeviceInfo> ME;

  // Identity. These texts lead to the player's account: never log them.
  virtual std::string os() const { return "android"; }
  /// 1 is granted, 2 and 3 are refused but may be asked for, all others are refused.
  virtual int phoneStatePermission() const { return 0; }
  /// Asks the user. The answer, a code as above, comes on a later turn.
  virtual void requestPhoneState(Callback<int> answer);
  /// Nothing when the device has none.
  virtual std::optional<std::string> imei() const { return std::nullopt; }
  virtual std::optional<std::string> serial() const { return "0"; }
  /// Of each network interface, in order; may be empty texts.
  virtual std::vector<std::string> hardwareAddresses() const { return {}; }
  /// 32 hexadecimal digits, made at the first start and kept.
  virtual std::string androidId() const;

  // Language
  /// With a country, always: "pt-BR"; "en-US" when the system names none.
  virtual std::string locale() const;
  /// For the few words that the device says itself, in the two languages of the game.
  const char* says(const char* english, const char* portuguese) const {
    return (spoken.empty() ? locale() : spoken).starts_with("pt") ? portuguese : english;
  }
  std::string
      spoken;  ///< the language that the player reads in the game, such as "pt"; empty until it has texts
  /// The languages that the user prefers, the first one first.
  virtual std::vector<std::string> languages() const;

  // For reports
  virtual std::string processor() const;     ///< "x86_64"
  virtual std::string manufacturer() const;  ///< who made the computer
  virtual std::string model() const;
  virtual std::string name() const;            ///< what its owner calls it
  virtual std::string system() const;          ///< "Debian GNU/Linux 12"
  virtual std::string runtimeVersion() const;  ///< of what the program runs on
  virtual int yearClass() const;               ///< the year in which a device like this was a good one
  virtual std::uint64_t freeMemory() const;    ///< of the device, in bytes
  virtual std::uint64_t totalMemory() const;

 private:
  mutable std::string androidId_;
};

/// What the program itself takes, in bytes.
struct MemoryUse {
  std::uint64_t total = 0;         ///< in use by its objects
  std::uint64_t privateBytes = 0;  ///< all that the system has given to it alone
  std::uint64_t free = 0;          ///< given to it and not in use
};
MemoryUse memoryUse();

/// One line on the debug output.
void debugOutput(const std::string& line);

}  // namespace platform
