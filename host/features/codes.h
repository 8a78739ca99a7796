#pragma once

#include <cstdint>
#include <list>
#include <string>

#include "host/address.h"
#include "host/desk.h"

namespace host {

/// The codes that prove an address. Each is for the one device that asked for it. They are kept in memory only:
/// no file holds one.
class Codes {
 public:
  static constexpr int DIGITS = 6;
  static constexpr int TRIES = 5;
  static constexpr int AN_HOUR = 5;                         ///< for a device, and for an address
  static constexpr std::int64_t LIFE = 10 * Clock::MINUTE;  ///< of a code, and then of its proof
  static constexpr int EXPIRED = -1;                        ///< in the place of the tries that are left

  explicit Codes(Desk& desk);

  /// Whether this device has lately typed the code of that address.
  bool proved(const std::string& device, const Address& address);
  /// No code or proof of that address counts any more.
  void revoke(const std::string& address);

 private:
  struct Code {
    std::string device;
    std::string address;
    std::string digits;
    std::int64_t sent;
    std::int64_t ends;
    int tries = TRIES;
    std::string lastGuess;  ///< a request that comes twice costs one try
    bool proved = false;
  };

  /// The newest, unless it has expired.
  Code* find(const std::string& device, const Address& address);
  /// Why no code goes out; null when one does.
  const char* send(const std::string& device, const Address& address);
  void dispatch(Message& request, Reply& reply);
  void verify(const Request& request, Reply& reply);

  Desk& desk_;
  std::list<Code> codes_;  ///< of the last hour, the newest first
};

}  // namespace host
