// Invitations, rescues and bounties.

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/money/main_stats.h"
#include "domain/player/player_info.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "varlo/features/chat/zuv_controller.h"

namespace varlo {

namespace {

// Both limits are inclusive. The length is in UTF-16 units, so an emoji outside the basic plane
// counts as two.
void requireInviteText(const std::string& message) {
  auto length = static_cast<int>(utf16Length(message));
  if (length < ZuvController::MIN_INVITE_TEXT_LENGTH || length > ZuvController::MAX_TEXT_LENGTH) {
    throw MorveskError("a text of " + std::to_string(length));
  }
}

void requireFlag(const ZuvContact& contact, ZuvMember::Flag flag) {
  // The error shows the flag as its letter, so a missing RESCUE reads "no flag R".
  if (!contact.friendMember()->has(flag))
    throw MorveskError(std::string("no flag ") + static_cast<char>(flag));
}

}  // namespace

// --- invitations

bool ZuvController::canInviteAny() const {
  // False while chats_ is null, because all three counts come from it.
  return chats_ && chats_->getPendingSentInviteCount() <= MAX_PENDING_INVITES &&
         chats_->getRefusedSentInviteCount() <= MAX_REFUSED_INVITES &&
         chats_->getContactsCount() <= MAX_TOTAL_CONTACTS_FOR_ALLOWING_INVITES;
}

bool ZuvController::hasContacts() const {
  // A contact list in which nobody takes gifts also gives false.
  return chats_ && std::ranges::any_of(chats_->contacts(), [](const auto& one) { return one->takesGifts(); });
}

// Null also while chats_ is null, so a null result alone does not prove that the player is no
// contact.
Ref<ZuvContact> ZuvController::getContact(const UserInfo& player) const {
  return chats_ ? chats_->retrieveContact(player) : nullptr;
}

void ZuvController::invite(const Ref<UserInfo>& player, const std::string& message,
                           Callback<bool, bool> callback) {
  inviteZuvUser(player ? ZuvUser2::create(player) : nullptr, message, std::move(callback));
}

// All checks come before anything is stored, so a throw leaves an invitation already under way,
// and its callback, untouched.
void ZuvController::inviteZuvUser(const Ref<ZuvUser>& user, const std::string& message,
                                  Callback<bool, bool> callback) {
  if (!user) throw MorveskError("nobody to invite");
  requireInviteText(message);
  if (pendingInvite() || !callback) throw MorveskError("inviteCallback is not null");
  inviteCallback_ = std::move(callback);
  invitation_ = make<ZuvInvitation>();
  invitation_->invite = make<ZuvInvite>(user, message);
  // This can run after the invitation has been ended or replaced. The comparison lets it close
  // just its own invitation, so a newer one keeps its callback.
  send(invitation_, {this, [this, own = Weak<ZuvInvitation>(invitation_)] {
                       if (own && own.get() == invitation_.get()) endInvitation(false, false);
                     }});
}

void ZuvController::endInvitation(bool passed, bool answered) {
  invitation_ = nullptr;
  // The exchange empties the slot before the call, so an invitation started from inside the
  // callback is not wiped out afterwards.
  std::exchange(inviteCallback_, {})(passed, answered);
}

void ZuvController::answerInvitation(const ZuvContact& contact, bool accept) {
  // An invitation that the player has sent cannot be answered here, only one received.
  if (!contact.invite || !contact.invite->received()) throw MorveskError("not the invitee");
  auto request = make<ZuvInvitationAnswer>();
  request->chatId = contact.chatId;
  request->accept = accept;
  sendDeed(request);
}

std::string ZuvController::link(const std::string& marker) const {
  constexpr std::string_view PLACE = "User_invite";
  std::string address = Utils::props().asString("onelink");
  // With the marker "ab" and the platform id "x", the placeholder becomes "abx". An address
  // without the placeholder stays as it is.
  if (auto at = address.find(PLACE); at != std::string::npos) {
    address.replace(at, PLACE.size(),
                    marker + std::string(MorveskContext::ME->platformServices()->platform().id()));
  }
  // The address must already have a query, because "&" only continues one. Player 12 with the chat
  // id "34" gives "&c=12,34".
  return address + "&c=" + std::to_string(PlayerInfo::ME->pid()) + "," + myself_->id();
}

// --- rescues and bounties

void ZuvController::setFlag(const ZuvChatRef& contact, ZuvMember::Flag flag, bool on) {
  auto chat = contact.get();
  // Requests call this when they end, and the chat may be gone by then.
  if (!chat) return;
  auto member = chat->friendMember();
  // Each flag of a friend stands for one reward. Do not add the same flag twice, or the reward could be given
  // twice.
  if (on && member->has(flag)) return;
  if (on) {
    member->restore(flag);
  } else {
    member->consume(flag);
  }
  services_->notifyMember(chat, member);
  services_->resort(chats_);
}

void ZuvController::rescue(const ZuvContact& contact, const std::string& message, Callback<bool> ended) {
  // Both checks throw before the request is sent or the flag is consumed.
  requireFlag(contact, ZuvMember::RESCUE);
  requireInviteText(message);
  auto request = make<ZuvRescue>(contact);
  request->message = message;
  request->money = make<StatsMoney>(remoteProps_->rescueMoney);
  ZuvChatRef chat(&contact);
  send(request, {this, [this, chat, ended = std::move(ended)](bool answered) {
                   // The flag is consumed while the request is under way, so a second rescue of
                   // this friend throws in requireFlag. A failed request gives the flag back.
                   if (!answered) setFlag(chat, ZuvMember::RESCUE, true);
                   ended(answered);
                 }});
  setFlag(chat, ZuvMember::RESCUE, false);
}

void ZuvController::claim(const ZuvContact& contact, bool invite) {
  auto flag = invite ? ZuvMember::INVITE_BOUNTY : ZuvMember::BOUNTY;
  requireFlag(contact, flag);
  // There is a single claim_, so a second claim is logged and dropped while one is under way.
  if (claimingBounty()) return Utils::logError(MorveskError("sendingBounty true"), false);
  // The kind is part of the key: a booked pair ("42", true) blocks the invite bounty of friend 42,
  // but not the ordinary one.
  if (std::ranges::count(bookedBounties_, std::pair(contact.friendMember()->zuser->id(), invite))) return;
  claim_ = make<ZuvBounty>(contact);
  claim_->invite = invite;
  ZuvChatRef chat(&contact);
  send(claim_, {this, [this, chat, flag, own = Weak<ZuvBounty>(claim_)](bool answered) {
                  // If onBountyCollect came first, it has already cleared claim_. Then the reward
                  // is paid, and the flag must not come back.
                  if (!own || own.get() != claim_.get()) return;
                  claim_ = nullptr;
                  if (answered) return;
                  setFlag(chat, flag, true);
                  services_->notifyActionLost();
                }});
  setFlag(chat, flag, false);
}

void ZuvController::onBountyCollect(const Ref<ZuvBountyCollect>& reply) {
  // Taking the claim out first means that a repeated reply finds null and adds no money again.
  auto claimed = std::exchange(claim_, nullptr);
  if (!claimed) return;
  StatsMoney money = reply->invite ? remoteProps_->inviteMoney : remoteProps_->bountyMoney;
  hud()->addLockedMoney(money.action, money, true);
  // Remember this reward until the server has booked it. If the chats are loaded before that, they offer the
  // reward again, and the player could collect it twice.
  std::pair bounty(claimed->friendUser->id(), claimed->invite);
  // The entry goes in before the callback that erases it is registered, so it cannot be left
  // behind even if that callback runs at once.
  bookedBounties_.push_back(bounty);
  MainStats::ME->whenDelivered({this, [this, bounty] { std::erase(bookedBounties_, bounty); }});
  services_->notifyBountyCollect(money, reply->invite);
}

// --- through the social network

void XInviteController::initiate() {
  // services_ also marks that the setup is done, so the command is registered once however often
  // this is called.
  if (services_) return;
  services_ = hud()->getZuvClientServices();
  dsource_ = services_->getZuvRemoteDataSource();
  // A missing source is only logged. request() and onInvited() test dsource_ themselves and then
  // send nothing.
  if (!dsource_) Utils::log("dsource cannot be null");
  services_->getZuvDataHandler().registerCommand<XInvitableFriends>(
      this, [this](const Ref<XInvitableFriends>& friends) { services_->notifyInvitableFriends(friends); });
}

void XInviteController::request() {
  if (dsource_) dsource_->send(make<XInvitableFriendsRequest>());
}

void XInviteController::notifyInvites(const std::vector<std::string>& ids) {
  MorveskContext::ME->platformServices()->sendRequestToFriend({this, &XInviteController::onInvited}, ids,
                                                              "inviteFriends", "InviteFriend");
}

/// Called when the social network's dialog for inviting friends has closed. `answer` has the ids of the
/// invited friends. There are none if the player has cancelled.
void XInviteController::onInvited(const Value& answer) {
  const auto* asked = answer["to"].list();
  if (!asked || asked->empty() || !dsource_) return;
  auto notification = make<XInviteNotification>();
  // Ids are turned into text, so a numeric 42 is sent as "42".
  for (const auto& id : *asked) notification->ids.push_back(id.toText());
  dsource_->send(notification);
}

}  // namespace varlo
