#pragma once

#include <string>

#include "mob/base.h"
#include "platform/core/singleton.h"

namespace mob {

/// The web page around the program, if it runs inside one. The program can call functions of the page's
/// script, and the script can call back by name. On a phone there is no page.
class HostPage : public Object {
 public:
  static inline Singleton<HostPage> ME;

  virtual bool available() const { return false; }
  virtual void call(const std::string& function, const Value::List& arguments = {}) {}
  /// Registers a callback under the name `function`. The script of the web page around the game calls it by
  /// this name.
  virtual void listen(const std::string& function, Callback<const Value&, const Value&> callback) {}
};

}  // namespace mob
