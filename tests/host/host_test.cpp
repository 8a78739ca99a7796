#include <filesystem>
#include <fstream>

#include "host/features/features.h"
#include "host/local_host.h"
#include "platform/net/http.h"
#include "support/turning.h"
#include "support/world.h"

using namespace host;
namespace fs = std::filesystem;

namespace {

class HostTest : public World {
 protected:
  ~HostTest() override { platform::Http::ME.reset(); }

  /// Sends one request to the gateway, as the player of that session; answers the aliases of what comes back.
  std::string call(const Ref<Message>& request, int player = 0, const std::string& session = "") {
    auto envelope = words().make("c"), header = words().make("p"), user = words().make("u");
    (*user)["pid"] = player;
    (*header)["uinfo"] = user;
    (*header)["sessionId"] = session;
    (*envelope)["player"] = header;
    (*envelope)["request"] = request;
    std::string target = "/onResult", aliases;
    auto list = local.server.gateway.handle(envelope, target).object<Message>();
    for (const auto& answer : *(*list)["dtos"].list())
      aliases += std::string(answer.object<Message>()->alias()) + " ";
    return aliases;
  }
  const Vocabulary& words() { return local.server.gateway.vocabulary; }
  Ref<Message> hello(const std::string& device) {
    auto credential = words().make("crh"), hello = words().make("sinh");
    (*credential)["hid"] = device;
    (*hello)["credential"] = credential;
    (*hello)["clientVersion"] = 21.03;
    return hello;
  }

  LocalHost local{{}};
};

}  // namespace

TEST_F(HostTest, LetsOnlyTheOpenSessionTouchThePlayer) {
  EXPECT_TRUE(call(hello("phone")).starts_with("sinp "));
  int player = local.players.login("phone");
  std::string session = local.players.session(player);
  auto write = words().make("ifw");
  (*write)["id"] = 9001;
  (*write)["value"] = 3;
  EXPECT_EQ(call(write, player, "1"), "err ");
  EXPECT_EQ(call(write, 0, ""), "err ");
  EXPECT_EQ(call(write, player, session), "ak ");
  EXPECT_EQ(local.players.record(player).integerFlags[9001], 3);
  call(hello("phone"));  // the same device elsewhere
  EXPECT_EQ(call(write, player, session), "err ");
  EXPECT_EQ(call(hello("")), "err ") << "nobody is everybody's player";
}

TEST_F(HostTest, BooksEachBatchOnce) {
  auto& players = local.players;
  int player = players.login("phone");
  auto coins = [&] { return players.record(player).coins; };
  auto first = coins();
  players.openSession(player);
  players.update(player, 1, {.coins = -40}, 10, first - 40);
  players.update(player, 1, {.coins = -40}, 10, first - 40);  // its answer was lost
  EXPECT_EQ(coins(), first - 40);
  players.update(player, 2, {.coins = -10}, 10, first - 50);
  players.openSession(player);  // greeted again while the answer was on its way
  players.update(player, 2, {.coins = -10}, 10, first - 50);
  EXPECT_EQ(coins(), first - 50);
  players.openSession(player);  // a new program counts from 1
  players.update(player, 1, {.coins = 5}, 10, first - 45);
  EXPECT_EQ(coins(), first - 45);
  players.update(player, 2, {.coins = -2'000'000'000}, 0, 0);
  EXPECT_EQ(coins(), 0);
}

TEST_F(HostTest, APurchaseCountsAsHadWhenItsMoneyHasArrived) {
  auto& players = local.players;
  PlayerChange::Money product{0, 500};
  for (const char* buyer : {"phone", "the next player on that phone"}) {
    EXPECT_TRUE(players.validate("a receipt", players.login(buyer), product)) << "the yes may have been lost";
  }
  int player = players.login("the next player on that phone");
  players.update(player, 1, {.coins = 500, .purchases = {product}}, 0, 0);
  EXPECT_FALSE(players.validate("a receipt", player, product));
  EXPECT_FALSE(players.validate("a receipt", players.login("phone"), product));
}

TEST_F(HostTest, KeepsPlayersButNotWhatProvesThem) {
  std::string file = platform::Folders::ME->storage / "players.db";
  int player = 0;
  {
    Players players(file);
    player = players.login("a secret'); DROP TABLE players; --");
    players.addMoney(player, 0, 7);
    players.setTextFlag(player, 5, "it's \"text\"");
  }
  Players players(file);
  EXPECT_EQ(players.login("a secret'); DROP TABLE players; --"), player);
  EXPECT_EQ(players.record(player).coins, Players::FIRST_COINS + 7);
  for (const auto& entry : fs::directory_iterator(platform::Folders::ME->storage)) {
    std::ifstream stream(entry.path(), std::ios::binary);
    std::string content{std::istreambuf_iterator<char>(stream), {}};
    EXPECT_EQ(content.find("secret"), std::string::npos) << entry.path();
  }
}

TEST_F(HostTest, PaysTheFreeCoinsOnceInATime) {
  call(hello("phone"));
  int player = local.players.login("phone");
  std::string session = local.players.session(player);
  auto coins = local.players.record(player).coins;
  EXPECT_EQ(call(words().make("sinbcr"), player, session), "sinbc ");
  for (int due : {0, 1, 0, 0}) {
    if (due) local.players.bonusTime(player, 1);
    EXPECT_EQ(call(words().make("sinbcc"), player, session), "sinp sinbc ");
    coins += due * BONUS_COINS;
    EXPECT_EQ(local.players.record(player).coins, coins);
  }
}

TEST_F(HostTest, ServesFilesOfItsFolderOnly) {
  fs::path root = platform::Folders::ME->storage;
  fs::create_directories(root / "static/a");
  std::ofstream(root / "static/a/b.zip") << "packed";
  std::ofstream(root / "private") << "mine";
  fs::create_symlink(root / "private", root / "static/link");
  local.server.files(root / "static");
  platform::Object owner;
  auto get = [&](const std::string& path) {
    std::optional<int> status;
    std::string body;
    platform::Http::ME->get(local.address() + path, {&owner, [&](const platform::HttpAnswer& answer) {
                                                       status = answer.status;
                                                       body = answer.text();
                                                     }});
    turnUntil([&] { return status.has_value(); });
    return std::to_string(status.value_or(0)) + body;
  };
  EXPECT_EQ(get("/a/b.zip"), "200packed");
  for (auto* path : {"/a", "/none", "/%2e%2e/private", "/a/..%2f..%2fprivate", "/link"}) {
    EXPECT_EQ(get(path).substr(0, 3), "404") << path;
  }
}
