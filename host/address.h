#pragma once

#include <optional>
#include <string>

namespace host {

/// Where a person can be reached, in the one form under which an account is found.
struct Address {
  static constexpr const char* EMAIL = "EMAIL";
  static constexpr const char* PHONE = "PHONE";

  std::string type;
  std::string text;  ///< "ana@x.org"; "55.11987654321"

  /// From what a program has sent; nothing for what no code could reach.
  static std::optional<Address> read(const std::string& type, const std::string& payload);
  /// Enough for its owner to know it: "a***@x.org".
  std::string masked() const;
};

/// What becomes of a number that is being typed.
struct PhoneVerdict {
  const char* status;
  std::string text;  ///< as it is written in its country, when it is possible

  static PhoneVerdict of(const std::string& countryCode, const std::string& digits);
};

}  // namespace host
