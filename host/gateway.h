#pragma once

#include <functional>
#include <map>
#include <string>

#include "host/wire/message.h"
#include "platform/data/bytes.h"
#include "platform/net/remoting.h"

namespace host {

/// A request. `player` says which player the game sends it for, and may be null.
struct Request {
  Ref<Message> player;
  Ref<Message> message;
};

/// Collects the messages of an answer.
class Reply {
 public:
  explicit Reply(const MessageTypes& messages) : messages_(messages) {}

  /// Adds a message. `alias` is its short name on the wire.
  Message& add(std::string_view alias, const Value::Record& fields = {});
  /// Confirms a request. `request` is the name of its class in the game.
  void acknowledge(const char* request) { add("ak")["acked"] = request; }
  void refuse(const char* reason) { add("err")["message"] = reason; }
  /// Adds a finished message. Tests use this for wrong values too, such as null.
  void addValue(Value value) { objects.push_back(std::move(value)); }

  Value::List objects;
  Value status;         ///< an error to send instead of the messages, for tests
  bool absent = false;  ///< sends null instead of the messages, for tests

 private:
  const MessageTypes& messages_;
};

/// Receives the game's requests, passes each to its handler, and returns the answers.
class Gateway {
 public:
  using Handler = std::function<void(const Request&, Reply&)>;
  /// The longest text in a request, in bytes. Requests with a longer one do not reach their handler.
  static constexpr std::size_t LONGEST_TEXT = 4000;

  /// Defines the messages of all features. The handlers are added later, with `on`.
  Gateway();

  /// Sets the handler for one kind of request, which `alias` names. Requests without a handler get an empty
  /// answer.
  Gateway& on(std::string alias, Handler handler);
  /// False while there are no handlers yet.
  bool ready() const { return !handlers_.empty(); }
  /// Sets a function that gets each request before its handler. For tests.
  void watch(Handler handler) { watcher_ = std::move(handler); }
  /// Sets a function that can change each answer. For testing wrong answers.
  void edit(Handler handler) { editor_ = std::move(handler); }

  using Calls = std::vector<platform::RemotingMessage>;
  /// Reads a packet of the game. Throws when it is damaged, or larger than any that the game sends. Several
  /// threads can do this at once.
  Calls read(platform::ByteView packet) const;
  /// Answers the calls of a packet. `times` is how often the returned packet contains each answer; more than
  /// once is for testing.
  platform::Bytes answer(const Calls& calls, int times = 1) const;

  /// Answers a single call. If the answer is an error, sets `target` to "/onStatus", by which the game
  /// recognises errors.
  Value handle(const Value& envelope, std::string& target) const;

  MessageTypes messages;

 private:
  std::map<std::string, Handler, std::less<>> handlers_;
  Handler watcher_;
  Handler editor_;
};

}  // namespace host
