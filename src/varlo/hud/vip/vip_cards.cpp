/*
 * Draws the card of a VIP level and the figures for a gem that is still ahead. `update` gives a
 * card its normal state, with the first page of benefits and, for level 1, the days left. The
 * `setAs` methods then lay a special state over it, so they belong after `update`. Delayed calls
 * turn the pages and alternate the texts of a renewed term.
 */
#include "varlo/hud/vip/vip_cards.h"

#include <sstream>

#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/common_particle.h"
#include "varlo/components/lettering.h"
#include "varlo/features/vip/vip_levels.h"
#include "varlo/features/vip/vip_status.h"

namespace varlo {

// --- a level's card

std::vector<std::string> VipInfoCard::linesOf(std::string_view text) {
  std::vector<std::string> lines;
  std::istringstream all{std::string(text)};
  for (std::string line; std::getline(all, line);) {
    // Empty lines and the word null, as a stand-alone line, are dropped: A, null, an empty line
    // and B give just A and B.
    if (!line.empty() && line != "null" && line != "NULL") lines.push_back(line);
  }
  return lines;
}

void VipInfoCard::draww() {
  const auto& level = VipLevel::of(level_);
  card_ = addImage(level.card, {{CENTER_PIVOTS, true}});
  enable();
  // Level 0 ends here and has neither `body_` nor `button_`, which is why `update` leaves it
  // alone.
  if (level_ == 0) return drawInvitation();
  addText(320, 54, Dictio::upper(level.name), Fonts::BOOGALOO, Lettering::line(36, Lettering::ON_BLUE),
          Lettering::around(0, -85));
  body_ =
      addText(316, 140, "", Fonts::BOOGALOO, Lettering::lines(23), {{LEADING, 0}}, Lettering::around(0, 19));
  button_ = addImage(level.cardButton, {{CENTER_PIVOTS, true}, {X, 152}, {Y, 97}});
  // Only level 1 has the term's texts, so the methods that use them return early for other levels.
  if (level_ == 1) drawTerm();
}

void VipInfoCard::drawInvitation() {
  addText(216, 140, Dictio::upper("vipBecomeVip"), Fonts::BOOGALOO, Lettering::lines(28, Lettering::ON_BLUE),
          Lettering::around(54, -34));
  addText(270, 49, Dictio::upper("vipHowItWorks"), Fonts::BOOGALOO, Lettering::line(27, Lettering::ON_GREEN),
          Lettering::around(0, 71));
}

void VipInfoCard::drawTerm() {
  auto addTerm = [this](const char* key, Lettering::Ink ink) {
    return addText(230, 40, key ? Dictio::upper(key) : "", Fonts::BOOGALOO, Lettering::line(25, ink),
                   Lettering::around(0, 98), {{VISIBLE, false}});
  };
  days_ = addTerm(nullptr, {0xF3B9F5, 0x540075});
  renewed_ = addTerm("vipRenewed", {0xFFFD38, 0x540075});
  expired_ = addTerm("expired", {0xFFFFFF, 0xA01519});
}

void VipInfoCard::update() {
  if (level_ == 0) return;
  const auto& status = VipStatus2::now();
  // Levels above the player's stars get yellow text, those reached get white.
  body_->color(status.stars < level_ ? 0xFFFC00 : 0xFFFFFF);
  showPage(0);
  if (level_ != 1) return;
  // Stops the alternation before its texts are hidden, or the next call would bring one back.
  destroyCall("renewed");
  grey(false);
  hide(renewed_, expired_);
  int days = status.daysLeft();
  days_->text(std::to_string(days) + " " + Dictio::upper(days == 1 ? "day" : "day[p]"));
  days_->visible(status.expirable() && !status.expired());
}

void VipInfoCard::showPage(std::size_t firstLine) {
  constexpr std::size_t LINES = 4;
  auto lines = linesOf(Dictio::upper(VipLevel::of(level_).benefits));
  // Ten lines give pages from 0, 4 and 8, the last with two lines; then `next` is 10 % 10 and the
  // first page returns. Up to four lines stay still, so the remainder is never taken by zero.
  std::size_t end = std::min(firstLine + LINES, lines.size());
  std::string page;
  for (auto line = firstLine; line < end; ++line) page += (page.empty() ? "" : "\n") + lines[line];
  body_->text(page);
  if (lines.size() <= LINES) return;
  delayCall("page", juggler->delayCall({this, [this, next = end % lines.size()] { showPage(next); }}, 5));
}

void VipInfoCard::grey(bool on) {
  const auto& level = VipLevel::of(level_);
  card_->texture(Picture(on ? "vip_card_expired" : level.card).texture());
  button_->texture(Picture(on ? "bt_card_expired" : level.cardButton).texture());
}

void VipInfoCard::setAsExpired() {
  if (level_ != 1) return;
  grey(true);
  show(expired_);
}

void VipInfoCard::setAsExpiring() {
  if (level_ != 1) return;
  const auto& status = VipStatus2::now();
  const auto* criterium = status.currentVipCriterium();
  grey(true);
  if (!criterium) return;
  // Without this, the next page of benefits would replace the message. It comes after the check
  // for a criterium, as without one the benefits stay and keep turning.
  destroyCall("page");
  // With 50 needed and 47 reached, 3 are lacking. A surplus gives 0 and not a negative number.
  int lacking = std::max(criterium->maintenanceGlimlets - status.maintenanceGlimlets, 0);
  body_->text(Dictio::upper(lacking == 1 ? "vipMaintenanceStar" : "vipMaintenanceStars", {{"num", lacking}}));
}

void VipInfoCard::setAsRenewed() {
  if (level_ != 1) return;
  days_->color(0xFFFD38);
  alternate();
}

void VipInfoCard::alternate() {
  // Exactly one of the two texts is visible after each call. As `update` has hidden `renewed_`,
  // the first call shows it, and the days follow three seconds later.
  days_->visible(renewed_->visible());
  renewed_->visible(!days_->visible());
  delayCall("renewed", juggler->delayCall({this, &VipInfoCard::alternate}, 3));
}

// --- a gem that is still ahead

void VipNextStone::draww() {
  shine_ = make<CommonParticle>("vipIconShine", this, 0, -LIFT);
  auto gem = addImage(VipLevel::of(level_).gem, {{CENTER_PIVOTS, true}, {SCALE, 0.865}, {Y, -LIFT}});
  MTween->to(gem, 2, {{Y, 7 - LIFT}, {REPEAT_COUNT, 0}, {REVERSE, true}}, "linear", true);
  shine_->start();
  // This text is aligned right and the next one left, so they meet in the middle and read as 12/50
  // with any number of digits that fits.
  current_ = addText(110, 46, "", Fonts::BOOGALOO, Lettering::line(32, {0xFFFF01, 0x142250}),
                     {{H_ALIGN, "right"}}, Lettering::around(-59, 46));
  target_ = addText(110, 46, "", Fonts::BOOGALOO, Lettering::line(32, {0x6DCEF6, 0x142250}),
                    {{H_ALIGN, "left"}}, Lettering::around(47, 46));
}

void VipNextStone::update(int currentGlimlets, int targetGlimlets) {
  current_->text(std::to_string(currentGlimlets));
  target_->text("/" + std::to_string(targetGlimlets));
}

void VipNextStone::clear() {
  current_->text("");
  target_->text("");
}

}  // namespace varlo
