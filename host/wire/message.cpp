/*
 * Reads and writes messages field by field, after a layout that is parsed from a short text. Each
 * word of that text becomes a Field, and a Message keeps one value for each field in the same
 * order, so that writing and reading walk through both by one index. MessageTypes ties an alias to
 * its layout and to a function that makes such messages. An alias must be added before its fields
 * can be made optional or a message of it can be made.
 */
#include "host/wire/message.h"

#include <algorithm>
#include <sstream>

namespace host {

namespace {

using platform::Error;

MessageType::Kind kindNamed(std::string_view name) {
  // In the order of the enum Kind, because the position is cast to it: "flag" stands at 3, which
  // is FLAG.
  constexpr std::string_view names[] = {"int", "uint", "byte", "flag", "float", "double", "value"};
  auto found = std::ranges::find(names, name);
  if (found == std::end(names)) throw Error("no kind of field is called " + std::string(name));
  return static_cast<MessageType::Kind>(found - names);
}

MessageType::Field fieldFrom(std::string_view text) {
  // The mark is taken off and the rest parsed as usual: "<id:int" gives the field of "id:int",
  // then marked as RECEIVED.
  if (text.starts_with('<') || text.starts_with('>')) {
    auto field = fieldFrom(text.substr(1));
    field.way = text[0] == '<' ? MessageType::RECEIVED : MessageType::SENT;
    return field;
  }
  auto colon = text.find(':');
  std::string name(text.substr(0, colon));
  // Without a colon, the whole word is the name, and the field holds a complete value.
  std::string_view kind = colon == text.npos ? "value" : text.substr(colon + 1);
  if (kind.ends_with('*')) {
    kind.remove_suffix(1);
    return {name, MessageType::LIST, kindNamed(kind), MessageType::VALUE};
  }
  // A leading '>' is gone by now, so this one parts key and value: "counters:int>int" gives INT
  // for both.
  if (auto arrow = kind.find('>'); arrow != kind.npos) {
    return {name, MessageType::MAP, kindNamed(kind.substr(0, arrow)), kindNamed(kind.substr(arrow + 1))};
  }
  return {name, MessageType::ONE, kindNamed(kind), MessageType::VALUE};
}

void write(AmfOutput& out, MessageType::Kind kind, const Value& value) {
  switch (kind) {
    case MessageType::INT:
      return out.writeInt(value.toInt());
    case MessageType::UINT:
      return out.writeUnsignedInt(static_cast<std::uint32_t>(value.toInt()));
    case MessageType::BYTE:
      return out.writeByte(static_cast<std::uint8_t>(value.toInt()));
    case MessageType::FLAG:
      return out.writeBoolean(value.toBoolean());
    case MessageType::FLOAT:
      return out.writeFloat(static_cast<float>(value.toNumber()));
    case MessageType::DOUBLE:
      return out.writeDouble(value.toNumber());
    case MessageType::VALUE:
      return out.writeObject(value);
  }
}

Value read(AmfInput& in, MessageType::Kind kind) {
  // A flag is one byte on the wire but a whole Value in memory, so the size of the Value is
  // counted, not the bytes read.
  if (kind != MessageType::VALUE) in.spend(sizeof(Value));
  switch (kind) {
    case MessageType::INT:
      return in.readInt();
    case MessageType::UINT:
      return in.readUnsignedInt();
    case MessageType::BYTE:
      return in.readByte();
    case MessageType::FLAG:
      return in.readBoolean();
    case MessageType::FLOAT:
      return in.readFloat();
    case MessageType::DOUBLE:
      return in.readDouble();
    case MessageType::VALUE:
      return in.readObject();
  }
  return {};
}

}  // namespace

MessageType::MessageType(std::string alias, std::string_view text) : alias(std::move(alias)) {
  std::istringstream words{std::string(text)};
  for (std::string word; words >> word;) fields.push_back(fieldFrom(word));
}

// Fields and values share their index. The values never change in number, so the reference holds
// as long as the message does.
Value& Message::operator[](std::string_view name) {
  auto found = std::ranges::find(type_.fields, name, &MessageType::Field::name);
  if (found == type_.fields.end()) throw Error(type_.alias + " has no field " + std::string(name));
  return values_[static_cast<std::size_t>(found - type_.fields.begin())];
}

void Message::writeExternal(AmfOutput& out) {
  for (std::size_t i = 0; i < values_.size(); ++i) {
    const auto& field = type_.fields[i];
    // Nothing on the wire marks a field that is left out. The reader must decide the same, or he
    // takes all later bytes for the wrong fields.
    if (field.way == MessageType::RECEIVED || (field.travels && !field.travels(*this))) continue;
    if (field.shape == MessageType::ONE) {
      write(out, field.kind, values_[i]);
      continue;
    }
    const auto* items = values_[i].list();
    // A value that is null or no list goes out as the count 0.
    out.writeInt(items ? static_cast<std::int32_t>(items->size()) : 0);
    if (!items) continue;
    for (const auto& item : *items) {
      // An item of a map is itself a list of two: for int>int, the item 7, 9 is written as the key
      // 7 and then the value 9.
      const auto* pair = field.shape == MessageType::MAP ? item.list() : nullptr;
      write(out, field.kind, pair ? pair->at(0) : item);
      if (pair) write(out, field.mapped, pair->at(1));
    }
  }
}

void Message::readExternal(AmfInput& in) {
  for (std::size_t i = 0; i < values_.size(); ++i) {
    const auto& field = type_.fields[i];
    // The test sees a message that is only read up to here; later fields still have the values
    // from before.
    if (field.way == MessageType::SENT || (field.travels && !field.travels(*this))) continue;
    if (field.shape == MessageType::ONE) {
      values_[i] = read(in, field.kind);
      continue;
    }
    Value::List items;
    // The count comes from the sender, so it goes through checkedCount before the loop relies on
    // it.
    for (auto left = in.checkedCount(in.readInt()); left; --left) {
      Value item = read(in, field.kind);
      if (field.shape == MessageType::MAP) item = Value::List{item, read(in, field.mapped)};
      items.push_back(std::move(item));
    }
    values_[i] = std::move(items);
  }
}

MessageTypes& MessageTypes::add(std::string alias, std::string_view fields) {
  auto type = types_[alias] = std::make_shared<MessageType>(alias, fields);
  // A message has only a reference to its type. The deleter therefore holds the type too, which
  // keeps it alive until the last message is gone, even if the alias is added again.
  aliases_.add(std::move(alias), [type]() -> Ref<platform::Externalizable> {
    return std::shared_ptr<Message>(new Message(*type), [type](Message* message) { delete message; });
  });
  return *this;
}

MessageTypes& MessageTypes::only(const std::string& alias, std::string_view fields,
                                 std::function<bool(Message&)> test) {
  // The maker shares this type, so the test also applies to messages that already exist. An
  // unknown alias throws.
  auto& all = types_.at(alias)->fields;
  std::istringstream names{std::string(fields)};
  for (std::string name; names >> name;) {
    auto found = std::ranges::find(all, name, &MessageType::Field::name);
    if (found == all.end()) throw Error(alias + " has no field " + name);
    // Each name gets its own copy of the test, which replaces an earlier one.
    found->travels = test;
  }
  return *this;
}

Ref<Message> MessageTypes::make(std::string_view alias, const Value::Record& fields) const {
  const auto* maker = aliases_.makerOf(alias);
  if (!maker) throw Error("the server knows no message " + std::string(alias));
  // The cast needs no check, because the makers that add registers build nothing but a Message.
  auto message = std::static_pointer_cast<Message>((*maker)());
  for (const auto& [name, value] : fields) (*message)[name] = value;
  return message;
}

}  // namespace host
