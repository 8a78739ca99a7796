#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "host/address.h"
#include "host/desk.h"

namespace host {

/// Codes that prove an address. A code is valid only for the device that has requested it. Codes are kept in
/// memory and never written to a file. Anybody can request codes, so their number is limited: for a device,
/// for an address, and for all together.
class Codes {
 public:
  static constexpr int DIGITS = 6;
  static constexpr int TRIES = 5;
  /// the most confirmation codes in an hour, for each device and for each mail address or phone number
  static constexpr int AN_HOUR = 5;
  /// The most codes in ten minutes for strangers: unknown devices that ask for unknown addresses. Players
  /// whom the host knows get codes even when strangers have used up all of theirs.
  static constexpr int FOR_STRANGERS = 200;
  /// How often the same code is sent, if the player asks again. After that he still has it from the last
  /// time.
  static constexpr int TIMES_SENT = 5;
  /// how long a code can be entered, and how long the address then counts as confirmed
  static constexpr std::int64_t LIFE = 10 * Clock::MINUTE;
  /// sent in place of the number of remaining attempts when a code has expired
  static constexpr int EXPIRED = -1;

  explicit Codes(Desk& desk);

  /// Whether this device has recently entered the right code for the address.
  bool proved(const std::string& device, const Address& address);
  /// Makes all codes for the address invalid. To sign in with the address again, the player needs a new code.
  void revoke(const std::string& address);

 private:
  struct Code {
    std::string device;  ///< the device's hash
    std::string address;
    std::string digits;
    std::int64_t made;
    std::int64_t ends;
    int timesSent = 0;
    int tries = TRIES;
    /// hash of the last wrong code, so that a repeated request does not use up another attempt
    std::string lastGuess = "";
    bool proved = false;
  };

  /// The newest code that this device has requested for the address. Null when there is none or it has
  /// expired.
  Code* find(const std::string& device, const Address& address);
  /// Sends a code to a mail address or phone number. Returns null, or an error when too many codes were
  /// requested.
  const char* send(const std::string& device, const Address& address);
  /// Whether there have been too many codes lately for this device to get another one.
  bool tooMany(const std::string& device, const Address& address);
  void dispatch(Message& request, Reply& reply);
  void verify(const Request& request, Reply& reply);

  Desk& desk_;
  std::vector<Code> codes_;  ///< the codes of the last hour, the oldest first
};

}  // namespace host
