#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "host/address.h"
#include "host/backend.h"

namespace host {

/// Codes that prove an address. A code is valid only for the device that has requested it.
///
/// Anybody can request codes for any address, and invent devices for that. So each device has codes of its own,
/// which nobody else can use up. But then strangers can guess as often as they like, and one of them may soon
/// be right. So after a few wrong guesses for an address, each device has to enter two codes.
class Codes {
 public:
  static constexpr int TRIES = 5;
  /// the most codes in an hour for a device
  static constexpr int AN_HOUR = 5;
  /// after wrong guesses at so many codes for an address in an hour, a device has to enter two
  static constexpr int GUESSED = 5;
  /// how often the same code is sent, if the player asks again
  static constexpr int TIMES_SENT = 5;
  /// how long a code can be entered, and how long the address then counts as confirmed
  static constexpr std::int64_t LIFE = 10 * Clock::MINUTE;

  explicit Codes(Backend& backend);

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
    std::string former;  ///< hash of the right code that the device has entered before this one, or ""
    bool proved;
  };

  /// The code that this device has for the address. None when it has expired.
  std::optional<Code> find(const std::string& device, const Address& address);
  /// Sends a code to a mail address or phone number. False when too many codes were requested.
  bool send(const std::string& device, const Address& address);
  /// Makes a code, if the device has not had too many.
  std::optional<Code> create(const std::string& device, const Address& address);
  void tell(const Address& address, const Code& code);
  enum Verdict { WRONG, ANOTHER_NEEDED, RIGHT };
  /// Checks what the player has entered, and counts the attempt. Sends a second code when he needs one.
  Verdict check(const std::string& device, const Address& address, Code& code, const std::string& guess);
  /// Whether one right code is too little, because strangers have guessed.
  bool needsTwo(const Address& address);
  void dispatch(Message& request, Reply& reply);
  void verify(const Request& request, Reply& reply);

  Backend& backend_;
  Database& database_;
};

}  // namespace host
