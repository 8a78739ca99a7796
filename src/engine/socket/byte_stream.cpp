/*
 * Turns objects into the bytes of the socket protocol and back. A text is a two-byte length and
 * its bytes. An object is its alias, written as such a text, and then the fields from its own
 * `writeExternal`, with no length or end mark. So `readExternal` must take exactly the fields that
 * were written, or everything after them is misread.
 */
#include "engine/socket/byte_stream.h"

#include "qorbin/log/utils.h"

namespace engine {

namespace {

constexpr int DEEPEST = 64;
constexpr std::size_t KEPT_ALIASES = 100;

}  // namespace

void ByteStreamOutput::writeUtf(std::string_view text) {
  // The limit counts bytes, not characters, because the length must fit into two bytes.
  if (text.size() > 0xFFFF) throw MorveskError("a text is too long for this channel");
  writeByte(static_cast<std::uint8_t>(text.size() >> 8));
  writeByte(static_cast<std::uint8_t>(text.size()));
  writeBytes({reinterpret_cast<const std::uint8_t*>(text.data()), text.size()});
}

void ByteStreamOutput::writeText(std::string_view text) {
  writeUtf("[s]");
  writeUtf(text);
}

void ByteStreamOutput::writeObject(Externalizable* object) {
  if (!object) return writeNull();
  writeUtf(aliasOf(*object));
  object->writeExternal(*this);
}

void ByteStreamOutput::writeObject(const Value& value) {
  if (value.isNull()) return writeNull();
  if (auto* text = value.text()) return writeText(*text);
  auto object = value.object<Externalizable>();
  if (!object) throw MorveskError("class not mapped to an alias");
  writeObject(object.get());
}

std::string ByteStreamInput::readUtf() {
  // The high byte comes first: the bytes 1 and 44 give 1 << 8 | 44 = 300.
  std::size_t size = readByte();
  size = size << 8 | readByte();
  auto bytes = readBytes(size);
  return {bytes.begin(), bytes.end()};
}

Value ByteStreamInput::readObject() {
  std::string alias = readUtf();
  if (lastAliases_.size() < KEPT_ALIASES) lastAliases_.push_back(alias);
  if (alias == "[]") return {};
  if (alias == "[s]") return readUtf();
  auto* maker = aliases_.makerOf(alias);
  if (!maker) {
    std::string history = "alias:<" + alias + ">";
    for (const auto& earlier : lastAliases_) history += "\n" + earlier;
    throw MorveskError("unmapped alias", history);
  }
  // Nested objects come back to this function through `readExternal`, so without a limit a stream
  // could exhaust the stack. Inside 64 open objects a further one throws, but a text or null has
  // already returned above.
  if (depth_ >= DEEPEST) throw MorveskError("the stream nests too deep");
  auto object = (*maker)();
  ++depth_;
  object->readExternal(*this);
  --depth_;
  // `resolve` may name another object to use in place of the one just read; null keeps that one.
  auto other = object->resolve();
  return other ? Value(other) : Value(object);
}

std::string ByteStreamInput::readText(bool* null) {
  Value value = readObject();
  if (null) *null = value.isNull();
  return value.text() ? *value.text() : std::string();
}

Ref<Object> ByteStreamInput::readOnlyObject() {
  Value value = readObject();
  auto object = value.object();
  if (!object && !value.isNull()) throw MorveskError("an object was expected in the stream");
  return object;
}

}  // namespace engine
