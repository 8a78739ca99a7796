#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/amf/amf.h"

namespace host {

using platform::AmfAliases;
using platform::AmfInput;
using platform::AmfOutput;
using platform::Ref;
using platform::Value;

class Message;

/// The fields of a message in the order in which they are sent: "id:int name:value items:value*
/// counters:int>int".
///
/// The types are int, uint, byte, flag, float, double and value (a complete AMF3 value, such as a text or an
/// object). `*` means a list, and `a>b` a map from a to b; both begin with their count. The host only
/// receives a field written as `<name`, and only sends a field written as `>name`.
class MessageType {
 public:
  MessageType(std::string alias, std::string_view fields);

  enum Kind { INT, UINT, BYTE, FLAG, FLOAT, DOUBLE, VALUE };
  enum Shape { ONE, LIST, MAP };
  enum Way { BOTH, RECEIVED, SENT };
  struct Field {
    std::string name;
    Shape shape;
    Kind kind;
    Kind mapped;  // type of a map's values
    Way way = BOTH;
    std::function<bool(Message&)> travels;  ///< for an optional field: tells whether a message contains it
  };

  std::string alias;
  std::vector<Field> fields;
};

/// A message that the host receives or sends. Its alias is the short name of its type. If a field is a map,
/// its value is a list of pairs.
class Message : public platform::Externalizable {
 public:
  explicit Message(const MessageType& type) : type_(type), values_(type.fields.size()) {}

  std::string_view alias() const override { return type_.alias; }
  const MessageType& type() const { return type_; }
  /// A field. Throws when the message does not have it.
  Value& operator[](std::string_view field);
  const std::vector<Value>& values() const { return values_; }

  void writeExternal(AmfOutput& output) override;
  void readExternal(AmfInput& input) override;

 private:
  const MessageType& type_;
  std::vector<Value> values_;
};

/// Defines all messages of the server. After its construction it can be used by all threads.
class MessageTypes {
 public:
  MessageTypes() = default;
  MessageTypes(const MessageTypes&) = delete;

  MessageTypes& add(std::string alias, std::string_view fields);
  /// Makes fields optional: they are only sent when the test is true. `fields` has their names, separated by
  /// blanks. The test may use the fields before them.
  ///
  ///   messages.add("zs", "group:flag chat:int user")
  ///       .only("zs", "user", [](Message& m) { return !m["group"].toBoolean(); });
  MessageTypes& only(const std::string& alias, std::string_view fields, std::function<bool(Message&)> test);
  /// Makes a message: `make("w", {{"cash", 5}})`. Other fields are null, 0 or false.
  Ref<Message> make(std::string_view alias, const Value::Record& fields = {}) const;
  const AmfAliases& aliases() const { return aliases_; }

 private:
  AmfAliases aliases_;
  std::map<std::string, std::shared_ptr<MessageType>> types_;
};

}  // namespace host
