#pragma once

#include <bit>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>
#include <vector>

#include "platform/core/singleton.h"
#include "platform/core/value.h"

namespace platform {

class AmfInput;
class AmfOutput;

/// An object that is sent with an alias for its class, and that writes its own fields.
class Externalizable : public Object {
 public:
  virtual void writeExternal(AmfOutput& output) = 0;
  virtual void readExternal(AmfInput& input) = 0;
  /// Called after reading. Returns another object to use instead of this one, also for later references to
  /// it. Null keeps this one.
  virtual Ref<Object> resolve() { return nullptr; }
  /// The alias under which this object is sent. Returns "" when the object uses the alias of its class.
  virtual std::string_view alias() const { return {}; }
};

/// Knows the class of each alias, and the alias of each class.
class AmfAliases : public Object {
 public:
  static inline Singleton<AmfAliases> ME;
  using Maker = std::function<Ref<Externalizable>()>;

  void add(std::string alias, std::type_index type, Maker maker);
  /// Adds an alias that always means the same object, such as a certain game. Reading the alias gives the
  /// object that `maker` returns.
  void add(std::string alias, Maker maker);
  /// Adds a class under its alias. If the class has no default constructor, its objects can be written but
  /// not read.
  template <class T>
  void add(std::string_view alias) {
    if constexpr (std::is_default_constructible_v<T>) {
      addClass(alias, typeid(T), &create<T>);
    } else {
      addClass(alias, typeid(T), nullptr);
    }
  }
  const std::string* aliasOf(std::type_index type) const;
  /// The function that makes objects for an alias. Null for an unknown alias.
  const Maker* makerOf(std::string_view alias) const;
  /// All aliases that can be read, in no particular order.
  std::vector<std::string> names() const;

  AmfAliases();
  ~AmfAliases() override;

 private:
  // This function is compiled for hundreds of classes, so keep it small.
  template <class T>
  static Externalizable* create() {
    return new T();
  }
  void addClass(std::string_view alias, const std::type_info& type, Externalizable* (*create)());

  struct State;
  std::unique_ptr<State> state_;
};

/// Writes AMF3 values and plain numbers (big-endian) as bytes. A text or an object that comes a second time
/// is written as a short reference to the first one.
class AmfOutput {
 public:
  explicit AmfOutput(const AmfAliases& aliases = *AmfAliases::ME);
  virtual ~AmfOutput();

  void writeByte(std::uint8_t value) { bytes_.push_back(value); }
  void writeBoolean(bool value) { bytes_.push_back(value); }
  void writeInt(std::int32_t value) { writeRaw(static_cast<std::uint32_t>(value)); }
  void writeUnsignedInt(std::uint32_t value) { writeRaw(value); }
  void writeFloat(float value) { writeRaw(std::bit_cast<std::uint32_t>(value)); }
  void writeDouble(double value) { writeRaw(std::bit_cast<std::uint64_t>(value)); }
  void writeBytes(std::span<const std::uint8_t> bytes) {
    bytes_.insert(bytes_.end(), bytes.begin(), bytes.end());
  }

  /// Writes a value, such as a number, a text, a list or an object. Derived classes may use another format
  /// than AMF3.
  virtual void writeObject(const Value& value);
  template <std::derived_from<Externalizable> T>
  void writeObject(const Ref<T>& object) {
    writeObject(object.get());
  }
  virtual void writeObject(Externalizable* object);
  virtual void writeText(std::string_view text);
  virtual void writeNull();

  const std::vector<std::uint8_t>& bytes() const { return bytes_; }
  std::vector<std::uint8_t> take() { return std::move(bytes_); }

 protected:
  /// The alias with which the object is written. Throws when its class has none.
  std::string_view aliasOf(const Externalizable& object) const;
  const AmfAliases& aliases_;

 private:
  template <class U>
  void writeRaw(U value) {
    std::uint8_t raw[sizeof value];
    for (std::size_t i = 0; i < sizeof value; ++i) {
      raw[i] = static_cast<std::uint8_t>(value >> (8 * (sizeof value - 1 - i)));
    }
    bytes_.insert(bytes_.end(), raw, raw + sizeof value);
  }
  void writeU29(std::uint32_t value);
  void writeString(std::string_view text);
  void writeNumber(double value);
  void writeList(const Value& value);
  void writeRecord(const Value& value);
  void writeReference(std::uint32_t index);

  std::vector<std::uint8_t> bytes_;
  struct State;
  // the texts, objects and classes written so far; when one of them comes again, only a reference to it is
  // written
  std::unique_ptr<State> state_;
};

/// How much more a reader may take from its streams. With references, a few bytes can describe a lot of data.
struct AmfBudget {
  std::size_t memory = 256u << 20;  ///< bytes of memory
  /// The same if each reference were a copy. Whoever prints or walks through a value meets all of these.
  std::size_t unfolded = 1u << 30;
};

/// Reads a stream of AMF3 values and plain numbers. The bytes must live as long as this object. Throws an
/// `Error` when the stream is damaged or has an unknown alias. Memory and nesting (64 levels) are limited, so
/// that a malicious stream does no harm.
class AmfInput {
 public:
  /// Readers that belong together can share a budget. Without one, the reader has its own.
  explicit AmfInput(std::span<const std::uint8_t> bytes, const AmfAliases& aliases = *AmfAliases::ME,
                    AmfBudget* budget = nullptr);
  virtual ~AmfInput();

  std::uint8_t readByte() { return *take(1); }
  bool readBoolean() { return *take(1) != 0; }
  std::int32_t readInt() { return static_cast<std::int32_t>(readRaw<std::uint32_t>()); }
  std::uint32_t readUnsignedInt() { return readRaw<std::uint32_t>(); }
  float readFloat() { return std::bit_cast<float>(readRaw<std::uint32_t>()); }
  double readDouble() { return std::bit_cast<double>(readRaw<std::uint64_t>()); }
  std::span<const std::uint8_t> readBytes(std::size_t count) { return {take(count), count}; }

  /// Reads a complete AMF3 value. Derived classes may use another format.
  virtual Value readObject();
  /// Reads a text. Null, and values that are no text, give "". `null` is set when the value was null.
  virtual std::string readText(bool* null = nullptr);
  /// Reads an object of the class `T`, or null. Throws when it has another class.
  template <class T>
  Ref<T> readObjectOf() {
    Ref<Object> object = readOnlyObject();
    if (!object) return nullptr;
    const std::type_info& type = typeid(*object);
    if (cast_.from != &type || cast_.to != &typeid(T)) {
      T* found = dynamic_cast<T*>(object.get());
      if (!found) throwOtherClass();
      cast_ = {&type, &typeid(T), reinterpret_cast<char*>(found) - reinterpret_cast<char*>(object.get())};
    }
    return {object, reinterpret_cast<T*>(reinterpret_cast<char*>(object.get()) + cast_.offset)};
  }

  std::size_t bytesAvailable() const { return static_cast<std::size_t>(end_ - at_); }
  /// Checks the count of a list. -1 means no list and gives 0. Throws for smaller numbers, and when the rest
  /// of the stream is too short for that many items.
  std::size_t checkedCount(std::int32_t count, std::size_t smallestItem = 1) const;
  /// Takes memory from the budget. Throws when there is not enough left. `readObject` and `readText` do this
  /// themselves. Call it for plain numbers that need much more memory than their bytes in the stream.
  void spend(std::size_t memory);

 protected:
  /// Reads an object or null. Throws when the stream has another value.
  virtual Ref<Object> readOnlyObject();
  const AmfAliases& aliases_;

 private:
  const std::uint8_t* take(std::size_t count) {
    if (count > bytesAvailable()) throwEnded();
    return std::exchange(at_, at_ + count);
  }
  template <class U>
  U readRaw() {
    const std::uint8_t* raw = take(sizeof(U));
    U value = 0;
    for (std::size_t i = 0; i < sizeof(U); ++i) value = static_cast<U>(value << 8 | raw[i]);
    return value;
  }
  [[noreturn]] static void throwEnded();
  [[noreturn]] static void throwOtherClass();
  std::uint32_t readU29();
  std::string_view readString();
  Ref<Object> readInstance();
  Ref<Object> readDate();
  Ref<Object> readList();
  Ref<Object> readExternal(std::uint32_t traits);
  Ref<Object> readRecord(std::uint32_t traits);
  void addMember(Value::Record& record, std::string_view name);
  std::uint32_t readTraits(std::uint32_t header);
  const Ref<Object>* knownObject(std::uint32_t header);
  template <class Read>
  Ref<Object> readNew(Read read);

  /// The last cast in `readObjectOf`: an object of the class `from` has its part of the class `to` at byte
  /// `offset`. Lists often have many objects of one class, so the next object can usually be cast with the
  /// same offset, without a `dynamic_cast`.
  struct Cast {
    const std::type_info* from = nullptr;
    const std::type_info* to = nullptr;
    std::ptrdiff_t offset = 0;
  };

  const std::uint8_t* at_;
  const std::uint8_t* end_;
  Cast cast_;
  struct State;
  // the texts, objects and classes read so far, because the stream may refer back to them
  std::unique_ptr<State> state_;
};

}  // namespace platform
