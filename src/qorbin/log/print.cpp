#include "qorbin/log/print.h"

namespace qorbin {

std::string objectText(const Object& object) {
  auto* own = dynamic_cast<MorveskObject*>(
      const_cast<Object*>(&object));  // messages print by walking over themselves
  return own ? own->toString() : std::string(classOf(object));
}

}  // namespace qorbin
