#include <iostream>

#include "app/command_line.h"
#include "app/own_host.h"
#include "app/screen_choice.h"
#include "app/startup_prompt.h"
#include "mob/build_profiles.h"
#include "platform/app/app.h"
#include "platform/app/single_instance.h"
#include "platform/billing/store_stand_in.h"
#include "platform/core/clock.h"
#include "platform/data/form.h"
#include "platform/device/device_info.h"
#include "platform/files/file.h"
#include "varlo/rooms/start/main_shell.h"
#include "varlo/singles/profile.h"
#include "varlo/singles/provider.h"
#include "varlo/singles/startup.h"

namespace {

/// A game that was just closed may still be sending data. A new one waits this long for it to end.
constexpr double SECONDS_FOR_THE_LAST_GAME = 3;
/// A game that is just starting does not listen yet.
constexpr double SECONDS_BETWEEN_TRIES = 0.1;

std::unique_ptr<varlo::PhoneStartup> programFor(const app::CommandLine& line, const std::string& address) {
  using namespace varlo;
  if (line.rooms) return std::make_unique<AndroidMainShell>(make<MobProdProfile>(Hosts::at(address)));
  return std::make_unique<SinglesMobStartup>(
      make<SinglesProfile>(make<ZaviSinglesProvider>(), SinglesHosts::at(address), true));
}

/// Sets the storage folder. Each program has its own, because they have different packs with the same names,
/// and count levels differently.
///
/// Each host on another computer has one, too. So it gets a device id that only it knows. With the id that
/// the hosts on this computer know, it could sign in there as the player. And its pictures stay out of the
/// games on other hosts.
void chooseStorage(const app::CommandLine& line) {
  auto& storage = platform::Folders::ME->storage;
  if (line.rooms) storage /= "rooms";
  if (!line.hostIsLocal()) storage /= "host-" + platform::urlEncode(line.host);
}

int play(const app::CommandLine& line, char** arguments) {
  chooseStorage(line);
  const double latest = platform::DeviceClock::ME->steadySeconds() + SECONDS_FOR_THE_LAST_GAME;
  while (!platform::Folders::ME->claim(SECONDS_BETWEEN_TRIES)) {
    if (platform::SingleInstance::send(line.links)) return 0;  // the open game follows the links
    if (platform::DeviceClock::ME->steadySeconds() < latest) continue;
    platform::App::giveUp(
        platform::DeviceInfo::ME->says("The game is already open.", "O jogo já está aberto."));
    return 1;
  }
  app::StartupPrompt prompt(line.links);
  auto screen = app::chooseScreen(line, prompt);
  if (!screen) return 1;
  app::HostDialogs dialogs(arguments);
  std::unique_ptr<host::LocalHost> local;
  std::string address = line.host;
  if (address.empty()) {
    local = app::startHost(dialogs, prompt);
    if (!local) return 1;
    dialogs.begin();
    address = local->address();
  }
  if (!platform::App::open({.screen = *screen, .arguments = prompt.links()})) return 1;
  if (line.hostIsLocal()) platform::Billing::ME.use<platform::StoreStandIn>();
  struct End {
    ~End() { platform::AnySingleton::resetAll(); }
  } end;  // ends the services after `program`, which uses them, but before the host, which answers them
  auto program = programFor(line, address);
  program->launch();
  if (local) app::introduceDevice(*local);
  return platform::App::ME->run();
}

}  // namespace

int main(int count, char** arguments) {
  try {
    auto line = app::CommandLine::read({arguments, arguments + count});
    if (line.help) {
      std::cout << app::CommandLine::HELP;
      return 0;
    }
    return play(line, arguments);
  } catch (const std::exception& error) {
    std::cerr << error.what() << std::endl;
    return 1;
  }
}
