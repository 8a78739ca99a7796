#pragma once

#include <algorithm>
#include <concepts>
#include <optional>
#include <string>
#include <vector>

#include "engine/base.h"
#include "platform/amf/amf.h"
#include "qorbin/log/print.h"

namespace engine {

/// Reads, writes or prints the fields of a message. Each call names a field and says how it is sent.
class Fields {
 public:
  explicit Fields(AmfInput& input) : input_(&input) {}
  explicit Fields(AmfOutput& output) : output_(&output) {}
  /// With `names` each value is printed after its name, as "coins=5".
  explicit Fields(std::string& printed, bool names = false) : printed_(&printed), names_(names) {}
  /// Turns each field into a text, and adds it to `listed` as an entry of its own.
  explicit Fields(std::vector<FieldText>& listed);

  bool reading() const { return input_; }
  bool writing() const { return output_; }
  bool printing() const { return printed_; }
  /// The stream that is read or written, for the few messages whose fields differ from case to case. Call
  /// `input` only while reading, and `output` only while writing.
  AmfInput& input() { return *input_; }
  AmfOutput& output() { return *output_; }

  /// Makes the next field a secret, which prints as "*": `f.secret().text("token", token)`.
  Fields& secret() {
    secret_ = true;
    return *this;
  }

  // Plain numbers and Booleans, which are sent without their type.
  void int32(const char* name, std::int32_t& value);
  void uint32(const char* name, std::uint32_t& value);
  void byte(const char* name, std::uint8_t& value);
  void boolean(const char* name, bool& value);
  void float32(const char* name, double& value);
  void float64(const char* name, double& value);

  // Values that are sent together with their type, in the format AMF3.
  void text(const char* name, std::string& value);  ///< null reads as ""
  /// for a text that may be missing; it is then sent as null
  void text(const char* name, std::optional<std::string>& value);
  void value(const char* name, Value& value);
  /// Writes an argument of a request. Arguments cannot be read back, because some are sent without their
  /// type.
  void argument(const Value& value);
  /// a date, which is sent as a text: the number of milliseconds since 1970
  void date(const char* name, std::optional<Date>& value);
  template <class T>
  void object(const char* name, Ref<T>& value) {
    if (reading()) value = input_->readObjectOf<T>();
    if (writing()) output_->writeObject(value.get());
    if (printing()) printObject(name, value.get());
  }

  // Lists are sent as an int32 count, followed by the items.
  template <class T>
  void objects(const char* name, std::vector<Ref<T>>& list) {
    each(name, list, [this](Ref<T>& item) { object("", item); });
  }
  void values(const char* name, std::vector<Value>& list);
  void texts(const char* name, std::vector<std::string>& list);
  void int32s(const char* name, std::vector<std::int32_t>& list);
  void booleans(const char* name, std::vector<bool>& list);
  /// Reads, writes or prints a list. The function `item` is called for each item, and handles the item's
  /// fields.
  template <class T, class Item>
  void each(const char* name, std::vector<T>& list, Item item) {
    std::size_t count = begin(name, list.size());
    if (reading()) {
      list.clear();
      list.reserve(std::min<std::size_t>(count, 16384));
      readItems(count, [&] { item(list.emplace_back()); });
    } else {
      for (auto& entry : list) item(entry);
    }
    end();
  }
  /// Reads or writes a set, which is sent as a list.
  template <class Set, class Item>
  requires std::same_as<typename Set::key_type, typename Set::value_type>
  void each(const char* name, Set& set, Item item) {
    std::vector<typename Set::key_type> list(set.begin(), set.end());
    each(name, list, item);
    if (reading()) set = {list.begin(), list.end()};
  }
  /// A map is sent as an int32 count, followed by the pairs. When a key comes twice, the later value counts.
  template <class Map, class Entry>
  void pairs(const char* name, Map& map, Entry entry) {
    std::size_t count = begin(name, map.size());
    if (reading()) {
      map.clear();
      for (std::size_t i = 0; i < count; ++i) {
        auto [key, value] = std::pair<std::remove_const_t<decltype(map.begin()->first)>,
                                      std::remove_reference_t<decltype(map.begin()->second)>>();
        entry(key, value);
        if constexpr (requires { map.put(key, value); }) {
          map.put(std::move(key), std::move(value));
        } else {
          map.insert_or_assign(std::move(key), std::move(value));
        }
      }
    } else {
      for (auto& [key, value] : map) {
        auto copy = key;
        entry(copy, value);
      }
    }
    end();
  }

 private:
  std::size_t begin(const char* name, std::size_t size);
  void end();
  template <class Item>
  void readItems(std::size_t count, Item item) {
    std::size_t i = 0;
    try {
      for (; i < count; ++i) item();
    } catch (const std::exception& error) {
      logBrokenList(error, count, i);
      throw;
    }
  }
  void logBrokenList(const std::exception& error, std::size_t count, std::size_t index);
  void print(const char* name, const std::string& value);
  void separate(const char* name);
  void close();
  void printObject(const char* name, Externalizable* object);

  AmfInput* input_ = nullptr;
  AmfOutput* output_ = nullptr;
  std::string* printed_ = nullptr;
  std::vector<FieldText>* listed_ = nullptr;
  bool names_ = false;
  bool secret_ = false;
  bool first_ = true;  ///< nothing printed yet
  int lists_ = 0;      ///< open lists while printing
  /// How deep the printing is inside a secret list, or 0 outside. The items of a secret list are not printed.
  int hidden_ = 0;
};

}  // namespace engine
