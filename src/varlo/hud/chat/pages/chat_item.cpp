/*
 * Draws the rows of the chat list. `ChatRow` sets up the shared fields, and `ChatItem::draww`
 * fills them for one chat. The lower line is filled from the right: reward, unread badge and
 * status icons each take the x where free room ends and pass on a smaller one, and the text gets
 * what is left. Changing the order of these calls therefore changes the layout. The time field is
 * shared too: a reward or a birthday takes it before the time of the last message can.
 */
#include "varlo/hud/chat/pages/chat_item.h"

#include <algorithm>

#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/group_icon.h"
#include "varlo/components/lettering.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/pages/zuv_conversation.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/parts/emoticons.h"
#include "view/images/photo.h"

namespace varlo {

int ChatRow::rowHeight() { return ChatLayout::byHand(104, 128); }
double ChatRow::rightEdge() { return ChatLayout::width() - RIGHT; }
int ChatRow::photoSize() { return ChatLayout::byHand(80, 90); }

void ChatRow::draww() {
  int width = ChatLayout::width();
  addQuad(width, rowHeight(), ChatLayout::PAPER);
  addQuad(width - TEXT_X, 1, ChatLayout::RULE, {{X, TEXT_X}, {Y, rowHeight() - 1}});
  Props line{{H_ALIGN, "left"}, {WORD_WRAP, false}, {CENTER_PIVOT_Y, true}, {X, TEXT_X}};
  labelName =
      addText(400, 44, "", Fonts::PTSANS, line,
              {{FONT_SIZE, ChatLayout::byHand(27, 31)}, {COLOR, ChatLayout::INK}, {Y, middle() - 19}});
  phrase = addText(600, 40, "", Fonts::OPENSANS_ZUV_BROWN_22, line,
                   {{FONT_SIZE, ChatLayout::byHand(22, 26)}, {COLOR, ChatLayout::FAINT}, {Y, lowerLine()}});
  time =
      addText(190, 34, "", Fonts::PTSANS, Lettering::line(ChatLayout::byHand(17, 20), {ChatLayout::FAINT, 0}),
              {{H_ALIGN, "right"}, {X, width - RIGHT - 188}, {Y, middle() - 39}});
  // An empty holder, so that `showUnread` can replace the badge without touching the rest of the
  // row.
  badge_ = addComp();
  enable();
}

// Shows the first line of the text, with dots if more lines follow: "Hi" and "there" on two lines
// become "Hi...". If that is too wide, it finds the character at `width` - 24 and cuts there,
// which leaves room for the dots. The cut is made in `first`, which has no dots yet, so they are
// not added twice.
void ChatRow::writeLine(MorveskTextField& field, const std::string& text, double width) {
  constexpr int ROOM_FOR_DOTS = 24;
  auto end = text.find_first_of("\r\n");
  std::string first = text.substr(0, end);
  field.text(end == text.npos ? first : first + "...");
  if (field.textBounds().width <= width) return;
  auto fitting = field.characterAt({width - ROOM_FOR_DOTS, field.textBounds().y + 1});
  field.text(StringUtils::crop(static_cast<int>(fitting), first) + "...");
}

// Removes the old badge first, so it can be called again with a new total. A total of 0 or less
// leaves `right` unchanged, and 150 is shown as 99.
double ChatRow::showUnread(int total, std::uint32_t color, double right) {
  badge_->removeChildren(0, -1, true);
  if (total <= 0) return right;
  auto place = Lettering::around(right - 18, lowerLine());
  badge_->addImage("zuv-disc", {{COLOR, color}}, place, {{SCALE, 1.125}});
  badge_->addText(36, 36, std::min(total, 99), Fonts::PTSANS_BOLD, Lettering::line(18), place,
                  {{NAME, "unread"}});
  return right - 44;
}

// --- the row of a chat

void ChatItem::draww() {
  ChatRow::draww();
  // An invisible area makes the whole row tappable. It is added before the reward, so the reward
  // lies above it and receives its own taps.
  addComp<TouchableComponent>({{ENABLED, true}, {CLICK, chosen}})
      ->addQuad(ChatLayout::width(), rowHeight(), 0, {{ALPHA, 0}});
  addPicture();
  auto other = zuvChat->friendMember();
  bool birthday = other && other->birthday();
  auto last = giftPage_ ? nullptr : zuvChat->lastTextMessage();
  // A last message that should not be displayed counts as none, so the row falls back to the
  // invitation text or to the name alone.
  if (last && !last->shouldDisplay()) last = nullptr;
  // With nothing to write below it, the name moves to the middle of the row.
  if (giftPage_ || (!last && invitationLine(*zuvChat).empty())) labelName->y(middle());
  // A birthday takes 40 from the name's room, for the icon placed right after it.
  writeLine(*labelName, zuvChat->name(), birthday ? 370 : 410);
  if (birthday) {
    addImage("icon_bday", Lettering::around(TEXT_X + labelName->textBounds().width + 28, labelName->y()),
             {{TOUCHABLE, false}});
  }
  double right = other && !giftPage_ ? addReward(*other) : rightEdge();
  if (birthday) label(Dictio::upper("bdaytoday"), 0xBF3D0F);
  // On the gift page, the birthday icon and label are already in place by now; badge, status and
  // message are left out.
  if (giftPage_) return;

  // A chat that the player is no longer present in, or one with a blocked friend, gets no badge.
  bool silent = !zuvChat->me()->present() || (other && other->blocked);
  right = showUnread(silent ? 0 : unreadMessages(), COLOR_UNREAD, right);
  right = addStatus(right);
  if (last) return addPreview(*last, right);
  writeLine(*phrase, invitationLine(*zuvChat), right - TEXT_X);
  if (zuvChat->contact() && zuvChat->contact()->isPendingReceivedInvite()) phrase->color(COLOR_UNREAD);
}

std::string ChatItem::invitationLine(ZuvChat& chat) {
  // A chat without a contact has no invitation either. For a contact that is not accepted yet,
  // `invite` must be set, because it is read next.
  if (!chat.contact() || chat.contact()->isContact()) return "";
  return Dictio::get(chat.contact()->invite->received() ? "zuvInviteReceived" : "zuvInviteSent");
}

void ChatItem::addPicture() {
  int size = photoSize();
  Props place{{X, PHOTO_X}, {Y, (rowHeight() - size) / 2}, {TOUCHABLE, false}};
  if (auto* group = zuvChat->group()) {
    auto icon = addComp(make<GroupIcon>(group->iconIndex()), place);
    // Scales the icon to the width of a photo, so that groups and friends line up.
    icon->scale(size / icon->width());
    return;
  }
  addComp(make<Photo>(size), place)->setPortrait(zuvChat->contact()->photo());
}

void ChatItem::label(const std::string& text, std::uint32_t color) {
  if (time->text().empty()) setDynamics(time, {{TEXT, text}, {COLOR, color}});
}

// The order of the table is the priority: a friend with both `BOUNTY` and `RESCUE` shows only the
// first. Without a flag, nothing is drawn and the full width stays free.
double ChatItem::addReward(const ZuvMember& friendMember) {
  const auto& worth = ZuvController::ME->remoteProps();
  const struct Reward {
    ZuvMember::Flag flag;
    const char *icon, *labelKey;
    std::uint32_t color;
    int coins;
  } rewards[] = {{ZuvMember::BOUNTY, "icon_bounty", "claimReward", COLOR_UNREAD, worth.bountyMoney.coins},
                 {ZuvMember::INVITE_BOUNTY, "icon_bounty3", "claimReward", 0x004FF9, worth.inviteMoney.coins},
                 {ZuvMember::RESCUE, "icon_rescue", "rescueFriend", COLOR_UNREAD, worth.rescueMoney.coins}};
  auto* reward = std::ranges::find_if(rewards, [&](const Reward& one) { return friendMember.has(one.flag); });
  if (reward == std::end(rewards)) return rightEdge();

  label(Dictio::upper(reward->labelKey), reward->color);
  // The flag is copied, because `reward` points into a local table that is gone by the time of the
  // tap.
  Handler act{this, [this, flag = reward->flag] { rewarded(flag); }};
  auto action = addComp<TouchableComponent>({{NAME, "reward"}, {ENABLED, true}, {CLICK, act}});
  auto prize = action->addText(10, 10, TextUtils::formatNumber(reward->coins), Fonts::PTSANS_BOLD,
                               {{FONT_SIZE, 32}, {COLOR, reward->color}, {AUTO_SIZE, "bothDirections"}},
                               {{CENTER_PIVOT_Y, true}, {Y, lowerLine()}});
  // The field sizes itself to the number, so it can be aligned to the right only after its text is
  // set.
  prize->x(rightEdge() - prize->width());
  auto icon =
      action->addImage(reward->icon, Lettering::around(prize->x() - 28, lowerLine()), {{SCALE, 0.85}});
  if (reward->flag != ZuvMember::RESCUE) {
    // Scaling to the negative value and back makes the icon look as if it turned around. The
    // rescue icon stays still.
    MTween->to(icon, 0.9, {{SCALE_X, -0.85}, {REVERSE, true}, {REPEAT_COUNT, 0}}, "easeInOut", true);
  }
  double left = prize->x() - 60;
  // Widens the tap area to the full height of the row and up to its right end. With a window of
  // 640 and a number 70 wide, the number starts at 542 and the area at 482.
  action->addQuad(ChatLayout::width() - left, rowHeight(), 0, {{ALPHA, 0}, {X, left}});
  return left;
}

// Places the icons from right to left, 44 apart, in the order of the table. From 612, a muted chat
// with a blocked friend gets icons centred at 594 and 550, and 524 is returned. The sign for
// having left appears only in chats without a friend member.
double ChatItem::addStatus(double right) {
  auto other = zuvChat->friendMember();
  const std::pair<bool, const char*> signs[] = {{zuvChat->me()->muted, "icon_muted"},
                                                {other && other->blocked, "icon_blocked"},
                                                {!other && zuvChat->me()->exitTimestamp, "icon_quit"}};
  for (auto [holds, picture] : signs) {
    if (!holds) continue;
    addImage(picture, Lettering::around(right - 18, lowerLine()), {{TOUCHABLE, false}});
    right -= 44;
  }
  return right;
}

void ChatItem::addPreview(const ZuvMessage& last, double right) {
  label(ChatTime::brief(last.localTime()), unreadMessages() > 0 ? COLOR_UNREAD : ChatLayout::FAINT);
  // The tick must be placed before the text is written, because it moves `phrase` to the right and
  // the width below is measured from there.
  if (auto mark = ZuvConversation::itemOf(last).tick) {
    addComp<Tick>({{X, TEXT_X + 2}, {Y, lowerLine() - 8}, {TOUCHABLE, false}})->mark(mark);
    phrase->x(TEXT_X + Tick::WIDTH + 8);
  }
  // Only groups show the sender's first name; it is left out if the message has no member.
  auto sender = zuvChat->group() ? last.member() : nullptr;
  writeLine(*phrase,
            (sender ? sender->zuser->firstName() + ": " : "") + EmoticonsZuv::convertToChar(last.text),
            right - phrase->x() - 8);
}

int ChatItem::unreadMessages() const {
  return static_cast<int>(std::ranges::count_if(zuvChat->messages, &ZuvMessage::unread));
}

}  // namespace varlo
