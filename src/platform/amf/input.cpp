#include "platform/amf/amf.h"
#include "platform/amf/marker.h"

namespace platform {

using namespace amf3;

namespace {

constexpr int DEEPEST = 64;
/// The most memory that one stream may use. With references, a few bytes can describe a lot of data.
constexpr std::size_t MOST_MEMORY = 256u << 20;
constexpr std::size_t OBJECT_MEMORY = 256;

/// An object that holds a list, a record or a date. The stream numbers these values together with the
/// objects, to refer back to them. So all of them are kept in one list, which takes only objects.
struct Boxed : Object {
  explicit Boxed(Value value) : value(std::move(value)) {}
  Value value;
};

Value unboxed(const Ref<Object>& object) {
  auto* box = typeid(*object) == typeid(Boxed) ? static_cast<Boxed*>(object.get()) : nullptr;
  return box ? box->value : Value(object);
}

struct Deeper {
  explicit Deeper(int& depth) : depth(depth) {
    if (depth >= DEEPEST) throw Error("the stream nests too deep");
    ++depth;
  }
  ~Deeper() { --depth; }
  int& depth;
};

}  // namespace

struct AmfInput::State {
  struct Traits {
    std::string_view alias;
    // the function that makes objects of this class; null if they are read as plain records
    const AmfAliases::Maker* maker = nullptr;
    bool dynamic = false;
    std::vector<std::string_view> members;
  };

  std::vector<std::string_view> texts;
  std::vector<Ref<Object>> objects;  // the objects read so far; null for one that is still being read
  std::vector<Traits> traits;
  std::size_t memory = 0;
  int depth = 0;
};

AmfInput::AmfInput(std::span<const std::uint8_t> bytes, const AmfAliases& aliases)
    : aliases_(aliases),
      at_(bytes.data()),
      end_(bytes.data() + bytes.size()),
      state_(std::make_unique<State>()) {
  // enough room for a stream of small objects, so that the vector need not grow while they are read
  state_->objects.reserve(bytes.size() / 16);
}
AmfInput::~AmfInput() = default;

void AmfInput::throwEnded() { throw Error("the stream ends too early"); }

void AmfInput::spend(std::size_t memory) {
  state_->memory += memory;
  if (state_->memory > MOST_MEMORY) throw Error("the stream unfolds to more than it may");
}

std::size_t AmfInput::checkedCount(std::int32_t count, std::size_t smallestItem) const {
  if (count == 0 || count == -1) return 0;
  // a negative count becomes a huge number here, which the next line refuses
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
  Deeper deeper(state_->depth);
  switch (marker) {
    case DATE:
      return unboxed(readDate());
    case ARRAY:
      return unboxed(readList());
    case OBJECT:
      return unboxed(readInstance());
    default:
      throw Error("an unknown kind of value in the stream: " + std::to_string(marker));
  }
}

Ref<Object> AmfInput::readOnlyObject() {
  std::uint8_t marker = readByte();
  if (marker == NOTHING || marker == UNDEFINED) return nullptr;
  if (marker != OBJECT) throwOtherClass();
  Deeper deeper(state_->depth);
  return readInstance();
}

void AmfInput::throwOtherClass() { throw Error("another class was expected in the stream"); }

/// The object from earlier in the stream that this header refers to. Null when a new object follows.
const Ref<Object>* AmfInput::knownObject(std::uint32_t header) {
  if (header & INLINE) return nullptr;
  std::size_t index = header >> 1;
  if (index >= state_->objects.size()) throw Error("a reference to an object that did not come");
  // Refuse a reference to an object that is still being read. An object that contains itself could never be
  // freed.
  if (!state_->objects[index]) throw Error("an object in the stream contains itself");
  return &state_->objects[index];
}

Ref<Object> AmfInput::readDate() {
  if (auto* known = knownObject(readU29())) return *known;
  return state_->objects.emplace_back(std::make_shared<Boxed>(Date{readDouble()}));
}

Ref<Object> AmfInput::readList() {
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
  return state_->objects[index] = std::make_shared<Boxed>(std::move(value));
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

Ref<Object> AmfInput::readInstance() {
  std::uint32_t header = readU29();
  if (auto* known = knownObject(header)) return *known;
  std::uint32_t traits = readTraits(header);
  return state_->traits[traits].maker ? readExternal(traits) : readRecord(traits);
}

Ref<Object> AmfInput::readExternal(std::uint32_t traits) {
  std::size_t index = state_->objects.size();
  state_->objects.emplace_back();
  spend(OBJECT_MEMORY);
  Ref<Externalizable> object = (*state_->traits[traits].maker)();
  object->readExternal(*this);
  Ref<Object> other = object->resolve();
  return state_->objects[index] = other ? std::move(other) : std::move(object);
}

Ref<Object> AmfInput::readRecord(std::uint32_t traits) {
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
  return state_->objects[index] = std::make_shared<Boxed>(std::move(record));
}

}  // namespace platform
