#include "qorbin/log/print.h"

namespace qorbin {

std::vector<FieldText> MorveskObject::fieldTexts() { return {}; }

std::string objectText(const Object& object) {
  // `toString` is not const, because messages print through the same `fields` function that reads them.
  auto* own = dynamic_cast<MorveskObject*>(const_cast<Object*>(&object));
  return own ? own->toString() : std::string(classOf(object));
}

}  // namespace qorbin
