/*
 * Carries reports from the host to dialogs through members guarded by one mutex. The `tell`
 * methods and `startAgain` only store them; `show` acts on them at each turn once `begin` has run,
 * a due restart first, then codes, then trouble.
 */
#include "app/host_dialogs.h"

#include <unistd.h>

#include "engine/net/deliver_problem_handler.h"
#include "platform/app/app.h"
#include "platform/core/loop.h"
#include "platform/device/device_info.h"
#include "platform/device/dialogs.h"
#include "platform/files/file.h"

namespace app {

void HostDialogs::begin() {
  std::lock_guard held(mutex_);
  // Only the trouble is dropped; codes told earlier stay queued for the first turn.
  trouble_ = {};
  platform::Loop::ME->everyTurn({this, &HostDialogs::show});
}

void HostDialogs::tellCode(const host::SentCode& code) {
  std::lock_guard held(mutex_);
  codes_.push_back(code);
}

void HostDialogs::tellTrouble(const std::string& reason) {
  std::lock_guard held(mutex_);
  trouble_ = reason;
}

void HostDialogs::startAgain() {
  std::lock_guard held(mutex_);
  // A repeated call leaves a running countdown alone: with 20 turns left it stays at 20.
  if (!turnsToStart_) turnsToStart_ = 60;
}

std::string HostDialogs::trouble(const std::string& reason) {
  const auto& device = *platform::DeviceInfo::ME;
  return device.says("Your chips can't be saved in ", "Não é possível guardar suas fichas em ") +
         platform::Folders::ME->storage.string() +
         device.says(".\nIs there free space, and are you allowed to save files there?\n\n",
                     ".\nHá espaço livre, e você pode gravar nesta pasta?\n\n") +
         reason;
}

void HostDialogs::show() {
  std::lock_guard held(mutex_);
  // Counting down from 60, the 60th turn restarts. A successful `execvp` never returns, so no
  // destructors run.
  if (turnsToStart_ && --turnsToStart_ == 0 && !platform::App::ME->ending())
    ::execvp(arguments_[0], arguments_);
  const auto& device = *platform::DeviceInfo::ME;
  for (const auto& [address, digits] : std::exchange(codes_, {})) {
    std::string text = device.says("This computer can't send e-mails or texts. The code for ",
                                   "Este computador não envia e-mail nem SMS. O código para ");
    text += address + device.says(" is ", " é ") + digits + ".";
    platform::Dialogs::ME->nativeOKPopup("", text, "OK");
  }
  // Trouble is taken out even while its dialog is open, so reports in that time open no second
  // one.
  if (auto reason = std::exchange(trouble_, {}); reason && !asking_) showTrouble(*reason);
}

void HostDialogs::showTrouble(const std::string& reason) {
  asking_ = true;
  platform::Dialogs::ME->nativeOKPopup(
      "", trouble(reason), platform::DeviceInfo::ME->says("Try again", "Tentar de novo"),
      {this, [this] {
         asking_ = false;
         engine::DeliverProblemHandler::ME->hurry();  // if the disk is still full, the host tells it again
       }});
}

}  // namespace app
