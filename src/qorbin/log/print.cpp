#include "qorbin/log/print.h"

namespace qorbin {

std::vector<FieldText> MorveskObject::fieldTexts() { return {}; }

std::string objectText(const Object& object) {
  // `toString` does not change the object, but is not declared const. So the const must be cast away.
  auto* own = dynamic_cast<MorveskObject*>(const_cast<Object*>(&object));
  return own ? own->toString() : std::string(classOf(object));
}

}  // namespace qorbin
