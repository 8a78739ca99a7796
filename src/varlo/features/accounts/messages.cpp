/*
 * Describes the account messages field by field, with one method for reading, writing and
 * printing. Values that belong to the moment of sending, such as the locale or the network type,
 * are gathered in locals on each pass and not kept in the message. Sensitive fields are marked by
 * a call of secret just before them.
 */
#include "varlo/features/accounts/messages.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/handshake/echo.h"
#include "domain/texts/locale_manager.h"
#include "domain/varlo_statics.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "varlo/features/accounts/credential_services.h"

namespace varlo {

namespace {

/// Reserved fields for later versions. Most of these messages end with them.
void spare(Fields& f) {
  std::string text;
  if (!f.printing()) f.text("spare", text);
}

void identities(Fields& f, Identities& list) {
  f.objects("goodIdentities", list);
  // Null entries are dropped here, so users of the list need not test for them.
  std::erase(list, nullptr);
}

}  // namespace

void MHello::fields(Fields& f) {
  // Made only for writing, because welcomeCredential throws where there is neither a device nor a
  // social login. The locals below are read anew on each pass, so a greeting that is written again
  // takes the current address and network.
  auto welcome = f.writing() ? CredentialServices::welcomeCredential() : nullptr;
  std::string address = Echo::ME ? Echo::ME->ip : "";
  std::string network = VarloContext::ME->platformServices()->networkType();
  std::int32_t protocol = VersionTag::ME->version();
  auto version = Utils::props().asStringOrNull("version");
  std::string locale = LocaleManager::ME->localeCode();

  f.secret().object("welcome", welcome);
  f.object("associate", associate);
  f.secret().text("address", address);
  f.text("networkType", network);
  f.int32("versionTag", protocol);
  f.text("version", version);
  f.boolean("signup", signup);
  f.text("locale", locale);
  f.boolean("isReplace", isReplace);
}

bool Identity::holds(const std::string& type, const std::string& payload) const {
  // Blanks, line breaks and case do not count on either side: "Ab 1" and "ab1" both become "ab1".
  auto cleaned = [](std::string text) {
    std::erase_if(text, [](char c) { return c == ' ' || c == '\t' || c == '\n' || c == '\r'; });
    return lowerCase(text);
  };
  const auto& own = type == CredentialType::EMAIL ? email : type == CredentialType::PHONE ? phone : uid;
  // An account without the value matches nothing, not even an empty payload.
  return !own.empty() && cleaned(own) == cleaned(payload);
}

void Identity::fields(Fields& f) {
  f.int32("pid", pid);
  f.secret().text("uid", uid);
  f.text("firstName", firstName);
  f.secret().text("lastName", lastName);
  f.text("sex", sex);
  f.secret().text("email", email);
  f.secret().text("phone", phone);
  f.boolean("test", test);
  spare(f);
}

void MWelcome::fields(Fields& f) {
  f.object("identity", identity);
  f.boolean("canReplace", canReplace);
  f.boolean("isReplace", isReplace);
  spare(f);
}

void SignUp::fields(Fields& f) {
  f.boolean("newPlayerEnabled", newPlayer_);
  identities(f, goodIdentities);
  spare(f);
}

int Timeout::secondsToGo() const {
  // A negative elapsed time, as after a clock is set back, counts as 0. Of 30 seconds, 12 passed
  // leave 18, 30 leave 0, and 40 give -10, which becomes -1. So -1 means that the wait is over.
  auto passed = std::max<std::int64_t>(arrived_.getElapsed(Statics::SECOND), 0);
  return static_cast<int>(std::max<std::int64_t>(seconds_ - passed, -1));
}

void Timeout::fields(Fields& f) {
  f.object("identity", identity);
  f.int32("secondsToGo", seconds_);
  identities(f, goodIdentities);
  spare(f);
}

void CredentialDispatch::fields(Fields& f) {
  std::string uniqueId = f.writing() ? CredentialServices::uniqueId() : "";
  std::string locale = LocaleManager::ME->localeCode();
  f.secret().text("uniqueId", uniqueId);
  f.text("type", type);
  f.secret().text("payload", payload);
  f.text("locale", locale);
  spare(f);
}

void CredentialDispatchReply::fields(Fields& f) {
  f.text("type", type);
  f.secret().text("payload", payload);
  f.boolean("dispatched", dispatched);
  f.text("undispatchReason", undispatchReason);
  spare(f);
}

void CredentialVerify::fields(Fields& f) {
  // The inherited fields come first and end with a spare field, so this message has two of them,
  // one before the code and one at the end.
  CredentialDispatch::fields(f);
  f.secret().text("code", code);
  f.boolean("acceptReplace", acceptReplace);
  spare(f);
}

void CredentialVerifyReply::fields(Fields& f) {
  f.text("type", type);
  f.secret().text("payload", payload);
  f.boolean("verified", verified);
  f.int32("remainingTentatives", remainingTentatives);
  f.boolean("willReplace", willReplace);
  f.boolean("shouldSignIn", shouldSignIn);
  spare(f);
}

ProflPropagate::ProflPropagate(int pix, const std::string& name, const std::string& lastName) {
  withProp("pix", pix);
  // An empty name goes out as the text "null", not as an empty text.
  withProp("name", name.empty() ? "null" : name);
  withProp("lastName", lastName.empty() ? "null" : lastName);
}

}  // namespace varlo
