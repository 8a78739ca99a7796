#pragma once

#include <vector>

#include "engine/data/foreign_message.h"
#include "varlo/base.h"

namespace varlo {

// The vocabulary of features that this program does not have. Their names on the wire are taken. What is known
// of a body stands below; a message that becomes a feature's own moves there.

#define VARLO_FOREIGN_MESSAGES(MESSAGE)

#define MESSAGE(alias, name) \
  class name : public ForeignMessage {};
VARLO_FOREIGN_MESSAGES(MESSAGE)
#undef MESSAGE

}  // namespace varlo
