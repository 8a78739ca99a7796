#include "varlo/hud/support/quibo_chat_item.h"

#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/features/support/quibo_chat.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/parts/emoticons.h"
#include "varlo/hud/support/quibo_conversation.h"

namespace varlo {

void QuiboChatItem::draww() {
  ChatRow::draww();
  auto portrait = addImage("avatar-support", {{X, PHOTO_X}, {Y, (rowHeight() - photoSize()) / 2}});
  portrait->scale(photoSize() / portrait->width());
  labelName->text(Dictio::get("supportAvatar"));
  event_ = addText(ChatLayout::width() - TEXT_X - RIGHT, rowHeight() / 2 - 1, "", Fonts::PTSANS,
                   Lettering::lines(ChatLayout::byHand(18, 21), {ChatLayout::FAINT, 0}),
                   {{H_ALIGN, "left"}, {LEADING, 0}, {X, TEXT_X}, {Y, middle() - 5}});
}

void QuiboChatItem::setInfos(const QuiboChat& chat) {
  int unread = chat.unreadMessages();
  // The row shows only the newest item of the chat. A report such as "message received" must not hide an
  // unread message.
  auto shown = unread > 0 ? chat.lastShown() : chat.messages.empty() ? nullptr : chat.messages.back();
  auto* event = dynamic_cast<QuiboMetaMessage*>(shown.get());
  labelName->fontName(unread > 0 ? Fonts::PTSANS_BOLD : Fonts::PTSANS);
  phrase->color(unread > 0 ? 0x007916 : ChatLayout::FAINT);
  writeLine(*phrase, shown && !event ? previewOf(chat, *shown) : "",
            showUnread(unread, COLOR_UNREAD) - TEXT_X - 8);
  event_->text(event ? textOf(event->meta) : "");
  time->text(shown ? ChatTime::brief(shown->localTime()) : "");
}

/// The text that the row shows for the last message, with the name of its author. Messages from support need
/// no name, because the row has it already.
std::string QuiboChatItem::previewOf(const QuiboChat& chat, const QuiboAbstractMessage& message) {
  std::string name = message.moderator ? "" : chat.uinfo->name();
  return (name.empty() ? "" : name + ": ") + EmoticonsZuv::convertToChar(message.text);
}

std::string QuiboChatItem::textOf(const Meta& event) {
  std::string text = QuiboConversation::systemText(event);
  return text.empty() ? Dictio::get("quiboReceiveNotification") : text;
}

}  // namespace varlo
