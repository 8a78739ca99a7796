#pragma once

#include "engine/base.h"
#include "platform/amf/amf.h"

namespace engine {

/// The form of objects on a lasting connection: the alias as a text with its length, then the body. Texts
/// travel under the alias "[s]", null under "[]", and numbers only as parts of a body.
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
  std::vector<std::string> lastAliases_;  ///< the first that were read: they show where a stream went wrong
};

}  // namespace engine
