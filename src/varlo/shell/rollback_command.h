#pragma once

#include "domain/money/stats.h"
#include "varlo/base.h"

namespace varlo {

/// Books money that the server returns, as soon as there is a bar to show it.
class RollbackCommand : public Object {
 public:
  static inline Singleton<RollbackCommand> ME;
  void execute(const Ref<Rollback>& rollback);
};

}  // namespace varlo
