#include "platform/amf/amf.h"
#include "platform/amf/marker.h"

namespace platform {

using namespace amf3;

namespace {

constexpr int DEEPEST = 64;
/// What one stream may grow to: references let a few bytes stand for much.
constexpr std::size_t MOST_MEMORY = 256u << 20;
constexpr std::size_t OBJECT_MEMORY = 256;

}  // namespace

struct AmfInput::State {
  struct Traits {
    std::string_view alias;
    const AmfAliases::Maker* maker = nullptr;  // externalizable
    bool dynamic = false;
    std::vector<std::string_view> members;
  };

  std::vector<std::string_view> texts;
  std::vector<Value> objects;  // null while an object is still being read
  std::vector<Traits> traits;
  std::size_t memory = 0;
  int depth = 0;
};

AmfInput::AmfInput(std::span<const std::uint8_t> bytes, const AmfAliases& aliases)
    : aliases_(aliases),
      at_(bytes.data()),
      end_(bytes.data() + bytes.size()),
      state_(std::make_unique<State>()) {}
AmfInput::~AmfInput() = default;

void AmfInput::throwEnded() { throw Error("the stream ends too early"); }

void AmfInput::spend(std::size_t memory) {
  state_->memory += memory;
  if (state_->memory > MOST_MEMORY) throw Error("the stream unfolds to more than it may");
}

std::size_t AmfInput::checkedCount(std::int32_t count, std::size_t smallestItem) const {
  if (count <= 0) return 0;
  auto items = static_cast<std::size_t>(count);
  if (items > bytesAvailable() / std::max<std::size_t>(smallestItem, 1)) {
    throw Error("a count of " + std::to_string(count) + " items is more than the stream can hold");
  }
  return items;
}

std::uint32_t AmfInput::readU29() {
  std::uint32_t byte = readByte();
  if (byte < 0x80) return byte;
  std::uint32_t value = byte & 0x7F;
  for (int i = 0; i < 2; ++i) {
    byte = readByte();
    value = value << 7 | (byte & 0x7F);
    if (byte < 0x80) return value;
  }
  return value << 8 | readByte();
}

std::string_view AmfInput::readString() {
  std::uint32_t header = readU29();
  std::size_t size = header >> 1;
  if (!(header & INLINE)) {
    if (size >= state_->texts.size()) throw Error("a reference to a text that did not come");
    return state_->texts[size];
  }
  if (size == 0) return {};
  return state_->texts.emplace_back(reinterpret_cast<const char*>(take(size)), size);
}

std::string AmfInput::readText(bool* null) {
  if (null) *null = false;
  if (at_ != end_ && *at_ == STRING) {
    ++at_;
    std::string_view text = readString();
    spend(text.size());
    return std::string(text);
  }
  Value value = readObject();
  if (null) *null = value.isNull();
  return value.text() ? *value.text() : std::string();
}

Value AmfInput::readObject() {
  std::uint8_t marker = readByte();
  spend(sizeof(Value));
  switch (marker) {
    case UNDEFINED:
    case NOTHING:
      return {};
    case NO:
      return false;
    case YES:
      return true;
    case INTEGER:
      return static_cast<std::int32_t>(readU29() << 3) >> 3;
    case DOUBLE:
      return readDouble();
    case STRING: {
      std::string_view text = readString();
      spend(text.size());
      return text;
    }
    default:
      break;
  }
  if (state_->depth >= DEEPEST) throw Error("the stream nests too deep");
  struct Deeper {
    int& depth;
    explicit Deeper(int& depth) : depth(depth) { ++depth; }
    ~Deeper() { --depth; }
  } deeper(state_->depth);
  switch (marker) {
    case DATE:
      return readDate();
    case ARRAY:
      return readList();
    case OBJECT:
      return readInstance();
    default:
      throw Error("an unknown kind of value in the stream: " + std::to_string(marker));
  }
}

/// The object that a header refers to; null when a new one follows.
Value* AmfInput::knownObject(std::uint32_t header) {
  if (header & INLINE) return nullptr;
  std::size_t index = header >> 1;
  if (index >= state_->objects.size()) throw Error("a reference to an object that did not come");
  // An object inside itself could never be freed again.
  if (state_->objects[index].isNull()) throw Error("an object in the stream contains itself");
  return &state_->objects[index];
}

Value AmfInput::readDate() {
  if (auto* known = knownObject(readU29())) return *known;
  return state_->objects.emplace_back(Date{readDouble()});
}

Value AmfInput::readList() {
  std::uint32_t header = readU29();
  if (auto* known = knownObject(header)) return *known;
  std::size_t index = state_->objects.size();
  state_->objects.emplace_back();

  Value::Record named;
  for (std::string_view name = readString(); !name.empty(); name = readString()) {
    named.emplace_back(name, readObject());
  }
  std::size_t count = checkedCount(static_cast<std::int32_t>(header >> 1));
  Value::List list;
  list.reserve(std::min<std::size_t>(count, 4096));
  for (std::size_t i = 0; i < count; ++i) list.push_back(readObject());

  Value value;
  if (named.empty()) {
    value = std::move(list);
  } else {
    for (std::size_t i = 0; i < count; ++i) named.emplace_back(std::to_string(i), std::move(list[i]));
    value = std::move(named);
  }
  return state_->objects[index] = std::move(value);
}

std::uint32_t AmfInput::readTraits(std::uint32_t header) {
  if (!(header & INLINE_TRAITS)) {
    std::uint32_t index = header >> 2;
    if (index >= state_->traits.size()) throw Error("a reference to a class that did not come");
    return index;
  }
  State::Traits traits;
  traits.alias = readString();
  if (header & EXTERNALIZABLE) {
    traits.maker = aliases_.makerOf(traits.alias);
    if (!traits.maker) throw Error("alias not mapped: <" + std::string(traits.alias) + ">");
  } else {
    traits.dynamic = header & DYNAMIC;
    std::size_t count = checkedCount(static_cast<std::int32_t>(header >> 4));
    for (std::size_t i = 0; i < count; ++i) traits.members.push_back(readString());
  }
  state_->traits.push_back(std::move(traits));
  return static_cast<std::uint32_t>(state_->traits.size() - 1);
}

Value AmfInput::readInstance() {
  std::uint32_t header = readU29();
  if (auto* known = knownObject(header)) return *known;
  std::uint32_t traits = readTraits(header);
  return state_->traits[traits].maker ? readExternal(traits) : readRecord(traits);
}

Value AmfInput::readExternal(std::uint32_t traits) {
  std::size_t index = state_->objects.size();
  state_->objects.emplace_back();
  spend(OBJECT_MEMORY);
  Ref<Externalizable> object = (*state_->traits[traits].maker)();
  object->readExternal(*this);
  Ref<Object> other = object->resolve();
  return state_->objects[index] = other ? Value(std::move(other)) : Value(std::move(object));
}

Value AmfInput::readRecord(std::uint32_t traits) {
  std::size_t index = state_->objects.size();
  state_->objects.emplace_back();
  Value::Record record;
  for (std::size_t i = 0; i < state_->traits[traits].members.size(); ++i) {
    std::string_view name = state_->traits[traits].members[i];
    record.emplace_back(name, readObject());
  }
  if (state_->traits[traits].dynamic) {
    for (std::string_view name = readString(); !name.empty(); name = readString()) {
      record.emplace_back(name, readObject());
    }
  }
  return state_->objects[index] = Value(std::move(record));
}

}  // namespace platform
