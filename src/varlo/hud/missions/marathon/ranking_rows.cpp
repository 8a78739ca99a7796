/*
 * Draws the two kinds of ranking rows, the large ones of the podium and the small ones below it,
 * from the `RankingPlace` that each row holds. The shared helpers add icon, prize and texts at
 * given positions. Both `draww` methods add the prize first and return if the place has no team,
 * so an empty place still shows what can be won.
 */
#include "varlo/hud/missions/marathon/ranking_rows.h"

#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/group_icon.h"
#include "varlo/components/lettering.h"
#include "varlo/hud/missions/marathon/team_panel.h"

namespace varlo {

// Needs a team in `place_`, so callers test for it first. The icon is scaled to the wanted width:
// one 110 wide with size 88 gets 0.8.
void RankingSlot::addTeamIcon(Point middle, double size) {
  auto icon = addComp(make<GroupIcon>(place_.team->icon), Lettering::around(middle.x, middle.y));
  icon->scale(size / icon->width());
  // Only the icon of the player's own team reacts to a click.
  if (place_.mine) setDynamics(icon, {{ENABLED, true}, {CLICK, {this, [] { MarathonsComp::openChat(); }}}});
}

// Lays out the prize leftwards from its right edge, in multiples of the text size. Size 30 gives a
// sign 36 wide, and the number's box ends 39 left of the edge, which leaves a gap of 3. A null
// prize adds nothing.
void RankingSlot::addPrize(Point rightMiddle, int size, std::uint32_t color) {
  if (!place_.prize) return;
  bool cash = place_.prize->cashOnly();
  auto [right, y] = rightMiddle;
  auto sign = addImage(cash ? "cashin52_sk" : "ficha57_sk", Lettering::around(right - size * 0.6, y));
  sign->scale(size * 1.2 / sign->width());
  addText(size * 3, size * 3 / 2, TextUtils::formatNumber(cash ? place_.prize->cash : place_.prize->coins),
          Fonts::PTSANS_BOLD, Lettering::line(size, {color, 0}),
          {{H_ALIGN, "right"}, {X, right - size * 4.3}, {Y, y - size * 0.75}});
}

void RankingSlot::addWords(const std::string& text, const Rectangle& box, int size, std::uint32_t color) {
  addText(static_cast<int>(box.width), static_cast<int>(box.height), text, Fonts::PTSANS_BOLD,
          Lettering::line(size, {color, 0}), {{H_ALIGN, "left"}, {X, box.x}, {Y, box.y}});
}

std::string RankingSlot::pointsText() const { return TextUtils::formatNumber(place_.score) + " PTS"; }

void MarathonTopTeamSlot::draww() {
  addImage("marathon_podium" + std::to_string(place_.position));
  addPrize({310, 136}, 30, 0xFFFFFF);
  if (!place_.team) return;
  addTeamIcon({58, 58}, 88);
  addWords(place_.team->name, {108, 14, 206, 44}, 30, 0x203672);
  addWords(place_.team->memberNames(), {108, 58, 206, 36}, 22, 0x715F51);
  addWords(pointsText(), {62, 116, 120, 40}, 26, 0xF8C62F);
}

void MarathonTeamSlot::draww() {
  bool mine = place_.mine;
  addImage(mine ? "marathon_myrow" : "marathon_row");
  addText(50, 60, "#" + std::to_string(place_.position), Fonts::PTSANS_BOLD,
          Lettering::line(24, {mine ? 0x000000u : 0xD3D3D3u, 0}), {{X, 2}});
  std::uint32_t names = mine ? 0x562405 : 0xFFFFFF;
  // With a team the prize moves down to 44 to make room for the points above it; without one it
  // sits at 31, the height of the icon's middle.
  addPrize({WIDTH - 8, place_.team ? 44.0 : 31.0}, 22, names);
  if (!place_.team) return;
  addTeamIcon({76, 31}, 52);
  addWords(place_.team->name, {106, 1, 186, 34}, 24, names);
  addWords(place_.team->memberNames(), {106, 30, 196, 30}, 19, names);
  addText(114, 32, pointsText(), Fonts::PTSANS_BOLD, Lettering::line(22, {mine ? 0xFFFFFFu : 0xF8C62Fu, 0}),
          {{H_ALIGN, "right"}, {X, WIDTH - 120}});
}

}  // namespace varlo
