#pragma once

#include <optional>
#include <string>

namespace host {

/// An e-mail address or phone number in its standard form, so that equal ones always have the same text.
struct Address {
  static constexpr const char* EMAIL = "EMAIL";
  static constexpr const char* PHONE = "PHONE";

  std::string type;
  std::string text;  ///< the address itself, such as "ana@x.org" or "55.11987654321"

  /// Reads a mail address or phone number from a request. No value when it is invalid.
  static std::optional<Address> read(const std::string& type, const std::string& payload);
  /// A text that only the owner recognises, such as "a***@x.org".
  std::string masked() const;
};

/// The result of checking a phone number while it is typed.
struct PhoneVerdict {
  const char* status;
  std::string text;  ///< the number as it is written in its country, if it is a possible one

  static PhoneVerdict of(const std::string& countryCode, const std::string& digits);
};

}  // namespace host
