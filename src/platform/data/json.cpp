/*
 * Turns JSON text into a `Value` tree and back. The parser reports each token to `Builder`, which
 * keeps unfinished objects and arrays on a stack and hands a finished value to the container
 * around it; the outermost value ends up in `root`. Writing walks the tree recursively and appends
 * everything to one string.
 */
#include "platform/data/json.h"

#include <cmath>

#include <nlohmann/json.hpp>

namespace platform {

namespace {

constexpr std::size_t DEEPEST = 64;

/// Builds the values while a JSON text is parsed. Each function returns whether to go on parsing.
class Builder : public nlohmann::json_sax<nlohmann::json> {
 public:
  bool null() override { return add({}); }
  bool boolean(bool value) override { return add(value); }
  bool number_integer(number_integer_t value) override { return add(value); }
  bool number_unsigned(number_unsigned_t value) override { return add(value); }
  bool number_float(number_float_t value, const string_t&) override { return add(value); }
  bool string(string_t& value) override { return add(std::move(value)); }
  bool binary(binary_t&) override { return false; }
  bool start_object(std::size_t) override { return open(Value::Record()); }
  bool key(string_t& name) override {
    open_.back().key = std::move(name);
    return true;
  }
  bool end_object() override { return close(); }
  bool start_array(std::size_t) override { return open(Value::List()); }
  bool end_array() override { return close(); }
  // Returning false makes `sax_parse` report failure by its result, without an exception.
  bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception&) override {
    return false;
  }

  Value root;

 private:
  // An object or array whose closing bracket has not come yet.
  struct Open {
    Value value;
    std::string key;  // name of the next member
  };

  bool open(Value value) {
    // With 64 containers open, the next one stops the parse. This also bounds the recursion when
    // the result is written again.
    if (open_.size() == DEEPEST) return false;
    open_.push_back({std::move(value), {}});
    return true;
  }

  bool close() {
    // The container must leave the stack before `add`, or it would be added to itself instead of
    // its parent.
    Value whole = std::move(open_.back().value);
    open_.pop_back();
    return add(std::move(whole));
  }

  // In `{"a":[1]}` the key waits in the object's entry, 1 goes into the list, and closing the list
  // adds it to the object as `a`.
  bool add(Value value) {
    if (open_.empty()) {
      root = std::move(value);
    } else if (auto* members = open_.back().value.record()) {
      members->emplace_back(std::move(open_.back().key), std::move(value));
    } else {
      open_.back().value.list()->push_back(std::move(value));
    }
    return true;
  }

  std::vector<Open> open_;
};

void write(const Value& value, std::string& json);

void writeText(const std::string& text, std::string& json) {
  // The library adds the quotes and escapes. With `replace`, invalid UTF-8 becomes U+FFFD, where
  // the default handler would throw.
  json += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

template <class Items, class One>
void writeAll(const Items& items, char open, char close, std::string& json, One one) {
  json += open;
  for (const auto& item : items) {
    // Comparing addresses finds the first item, which works because the loop takes references and
    // not copies.
    if (&item != &items.front()) json += ',';
    one(item);
  }
  json += close;
}

void write(const Value& value, std::string& json) {
  if (auto* text = value.text()) {
    writeText(*text, json);
  } else if (auto* items = value.list()) {
    writeAll(*items, '[', ']', json, [&](const Value& item) { write(item, json); });
  } else if (auto* members = value.record()) {
    writeAll(*members, '{', '}', json, [&](const Value::Member& member) {
      writeText(member.first, json);
      json += ':';
      write(member.second, json);
    });
  } else if (value.as<bool>() || (value.isNumber() && std::isfinite(value.toNumber()))) {
    json += value.toText();
  } else {
    json += "null";
  }
}

}  // namespace

std::optional<Value> readJson(std::string_view text) {
  Builder builder;
  // The parser also demands that the text ends after the value, so `1 2` is invalid.
  if (!nlohmann::json::sax_parse(text, &builder)) return std::nullopt;
  return std::move(builder.root);
}

std::string writeJson(const Value& value) {
  std::string json;
  write(value, json);
  return json;
}

}  // namespace platform
