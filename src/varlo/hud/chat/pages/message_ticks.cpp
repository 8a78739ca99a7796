/*
 * Shows a message with up to two boxes below it: the members who have read it, and those who have
 * only received it. `loadLists` sorts the members by their tick, then stacks the bubble and the
 * boxes downwards, with `addBox` returning where the next one starts. The page must have been
 * drawn before, since `draww` makes the container that both use.
 */
#include "varlo/hud/chat/pages/message_ticks.h"

#include "domain/texts/dictio.h"
#include "qorbin/time/time_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/hud/chat/feed/bubbles.h"
#include "varlo/hud/chat/groups/participants.h"
#include "varlo/hud/chat/pages/zuv_conversation.h"
#include "varlo/hud/chat/parts/chat_layout.h"

namespace varlo {

void MessageTicks::draww() { lists_ = addComp<TouchableComponent>(); }

void MessageTicks::removeLists() { lists_->removeChildren(0, -1, true); }

void MessageTicks::loadLists(const Ref<ZuvChat>& group, const Ref<ZuvMessage>& message) {
  if (!group || !message) return removeLists();
  std::vector<Ref<ZuvUser>> read, received;
  for (const auto& member : group->members) {
    auto tick = message->resolveTick(*member);
    if (member->me() || member->blocked || tick == ZuvMessage::NOT_RECEIVED) continue;
    (tick == ZuvMessage::READ ? read : received).push_back(member->zuser);
  }
  // nothing new, and he may be scrolling
  std::pair counts(read.size(), received.size());
  // `removeLists` leaves `message_` and `counts_` as they were, so the children are checked too.
  // Otherwise the same message, opened again after a removal, would give an empty page.
  if (lists_->numChildren() > 0 && message == message_ && counts == counts_) return;
  removeLists();
  message_ = message;
  counts_ = counts;
  auto item = ZuvConversation::itemOf(*message);
  item.time = TimeUtils::formaterHours(message->localTime());
  auto bubble = lists_->addComp<StandardZuvMessage>({{NAME, "msg"}, {Y, ChatLayout::TOP + 28}});
  int top = static_cast<int>(bubble->y()) + bubble->measure(item) + 20;
  bubble->setCompleteMessage(item);

  int room = ChatLayout::height() - top;
  // When both boxes are needed, the first may use at most half of the room, and the second gets
  // all that is left. If nobody has read the message, `top` comes back unchanged and the second
  // box starts right under the bubble.
  top = addBox("readby", "tick_greendoble", read, top, received.empty() ? room : room / 2);
  addBox("receivedby", "tick_green", received, top, ChatLayout::height() - top);
}

int MessageTicks::addBox(const char* titleKey, const char* tick, const std::vector<Ref<ZuvUser>>& users,
                         int top, int mostHeight) {
  constexpr int MARGIN = 24, HEAD = 56, ROW = GroupParticipantItem::ROW_HEIGHT, FOOT = 10;
  if (users.empty()) return top;
  int width = ChatLayout::width() - 2 * MARGIN;
  // The rows get their full height if it fits, and scroll otherwise. With a `mostHeight` of 400,
  // at most 400 - 56 - 10 - 24 = 310 is left for them.
  int window = std::min(static_cast<int>(users.size()) * ROW, mostHeight - HEAD - FOOT - MARGIN);
  auto box = lists_->addComp({{NAME, titleKey}, {X, MARGIN}, {Y, top}});
  box->addComp<BubbleGround>()->shape(width, HEAD + window + FOOT, 0xFFFFFF);
  box->addImage(tick, Lettering::around(44, HEAD / 2));
  box->addText(400, HEAD, Dictio::upper(titleKey), Fonts::PTSANS_BOLD, Lettering::line(20, {0x8A2809, 0}),
               {{H_ALIGN, "left"}, {X, 68}});
  box->addQuad(width - 40, 1, ChatLayout::RULE, {{X, 20}, {Y, HEAD - 2}});
  auto list = box->addComp(make<ScrollView>(ScrollSetup{
                               .width = 1.0 * width, .height = 1.0 * window, .barColor = ChatLayout::FAINT}),
                           {{Y, HEAD}});
  list->addRows(users.size(), ROW, {this, [users](int index, Component& row) {
                                      row.addComp(make<GroupParticipantItem>(
                                          users[index], GroupParticipantItem::LIST_MESSAGE_INFO));
                                    }});
  return top + HEAD + window + FOOT + MARGIN;
}

}  // namespace varlo
