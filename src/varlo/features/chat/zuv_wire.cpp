/*
 * Defines how the chat's requests and replies are laid out on the wire. One `fields` method serves
 * both writing and reading, so the order of its calls is the format, and changing it breaks the
 * exchange with the server. Classes derived from ZuvRequest put the player in front by calling the
 * base method first. When a request is answered or fails, `end` passes the outcome to whoever set
 * `ended`.
 */
#include "varlo/features/chat/zuv_wire.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/player/player_annex.h"
#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "qorbin/log/tried.h"
#include "varlo/features/chat/zuv_controller.h"

namespace varlo {

// Each class travels under its short name, so a name here must stay the same as the one the server
// uses for that class.
void registerZuvClasses(AmfAliases& aliases) {
  aliases.add<ZuvLoad>("zl");
  aliases.add<ZuvPool>("zp");
  aliases.add<ZuvPost>("zs");
  aliases.add<ZuvChatAction>("zca");
  aliases.add<ZuvNewGroup>("zng");
  aliases.add<ZuvInvitation>("ziv");
  aliases.add<ZuvInvitationAnswer>("zia");
  aliases.add<ZuvProfileRequest>("zfr");
  aliases.add<ZuvRescue>("zrs");
  aliases.add<ZuvBounty>("zby");
  aliases.add<ZuvGift>("zgf");
  aliases.add<XInvitableFriendsRequest>("xifr");
  aliases.add<XInviteNotification>("xin");

  aliases.add<ZuvChats>("zcs");
  aliases.add<ZuvRecentActivities>("zu");
  aliases.add<ZuvLoadCall>("zlc");
  aliases.add<ZuvProfile>("zf");
  aliases.add<ZuvRemoteProperties>("zrp");
  aliases.add<ZuvBountyCollect>("zbyc");
  aliases.add<ZuvInvitationReply>("zir");
  aliases.add<ZuvProps>("zpp");
  aliases.add<XInvitableFriends>("xifs");

  aliases.add<ZuvContact>("zc");
  aliases.add<ZuvGroup>("zg");
  aliases.add<ZuvMember>("zm");
  aliases.add<ZuvMessage>("ze");
  aliases.add<ZuvMetaMessage>("zem");
  aliases.add<ZuvUser>("zr");
  aliases.add<ZuvUser2>("z2");
  aliases.add<ZuvInvite>("zi");
  aliases.add<XInvitableFriend>("xif");
}

// --- requests

void ZuvRequest::fields(Fields& f) {
  auto header = ZuvController::ME->myself();
  f.object("header", header);
}

void ZuvRequest::end(bool answered) {
  // The callback is moved out of the request, so it is told once and does not depend on the
  // request still existing. Posting it to the loop lets the current handling finish first.
  Loop::ME->post({Loop::ME.get(), [tell = std::exchange(ended, {}), answered] { tell(answered); }});
}

void ZuvAnnexRequest::fields(Fields& f) {
  ZuvRequest::fields(f);
  auto* services = MorveskContext::ME->platformServices();
  // Without platform services a null annex is sent, and the field keeps its place.
  auto annex = services ? services->createPlayerAnnex() : nullptr;
  f.object("annex", annex);
}

void ZuvPool::fields(Fields& f) {
  const auto& myself = ZuvController::ME->myself();
  std::string id = myself ? myself->id() : "";
  f.text("id", id);
  f.int32("count", count_);
  // The count is shared by all ZuvPool objects and rises only on writing, so successive polls
  // carry 0, 1, 2 and so on.
  if (f.writing()) ++count_;
}

ZuvPost::ZuvPost(const ZuvChat& chat, std::string text)
    : chatId(chat.chatId), text(std::move(text)), receipt(++receiptCount) {
  if (chatId != ZuvChat::NO_ID) return;
  if (!chat.friendMember()) throw MorveskError("bad post");
  friendUser = chat.friendMember()->zuser;
}

bool ZuvPost::check(const ZuvMessage& message) const {
  // A post to a friend without a chat id cannot know which id the server will give the chat, so
  // the text alone decides. An unset plainText equals no string.
  return (chatId == ZuvChat::NO_ID || chatId == message.chatId) &&
         (text == message.text || plainText == message.text);
}

void ZuvPost::fields(Fields& f) {
  ZuvRequest::fields(f);
  f.int32("chatId", chatId);
  f.secret().text("text", text);
  // The friend is present only without a chat id. chatId comes first, so a reader knows by then
  // whether to expect him.
  if (chatId == ZuvChat::NO_ID) f.object("friend", friendUser);
}

void ZuvChatAction::fields(Fields& f) {
  ZuvRequest::fields(f);
  f.int32("chatId", chatId);
  f.int32("code", code);
  // The code decides what follows it. MUTE ends here, BLOCK adds a user, and GROUP_EDIT adds the
  // name and then the icon.
  if (code == BLOCK || code == UNBLOCK || code == ADD) f.object("user", user);
  if (code == PROPS_UPDATE) f.object("props", props);
  if (code != GROUP_EDIT) return;
  f.text("name", name);
  f.int32("icon", icon);
}

void ZuvNewGroup::fields(Fields& f) {
  ZuvRequest::fields(f);
  f.text("name", name);
  f.int32("icon", icon);
  f.objects("users", users);
}

void ZuvInvitation::fields(Fields& f) {
  ZuvRequest::fields(f);
  f.object("invite", invite);
}

void ZuvInvitationAnswer::fields(Fields& f) {
  ZuvRequest::fields(f);
  f.int32("chatId", chatId);
  f.boolean("accept", accept);
}

void ZuvProfileRequest::fields(Fields& f) {
  ZuvRequest::fields(f);
  f.object("user", user);
}

void ZuvRescue::fields(Fields& f) {
  ZuvRequest::fields(f);
  f.int32("chatId", chatId);
  f.object("friend", friendUser);
  f.secret().text("message", message);
  f.object("money", money);
}

void ZuvBounty::fields(Fields& f) {
  ZuvRequest::fields(f);
  f.int32("chatId", chatId);
  f.object("friend", friendUser);
  f.boolean("invite", invite);
}

void ZuvGift::fields(Fields& f) {
  ZuvRequest::fields(f);
  f.int32("chatId", chatId);
  // The item stands between chat id and friend, unlike in ZuvRescue and ZuvBounty, where these two
  // are adjacent. Moving them into a shared base method would change this format.
  f.int32("item", item);
  f.object("friend", friendUser);
}

void XInviteNotification::fields(Fields& f) {
  ZuvRequest::fields(f);
  // The nested request is complete in itself and writes its own header and annex.
  auto next = make<XInvitableFriendsRequest>();
  f.texts("ids", ids);
  f.object("request", next);
}

// --- replies

void ZuvProfile::fields(Fields& f) {
  f.pairs("hash", hash, [&f](std::string& key, Value& value) {
    // Keys travel as untyped values, so a key that is not a string is turned into its text after
    // reading.
    Value any = key;
    f.value("", any);
    key = any.toText();
    f.secret().value("", value);
  });
}

Date ZuvRemoteProperties::now() const {
  return {static_cast<double>(DeviceClock::ME->now()) - remoteTimeOffset};
}

void ZuvRemoteProperties::fields(Fields& f) {
  for (StatsMoney* money : {&rescueMoney, &bountyMoney, &inviteMoney}) {
    // Reading goes into a copy, so an amount without an action is refused before it can replace
    // the current one.
    auto sent = make<StatsMoney>(*money);
    f.object("money", sent);
    if (!f.reading()) continue;
    if (!sent || !sent->action) throw MorveskError("money without an action");
    *money = *sent;
  }
  if (!f.reading()) return;
  // These three values are not used, but they must be read to reach the time behind them.
  for (int i = 0; i < 3; ++i) f.input().readBoolean();
  if (f.input().bytesAvailable() > 0) tried([&] { f.date("now", serverTime); });
  // If the device shows 10000 and the server sent 9400, the offset is 600, and now() returns 9900
  // when the device shows 10500. Without a server time the offset stays as it was.
  if (serverTime) remoteTimeOffset = static_cast<double>(DeviceClock::ME->now()) - serverTime->time;
}

void XInvitableFriend::fields(Fields& f) {
  f.text("id", id);
  f.text("firstName", firstName);
  f.text("lastName", lastName);
  f.text("pictureUrl", pictureUrl);
}

void XInvitableFriends::fields(Fields& f) {
  f.objects("friends", friends);
  std::erase(friends, nullptr);
}

}  // namespace varlo
