#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "host/address.h"
#include "host/desk.h"

namespace host {

/// Codes that prove an address. A code is valid only for the device that has requested it.
///
/// Anybody can request codes, and invent devices and players for that. So whoever plays on a device has codes
/// of his own there, which nobody else can use up. Devices on which nobody plays share a few, and so do all
/// others that ask for a player's address. When many have guessed codes for an address, one of them may soon
/// be right. Then each device has to enter two codes.
class Codes {
 public:
  static constexpr int DIGITS = 6;
  static constexpr int TRIES = 5;
  /// The most codes in an hour for a device. Also the most for an address, when strangers ask for it.
  static constexpr int AN_HOUR = 5;
  /// the most codes for strangers in ten minutes
  static constexpr int AT_ONCE = 200;
  /// after wrong guesses at so many codes for an address, a device has to enter two
  static constexpr int GUESSED = 100;
  /// how often the same code is sent, if the player asks again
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
    std::int64_t id;
    std::string digits;
    int timesSent;
    int tries;
    /// hash of the last guess, so that a repeated request does not use up another attempt
    std::string lastGuess;
    bool second;  ///< the device has already entered another right code
    bool proved;
  };

  /// The code that this device has for the address. None when it has expired.
  std::optional<Code> find(const std::string& device, const Address& address);
  /// Sends a code to a mail address or phone number. Returns null, or an error when too many codes were
  /// requested.
  const char* send(const std::string& device, const Address& address);
  /// Makes a code, if there have not been too many.
  std::optional<Code> create(const std::string& device, const Address& address);
  void tell(const std::string& device, const Address& address, const std::string& digits);
  /// Whether it is the right code. Counts the attempt.
  bool check(const std::string& device, const Address& address, Code& code, const std::string& guess);
  void dispatch(Message& request, Reply& reply);
  void verify(const Request& request, Reply& reply);

  Desk& desk_;
  Database& database_;
};

}  // namespace host
