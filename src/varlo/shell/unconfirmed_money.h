#pragma once

#include <string>

#include "platform/core/singleton.h"
#include "varlo/base.h"

namespace varlo {

/// Keeps what the player has paid and won in a room when the game ends before the server has confirmed it. Books
/// it after the next start, unless the server has it already.
class UnconfirmedMoney : public Object {
 public:
  static inline Singleton<UnconfirmedMoney> ME;
  UnconfirmedMoney();

 private:
  void keep();
  void book();

  std::string kept_;  ///< what `keep` has written last
};

}  // namespace varlo
