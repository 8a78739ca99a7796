/*
 * Works out what the player sees of a chat message: whether it is displayed, unread or announced,
 * and how far it has got with the other members. These answers are not stored but computed on each
 * call from the message's time and the members' times and flags, so they change when a member's
 * record does. The chat is looked up first through ZuvController::ME, and without it the answer is
 * false, null or NOT_RECEIVED. An event is a message whose text is JSON, parsed when its fields
 * are read, and its action, target and object are then looked up in the parsed value.
 */
#include "varlo/features/chat/zuv_message.h"

#include <cmath>

#include "platform/data/json.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "varlo/features/chat/zuv_controller.h"

namespace varlo {

namespace {

/// `isAfter` and `isBefore` tell whether a member did something, such as reading the chat, after or before a
/// message was written. Both return false if the member never did it.
bool isAfter(const std::optional<Date>& mark, Date time) { return mark && mark->time > time.time; }
bool isBefore(const std::optional<Date>& mark, Date time) { return mark && mark->time < time.time; }

}  // namespace

// --- a member

void ZuvMember::consume(Flag flag) {
  // Removes one occurrence: "RD" without RESCUE becomes "D". restore() appends without looking, so
  // its caller must keep each flag single.
  if (auto at = flags_.find(flag); at != std::string::npos) flags_.erase(at, 1);
}

void ZuvMember::fields(Fields& f) {
  f.int32("chatId", chatId);
  f.object("user", zuser);
  // Other methods, such as me() and sort(), use zuser without a null check, so a member without a
  // user is refused here.
  if (!zuser) throw MorveskError("a member who is nobody");
  f.date("joined", joinTimestamp);
  f.date("received", receivedTimestamp);
  f.date("read", readTimestamp);
  f.date("exit", exitTimestamp);
  f.date("clear", clearTimestamp);
  f.boolean("admin", admin);
  f.boolean("muted", muted);
  f.boolean("blocked", blocked);
  f.text("flags", flags_);
}

std::string ZuvMember::toString() {
  return "ZMember[" + std::to_string(chatId) + "," + logText(zuser) + "," + (admin ? "A" : "") +
         (muted ? "M" : "") + (blocked ? "B" : "") + "]";
}

// --- a message

Ref<ZuvChat> ZuvMessage::chat() const {
  const auto& chats = ZuvController::ME->chats();
  if (!chats) return nullptr;
  return chatId == ZuvChat::NO_ID ? ZuvChatRef(chat_.get()).get() : chats->getChat(chatId);
}

void ZuvMessage::chat(ZuvChat& value) {
  chat_ = &value;
  chatId = value.chatId;
}

Ref<ZuvMember> ZuvMessage::member() const {
  auto in = chat();
  return in ? in->getMember(id) : nullptr;
}

Date ZuvMessage::localTime() const {
  // The offset is added to server time to get device time, so 1000 with an offset of -200 gives
  // 800.
  return {timestamp.time + ZuvController::ME->remoteProps().remoteTimeOffset};
}

bool ZuvMessage::me() const { return ZuvController::ME->isMe(id); }

bool ZuvMessage::unread() const {
  auto in = chat();
  if (!in || !in->me() || me() || !userGenerated()) return false;
  // A player who has never read the chat has no read time, and isBefore alone would then return
  // false.
  return (!in->me()->readTimestamp || isBefore(in->me()->readTimestamp, timestamp)) && shouldDisplay();
}

bool ZuvMessage::shouldDisplay() const {
  auto in = chat();
  if (!in || !in->me() || isAfter(in->me()->clearTimestamp, timestamp)) return false;
  // The player's own messages skip the checks below, so they stay visible after leaving or being
  // blocked. Clearing the chat hides them too.
  if (me()) return true;
  auto hides = [this](const Ref<ZuvMember>& member) {
    // A sender who is not in the member list hides nothing, so the message is still shown.
    return member && (member->blocked || isBefore(member->exitTimestamp, timestamp));
  };
  return !hides(in->me()) && !hides(member()) && !(in->contact() && in->contact()->isRefusedReceivedInvite());
}

bool ZuvMessage::shouldDispatchNotification() const {
  auto in = chat();
  if (!in || !in->me() || in->me()->muted || !in->me()->present()) return false;
  return !in->contact() || !in->contact()->invite || !in->contact()->invite->refusalTimestamp;
}

ZuvMessage::Tick ZuvMessage::resolveTick(const ZuvMember& member) const {
  if (isAfter(member.joinTimestamp, timestamp)) return NOT_RECEIVED;
  if (isAfter(member.readTimestamp, timestamp)) return READ;
  return isAfter(member.receivedTimestamp, timestamp) ? RECEIVED_NOT_READ : NOT_RECEIVED;
}

ZuvMessage::Tick ZuvMessage::resolveDeliveryTick() const {
  auto in = chat();
  if (!in) return NOT_RECEIVED;
  // The minimum below relies on the order of Tick, from NOT_RECEIVED up to READ. One member at
  // RECEIVED_NOT_READ among readers gives RECEIVED_NOT_READ. If nobody counts, READ remains.
  Tick tick = READ;
  for (const auto& member : in->members) {
    bool counts = member != in->me() && (in->contact() ? !member->blocked : member->present()) &&
                  !isAfter(member->joinTimestamp, timestamp);
    if (counts) tick = std::min(tick, resolveTick(*member));
  }
  return tick;
}

bool ZuvMessage::equals(const ZuvMessage& other) const {
  constexpr double NEAR = 10 * Statics::SECOND;
  return id == other.id && text == other.text &&
         (std::abs(timestamp.time - other.timestamp.time) < NEAR || me());
}

void ZuvMessage::fields(Fields& f) {
  // Goes through an optional because the field may be absent; the timestamp then becomes a default
  // Date.
  std::optional<Date> time = timestamp;
  f.int32("chatId", chatId);
  f.text("sender", id);
  f.secret().text("text", text);
  f.date("timestamp", time);
  timestamp = time.value_or(Date());
}

std::string ZuvMessage::toString() {
  return "ZMessage[" + std::to_string(chatId) + "," + id + ",#" + std::to_string(text.size()) + "]";
}

// --- an event

std::string ZuvMetaMessage::createSpecialText(int action, const ZuvUser* target, const std::string& text) {
  Value::Record json{{"a", action}};
  // An absent target or an empty text leaves its key out, and the getters then return null and "".
  if (target) json.emplace_back("t", target->id());
  if (!text.empty()) json.emplace_back("m", text);
  return writeJson(json);
}

void ZuvMetaMessage::setJsonText(const std::string& json) {
  auto parsed = readJson(json);
  valid_ = parsed.has_value();
  json_ = parsed.value_or(Value());
  // Only the size is logged, because the text is private. json_ is now an empty value, so the
  // message has no action or text of its own.
  if (!valid_) Utils::log("BAD JSON:: #" + std::to_string(json.size()));
}

int ZuvMetaMessage::action() const {
  const Value& number = json_["a"];
  // A missing or fractional number, such as 7.5, gives 0, which is no Action because they start at
  // 1.
  return number.isNumber() && number.toNumber() == number.toInt() ? number.toInt() : 0;
}

Ref<ZuvMember> ZuvMetaMessage::target() const {
  auto in = chat();
  return in && !json_["t"].isNull() ? in->getMember(json_["t"].toText()) : nullptr;
}

std::string ZuvMetaMessage::message() const { return json_["m"].text() ? *json_["m"].text() : ""; }

std::optional<std::string> ZuvMetaMessage::object() const {
  // Numbers come back as text too, which lets checkMyGift compare the object with an item number.
  return json_["o"].isNull() ? std::nullopt : std::optional(json_["o"].toText());
}

void ZuvMetaMessage::fields(Fields& f) {
  ZuvMessage::fields(f);
  // When writing, the text is already the JSON and goes out unchanged.
  if (!f.reading()) return;
  setJsonText(text);
  if (undelivered()) text = message();  // for the player it is a plain text
}

std::string ZuvMetaMessage::toString() {
  return "ZMetaMessage[" + std::to_string(action()) + "," + logText(target()) + ",#" +
         std::to_string(message().size()) + "]";
}

}  // namespace varlo
