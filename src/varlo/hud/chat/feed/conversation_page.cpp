#include "varlo/hud/chat/feed/conversation_page.h"

#include <cmath>

#include "qorbin/text/emoticons_utils.h"
#include "varlo/hud/chat/feed/feed.h"
#include "varlo/hud/chat/feed/zuv_input.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/parts/emoticons.h"
#include "varlo/sounds/sound_ids.h"
#include "view/sounds/sounds.h"

namespace varlo {

void ConversationPage::draww() {
  feed = addComp(make<Feed>(1), {{Y, ChatLayout::TOP}});
  input = addComp<ZuvInput>({{Y, ChatLayout::height()}});
  input->SEND.listen({this, &ConversationPage::onSend});
  input->EMOTICONS.listen({this, &ConversationPage::showEmoticons});
  input->STRETCHED.listen({this, &ConversationPage::layOut});
  drawer_ = addComp<EmoticonsPanel>({{VISIBLE, false}});
  drawer_->PICKED.listen({this, [this](const std::string& shortcut) {
                            showEmoticons();
                            input->addEmoticon(shortcut);
                          }});
  drawer_->DISMISSED.listen({this, [this] {
                               showEmoticons();
                               focusInput();
                             }});
  layOut();
  hide();
}

void ConversationPage::layOut() {
  int bottom = ChatLayout::height() - input->barHeight();
  feed->fit(bottom - ChatLayout::TOP);
  drawer_->y(bottom - EmoticonsPanel::HEIGHT);
}

void ConversationPage::open() {
  show();
  feed->load(compose());
}

void ConversationPage::refresh() {
  if (visible()) feed->update(compose());
}

void ConversationPage::close() {
  disableInput();
  feed->reset();
  hide();
}

void ConversationPage::enableInput() { input->enableInput(); }
void ConversationPage::focusInput() { input->focusMe(); }

void ConversationPage::disableInput() {
  input->disableInput();
  drawer_->hide();
}

void ConversationPage::showEmoticons() {
  drawer_->visible(!drawer_->visible());
  Sounds::ME->playFx("CLICK_01", {}, 0, Sounds::SOUND_TRANSFORM_VOLUME_30);
}

void ConversationPage::onSend(const std::string& text) {
  if (!sendMessage(EmoticonsUtils::convertByteToShort(text))) return;
  Sounds::ME->playFx(SoundID::ZUV_SEND, {}, 0, Sounds::SOUND_TRANSFORM_VOLUME_40);
  input->text("");
  drawer_->hide();
  feed->follow();
  refresh();
}

void ConversationPage::Days::before(Date local, std::vector<FeedItem>& items) {
  constexpr double QUARTER = 15 * 60'000;  // no day of any zone begins inside one
  if (std::floor(std::exchange(last_, local.time) / QUARTER) == std::floor(local.time / QUARTER)) return;
  std::string label = ChatTime::day(local);
  if (!label.empty() && std::exchange(actualDate_, label) != label) items.push_back({FeedItem::DATE, label});
}

}  // namespace varlo
