#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "host/address.h"
#include "host/desk.h"

namespace host {

/// Codes that prove an address. A code is valid only for the device that has requested it. Codes are kept in
/// memory and never written to a file.
///
/// Anybody can request codes, so their number is limited: for a device, for an address, and for all together.
/// But a program that invents devices and players must not use up the codes of others. So the owner of an
/// address always gets them on his own devices. Other players get at least one, and come before newer ones.
class Codes {
 public:
  static constexpr int DIGITS = 6;
  static constexpr int TRIES = 5;
  /// the most confirmation codes in an hour, for each device and for each mail address or phone number
  static constexpr int AN_HOUR = 5;
  /// The most codes in an hour for an address that nobody has yet, when players want to add it to their
  /// accounts. With many more, somebody could guess the code of an address that is not his.
  static constexpr int TO_ADD = 100;
  /// the most codes in ten minutes for a player and all who have been here longer
  static constexpr int AT_ONCE = 200;
  /// The most codes that are kept. Those of the newest players make room.
  static constexpr std::size_t MOST = 2000;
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
    std::string device;  ///< the device's hash
    std::string address;
    std::int64_t rank;  ///< see `rankOf`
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
  /// Tells who comes first when there are too many codes: the lower number. That is the id of the player on
  /// the device, or of the address's owner, because ids tell who has been here longer.
  std::int64_t rankOf(const std::string& device, int owner);
  static constexpr std::int64_t OWNER = 0, STRANGER = std::numeric_limits<std::int64_t>::max();
  /// Whether there have been too many codes lately to send this one, too.
  bool tooMany(const Code& wanted, int owner);
  void dispatch(Message& request, Reply& reply);
  void verify(const Request& request, Reply& reply);

  Desk& desk_;
  std::vector<Code> codes_;  ///< the codes of the last hour, the oldest first
};

}  // namespace host
