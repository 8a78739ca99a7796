#include "app/code_dialogs.h"

#include "host/address.h"
#include "platform/core/loop.h"
#include "platform/device/device_info.h"
#include "platform/device/dialogs.h"
#include "varlo/hud/login/login_screen_controller.h"

namespace app {

namespace {

/// Whether this game's player has asked for a code for the address. Other programs on this computer can find
/// the game's host, and have it send codes for any number of addresses.
bool isAwaited(const std::string& address) {
  const auto* login = varlo::LoginScreenController::ME.peek();
  auto asked = login ? host::Address::read(login->codeType(), login->codeAddress()) : std::nullopt;
  return asked && asked->text == address;
}

}  // namespace

CodeDialogs::CodeDialogs() { platform::Loop::ME->everyTurn({this, &CodeDialogs::show}); }

void CodeDialogs::tell(const std::string& address, const std::string& code) {
  std::lock_guard held(mutex_);
  waiting_.push_back({address, code});
}

void CodeDialogs::show() {
  std::lock_guard held(mutex_);
  const auto& device = *platform::DeviceInfo::ME;
  for (const auto& [address, code] : std::exchange(waiting_, {})) {
    if (!isAwaited(address)) continue;
    std::string text = device.says("This computer can't send e-mails or texts. The code for ",
                                   "Este computador não envia e-mail nem SMS. O código para ");
    text += address + device.says(" is ", " é ") + code + ".";
    platform::Dialogs::ME->nativeOKPopup("", text, "OK");
  }
}

}  // namespace app
