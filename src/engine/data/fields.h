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

/// What walks over the fields of a message: to read them, to write them or to print them. Each call names a
/// field and says how it travels.
class Fields {
 public:
  explicit Fields(AmfInput& input) : input_(&input) {}
  explicit Fields(AmfOutput& output) : output_(&output) {}
  /// With names each value stands behind its own, "coins=5".
  explicit Fields(std::string& printed, bool names = false) : printed_(&printed), names_(names) {}
  /// Prints each field into an entry of its own.
  explicit Fields(std::vector<FieldText>& listed);

  bool reading() const { return input_; }
  bool writing() const { return output_; }
  bool printing() const { return printed_; }
  /// For the few bodies that branch: one of the two is there.
  AmfInput& input() { return *input_; }
  AmfOutput& output() { return *output_; }

  /// The next field is a secret: it prints as "*". `f.secret().text("token", token)`
  Fields& secret() {
    secret_ = true;
    return *this;
  }

  // Raw primitives.
  void int32(const char* name, std::int32_t& value);
  void uint32(const char* name, std::uint32_t& value);
  void byte(const char* name, std::uint8_t& value);
  void boolean(const char* name, bool& value);
  void float32(const char* name, double& value);
  void float64(const char* name, double& value);

  // Complete AMF3 values.
  void text(const char* name, std::string& value);                 ///< null reads as ""
  void text(const char* name, std::optional<std::string>& value);  ///< where null means something
  void value(const char* name, Value& value);
  /// A value that travels as what it is: whole numbers as int32, Booleans as a byte, lists by count, the rest
  /// as AMF3. Only for writing: nothing in the stream tells which it was.
  void argument(const Value& value);
  void date(const char* name, std::optional<Date>& value);  ///< sent as the text of its milliseconds
  template <class T>
  void object(const char* name, Ref<T>& value) {
    if (reading()) value = input_->readObjectOf<T>();
    if (writing()) output_->writeObject(value.get());
    if (printing()) printObject(name, value.get());
  }

  // Lists: an int32 count, then the items.
  template <class T>
  void objects(const char* name, std::vector<Ref<T>>& list) {
    each(name, list, [this](Ref<T>& item) { object("", item); });
  }
  void values(const char* name, std::vector<Value>& list);
  void texts(const char* name, std::vector<std::string>& list);
  void int32s(const char* name, std::vector<std::int32_t>& list);
  void booleans(const char* name, std::vector<bool>& list);
  /// Any other list: `item` walks over the fields of one item.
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
  /// A set travels as a list.
  template <class Set, class Item>
  requires std::same_as<typename Set::key_type, typename Set::value_type>
  void each(const char* name, Set& set, Item item) {
    std::vector<typename Set::key_type> list(set.begin(), set.end());
    each(name, list, item);
    if (reading()) set = {list.begin(), list.end()};
  }
  /// A map: an int32 count, then pairs. A key that comes again replaces the earlier value.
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
  int hidden_ = 0;     ///< open lists from the first secret one on
};

}  // namespace engine
