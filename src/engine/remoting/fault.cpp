/*
 * Turns a failed call's answer into a type, a code and a message. Without a status from the server
 * it is a connection error. Otherwise the members of the body are used, with a fallback for each
 * one that is missing.
 */
#include "engine/remoting/fault.h"

#include "platform/net/remoting.h"

namespace engine {

namespace {

std::string member(const Value& object, std::string_view name) {
  const Value& value = object[name];
  return value.isNull() ? std::string() : value.toText();
}

/// The code in an error text such as "Error: code: details". It stands behind the first ": " and ends at the
/// next one.
std::string secondPiece(const std::string& text) {
  auto first = text.find(": ");
  if (first == std::string::npos) return {};
  auto second = text.find(": ", first + 2);
  // In "Error: code: details" the separators are at 5 and 11, so 4 characters from 7 on are taken:
  // "code".
  return text.substr(first + 2, second == std::string::npos ? second : second - first - 2);
}

}  // namespace

Fault Fault::from(const RemotingAnswer& answer) {
  if (answer.outcome != RemotingAnswer::STATUS) {
    std::string code(answer.code());
    // The code is doubled so that `secondPiece` finds it: "X" becomes "X: X" and yields "X" again.
    std::string text = code.empty() ? "Connection Error: " + answer.text : code + ": " + code;
    code = secondPiece(text);
    return {CONNECTION_ERROR, code, code};
  }
  Fault fault{FAULT, member(answer.body, "code"), member(answer.body, "message")};
  std::string text = member(answer.body, "text");
  if (!text.empty()) fault.message = text;
  if (!fault.code.empty()) return fault;
  if (!text.empty()) {
    // Without a code of its own, "Error: E7: no item" gives "E7" as both code and message.
    fault.code = fault.message = secondPiece(text);
  } else if (!answer.body["faultCode"].isNull()) {
    fault.code = member(answer.body, "faultCode");
    fault.message = member(answer.body, "faultString");
  } else {
    fault.code = "Unknown";
    fault.message = "Unknown Error";
  }
  return fault;
}

std::string Fault::toString() const {
  return "[Fault type:" + type + " code:" + code + " msg: " + message + " ]";
}

}  // namespace engine
