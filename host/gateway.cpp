#include "host/gateway.h"

#include <algorithm>

#include "host/features/features.h"

namespace host {

using platform::Error;
using platform::RemotingMessage;

namespace {

/// Whether the value has a text that is longer than any that the host reads.
bool isWordy(const Value& value) {
  if (auto* text = value.text()) return text->size() > Gateway::LONGEST_TEXT;
  if (auto* items = value.list()) return std::ranges::any_of(*items, isWordy);
  if (auto* members = value.record()) return std::ranges::any_of(*members, isWordy, &Value::Member::second);
  auto message = value.object<Message>();
  return message && std::ranges::any_of(message->values(), isWordy);
}

}  // namespace

Message& Reply::add(std::string_view alias, const Value::Record& fields) {
  auto message = messages_.make(alias, fields);
  objects.push_back(message);
  return *message;
}

Gateway::Gateway() {
  // calls
  messages.add("c", "player request");
  messages.add("x", "dtos:value*");
  messages.add("ak", "acked");
  messages.add("err", "message");
  messages.add("reload", "");
#define FEATURE(name) define##name(messages);
  HOST_FEATURES(FEATURE)
#undef FEATURE
}

Gateway& Gateway::on(std::string alias, Handler handler) {
  handlers_[std::move(alias)] = std::move(handler);
  return *this;
}

Value Gateway::handle(const Value& body, std::string& target) const {
  auto envelope = body.object<Message>();
  if (!envelope || envelope->alias() != "c") throw Error("a call without its envelope");
  Request request{(*envelope)["player"].object<Message>(), (*envelope)["request"].object<Message>()};
  if (!request.message) throw Error("an envelope without a request");

  Reply reply(messages);
  if (watcher_) watcher_(request, reply);
  auto handler = handlers_.find(request.message->alias());
  if (handler != handlers_.end()) {
    // Reports, which may contain a whole log, have no handler. All other texts are measured here, before a
    // feature reads them: each has its own way to do so, and some take very long for a long text.
    if (isWordy((*envelope)["player"]) || isWordy((*envelope)["request"])) {
      reply.refuse("TOO_LONG");
    } else {
      handler->second(request, reply);
    }
  }
  if (editor_) editor_(request, reply);
  if (!reply.status.isNull()) {
    target = "/onStatus";
    return reply.status;
  }
  if (reply.absent) return {};
  auto list = messages.make("x");
  (*list)["dtos"] = std::move(reply.objects);
  return list;
}

Gateway::Calls Gateway::read(platform::ByteView packet) const {
  // The game sends one call in a packet. All calls of a packet are answered without a pause for others.
  constexpr std::size_t MOST_CALLS = 1;
  // Much more than an honest packet of that length needs. Only reports are longer than 64 kB, and they consist
  // of long texts, which take no more memory than they have bytes.
  const std::size_t memory =
      (128 << 10) + 16 * std::min<std::size_t>(packet.size(), 64 << 10) + packet.size();
  return platform::readRemoting(packet, messages.aliases(), {MOST_CALLS, {memory, memory}});
}

platform::Bytes Gateway::answer(const Calls& calls, int times) const {
  std::vector<RemotingMessage> answers;
  for (const auto& call : calls) {
    std::string target = "/onResult";
    Value body;
    try {
      if (call.target != "executor.execute") throw Error("no such method: " + call.target);
      body = handle(call.body, target);
    } catch (const std::exception& error) {
      target = "/onStatus";
      body = Value::Record{{"code", "Server.Processing"}, {"message", error.what()}};
    }
    for (int i = 0; i < times; ++i) answers.push_back({call.response + target, "", body});
  }
  return platform::writeRemotingAnswers(answers, messages.aliases());
}

}  // namespace host
