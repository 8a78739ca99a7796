/*
 * Stores settings and converts them when they are read. The getters go through `present`, which
 * throws for a null value, while those with a fallback ask `containsKey` first.
 */
#include "qorbin/properties.h"

#include <algorithm>

#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"

namespace qorbin {

void Properties::putIfNull(const std::string& key, Value value) {
  if (!containsKey(key)) put(key, std::move(value));
}

void Properties::parse(const Value& record) {
  // Anything but a record is ignored without an error.
  if (auto* members = record.record()) {
    for (const auto& [name, value] : *members) put(name, value);
  }
}

void Properties::load(const Properties& other, bool ignoreIfNotNull) {
  // Loading from itself would call `put` on the table while the loop walks through it.
  if (&other == this) return;
  for (const auto& [key, value] : other) {
    if (!ignoreIfNotNull || !containsKey(key)) put(key, value);
  }
}

const Value& Properties::present(const std::string& key) const {
  const Value& value = get(key);
  if (value.isNull()) {
    // Logs the stack before throwing, so the log shows who asked for the key even if the error is
    // caught.
    Utils::logStackTrace();
    throw MorveskError("prop [" + key + "] not found");
  }
  return value;
}

std::string Properties::asString(const std::string& key) const { return present(key).toText(); }
std::optional<std::string> Properties::asStringOrNull(const std::string& key) const {
  if (!containsKey(key)) return std::nullopt;
  return asString(key);
}
std::int32_t Properties::asInt(const std::string& key) const { return present(key).toInt(); }
double Properties::asNumber(const std::string& key) const { return present(key).toNumber(); }
Date Properties::asDate(const std::string& key) const { return {asNumber(key)}; }

LinkedList<std::string> Properties::asList(const std::string& key) const {
  std::string text = asString(key);
  // Removes only the first brace of each kind: "{a,{b}}" becomes "a,{b}". A text without braces is
  // split as it is.
  for (char brace : {'{', '}'}) {
    if (auto at = text.find(brace); at != std::string::npos) text.erase(at, 1);
  }
  return StringUtils::split(text);
}

std::int32_t Properties::increment(const std::string& key) {
  // Adds as unsigned, because signed overflow is undefined: 2147483647 becomes -2147483648. A
  // missing setting throws and is not created.
  auto next = static_cast<std::int32_t>(static_cast<std::uint32_t>(asInt(key)) + 1);
  put(key, next);
  return next;
}

bool Properties::asBoolean(const std::string& key) const {
  // Any other text, such as "1" or "yes", reads as false without an error.
  return std::ranges::equal(asString(key), std::string_view("true"), [](char c, char wanted) {
    return (c >= 'A' && c <= 'Z' ? c + 32 : c) == wanted;
  });
}
bool Properties::asBooleanOr(const std::string& key, bool orValue) const {
  return containsKey(key) ? asBoolean(key) : orValue;
}

}  // namespace qorbin
