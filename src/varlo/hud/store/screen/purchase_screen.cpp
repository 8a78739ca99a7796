/*
 * Builds the store and keeps its tabs and pages in step. A pressed tab or a swipe does not change
 * the screen itself: it goes to StoreScreenController, which calls PurchaseScreen::changePage(),
 * and that sets both the page and the tab. Products come in through setItems(), which fills the
 * three grids and ends the loading sign. The row numbers of STORE_TABS link all of this, as tab
 * and page share one index.
 */
#include "varlo/hud/store/screen/purchase_screen.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/store/product_controller.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "qorbin/platform_identity.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/hud/base/hud.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/store/screen/home_purchase.h"
#include "varlo/hud/store/screen/purchase_options.h"
#include "varlo/hud/store/screen/store_screen_controller.h"
#include "varlo/hud/store/tiles/store_help.h"
#include "varlo/hud/store/tiles/store_page.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/sound_ids.h"
#include "view/animation/tween.h"
#include "view/sounds/sounds.h"
#include "view/text/dynamic_text.h"

namespace varlo {

namespace {

// The rows must stand in the order in which PurchasePageContainer::draww() adds its pages, because
// a row's number is used as the page index. "COINS", for example, is row 2 and the third page.
constexpr struct StoreTab {
  const char* name;
  const char* label;
  const char* icon;
} STORE_TABS[] = {
    {"FEATURE", "deals", "store-icdeals"},
    {"CASH", "Cash", "store-icgreen"},
    {"COINS", "Coin[p]", "store-icchip"},
    {"COMBO", "combo[p]", "store-iccombo"},
};

constexpr int MENU_HEIGHT = 116;
constexpr int PAGES_TOP = HudLayout::BAR_HEIGHT + MENU_HEIGHT;
constexpr int FOOTER_HEIGHT = 130;

// The pages take all the space from the tabs down to the bottom of the screen.
int pagesHeight() { return HudLayout::height() - PAGES_TOP; }

}  // namespace

// --- the pages

PurchasePageContainer::PurchasePageContainer()
    : PageSlider({.visibleWidth = HudLayout::width(),
                  .visibleHeight = pagesHeight(),
                  .masked = false,  // no mask needed: screen edges and tabs hide the neighbouring pages
                  .bottom = pagesHeight()}) {}

void PurchasePageContainer::draww() {
  // The backdrop of the deals fades in below the wall's awning. Over the awning it would look as if the store
  // were closed.
  constexpr int AWNING = 50, FADE = 90;
  constexpr double DIM = 0.6;
  // Added before the base class draws, so that it lies behind the pages. It starts transparent,
  // and changePage() fades it in for the deals.
  featureBg_ = addComp({{Y, AWNING}, {ALPHA, 0}, {TOUCHABLE, false}});
  int width = HudLayout::width() + 2;
  featureBg_->addObject(RoundQuad::drawGradientQuad(width, FADE, 0x142250, 0x142250, 0, DIM));
  // Starts where the gradient ends and has the same opacity, so that no edge shows between the
  // two.
  featureBg_->addQuad(width, pagesHeight() - AWNING - FADE, 0x142250, {{Y, FADE}, {ALPHA, DIM}});
  PageSlider::draww();
  homePage_ = make<HomePurchase>(pagesHeight());
  addPage(homePage_, true);
  for (auto category : {VarloProduct::CASH, VarloProduct::COINS, VarloProduct::COMBO})
    addPage(grids_.emplace_back(make<PurchaseOptions>(std::string(category), pagesHeight() - FOOTER_HEIGHT)));
  addFooter();
  initSlider();
  CHANGE_PAGE.listen({this, &PurchasePageContainer::onSwipe});
}

void PurchasePageContainer::addFooter() {
  // Fills the strip by which the grids were made shorter. changePage() hides it on the deals page.
  footer_ = addComp({{Y, pagesHeight() - FOOTER_HEIGHT}});
  btnHelp_ = footer_->addComp(make<HelpPurchaseBtn>(true), {{X, 16}, {Y, 34}, {VISIBLE, false}});
  if (&VarloContext::ME->platformServices()->platform() != &Platform::Android) return;
  auto card = footer_->addComp<SinkingPlate>({{NAME, "btnAndroid"}, {X, HudLayout::width() - 290}, {Y, 22}});
  card->addImage("googleplay_card_store");
  card->addDynamicText(156, 64, "giftCard", true, Fonts::BOOGALOO, Lettering::lines(26, Lettering::ON_BLUE),
                       {{X, 92}, {Y, 12}});
  card->RELEASE.listen({this, [] { navigator()->navigateTo(MobStoreURL::resolvePlayStoreGiftURL()); }});
}

// Passes a swipe on to the controller as a tab name. Events that come from another slider are
// ignored, and the clamp keeps the index inside the table of four rows.
void PurchasePageContainer::onSwipe(int page, PageSlider* slider) {
  if (slider == this) StoreScreenController::ME->changePage(STORE_TABS[std::clamp(page, 0, 3)].name);
}

void PurchasePageContainer::changePage(int index, bool tween) {
  // Stores the new index before anything else, so that a repeated call for the same page ends
  // here, without a second fade or a second report to the analytics. The initial -1 lets the first
  // call through even for page 0.
  if (std::exchange(currentIndex_, index) == index) return;
  bool deals = index == 0;
  footer_->visible(!deals);
  btnHelp_->visible(HelpPurchaseBtn::available());
  // A fade that is still running must stop first, or two tweens would change the same alpha when
  // the player switches tabs quickly.
  juggler->removeTweens(featureBg_);
  MTween->to(featureBg_, tween ? 0.3 : 0.01, {{ALPHA, deals ? 1 : 0}}, "linear", true);
  if (deals) {
    homePage_->trackAnal();
    Analytics::ME->push("feature_origin", "store");
  }
  setPage(index, tween);
}

void PurchasePageContainer::setItems() {
  auto disabled = VarloContext::ME->platformServices()->getDisabledProductItems();
  for (const auto& grid : grids_) {
    grid->setItems(Products::ME->getPurchaseItems(grid->category()), disabled);
    // Must follow setItems(), because the tag is placed by comparing the offer's id with the
    // products on the tiles.
    grid->updateHotSale();
  }
}

void PurchasePageContainer::enableItems() {
  for (const auto& grid : grids_) grid->enableItems();
}

void PurchasePageContainer::updateStock(const PaymentLimitedPromo& promo) {
  for (const auto& grid : grids_) grid->updateStock(promo);
}

// --- the tabs

void PurchaseMenuButton::draww() {
  NavigatorMenuButton::draww();
  icon_ = addImageAt(1, iconName_, Lettering::around(size_.x / 2, size_.y / 2 - 2));
  setDynamics(field, Lettering::line(34, Lettering::ON_BLUE), {{WIDTH, size_.x - 12}, {X, 6}});
  // Comes last, because selected() changes icon_, which must exist by then.
  selected(false);
}

void PurchaseMenuButton::selected(bool value) {
  NavigatorMenuButton::selected(value);
  field->visible(value);
  // On the selected tab the picture becomes a faint dark shape, so that the name over it stays
  // readable.
  setDynamics(icon_, {{ALPHA, value ? 0.2 : 1}, {COLOR, value ? 0x10255E : 0xFFFFFF}});
}

void PurchaseMenu::draww() {
  NavigatorMenu::draww();
  bgQuad->visible(false);  // hides the menu's background, because the store has its own behind the tabs
}

void PurchaseMenu::createButtons() {
  for (const auto& tab : STORE_TABS) {
    auto button = make<PurchaseMenuButton>(Dictio::upper(tab.label), tab.icon, tabWidth_, height_);
    // The index is read before the button is added to the list, so the first button gets 0 and
    // each index equals the position in the list.
    button->index = static_cast<int>(buttons.size());
    addComp(button, {{NAME, tab.name}, {X, button->index * tabWidth_}, {ENABLED, true}});
    // The listener copies the index rather than the button's Ref, with which the button would keep
    // itself alive.
    button->RELEASE.listen({this, [this, index = button->index] {
                              Sounds::ME->playFx(SoundID::PURCHASE_TABS);
                              navigatorGotoPage(index);
                            }});
    buttons.push_back(button);
  }
  NavigatorMenu::createButtons();
}

void PurchaseMenu::navigatorGotoPage(int page) {
  StoreScreenController::ME->changePage(STORE_TABS[page].name);
}
double PurchaseMenu::getHLimit() const { return pagesHeight(); }
double PurchaseMenu::getScale() const { return VarloStatics::ADJUST_MIRSOLEN; }

// --- the screen

int PurchaseScreen::getIndexByTabName(const std::string& tab) {
  // The given name is made upper case to match the table: "coins" gives 2, while "chips" is not
  // found and gives 0.
  auto found = std::ranges::find(STORE_TABS, upperCase(tab), [](auto& row) { return std::string(row.name); });
  return found == std::end(STORE_TABS) ? 0 : static_cast<int>(found - STORE_TABS);
}

void PurchaseScreen::draww() {
  constexpr int TABS_LEFT = 116;
  int width = HudLayout::width();
  addWall("store_bg_canvas");
  pages_ = addComp<PurchasePageContainer>({{Y, PAGES_TOP}});
  spinner_ = addImage("giraesperaanim_sk", Lettering::around(width / 2.0, HudLayout::height() / 2.0),
                      {{SCALE, 0.75}});
  // Turns once every half second until loadingOptionsComplete() removes the tween.
  MTween->to(spinner_, 0.5, {{ROTATION, 2 * std::numbers::pi}, {REPEAT_COUNT, 0}}, "linear", true);
  // Added after the pages, so that the strip behind the tabs covers page content that scrolls up
  // under it.
  addImage("store_tabs", {{WIDTH, width + 2}});
  // The menu keeps the Ref to the pages and reads the current page and its scrolling from them, so
  // they must be made first.
  menu_ = addComp(make<PurchaseMenu>(pages_, width - TABS_LEFT, MENU_HEIGHT - 6),
                  {{X, TABS_LEFT}, {Y, HudLayout::BAR_HEIGHT}});
  addBackButton({this, [] { navigator()->releaseSecondary(&Screens::ME->SHOP); }});

  // Make both requests a little later, when the store is visible. The first one may open the wheel of the
  // deal of the day, which must appear over the store. The second one asks for news of the two-for-one offer.
  // It works only while the store is visible.
  juggler->delayCall({&*DealSpinController::ME, &DealSpinController::request}, 0.2);
  delayCall2({this, [] { ProductController::ME->notifyPaymentLimitedPromoScreen(); }}, 0.2);
  Analytics::ME->track(
      storeEvent(AnalEvent("STORE")).withIntParam("time", static_cast<int>(Utils::lifeSpanInMillis())));
  Sounds::ME->playFx(SoundID::MIRSOLEN_STORE_OPEN, {}, 0, Sounds::SOUND_TRANSFORM_VOLUME_60);
}

void PurchaseScreen::changePage(const std::string& tab, bool tween) {
  int index = getIndexByTabName(tab);
  pages_->changePage(index, tween);
  menu_->setTab(index);
}

void PurchaseScreen::setItems() {
  pages_->setItems();
  loadingOptionsComplete();
}

void PurchaseScreen::loadingOptionsComplete() {
  // Stops the rotation as well, which would otherwise go on for a hidden picture.
  juggler->removeTweens(spinner_);
  hide(spinner_);
  setFirstPurchaseTimout();
}

void PurchaseScreen::setFirstPurchaseTimout() {
  constexpr double LINGERING = 45;  // seconds until the call
  const auto& player = *PlayerInfo::ME;
  // Only a player without purchases, outside the mobile app and with supportPurchaseEnabled set,
  // gets the call.
  if (player.purchaseCount > 0 || VarloContext::ME->mobile() || !player.supportPurchaseEnabled) return;
  // The name lets destroyFirstPurchaseTimeout() cancel the call before the 45 seconds are over.
  delayCall("firstPurchaseTimeout",
            juggler->delayCall({Hud::ME.get(), &Hud::firstPurchaseTimeout}, LINGERING));
}

}  // namespace varlo
