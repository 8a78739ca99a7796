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

/// The fields of one kind of message, in wire order: "id:int name:value items:value* counters:int>int".
///
/// Kinds: int, uint, byte, flag, float, double and value (a complete AMF3 value, texts and objects included).
/// `*` is a list of them, `a>b` a map from a to b; both begin with their count. Some fields travel one way: a
/// name behind `<` is only received, one behind `>` only sent.
class Form {
 public:
  Form(std::string alias, std::string_view fields);

  enum Kind { INT, UINT, BYTE, FLAG, FLOAT, DOUBLE, VALUE };
  enum Shape { ONE, LIST, MAP };
  enum Way { BOTH, RECEIVED, SENT };
  struct Field {
    std::string name;
    Shape shape;
    Kind kind;
    Kind mapped;  // of a map's values
    Way way = BOTH;
    std::function<bool(Message&)> travels;  ///< see `Vocabulary::only`
  };

  std::string alias;
  std::vector<Field> fields;
};

/// A message as the server holds it: an alias and named fields. Maps are lists of pairs, each a list of two.
class Message : public platform::Externalizable {
 public:
  explicit Message(const Form& form) : form_(form), values_(form.fields.size()) {}

  std::string_view alias() const override { return form_.alias; }
  /// Throws when the message has no such field.
  Value& operator[](std::string_view field);

  void writeExternal(AmfOutput& output) override;
  void readExternal(AmfInput& input) override;

 private:
  const Form& form_;
  std::vector<Value> values_;
};

/// Every message that the server reads or writes. One object serves all threads once it is made.
class Vocabulary {
 public:
  Vocabulary() = default;
  Vocabulary(const Vocabulary&) = delete;

  Vocabulary& add(std::string alias, std::string_view fields);
  /// Lets a body branch: these fields, named with blanks between them, travel only when the test holds. It may
  /// look at the fields before them.
  ///
  ///   words.add("zs", "group:flag chat:int user").only("zs", "user", [](Message& m) { return !m["group"].toBoolean(); });
  Vocabulary& only(const std::string& alias, std::string_view fields, std::function<bool(Message&)> test);
  /// `make("w", {{"cash", 5}})`; what is not named travels as null, 0 or false.
  Ref<Message> make(std::string_view alias, const Value::Record& fields = {}) const;
  const AmfAliases& aliases() const { return aliases_; }

 private:
  AmfAliases aliases_;
  std::map<std::string, std::shared_ptr<Form>> forms_;
};

}  // namespace host
