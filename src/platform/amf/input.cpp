#include "platform/amf/amf.h"
#include "platform/amf/marker.h"

namespace platform {

using namespace amf3;

namespace {

constexpr int DEEPEST = 64;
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

}  // namespace

struct AmfInput::State {
  /// An object that was read, and what each reference to it adds.
  struct Known {
    Ref<Object> object;    // null while it is still being read
    std::size_t size = 0;  // the memory of a copy, with everything in it
    int height = 0;        // the levels inside it
  };
  struct Traits {
    std::string_view alias;
    // the function that makes objects of this class; null if they are read as plain records
    const AmfAliases::Maker* maker = nullptr;
    bool dynamic = false;
    std::vector<std::string_view> members;
  };

  /// Goes one level deeper for as long as it exists.
  struct Deeper {
    explicit Deeper(State& state) : depth(state.depth) {
      state.reach(depth + 1);
      ++depth;
    }
    ~Deeper() { --depth; }
    int& depth;
  };
  void reach(int level) {
    if (level > DEEPEST) throw Error("the stream nests too deep");
    deepest = std::max(deepest, level);
  }

  std::vector<std::string_view> texts;
  std::vector<Known> objects;
  std::vector<Traits> traits;
  AmfBudget own;
  AmfBudget* budget = &own;
  int depth = 0;    // the level of the value that is being read
  int deepest = 0;  // the deepest level so far within the object that is being read
};

AmfInput::AmfInput(std::span<const std::uint8_t> bytes, const AmfAliases& aliases, AmfBudget* budget)
    : aliases_(aliases),
      at_(bytes.data()),
      end_(bytes.data() + bytes.size()),
      state_(std::make_unique<State>()) {
  // enough room for a stream of small objects, so that the vector need not grow while they are read
  state_->objects.reserve(bytes.size() / 16);
  if (budget) state_->budget = budget;
}
AmfInput::~AmfInput() = default;

void AmfInput::throwEnded() { throw Error("the stream ends too early"); }

void AmfInput::spend(std::size_t memory) {
  auto& left = *state_->budget;
  if (memory > std::min(left.memory, left.unfolded)) throw Error("the stream holds more than it may");
  left.memory -= memory;
  left.unfolded -= memory;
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
  State::Deeper deeper(*state_);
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
  State::Deeper deeper(*state_);
  return readInstance();
}

void AmfInput::throwOtherClass() { throw Error("another class was expected in the stream"); }

/// The object from earlier in the stream that this header refers to. Null when a new object follows.
const Ref<Object>* AmfInput::knownObject(std::uint32_t header) {
  if (header & INLINE) return nullptr;
  std::size_t index = header >> 1;
  if (index >= state_->objects.size()) throw Error("a reference to an object that did not come");
  const auto& known = state_->objects[index];
  // Refuse a reference to an object that is still being read. An object that contains itself could never be
  // freed.
  if (!known.object) throw Error("an object in the stream contains itself");
  // Count the object as if it came again. Otherwise a short stream could nest so deep that freeing it
  // overflows the stack, or be so large that printing it takes forever.
  state_->reach(state_->depth + known.height);
  auto& left = state_->budget->unfolded;
  if (known.size > left) throw Error("the stream unfolds to more than it may");
  left -= known.size;
  return &known.object;
}

/// Reads an object with the function `read`, and remembers it for references.
template <class Read>
Ref<Object> AmfInput::readNew(Read read) {
  auto& state = *state_;
  std::size_t index = state.objects.size();
  state.objects.emplace_back();
  const auto* start = at_;
  std::size_t unfolded = state.budget->unfolded;
  int deepest = std::exchange(state.deepest, state.depth);

  Ref<Object> object = read();
  std::size_t size = unfolded - state.budget->unfolded + static_cast<std::size_t>(at_ - start);
  state.objects[index] = {object, size, state.deepest - state.depth};
  state.deepest = std::max(state.deepest, deepest);
  return object;
}

Ref<Object> AmfInput::readDate() {
  if (auto* known = knownObject(readU29())) return *known;
  return readNew([&] { return std::make_shared<Boxed>(Date{readDouble()}); });
}

void AmfInput::addMember(Value::Record& record, std::string_view name) {
  spend(name.size());
  record.emplace_back(name, readObject());
}

Ref<Object> AmfInput::readList() {
  std::uint32_t header = readU29();
  if (auto* known = knownObject(header)) return *known;
  return readNew([&] {
    Value::Record named;
    for (std::string_view name = readString(); !name.empty(); name = readString()) addMember(named, name);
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
    return std::make_shared<Boxed>(std::move(value));
  });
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
    spend(count * sizeof(std::string_view));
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
  return readNew([&]() -> Ref<Object> {
    spend(OBJECT_MEMORY);
    Ref<Externalizable> object = (*state_->traits[traits].maker)();
    object->readExternal(*this);
    Ref<Object> other = object->resolve();
    return other ? other : object;
  });
}

Ref<Object> AmfInput::readRecord(std::uint32_t traits) {
  return readNew([&] {
    Value::Record record;
    for (std::size_t i = 0; i < state_->traits[traits].members.size(); ++i) {
      addMember(record, state_->traits[traits].members[i]);
    }
    if (state_->traits[traits].dynamic) {
      for (std::string_view name = readString(); !name.empty(); name = readString()) addMember(record, name);
    }
    return std::make_shared<Boxed>(std::move(record));
  });
}

}  // namespace platform
