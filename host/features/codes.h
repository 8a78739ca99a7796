#pragma once

#include <cstdint>
#include <list>
#include <map>
#include <string>
#include <vector>

#include "host/address.h"
#include "host/desk.h"

namespace host {

/// Codes that prove an address. A code is valid only for the device that has requested it. Codes are kept in
/// memory and never written to a file. Anybody can request codes, so all lists are limited, and no request
/// searches through all codes.
class Codes {
 public:
  static constexpr int DIGITS = 6;
  static constexpr int TRIES = 5;
  /// the most confirmation codes in an hour, for each device and for each mail address or phone number
  static constexpr std::size_t AN_HOUR = 5;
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
    std::string address;
    std::string digits;
    std::int64_t sent;
    std::int64_t ends;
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
  /// Whether the device belongs to the address's owner. He gets codes even when too many were requested for
  /// his address. Otherwise strangers could keep him from getting any.
  bool isOwners(const std::string& device, const Address& address);
  void forgetOld();
  void dispatch(Message& request, Reply& reply);
  void verify(const Request& request, Reply& reply);

  Desk& desk_;
  /// the codes that each device has requested, the newest first; the key is the device's hash
  std::map<std::string, std::list<Code>> codes_;
  /// when codes were sent to each address; an address gets only a few codes in an hour
  std::map<std::string, std::vector<std::int64_t>> sent_;
  std::int64_t tidied_ = 0;
};

}  // namespace host
