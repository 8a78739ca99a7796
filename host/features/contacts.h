#pragma once

#include <vector>

#include "host/desk.h"

namespace host {

/// Who knows whom.
class Contacts {
 public:
  explicit Contacts(Desk&) {}

  std::vector<int> of(int player);
};

}  // namespace host
