// Tests the host with requests that no game would send.
#include <chrono>
#include <cstdio>
#include <iostream>
#include <random>

#include <sqlite3.h>

#include "host/bots.h"
#include "host/features/chats.h"
#include "host/features/vip.h"
#include "platform/net/remoting.h"
#include "support/fuzz.h"
#include "support/isolated_test.h"
#include "varlo/chat/chatter.h"

#ifdef __SANITIZE_ADDRESS__
extern "C" void __sanitizer_set_death_callback(void (*)());
#endif

using namespace host;
using varlo::Chatter;
using varlo::Person;

namespace {

/// Counts the steps of the database that is opened while it exists. Unlike time, they are the same in every run.
class DatabaseSteps {
 public:
  DatabaseSteps() { sqlite3_auto_extension(reinterpret_cast<void (*)()>(&watch)); }
  ~DatabaseSteps() { sqlite3_reset_auto_extension(); }
  std::size_t count() const { return count_; }
  /// All statements that the database has prepared.
  static std::set<std::string> statements() {
    std::set<std::string> all;
    for (auto* one = sqlite3_next_stmt(database_, nullptr); one; one = sqlite3_next_stmt(database_, one))
      all.insert(sqlite3_sql(one));
    return all;
  }

 private:
  static int watch(sqlite3* database, char**, const void*) {
    database_ = database;
    auto step = [](void*) {
      ++count_;
      return 0;
    };
    sqlite3_progress_handler(database, 1, step, nullptr);
    return SQLITE_OK;
  }
  static inline std::size_t count_ = 0;
  static inline sqlite3* database_ = nullptr;
};

/// Players with open sessions, whose programs send every message that the host knows, in any order and with
/// odd values. The host may answer or refuse. It must not crash, work long for an answer, fail inside, change
/// another player's money, or leave rows behind that belong to nothing.
///
/// The messages and their fields come from the host's own list. Which values make sense in a field is
/// learned from honest requests and from the host's answers. Most requests are earlier ones with a small
/// change, because the host refuses most others at once. Those that have had many different effects are sent
/// most. Now and then everything begins anew, because the players would otherwise end up without friends,
/// teams and chats.
///
/// A long run also looks for requests that take the host long, because all other players wait meanwhile. Most
/// of them are dear only when a lot is stored. So now and then a player makes a habit of one request that
/// stores something, for as long as this makes any other request dearer (see `gather`). And because many can do
/// what one player cannot, a crowd comes and does the same thing to a single player (see `crowd`).
///
/// The suite sends a thousand requests. `./test --requests SEED SECONDS` sends more, and other ones, and prints
/// the five that took the host longest.
class RequestsTest : public IsolatedTest {
 protected:
  static constexpr double LONGEST_ANSWER = 0.2;         ///< seconds with the sanitizers, about 50 ms without
  static constexpr std::size_t MOST_STEPS = 1'000'000;  ///< of the database for an answer; also about 50 ms
  static constexpr std::size_t LARGEST_ANSWER = 4 << 20;
  static constexpr std::int64_t HOUR = 3'600'000;
  static constexpr std::int64_t BEGINNING = 1'700'000'300'000;  ///< a marathon and a tournament are running

  RequestsTest() {
    for (const auto& alias : messages().aliases().names()) {
      aliases_.push_back(alias);
      // what the host only receives, a player only sends
      auto& type = types_.try_emplace(alias, messages().make(alias)->type()).first->second;
      for (auto& field : type.fields) {
        if (field.way != MessageType::BOTH)
          field.way = field.way == MessageType::SENT ? MessageType::RECEIVED : MessageType::SENT;
      }
    }
    std::ranges::sort(aliases_);  // they come in no particular order, but a seed must always mean the same
    playHonestly();
    std::deque(players_).swap(beginners_);
    local.backend.database.run("BEGIN");  // `beginAnew` undoes everything from here on
#ifdef __SANITIZE_ADDRESS__
    present_ = this;
    __sanitizer_set_death_callback([] {
      if (present_) std::cerr << present_->lastRequest() << std::endl;
    });
#endif
  }
  ~RequestsTest() override { present_ = nullptr; }

  static int setting(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
  }
  const MessageTypes& messages() { return local.server.gateway.messages; }

  // --- chance

  std::size_t below(std::size_t count) { return random_() % count; }
  bool once(std::size_t in) { return below(in) == 0; }
  template <class Items>
  auto& any(Items& items) {
    return *std::next(std::begin(items), static_cast<std::ptrdiff_t>(below(std::size(items))));
  }

  // --- what is known about the messages

  /// Requests as a game sends them, as examples. They leave the players in the middle of things: one has left
  /// the group, one has not answered yet whether she wants to be in the team, and so on.
  void playHonestly() {
    local.server.gateway.watch([this](const Request& request, Reply&) {
      learn(*request.message);
      good_[std::string(request.message->alias())].push_back(adopted(request.message));
    });
    for (const char* name : {"Ana", "Bea", "Cid", "Dan", "Eve"}) {
      auto& player = players_.emplace_back(local, name);
      becomeVip(player);
    }
    auto &ana = players_[0], &bea = players_[1], &cid = players_[2], &dan = players_[3];
    cid.send("sinh", {{"credential", ana.make("crh", {{"hid", cid.device}})}});
    local.backend.database.run("INSERT INTO addresses VALUES('cid@example.org', 'EMAIL', ?)", {cid.id});
    cid.hello({{"associate", ana.make("cre", {{"payload", "cid@example.org"}})}});
    ana.post(ana.befriend(bea), "hello");
    ana.befriend(cid);
    bea.befriend(cid);
    ana.befriend(players_[4]);
    dan.invite(ana.id);
    int group = ana.openGroup({bea.id, cid.id});
    ana.act(group, Chatter::EDIT);
    cid.act(group, Chatter::QUIT);
    ana.send("zca",
             {{"code", int{Chatter::SETTINGS}}, {"settings", ana.make("zpp", {{"props", Value::List()}})}});

    enum { CREATE = 1, INVITE, ACCEPT = 4 };
    auto inTeam = [](Chatter& player, int action, Chatter& other) {
      auto answer = player.send("wmta", {{"action", action},
                                         {"team", 1},
                                         {"name", "Waves"},
                                         {"icon", 120},
                                         {"member", player.user(other.id)}});
      return Person::of(answer["wmtar"]["team"])["chatId"].toInt();
    };
    inTeam(ana, CREATE, bea);
    inTeam(ana, INVITE, bea);
    bea.act(inTeam(bea, ACCEPT, ana), Chatter::QUIT);
    inTeam(ana, INVITE, cid);

    auto change = ana.make(
        "s", {{"money", ana.make("w", {{"coins", 5}})},
              {"hash", ana.make("h", {{"table", Value::List{Value::List{100, 1}}}})},
              {"flags", ana.make("g", {{"produces", Value::List{7}}, {"consumes", Value::List()}})}});
    const int day = local.backend.clock.day(), hour = static_cast<int>(now_ / HOUR);
    const int tourney = static_cast<int>(now_ / (HOUR / 5));
    const std::pair<const char*, Value::Record> others[] = {
        {"crld", {{"device", ana.device}, {"type", "PHONE"}, {"payload", "55.11987654321"}}},
        {"crld", {{"device", ana.device}, {"type", "EMAIL"}, {"payload", "cid@example.org"}}},
        {"crlv", {{"device", ana.device}, {"type", "EMAIL"}, {"payload", "cid@example.org"}, {"code", "1"}}},
        {"su", {{"diffs", Value::List{change}}, {"number", 1}}},
        {"gp", {{"productId", "varlo.gift.23019"}, {"token", "1"}}},
        {"zgf", {{"item", 23019}, {"friend", ana.user(bea.id)}}},
        {"zrs", {{"friend", ana.user(bea.id)}, {"text", "come back"}}},
        {"zby", {{"friend", ana.user(bea.id)}, {"invite", true}}},
        {"wmk", {{"id", hour * 3}}},
        {"wjk", {{"id", day * 3}}},
        {"wdmk", {{"id", day * 3}, {"count", 1}}},
        {"wdmc", {{"missionId", day * 3}}},
        {"wpk", {{"id", day * 3}, {"count", 1}}},
        {"wpc", {{"promoId", day}}},
        {"ybi", {{"tourneyId", tourney}}},
        {"yps", {{"tourneyId", tourney}, {"points", 0}}},
        {"vippr", {{"packageId", day * 100}}},
        {"ifw", {{"id", 1}, {"value", 1}}},
        {"stfw", {{"id", 1}, {"value", "x"}}},
    };
    for (const auto& [alias, fields] : others) ana.send(alias, fields);
    local.server.gateway.watch(nullptr);
    honest_ = good_;
  }
  void becomeVip(Chatter& player) {
    local.backend.the<Vips>().addStars(player.id, 500);
    player.send("vipur");
  }
  void learn(Message& message, int depth = 0) {
    for (const auto& field : message.type().fields) learn(field.name, message[field.name], depth + 1);
  }
  void learn(const std::string& field, const Value& value, int depth) {
    constexpr std::size_t MOST = 100;
    if (value.isNull() || depth > 8) return;
    auto& values = known_[field];
    if (values.size() < MOST) {
      if (std::ranges::count(values, value) == 0) values.push_back(value);
    } else {
      values[below(MOST)] = value;
    }
    if (auto message = value.object<Message>()) learn(*message, depth);
    if (const auto* items = value.list(); items && !items->empty()) learn(field, any(*items), depth + 1);
  }

  // --- making requests

  Ref<Message> make(const std::string& alias) { return std::make_shared<Message>(types_.at(alias)); }
  /// A copy of something that the host has sent or received, made of a player's messages.
  Value adopted(const Value& value, int depth = 0) {
    if (depth > 8) return {};
    if (const auto* items = value.list()) {
      Value::List list;
      for (const auto& item : *items) list.push_back(adopted(item, depth + 1));
      return list;
    }
    auto message = value.object<Message>();
    if (!message) return value;
    auto copy = make(std::string(message->alias()));
    for (const auto& field : copy->type().fields) {
      auto fixed = fixed_.find(field.name);
      (*copy)[field.name] =
          fixed != fixed_.end() ? fixed->second : adopted((*message)[field.name], depth + 1);
    }
    // what was done to one player is tried on the others
    if (message->alias() == "u" && fixed_.empty() && once(2)) (*copy)["pid"] = any(players_).id;
    return copy;
  }

  /// Any value. Lists and messages are used several times, so that the stream has references to them.
  Value odd(int depth) {
    static const Value PLAIN[] = {{},
                                  true,
                                  0,
                                  -1,
                                  65536,
                                  0x7FFFFFFF,
                                  -2147483648.0,
                                  4294967295.0,
                                  1e300,
                                  0.5,
                                  std::nan(""),
                                  -HUGE_VAL,
                                  platform::Date{-1e18},
                                  platform::Date{std::nan("")},
                                  "",
                                  " ",
                                  "-1",
                                  "null",
                                  "1e999",
                                  "'); DROP TABLE players; --",
                                  R"({"a":9,"m":"x"})",
                                  "\xE2\x80\x8B",
                                  "\xFF\xC0",
                                  std::string("a\0b", 3),
                                  std::string(300, 'x'),
                                  std::string(20'000, '9')};
    if (!used_.empty() && once(4)) return any(used_);
    if (depth > 4 || once(2)) return any(PLAIN);
    Value value;
    if (once(2)) {
      value = filled(any(aliases_), depth + 1);
    } else {
      value = odd(depth + 1);
      for (std::size_t levels = 1 + below(once(40) ? 100 : 6); levels > 0; --levels) {
        Value::List list(1 + below(3), value);
        value = once(5) ? Value(Value::Record{{"a", list}, {"0", value}}) : Value(list);
      }
    }
    used_.push_back(value);
    return value;
  }
  Value valueFor(const MessageType::Field& field, MessageType::Kind kind, int depth) {
    constexpr int MOST_CHOICES = 16;
    const bool number = kind != MessageType::VALUE;
    if (once(16)) return number ? odd(9).toNumber() : odd(depth);
    if (kind == MessageType::FLAG) return once(2);
    // ids are often called "id" where the host tells them, and "productId" where it wants them back
    const auto& known = known_[field.name.ends_with("Id") && once(3) ? "id" : field.name];
    const auto& values = known.empty() || once(16) ? any(known_).second : known;
    Value value = values.empty() ? Value() : any(values);
    if (!number && value.text() && once(12)) {
      return once(2) ? stretched(*value.text(), Gateway::LONGEST_TEXT)
                     : Value(*value.text() + std::to_string(asked_));
    }
    if (!number) return adopted(value);
    // the number may choose what the host does, so try all small ones in turn
    return value.isNumber() && once(2) ? value : Value(choice_++ % MOST_CHOICES);
  }
  /// A long text that begins like an honest one, such as a phone number with thousands of digits.
  static Value stretched(const std::string& text, std::size_t length) {
    return text + std::string(length - std::min(text.size(), length), text.empty() ? 'x' : text.back());
  }
  void fill(Message& message, const MessageType::Field& field, int depth) {
    if (field.shape == MessageType::ONE) {
      message[field.name] = valueFor(field, field.kind, depth);
      return;
    }
    Value::List items;
    for (std::size_t count = below(once(40) ? 700 : 4); count > 0; --count) {
      Value item = valueFor(field, field.kind, depth);
      if (field.shape == MessageType::MAP) item = Value::List{item, valueFor(field, field.mapped, depth)};
      items.push_back(std::move(item));
    }
    message[field.name] = std::move(items);
  }
  Ref<Message> filled(const std::string& alias, int depth = 0) {
    auto message = make(alias);
    for (const auto& field : message->type().fields) fill(*message, field, depth);
    return message;
  }
  /// Changes about one field. Also fills the empty ones, because another action may need them.
  void vary(Message& message) {
    const auto& fields = message.type().fields;
    for (const auto& field : fields) {
      used_.clear();  // a message must not come to contain itself
      const Value& value = message[field.name];
      const auto* items = value.list();
      auto part = (items && !items->empty() ? any(*items) : value).object<Message>();
      if (part && !once(4)) {
        vary(*part);
      } else if (value.isNull() || once(fields.size())) {
        fill(message, field, 0);
      }
    }
  }
  Ref<Message> request() {
    used_.clear();
    if (once(16)) return filled(any(aliases_));
    auto& topic = any(topics_);
    if (topic.empty() || once(60)) {
      // of a few kinds, take the one that has had the most different effects so far
      topic = any(good_).first;
      for (int others = 3; others > 0; --others) {
        const auto& [alias, examples] = any(good_);
        if (examples.size() > good_[topic].size()) topic = alias;
      }
    }
    auto message = adopted(any(good_[topic])).object<Message>();
    vary(*message);
    return message;
  }

  // --- sending them

  platform::Bytes packetOf(const Chatter& player, const Ref<Message>& message, bool honest) {
    auto envelope = make("c"), header = make("p"), user = make("u");
    (*user)["pid"] = player.id;
    (*header)["uinfo"] = user;
    (*header)["sessionId"] = player.session;
    (*envelope)["player"] = !honest && once(100) ? odd(0) : Value(header);
    (*envelope)["request"] = message;
    return platform::writeRemotingCall({"executor.execute", "/1", envelope}, messages().aliases());
  }
  void ask(Chatter& player, const Ref<Message>& message) {
    ++asked_;
    message_ = message;
    auto packet = packetOf(player, message, false);
    while (once(30)) packet[below(packet.size())] = static_cast<std::uint8_t>(random_());

    const std::string money = moneyWithout(player.id);
    std::string outcome = outcomeOf(answerTo(packet));
    EXPECT_EQ(moneyWithout(player.id), money) << "another one's money has changed\n" << lastRequest();
    std::string alias(message_->alias());
    if (!outcome.empty() && seen_.insert(alias + ": " + outcome + std::to_string(cost_.changes)).second) {
      good_[alias].push_back(message_);
      any(topics_) = alias;
      if (cost_.changes > 0) habits_[alias].push_back(message_);
    }
    if (outcome != "err ") compare(alias);
    if (outcome == "err " || once(300)) player.hello();
  }
  /// Lets the host answer. Null when it refuses to read the request.
  Value answerTo(platform::ByteView packet) {
    auto& database = local.backend.database;
    database.run("SAVEPOINT request");
    Value answer = work(packet);
    // A busy computer may have made this one slow. So it is sent again, and the shortest time counts.
    for (int times = 0; times < 3 && std::max(cost_.seconds, cost_.reading) > longestSoFar(); ++times) {
      database.run("ROLLBACK TO request");
      auto first = cost_;
      answer = work(packet);
      cost_.seconds = std::min(cost_.seconds, first.seconds);
      cost_.reading = std::min(cost_.reading, first.reading);
    }
    database.run("RELEASE request");
    EXPECT_LT(cost_.reading + cost_.seconds, LONGEST_ANSWER) << lastRequest();
    EXPECT_LT(cost_.steps, MOST_STEPS) << lastRequest();
    EXPECT_LT(cost_.bytes, LARGEST_ANSWER) << lastRequest();
    return answer;
  }
  /// Returns what kind of answer came: its messages with the flags that they set.
  std::string outcomeOf(const Value& answer) {
    std::string outcome;
    if (answer.isNull()) return outcome;
    for (const auto& item : *Person::of(answer)["dtos"].list()) {
      auto& message = Person::of(item);
      outcome += std::string(message.alias()) + " ";
      for (const auto& field : message.type().fields) {
        if (field.kind == MessageType::FLAG && message[field.name].toBoolean()) outcome += field.name + " ";
      }
      if (once(5)) learn(message);
    }
    return outcome;
  }
  /// Lets the host answer once, and measures its work.
  Value work(platform::ByteView packet) {
    cost_ = {};
    Value answer;
    Gateway::Calls calls;
    const auto steps = steps_.count();
    const auto before = changes();
    const double start = Fuzz::worked();
    try {
      const auto& gateway = local.server.gateway;
      calls = gateway.read(packet);
      cost_.reading = Fuzz::worked() - start;
      for (const auto& call : calls) {
        std::string target;
        answer = gateway.handle(call.body, target);
        cost_.bytes += platform::writeRemotingAnswers({{target, "", answer}}, messages().aliases()).size();
      }
    } catch (const platform::Error& error) {
      answer = {};
      EXPECT_EQ(std::string(error.what()).find("the players' file"), std::string::npos)
          << error.what() << "\n"
          << lastRequest();
    } catch (const std::exception& error) {
      answer = {};
      ADD_FAILURE() << "threw " << error.what() << "\n" << lastRequest();
    }
    const double all = Fuzz::worked() - start;
    if (calls.empty()) cost_.reading = all;  // the host has refused to read it
    cost_.seconds = all - cost_.reading;
    cost_.changes = changes() - before;
    cost_.steps = steps_.count() - steps;
    return answer;
  }

  // --- looking for dear requests

  struct Cost {
    double reading = 0;        ///< seconds of processor time; others do not wait for that
    double seconds = 0;        ///< the same for the answer, for which all others wait
    std::size_t steps = 0;     ///< of the database
    std::size_t bytes = 0;     ///< of the answer
    std::int64_t changes = 0;  ///< of rows
    std::size_t work() const { return steps + bytes; }  ///< unlike the time, the same in every run
    std::string request{};
  };
  /// Remembers the request if it is the dearest of its kind.
  void compare(const std::string& alias) {
    auto& dearest = dearest_[alias];
    if (!dearest.message || cost_.work() > dearest.work) dearest = {message_, cost_.work()};
    auto& slowest = slowest_[alias];
    if (cost_.seconds <= slowest.seconds) return;
    slowest = cost_;
    slowest.request = lastRequest();
  }
  /// How long a request must take to be of interest. The suite's thousand requests are not compared, because
  /// the time is different in every run.
  double longestSoFar() {
    constexpr double SHORT = 0.005;
    return seconds_ ? std::max(SHORT, slowest_[std::string(message_->alias())].seconds) : LONGEST_ANSWER;
  }
  static void findTexts(Value& value, std::vector<Value*>& texts) {
    if (value.text()) texts.push_back(&value);
    if (auto* items = value.list()) {
      for (auto& item : *items) findTexts(item, texts);
    }
    if (auto message = value.object<Message>()) {
      for (const auto& field : message->type().fields) findTexts((*message)[field.name], texts);
    }
  }
  /// Sends each honest request with one of its texts very long, for all of them in turn: first as long as the
  /// host reads one, and then much longer.
  void stretchAll() {
    Value::List honest;
    for (const auto& [alias, examples] : good_) honest.insert(honest.end(), examples.begin(), examples.end());
    for (const auto& request : honest) {
      for (std::size_t i = 0, count = 1; i < count; ++i) {
        for (std::size_t length : {Gateway::LONGEST_TEXT, std::size_t(100'000)}) {
          Value copy = adopted(request);
          std::vector<Value*> texts;
          findTexts(copy, texts);
          count = texts.size();
          if (i < count) *texts[i] = stretched(*texts[i]->text(), length);
          ask(players_[0], copy.object<Message>());
        }
      }
    }
  }
  /// Sends the dearest request of each kind for the player, and takes back what they do. Returns their work.
  std::map<std::string, std::size_t> weigh(Chatter& player) {
    std::map<std::string, std::size_t> works;
    player.hello();
    for (const auto& [alias, dear] : dearest_) {
      local.backend.database.run("SAVEPOINT scales");
      message_ = dear.message;
      answerTo(packetOf(player, dear.message, true));
      works[alias] = cost_.work();
      compare(alias);
      local.backend.database.run("ROLLBACK TO scales");
      local.backend.database.run("RELEASE scales");
    }
    return works;
  }
  /// Builds up what makes requests dear: repeats a request that stores something, with small changes, until it
  /// makes no other request dearer. Then the same with a request of the next kind.
  void gather(const std::function<bool()>& goesOn) {
    constexpr int HABITS = 5, LONGEST_HABIT = 100, TIMES = 300;
    auto& player = players_[below(players_.size())];
    for (int habits = 0; habits < HABITS && goesOn(); ++habits) {
      auto kind = habits_.upper_bound(lastHabit_);
      if (kind == habits_.end()) kind = habits_.begin();
      lastHabit_ = kind->first;
      const Value habit = any(kind->second);
      auto before = weigh(player);
      bool dearer = true;
      for (int rounds = 0; dearer && rounds < LONGEST_HABIT && goesOn(); ++rounds) {
        for (int i = 0; i < TIMES && goesOn(); ++i) {
          auto message = adopted(habit).object<Message>();
          if (!once(4)) vary(*message);
          ask(player, message);
          now_ += static_cast<std::int64_t>(below(100));
        }
        auto after = weigh(player);
        dearer = std::ranges::any_of(before,
                                     [&](const auto& kind) { return after[kind.first] > kind.second + 100; });
        before = after;
      }
    }
  }
  /// Lets a crowd of new players do to another one what somebody has done honestly: each becomes his friend, and
  /// sends the honest requests of one kind. The others must not wait for his own requests after that, and nobody
  /// may use up what the next one is allowed to do.
  void crowd(const std::function<bool()>& goesOn) {
    constexpr int PEOPLE = 600;
    auto kind = honest_.upper_bound(lastCrowd_);
    if (kind == honest_.end()) kind = honest_.begin();
    lastCrowd_ = kind->first;
    Chatter target(local, "Fay");
    becomeVip(target);
    std::string first;
    for (int i = 0; i < PEOPLE && goesOn(); ++i) {
      Chatter one(local, "Eva");
      becomeVip(one);
      one.follow(target.id);
      target.answer(local.backend.the<Chats>().between(one.id, target.id)->id);
      fixed_ = {{"pid", target.id}, {"device", one.device}, {"hid", one.device}};
      std::string outcomes;
      for (const auto& request : kind->second) {
        message_ = adopted(request).object<Message>();
        outcomes += outcomeOf(answerTo(packetOf(one, message_, true))) + "| ";
      }
      fixed_.clear();
      if (i == 0) first = outcomes;
      EXPECT_EQ(outcomes, first) << "others have used up what he may do: " << lastRequest();
    }
    weigh(target);
  }
  /// Goes back to the time after the honest requests.
  void beginAnew() {
    local.backend.database.run("ROLLBACK");
    local.backend.database.run("BEGIN");
    std::deque(beginners_).swap(players_);
    now_ = BEGINNING;
  }
  /// Somebody new comes to the game and makes friends with one of the players.
  void welcomeSomebody() {
    auto& friendly = any(players_);
    if (!friendly.hello().has("wme")) return;
    Chatter fresh(local, "Eva");
    friendly.befriend(fresh);
    players_.push_back(fresh);
  }
  void printDearest() {
    std::vector<Cost> all;
    for (const auto& [alias, cost] : slowest_) all.push_back(cost);
    std::ranges::sort(all, std::greater(), &Cost::seconds);
    std::cout << "The five dearest requests, in processor time with the sanitizers:\n";
    for (std::size_t i = 0; i < std::min<std::size_t>(all.size(), 5); ++i) {
      std::printf(
          "%6.1f ms, %zu steps of the database, %zu changed rows, %.1f kB of answer\n          %.300s\n",
          all[i].seconds * 1000, all[i].steps, static_cast<std::size_t>(all[i].changes),
          static_cast<double>(all[i].bytes) / 1000, all[i].request.c_str());
    }
  }

  // --- the books

  /// How many rows the host has written so far.
  std::int64_t changes() { return local.backend.database.number("SELECT total_changes()"); }

  std::string moneyWithout(int player) {
    std::string all;
    for (const auto& other : beginners_) {
      if (other.id == player) continue;
      auto row = local.backend.database.run("SELECT cash, coins FROM players WHERE id = ?", {other.id}).at(0);
      all += std::to_string(row.number(0)) + "+" + std::to_string(row.number(1)) + " ";
    }
    return all;
  }
  /// Looks for rows of players that do not exist, and for members and messages of chats that do not.
  void checkBooks() {
    auto& database = local.backend.database;
    for (const auto& table : database.run("SELECT name FROM sqlite_master WHERE type = 'table'")) {
      std::string name = table.text(0);
      for (const auto& column : database.run("SELECT name FROM pragma_table_info(?)", {name})) {
        std::string owner = column.text(0);
        if (owner != "player" && (owner != "chat" || !name.starts_with("chat"))) continue;
        for (const auto& row :
             database.run("SELECT DISTINCT " + owner + " FROM " + name + " WHERE " + owner + " > 0 AND " +
                          owner + " NOT IN (SELECT id FROM " + owner + "s)")) {
          bool madeUp = owner == "player" && Bots::find(row.integer(0));
          EXPECT_TRUE(madeUp) << name << " has rows of no " << owner << "\n" << lastRequest();
        }
      }
    }
    EXPECT_EQ(database.number("SELECT count(*) FROM players WHERE cash < 0 OR coins < 0"), 0)
        << lastRequest();
  }

  /// Looks for questions about one player, one chat and so on that lead the database through the rows of all.
  /// Requests become dear by them only when there are very many rows.
  void checkIndices() {
    for (const auto& statement : DatabaseSteps::statements()) {
      auto has = [&](const char* word) { return statement.find(word) != statement.npos; };
      if (!has("?") || has("LIMIT") || has("sqlite_master")) continue;
      for (const auto& step : local.backend.database.run("EXPLAIN QUERY PLAN " + statement)) {
        std::string way = step.text(3);
        EXPECT_FALSE(way.starts_with("SCAN") && way.find("VIRTUAL") == way.npos) << way << ": " << statement;
      }
    }
  }

  std::string lastRequest() {
    return "seed " + std::to_string(seed_) + ", request " + std::to_string(asked_) + ": " +
           described(message_);
  }
  static std::string described(const Value& value, int depth = 0) {
    if (depth > 4) return "...";
    std::string text;
    if (auto message = value.object<Message>()) {
      for (const auto& field : message->type().fields)
        text += " " + field.name + "=" + described((*message)[field.name], depth + 1);
      return std::string(message->alias()) + "{" + text + " }";
    }
    if (const auto* items = value.list()) {
      for (std::size_t i = 0; i < std::min<std::size_t>(items->size(), 4); ++i)
        text += described((*items)[i], depth + 1) + " ";
      return std::to_string(items->size()) + "[" + text + "]";
    }
    if (value.record()) return "{...}";
    constexpr std::size_t LONG = 60;
    text = value.toText();
    return text.size() <= LONG ? text
                               : text.substr(0, LONG) + "... (" + std::to_string(text.size()) + " bytes)";
  }

  std::int64_t now_ = BEGINNING;
  DatabaseSteps steps_;
  LocalHost local{{.clock = [this] { return now_; }}};
  std::deque<Chatter> players_;
  std::deque<Chatter> beginners_;  ///< the same players with their first sessions
  int seed_ = setting("REQUESTS_SEED", 1);
  int seconds_ = setting("REQUESTS_SECONDS", 0);  ///< 0 for the suite's thousand requests
  int asked_ = 0;
  std::set<std::string> seen_;  ///< the effects that requests have had: their answers and numbers of changes

 private:
  static inline RequestsTest* present_ = nullptr;

  std::mt19937 random_{static_cast<unsigned>(seed_)};
  std::vector<std::string> aliases_;
  std::string topics_[3];  ///< aliases of requests that are repeated for a while
  int choice_ = 0;         ///< the last small number that was tried
  std::map<std::string, MessageType> types_;
  std::map<std::string, Value::List> known_;   ///< values by the name of their field
  std::map<std::string, Value::List> good_;    ///< requests with different effects, by their alias
  std::map<std::string, Value::List> honest_;  ///< those of `playHonestly`
  std::map<std::string, Value> fixed_;         ///< what `adopted` writes into the fields of these names
  Value::List used_;                           ///< the lists and messages of the present request
  Ref<Message> message_;
  Cost cost_;                            ///< of the present request
  std::map<std::string, Cost> slowest_;  ///< the slowest request of each kind
  struct Dear {
    Ref<Message> message;
    std::size_t work = 0;
  };
  std::map<std::string, Dear> dearest_;        ///< the request of each kind that has made most work
  std::map<std::string, Value::List> habits_;  ///< requests that store something, by their alias
  std::string lastHabit_;
  std::string lastCrowd_;  ///< the kind of request that the last crowd has sent
};

}  // namespace

TEST_F(RequestsTest, AreAnsweredOrRefused) {
  using Clock = std::chrono::steady_clock;
  const auto end = Clock::now() + std::chrono::seconds(seconds_);
  if (seconds_) std::cout << "seed " << seed_ << std::endl;
  auto goesOn = [&] { return !HasFailure() && (seconds_ ? Clock::now() < end : asked_ < 1000); };
  std::size_t player = 0;
  if (seconds_) stretchAll();
  for (int sent = 1; goesOn(); ++sent) {
    if (once(4)) player = below(players_.size());
    ask(players_[player], request());
    now_ += once(300) ? 1000 << (10 + below(11)) : below(2000);  // up to twelve days
    if (sent % 100 == 0) checkBooks();
    if (once(200)) welcomeSomebody();
    if (sent % 1500 > 0) continue;
    beginAnew();
    gather(goesOn);
    checkBooks();
    beginAnew();
    crowd(goesOn);
    checkBooks();
    beginAnew();
    player = 0;
  }
  checkIndices();
  if (!seconds_) return;
  std::cout << asked_ << " requests, " << seen_.size() << " different effects" << std::endl;
  printDearest();
}
