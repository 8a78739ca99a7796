#include <cstdio>
#include <random>
#include <thread>

#include <curl/curl.h>

#include "benchmarks/visit.h"
#include "platform/net/remoting.h"

// Measures how long the host lets its players wait when many of them play at once.

using namespace varlo;

namespace {

constexpr int PLAYERS = 200, REQUESTS = 12;
constexpr double PAUSE = 1;  ///< seconds between two requests of a player; the game makes longer ones

/// The messages of the app as the app writes them. Of some, the host has fields that only it sends.
const host::MessageTypes& appMessages() {
  static host::MessageTypes messages;
  if (messages.aliases().names().empty()) {
    messages.add("c", "player request").add("p", "uinfo sessionId session elasticity:float");
    messages.add("u", "firstName lastName sex pid:uint annex");
    messages.add("pg", "screen pigback pings:int").add("zp", "id count:int").add("zl", "header annex");
    messages.add("lr", "count:int locale rooms:value* feedstamp:int");
    messages.add("su", "diffs:value* number:int conference logActions:flag round:int");
    messages.add("s", "money hash flags").add("w", "action:int cash:int coins:int");
  }
  return messages;
}

/// A player of the app with many rooms, with a connection of his own.
class Guest {
 public:
  explicit Guest(host::LocalHost& local) {
    set(CURLOPT_URL, (local.address() + "/messagebroker/amf").c_str());
    set(CURLOPT_HTTPHEADER, headers_.get());
    set(CURLOPT_WRITEFUNCTION, &Guest::hear);
    set(CURLOPT_WRITEDATA, &answer_);
    auto held = local.server.hold();
    player_ = local.players.create();
    session_ = local.players.openSession(player_);
    auto hello = local.backend.messages.make("he", {{"locale", "en_US"}});
    host::Reply welcome(local.backend.messages);
    local.backend.welcome({player_, session_, *hello}, welcome);
  }

  /// What a player's app sends again and again: it looks for news, and books what he wins and pays.
  void play() {
    std::mt19937 random(static_cast<unsigned>(player_));
    std::uniform_real_distribution<double> pause(0, 2 * PAUSE);
    for (int i = 0; i <= REQUESTS; ++i) {
      std::this_thread::sleep_for(std::chrono::duration<double>(pause(random)));
      waits.push_back(milliseconds([&] {
        if (i == 0) return ask("zl");
        if (i % 4 == 0) ask("pg");
        if (i % 4 == 1) ask("zp");
        if (i % 4 == 2) ask("lr", {{"count", i}});
        if (i % 4 == 3) {
          auto won = appMessages().make("s", {{"money", appMessages().make("w", {{"coins", 5}})}});
          ask("su", {{"diffs", Value::List{Value(won)}}, {"number", i}});
        }
      }));
    }
  }

  std::vector<double> waits;  ///< milliseconds for each answer

 private:
  template <class T>
  void set(CURLoption option, T value) {
    curl_easy_setopt(line_.get(), option, value);
  }
  static std::size_t hear(char* part, std::size_t, std::size_t size, std::string* answer) {
    answer->append(part, size);
    return size;
  }
  void ask(std::string_view alias, const Value::Record& fields = {}) {
    const auto& messages = appMessages();
    auto user = messages.make("u", {{"pid", player_}});
    auto call =
        messages.make("c", {{"player", messages.make("p", {{"uinfo", user}, {"sessionId", session_}})},
                            {"request", messages.make(alias, fields)}});
    auto packet = writeRemotingCall({"executor.execute", "/1", call}, messages.aliases());
    set(CURLOPT_POSTFIELDS, packet.data());
    set(CURLOPT_POSTFIELDSIZE, static_cast<long>(packet.size()));
    answer_.clear();
    if (curl_easy_perform(line_.get()) != CURLE_OK || answer_.find("onResult") == std::string::npos ||
        answer_.find("NOT_VALIDATED") != std::string::npos)
      throw Error("the host does not answer " + std::string(alias));
  }

  std::shared_ptr<CURL> line_{curl_easy_init(), &curl_easy_cleanup};
  std::shared_ptr<curl_slist> headers_{curl_slist_append(nullptr, "Content-Type: application/x-amf"),
                                       &curl_slist_free_all};
  std::string answer_;
  int player_;
  std::string session_;
};

Figure crowd("crowd", [] {
  Home home;
  host::LocalHost local(
      {.players = home.path + "/players.db", .content = Folders::ME->install.parent_path() / "static"});
  appMessages();
  std::deque<Guest> guests;
  for (int i = 0; i < PLAYERS; ++i) guests.emplace_back(local);
  std::vector<std::thread> threads;
  for (auto& guest : guests) threads.emplace_back([&guest] { guest.play(); });
  for (auto& thread : threads) thread.join();
  std::vector<double> waits;
  for (const auto& guest : guests) waits.insert(waits.end(), guest.waits.begin(), guest.waits.end());
  std::printf(
      "crowd of %d players at one host: an answer takes p50 %.1f ms p99 %.1f ms, the longest %.0f ms\n",
      PLAYERS, median(waits), percentile(waits, 0.99), percentile(waits, 1));
});

}  // namespace
