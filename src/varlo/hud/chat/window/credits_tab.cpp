/*
 * Plays the rewards of the chat as a queue and shows hints below the top bar. A reward passes from
 * collectMoney() through open(), countIn() and count() to close(), which opens the next one or
 * dispatches COLLECTED. The front of the queue is the reward on show, and it stays there until
 * close(), so the steps in between can rely on it. settle() may cut in at any point and releases
 * whatever is still locked.
 */
#include "varlo/hud/chat/window/credits_tab.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/money/main_stats.h"
#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/feed/bubbles.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/sounds/sound_ids.h"
#include "view/sounds/sounds.h"

namespace varlo {

// --- the tab

void CreditsTab::draww() {
  // Both pictures share one place, and open() makes just one of them visible. The final settle()
  // puts the panel into its closed position.
  addImage("bgbonuty");
  coin_ = addImage("ficha78_sk", {{SCALE, 0.6}}, Lettering::around(40, 56));
  cash_ = addImage("cashin106_sk", {{SCALE, 0.5}}, Lettering::around(40, 56));
  field_ = addText(140, 44, "", Fonts::BOOGALOO, Lettering::line(34, {0x660000, 0}), {{X, 70}, {Y, 35}});
  settle();
}

// Settles first, so that no reward stays locked when the panel is disposed while it is counting.
void CreditsTab::dispose() {
  settle();
  Component::dispose();
}

// The pending count and the tweens must go before the queue is cleared, because count() and
// close() read its front.
void CreditsTab::settle() {
  destroyCall("count");
  juggler->removeTweens(this);
  for (auto& reward : rewards_) unlock(reward);
  rewards_.clear();
  y(CLOSED_Y);
  hide();
}

void CreditsTab::collectMoney(const StatsMoney& money, bool invite) {
  rewards_.push_back({money, invite});
  // A size of one means that the queue was empty. Otherwise a reward is on show, and close() will
  // get to the new one.
  if (rewards_.size() == 1) open();
}

void CreditsTab::open() {
  const StatsMoney& money = rewards_.front().money;
  coin_->visible(!money.hasCash());
  cash_->visible(money.hasCash());
  showBalance(0);
  show();
  MTween->to(this, 0.5, {{Y, OPENED_Y}}, "easeOutBack", true);
  // Counting starts after one second, when the slide of half a second is over.
  countIn(1, 1, money.hasCash() ? money.cash : money.coins);
}

void CreditsTab::countIn(double seconds, int step, int left) {
  delayCall("count", juggler->delayCall({this, [this, step, left] { count(step, left); }}, seconds));
}

/// Lets the shown balance grow by the reward, step by step. Each step is larger by one than the step before,
/// so that large rewards do not take too long.
void CreditsTab::count(int step, int left) {
  Sounds::ME->playFx(cash_->visible() ? SoundID::COLLECT_CASH : SoundID::COLLECT_CHIPS);
  // For a reward of 10, the steps 1, 2 and 3 show 1, 3 and 6 more. Then 4 are left at step 4, so
  // counting ends and the rest appears at once.
  if (left > step) {
    showBalance(step * (step + 1) / 2);
    return countIn(0.1, step + 1, left - step);
  }
  // Once the reward is unlocked, the balance includes it, so nothing may be added to it any more.
  unlock(rewards_.front());
  showBalance(0);
  MTween->to(this, 0.5, {{Y, CLOSED_Y}, {DELAY, 2}, {ON_COMPLETE, {this, &CreditsTab::close}}}, "easeInBack",
             true);
}

void CreditsTab::close() {
  bool invite = rewards_.front().invite;
  rewards_.pop_front();
  hide();
  if (rewards_.empty()) {
    COLLECTED.dispatch(invite);
  } else {
    open();
  }
}

// Clearing the flag in the same step makes sure that a reward is unlocked once at most, even if
// settle() comes after count() has finished.
void CreditsTab::unlock(Reward& reward) {
  if (!std::exchange(reward.locked, false) || !hud()) return;
  hud()->unlockRest("CreditsTab", reward.money);
}

// The visible picture decides the currency, so open() must set it first. With 500 coins, 50 of
// them locked, and `more` at 6, the field shows 456.
void CreditsTab::showBalance(int more) {
  const StatsMoney& locked = hud()->getLockedMoney();
  double shown =
      cash_->visible() ? MainStats::ME->cash() - locked.cash : MainStats::ME->coins() - locked.coins;
  field_->text(TextUtils::formatNumber(shown + more));
}

// --- the balloon

void ZuvInstruction::draww() {
  addComp<BubbleGround>()->shape(400, 134, 0x203672);
  labelDescription_ = addText(368, 100, "", Fonts::PTSANS_BOLD, Lettering::lines(24, Lettering::CREAM),
                              {{X, 16}, {Y, 24}, {LEADING, 0}});
  y(UP);
  CLICK.listen({this, &ZuvInstruction::close});
  enable();
}

void ZuvInstruction::open(std::string_view type) {
  const char* key = type == ON_RESCUE         ? "rescueHelp"
                    : type == ON_CLAIM        ? "claimRewardHelp"
                    : type == ON_INVITEBOUNTY ? "invitereward"
                                              : throw MorveskError();
  // An unknown type has thrown by now, so it leaves the old text and position as they were.
  labelDescription_->text(Dictio::upper(key));
  // A hint that is still sliding counts as open too, because only the resting position equals UP.
  if (y() != UP) return close();
  MTween->to(this, 0.5, {{Y, DOWN}}, "easeOutCubic", true);
  delayCall("close", juggler->delayCall({this, &ZuvInstruction::close}, 5));
}

// Also stops the timer, which could otherwise close a hint that is opened later. Calling it on a
// closed hint moves nothing.
void ZuvInstruction::close() {
  destroyCall("close");
  juggler->removeTweens(this);
  if (y() != UP) MTween->to(this, 0.5, {{Y, UP}}, "easeInCubic", true);
}

// --- the invitation's reward

void TextGetCoins::draww() {
  int coins = ZuvController::ME->remoteProps().inviteMoney.coins;
  addText(450, 62, Dictio::upper("inviteRewardTitleLong"), Fonts::PTSANS_BOLD, Lettering::lines(20),
          {{H_ALIGN, "right"}, {X, 30}, {Y, 5}});
  addImage("ficha78_sk", {{SCALE, 0.65}}, Lettering::around(518, 36));
  addText(160, 62, TextUtils::formatNumber(coins), Fonts::BOOGALOO, Lettering::line(44, Lettering::ON_BLUE),
          {{H_ALIGN, "left"}, {X, 550}, {Y, 5}});
}

}  // namespace varlo
