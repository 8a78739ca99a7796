#include "qorbin/events/event.h"

#include "qorbin/log/utils.h"

namespace qorbin::detail {

void reportDispatch(const std::exception& error, const std::string& name, const std::string& arguments,
                    const std::string& classes) {
  auto* known = dynamic_cast<const Error*>(&error);
  Utils::log("errorID:" + std::to_string(known ? known->id : 0) + ", dispatch=(name:" + name +
             ", args:" + arguments + ", classes:" + classes + ")");
  Utils::logError(error, false);
}

}  // namespace qorbin::detail
