/*
 * Builds the store for VIP players: three offers for the player's own level, and below them a
 * table of the packs of every level. Offers and table find their products through `vipPack` and
 * read the player's status while they are being drawn, so an open screen does not follow later
 * changes. A tap on an offer hands its product over to the payment controller, which does the
 * rest.
 */
#include "varlo/hud/store/offers/vip_store.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/store/product_controller.h"
#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/common_particle.h"
#include "varlo/components/icon_names.h"
#include "varlo/components/lettering.h"
#include "varlo/features/store/process_payment_controller.h"
#include "varlo/features/vip/vip_controller.h"
#include "varlo/features/vip/vip_levels.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/touch_sounds.h"
#include "view/text/dynamic_text.h"

namespace varlo {

namespace {

// The order sets the columns, both of the offers and of the table, so the amounts in the table
// follow the same order as the offers above.
constexpr std::string_view VIP_KINDS[] = {VarloProduct::CASH, VarloProduct::COINS, VarloProduct::COMBO};

/// Returns the store's product of this category for a VIP level, or null when there is none.
Ref<VarloProduct> vipPack(std::string_view category, int stars) {
  // A missing product is reported by an exception, which is turned into null here. The callers
  // then leave that place empty, and the rest of the screen is still drawn.
  try {
    return ProductsController::ME->resolveVipStars(category, stars);
  } catch (const MorveskError&) {
    return nullptr;
  }
}

}  // namespace

void VipStoreButton::draww() {
  auto idle = addImage("bt_vipstore1");
  auto pressed = addImage("bt_vipstore2", {{VISIBLE, false}});
  // The texts have a parent of their own, so that a press can move them down by 4 together while
  // the pictures are exchanged.
  auto words = addComp();
  words->addComp(make<PackAmounts>(254, 84), {{X, 28}, {Y, 22}})->set(*product_->money);
  words->addText(266, 30, "+" + std::to_string(product_->glimlets) + " " + Dictio::upper("vipStars"),
                 Fonts::BOOGALOO, Lettering::line(23, {0x6B35A0, 0}), {{X, 22}, {Y, 103}});
  words->addText(250, 60, product_->myPrice->label(), Fonts::BOOGALOO,
                 Lettering::line(44, Lettering::ON_GREEN), {{X, 30}, {Y, 144}});
  // Captures copies of the three references, because the listeners below keep this function and
  // call it long after `draww` has returned.
  auto look = [=](bool down) {
    idle->visible(!down);
    pressed->visible(down);
    words->y(down ? 4 : 0);
  };
  PRESS.listen({this, [look] { look(true); }});
  RELEASE.listen({this, [look] { look(false); }});
  CLICK.listen({this, &VipStoreButton::buy});
  enable();
}

void VipStoreButton::buy() {
  ProcessPaymentController::ME->BUY_CREDITS_CLICK_EVENT.dispatch(product_, "", {});
  TouchSounds::softClick();
}

void VipStoreLine::draww() {
  int mine = VipStatus2::now().stars;
  const auto& level = VipLevel::of(id_);
  addImage(id_ == mine ? "vipstore_level" : "vipstore_line");
  placeIcon(*addImage(id_ > mine ? level.lock : level.smallGem), 80, 62, 52);
  int x = 130;
  for (auto category : VIP_KINDS) {
    if (auto pack = vipPack(category, id_))
      addComp(make<PackAmounts>(240, 80), {{X, x}, {Y, 12}})->set(*pack->money);
    // Moves on even when a pack is missing, so that the later amounts stay in their columns at
    // 130, 415 and 700.
    x += 285;
  }
}

void VipStoreScreen::draww() {
  addWall("vipstore_bg");
  auto board = addBoard();
  for (int column = 0; column < 3; ++column) addOffer(*board, VIP_KINDS[column], column);
  board->addDynamicText(940, 60, "vipStoreDescription", true, Fonts::BOOGALOO,
                        Lettering::line(30, {0xFFEEAC, 0x142250}), {{X, 41}, {Y, 712}});
  // The levels count from 1, so the first line stands at 790 and the second at 908.
  for (int level = 1; level <= VipLevel::HIGHEST; ++level)
    board->addComp(make<VipStoreLine>(level), {{X, 21}, {Y, 790 + 118 * (level - 1)}});
  addHeader();
  addArrowToDeals({this, &StorePage::toDeals});
}

void VipStoreScreen::addHeader() {
  constexpr int HEIGHT = 116, TITLE_WIDTH = 440;
  const auto& status = VipStatus2::now();
  const auto& level = VipLevel::of(status.stars);
  int middle = HudLayout::width() / 2;
  auto header = addComp({{NAME, "header"}, {Y, HudLayout::BAR_HEIGHT}});
  // The colour begins one bar height above the header and so fills the space behind the bar up to
  // the top of the screen.
  header->addQuad(HudLayout::width() + 2, HEIGHT + HudLayout::BAR_HEIGHT, level.color,
                  {{Y, -HudLayout::BAR_HEIGHT}});
  header->addImage("vipstore_top", {{WIDTH, HudLayout::width() + 2}});
  header->addDynamicText(TITLE_WIDTH, 90, "vipStore", true, Fonts::BOOGALOO,
                         Lettering::line(60, Lettering::ON_BLUE),
                         Lettering::around(middle, HEIGHT / 2.0 - 2));
  double badge = middle + TITLE_WIDTH / 2.0 + 70;
  // Expiry is tested first, so an expired status gets the seal and the word below it, whatever
  // `vip` returns. A player who is neither expired nor a VIP has no badge.
  if (status.expired()) {
    placeIcon(*header->addImage("vipseal2_sk"), 70, badge, 42);
    header->addDynamicText(150, 30, "expired", true, Fonts::BOOGALOO,
                           Lettering::line(22, {0xFF5A45, 0x19232A}), Lettering::around(badge, 92));
  } else if (status.vip()) {
    placeIcon(*header->addImage(level.gem), 90, badge, HEIGHT / 2.0 - 2);
  }
}

void VipStoreScreen::addOffer(Component& board, std::string_view category, int column) {
  int stars = VipStatus2::now().stars;
  auto pack = vipPack(category, stars);
  if (!pack) return;
  // The three columns begin at 26, 356 and 686. The icon and its shine are centred over the button
  // by means of the same `middle`.
  int left = 26 + 330 * column, middle = left + VipStoreButton::BUTTON_WIDTH / 2;
  placeIcon(*board.addImage(VarloIconNames::getPromoIconName(category, 6)), 290, middle, 340);
  shineParticles_.emplace_back(make<CommonParticle>("vipIconShine", &board, middle, 340))->start();
  auto button =
      board.addComp(make<VipStoreButton>(pack), {{NAME, std::string(category)}, {X, left}, {Y, 470}});
  // The count is not zero when the platform lists this item among the disabled ones.
  bool unsold =
      std::ranges::count(VarloContext::ME->platformServices()->getDisabledProductItems(), pack->item);
  // The button enables itself when it is drawn, so it is switched off afterwards. It stays visible
  // but pale: 0.7 for a player without a level, which also applies if the item is disabled too,
  // and 0.6 for a disabled item alone.
  if (stars == 0 || unsold) setDynamics(button, {{ENABLED, false}, {ALPHA, stars == 0 ? 0.7 : 0.6}});
}

/// Opens the screen with the packs that are known now. Also asks the server for current ones, which the
/// screen shows when it is opened the next time.
void VipStoreScreenController::start(const Value::List& carry) {
  VipController::ME->request();
  ProductController::ME->updateStore();
  const auto& status = VipStatus2::now();
  if (status.stars == 0 && status.pendingUpgrade) {  // the VIP page gives him the level that he has reached
    // Leaves before the base class starts, so the store is not built for this player. The two
    // requests above have gone out all the same.
    navigator()->releaseSecondary(&Screens::ME->VIP_STORE);
    return Screens::ME->VIP_STARS.trigger();
  }
  PlainScreenController::start(carry);
}

}  // namespace varlo
