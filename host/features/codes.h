#pragma once

#include <cstdint>
#include <list>
#include <map>
#include <string>
#include <vector>

#include "host/address.h"
#include "host/desk.h"

namespace host {

/// The codes that prove an address. Each is for the one device that asked for it. They are kept in memory only:
/// no file holds one. Anybody may ask for a code, so nothing is kept that can be of any length, and no request looks
/// through those of all others.
class Codes {
 public:
  static constexpr int DIGITS = 6;
  static constexpr int TRIES = 5;
  static constexpr std::size_t AN_HOUR = 5;                 ///< for a device, and for an address
  static constexpr std::int64_t LIFE = 10 * Clock::MINUTE;  ///< of a code, and then of its proof
  static constexpr int EXPIRED = -1;                        ///< in the place of the tries that are left

  explicit Codes(Desk& desk);

  /// Whether this device has lately typed the code of that address.
  bool proved(const std::string& device, const Address& address);
  /// No code or proof of that address counts any more.
  void revoke(const std::string& address);

 private:
  struct Code {
    std::string address;
    std::string digits;
    std::int64_t sent;
    std::int64_t ends;
    int tries = TRIES;
    std::string lastGuess = "";  ///< its hash; a request that comes twice costs one try
    bool proved = false;
  };

  /// The newest, unless it has expired.
  Code* find(const std::string& device, const Address& address);
  /// Why no code goes out; null when one does.
  const char* send(const std::string& device, const Address& address);
  /// Strangers can use up what an address may get. Its owner's own devices do not depend on that.
  bool isOwners(const std::string& device, const Address& address);
  void forgetOld();
  void dispatch(Message& request, Reply& reply);
  void verify(const Request& request, Reply& reply);

  Desk& desk_;
  std::map<std::string, std::list<Code>> codes_;           ///< by the hash of the device, the newest first
  std::map<std::string, std::vector<std::int64_t>> sent_;  ///< when, by the address
  std::int64_t tidied_ = 0;
};

}  // namespace host
