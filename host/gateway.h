#pragma once

#include <functional>
#include <map>
#include <string>

#include "host/wire/message.h"
#include "platform/data/bytes.h"

namespace host {

/// A request. `player` says which player the game sends it for, and may be null.
struct Request {
  Ref<Message> player;
  Ref<Message> message;
};

/// Collects the messages of an answer.
class Reply {
 public:
  explicit Reply(const Vocabulary& vocabulary) : vocabulary_(vocabulary) {}

  /// Adds a message with that alias at the end.
  Message& add(std::string_view alias, const Value::Record& fields = {});
  /// Confirms that a request has arrived, or says that there is nothing to send for it. `request` is the name
  /// of its class in the game.
  void acknowledge(const char* request) { add("ak")["acked"] = request; }
  void refuse(const char* reason) { add("err")["message"] = reason; }
  /// Adds any value. For testing wrong answers.
  void addValue(Value value) { objects.push_back(std::move(value)); }

  Value::List objects;
  Value status;         ///< if set, the gateway returns this error instead of the messages
  bool absent = false;  ///< when true, the answer is null instead of a list of messages

 private:
  const Vocabulary& vocabulary_;
};

/// Answers remoting calls with the handlers for their requests.
class Gateway {
 public:
  using Handler = std::function<void(const Request&, Reply&)>;

  /// Defines the messages of all features. The handlers are added later, with `on`.
  Gateway();

  /// Sets the handler for an alias. Requests without a handler get an empty answer.
  Gateway& on(std::string alias, Handler handler);
  /// Sets a function that is called before each handler.
  void watch(Handler handler) { watcher_ = std::move(handler); }
  /// Sets a function that can change each answer. For testing wrong answers.
  void edit(Handler handler) { editor_ = std::move(handler); }

  /// Answers a packet. `times` is how often the returned packet contains each answer; more than once is for
  /// testing.
  platform::Bytes answer(platform::ByteView packet, int times = 1) const;

  /// Answers a single call. If the answer is an error, sets `target` to "/onStatus", by which the game
  /// recognises errors.
  Value handle(const Value& envelope, std::string& target) const;

  Vocabulary vocabulary;

 private:
  std::map<std::string, Handler, std::less<>> handlers_;
  Handler watcher_;
  Handler editor_;
};

}  // namespace host
