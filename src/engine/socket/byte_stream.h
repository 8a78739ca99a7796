#pragma once

#include "engine/base.h"
#include "platform/amf/amf.h"

namespace engine {

/// Writes objects for a socket: first the alias, which names the class, and then the object's fields. The
/// alias "[s]" stands for a text, "[]" for null. A number cannot be sent alone, only as a field of an object.
class ByteStreamOutput final : public AmfOutput {
 public:
  using AmfOutput::AmfOutput;
  using AmfOutput::writeObject;

  void writeObject(const Value& value) override;
  void writeObject(Externalizable* object) override;
  void writeText(std::string_view text) override;
  void writeNull() override { writeUtf("[]"); }

 private:
  void writeUtf(std::string_view text);
};

class ByteStreamInput final : public AmfInput {
 public:
  using AmfInput::AmfInput;

  Value readObject() override;
  std::string readText(bool* null = nullptr) override;

 protected:
  Ref<Object> readOnlyObject() override;

 private:
  std::string readUtf();
  int depth_ = 0;
  /// the aliases (names of classes) of the first objects that were read; the error about an unknown alias
  /// lists them
  std::vector<std::string> lastAliases_;
};

}  // namespace engine
