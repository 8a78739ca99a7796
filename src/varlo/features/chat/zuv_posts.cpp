// Sends the player's chat messages, and actions such as blocking a friend, to the server.

#include <algorithm>

#include "platform/data/unicode.h"
#include "qorbin/log/tried.h"
#include "varlo/features/chat/zuv_controller.h"

namespace varlo {

namespace {

// A chat with a single friend has a friendMember and passes at once. In a group, which has none,
// the player must be an admin, or the caller gets an exception before anything is sent.
void requireAdmin(const ZuvChat& chat) {
  if (!chat.friendMember() && !chat.me()->admin) throw MorveskError("not an admin");
}

}  // namespace

// --- texts

std::string ZuvController::adjust(std::string text) {
  constexpr const char* BLANKS = " \t\n\f\r";
  // For a text of blanks only, find_last_not_of returns npos, and npos + 1 wraps to 0, so
  // everything is erased. The next line then works on an empty string, which erase(0, npos)
  // accepts.
  text.erase(text.find_last_not_of(BLANKS) + 1);
  text.erase(0, text.find_first_not_of(BLANKS));
  // The ends are trimmed already, so this concerns breaks inside the text. Of each of the three
  // characters only the first is taken out, and no space replaces it: "a\nb" becomes "ab".
  for (char once : {'\n', '\t', '\r'}) {
    if (auto at = text.find(once); at != std::string::npos) text.erase(at, 1);
  }
  return text;
}

bool ZuvController::validate(std::string_view text, int maxLength) {
  // The length is counted in UTF-16 units, so a character outside the basic plane, such as most
  // emoji, counts as two. Refusing "{" keeps typed text apart from the JSON that postSpecial sends
  // without this check.
  return !text.empty() && utf16Length(text) <= static_cast<std::size_t>(maxLength) &&
         text.find('{') == text.npos;
}

// --- posts

Ref<ZuvMessage> ZuvController::post(const Ref<ZuvChat>& chat, const std::string& text) {
  auto shown = make<ZuvMessage>();
  shown->text = adjust(text);
  // The check runs on the adjusted text, so a message of blanks only is empty by now and is
  // refused.
  if (!available() || !validate(shown->text, MAX_TEXT_LENGTH)) return nullptr;
  // A missing chat, or a chat with neither an id nor a friend, throws in here. The caller then
  // gets null, as for an invalid text.
  bool sent = tried([&] {
    if (!chat) throw MorveskError("bad post");
    sendPost(make<ZuvPost>(*chat, shown->text), chat, *shown);
  });
  return sent ? shown : nullptr;
}

Ref<ZuvMetaMessage> ZuvController::postSpecial(const Ref<ZuvChat>& chat, int action, const ZuvUser* target,
                                               const std::string& text) {
  if (!available()) return nullptr;
  auto post = make<ZuvPost>(*chat, ZuvMetaMessage::createSpecialText(action, target, text));
  auto shown = make<ZuvMetaMessage>();
  // The server's copy may carry the JSON or only the readable part. The post keeps both, so that
  // ZuvPost::check can recognise either.
  post->plainText = shown->text = text;
  shown->setJsonText(post->text);
  sendPost(post, chat, *shown);
  return shown;
}

/// Sends a post. It counts as delivered only if the server returns a copy of it.
void ZuvController::sendPost(const Ref<ZuvPost>& post, const Ref<ZuvChat>& chat, ZuvMessage& shown) {
  shown.receipt = post->receipt;
  shown.chat(*chat);
  shown.id = myself_->id();
  shown.timestamp = remoteProps_->now();
  // The post must be pending before it is sent, because checkMyPost looks for it here when the
  // copy arrives. The request ends after the messages of its answer have been handled, so for a
  // delivered post settle(receipt, false) finds nothing more and stays silent.
  pendingPosts_.push_back(post);
  send(post, {this, [this, receipt = post->receipt] { settle(receipt, false); }});
}

bool ZuvController::checkMyPost(const ZuvMessage& message) {
  if (!message.me()) return false;
  // New posts are added at the back, so of two pending posts with the same text the older one is
  // settled first, and one copy settles one post.
  auto found = std::ranges::find_if(pendingPosts_, [&](const auto& post) { return post->check(message); });
  if (found == pendingPosts_.end()) return false;
  settle((*found)->receipt, true);
  return true;
}

void ZuvController::settle(int receipt, bool delivered) {
  auto is = [receipt](const auto& post) { return post->receipt == receipt; };
  // Only the call that removes the post reports it. The first outcome therefore counts, and later
  // calls with the same receipt do nothing.
  if (std::erase_if(pendingPosts_, is) > 0) services_->notifyZuvPostStatus(receipt, delivered);
}

// --- actions

void ZuvController::act(const ZuvChat& chat, ZuvChatAction::Code code, const Ref<ZuvUser>& user) {
  if (chat.chatId == ZuvChat::NO_ID) return;
  auto request = make<ZuvChatAction>(chat.chatId, code, user);
  if (code == ZuvChatAction::READ_NOTIFICATION) return send(request);
  sendDeed(request);
}

void ZuvController::block(const ZuvChat& chat, bool blocked, const Ref<ZuvUser>& user) {
  requireAdmin(chat);
  // Unblocking in a group goes through bringIn, which can check in the member list whether it
  // worked. Blocking, and both actions in a chat with one friend, go through act.
  if (!blocked && !chat.friendMember()) return bringIn(chat, ZuvChatAction::UNBLOCK, user);
  act(chat, blocked ? ZuvChatAction::BLOCK : ZuvChatAction::UNBLOCK, user);
}

/// Adds a member to a group, takes one in again, or lets the player join it again.
void ZuvController::bringIn(const ZuvChat& group, ZuvChatAction::Code code, const Ref<ZuvUser>& user) {
  // The check looks the member up by id when it runs, since the list may have changed by then. A
  // chat that no longer exists counts as success. An unblocked member needs only to be no longer
  // blocked, while for other codes he must be present.
  sendDeed(make<ZuvChatAction>(group.chatId, code, user), [chat = ZuvChatRef(&group), code, id = user->id()] {
    auto now = chat.get();
    auto member = now ? now->getMember(id) : nullptr;
    // who had also left by himself stays out when he is taken in again
    bool in = member && (code == ZuvChatAction::UNBLOCK ? !member->blocked : member->present());
    return !now || in;
  });
}

void ZuvController::createGroup(const std::string& name, int icon, const std::vector<Ref<ZuvUser>>& users,
                                Callback<bool, bool> ended) {
  if (name.empty() || icon == 0 || users.empty()) {
    throw MorveskError(name + ":" + std::to_string(icon) + ":" + std::to_string(users.size()));
  }
  auto request = make<ZuvNewGroup>();
  request->name = name;
  request->icon = icon;
  request->users = users;
  auto groups = [this] {
    return chats_ ? std::ranges::count_if(chats_->chats,
                                          [](const auto& chat) { return chat->group() && chat->me()->admin; })
                  : 0;
  };
  // The number of groups the player administers is taken before sending and compared at the end.
  // With 2 before and 3 after, `ended` gets true, true; if the server answers but the number is
  // still 2, it gets false, true.
  send(request, {this, [groups, before = groups(), ended = std::move(ended)](bool answered) {
                   ended(groups() > before, answered);
                 }});
}

void ZuvController::editGroup(const ZuvGroup& group, const std::string& name, int icon) {
  requireAdmin(group);
  auto request = make<ZuvChatAction>(group.chatId, ZuvChatAction::GROUP_EDIT);
  // Name and icon are both sent with each edit, so a caller who changes one must pass the current
  // value of the other.
  request->name = name;
  request->icon = icon;
  sendDeed(request);
}

// --- settings

void ZuvController::setPush(bool enabled) {
  if (!chats_) throw MorveskError("no chats");
  if (enabled == isPushEnabled()) return;
  chats_->props->push(enabled);
  sendProps();
}

void ZuvController::setInvitable(bool enabled) {
  if (!chats_) throw MorveskError("no chats");
  if (enabled == isInvitable()) return;
  chats_->props->invitable(enabled);
  sendProps();
}

void ZuvController::sendProps() {
  auto request = make<ZuvChatAction>(0, ZuvChatAction::PROPS_UPDATE);
  request->props = chats_->props;
  // This is a counter rather than a flag because a second change can be sent while the first is
  // under way. It then goes 1, 2, 1, 0, and reaches 0 only when both have ended.
  ++settingsUnderWay_;
  send(request, {this, [this](bool answered) {
                   --settingsUnderWay_;
                   if (answered) return;
                   line_.newsLost();  // load the settings that the server has
                   services_->notifyActionLost();
                 }});
}

}  // namespace varlo
