/*
 * Runs the program's first requests against a real HTTP server inside the test. The fixture points
 * the "endpoint" property at that server, which notes every query in `asked` and replies from
 * `answers`. A test fills `answers`, starts a command, and calls `settle` to let the loop finish
 * the exchange, or `wait` to let the clock run up to a repeated request. After that it checks what
 * was asked and what the answer changed in the player, the locales and the log.
 */
#include "domain/games/gamee.h"
#include "domain/handshake/echo.h"
#include "domain/texts/locale_manager.h"
#include "host/server.h"
#include "platform/net/http.h"
#include "qorbin/properties.h"
#include "support/model.h"
#include "support/turning.h"

using namespace domain;

namespace {

/// Tests the first requests of a start. The server replies with the texts in `answers`; the last one is
/// repeated.
class Handshake : public Model {
 protected:
  // Keeps the two language codes in memory, translation first and group second. A missing group is
  // kept as an empty text, so there are two entries after every call.
  struct Phone : TestServices {
    std::vector<std::string> getCachedLocales() const override { return cached; }
    void setCachedLocales(const Locale& translation, const Locale* group) override {
      cached = {std::string(translation.code), group ? std::string(group->code) : ""};
    }
    std::vector<std::string> cached{"", "de"};
  };

  // The members are complete before this body runs, so the server already has an address and the
  // phone can be handed out by pointer.
  Handshake() {
    MorveskContext::ME->platformServices(&phone);
    Utils::props().put("endpoint", server.address());
    for (const char* page : {"/hello.echo", "/dump.echo"}) {
      server.page(page, [this](const host::Server::Query& query) {
        asked.push_back(query);
        // `answers` must never be empty here. Its last entry stays in place, so further requests
        // get the same reply.
        auto answer = answers.front();
        if (answers.size() > 1) answers.pop_front();
        return host::Server::Page{answer, "application/json"};
      });
    }
  }
  // This body runs before the members are destroyed, so the HTTP client is gone before the server
  // and the phone that it may still use.
  ~Handshake() override { platform::Http::ME.reset(); }

  // Returns at once if no request is under way, so it must follow the call that sends one.
  void settle() {
    EXPECT_TRUE(turnUntil([] { return !platform::Http::ME->busy(); }));
  }
  /// Lets the test's clock run until the program sends its next request, and waits for the answer. Returns
  /// how many seconds the clock has run.
  int wait() {
    int seconds = 0;
    // The limit ends the loop if no request ever comes; the result is then 100, which no test
    // expects.
    for (; seconds < 100 && !platform::Http::ME->busy(); ++seconds) {
      clock().pass(1);
      platform::Loop::ME->turn();
    }
    settle();
    return seconds;
  }
  // Looks only at the latest request, and at least one must have arrived. "nothing" means that the
  // name was not sent at all, unlike the text "null", which the program does send.
  std::string value(const char* name) const {
    auto found = asked.back().find(name);
    return found == asked.back().end() ? "nothing" : found->second;
  }

  Phone phone;
  host::Server server;
  std::deque<std::string> answers{"{}"};
  std::vector<host::Server::Query> asked;
  EchoCommand& hello = *EchoCommand::ME;
};

TEST_F(Handshake, AsksOnceWhoeverWantsToKnow) {
  answers = {R"({"ip":"1.2.3.4","translationCode":"pt_BR","groupCode":"es_LA","country":"BR",)"
             R"("phoneCountryCode":"55"})"};
  // Three calls before the answer and one after it must produce a single request. The country
  // contains a space, "&" and "#", which would break the query if they were not escaped.
  for (int i = 0; i < 3; ++i) hello.retrieve("B&R #1");
  EXPECT_FALSE(hello.SEMAPHORE.released());
  settle();
  hello.retrieve("BR");
  settle();
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_EQ(asked[0].size(), 4u);
  EXPECT_EQ(value("country"), "B&R #1") << "no value changes the question";
  EXPECT_EQ(value("platform"), "ANDROID");
  EXPECT_EQ(value("locale"), "null");
  EXPECT_EQ(value("language"), "de");

  EXPECT_TRUE(hello.SEMAPHORE.released());
  EXPECT_EQ(PlayerInfo::ME->ip(), "1.2.3.4");
  EXPECT_EQ(PlayerInfo::ME->translationLocale, &Locale::pt_BR);
  EXPECT_EQ(PlayerInfo::ME->groupLocale, &Locale::es_LA);
  EXPECT_EQ(phone.cached, (std::vector<std::string>{"pt_BR", "es_LA"}));
  // The country now comes from the answer, no longer from the text given to `retrieve`.
  EXPECT_EQ(LocaleManager::ME->country(), "BR");
  EXPECT_EQ(Echo::ME->countryCode(), 55u);
}

// The first two answers are not JSON and not an object. Each counts as a problem and is followed
// by a new request after 15 seconds. The third is an object, and that is enough to release the
// semaphore.
TEST_F(Handshake, AsksAgainAfterAnAnswerThatIsNone) {
  answers = {"<html>", "[1]", R"({"translationCode":"xx_XX"})"};
  PlayerInfo::ME->translationLocale = &Locale::pt_BR;
  int problems = 0;
  hello.PROBLEM.listen({&phone, [&] { ++problems; }});
  hello.retrieve("");
  settle();
  // `wait` also settles the request it finds, so the second answer has been handled when it
  // returns.
  EXPECT_EQ(wait(), 15);
  EXPECT_FALSE(hello.SEMAPHORE.released());
  EXPECT_EQ(wait(), 15);
  EXPECT_EQ(problems, 2);
  EXPECT_TRUE(hello.SEMAPHORE.released()) << "a list of games may be missing";
  EXPECT_TRUE(Echo::ME->startupGames.empty());
  EXPECT_EQ(PlayerInfo::ME->translationLocale, &Locale::pt_BR) << "an unknown language changes nothing";
}

TEST_F(Handshake, OffersTheGamesThatThisProgramHas) {
  static const GameRow rows[] = {
      {"Old", GameFamily::BINGO75, GameMark::NONE, "old", "o", "", "", 1, 0, 0, nullptr},
      {"Newer", GameFamily::BINGO75, GameMark::NONE, "newer", "n", "", "", 999, 0, 0, nullptr},
  };
  GameCatalog::ME->add(rows);
  // Of the six entries, the two empty ones, the unknown "none" and "newer", whose row has 999
  // where the other has 1, are left out. "OLD" matches in spite of its capitals, and the repeated
  // game stays, which leaves Old twice.
  auto echo = Echo::read(R"({"startupGameIds":",OLD,,none,newer,old"})");
  ASSERT_TRUE(echo);
  EXPECT_EQ(logText(echo->startupGames), "[Old[],Old[],]");
  EXPECT_FALSE(echo->pidMode);
  EXPECT_TRUE(Echo::read(R"({"pidMode":1})")->pidMode);
}

TEST_F(Handshake, TheServerMayAskForTheLog) {
  std::string remote;
  Utils::REMOTE_LOG().listen({&phone, [&](const std::string& line) { remote += line + "\n"; }});
  Utils::props().put("hardwareId", "the+device");
  answers = {"nonsense", R"({"dump":false})", R"({"dump":true})"};
  for (int i = 0; i < 3; ++i) {
    // Checked before each request, so it shows that neither the unreadable answer nor `false`
    // sends any of the log.
    EXPECT_EQ(remote, "");
    RemoteDumpCommand::ME->retrieve();
    settle();
  }
  EXPECT_EQ(value("atk"), "null");
  // An unescaped plus sign in a query would arrive as a space.
  EXPECT_EQ(value("hid"), "the+device");
  Utils::log("a line");
  // The lines logged before the server asked come first, then the new ones as they are written.
  EXPECT_EQ(remote, "so far\na line\n");
  EXPECT_FALSE(log.contains("the+device"));
}

}  // namespace
