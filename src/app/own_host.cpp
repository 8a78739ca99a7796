#include "app/own_host.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <ctime>
#include <filesystem>

#include "domain/context/context.h"
#include "domain/money/stats_money.h"
#include "platform/device/device_info.h"
#include "platform/files/file.h"
#include "qorbin/text/text_utils.h"
#include "varlo/features/accounts/credential_services.h"

namespace app {

namespace {

using host::Database, platform::File;

const char* says(const char* english, const char* portuguese) {
  return platform::DeviceInfo::ME->says(english, portuguese);
}

/// What can be read of a file of players.
struct Account {
  bool whole = false;        ///< whether that is everything
  std::int64_t logins = 0;   ///< of all players; as they only grow, the newer one of two files has more
  domain::StatsMoney money;  ///< of the player who comes back
  std::time_t saved = 0;
  std::int64_t mark = 0;  ///< a copy has that of its file; 0 in one of an earlier version
  std::string content;    ///< for a new file; empty when nobody has played

  std::int64_t worth() const { return money.coinsEquivalent(); }
};

Account accountIn(const File& players) {
  // A missing file is a loss only where somebody has played.
  if (players.size() == 0)
    return {.whole = !File::storage("device").exists() && !File::storage("csv.info").exists()};
  Account account;
  auto saved = std::chrono::file_clock::to_sys(std::filesystem::last_write_time(players.path()));
  account.saved = std::chrono::system_clock::to_time_t(saved);
  Database database;
  account.whole = database.take(players.path());
  if (!database.number("SELECT 1 FROM sqlite_master WHERE name = 'players'")) return {};
  account.logins = database.number("SELECT sum(logins) FROM players");
  if (!account.logins) return account;
  bool knowsDevice = database.number("SELECT 1 FROM sqlite_master WHERE name = 'ownDevice'");
  auto his = database.run(
      std::string("SELECT cash, coins FROM players ORDER BY ") +
      (knowsDevice ? "id = (SELECT player FROM devices JOIN ownDevice USING(device)) DESC, " : "") +
      "logins DESC LIMIT 1");
  account.money = {his.at(0).integer(0), his.at(0).integer(1)};
  account.mark = database.number("PRAGMA application_id");
  account.content = database.content();
  return account;
}

/// Asks the player with which account he wants to go on. One that nobody has used means to begin anew. Returns null
/// when he has left.
const Account* choose(const std::vector<const Account*>& accounts, const File& players,
                      StartupPrompt& prompt) {
  const std::string file = players.path().string() + "\n\n";
  std::string text;
  std::vector<std::string> buttons;
  if (accounts[0]->logins) {
    text = says("Something has happened to the file with your chips:\n",
                "Algo aconteceu com o arquivo das suas fichas:\n") +
           file + says("You can play on with what was saved:", "Você pode continuar com o que foi salvo:");
    for (const auto* account : accounts) {
      std::array<char, 40> date;
      std::strftime(date.data(), date.size(), says("%b %-d, %Y, %H:%M", "%d/%m/%Y, %H:%M"),
                    std::localtime(&account->saved));
      auto amount = [](int of) { return qorbin::TextUtils::formatNumberCustom(of, says(",", ".")); };
      buttons.push_back(amount(account->money.coins) + says(" chips, ", " fichas, ") +
                        amount(account->money.cash) + says(" greens", " verdinhas"));
      text += "\n" + std::string(date.data()) + ":\n" + buttons.back();
    }
  } else {
    text = says("No chips can be found here:\n", "Nenhuma ficha foi encontrada aqui:\n") + file +
           says("If you have played before, they are lost.", "Se você já jogou antes, elas se perderam.");
    buttons.emplace_back(says("Begin anew", "Começar de novo"));
  }
  buttons.emplace_back(says("Exit", "Sair"));
  int answer = prompt.ask(text, buttons);
  return answer < 0 || answer == std::ssize(accounts) ? nullptr : accounts[static_cast<std::size_t>(answer)];
}

/// Gives a file another content, and keeps the former one beside it.
void replace(const File& players, const std::string& content) {
  Database::putAside(players.path());
  if (!content.empty()) players.writeSettled(platform::bytesOf(content));
}

/// Sees to it that the players' file is there and whole. False when the player has left.
bool prepare(const File& players, const File& copy, StartupPrompt& prompt) {
  Account present = accountIn(players), copied;
  try {
    copied = accountIn(copy);
  } catch (const platform::Error&) {  // he may not read it
    if (!present.logins) throw;
    Database::putAside(copy.path());
  }
  // Of one account the newer state counts, even if chips were lost since. But the copy may be that of another one.
  const bool newer = std::pair(present.logins, present.worth()) >= std::pair(copied.logins, copied.worth());
  const bool related = !copied.mark || copied.mark == present.mark;
  if (present.whole && newer && (related || present.worth() >= copied.worth())) return true;
  std::vector<const Account*> accounts{&present, &copied};
  std::ranges::stable_sort(accounts, std::greater(),
                           [](const Account* one) { return std::pair(one->worth(), one->logins); });
  if (!accounts[1]->logins) accounts.pop_back();
  const auto* chosen = choose(accounts, players, prompt);
  if (!chosen) return false;
  if (accountIn(players).content != present.content)
    return prepare(players, copy, prompt);  // he has brought another one
  // The program may end between these two, so the copy is the first to have it.
  if (chosen != &copied) replace(copy, chosen->content);
  replace(players, chosen->content);
  return true;
}

}  // namespace

std::unique_ptr<host::LocalHost> startHost(HostDialogs& dialogs, StartupPrompt& prompt) {
  const auto& folders = *platform::Folders::ME;
  const File players = File::storage("players.db"), copy = File::storage("players-copy.db");
  for (;;) {
    try {
      if (!prepare(players, copy, prompt)) return nullptr;
      std::filesystem::create_directories(folders.storage);
      auto host = std::make_unique<host::LocalHost>(
          host::LocalHost::Options{.players = players.path(),
                                   .content = folders.install.parent_path() / "static",
                                   .tellCode = [&](const auto& code) { dialogs.tellCode(code); },
                                   .tellTrouble = [&](const auto& reason) { dialogs.tellTrouble(reason); }});
      auto held = host->server.hold();
      auto& database = host->players.database();
      // The copy is the first to have the mark. Else a game that is killed here would find that of another account.
      database.together([&] {
        database.mark();
        copy.write(platform::bytesOf(database.content()));
      });
      host->server.isClosed = [&dialogs, &database] {
        const bool replaced = database.isReplaced();
        if (replaced) dialogs.startAgain();
        return replaced;
      };
      return host;
    } catch (const std::exception& error) {
      int answer = prompt.ask(HostDialogs::trouble(error.what()),
                              {says("Try again", "Tentar de novo"), says("Exit", "Sair")});
      if (answer != 0) return nullptr;
    }
  }
}

void introduceDevice(host::LocalHost& host) {
  auto& context = *varlo::VarloContext::ME;
  context.SYSTEM_PROPS_PERMISSION.acquire({&context, [&host] {
                                             auto held = host.server.hold();
                                             platform::guarded([&] {  // its file may just be replaced
                                               host.players.ownDevice(varlo::CredentialServices::uniqueId());
                                             });
                                           }});
}

}  // namespace app
