/*
 * Builds errors and log headers that name the class they come from. The default `where` is filled
 * in at the call, and `Tracer::caller` cuts the class name out of that function's signature. So a
 * function that passes an error on must pass `where` on too, as `dump` does; otherwise the log
 * would name `MorveskError` itself.
 */
#include "qorbin/log/errors.h"

#include <cctype>

#include "qorbin/log/utils.h"

namespace qorbin {

namespace {

/// The qualified name in a compiler's signature: "void game::List<T>::add(int)" gives "game::List::add".
std::string qualifiedName(std::string_view signature) {
  std::string name;
  int depth = 0;
  for (char c : signature) {
    if (c == '<') ++depth;
    if (depth == 0) {
      if (c == '(' && !name.empty()) break;
      name += c;
    }
    // Lowered only after the test above, so the closing '>' is dropped together with the template
    // arguments.
    if (c == '>') --depth;
  }
  // Cuts off the return type. Without a space, `rfind` gives `npos`, and adding 1 wraps to 0,
  // which keeps the whole name.
  return name.substr(name.rfind(' ') + 1);
}

std::string message(std::string_view text, const std::source_location& where) {
  return "@" + Tracer::caller(where) + (text.empty() ? "" : " ") + std::string(text);
}

}  // namespace

std::string Tracer::caller(const std::source_location& where) {
  std::string name = qualifiedName(where.function_name());
  if (auto end = name.rfind("::"); end != std::string::npos) {
    auto start = name.rfind("::", end - 1);
    start = start == std::string::npos ? 0 : start + 2;
    // An upper-case letter tells a class from a namespace: "qorbin::Footer::showLevel" gives
    // "Footer", but for "qorbin::reportQuietly" the part before the last "::" is "qorbin", so the
    // file name is used, "errors" for "log/errors.cpp".
    if (std::isupper(static_cast<unsigned char>(name[start]))) return name.substr(start, end - start);
  }
  std::string_view file = where.file_name();
  file.remove_prefix(file.rfind('/') + 1);
  return std::string(file.substr(0, file.find('.')));
}

std::string Tracer::header(const std::source_location& where) {
  return Utils::formattedDate2() + " " + caller(where) + ">";
}

MorveskError::MorveskError(std::string_view text, std::string_view details, std::source_location where)
    : Error(qorbin::message(text, where), 0, "MorveskError") {
  if (!details.empty()) Utils::log(">> " + std::string(details));
}

MorveskError& MorveskError::log(std::string_view text) {
  Utils::log(text);
  return *this;
}

void MorveskError::dump(std::string_view message, bool fatal, std::string_view logMessage,
                        std::source_location where) {
  if (!logMessage.empty()) Utils::log(logMessage);
  Utils::logError(MorveskError(message, {}, where), fatal, nullptr, where);
}

void MorveskError::dumpUnique(std::string_view message, bool fatal, std::string_view logMessage,
                              std::source_location where) {
  dump(message, fatal, logMessage, where);
}

AbstractError::AbstractError(std::source_location where)
    : Error("an operation of " + Tracer::caller(where) + " is missing in its subclass", 0, "AbstractError") {}

void reportQuietly(const std::exception& error) { Utils::logError(error, false); }

}  // namespace qorbin
