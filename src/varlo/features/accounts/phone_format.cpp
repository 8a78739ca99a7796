/*
 * Reduces typed phone numbers to digits or to the dotted form, and asks the server over HTTP about
 * a number. The answer goes to the callback given to `retrieve`. A failed request or an unreadable
 * answer is only logged, and the callback does not run.
 */
#include "varlo/features/accounts/phone_format.h"

#include "platform/data/json.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace varlo {

std::string SorvaneUtils::digits(std::string text) {
  std::erase_if(text, [](char c) { return c < '0' || c > '9'; });
  return text;
}

unsigned SorvaneUtils::countryCode(const std::string& text) {
  // The limit also keeps `std::stoi` within its range. "+55" gives 55, while "" and "12345" give
  // 0.
  constexpr std::size_t LONGEST = 4;
  std::string code = digits(text);
  return code.empty() || code.size() > LONGEST ? 0 : static_cast<unsigned>(std::stoi(code));
}

std::string SorvaneUtils::phoneToPayload(unsigned countryCode, const std::string& numbers) {
  std::string local = digits(numbers);
  if (countryCode && !local.empty()) return std::to_string(countryCode) + "." + local;
  Utils::log("bad format");
  return "";
}

void PhoneFormatHelper::retrieve(unsigned countryCode, const std::string& phoneNumber,
                                 Callback<const PhoneFormat&> callback) {
  // Must come before the new callback is stored, so that an older answer does not reach it.
  drop();
  callback_ = std::move(callback);
  retriever_.retrieve(*this, Utils::props().asString("endpoint") + "/phone.echo?c=" +
                                 std::to_string(countryCode) + "&p=" + SorvaneUtils::digits(phoneNumber));
}

void PhoneFormatHelper::execute(const std::string& data) {
  auto answer = readJson(data);
  if (!answer || !answer->record()) return Utils::logError(MorveskError("no phone format"), false);
  const auto& text = (*answer)["text"];
  PhoneFormat format{text.isNull() ? "" : text.toText(), (*answer)["status"].toText()};
  Utils::log("PhoneFormat[" + format.status + "]");
  callback_(format);
}

void PhoneFormatHelper::notifyProblem() { Utils::log("problem@PhoneFormatHelper"); }

}  // namespace varlo
