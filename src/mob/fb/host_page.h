#pragma once

#include <string>

#include "mob/base.h"
#include "platform/core/one.h"

namespace mob {

/// The web page around the program, when it runs inside one: its script has functions to call, and calls back
/// by name. On a device there is none.
class HostPage : public Object {
 public:
  static inline One<HostPage> ME;

  virtual bool available() const { return false; }
  virtual void call(const std::string& function, const Value::List& arguments = {}) {}
  /// The page may pass up to two values.
  virtual void listen(const std::string& function, Callback<const Value&, const Value&> callback) {}
};

}  // namespace mob
