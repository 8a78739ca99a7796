#include "app/own_host.h"

#include <filesystem>

#include "domain/context/context.h"
#include "platform/device/device_info.h"
#include "platform/files/file.h"
#include "varlo/features/accounts/credential_services.h"

namespace app {

namespace {

const char* says(const char* english, const char* portuguese) {
  return platform::DeviceInfo::ME->says(english, portuguese);
}

std::unique_ptr<host::LocalHost> open(const std::filesystem::path& players, HostDialogs& dialogs) {
  const auto& folders = *platform::Folders::ME;
  std::filesystem::create_directories(folders.storage);
  return std::make_unique<host::LocalHost>(
      host::LocalHost::Options{.players = players,
                               .content = folders.install.parent_path() / "static",
                               .tellCode = [&](const auto& code) { dialogs.tellCode(code); },
                               .tellTrouble = [&](const auto& reason) { dialogs.tellTrouble(reason); }});
}

/// Offers a new file in place of a damaged one. The other choice is `other`.
int askAboutDamage(const std::filesystem::path& players, const char* other, Doorstep& doorstep) {
  std::string text =
      says("The file with your chips is damaged:\n", "O arquivo com suas fichas está danificado:\n");
  text += players.string();
  text += says("\n\nDo you want to begin anew? The damaged file is kept beside the new one.",
               "\n\nQuer começar de novo? O arquivo danificado fica guardado ao lado do novo.");
  return doorstep.ask(text, {says("Begin anew", "Começar de novo"), other});
}

}  // namespace

std::unique_ptr<host::LocalHost> startHost(HostDialogs& dialogs, Doorstep& doorstep) {
  const auto players = platform::Folders::ME->storage / "players.db";
  for (;;) {
    try {
      std::unique_ptr<host::LocalHost> host;
      try {
        host = open(players, dialogs);
        auto held = host->server.hold();
        if (host->desk.database.isWhole()) return host;
      } catch (const host::DamagedFile&) {
      }
      // Some of the file may still be good enough to play with.
      int answer =
          askAboutDamage(players, host ? says("Play on", "Continuar") : says("Exit", "Sair"), doorstep);
      if (answer == Doorstep::LEFT) return nullptr;
      if (answer == 1) return host;  // null after "Exit"
      host.reset();
      host::Database::putAside(players);
    } catch (const std::exception& error) {
      int answer = doorstep.ask(HostDialogs::trouble(error.what()),
                                {says("Try again", "Tentar de novo"), says("Exit", "Sair")});
      if (answer != 0) return nullptr;
    }
  }
}

void introduceDevice(host::LocalHost& host) {
  auto& context = *varlo::VarloContext::ME;
  context.SYSTEM_PROPS_PERMISSION.acquire({&context, [&host] {
                                             auto held = host.server.hold();
                                             host.players.ownDevice(varlo::CredentialServices::uniqueId());
                                           }});
}

}  // namespace app
