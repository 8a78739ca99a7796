/*
 * Packs calls and answers into AMF packets, unpacks such packets, and makes a call by sending its
 * packet as an HTTP POST. A packet is a version, a list of headers and a list of messages, and
 * each message has two names, a length and a value. `callRemote` names its only message "/1" and
 * hands the HTTP answer to a `Call`, which reads the packet and looks for the message whose target
 * begins with that name. Damaged packets surface as exceptions while reading, and `Call` turns
 * these into an ordinary failed answer.
 */
#include "platform/net/remoting.h"

#include "platform/net/http.h"

namespace platform {

namespace {

// Markers of AMF0. The packet is written in this older format, and only the values in it are AMF3.
enum Amf0 : std::uint8_t {
  NUMBER = 0,
  BOOLEAN = 1,
  STRING = 2,
  OBJECT = 3,
  NOTHING = 5,
  UNDEFINED = 6,
  END = 9,
  LIST = 10,
  AMF3 = 17
};

// 16 MiB, in place of the 1 MiB that an `HttpRequest` allows by default.
constexpr std::size_t LARGEST_ANSWER = 16u << 20;
constexpr double SILENCE = 60;
// The depth starts at 0, so a value at depth 64 is still read and one at 65 throws. This bounds
// the recursion of `readOld`, whatever the packet says.
constexpr int DEEPEST = 64;

// Writes two bytes, the high one first: 0x0102 becomes 01 02. The check keeps a larger number from
// losing its upper bits, which would make the receiver read everything after it at the wrong
// place.
void writeShort(AmfOutput& out, std::size_t value) {
  if (value > 0xFFFF) throw Error("a text of the packet is too long");
  out.writeByte(static_cast<std::uint8_t>(value >> 8));
  out.writeByte(static_cast<std::uint8_t>(value));
}
void writeUtf(AmfOutput& out, std::string_view text) {
  writeShort(out, text.size());
  out.writeBytes(bytesOf(text));
}
std::size_t readShort(AmfInput& in) {
  // The high byte needs a statement of its own, because C++ does not fix which operand of `|` is
  // evaluated first.
  std::size_t high = in.readByte();
  return high << 8 | in.readByte();
}
std::string readUtf(AmfInput& in) { return std::string(textOf(in.readBytes(readShort(in)))); }

Value readOld(AmfInput& in, int depth = 0) {
  if (depth > DEEPEST) throw Error("the packet nests too deep");
  // Each value is charged to the budget before it is built, so many tiny values cannot take up far
  // more memory than the packet itself.
  in.spend(sizeof(Value));
  switch (in.readByte()) {
    case NUMBER:
      return in.readDouble();
    case BOOLEAN:
      return in.readBoolean();
    case STRING:
      return readUtf(in);
    case NOTHING:
    case UNDEFINED:
      return {};
    case AMF3:
      // From here on the value is in AMF3, and `readObject` reads all of it.
      return in.readObject();
    case LIST: {
      Value::List list;
      for (auto left = in.checkedCount(in.readInt()); left; --left) list.push_back(readOld(in, depth + 1));
      return list;
    }
    case OBJECT: {
      Value::Record record;
      // An object is a row of names and values. An empty name followed by the marker `END` closes
      // it, so the bytes 00 00 09 are its end.
      for (std::string name = readUtf(in); !name.empty(); name = readUtf(in)) {
        record.emplace_back(std::move(name), readOld(in, depth + 1));
      }
      if (in.readByte() != END) throw Error("an object of the packet does not end");
      return record;
    }
    default:
      throw Error("an unknown kind of value in the packet");
  }
}

/// Writes the value of one message, with a new `AmfOutput`. A used one would replace a repeated text by a
/// reference to an earlier message, which the receiver cannot follow.
Bytes writeBody(const Value& value, const AmfAliases& aliases, bool argument) {
  AmfOutput out(aliases);
  // The argument of a call is wrapped in an AMF0 list of length 1, which `argumentOf` removes on
  // the other side. Answers go without this list.
  if (argument) {
    out.writeByte(LIST);
    out.writeInt(1);
  }
  out.writeByte(AMF3);
  out.writeObject(value);
  return out.take();
}

Bytes writePacket(const std::vector<RemotingMessage>& messages, const AmfAliases& aliases, bool calls) {
  AmfOutput out(aliases);
  writeShort(out, 3);
  writeShort(out, 0);
  writeShort(out, messages.size());
  for (const auto& message : messages) {
    // The body is written first, into bytes of its own, because its length must stand before it in
    // the packet.
    Bytes body = writeBody(message.body, aliases, calls);
    writeUtf(out, message.target);
    writeUtf(out, message.response);
    out.writeInt(static_cast<std::int32_t>(body.size()));
    out.writeBytes(body);
  }
  return out.take();
}

// Headers are read only to get past them: a name, a flag, and a length with so many bytes of
// content. Without this the number of messages would be read from the wrong place.
void skipHeaders(AmfInput& in) {
  for (std::size_t left = readShort(in); left; --left) {
    readUtf(in);
    in.readBoolean();
    in.readBytes(in.readUnsignedInt());
  }
}

/// The arguments of a call come as a list. Returns the argument itself if there is only one.
Value argumentOf(Value body) {
  auto* list = body.list();
  return list && list->size() == 1 ? Value(list->front()) : body;
}

// Holds the caller's callback until the HTTP answer is there. `drop` gives the callback up.
struct Call : Job {
  explicit Call(Callback<const RemotingAnswer&> done) : done(std::move(done)) {}
  void drop() override { done = nullptr; }

  void answer(const HttpAnswer& http) {
    RemotingAnswer answer;
    if (http.ok()) {
      try {
        take(answer, readRemoting(http.body));
      } catch (const std::exception& error) {
        answer = {RemotingAnswer::CALL_FAILED, {}, error.what()};
      }
    } else {
      answer.outcome = outcomeOf(http);
      answer.text = http.errorText;
    }
    // This stands outside the `try`, so that an exception from the receiver is not mistaken for a
    // damaged packet.
    done(answer);
  }

  // Takes the first message that answers "/1", the response name that `callRemote` has sent, and
  // passes over messages with other targets. A packet without such a message counts as a failed
  // call.
  static void take(RemotingAnswer& answer, std::vector<RemotingMessage> messages) {
    for (auto& message : messages) {
      bool result = message.target == "/1/onResult";
      if (!result && message.target != "/1/onStatus") continue;
      answer.outcome = result ? RemotingAnswer::RESULT : RemotingAnswer::STATUS;
      answer.body = std::move(message.body);
      return;
    }
    throw Error("the packet holds no answer");
  }

  static RemotingAnswer::Outcome outcomeOf(const HttpAnswer& http) {
    if (http.outcome == HttpAnswer::SECURITY_ERROR) return RemotingAnswer::SECURITY_ERROR;
    if (http.outcome == HttpAnswer::ASYNC_ERROR) return RemotingAnswer::ASYNC_ERROR;
    // The order matters: without a connection the status is 0, and the last line would report an
    // `IO_ERROR` instead of `CONNECT_FAILED`.
    if (!http.connected) return RemotingAnswer::CONNECT_FAILED;
    return http.status >= 300 ? RemotingAnswer::CALL_FAILED : RemotingAnswer::IO_ERROR;
  }

  Callback<const RemotingAnswer&> done;
};

}  // namespace

Bytes writeRemotingCall(const RemotingMessage& call, const AmfAliases& aliases) {
  return writePacket({call}, aliases, true);
}

Bytes writeRemotingAnswers(const std::vector<RemotingMessage>& answers, const AmfAliases& aliases) {
  return writePacket(answers, aliases, false);
}

std::vector<RemotingMessage> readRemoting(ByteView packet, const AmfAliases& aliases, RemotingLimits limits) {
  AmfInput in(packet, aliases);
  readShort(in);  // protocol version
  skipHeaders(in);
  std::size_t count = readShort(in);
  if (count > limits.messages) throw Error("too many messages in a packet");
  std::vector<RemotingMessage> messages;
  for (; count; --count) {
    RemotingMessage message{readUtf(in), readUtf(in), {}};
    std::uint32_t length = in.readUnsignedInt();
    // Some servers send no length for a message's body. Then the body goes on until the end of the packet.
    ByteView body = in.readBytes(length == 0xFFFFFFFF ? in.bytesAvailable() : length);
    // Each body gets a new input, as each was written with a new output, so references within it
    // count from its own start. The budget is shared by all messages, so splitting the data into
    // many messages gains no room.
    AmfInput value(body, aliases, &limits.budget);
    // The marker must be looked at before the value is read, because afterwards an AMF0 list and
    // an AMF3 list look alike. An AMF3 answer that is a list with one element therefore stays a
    // list.
    bool call = !body.empty() && body[0] == LIST;
    message.body = readOld(value);
    if (call) message.body = argumentOf(std::move(message.body));
    messages.push_back(std::move(message));
  }
  return messages;
}

std::string_view RemotingAnswer::code() const {
  if (outcome == CONNECT_FAILED) return "connect.failed";
  if (outcome == CALL_FAILED) return "call.failed";
  return {};
}

Ref<Job> callRemote(const std::string& gateway, const std::string& method, const Value& argument,
                    Callback<const RemotingAnswer&> done) {
  HttpRequest request{.url = gateway,
                      .post = writeRemotingCall({method, "/1", argument}),
                      .contentType = "application/x-amf",
                      .silenceTimeout = SILENCE,
                      .largestAnswer = LARGEST_ANSWER};
  auto call = std::make_shared<Call>(std::move(done));
  Http::ME->start(std::move(request),
                  {call.get(), [call](const HttpAnswer& answer) { call->answer(answer); }});
  return call;
}

}  // namespace platform
