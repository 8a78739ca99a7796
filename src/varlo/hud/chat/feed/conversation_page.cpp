/*
 * Connects the list of messages, the input and the list of emoticons of one conversation. For
 * `open` and `refresh`, `items` builds the complete list again: first what the subclass composes,
 * then the waiting posts, which therefore stand at the end. The feed compares this list with the
 * one it shows, so a refresh without changes costs little. A text goes from the input through
 * `onSend` to the subclass, and a failed one can come back through `onTap`.
 */
#include "varlo/hud/chat/feed/conversation_page.h"

#include <cmath>

#include "domain/texts/dictio.h"
#include "qorbin/statics.h"
#include "qorbin/text/emoticons_utils.h"
#include "qorbin/time/time_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/feed/feed.h"
#include "varlo/hud/chat/feed/zuv_input.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/parts/emoticons.h"
#include "varlo/sounds/sound_ids.h"
#include "varlo/sounds/touch_sounds.h"
#include "view/sounds/sounds.h"

namespace varlo {

namespace {
constexpr int NOTICE_HEIGHT = 44;
}  // namespace

void ConversationPage::draww() {
  // The height of 1 is only a start; `layOut` sets the real one when all parts exist.
  feed = addComp(make<Feed>(1), {{Y, ChatLayout::TOP}});
  feed->TAPPED.listen({this, &ConversationPage::onTap});
  input = addComp<ZuvInput>({{Y, ChatLayout::height()}});
  input->SEND.listen({this, &ConversationPage::onSend});
  input->EMOTICONS.listen({this, &ConversationPage::showEmoticons});
  input->STRETCHED.listen({this, &ConversationPage::layOut});
  // The player has tapped the input, but the chat is not available. Try to load the chats now, instead of
  // waiting for the next regular request.
  input->WANTED.listen({this, [] {
                          auto& controller = *ZuvController::ME;
                          if (!controller.available() && !controller.loading()) controller.reload(true);
                        }});
  drawer_ = addComp<EmoticonsPanel>({{VISIBLE, false}});
  drawer_->PICKED.listen({this, [this](const std::string& shortcut) {
                            // The list of emoticons is open when a pick arrives, so this switch
                            // closes it.
                            showEmoticons();
                            input->addEmoticon(shortcut);
                          }});
  drawer_->DISMISSED.listen({this, [this] {
                               showEmoticons();
                               focusInput();
                             }});
  lost_ = addComp({{Y, ChatLayout::TOP}, {VISIBLE, false}});
  lost_->addQuad(ChatLayout::width(), NOTICE_HEIGHT, ChatLayout::DUSK, {{ALPHA, 0.7}});
  lost_->addText(ChatLayout::width(), NOTICE_HEIGHT, Dictio::get("checkYourInternet"), Fonts::PTSANS_BOLD,
                 Lettering::line(24, {0xFFFFFF, 0}));
  layOut();
  hide();
}

void ConversationPage::layOut() {
  int bottom = ChatLayout::height() - input->barHeight();
  drawer_->y(bottom - EmoticonsPanel::HEIGHT);
  // The feed ends above the list of emoticons, or above the input when that list is closed. If the
  // input begins at 640, `TOP` is 80 and the list is 200 high, the feed gets 360 instead of 560.
  feed->fit((drawer_->visible() ? drawer_->y() : bottom) - ChatLayout::TOP);
}

void ConversationPage::turnDrawer(bool open) {
  drawer_->visible(open);
  layOut();
}

void ConversationPage::open() {
  show();
  feed->load(items());
}

void ConversationPage::refresh() {
  // A hidden page needs no update, because `open` loads the whole conversation.
  if (visible()) feed->update(items());
}

void ConversationPage::close() {
  disableInput();
  input->forgetFocus();
  feed->reset();
  hide();
}

void ConversationPage::line(bool open) {
  input->line(open);
  lost_->visible(!open);
}

void ConversationPage::enableInput() { input->enableInput(); }
void ConversationPage::focusInput() { input->focusMe(); }

void ConversationPage::disableInput() {
  input->disableInput();
  // Closes the list of emoticons directly, because `showEmoticons` would play a click and could
  // also open it.
  turnDrawer(false);
}

void ConversationPage::showEmoticons() {
  turnDrawer(!drawer_->visible());
  TouchSounds::softClick();
}

bool ConversationPage::closeEmoticons() {
  if (!drawer_->visible()) return false;
  showEmoticons();
  return true;
}

void ConversationPage::onSend(const std::string& text) {
  // Emoji are converted to longer codes. If the text becomes too long, send it without converting.
  if (!sendMessage(EmoticonsUtils::convertByteToShort(text)) && !sendMessage(text)) return;
  Sounds::ME->playFx(SoundID::ZUV_SEND, {}, 0,
                     ZuvController::ME->isPushEnabled() ? Sounds::SOUND_TRANSFORM_VOLUME_20
                                                        : Sounds::SOUND_TRANSFORM_VOLUME_40);
  input->text("");
  turnDrawer(false);
  feed->follow();
  refresh();
}

/// A tap on a failed message puts its text back into the input.
void ConversationPage::onTap(const Ref<Object>& message) {
  auto post = std::dynamic_pointer_cast<WaitingPosts::Post>(message);
  // Other messages are ignored, and so is a tap while the input contains a text, which would
  // otherwise be lost.
  if (!post || !input->text().empty()) return;
  input->text(post->text);
  focusInput();
  // `post` still holds the message here, so it remains valid while the list of waiting posts drops
  // it.
  waiting().forget(*post);
  refresh();
}

std::vector<FeedItem> ConversationPage::items() {
  Script script;
  compose(script);
  for (const auto& post : waiting().posts()) {
    bool failed = post->failedAfter.has_value();
    // Only a failed post carries its message, and the feed makes only items with a message react
    // to taps.
    script.add({.text = post->text,
                .mine = true,
                .tick = failed ? std::nullopt : waitingTick,
                .failed = failed,
                .message = failed ? post : nullptr},
               post->local);
  }
  return std::move(script.items);
}

void ConversationPage::Script::add(FeedItem item, Date local, bool isUnread) {
  // Making the date's label is slow, so look for a new day only when a new quarter of an hour has begun. In
  // every time zone, a day begins together with such a quarter.
  constexpr double QUARTER = 15 * Statics::MINUTE;
  // Times of 10:01 and 10:14 share a quarter, so no label is made for the second. From 23:50 to
  // 00:05 the quarter changes, and the day is checked.
  if (std::floor(std::exchange(last_, local.time) / QUARTER) != std::floor(local.time / QUARTER)) {
    std::string label = ChatTime::day(local);
    // A new quarter of the same day gives the same label, which is not added again. An empty label
    // leaves the remembered date unchanged.
    if (!label.empty() && std::exchange(actualDate_, label) != label) add({FeedItem::DATE, label});
  }
  // Setting `unread` to 0 ensures a single separator. It stands above the first unread item, but
  // below the date if that is new too.
  if (isUnread && unread > 0) add(FeedItem::separator(std::exchange(unread, 0)));
  item.time = TimeUtils::formaterHours(local);
  add(std::move(item));
}

}  // namespace varlo
