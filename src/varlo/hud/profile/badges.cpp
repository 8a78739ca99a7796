/*
 * Draws the badge tiles and the pages on which a player picks a badge and then puts it on a corner
 * of the photo. Badge numbers run on from tier to tier, and each tier fills one page of a sideways
 * strip. A click on a tile only reports its number through onBadge; placing and storing are left
 * to the ProflUser on the second page.
 */
#include "varlo/hud/profile/badges.h"

#include <array>

#include "domain/texts/dictio.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"
#include "varlo/features/vip/vip_levels.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

namespace {
constexpr int BADGE_PAGE = 548, BADGE_PAGE_HEIGHT = 660, BADGE_PAGE_STEP = 564;
}  // namespace

void AvatarBadges::draww() {
  constexpr std::array<std::uint32_t, VipLevel::HIGHEST> TIERS{0x4A2A40, 0x043142, 0x274626, 0x006769};
  // If HIGHEST grows without a new colour, the array ends in zeros and this check stops the build.
  // Tiers count from 1, hence the - 1 below.
  static_assert(TIERS.back(), "each VIP level has its colour");
  addObject(RoundQuad::drawRoundQuad(100, 90, 16, TIERS[tier_ - 1]));
  // Badge 1 stands for no badge, so the first tile of the first page shows a text instead of a
  // picture.
  if (BadgePositions badge{badgeId}; badge.shows()) {
    addImage(badge.picture(), {{CENTER_PIVOTS, true}, {SCALE, 0.75}, {X, 50}, {Y, 45}});
  } else {
    addText(88, 90, Dictio::upper("proflnobadge"), Fonts::BOOGALOO, Lettering::line(22), {{X, 6}});
  }
  enable();
}

void ProflChangeBadge::draww() {
  constexpr int LEFT = 35, RIGHT = 20;
  addBoard("proflchoosebadge");
  auto window = addComp({{X, BOARD.x}, {Y, BOARD.y + 16}});
  window->clipRect({0, 0, BOARD.width, BADGE_PAGE_HEIGHT});
  cards = window->addComp({{X, LEFT}, {TOUCHABLE, true}})->addComp<TouchableComponent>({{ENABLED, true}});
  cards->addQuad(VipLevel::HIGHEST * BADGE_PAGE_STEP, BADGE_PAGE_HEIGHT, 0, {{ALPHA, 0}});
  constexpr std::array<int, VipLevel::HIGHEST> COUNTS{30, 10, 10, 11};
  static_assert(COUNTS.back(), "each VIP level has its badges");
  // The tiers get the badges 1 to 30, 31 to 40, 41 to 50 and 51 to 61. The last number has to
  // agree with BadgePositions::LAST_BADGE, or stored labels above it are rejected.
  int tier = 0, firstId = 1;
  for (int count : COUNTS) {
    addPage(++tier, firstId, count);
    firstId += count;
  }
  pages_ = make<PagedStrip>(cards, BADGE_PAGE_STEP / 2);
  pages_->limits(BOARD.width - LEFT - RIGHT - VipLevel::HIGHEST * BADGE_PAGE_STEP, 0);
  pages_->transition = "easeOutBack";
}

void ProflChangeBadge::addPage(int tier, int firstId, int count) {
  constexpr int COLUMNS = 5, TOP = 82;
  const auto& level = VipLevel::of(tier);
  auto page = cards->addComp({{X, (tier - 1) * BADGE_PAGE_STEP}});
  page->addObject(RoundQuad::drawRoundQuad(BADGE_PAGE, BADGE_PAGE_HEIGHT, 28, 0xF3DFB0));
  page->addImage(level.smallGem, Lettering::around(52, 42));
  page->addText(400, 64, Dictio::upper(level.jewel), Fonts::BOOGALOO, Lettering::line(34, {level.color, 0}),
                {{H_ALIGN, "left"}, {X, 96}, {Y, 10}});
  for (int i = 0; i < count; ++i) {
    // Tile 7 is in column 2 of row 1, at X = 16 + 2 * 104 = 224 and Y = 82 + 94 = 176.
    auto tile = page->addComp(make<AvatarBadges>(firstId + i, tier),
                              {{X, 16 + i % COLUMNS * 104}, {Y, TOP + i / COLUMNS * 94}});
    // The listener keeps the number and not the tile, because a tile held by its own listener
    // would keep itself alive.
    tile->CLICK.listen({this, [this, id = tile->badgeId] {
                          if (pages_->moving()) return;
                          TouchSounds::click();
                          onBadge(id);
                        }});
  }
  // With 2 stars, pages 1 and 2 stay open. The others get a cover, added last so that it lies over
  // the tiles and takes their touches.
  if (tier <= VipStatus2::now().stars) return;
  auto lock = page->addComp<TouchableComponent>({{ENABLED, true}, {Y, TOP - 6}});
  lock->addQuad(BADGE_PAGE, BADGE_PAGE_HEIGHT - TOP - 14, 0xF3DFB0, {{ALPHA, 0.6}});
  lock->addImage(level.lock, Lettering::around(BADGE_PAGE / 2, 400));
}

void ProflPlaceBadge::draww() {
  constexpr double ZOOM = 1.5;
  addBoard("proflplaceyourbadge");
  profUser = addComp(make<ProflUser>(ProflUser::ON_BADGE_PLACE),
                     {{SCALE, ZOOM}, {X, MIDDLE - ZOOM * ProflUser::WIDTH / 2}, {Y, 222}});
  addLine(696, Dictio::upper("proflbadgeinstruction"), 26, 110);
  addCentred(make<PlateButton>(Dictio::upper("ok"), YES), 838)
      ->CLICK.listen({this, &ProflPlaceBadge::acceptNewBadge});
}

void ProflPlaceBadge::acceptNewBadge() {
  // The badge is stored before the callback runs, so its receiver already finds the new value.
  profUser->acceptNewBadge();
  onAccepted();
}

}  // namespace varlo
