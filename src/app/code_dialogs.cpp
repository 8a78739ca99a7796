#include "app/code_dialogs.h"

#include "platform/core/loop.h"
#include "platform/device/dialogs.h"

namespace app {

CodeDialogs::CodeDialogs() { platform::Loop::ME->everyTurn({this, &CodeDialogs::show}); }

void CodeDialogs::tell(const std::string& address, const std::string& code) {
  std::lock_guard held(mutex_);
  waiting_.push_back("This computer sends no mail or SMS. The code for " + address + " is " + code + ".");
}

void CodeDialogs::show() {
  std::lock_guard held(mutex_);
  for (const auto& text : std::exchange(waiting_, {})) platform::Dialogs::ME->nativeOKPopup("", text, "OK");
}

}  // namespace app
