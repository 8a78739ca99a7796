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
  static constexpr std::size_t AN_HOUR = 5;  ///< the most codes in an hour, for a device and for an address
  /// lifetime of a code, and of the proof after it was entered
  static constexpr std::int64_t LIFE = 10 * Clock::MINUTE;
  /// sent in place of the number of remaining attempts when a code has expired
  static constexpr int EXPIRED = -1;

  explicit Codes(Desk& desk);

  /// Whether this device has recently entered the right code for the address.
  bool proved(const std::string& device, const Address& address);
  /// Makes all codes and proofs for the address invalid.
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
  /// Sends a code. Returns the reason when that is refused, otherwise null.
  const char* send(const std::string& device, const Address& address);
  /// Whether the device belongs to the address's owner. The limit for an address does not apply then, because
  /// strangers could use it up.
  bool isOwners(const std::string& device, const Address& address);
  void forgetOld();
  void dispatch(Message& request, Reply& reply);
  void verify(const Request& request, Reply& reply);

  Desk& desk_;
  /// the codes that each device has requested, the newest first; the key is the device's hash
  std::map<std::string, std::list<Code>> codes_;
  std::map<std::string, std::vector<std::int64_t>> sent_;  ///< when codes were sent to each address
  std::int64_t tidied_ = 0;
};

}  // namespace host
