#include <unordered_map>

#include "platform/amf/amf.h"
#include "platform/amf/marker.h"

namespace platform {

using namespace amf3;

struct AmfOutput::State {
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  struct Written {
    std::uint32_t index;
    // Tells whether the written object still exists. If not, another object may have got the same address,
    // and must not be taken for the written one.
    Life life;
  };

  std::unordered_map<std::string, std::uint32_t, Hash, std::equal_to<>> texts;
  std::unordered_map<std::string, std::uint32_t, Hash, std::equal_to<>> traits;
  std::unordered_map<const void*, Written> objects;
  std::uint32_t objectCount = 0;
  // Lists and records that were written are recognised by their addresses. They are kept here, so that no new
  // one gets the same address.
  std::vector<Value> kept;

  /// Finds the entry of an object that was written before, so that only a reference to it is written. A new
  /// object gets its entry now, and the result is null.
  const Written* find(const Object* object) {
    auto [entry, fresh] = objects.try_emplace(object, objectCount, Life());
    if (!fresh && entry->second.life.on()) return &entry->second;
    entry->second = {objectCount++, object->life()};
    return nullptr;
  }
  const Written* find(const Value& value, const void* address) {
    auto [entry, fresh] = objects.try_emplace(address, objectCount, Life());
    if (!fresh) return &entry->second;
    ++objectCount;
    kept.push_back(value);
    return nullptr;
  }
};

AmfOutput::AmfOutput(const AmfAliases& aliases) : aliases_(aliases), state_(std::make_unique<State>()) {}
AmfOutput::~AmfOutput() = default;

void AmfOutput::writeU29(std::uint32_t value) {
  if (value < 0x80) return writeByte(static_cast<std::uint8_t>(value));
  auto part = [&](int shift) { writeByte(static_cast<std::uint8_t>(value >> shift | 0x80)); };
  // a number this large takes four bytes: the first three hold seven bits of it each, the last one eight
  if (value >= 0x200000) {
    part(22);
    part(15);
    part(8);
    return writeByte(static_cast<std::uint8_t>(value));
  }
  if (value >= 0x4000) part(14);
  part(7);
  writeByte(value & 0x7F);
}

void AmfOutput::writeString(std::string_view text) {
  if (text.empty()) return writeU29(INLINE);
  if (text.size() >= 1u << 28) throw Error("a text is too long to be sent");
  auto known = state_->texts.find(text);
  if (known != state_->texts.end()) return writeU29(known->second << 1);
  state_->texts.emplace(text, static_cast<std::uint32_t>(state_->texts.size()));
  writeU29(static_cast<std::uint32_t>(text.size()) << 1 | INLINE);
  bytes_.insert(bytes_.end(), text.begin(), text.end());
}

void AmfOutput::writeNull() { writeByte(NOTHING); }

void AmfOutput::writeText(std::string_view text) {
  writeByte(STRING);
  writeString(text);
}

void AmfOutput::writeNumber(double value) {
  writeByte(DOUBLE);
  writeDouble(value);
}

void AmfOutput::writeReference(std::uint32_t index) { writeU29(index << 1); }

void AmfOutput::writeObject(const Value& value) {
  if (value.isNull()) return writeNull();
  if (auto* b = value.as<bool>()) return writeByte(*b ? YES : NO);
  if (auto* text = value.text()) return writeText(*text);
  if (auto* n = value.as<std::int32_t>()) {
    if (*n < SMALLEST || *n > LARGEST) return writeNumber(*n);
    writeByte(INTEGER);
    return writeU29(static_cast<std::uint32_t>(*n) & 0x1FFFFFFF);
  }
  if (auto* n = value.as<double>()) return writeNumber(*n);
  if (auto* date = value.as<Date>()) {
    writeByte(DATE);
    writeU29(INLINE);
    ++state_->objectCount;
    return writeDouble(date->time);
  }
  if (value.list()) return writeList(value);
  if (value.record()) return writeRecord(value);
  auto* object = value.as<Ref<Object>>();
  auto* travels = object ? dynamic_cast<Externalizable*>(object->get()) : nullptr;
  if (!travels) throw Error("this value cannot be sent: " + value.toText());
  writeObject(travels);
}

void AmfOutput::writeList(const Value& value) {
  writeByte(ARRAY);
  auto& list = *value.list();
  if (auto* known = state_->find(value, &list)) return writeReference(known->index);
  writeU29(static_cast<std::uint32_t>(list.size()) << 1 | INLINE);
  writeString("");  // no named entries
  for (const auto& item : list) writeObject(item);
}

void AmfOutput::writeRecord(const Value& value) {
  writeByte(OBJECT);
  auto& record = *value.record();
  if (auto* known = state_->find(value, &record)) return writeReference(known->index);
  auto [traits, fresh] = state_->traits.try_emplace("", static_cast<std::uint32_t>(state_->traits.size()));
  if (fresh) {
    writeU29(INLINE | INLINE_TRAITS | DYNAMIC);
    writeString("");
  } else {
    writeU29(traits->second << 2 | INLINE);
  }
  for (const auto& [name, member] : record) {
    if (name.empty()) continue;  // leave out a member without a name: an empty name ends the record
    writeString(name);
    writeObject(member);
  }
  writeString("");
}

std::string_view AmfOutput::aliasOf(const Externalizable& object) const {
  if (!object.alias().empty()) return object.alias();
  auto* found = aliases_.aliasOf(typeid(object));
  if (!found) throw Error("class not mapped: " + std::string(classOf(object)));
  return *found;
}

void AmfOutput::writeObject(Externalizable* object) {
  if (!object) return writeNull();
  writeByte(OBJECT);
  if (auto* known = state_->find(object)) return writeReference(known->index);
  std::string_view alias = aliasOf(*object);
  auto traits = state_->traits.find(alias);
  if (traits != state_->traits.end()) {
    writeU29(traits->second << 2 | INLINE);
  } else {
    state_->traits.emplace(alias, static_cast<std::uint32_t>(state_->traits.size()));
    writeU29(INLINE | INLINE_TRAITS | EXTERNALIZABLE);
    writeString(alias);
  }
  object->writeExternal(*this);
}

}  // namespace platform
