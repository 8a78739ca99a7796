/*
 * Queues codes in `tell` and shows them in dialogs from `show`, which the constructor hooks into
 * every turn of the loop. Both methods lock the same mutex around the queue.
 */
#include "app/code_dialogs.h"

#include "platform/core/loop.h"
#include "platform/device/device_info.h"
#include "platform/device/dialogs.h"

namespace app {

CodeDialogs::CodeDialogs() { platform::Loop::ME->everyTurn({this, &CodeDialogs::show}); }

void CodeDialogs::tell(const std::string& address, const std::string& code) {
  std::lock_guard held(mutex_);
  waiting_.push_back({address, code});
}

void CodeDialogs::show() {
  std::lock_guard held(mutex_);
  const auto& device = *platform::DeviceInfo::ME;
  // Leaves an empty queue behind, so a code is not shown again on the next turn.
  for (const auto& [address, code] : std::exchange(waiting_, {})) {
    std::string text = device.says("This computer sends no mail or SMS. The code for ",
                                   "Este computador não envia e-mail nem SMS. O código para ");
    text += address + device.says(" is ", " é ") + code + ".";
    platform::Dialogs::ME->nativeOKPopup("", text, "OK");
  }
}

}  // namespace app
