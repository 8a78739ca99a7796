#include "varlo/hud/support/quibo_chat_item.h"

#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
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
}

void QuiboChatItem::setInfos(const QuiboChat& chat) {
  auto last = chat.lastShown();
  int unread = chat.unreadMessages();
  std::string text;
  if (auto* event = dynamic_cast<QuiboMetaMessage*>(last.get())) {
    text = event->meta.payload == Meta::KICKOFF ? Dictio::get("quiboReceiveNotification")
                                                : QuiboConversation::systemText(event->meta);
  } else if (last) {
    // The name is that of who wrote it: the support's stands above already.
    std::string name = last->moderator ? "" : chat.uinfo->name();
    text = (name.empty() ? "" : name + ": ") + EmoticonsZuv::convertToChar(last->text);
  }
  labelName->fontName(unread > 0 ? Fonts::PTSANS_BOLD : Fonts::PTSANS);
  phrase->color(unread > 0 ? 0x007916 : ChatLayout::FAINT);
  writeLine(*phrase, text, showUnread(unread, COLOR_UNREAD) - TEXT_X - 8);
  time->text(last ? ChatTime::brief(last->localTime()) : "");
}

}  // namespace varlo
