#include "app/own_host.h"

#include <filesystem>

#include "domain/context/context.h"
#include "platform/device/device_info.h"
#include "platform/files/file.h"
#include "varlo/features/accounts/credential_services.h"

namespace app {

namespace {

using platform::File;

const char* says(const char* english, const char* portuguese) {
  return platform::DeviceInfo::ME->says(english, portuguese);
}

/// The copy of a file of players.
File copyOf(const std::filesystem::path& players) { return File(players.parent_path() / "players-copy.db"); }

/// Whether there is such a file, and all parts of it can be read.
bool isWhole(const File& players) {
  if (players.size() == 0) return false;
  try {
    return host::Database(players.path()).isWhole();
  } catch (const host::DamagedFile&) {
    return false;
  }
}

/// Keeps a copy of its players beside their file: first as they were when the game began, and then as they
/// were when it ended.
class OwnHost : public host::LocalHost {
 public:
  using LocalHost::LocalHost;
  ~OwnHost() override {
    server.stop();  // what still arrived would be missing in the copy
    platform::guarded([this] {
      if (desk.database.isWhole() && hasPlayers())
        copy_.writeSettled(platform::bytesOf(desk.database.content()));
    });
  }

  /// Replaces the copy, without waiting for the disk. False when parts of the file are lost.
  bool copyIfWhole() {
    auto held = server.hold();
    if (!desk.database.isWhole()) return false;
    if (hasPlayers()) copy_.writeLater(desk.database.content());
    return true;
  }

 private:
  /// A file that was emptied while the game ran must not replace its copy.
  bool hasPlayers() { return desk.database.number("SELECT count(*) FROM players") > 0; }

  const File copy_ = copyOf(desk.options.players);
};

/// Throws a `DamagedFile` also when there is only the copy. The host would take a missing or empty file for a
/// newcomer's.
std::unique_ptr<OwnHost> open(const std::filesystem::path& players, HostDialogs& dialogs) {
  if (File(players).size() == 0 && isWhole(copyOf(players)))
    throw host::DamagedFile("the players' file is lost");
  const auto& folders = *platform::Folders::ME;
  std::filesystem::create_directories(folders.storage);
  return std::make_unique<OwnHost>(
      host::LocalHost::Options{.players = players,
                               .content = folders.install.parent_path() / "static",
                               .tellCode = [&](const auto& code) { dialogs.tellCode(code); },
                               .tellTrouble = [&](const auto& reason) { dialogs.tellTrouble(reason); }});
}

/// Offers the copy in place of a lost or damaged file, or else a new file. The other choice is `other`.
int askAboutDamage(const std::filesystem::path& players, bool copied, const char* other, Doorstep& doorstep) {
  std::string text = says("The file with your chips is lost or damaged:\n",
                          "O arquivo com suas fichas sumiu ou está danificado:\n");
  text += players.string();
  text += copied
              ? says("\n\nYou can play on with its copy. Only the last time you played may be missing.",
                     "\n\nVocê pode continuar com a cópia dele. Só a última vez que você jogou pode faltar.")
              : says("\n\nDo you want to begin anew?", "\n\nQuer começar de novo?");
  text += says(" A damaged file is kept in the same folder.",
               " Um arquivo danificado fica guardado na mesma pasta.");
  return doorstep.ask(text,
                      {copied ? says("Play on", "Continuar") : says("Begin anew", "Começar de novo"), other});
}

}  // namespace

std::unique_ptr<host::LocalHost> startHost(HostDialogs& dialogs, Doorstep& doorstep) {
  const auto players = platform::Folders::ME->storage / "players.db";
  const auto copy = copyOf(players);
  for (;;) {
    try {
      std::unique_ptr<OwnHost> host;
      try {
        host = open(players, dialogs);
        if (host->copyIfWhole()) return host;
      } catch (const host::DamagedFile&) {
      }
      const bool copied = isWhole(copy);
      // Without a copy, some of the file may still be good enough to play with.
      if (copied) host.reset();
      int answer = askAboutDamage(players, copied, host ? says("Play on", "Continuar") : says("Exit", "Sair"),
                                  doorstep);
      if (answer == Doorstep::LEFT) return nullptr;
      if (answer == 1) return host;  // null after "Exit"
      host.reset();
      host::Database::putAside(players);
      if (copied) std::filesystem::rename(copy.path(), players);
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
