/*
 * Draws the three panels that can stand above the chats. Each places its pictures and texts at
 * fixed heights, takes its full width from the chat's layout, and hands the handler from its
 * constructor to its single button. What a press does is therefore up to whoever makes the panel.
 */
#include "varlo/hud/chat/pages/list_headers.h"

#include "domain/texts/dictio.h"
#include "varlo/components/lettering.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/chat_layout.h"

namespace varlo {

void LoadFriendsItem::draww() {
  addImage("invite-boxfb", {{WIDTH, ChatLayout::width()}});
  if (withSun_) addImage("avatar-corval", {{X, 24}, {Y, 10}});
  // Beside the picture, the text and the button are centred on 440 to keep clear of it. Without it
  // they use the middle of the page.
  double middle = withSun_ ? 440 : ChatLayout::width() / 2.0;
  addText(560, 44, Dictio::upper("callFaceFriends"), Fonts::PTSANS_BOLD, Lettering::line(23, {0x002E55, 0}),
          Lettering::around(middle, 34));
  addComp<InviteFacebookButton>(Lettering::around(middle, 100), {{CLICK, pressed_}});
}

void InviteFriendsItem::draww() {
  double middle = ChatLayout::width() / 2.0;
  addQuad(ChatLayout::width(), 560, ChatLayout::PAPER);
  addImage("lista_invite");
  addImage("avatar-corval", Lettering::around(middle, 140));
  addText(640, 56, Dictio::upper("welcomeFriends"), Fonts::BOOGALOO, Lettering::line(36, {0x750D01, 0}),
          Lettering::around(middle, 250));
  addText(620, 120, Dictio::get("welcomeFriendsMessage"), Fonts::PTSANS,
          {{FONT_SIZE, 24}, {COLOR, 0xA4411F}, {AUTO_SCALE, true}}, Lettering::around(middle, 340));
  addComp<InviteFriendsButton>(Lettering::around(middle, 470), {{CLICK, pressed_}});
}

void InviteDidYouKnow::draww() {
  Props left{{H_ALIGN, "left"}};
  addQuad(ChatLayout::width(), 350, 0xFFF3DF);
  addText(640, 96, Dictio::upper("inviteHintMessage"), Fonts::BOOGALOO, Lettering::lines(32, {0xC25A06, 0}),
          left, {{X, 28}, {Y, 14}});
  addImage("invite-tutorialsala", {{X, 28}, {Y, 124}});
  addText(340, 30, Dictio::upper("listOptions"), Fonts::PTSANS_BOLD,
          Lettering::line(16, {ChatLayout::FAINT, 0}), left, {{X, 390}, {Y, 120}});
  addImage("invite-tutorialsala2", {{X, 390}, {Y, 160}});
  // The exchange gives the current `y` and then moves it on by 80, so the two hints stand at 158
  // and 238.
  for (int y = 158; const char* key : {"inviteHint2", "inviteHint3"}) {
    addText(280, 72, Dictio::upper(key), Fonts::PTSANS, Lettering::lines(21, {ChatLayout::INK, 0}), left,
            {{X, 462}, {Y, std::exchange(y, y + 80)}});
  }
  addComp(make<IconButton>("searchbar-x"), {{NAME, "closeBt"}, {X, ChatLayout::width() - 56}, {Y, 24}},
          {{CLICK, pressed_}});
}

}  // namespace varlo
