#include "qorbin/log/print.h"

namespace qorbin {

std::vector<FieldText> MorveskObject::fieldTexts() { return {}; }

std::string objectText(const Object& object) {
  // messages print by walking over their own fields, which they might change
  auto* own = dynamic_cast<MorveskObject*>(const_cast<Object*>(&object));
  return own ? own->toString() : std::string(classOf(object));
}

}  // namespace qorbin
