/*
 * Draws the cards of the packages and runs the shop that sells them for glimlets. The shop builds
 * its cards once, at the first update that finds `VipPackages::ME`; later updates only run the
 * balance to its new value and refresh the locks. A tap goes to `onCard`, which remembers the card
 * and either asks for confirmation or tells why it cannot be bought. `shopPack` then hands the
 * remembered package to VipController, and `finishPurchase` releases the cards and plays the
 * effects. While a purchase is pending, `busy` turns taps away.
 */
#include "varlo/hud/vip/vip_packs.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/games/gamee.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/countdown_text.h"
#include "varlo/components/hud_particle.h"
#include "varlo/components/icon_names.h"
#include "varlo/components/lettering.h"
#include "varlo/components/scroll/paged_strip.h"
#include "varlo/features/vip/vip_controller.h"
#include "varlo/features/vip/vip_levels.h"
#include "varlo/games/game_events.h"
#include "varlo/games/levels.h"
#include "varlo/hud/vip/vip_screen.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/touch_sounds.h"
#include "varlo/sounds/varlo_sounds.h"

namespace varlo {

// --- one card

namespace {

bool givesMoney(const VipPackage& pack) {
  return pack.category == VipPackage::COINS || pack.category == VipPackage::CASH;
}

}  // namespace

// The other methods follow `money` or `game` without testing them, so a package must pass this
// check before it gets a card. Coins without `money` or spins without a `game` are rejected.
bool VipPack::knows(const VipPackage& pack) {
  if (givesMoney(pack)) return pack.money != nullptr;
  return pack.game && (pack.category == VipPackage::EXTRAS || pack.category == VipPackage::CARDS ||
                       pack.category == VipPackage::SPINS);
}

int VipPack::amountOf(const VipPackage& pack) {
  if (!givesMoney(pack)) return pack.extras;
  return pack.category == VipPackage::COINS ? pack.money->coins : pack.money->cash;
}

std::string VipPack::wordFor(const VipPackage& pack) {
  if (pack.category == VipPackage::COINS) return Dictio::upper("Coin[p]");
  if (pack.category == VipPackage::CASH) return Dictio::upper("Cash");
  if (pack.category == VipPackage::EXTRAS) return Dictio::upper("extraBallFree");
  if (pack.category == VipPackage::SPINS) return Dictio::upper("dsk_freeSpins");
  // For a known package only CARDS gets here. The word depends on the game, whose id is compared
  // in lower case.
  auto room = lowerCase(pack.game->id);
  return Dictio::upper(room == "amblo" || room == "velto" ? "canetaTurbo"
                       : room == "tolvani"                ? "Cards"
                                                          : "extracards");
}

// Ten spins for a game with the long name "Abc" give "10", the word for spins and "(ABC)". Money
// belongs to no game, so its text ends after the word.
std::string VipPack::goodsOf(const VipPackage& pack) {
  auto goods = TextUtils::formatNumber(amountOf(pack)) + " " + wordFor(pack);
  return givesMoney(pack) ? goods : goods + " (" + upperCase(pack.game->longName()) + ")";
}

void VipPack::draww() {
  const auto& level = VipLevel::of(packConfig->stars);
  addImage("bt_prize");
  addImage(level.band);
  trade_ = addText(92, 40, Dictio::upper("trade"), Fonts::BOOGALOO, Lettering::line(23),
                   Lettering::around(58, 32));
  addText(54, 44, std::to_string(packConfig->glimlets), Fonts::BOOGALOO,
          Lettering::line(32, {0xFFFF33, 0x142250}), {{H_ALIGN, "right"}}, Lettering::around(128, 32));
  addImage("vip_star", {{CENTER_PIVOTS, true}, {X, 175}, {Y, 31}});
  addText(180, 34, Dictio::upper("get"), Fonts::BOOGALOO, Lettering::line(22, {0x8A5212, 0}),
          Lettering::around(CARD_WIDTH / 2, 79));
  if (givesMoney(*packConfig)) {
    drawMoney();
  } else {
    drawItems();
  }
  lock_ = addImage(level.lock, {{CENTER_PIVOTS, true}, {SCALE, 0.599}, {ROTATION, -0.2}, {X, 40}, {Y, 36}});
  // Must come after `trade_` and `lock_` have been created, because it changes both.
  checkLocks();
}

void VipPack::drawMoney() {
  addImage(packConfig->category == VipPackage::COINS ? "vip_chips" : "cashinhud_sk",
           {{CENTER_PIVOTS, true}, {X, CARD_WIDTH / 2}, {Y, 128}});
  addText(180, 56, TextUtils::formatNumber(amountOf(*packConfig)), Fonts::BOOGALOO,
          Lettering::line(44, Lettering::NIGHT), Lettering::around(CARD_WIDTH / 2, 187));
}

void VipPack::drawItems() {
  addText(180, 64, std::to_string(packConfig->extras), Fonts::BOOGALOO, Lettering::line(54, Lettering::NIGHT),
          Lettering::around(CARD_WIDTH / 2, 121));
  addText(184, 36, wordFor(*packConfig), Fonts::BOOGALOO, Lettering::line(25, Lettering::RED),
          Lettering::around(CARD_WIDTH / 2, 166));
  addText(180, 32, upperCase(packConfig->game->longName()), Fonts::BOOGALOO,
          Lettering::line(21, Lettering::NIGHT), Lettering::around(CARD_WIDTH / 2, 196));
}

// The lock and the word "trade" share a corner of the card, so exactly one of them is visible.
void VipPack::checkLocks() {
  lock_->visible(packConfig->lockedByStars());
  trade_->visible(!lock_->visible());
}

// A later `checkLocks` could bring the lock back. The shop calls it only for its own cards, not
// for these examples.
void VipPack::configureForHowTo() {
  hide(lock_);
  show(trade_);
  disable();
}

// Needs a package with a game, because the icon comes from the game's id; `finishPurchase` tests
// this first. The icon rises from 173 to 40 while it fades in, and is then removed.
void VipPack::celebrate() {
  glimmer_ = make<HudParticle>("vip_star_glimmer", this, CARD_WIDTH / 2, 173);
  glimmer_->start(1.5);
  auto name = addImage(VarloIconNames::getBigGameIconName(packConfig->game->id),
                       {{CENTER_PIVOTS, true}, {SCALE, 0.4}, {X, CARD_WIDTH / 2}, {Y, 173}, {ALPHA, 0}});
  MTween
      ->timeline(
          {MTween->to(name, 1.5, {{Y, 40}, {ALPHA, 1}}, "easeOutQuart"), MTween->removeFromParent(name)})
      ->play();
}

// --- the shop

void VipPacksContainer::draww() {
  constexpr int LEFT = (VipScreen::WIDTH - SCROLL_WIDTH) / 2, TOP = 88;
  addImage("vip_bgprizes");
  addText(520, 70, Dictio::upper("vipExchangeStars"), Fonts::BOOGALOO,
          Lettering::line(50, {0xFFFF33, 0x660551}), {{H_ALIGN, "left"}, {X, 150}, {Y, 14}});
  balance_ = addText(122, 60, "0", Fonts::BOOGALOO, Lettering::line(44),
                     {{NAME, "balance"}, {H_ALIGN, "right"}, {X, 700}, {Y, 19}});
  addImage("vip_star", {{CENTER_PIVOTS, true}, {X, 846}, {Y, 48}});
  // The outer component stays in place and clips; the inner one, `row_`, holds the cards and is
  // what PagedStrip gets.
  row_ = addComp<TouchableComponent>({{X, LEFT}, {Y, TOP}, {CLIP_RECT, Rectangle{0, 0, SCROLL_WIDTH, 480}}})
             ->addComp<TouchableComponent>({{NAME, "packs"}});
  // Both masks lie over the ends of the row. They take no touches, so the cards below them can
  // still be tapped.
  addImage("vip_prizemask2", {{X, LEFT - 30}, {Y, TOP - 4}})->touchable(false);
  addImage("vip_prizemask1", {{X, LEFT + SCROLL_WIDTH - 30}, {Y, TOP - 4}})->touchable(false);
  countdown_ = addObject(make<CountdownText>(SCROLL_WIDTH - 60, 46, Fonts::BOOGALOO),
                         Lettering::line(30, Lettering::CREAM), Lettering::around(VipScreen::WIDTH / 2, 603));

  pages_ = make<PagedStrip>(row_, 395);
  // `shopPack` blocks the cards during a purchase, so a failure has to release them too.
  VipController::ME->PURCHASE_FAILED.listen({this, &VipPacksContainer::releaseCards});
}

void VipPacksContainer::set(Key key, const Value& value) {
  if (key != VALUE) return TouchableComponent::set(key, value);
  // Keeps the fraction for the tween, while the text cuts it off: 11.5 is shown as 11.
  shownBalance_ = value.toNumber();
  balance_->text(std::to_string(static_cast<int>(shownBalance_)));
}

Value VipPacksContainer::get(Key key) const {
  return key == VALUE ? shownBalance_ : TouchableComponent::get(key);
}

void VipPacksContainer::update() {
  // An older tween would otherwise go on writing `VALUE` towards the previous balance.
  juggler->removeTweens(this);
  MTween->to(this, 0.8, {{VALUE, VipStatus2::now().consumableGlimlets}}, "linear", true);
  if (firstTime_) return build();
  for (const auto& card : vipPackList_) card->checkLocks();
}

void VipPacksContainer::build() {
  // `firstTime_` is still true here, so the next update tries again.
  if (!VipPackages::ME) return Utils::logError(MorveskError("something is null"), false);
  firstTime_ = false;
  // This is a copy, so removing unknown packages leaves the shared list as it is.
  auto packages = VipPackages::ME->list;
  std::erase_if(packages, [](const auto& pack) {
    if (!VipPack::knows(*pack)) Utils::log("unknown package " + pack->toString());
    return !VipPack::knows(*pack);
  });
  // The cards fill two rows, with an odd one rounded up: 7 packages need 4 columns. The width is
  // then 92 for the margins plus 213 * 4, less the gap of 7 after the last column, which gives
  // 937.
  const int columns = static_cast<int>(packages.size() + 1) / 2, width = 2 * 46 + 213 * columns - 7;
  row_->addQuad(width, 480, 0, {{ALPHA, 0}});
  // The upper row is filled first. With 4 columns, place 5 is the second card of the lower row, at
  // x = 259 and y = 245. Without packages `columns` is 0, but then the loop does not divide by it.
  for (int place = 0; const auto& pack : packages) {
    vipPackList_.push_back(
        row_->addComp(make<VipPack>(pack), {{NAME, "pack" + std::to_string(place)}},
                      {{X, 46 + 213 * (place % columns)}, {Y, 6 + 239 * (place / columns)}},
                      {{CLICK, {this, &VipPacksContainer::onCard}}}));
    ++place;
  }
  // A row 937 wide can move between -145 and 0.
  pages_->limits(SCROLL_WIDTH - width, 0);
  // Listeners get the filtered list, so VipDescription can make cards from it without checking
  // again.
  BUILT.dispatch(packages);
  blockCards(0.8);
  delayCall2({this, &VipPacksContainer::releaseCards}, 2);
  startCountdown();
}

void VipPacksContainer::startCountdown() {
  constexpr std::string_view PLACE = "@DATE@";
  auto text = Dictio::upper("ItensAvalibleupTo");
  // Without the placeholder, `find` returns `npos` and `min` turns it into the text's length: the
  // prefix is then the whole text and the suffix is empty. "UP TO @DATE@!" gives "UP TO " and "!".
  auto at = std::min(text.find(PLACE), text.size());
  countdown_->prefix = text.substr(0, at);
  countdown_->suffix = text.substr(std::min(at + PLACE.size(), text.size()));
  countdown_->start(VipPackages::ME->renewal);
}

void VipPacksContainer::blockCards(double alpha) {
  for (const auto& card : vipPackList_) setDynamics(card, {{ENABLED, false}, {ALPHA, alpha}});
}

void VipPacksContainer::releaseCards() {
  for (const auto& card : vipPackList_) setDynamics(card, {{ENABLED, true}, {ALPHA, 1}});
}

bool VipPacksContainer::busy() const {
  if (pages_->moving()) return true;
  if (!VipController::ME->pendingPackagePurchase) return false;
  Utils::log("VipController blocked from buying. Vip pack purchase still in progress.");
  return true;
}

void VipPacksContainer::onCard(VipPack* card) {
  if (busy()) return;
  TouchSounds::softClick();
  // Remembered before the test below, so a card that cannot be bought also replaces the previous
  // one. `shopPack` therefore tests `canBuy` again.
  currentShoppedPack_ = card;
  const auto& pack = *card->packConfig;
  if (pack.canBuy()) {
    const char* words = pack.glimlets == 1 ? "vipConfirmBuyStar" : "vipConfirmBuy";
    auto question = Dictio::upper(words, {{"num", pack.glimlets}, {"str", VipPack::goodsOf(pack)}});
    return Screens::ME->VIP_CONFIRM_SHOP.trigger(make<Invocation>()->setCarry({question}));
  }
  // A missing level is named before missing glimlets: a locked card asks for the jewel of its
  // level, and other refusals get the text about stars.
  auto reason = pack.lockedByStars()
                    ? Dictio::upper("tooltipvip") + " " + Dictio::upper(VipLevel::of(pack.stars).jewel)
                    : Dictio::upper("tooltipvipstars") + "\n" + Dictio::upper("tooltipvipstars2");
  hud<NoticeServices>()->addHudMessage(reason, "", {}, true);
}

void VipPacksContainer::shopPack() {
  // The weak reference is empty if the card no longer exists. The checks are repeated because the
  // state may have changed since the tap.
  if (busy() || !currentShoppedPack_) return;
  const auto& pack = currentShoppedPack_->packConfig;
  if (!pack->canBuy() || VipStatus2::now().consumableGlimlets <= 0 || !hud()->checkNetwork()) return;
  VipController::ME->purchasePackage(pack);
  // If the call leaves no purchase pending, the cards stay usable.
  if (VipController::ME->pendingPackagePurchase) blockCards(0.8);
}

void VipPacksContainer::finishPurchase(const StatsMoney& money, const Ref<VipPackagePurchase>& reply) {
  Sounds::ME->playFx(SoundID::PURCHASE_VIP_STARS, {}, 1, SoundTransform{0.8});
  releaseCards();
  // Packages without a game skip the card's animation and the second sound, but the event below is
  // sent in either case. A game that is not playable skips only the animation.
  if (currentShoppedPack_ && currentShoppedPack_->packConfig->game) {
    if (GameLevelsController::playable(*currentShoppedPack_->packConfig->game))
      currentShoppedPack_->celebrate();
    Sounds::ME->playFx(SoundID::MIRSOLEN_VIP_EXCHANGE_GAME_ITEM);
  }
  VarloGameEvents::VIP_GLIMLETS_SPEND.dispatch(make<StatsMoney>(money), reply);
}

}  // namespace varlo
