/*
 * Builds the menu of a chat in two phases. The constructor reads the chat and turns its condition
 * into a list of entries, and draww() later lays out that list without needing the chat. A tap on
 * an entry closes the menu and then hands the entry's action to the callback, while a tap
 * elsewhere on the dark cover only closes it.
 */
#include "varlo/hud/chat/window/options_menu.h"

#include "domain/texts/dictio.h"
#include "varlo/components/lettering.h"
#include "varlo/features/chat/zuv_chat.h"
#include "varlo/hud/chat/feed/bubbles.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

OptionsMenu::OptionsMenu(Kind kind, const ZuvChat& chat, Callback<TopBarAction> chosen)
    : profile_(kind == OptionsGroupProfile || kind == OptionsFriendProfile), chosen_(std::move(chosen)) {
  using enum TopBarAction;
  const Entry clear{"clearZuvMessages", CLEAR};
  bool muted = chat.me()->muted;
  if (auto other = chat.friendMember()) {
    Entry mute{muted ? "unmuteZuvChat" : "muteZuvChat", MUTE};
    Entry block{other->blocked ? "unblockZuvChat" : "blockZuvChat", BLOCK, true};
    entries_ = profile_ ? std::vector{mute, block} : std::vector{mute, clear, block};
  } else {
    Entry mute{muted ? "unmuteZuvGroup" : "muteZuvGroup", MUTE};
    // An exit timestamp means that the player has left the group, so the entry offers the way back
    // instead.
    Entry exit =
        chat.me()->exitTimestamp ? Entry{"rejoinZuvGroup", REJOIN, true} : Entry{"exitZuvGroup", EXIT, true};
    entries_ =
        profile_ ? std::vector{mute, exit} : std::vector{{"editZuvGroup", EDIT_GROUP}, mute, clear, exit};
  }
}

void OptionsMenu::draww() {
  Handler closes{this, &OptionsMenu::close};
  // The cover is added before the card, so that the card lies above it and its rows receive their
  // own taps.
  addComp<TouchableComponent>({{ENABLED, true}, {CLICK, closes}})
      ->addQuad(ChatLayout::width(), ChatLayout::height(), ChatLayout::DUSK, {{ALPHA, 0.25}});
  auto card = addComp<TouchableComponent>({{X, ChatLayout::width() - WIDTH - 6}, {Y, 5}});
  card->addComp<BubbleGround>()->shape(WIDTH, ROW * static_cast<int>(entries_.size()), 0xFFFFFF);
  int top = 0;
  // The exchange passes the old value and moves on by one row: 0, 66, 132.
  for (const auto& entry : entries_) addEntry(*card, entry, std::exchange(top, top + ROW));
  // Added after the rows, because the first row spans the full width and would otherwise lie over
  // this button.
  card->addComp(make<IconButton>("zuv-menu2"),
                {{NAME, "closeOptF"}, {X, WIDTH - 32}, {Y, 17}, {CLICK, closes}});
}

void OptionsMenu::addEntry(Component& card, const Entry& entry, int top) {
  constexpr int LEFT = 24, TEXT_WIDTH = WIDTH - LEFT - 52;
  auto row = card.addComp<TouchableComponent>({{Y, top}, {ENABLED, true}});
  // The transparent quad makes the whole row react to taps, not just its text.
  row->addQuad(WIDTH, ROW, 0, {{ALPHA, 0}});
  if (top > 0) row->addQuad(WIDTH - 2 * LEFT, 2, ChatLayout::RULE, {{X, LEFT}});
  // In the profile menus one colour serves all entries, and `grave` has no effect there.
  std::uint32_t ink = profile_ ? 0x8B2A0B : entry.grave ? 0xC70000 : 0x444444;
  row->addText(TEXT_WIDTH, ROW, Dictio::upper(entry.key), Fonts::PTSANS_BOLD, Lettering::line(25, {ink, 0}),
               {{H_ALIGN, "left"}, {X, LEFT}});
  row->CLICK.listen({this, [this, action = entry.action] {
                       close();
                       chosen_(action);
                     }});
}

void OptionsMenu::close() {
  TouchSounds::softClick();
  dispose();
}

}  // namespace varlo
