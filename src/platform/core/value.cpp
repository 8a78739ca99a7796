/*
 * Holds one of several types in a variant and converts it to numbers, texts and Booleans. The
 * constructors choose the alternative, and the conversions test for it one after another, so a new
 * type needs a look at both. Lists and records sit behind shared pointers: copies of a `Value`
 * share them, and a change through one copy shows in the others.
 */
#include "platform/core/value.h"

#include <charconv>
#include <cmath>
#include <cstdlib>
#include <limits>

#include "platform/core/clock.h"

namespace platform {

namespace {

constexpr double NOT_A_NUMBER = std::numeric_limits<double>::quiet_NaN();

// The result points into the same characters, so these must outlive it. Blanks alone give an empty
// view.
std::string_view trimmed(std::string_view text) {
  constexpr std::string_view blanks = " \t\n\r\f\v";
  auto first = text.find_first_not_of(blanks);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

// Keeps the lower 32 bits: 4294967301 gives 5, and 3000000000 gives -1294967296. The remainder is
// taken first so that the number fits into 64 bits. The cast goes through a signed type, because
// casting a negative double straight to an unsigned one is undefined.
std::int32_t wrapped(double number) {
  if (!std::isfinite(number)) return 0;
  double cut = std::fmod(std::trunc(number), 4294967296.0);
  return static_cast<std::int32_t>(static_cast<std::uint32_t>(static_cast<std::int64_t>(cut)));
}

/// Adds the value to a text. Joining the texts of the parts instead would copy what is nested deep many
/// times.
void append(const Value& value, std::string& text) {
  if (auto* t = value.text()) {
    text += *t;
  } else if (auto* b = value.as<bool>()) {
    text += *b ? "true" : "false";
  } else if (value.isNumber() || value.as<Date>()) {
    text += numberToText(value.toNumber());
  } else if (auto* items = value.list()) {
    for (const auto& item : *items) {
      // Compares addresses instead of values, so that equal items still get their comma.
      if (&item != &items->front()) text += ',';
      append(item, text);
    }
  } else if (auto* members = value.record()) {
    text += '{';
    for (const auto& member : *members) {
      if (&member != &members->front()) text += ',';
      text += member.first + '=';
      append(member.second, text);
    }
    text += '}';
  } else if (auto* object = value.as<Ref<Object>>()) {
    text += classOf(**object);
  } else {
    // Rectangles and handlers end up as "?".
    text += value.isNull() ? "null" : "?";
  }
}

}  // namespace

std::string numberToText(double number) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
  if (number == 0) return "0";
  // Filled with zeros, because `to_chars` writes no null at the end and `atoi` needs one.
  char buffer[40] = {};
  auto end = std::to_chars(buffer, buffer + sizeof buffer, std::abs(number), std::chars_format::scientific);
  // the fewest digits that give the same number again, in a form such as 1.25e+03
  std::string_view shortest(buffer, static_cast<std::size_t>(end.ptr - buffer));
  // Takes the digits and the exponent apart: 1250 arrives as 1.25e+03 and gives the digits 125 and
  // the exponent 3.
  auto e = shortest.find('e');
  int exponent = std::atoi(buffer + e + 1);
  std::string digits(1, shortest[0]);
  if (e > 1) digits += shortest.substr(2, e - 2);
  int count = static_cast<int>(digits.size());

  std::string text = number < 0 ? "-" : "";
  if (exponent >= 21 || exponent < -6) {
    text += digits[0];
    if (count > 1) text += "." + digits.substr(1);
    return text + (exponent < 0 ? "e-" : "e+") + std::to_string(std::abs(exponent));
  }
  auto zeros = [](int number) { return std::string(static_cast<std::size_t>(number), '0'); };
  // 0.05 has the digit 5 and the exponent -2, so one zero follows the point.
  if (exponent < 0) return text + "0." + zeros(-exponent - 1) + digits;
  // 1250 has three digits and the exponent 3, so 3 - 3 + 1 = 1 zero is added.
  if (exponent >= count - 1) return text + digits + zeros(exponent - count + 1);
  // 12.5 has the digits 125 and the exponent 1, so the point goes in at index 2.
  return text + digits.insert(static_cast<std::size_t>(exponent + 1), ".");
}

double textToNumber(std::string_view text) {
  text = trimmed(text);
  if (text.empty()) return 0;
  if (text.size() > 2 && text[0] == '0' && (text[1] == 'x' || text[1] == 'X')) {
    std::uint64_t whole = 0;
    // `from_chars` does not accept the prefix, so it starts behind it. Stray characters or more
    // than 64 bits give NaN.
    auto end = std::from_chars(text.data() + 2, text.data() + text.size(), whole, 16);
    return end.ec == std::errc() && end.ptr == text.data() + text.size() ? static_cast<double>(whole)
                                                                         : NOT_A_NUMBER;
  }
  bool negative = text[0] == '-';
  if (negative || text[0] == '+') text.remove_prefix(1);
  if (text == "Infinity") return negative ? -HUGE_VAL : HUGE_VAL;
  // Without this check, `from_chars` would also accept a second minus sign and words such as
  // "inf".
  if (text.empty() || !(text[0] == '.' || (text[0] >= '0' && text[0] <= '9'))) return NOT_A_NUMBER;
  double number = 0;
  auto end = std::from_chars(text.data(), text.data() + text.size(), number);
  if (end.ptr != text.data() + text.size() || end.ec == std::errc::invalid_argument) return NOT_A_NUMBER;
  if (end.ec == std::errc::result_out_of_range) number = text.find("e-") != text.npos ? 0 : HUGE_VAL;
  return negative ? -number : number;
}

Props::Props() noexcept = default;
Props::Props(std::initializer_list<Property> entries) : vector(entries) {}
Props::Props(const Props& other) = default;
Props::Props(Props&& other) noexcept = default;
Props& Props::operator=(const Props& other) = default;
Props& Props::operator=(Props&& other) noexcept = default;
Props::~Props() = default;

Value::Value() noexcept = default;
Value::Value(const Value& other) = default;
Value::Value(Value&& other) noexcept = default;
Value& Value::operator=(const Value& other) = default;
Value& Value::operator=(Value&& other) noexcept = default;
Value::~Value() = default;

Value::Value(std::string text) : data_(std::move(text)) {}
Value::Value(std::string_view text) : data_(std::string(text)) {}
Value::Value(const char* text) : data_(std::string(text)) {}
Value::Value(Date date) : data_(date) {}
Value::Value(Rectangle r) : data_(r) {}
Value::Value(List list) : data_(std::make_shared<List>(std::move(list))) {}
Value::Value(Record record) : data_(std::make_shared<Record>(std::move(record))) {}
Value::Value(Handler handler) : data_(std::move(handler)) {}
Value::Value(Truth truth) noexcept : data_(truth.value) {}

// Whole numbers in the 32-bit range are stored as integers, so `as<double>()` finds nothing for
// 5.0, while `toNumber` reads both forms. Negative zero stays a double to keep its sign. The range
// is tested before the cast, which would be undefined outside it.
Value::Value(Number number) noexcept : data_(number.value) {
  using Limits = std::numeric_limits<std::int32_t>;
  double n = number.value;
  bool whole = n == std::trunc(n) && n >= Limits::min() && n <= Limits::max() && !(n == 0 && std::signbit(n));
  if (whole) data_ = static_cast<std::int32_t>(n);
}

Value::Value(Held&& held) noexcept {
  if (held.object) data_ = std::move(held.object);
}

Value::Value(Named named) noexcept {
  // Shares ownership with an empty pointer, so the reference has an address but no count and never
  // deletes the object. A null pointer leaves the value null.
  if (named.object) data_ = Ref<Object>(Ref<Object>(), const_cast<Object*>(named.object));
}

const Value::List* Value::list() const {
  auto* found = as<std::shared_ptr<List>>();
  return found ? found->get() : nullptr;
}
Value::List* Value::list() { return const_cast<List*>(std::as_const(*this).list()); }
const Value::Record* Value::record() const {
  auto* found = as<std::shared_ptr<Record>>();
  return found ? found->get() : nullptr;
}
Value::Record* Value::record() { return const_cast<Record*>(std::as_const(*this).record()); }

// The first member with the name wins. A miss returns a lasting null value, so lookups can be
// chained even when the outer member is absent.
const Value& Value::operator[](std::string_view name) const {
  static const Value none;
  if (auto* members = record()) {
    for (const auto& [key, value] : *members) {
      if (key == name) return value;
    }
  }
  return none;
}

Handler Value::handler() const {
  auto* found = as<Handler>();
  return found ? *found : Handler();
}

double Value::toNumber() const {
  if (auto* n = as<std::int32_t>()) return *n;
  if (auto* n = as<double>()) return *n;
  if (auto* b = as<bool>()) return *b;
  if (auto* t = text()) return textToNumber(*t);
  if (auto* d = as<Date>()) return d->time;
  return isNull() ? 0 : NOT_A_NUMBER;
}

std::int32_t Value::toInt() const {
  if (auto* n = as<std::int32_t>()) return *n;
  return wrapped(toNumber());
}

// Only the empty text is false, so "0" and "false" are true, as are an empty list and a date at 0.
bool Value::toBoolean() const {
  if (auto* b = as<bool>()) return *b;
  if (auto* t = text()) return !t->empty();
  if (isNumber()) return toNumber() != 0 && !std::isnan(toNumber());
  return !isNull();
}

std::string Value::toText() const {
  std::string text;
  append(*this, text);
  return text;
}

// Numbers are compared by value across both stored forms. Other types must match, so 5 differs
// from "5". Lists and records are equal only when they are the same shared one, whatever they
// contain.
bool Value::operator==(const Value& other) const {
  if (isNumber() && other.isNumber()) return toNumber() == other.toNumber();
  return data_ == other.data_;
}

// A key listed twice is set twice. If `set` throws, the earlier properties stay set and the later
// ones are skipped.
void apply(Object& object, const Props& props) {
  for (const auto& [key, value] : props) object.set(key, value);
}

}  // namespace platform
