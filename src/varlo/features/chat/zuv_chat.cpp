/*
 * Keeps the player's chats, contacts as well as groups, and merges what the server sends into what
 * is already there. ZuvChats finds a chat by number or by friend; setChat replaces an older object
 * after keep has carried over its members and messages. In a chat, pushMessage keeps the messages
 * in order of time and rejects duplicates, and findMe caches the player's own member. Chats
 * without the player, and contacts without a friend, are removed, and other methods rely on that.
 * ZuvChatRef stores only an id and looks the chat up when asked.
 */
#include "varlo/features/chat/zuv_chat.h"

#include <algorithm>
#include <ranges>

#include "domain/shared_numbers.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "varlo/features/chat/zuv_controller.h"

namespace varlo {

// --- a chat

Ref<ZuvMember> ZuvChat::getMember(const std::string& userId) const {
  auto found =
      std::ranges::find_if(members, [&](const auto& member) { return member->zuser->id() == userId; });
  return found == members.end() ? nullptr : *found;
}

void ZuvChat::setMember(const Ref<ZuvMember>& member) {
  if (auto old = getMember(member->zuser->id())) {
    // The new object takes the old one's position; the list is sorted only when a member is added.
    std::ranges::replace(members, old, member);
  } else {
    members.push_back(member);
    members.sort();
  }
  // me_ points to one of the member objects. Without this call it could still point to the one
  // just replaced.
  findMe();
}

void ZuvChat::findMe() {
  auto found = std::ranges::find_if(members, &ZuvMember::me);
  me_ = found == members.end() ? nullptr : *found;
}

/// The server's answers may arrive in the wrong order. So a message that arrives now may have been written
/// before others that are in the list already.
bool ZuvChat::pushMessage(const Ref<ZuvMessage>& message) {
  // Walks back over the messages that are not older than the new one. With the times 10, 20, 20,
  // 30 and a new message at 20, place moves in front of 30 and stays there, so the new one follows
  // its equals. The walk still goes on through both messages at 20, because either could be the
  // same message. If all are older, the loop does not run and the message goes to the end.
  auto place = messages.end();
  for (auto at = messages.end(); at != messages.begin() && at[-1]->timestamp.time >= message->timestamp.time;
       --at) {
    if (at[-1]->same(*message)) return false;
    if (at[-1]->timestamp != message->timestamp) place = at - 1;
  }
  messages.insert(place, message);
  message->chat(*this);
  return true;
}

Ref<ZuvMessage> ZuvChat::lastTextMessage() const {
  for (const auto& message : std::views::reverse(messages)) {
    // Meta messages are skipped unless they are undelivered, so they normally affect neither the
    // unread state nor the time of the chat.
    auto* meta = dynamic_cast<const ZuvMetaMessage*>(message.get());
    if (!meta || meta->undelivered()) return message;
  }
  return nullptr;
}

std::optional<Date> ZuvChat::lastTextMessageTimestamp() const {
  auto last = lastTextMessage();
  return last ? std::optional(last->timestamp) : std::nullopt;
}

bool ZuvChat::unread() const {
  auto last = lastTextMessage();
  // A member without a read time has read nothing yet, so any such message counts as unread.
  // Without the player's own member the chat is never unread.
  return last && me_ && (!me_->readTimestamp || me_->readTimestamp->time < last->timestamp.time);
}

double ZuvChat::lastTextTime() const {
  auto last = lastTextMessageTimestamp();
  // A chat without such a message counts from the time the player joined.
  if (!last && me_) last = me_->joinTimestamp;
  return last.value_or(Date()).time;
}

std::pair<int, double> ZuvChat::place() const {
  enum { UNREAD, SPECIAL, ORDINARY, LEFT };
  // Pairs compare by the first number, then by the second; the time is negated so that later chats
  // get the smaller value. An unread chat at time 50 gives {0, -50} and comes before a special one
  // at 90 with {1, -90}. A chat that is out of the feed comes last even if it is special, but not
  // if it is unread.
  return {unread() ? UNREAD : outoffeed() ? LEFT : specialaction() ? SPECIAL : ORDINARY, -lastTextTime()};
}

void ZuvChat::keep(const ZuvChat& old) {
  // This chat's own members win over those of the old one; only missing users are taken over.
  // Messages present in both are rejected by pushMessage.
  for (const auto& member : old.members) {
    if (!containsUser(*member->zuser)) members.push_back(member);
  }
  members.sort();
  for (const auto& message : old.messages) pushMessage(message);
}

void ZuvChat::fields(Fields& f) {
  f.int32("chatId", chatId);
  f.objects("members", members);
  f.objects("messages", messages);
  if (!f.reading()) return;
  // Null entries must go first, because findMe and the member searches dereference every element.
  std::erase(members, nullptr);
  std::erase_if(messages, [](const auto& message) { return !message || !message->isValid(); });
  // Messages read from the server have not gone through pushMessage, so they learn their chat
  // here.
  for (const auto& message : messages) message->chat(*this);
  members.sort();
  findMe();
}

std::string ZuvChat::header() const {
  return std::to_string(chatId) + (specialaction() ? "S" : "") + (outoffeed() ? "O" : "") +
         " t=" + numberToText(lastTextTime());
}

std::string ZuvChat::messageCount() const {
  return messages.empty() ? "" : " #" + std::to_string(messages.size());
}

// --- a contact

void ZuvInvite::fields(Fields& f) {
  if (f.reading()) f.object("inviter", inviter);
  f.object("invitee", invitee);
  // The two directions differ: the message text is only written, while the inviter and the two
  // dates are only read.
  if (!f.reading()) return f.secret().text("message", message_);
  f.date("invited", inviteTimestamp);
  f.date("refused", refusalTimestamp);
}

Ref<ZuvMember> ZuvContact::friendMember() const {
  // The friend is the first member that is not the player's own object, so me_ must be up to date.
  auto found = std::ranges::find_if(members, [this](const auto& member) { return member != me(); });
  return found == members.end() ? nullptr : *found;
}

std::string ZuvContact::name() const { return friendMember() ? friendMember()->zuser->fullName() : ""; }

UserPicture ZuvContact::photo() const {
  return friendMember() ? friendMember()->zuser->picture() : UserPicture();
}

bool ZuvContact::specialaction() const {
  if (isPendingReceivedInvite()) return true;
  auto other = friendMember();
  return other && (other->birthday() || other->bounty() || other->inviteBounty() || other->rescuable());
}

void ZuvContact::fields(Fields& f) {
  ZuvChat::fields(f);
  f.object("invite", invite);
}

std::string ZuvContact::toString() {
  return "ZuvContact[" + header() + " " + logText(friendMember()) + messageCount() + "]";
}

// --- a group

void ZuvGroup::fields(Fields& f) {
  ZuvChat::fields(f);
  f.text("name", name_);
  f.int32("icon", icon);
}

std::string ZuvGroup::toString() {
  return "ZG[" + header() + "," + name_ + "," + std::to_string(icon) + " " + std::to_string(members.size()) +
         messageCount() + "]";
}

// --- all of them

void ZuvProps::fields(Fields& f) {
  f.pairs("props", props_, [&f](std::string& key, Value& value) {
    f.text("", key);
    f.value("", value);
  });
}

Ref<ZuvChat> ZuvChats::getChat(int chatId, const ZuvUser* friendUser) const {
  auto found = std::ranges::find(chats, chatId, &ZuvChat::chatId);
  if (found != chats.end()) return *found;
  // A contact may exist before it has a chat number. If the caller names the friend, such a
  // contact receives the number here, and later searches by number find it. A contact that already
  // has another number is not returned.
  auto waiting = friendUser ? retrieveContact(friendUser->id()) : nullptr;
  if (!waiting || waiting->chatId != ZuvChat::NO_ID) return nullptr;
  waiting->chatId = chatId;
  return waiting;
}

bool ZuvChats::setChat(const Ref<ZuvChat>& chat) {
  // NO_ID is shared by all chats that still wait for a number, so it must not be used for a
  // search.
  Ref<ZuvChat> old = chat->chatId == ZuvChat::NO_ID ? nullptr : getChat(chat->chatId);
  bool unseen = !old;
  if (auto other = chat->friendMember(); !old && other) {
    auto waiting = retrieveContact(other->zuser->id());
    if (waiting && waiting->chatId == ZuvChat::NO_ID) {
      old = waiting;
      // A contact that was waiting for its number is not new to the player in itself. It counts as
      // unseen only if it had no messages and the new version brings some from another member.
      unseen = old->messages.empty() && chat->hasOtherMemberMessages();
    }
  }
  if (old) {
    // The old content must be merged before the old object leaves the list.
    chat->keep(*old);
    std::ranges::replace(chats, old, chat);
  } else {
    chats.insert(chats.begin(), chat);
  }
  dropForeignChats();
  return unseen;
}

void ZuvChats::top(const Ref<ZuvChat>& chat) {
  auto found = std::ranges::find(chats, chat);
  // Moves the chat to the front and keeps the order of the others: with a, b, c, d, topping c
  // gives c, a, b, d.
  if (found != chats.end()) std::rotate(chats.begin(), found, found + 1);
}

// After this, each contact in the list has a friend member. contactIds,
// getInvitableContactsForGroup and the search by UserInfo dereference it without a check.
void ZuvChats::dropForeignChats() {
  auto dropped = std::erase_if(chats, [](const auto& chat) {
    return !chat || !chat->me() || (chat->contact() && !chat->friendMember());
  });
  if (dropped > 0) Utils::wraplog("chats that are not the player's: " + std::to_string(dropped));
}

std::vector<Ref<ZuvContact>> ZuvChats::contacts() const {
  std::vector<Ref<ZuvContact>> found;
  for (const auto& chat : chats) {
    if (chat->contact()) found.push_back(std::static_pointer_cast<ZuvContact>(chat));
  }
  return found;
}

Ref<ZuvContact> ZuvChats::retrieveContact(const UserInfo& player) const {
  for (const auto& contact : contacts()) {
    if (contact->friendMember()->zuser->equals(player)) return contact;
  }
  return nullptr;
}

Ref<ZuvContact> ZuvChats::retrieveContact(const std::string& userId) const {
  for (const auto& chat : chats) {
    auto other = chat->friendMember();
    // The cast relies on friendMember being set for contacts only.
    if (other && other->zuser->id() == userId) return std::static_pointer_cast<ZuvContact>(chat);
  }
  return nullptr;
}

std::vector<std::string> ZuvChats::contactIds() const {
  std::vector<std::string> ids;
  for (const auto& contact : contacts()) ids.push_back(contact->friendMember()->zuser->id());
  return ids;
}

/// The list of contacts includes players who have not accepted an invitation. They cannot be added to groups,
/// and neither can blocked friends. Who has left the group can be added again.
std::vector<Ref<ZuvContact>> ZuvChats::getInvitableContactsForGroup(const ZuvGroup* group) const {
  auto found = contacts();
  std::erase_if(found, [group](const auto& contact) {
    auto other = contact->friendMember();
    auto member = group ? group->getMember(other->zuser->id()) : nullptr;
    // Without a group, member is null and only the conditions on the contact itself count.
    return !contact->isContact() || contact->me()->blocked || other->blocked ||
           (member && (member->blocked || !member->exitTimestamp));
  });
  return found;
}

std::vector<Ref<ZuvGroup>> ZuvChats::getCommonGroups(const ZuvUser& user) const {
  std::vector<Ref<ZuvGroup>> found;
  for (const auto& chat : chats) {
    if (chat->group() && chat->containsUser(user)) found.push_back(std::static_pointer_cast<ZuvGroup>(chat));
  }
  return found;
}

int ZuvChats::countSentInvites(std::optional<Date> ZuvInvite::*time) const {
  // The caller chooses which date of the invite counts. The comparison is strict: an invite
  // exactly INVITES_COUNT_FOR_DAYS days old is no longer included.
  double since = ZuvController::ME->remoteProps().now().time - shared::INVITES_COUNT_FOR_DAYS * Statics::DAY;
  return static_cast<int>(std::ranges::count_if(contacts(), [&](const auto& contact) {
    const auto& invite = contact->invite;
    return invite && invite->sent() && ((*invite).*time).value_or(Date()).time > since;
  }));
}

void ZuvChats::dump() const {
  for (const auto& chat : chats) Utils::log(chat->toString());
  Utils::log(logText(props));
}

void ZuvChats::fields(Fields& f) {
  f.objects("chats", chats);
  f.object("props", props);
  if (!f.reading()) return;
  if (!props) throw MorveskError("chats without settings");
  dropForeignChats();
  // The sort is stable, so chats that compare as equal stay in the order in which they were
  // received.
  std::ranges::stable_sort(chats, [](const auto& one, const auto& other) { return one->sort(*other) < 0; });
}

ZuvChatRef::ZuvChatRef(const ZuvChat* chat) {
  if (!chat) return;
  // A contact is remembered by its friend, because its chat number may still be NO_ID and change
  // later. Other chats are remembered by number.
  if (auto other = chat->friendMember()) {
    friendId_ = other->zuser->id();
  } else {
    groupId_ = chat->chatId;
  }
}

Ref<ZuvChat> ZuvChatRef::get() const {
  const auto& all = ZuvController::ME->chats();
  // A reference made from null equals the default one and leads to no chat. Otherwise each call
  // searches again, so it finds the current object even after setChat has replaced the old one.
  if (!all || *this == ZuvChatRef()) return nullptr;
  return friendId_.empty() ? all->getChat(groupId_) : all->retrieveContact(friendId_);
}

}  // namespace varlo
