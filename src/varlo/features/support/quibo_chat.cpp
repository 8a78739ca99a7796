/*
 * Turns what the support server sends into one conversation in order of time, and answers
 * questions about it. Items of a loaded chat, and news that arrives later, go through push(),
 * which finds their place, drops repeats and lets read and received events mark the messages
 * before them. The unread count, the closed state and whether the chat is listed are then worked
 * out from these flags and events. The flags themselves are not among the fields that are read.
 */
#include "varlo/features/support/quibo_chat.h"

#include <algorithm>

#include "domain/texts/locale_manager.h"
#include "platform/data/json.h"
#include "qorbin/log/utils.h"
#include "qorbin/time/timestamp.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/support/quibo_controller.h"

namespace varlo {

void QuiboReply::fields(Fields& f) {
  Value spare;
  if (f.reading()) f.value("", spare);
}

// --- items

bool QuiboAbstractMessage::mine() const {
  // On a moderator's device a moderator's item makes both tests true; on the player's device the
  // player's item makes both false. Mixed results mean that the other side wrote it.
  return (moderator != nullptr) == (QuiboController::ME->meAsModerator() != nullptr);
}

Date QuiboAbstractMessage::localTime() const {
  if (!timestamp) return Timestamp().asDate();
  return {timestamp->time + ZuvController::ME->remoteProps().remoteTimeOffset};
}

void QuiboAbstractMessage::fields(Fields& f) {
  QuiboReply::fields(f);
  f.int32("pid", pid);
  f.secret().text("text", text);
  f.date("timestamp", timestamp);
  // A time of zero or below counts as no time, and the negated test also drops NaN. push() then
  // appends the item at the end.
  if (timestamp && !(timestamp->time > 0)) timestamp.reset();
  f.object("moderator", moderator);
}

void QuiboMessage::fields(Fields& f) {
  QuiboAbstractMessage::fields(f);
  // Needs the moderator, so the base must be read first. Own messages start as read and are not
  // counted as unread.
  if (f.reading()) readLocal = mine();
}

std::string QuiboMessage::toString() {
  return "QuiboMessage[" + std::to_string(pid) + "," + (moderator ? "moderator" : "player") + ",#" +
         std::to_string(text.size()) + "]";
}

Meta Meta::from(std::string_view json) {
  // The events of a support ticket, and their names in JSON.
  constexpr std::pair<const char*, Payload> KEYS[] = {{"kickoff", KICKOFF},   {"zip", ZIPPING},
                                                      {"read", READ},         {"receive", RECEIVE},
                                                      {"resolved", RESOLVED}, {"reopened", REOPENED}};
  Value all = readJson(json).value_or(Value());
  Meta meta;
  for (auto [key, payload] : KEYS) {
    const Value& own = all[key];
    if (!own.record()) continue;
    auto text = [&](const char* name) { return own[name].text() ? *own[name].text() : ""; };
    // The loop goes on after a match, so if several keys hold records, the last one in KEYS wins.
    meta = {payload, text("subject"), text("primary"), text("secondary"), own["rating"].toInt()};
  }
  return meta;
}

void QuiboMetaMessage::fields(Fields& f) {
  QuiboAbstractMessage::fields(f);
  if (f.reading()) meta = Meta::from(text);
}

std::string QuiboMetaMessage::toString() {
  return "QuiboMetaMessage[" + std::to_string(pid) + "," + std::to_string(meta.payload) + "]";
}

Meta::Payload payloadOf(const QuiboAbstractMessage& item) {
  auto* event = dynamic_cast<const QuiboMetaMessage*>(&item);
  return event ? event->meta.payload : Meta::NONE;
}

// --- the chat

bool QuiboChat::push(const Ref<QuiboAbstractMessage>& item) {
  // Answers may arrive in any order, so find the item's place by its time. Two answers may contain the same
  // item, so do not add an item that the list has already.
  std::size_t place = messages.size();
  // Searches from the newest end. With times 10, 20, 20, 30 and a new item at 20, the place moves
  // to 3, both equal items are compared with it, and 10 ends the search, so it goes in after its
  // equals. An item without a time is appended without this comparison.
  for (auto at = place; at > 0 && item->timestamp; --at) {
    const auto& older = *messages[at - 1];
    if (!older.timestamp || older.timestamp->time < item->timestamp->time) break;
    if (older.timestamp->time > item->timestamp->time) place = at - 1;
    if (older.timestamp == item->timestamp && older.text == item->text && older.mine() == item->mine())
      return false;
  }
  auto payload = payloadOf(*item);
  if (payload == Meta::READ) {
    // Our own READ event covers what the other side wrote, and the other side's covers what we
    // wrote. Messages after the event's place are not touched.
    if (item->mine()) {
      mark(place, false, &QuiboMessage::readLocal);
    } else {
      mark(place, true, &QuiboMessage::readRemote);
    }
  }
  if (payload == Meta::RECEIVE && !item->mine()) mark(place, true, &QuiboMessage::receivedRemote);
  messages.insert(messages.begin() + static_cast<std::ptrdiff_t>(place), item);
  return true;
}

void QuiboChat::mark(std::size_t before, bool mine, bool QuiboMessage::*flag) {
  while (before > 0) {
    auto* message = dynamic_cast<QuiboMessage*>(messages[--before].get());
    // The exchange sets the flag and tells whether it was set before. The walk ends at the first
    // message that had it, so a repeated event does not go through the whole history.
    if (message && message->mine() == mine && std::exchange(message->*flag, true)) return;
  }
}

int QuiboChat::unreadMessages() const {
  return static_cast<int>(std::ranges::count_if(messages, [](const auto& item) {
    auto* message = dynamic_cast<QuiboMessage*>(item.get());
    return message && !message->readLocal;
  }));
}

bool QuiboChat::hasMessageToNotifyRead() const { return unreadMessages() > 0; }

bool QuiboChat::zipped() const {
  // A message after the closing becomes the last shown item, so the ticket no longer counts as
  // closed.
  auto last = lastShown();
  return last && payloadOf(*last) == Meta::ZIPPING;
}

Ref<QuiboAbstractMessage> QuiboChat::lastShown() const {
  auto found = std::find_if(messages.rbegin(), messages.rend(), [](const auto& item) {
    auto payload = payloadOf(*item);
    return dynamic_cast<QuiboMessage*>(item.get()) || payload == Meta::KICKOFF || payload == Meta::ZIPPING;
  });
  return found == messages.rend() ? nullptr : *found;
}

bool QuiboChat::shouldDisplay() const { return lastShown() && (!zipped() || unreadMessages() > 0); }

void QuiboChat::fields(Fields& f) {
  QuiboReply::fields(f);
  f.object("uinfo", uinfo);
  std::string code;
  f.text("locale", code);
  f.int32("priority", priority);
  f.int32("access", access);
  std::vector<Value> items;
  f.values("items", items);
  if (!f.reading()) return;
  // pid() dereferences the player, so a chat without one must not get through.
  if (!uinfo) throw MorveskError("a support chat without its player");
  locale = LocaleManager::ME->resolve(code);
  for (const auto& value : items) {
    // Pushing the items one by one sorts them and applies the events among them.
    if (auto item = value.object<QuiboAbstractMessage>()) push(item);
  }
}

std::string QuiboChat::toString() {
  return "QuiboChat[" + std::string(locale ? locale->code : "null") + "," + logText(uinfo) + "," +
         std::to_string(priority) + "," + std::to_string(access) + "," + std::to_string(messages.size()) +
         "]";
}

}  // namespace varlo
