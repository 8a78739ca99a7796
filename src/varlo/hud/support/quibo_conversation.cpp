/*
 * Turns the support chat of QuiboController into the lines of a conversation page. loadMessages()
 * fixes which messages count as unread, and compose() reuses that on later refreshes, so the mark
 * survives once they are reported as read. A sent message is kept in waitingMessages_ under its
 * receipt, to be settled when its status comes in.
 */
#include "varlo/hud/support/quibo_conversation.h"

#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "varlo/features/support/quibo_controller.h"
#include "varlo/hud/chat/feed/zuv_input.h"

namespace varlo {

namespace {
// An item without a timestamp counts as sent now.
double serverTimeOf(const QuiboAbstractMessage& item) { return item.timestamp.value_or(Date()).time; }
}  // namespace

void QuiboConversation::loadMessages() {
  const auto& chat = QuiboController::ME->chat();
  if (!chat) return;
  unreadMessages_ = 0;
  for (const auto& item : chat->messages) {
    auto* message = dynamic_cast<QuiboMessage*>(item.get());
    // The count is 0 only at the first unread message, so firstUnread_ keeps the time of that one.
    if (message && !message->readLocal && unreadMessages_++ == 0) firstUnread_ = serverTimeOf(*message);
  }
  open();
}

void QuiboConversation::forget() {
  waitingMessages_.clear();
  input->text("");
}

void QuiboConversation::compose(Script& script) {
  const auto& chat = QuiboController::ME->chat();
  if (!chat) return;
  script.unread = unreadMessages_;
  for (const auto& item : chat->messages) {
    if (auto* event = dynamic_cast<QuiboMetaMessage*>(item.get())) {
      if (auto text = systemText(event->meta); !text.empty()) script.add({FeedItem::SYSTEM, text});
      continue;
    }
    bool mine = item->mine();
    // Matches by text and server time, since no receipt is passed here.
    if (mine) waitingMessages_.arrived(item->text, serverTimeOf(*item));
    script.add({.text = item->text, .mine = mine}, item->localTime(),
               !mine && serverTimeOf(*item) >= firstUnread_);
  }
}

std::string QuiboConversation::systemText(const Meta& meta) {
  if (meta.payload == Meta::ZIPPING) return Dictio::get("quiboZipping");
  if (meta.payload != Meta::KICKOFF) return "";
  // The subject STORE looks up sup_sub_store; a subject without a text of its own falls back to
  // sup_sub_others.
  std::string subject = "sup_sub_" + lowerCase(meta.subject);
  return Dictio::get("quiboKickoff") + " " +
         Dictio::get(Dictio::contains(subject) ? subject : "sup_sub_others");
}

bool QuiboConversation::sendMessage(const std::string& text) {
  auto message = QuiboController::ME->post(text);
  if (message) waitingMessages_.add(message->receipt, message->text, message->localTime());
  return message != nullptr;
}

void QuiboConversation::notifyPostStatus(int receipt, bool delivered) {
  const auto& chat = QuiboController::ME->chat();
  // The newest item gives the server time for settling; without any items it is 0.
  waitingMessages_.settle(receipt, delivered,
                          chat && !chat->messages.empty() ? serverTimeOf(*chat->messages.back()) : 0);
  refresh();
}

}  // namespace varlo
