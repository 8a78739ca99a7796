#pragma once

#include <functional>
#include <map>
#include <string>

#include "host/wire/message.h"
#include "platform/data/bytes.h"

namespace host {

/// A request with the player record that went ahead of it; that may be null.
struct Request {
  Ref<Message> player;
  Ref<Message> message;
};

/// Collects what goes back to the player.
class Reply {
 public:
  explicit Reply(const Vocabulary& vocabulary) : vocabulary_(vocabulary) {}

  /// A new message of that alias, sent behind the ones before it.
  Message& add(std::string_view alias, const Value::Record& fields = {});
  /// By the name of the request's class. It is also how the host says "there is none".
  void acknowledge(const char* request) { add("ak")["acked"] = request; }
  void refuse(const char* reason) { add("err")["message"] = reason; }
  /// Any value, for rehearsing what a sound server would not send.
  void addValue(Value value) { objects.push_back(std::move(value)); }

  Value::List objects;
  Value status;         ///< when it is set, the gateway reports this instead
  bool absent = false;  ///< no list at all

 private:
  const Vocabulary& vocabulary_;
};

/// Answers remoting calls: finds who handles each request and sends back what that one replies.
class Gateway {
 public:
  using Handler = std::function<void(const Request&, Reply&)>;

  /// Knows the messages of all features, and answers none yet.
  Gateway();

  /// Handles all requests of that alias. A request that nobody handles gets an empty reply.
  Gateway& on(std::string alias, Handler handler);
  /// Sees every request first.
  void watch(Handler handler) { watcher_ = std::move(handler); }
  /// Sees every reply last, and may make of it what a sound server would not send.
  void edit(Handler handler) { editor_ = std::move(handler); }

  /// The packet that answers a packet; `times` is how often each answer stands in it.
  platform::Bytes answer(platform::ByteView packet, int times = 1) const;

  /// The same for one call: what goes back, and to which target.
  Value handle(const Value& envelope, std::string& target) const;

  Vocabulary vocabulary;

 private:
  std::map<std::string, Handler, std::less<>> handlers_;
  Handler watcher_;
  Handler editor_;
};

}  // namespace host
