/*
 * Queues messages and shows them one at a time in a panel that slides down into a clipped area.
 * `addMessage` starts `showNext` only while nothing is displayed; after that, closing a message
 * leads to the next one until the queue is empty. `displaying_` and `action_` belong to the
 * current message, which has already left the queue. `draww` must have run before a message is
 * added, because `showNext` writes into the text fields made there.
 */
#include "varlo/hud/bar/top/hud_message.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"
#include "varlo/components/play_keys.h"
#include "varlo/hud/base/hud_layout.h"

namespace varlo {

void HudMessage::draww() {
  const int width = HudLayout::width() + 1;
  // Centres a block 720 wide. With a width of 1001, `left` is 140 and the texts run from 270 to
  // 850.
  const int left = (width - 720) / 2;

  auto beside = addComp<TouchableComponent>(
      {{NAME, "beside"}, {ENABLED, true}, {RELEASE, {this, &HudMessage::forceCloseCurrentMessage}}});
  beside->addQuad(width, HudLayout::height(), 0x000000, {{ALPHA, 0.1}});
  beside->assignKeys(CLOSING_KEYS);

  panel_ = addComp<TouchableComponent>(
      {{NAME, "panel"}, {Y, -PANEL_HEIGHT - SHADOW}, {ENABLED, true}, {RELEASE, {this, &HudMessage::onTap}}});
  panel_->addObject(RoundQuad::drawGradientQuad(width, SHADOW, 0, 0, 0.5, 0), {{Y, PANEL_HEIGHT}});
  panel_->addObject(RoundQuad::drawGradientQuad(width, PANEL_HEIGHT, 0x16265A, 0x4A54B8));
  panel_->addObject(RoundQuad::drawGradientQuad(width, SHADOW, 0, 0, 0.5, 0));
  panel_->addQuad(width, 5, 0xE6A031, {{Y, PANEL_HEIGHT - 5}});
  panel_->addImage("pop_info_tag", Lettering::around(left + 60, PANEL_HEIGHT / 2));
  text_ = panel_->addText(580, 140, "", Fonts::BOOGALOO, Lettering::lines(40),
                          {{NAME, "text"}, {X, left + 130}, {Y, 16}});
  actionText_ = panel_->addText(580, 56, "", Fonts::PTSANS_BOLD, Lettering::line(38, {0xFFD84A, 0}),
                                {{NAME, "action"}, {X, left + 130}, {Y, 152}});

  // hides the part of the banner that would cover the bar while the banner slides in
  clipRect({0, 0, static_cast<double>(width), static_cast<double>(HudLayout::height())});
  hide();
}

void HudMessage::addMessage(const std::string& messageKey, const std::string& actionKey, Callback<> callBack,
                            bool skipDictio) {
  // Compares the message key alone, so a waiting message also keeps out one with another action.
  // The current message is not in the queue and can be added again.
  if (std::ranges::count(queue_, messageKey, &Message::messageKey) > 0) return;
  queue_.push_back({messageKey, actionKey, std::move(callBack), skipDictio});
  if (!displaying_) showNext();
}

void HudMessage::showNext() {
  if (queue_.empty()) return;
  Message message = std::move(queue_.front());
  queue_.pop_front();
  auto words = [&](const std::string& key) {
    return message.skipDictio || key.empty() ? key : Dictio::upper(key);
  };

  navigator()->CANCEL_AUTOPLAY.dispatch();  // a banner takes the presses on the stop button
  displaying_ = true;
  action_ = message.callBack;
  text_->text(words(message.messageKey));
  // Without an action the text may use the action's space too: it ends at 206 instead of 156.
  text_->height(message.actionKey.empty() ? 190 : 140);
  actionText_->text(words(message.actionKey));
  actionText_->underline(static_cast<bool>(action_));
  show();
  slideTo(0);
}

void HudMessage::slideTo(int y) {
  panel_->killTweens();
  MTween->to(panel_, 0.2, {{Y, y}}, "easeOutExpo", true);
}

/// Handles a tap. Calls the action last, because it may close the banner or add a new message.
void HudMessage::onTap() {
  // Copy the action first: closing clears `action_`, and the next message may already have set its
  // own.
  auto action = action_;
  forceCloseCurrentMessage();
  action();
}

void HudMessage::forceCloseCurrentMessage() {
  // Makes a second close harmless. The flag must be cleared before `showNext`, which sets it again
  // for the next message.
  if (!std::exchange(displaying_, false)) return;
  action_ = {};
  hide();
  slideTo(-PANEL_HEIGHT - SHADOW);
  showNext();
}

void HudMessage::removeAll() {
  // Empty the queue first, or closing would bring up the next message.
  queue_.clear();
  forceCloseCurrentMessage();
}

}  // namespace varlo
