/*
 * Runs a host inside the test process and checks it in two ways. Some tests hand messages straight
 * to the gateway, or call the player store and the database; others send raw HTTP text through a
 * loopback socket and compare the status codes that come back. The fixture supplies one running
 * host, while tests that need other options, a small server or a reopened file build their own.
 * Tests of sessions log in first, because openSession takes the number that login returns. The
 * storage folder is shared by whatever a test opens there, so stores are closed before their file
 * is changed from outside.
 */
#include <filesystem>
#include <fstream>
#include <thread>

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "host/features/features.h"
#include "host/local_host.h"
#include "host/printer.h"
#include "platform/net/http.h"
#include "platform/net/remoting.h"
#include "support/isolated_test.h"
#include "support/memory.h"
#include "support/turning.h"

using namespace host;
namespace fs = std::filesystem;

namespace {

// GoogleTest builds a new fixture for each test, so players and sessions made through `local` do
// not carry over. The base class is constructed before `local` and destroyed after it.
class HostTest : public IsolatedTest {
 protected:
  // This body runs before the members are destroyed, so the global HTTP client is released while
  // `local` still exists.
  ~HostTest() override { platform::Http::ME.reset(); }

  /// Sends a request to the host as the given player. Returns the type name of each message in the answer.
  std::string call(const Ref<Message>& request, int player = 0, const std::string& session = "") {
    // The player number and the session sit in the header beside the request, not inside it. A
    // test can therefore pair the same request with a wrong session or with player 0.
    auto envelope = messages().make("c"), header = messages().make("p"), user = messages().make("u");
    (*user)["pid"] = player;
    (*header)["uinfo"] = user;
    (*header)["sessionId"] = session;
    (*envelope)["player"] = header;
    (*envelope)["request"] = request;
    std::string target = "/onResult", aliases;
    // Calls the gateway directly, so neither a socket nor the packet encoding takes part.
    auto list = local.server.gateway.handle(envelope, target).object<Message>();
    // Each alias is followed by a space, the last one too: two answers give "sinp sinbc ", and an
    // empty list gives "".
    for (const auto& answer : *(*list)["dtos"].list())
      aliases += std::string(answer.object<Message>()->alias()) + " ";
    return aliases;
  }
  const MessageTypes& messages() { return local.server.gateway.messages; }
  // The device id is the same text that `players.login` takes, so a test can greet with it and
  // then look up the same player in the store.
  Ref<Message> hello(const std::string& device) {
    auto credential = messages().make("crh"), hello = messages().make("sinh");
    (*credential)["hid"] = device;
    (*hello)["credential"] = credential;
    (*hello)["clientVersion"] = 21.03;
    return hello;
  }

  /// The body of a valid first request from a new device.
  std::string helloPacket() {
    auto envelope = messages().make("c");
    (*envelope)["request"] = hello("stranger");
    // Encodes with the aliases of the gateway's own message types, so the names in the packet are
    // those that the host knows.
    return std::string(platform::textOf(
        platform::writeRemotingCall({"executor.execute", "/1", envelope}, messages().aliases())));
  }

  LocalHost local{{}};
};

/// A connection to the host that can send any text.
class Caller {
 public:
  // Connects at once. A failed connection is reported as a test failure but does not stop the
  // test, since EXPECT_EQ continues.
  explicit Caller(int port) : socket_(::socket(AF_INET, SOCK_STREAM, 0)) {
    // The port and the address must be in network byte order, hence htons and htonl.
    sockaddr_in address{AF_INET, htons(static_cast<std::uint16_t>(port)), {htonl(INADDR_LOOPBACK)}};
    EXPECT_EQ(::connect(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  }
  // The object owns its descriptor, and a copy would close it a second time. Tests with many
  // callers keep them in a std::deque, whose emplace_back leaves the existing elements in place.
  ~Caller() { ::close(socket_); }

  // The host may refuse a request and close the connection before all of it is sent. MSG_NOSIGNAL
  // makes that an error of `send` instead of a SIGPIPE, which would end the test process.
  void say(const std::string& text) { ::send(socket_, text.data(), text.size(), MSG_NOSIGNAL); }
  /// Waits for the beginning of an answer, without reading it.
  bool answered() {
    // A connection that the host has closed counts as readable too, so a true result does not
    // prove that an answer came. Whatever has arrived stays in the socket for `statuses`.
    pollfd line{socket_, POLLIN, 0};
    return ::poll(&line, 1, 10'000) == 1;
  }
  /// The status of each answer until the host closes the connection. Ends with "open" if the host does not
  /// close it in time.
  std::string statuses(int millis) {
    std::string heard, statuses;
    // Starts above zero so that the loop is entered. At the end it tells the two outcomes apart:
    // zero or less means that the connection is closed or broken, a positive value that `poll` ran
    // out of time.
    long count = 1;
    // `millis` limits each wait, not the whole loop. With 0, only what has already arrived is
    // collected.
    for (pollfd line{socket_, POLLIN, 0}; count > 0 && ::poll(&line, 1, millis) == 1;) {
      char part[4096];
      if ((count = ::recv(socket_, part, sizeof part, 0)) > 0) heard.append(part, count);
    }
    // "HTTP/1.1 " has 9 characters, and the 4 after it are the code with its space, so "HTTP/1.1
    // 404 Not Found" adds "404 ". The search covers bodies as well, so a page in a test must not
    // contain that text.
    for (auto at = heard.find("HTTP/1.1 "); at != heard.npos; at = heard.find("HTTP/1.1 ", at + 1)) {
      statuses += heard.substr(at + 9, 4);
    }
    return statuses + (count > 0 ? "open" : "");
  }

 private:
  int socket_;
};

}  // namespace

TEST_F(HostTest, LetsOnlyTheOpenSessionTouchThePlayer) {
  EXPECT_TRUE(call(hello("phone")).starts_with("sinp "));
  int player = local.players.login("phone");
  // Opens a session directly, because `call` returns only aliases and the test needs the session's
  // text.
  std::string session = local.players.openSession(player);
  auto write = messages().make("ifw");
  (*write)["id"] = 9001;
  (*write)["value"] = 3;
  EXPECT_EQ(call(write, player, "1"), "err ");
  EXPECT_EQ(call(write, 0, ""), "err ");
  EXPECT_EQ(call(write, player, session), "ak ");
  EXPECT_EQ(local.players.record(player).integerFlags[9001], 3);
  call(hello("phone"));  // the same device logs in again, which ends the old session
  EXPECT_EQ(call(write, player, session), "err ");
  EXPECT_EQ(call(hello("")), "err ") << "nobody is everybody's player";
}

TEST_F(HostTest, PutsOnlyANewcomerOnTheFirstSquare) {
  auto& players = local.players;
  int player = players.login("phone");
  EXPECT_EQ(players.record(player).integerFlags[68], 9010);
  // A value other than the starting one shows whether the second login writes the flag again.
  players.setIntegerFlag(player, 68, 15004);
  EXPECT_EQ(players.record(players.login("phone")).integerFlags[68], 15004);
}

TEST_F(HostTest, BooksEachBatchOnce) {
  auto& players = local.players;
  int player = players.login("phone");
  auto coins = [&] { return players.record(player).coins; };
  auto first = coins();
  players.openSession(player);
  // The last two arguments agree with the balance after the change, but they do not set it:
  // KeepsPlayersButNotWhatProvesThem passes 0, 0 and the change is still added to the first coins.
  players.update(player, 1, {.coins = -40}, Players::FIRST_CASH, first - 40);
  // sent again, because the answer was lost
  players.update(player, 1, {.coins = -40}, Players::FIRST_CASH, first - 40);
  EXPECT_EQ(coins(), first - 40);
  players.update(player, 2, {.coins = -10}, Players::FIRST_CASH, first - 50);
  players.openSession(player);  // the app got no answer, so it logs in again and repeats its last update
  players.update(player, 2, {.coins = -10}, Players::FIRST_CASH, first - 50);
  EXPECT_EQ(coins(), first - 50);
  // after a restart, the app numbers its updates from 1 again; the host must still book them
  players.openSession(player);
  // The number alone cannot decide what is a repeat. Above, number 2 after a new session was one
  // and changed nothing; here number 1 after a new session is new, and first - 50 + 5 gives first
  // - 45.
  players.update(player, 1, {.coins = 5}, Players::FIRST_CASH, first - 45);
  EXPECT_EQ(coins(), first - 45);
  // The change is far larger than the balance, which must stop at 0 instead of becoming negative.
  players.update(player, 2, {.coins = -2'000'000'000}, 0, 0);
  EXPECT_EQ(coins(), 0);
}

TEST_F(HostTest, APurchaseCountsAsHadWhenItsMoneyHasArrived) {
  auto& players = local.players;
  PlayerChange::Money product{0, 500};
  // Validating does not use up a receipt. Both players get a yes for the same one, because no
  // update has brought its money yet.
  for (const char* buyer : {"phone", "the next player on that phone"}) {
    EXPECT_TRUE(players.validate("a receipt", players.login(buyer), product)) << "the yes may have been lost";
  }
  int player = players.login("the next player on that phone");
  // Listing the product under `purchases` is what settles the receipt. After that it is refused
  // for both players, also for the one who did not get the coins.
  players.update(player, 1, {.coins = 500, .purchases = {product}}, 0, 0);
  EXPECT_FALSE(players.validate("a receipt", player, product));
  EXPECT_FALSE(players.validate("a receipt", players.login("phone"), product));

  // He pays for the same on two devices, and the money of one purchase does not arrive.
  for (const char* device : {"phone", "tablet"}) {
    // Both devices now belong to one player, who has two open receipts for equal products.
    players.bind(device, player);
    EXPECT_TRUE(players.validate(std::string("receipt of the ") + device, player, product));
  }
  // One purchase in the update settles one receipt. The products are equal, so the test fixes
  // which: the tablet's, validated last, while the phone's stays open for its missing money.
  players.update(player, 2, {.coins = 500, .purchases = {product}}, 0, 0);
  EXPECT_FALSE(players.validate("receipt of the tablet", player, product));
  EXPECT_TRUE(players.validate("receipt of the phone", player, product));
}

TEST_F(HostTest, KeepsPlayersButNotWhatProvesThem) {
  std::string file = platform::Folders::ME->storage / "players.db";
  int player = 0;
  std::string ended, session;
  {
    Players players(file);
    // The quote would end an SQL string if the device id were pasted into a statement. The same id
    // must find the same player again further down.
    player = players.login("a secret'); DROP TABLE players; --");
    ended = players.openSession(player);
    players.update(player, 1, {.coins = 3}, 0, 0);
    // Ends the first session, in which update 1 was booked. The store must still know that after
    // it is reopened.
    session = players.openSession(player);
    EXPECT_GT(session.size(), 30u) << "nobody can guess it";
    players.addMoney(player, 0, 7);
    players.setTextFlag(player, 5, "it's \"text\"");
  }
  // older hosts left the file readable for everybody; opening it must correct that
  fs::permissions(file, fs::perms::others_read, fs::perm_options::add);
  Players players(file);
  EXPECT_TRUE(players.isOpen(player, session));
  EXPECT_EQ(players.login("a secret'); DROP TABLE players; --"), player);
  // 3 coins came from the update and 7 from addMoney, hence 10 above the starting amount.
  EXPECT_EQ(players.record(player).coins, Players::FIRST_COINS + 10);
  EXPECT_TRUE(players.hasBooked(ended, 1)) << "the game may still wait for the answer";
  EXPECT_FALSE(players.hasBooked(ended, 2));
  // Looks at each entry of the folder, so files that SQLite keeps beside the database are covered
  // too. The permissions are compared exactly, so a leftover read bit for others fails the test.
  for (const auto& entry : fs::directory_iterator(platform::Folders::ME->storage)) {
    std::ifstream stream(entry.path(), std::ios::binary);
    std::string content{std::istreambuf_iterator<char>(stream), {}};
    EXPECT_EQ(content.find("secret"), std::string::npos) << entry.path();
    EXPECT_EQ(content.find(session), std::string::npos) << entry.path();
    EXPECT_EQ(entry.status().permissions(), fs::perms::owner_read | fs::perms::owner_write) << entry.path();
  }
}

TEST_F(HostTest, WhoseGreetingFailsHalfwayGetsInTheNextTime) {
  // Hides the fixture's member of the same name, so everything below works on this second host.
  LocalHost local({});
  auto& players = local.backend.players;
  auto& database = local.backend.database;
  int player = players.login("phone");
  std::string session = players.openSession(player);
  // The trigger aborts each update of the session column, which makes openSession fail after it
  // has begun.
  database.run(
      "CREATE TRIGGER full BEFORE UPDATE OF session ON players BEGIN SELECT RAISE(ABORT, 'full'); END");
  EXPECT_THROW(players.openSession(player), platform::Error);
  // The old session must not be recorded as ended when the new one could not be stored. This
  // checks that no half of the change remains.
  EXPECT_FALSE(players.hasBooked(session, 0)) << "it has not ended";
  database.run("DROP TRIGGER full");
  EXPECT_NO_THROW(players.openSession(player));
  // what such a failure has left in a file of an earlier version
  database.run("INSERT INTO endedSessions(session, updates) SELECT session, 0 FROM players");
  // The current session is now already listed as ended, so openSession meets an existing row when
  // it ends that session.
  EXPECT_NO_THROW(players.openSession(player));
}

TEST_F(HostTest, TellsWhenTheDiskIsFullAndGoesOnWhenThereIsSpace) {
  std::vector<std::string> told;
  // The callback refers to `told`, which is declared first and therefore outlives the host.
  LocalHost full({.tellTrouble = [&](const std::string& reason) { told.push_back(reason); }});
  auto& database = full.backend.database;
  EXPECT_THROW(database.run("SELECT nothing"), platform::Error);
  EXPECT_TRUE(told.empty()) << "that is no fault of the disk";
  // hex() doubles the million zero bytes to two million characters, so the table needs many new
  // pages. The second call can use the same table name only if the failed first one left no table
  // behind.
  auto fill = [&] { database.table("filling AS SELECT hex(zeroblob(1000000))"); };
  auto most = database.number("PRAGMA max_page_count");
  database.run("PRAGMA max_page_count = 1");  // leaves as much as is in use
  EXPECT_THROW(fill(), platform::Error);
  // Exactly one report is expected, with SQLite's own wording.
  EXPECT_EQ(told, std::vector<std::string>{"database or disk is full"});
  database.run("PRAGMA max_page_count = " + std::to_string(most));
  EXPECT_NO_THROW(fill());
}

TEST_F(HostTest, WaitsForNobodyWhoDoesNotReadWhatItPrints) {
  int ends[2];
  ASSERT_EQ(::pipe(ends), 0);
  Printer printer(ends[1]);
  const std::string line(999, 'x');
  constexpr int LINES = 1000;
  // Nobody reads yet. Each line takes 1000 bytes with its line break, so a thousand of them far
  // exceed a Linux pipe's usual 64 KiB; a `print` that waited for the reader would hang here.
  for (int i = 0; i < LINES; ++i) printer.print(line);
  // He reads again. The lines that have waited come first, and then the new ones.
  std::string heard;
  // Another "end" is printed after each read, which gives the printer a chance to go on and keeps
  // the next blocking `read` from waiting on an empty pipe.
  for (char part[1000]; !heard.ends_with("end\n"); printer.print("end")) {
    auto count = ::read(ends[0], part, sizeof part);
    ASSERT_GT(count, 0);
    heard.append(part, count);
  }
  EXPECT_TRUE(heard.starts_with(line + "\n" + line + "\n"));
  // All lines together would be about a million bytes. Less than half of that shows that lines
  // were dropped, not stored without limit.
  EXPECT_LT(heard.size(), LINES * line.size() / 2);
}

TEST_F(HostTest, KeepsADamagedFileBesideANewOne) {
  const fs::path file = platform::Folders::ME->storage / "players.db";
  auto overwrite = [&](std::streamoff place, const std::string& bytes) {
    // Opening with both `in` and `out` keeps the rest of the file, where `out` alone would empty
    // it. The temporary stream writes and closes at the end of the statement.
    std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(place) << bytes;
  };
  // Number 1 has no database but a leftover log, which SQLite could take for the log of a file put
  // there. The first free name is therefore number 2, and the second round gets 3.
  platform::File::storage("players-aside-1.db-wal").write("changes of a file that is gone");
  for (const char* aside : {"players-aside-2.db", "players-aside-3.db"}) {
    // The temporary store creates the file and closes it at the end of the statement, so the bytes
    // can then be changed from outside.
    Players(file).login("phone");
    EXPECT_TRUE(Database().take(file));
    overwrite(4096, std::string(4096, 'x'));  // the second page; the first still tells which tables there are
    {
      Database damaged(file);
      std::string told;
      damaged.onTrouble = [&](const std::string& reason) { told = reason; };
      EXPECT_THROW(damaged.run("SELECT * FROM players"), platform::Error);
      EXPECT_FALSE(told.empty()) << "nothing would be stored, and nobody would know";
    }
    EXPECT_FALSE(Database().take(file));
    // Now the SQLite header is gone as well. `take` must answer false for both kinds of damage,
    // which differs from the exception for a file that cannot be opened.
    overwrite(0, "no database");
    EXPECT_FALSE(Database().take(file));
    EXPECT_EQ(Database::putAside(file).filename(), aside);
    EXPECT_TRUE(fs::exists(file.parent_path() / aside));
  }
  // A file that only cannot be opened now may be full of coins.
  fs::create_directory(file);
  // A directory stands at the path, so opening fails without saying anything about damage. An
  // exception keeps this apart from false, after which the file could be put aside.
  EXPECT_THROW(Database().take(file), platform::Error) << "a new file would take its place";
}

TEST_F(HostTest, PaysTheFreeCoinsOnceInATime) {
  call(hello("phone"));
  int player = local.players.login("phone");
  std::string session = local.players.openSession(player);
  auto coins = local.players.record(player).coins;
  EXPECT_EQ(call(messages().make("sinbcr"), player, session), "sinbc ");
  // Only the second round makes the bonus due. The answer is the same each time, so the balance
  // alone shows the payment: it grows by BONUS_COINS once and stays there in the last two rounds.
  for (int due : {0, 1, 0, 0}) {
    if (due) local.players.bonusTime(player, 1);
    EXPECT_EQ(call(messages().make("sinbcc"), player, session), "sinp sinbc ");
    coins += due * BONUS_COINS;
    EXPECT_EQ(local.players.record(player).coins, coins);
  }
}

TEST_F(HostTest, ServesFilesOfItsFolderOnly) {
  fs::path root = platform::Folders::ME->storage;
  fs::create_directories(root / "static/a");
  std::ofstream(root / "static/a/b.zip") << "packed";
  std::ofstream(root / "private") << "mine";
  // The link lies inside the served folder but leads out of it, so checking the text of the path
  // would not be enough.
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
    // The callback writes to local variables of this call, so the lambda waits for the answer
    // before it returns. Without a status the result begins with 0.
    turnUntil([&] { return status.has_value(); });
    return std::to_string(status.value_or(0)) + body;
  };
  EXPECT_EQ(get("/a/b.zip"), "200packed");
  // %2e is a dot and %2f a slash: "/a/..%2f..%2fprivate" becomes "/a/../../private", which leads
  // from `static` to the existing file `private`. A directory and a missing file get the same 404.
  for (auto* path : {"/a", "/none", "/%2e%2e/private", "/a/..%2f..%2fprivate", "/link"}) {
    EXPECT_EQ(get(path).substr(0, 3), "404") << path;
  }
}

TEST_F(HostTest, TakesOnlySmallCallsOfProgramsOnThisComputer) {
  const std::string here = "Host: 127.0.0.1:" + std::to_string(local.server.port()) + "\r\n";
  const std::string amf = "Content-Type: application/x-amf\r\n", packet = helloPacket();
  auto post = [](const std::string& head, const std::string& body) {
    return "POST /messagebroker/amf HTTP/1.1\r\n" + head + "Content-Length: " + std::to_string(body.size()) +
           "\r\n\r\n" + body;
  };
  // 1 << 20 is 1,048,576, or 100000 in hexadecimal, which is the chunk size written in the chunked
  // request below. Change both together.
  const std::string huge(1 << 20, 'x');
  const struct {
    const char* name;
    std::string request;
    const char* answers;
  } rows[] = {
      {"a web page", post(here + amf + "Origin: http://page.invalid\r\n", packet), "403 "},
      {"a picture of a web page",
       "GET /hello.echo HTTP/1.1\r\n" + here + "Sec-Fetch-Site: cross-site\r\n\r\n", "403 "},
      {"a name that was bent to this computer", post("Host: page.invalid\r\n" + amf, packet), "403 "},
      {"a form", post(here + "Content-Type: text/plain\r\n", packet), "415 "},
      {"a call inside a form", post(here + "Content-Type: text/plain\r\n", post(here + amf, packet)), "415 "},
      {"a packed body", post(here + amf + "Content-Encoding: gzip\r\n", packet), "415 "},
      {"a large body", post(here + amf, packet + huge), "413 "},
      {"a large body in chunks",
       "POST /messagebroker/amf HTTP/1.1\r\n" + here + amf + "Transfer-Encoding: chunked\r\n\r\n100000\r\n" +
           huge + "\r\n0\r\n\r\n",
       "400 "},
      {"a head without end", "GET /hello.echo HTTP/1.1\r\n" + here + "Long: " + huge, "431 "},
  };
  for (const auto& row : rows) {
    Caller caller(local.server.port());
    caller.say(row.request);
    // The exact text also demands that the host closes the connection after refusing, as "open"
    // would follow otherwise. For the call inside a form, a single "415 " shows that the body was
    // not taken for a second request.
    EXPECT_EQ(caller.statuses(10'000), row.answers) << row.name;
  }
  // The refused packets greet as "stranger". If one had been handled, that player would already
  // have taken number 1.
  int first = local.players.login("phone");
  EXPECT_EQ(first, 1) << "one of them has become a player";

  Caller game(local.server.port());
  // Both requests go out in one piece. The first leaves the connection open and the second asks to
  // close it, so two answers must come before the end.
  game.say(post(here + amf, packet) + post(here + amf + "Connection: close\r\n", packet));
  EXPECT_EQ(game.statuses(10'000), "200 200 ");

  // A bare server, without the gateway that a LocalHost brings, already accepts connections but
  // has nothing to handle the call.
  Server starting;
  Caller early(starting.port());
  early.say(post(
      "Host: localhost:" + std::to_string(starting.port()) + "\r\n" + amf + "Connection: close\r\n", packet));
  EXPECT_EQ(early.statuses(10'000), "503 ") << "nobody has handled it yet";
}

TEST_F(HostTest, SharesItsPortWithNobodyAndLeavesItToTheNext) {
  const int port = local.server.port();
  EXPECT_THROW(Server second(port), platform::Error);
  // after this connection the system keeps the port busy for a while; the next server must get it all the
  // same
  Caller game(port);
  game.say("GET /hello.echo HTTP/1.1\r\nHost: x\r\n\r\n");
  // The wrong Host name makes the server refuse and close first. In TCP, the side that closes
  // first keeps the connection in TIME_WAIT, which can block a new bind to the port.
  EXPECT_EQ(game.statuses(10'000), "403 ");
  local.server.stop();
  Server next(port);
  EXPECT_EQ(next.port(), port);
}

TEST_F(HostTest, AnswersBeforeItEnds) {
  local.server.faults.next(Fault::LATE);
  Caller game(local.server.port());
  game.say("GET /hello.echo HTTP/1.1\r\nHost: localhost:" + std::to_string(local.server.port()) + "\r\n\r\n");
  while (local.server.faults.drawn() == 0) std::this_thread::yield();
  // The loop above has waited until the delayed fault was drawn, so the request is in the host's
  // hands when the stop begins. Stopping earlier could end the connection before it was read.
  local.server.stop();
  EXPECT_EQ(game.statuses(10'000), "200 ");
}

TEST_F(HostTest, SlowCallersKeepNobodyWaiting) {
  std::deque<Caller> slow;
  // Twenty heads break off in the middle of the first line, so the host has to keep waiting for
  // the rest of each.
  for (int i = 0; i < 20; ++i) slow.emplace_back(local.server.port()).say("GET /hello.echo HTT");
  Caller game(local.server.port());
  game.say("GET /hello.echo HTTP/1.1\r\nConnection: close\r\nHost: localhost:" +
           std::to_string(local.server.port()) + "\r\n\r\n");
  EXPECT_EQ(game.statuses(10'000), "200 ");
  // A wait of 0 only looks at the present state: no answer and not closed. Had the host dropped
  // the slow callers before serving the game, "open" would be missing.
  EXPECT_EQ(slow.front().statuses(0), "open") << "the game had to wait for him";
}

TEST_F(HostTest, WhoLeavesWithoutAWordLeavesNothingBehind) {
  // The host runs in this process, so its sockets are counted too. The directory iterator holds a
  // descriptor of its own, but it does so in both counts.
  auto files = [] { return std::distance(fs::directory_iterator("/proc/self/fd"), {}); };
  const auto before = files();
  for (int i = 0; i < 100; ++i) Caller(local.server.port());
  Caller game(local.server.port());
  game.say("GET /hello.echo HTTP/1.1\r\nHost: x\r\n\r\n");
  EXPECT_EQ(game.statuses(10'000), "403 ");
  // One descriptor left per caller would add 100. The margin of 50 leaves room for the connection
  // of `game` and for callers that are still being cleaned up.
  EXPECT_LT(files(), before + 50);
}

TEST_F(HostTest, WhoeverIsIdleLongestMakesRoomForTheNext) {
  constexpr int PLACES = 20;
  // Port 0 lets the system choose a free port.
  Server server(0, PLACES);
  const std::string get =
      "GET /nothing HTTP/1.1\r\nHost: localhost:" + std::to_string(server.port()) + "\r\n";
  Caller slow(server.port());
  // `get` lacks the empty line that ends a head, so this request stays unfinished. The others add
  // it.
  slow.say(get);
  std::deque<Caller> idle;
  for (int i = 0; i < PLACES; ++i) {
    idle.emplace_back(server.port()).say(get + "\r\n");
    // Waiting for each answer fixes the order in which the callers become idle.
    EXPECT_TRUE(idle.back().answered());
  }
  Caller game(server.port());
  game.say(get + "Connection: close\r\n\r\n");
  // With `slow`, the twentieth idle caller is the 21st connection for 20 places, so `slow` has to
  // go without an answer. The game is the next one too many and displaces the first idle caller,
  // while the last one stays connected.
  EXPECT_EQ(game.statuses(10'000), "404 ");
  EXPECT_EQ(slow.statuses(10'000), "");
  EXPECT_EQ(idle.front().statuses(10'000), "404 ");
  EXPECT_EQ(idle.back().statuses(0), "404 open");
}

TEST_F(HostTest, DownloadsThatNobodyReadsTakeLittleMemory) {
  constexpr std::size_t SIZE = 8 << 20;
  fs::path folder = platform::Folders::ME->storage;
  fs::create_directories(folder);
  std::ofstream(folder / "pack") << std::string(SIZE, 'x');
  local.server.files(folder);
  const auto before = memoryInUse();
  std::deque<Caller> callers;
  for (int i = 0; i < 8; ++i) {
    callers.emplace_back(local.server.port())
        .say("GET /pack HTTP/1.1\r\nHost: localhost:" + std::to_string(local.server.port()) + "\r\n\r\n");
    EXPECT_TRUE(callers.back().answered());
  }
  // Eight answers held in full would take 64 MiB. The limit is the size of a single file, so the
  // host must read in pieces as the callers take them.
  EXPECT_LT(memoryInUse(), before + SIZE);
}

TEST_F(HostTest, WhoeverReadsSlowlyOrAsksForMuchDoesNotKeepItOpen) {
  local.server.page("/long", [](const auto&) { return Server::Page{std::string(8 << 20, 'x')}; });
  local.server.page("/difficult", [](const auto&) {
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    return Server::Page{"x"};
  });
  const std::string end = " HTTP/1.1\r\nHost: localhost:" + std::to_string(local.server.port()) + "\r\n\r\n";
  Caller slow(local.server.port()), eager(local.server.port());
  slow.say("GET /long" + end);
  std::string all;
  // Forty pages of 100 ms each take 4 seconds one after another. The limit of 2 seconds below
  // therefore shows that stopping does not work through all that was asked.
  for (int i = 0; i < 40; ++i) all += "GET /difficult" + end;
  eager.say(all);
  // Both must be in progress before the stop, or there would be nothing to hold it up.
  for (auto* caller : {&slow, &eager}) ASSERT_TRUE(caller->answered());
  auto start = std::chrono::steady_clock::now();
  local.server.stop();
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
}

TEST_F(HostTest, WhoeverReadsSlowlyMakesRoomForTheNextAnswer) {
  constexpr std::size_t SIZE = 4 << 20;
  local.server.page("/long", [](const auto&) { return Server::Page{std::string(SIZE, 'x')}; });
  const std::string get =
      "GET /long HTTP/1.1\r\nHost: localhost:" + std::to_string(local.server.port()) + "\r\n";
  const auto before = memoryInUse();
  std::deque<Caller> slow;
  for (int i = 0; i < 30; ++i) {
    slow.emplace_back(local.server.port()).say(get + "\r\n");
    EXPECT_TRUE(slow.back().answered());
  }
  // Thirty unread answers of 4 MiB would take 120 MiB, and only 60 are allowed. The host must give
  // up some of them, and the last check shows that the newest is not among those.
  EXPECT_LT(memoryInUse(), before + 15 * SIZE);
  Caller game(local.server.port());
  game.say(get + "Connection: close\r\n\r\n");
  EXPECT_EQ(game.statuses(10'000), "200 ");
  EXPECT_EQ(slow.back().statuses(10'000), "200 open") << "he has not waited long yet";
}

TEST_F(HostTest, APacketHasOneCallAndUnfoldsToLittle) {
  auto packet = [&](std::size_t calls, const Value& body) {
    // The writer for answers takes a list of messages, so the test can choose how many a packet
    // holds.
    return platform::writeRemotingAnswers(
        std::vector<platform::RemotingMessage>(calls, {"executor.execute", "/1", body}),
        messages().aliases());
  };
  const auto& gateway = local.server.gateway;
  EXPECT_EQ(gateway.read(packet(1, 1)).size(), 1u);
  EXPECT_THROW(gateway.read(packet(2, 1)), platform::Error);
  Value::List texts(20, std::string(20'000, 'x'));  // one text, and references to it
  EXPECT_EQ(gateway.read(packet(1, texts)).size(), 1u);
  // The packet grows only by references, but unfolded the text goes from 20 × 20,000 = 400,000
  // characters to 2,000,000. The limit must count the unfolded size, not the bytes received.
  texts.resize(100, texts[0]);
  EXPECT_THROW(gateway.read(packet(1, texts)), platform::Error);
}

TEST_F(HostTest, LooksIntoNoLongText) {
  const Value text = std::string(100'000, '9');
  const Value part = messages().make("crp", {{"payload", text}});
  // A short device id shows that the request itself is valid, so the errors below come from the
  // value of `device`.
  EXPECT_EQ(call(messages().make("crld", {{"device", "phone"}})), "crldr ");
  // The long text comes directly, inside another message, and inside a record in a list, so a
  // check of the outermost value alone would not pass.
  for (const Value& device : {text, part, Value(Value::List{Value::Record{{"id", text}}})}) {
    EXPECT_EQ(call(messages().make("crld", {{"device", device}})), "err ");
  }
  EXPECT_EQ(call(messages().make("log", {{"text", text}})), "") << "a report may be long";
}
