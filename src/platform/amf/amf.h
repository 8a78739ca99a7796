#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "platform/core/value.h"

namespace platform {

class AmfInput;
class AmfOutput;

/// An object that travels under an alias and writes its own body.
class Externalizable : public Object {
 public:
  virtual void writeExternal(AmfOutput& output) = 0;
  virtual void readExternal(AmfInput& input) = 0;
  /// After reading: another object may take its place, also wherever it is referred to again. Null keeps this
  /// one.
  virtual Ref<Object> resolve() { return nullptr; }
  /// For classes whose objects have an alias each (the games): empty means the alias of the class.
  virtual std::string_view alias() const { return {}; }
};

/// Which class stands behind an alias, in both directions.
class AmfAliases : public Object {
 public:
  static inline One<AmfAliases> ME;
  using Maker = std::function<Ref<Externalizable>()>;

  void add(std::string alias, std::type_index type, Maker maker);
  /// An alias that only one object has; see `Externalizable::alias`.
  void add(std::string alias, Maker maker);
  template <class T>
  void add(std::string alias) {
    add(std::move(alias), typeid(T), []() -> Ref<Externalizable> { return std::make_shared<T>(); });
  }
  const std::string* aliasOf(std::type_index type) const;
  /// Null when nobody knows the alias.
  const Maker* makerOf(std::string_view alias) const;

  AmfAliases();
  ~AmfAliases() override;

 private:
  struct State;
  std::unique_ptr<State> state_;
};

/// Writes AMF3 values and raw primitives (big-endian) into one stream. Texts, objects and traits that come
/// again are sent as references, also inside the bodies of externalizable objects.
class AmfOutput {
 public:
  AmfOutput();
  ~AmfOutput();

  void writeByte(std::uint8_t value);
  void writeBoolean(bool value);
  void writeInt(std::int32_t value);
  void writeUnsignedInt(std::uint32_t value);
  void writeFloat(float value);
  void writeDouble(double value);
  void writeBytes(std::span<const std::uint8_t> bytes);

  /// One complete AMF3 value.
  void writeObject(const Value& value);
  void writeObject(const Ref<Externalizable>& object);
  void writeObject(Externalizable* object);
  void writeText(std::string_view text);
  void writeNull();

  const std::vector<std::uint8_t>& bytes() const;
  std::vector<std::uint8_t> take();

 private:
  struct State;
  std::unique_ptr<State> state_;
};

/// Reads the same. It throws an `Error` on a damaged stream and on an alias that nobody knows; it never reads
/// past the end, takes more memory than the stream can fill, or nests deeper than 64 values.
class AmfInput {
 public:
  explicit AmfInput(std::span<const std::uint8_t> bytes);
  ~AmfInput();

  std::uint8_t readByte();
  bool readBoolean();
  std::int32_t readInt();
  std::uint32_t readUnsignedInt();
  float readFloat();
  double readDouble();

  /// One complete AMF3 value.
  Value readObject();
  /// The value as a text: null and what is no text read as "". `null` tells which of the two it was.
  std::string readText(bool* null = nullptr);
  /// A wire object of that class; null when null came. Another class throws.
  template <class T>
  Ref<T> readObjectOf() {
    Value value = readObject();
    auto found = value.object<T>();
    if (!found && !value.isNull()) throw Error("another class was expected in the stream");
    return found;
  }

  std::size_t bytesAvailable() const;
  /// A count that a message gives: 0 when it is negative; throws when that many items cannot be left in the
  /// stream.
  std::size_t checkedCount(std::int32_t count, std::size_t smallestItem = 1) const;

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace platform
