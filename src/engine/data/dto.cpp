/*
 * Sends, reads and prints a message through its one fields() list, by giving Fields a different
 * target each time. A change in the order of that list therefore changes the sent form as well as
 * the log. Requests refuse to be read and replies refuse to be written.
 */
#include "engine/data/dto.h"

namespace engine {

void Dto::writeExternal(AmfOutput& output) {
  Fields f(output);
  fields(f);
}

void Dto::readExternal(AmfInput& input) {
  Fields f(input);
  fields(f);
}

std::string Dto::toString() {
  std::string values;
  Fields f(values);
  fields(f);
  return std::string(classOf(*this)) + "[" + values + "]";
}

std::vector<FieldText> Dto::fieldTexts() {
  std::vector<FieldText> texts;
  Fields f(texts);
  fields(f);
  return texts;
}

void RequestDto::readExternal(AmfInput&) {
  throw Error(std::string(classOf(*this)) + " is only sent, never read");
}

void ReplyDto::writeExternal(AmfOutput&) {
  throw Error(std::string(classOf(*this)) + " is only read, never sent");
}

const Value& DirectRequestDto::getObject(std::size_t index) const {
  // Static, so that the returned reference stays valid after the call.
  static const Value none;
  return index < args_.size() ? args_[index] : none;
}

void DirectRequestDto::fields(Fields& f) {
  for (std::size_t i = 0; i < args_.size(); ++i) {
    // The mark goes ahead of the argument that it hides.
    if (isSecret(i)) f.secret();
    f.argument(args_[i]);
  }
}

}  // namespace engine
