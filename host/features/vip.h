#pragma once

#include "host/desk.h"

namespace host {

/// The VIP club, as other features see it.
class Vips {
 public:
  explicit Vips(Desk&) {}

  /// 0 for who is no member.
  int level(int player);
};

}  // namespace host
