#pragma once

#include <string>

#include "platform/core/singleton.h"
#include "qorbin/http_retriever.h"
#include "varlo/base.h"

namespace varlo {

class SorvaneUtils {
 public:
  SorvaneUtils() = delete;

  static std::string digits(std::string text);
  /// The country code in a text such as "+55". 0 when there is none or it is too long.
  static unsigned countryCode(const std::string& text);
  /// A phone number as the account service expects it, such as "55.115550123". "" when the country code or
  /// the digits are missing.
  static std::string phoneToPayload(unsigned countryCode, const std::string& numbers);
};

/// The server's answer about a phone number: whether it is valid, and how it is usually written.
struct PhoneFormat {
  static constexpr const char* INVALID_CHARACTER = "INVALID_CHARACTER";
  static constexpr const char* TOO_SHORT = "TOO_SHORT";
  static constexpr const char* TOO_LONG = "TOO_LONG";
  static constexpr const char* INVALID_COUNTRY_CODE = "INVALID_COUNTRY_CODE";
  static constexpr const char* IS_POSSIBLE = "IS_POSSIBLE";
  static constexpr const char* NOT_MOBILE = "NOT_MOBILE";

  std::string text;  ///< the number in its usual format; may be ""
  std::string status;
};

/// Asks the server to check a phone number. Only the newest request is answered.
class PhoneFormatHelper : public HttpCommand {
 public:
  static inline Singleton<PhoneFormatHelper> ME;

  void retrieve(unsigned countryCode, const std::string& phoneNumber, Callback<const PhoneFormat&> callback);
  void drop() { retriever_.dispose(); }

  void execute(const std::string& data) override;
  void notifyProblem() override;
  bool confidential() const override { return true; }

 private:
  HttpRetriever retriever_;
  Callback<const PhoneFormat&> callback_;
};

}  // namespace varlo
