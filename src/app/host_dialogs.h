#pragma once

#include <mutex>
#include <string>
#include <vector>

#include "platform/core/object.h"

namespace app {

/// Replaces mail and SMS when the game runs its own host: shows the login codes that the player asks for in a
/// dialog.
class CodeDialogs : public platform::Object {
 public:
  CodeDialogs();
  /// Shows the player a login code that he has asked for, because this computer sends no mail or SMS. Can be
  /// called from any thread.
  void tell(const std::string& address, const std::string& code);

 private:
  void show();

  struct Code {
    std::string address;
    std::string code;
  };
  std::mutex mutex_;
  std::vector<Code> waiting_;
};

}  // namespace app
