/*
 * Offers a player who has run out of coins or cash several ways to go on. The rows of the popup
 * only dispatch events, and the controller listens to them and opens what was chosen. `start`
 * shows the ordinary rows first; if coins are missing, it may then ask for a free round, and the
 * answer turns the popup over to that single button. Both go through `state`, which settles what
 * is visible before `arrange` places the rows.
 */
#include "varlo/hud/store/offers/time_bonus_popup.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/carry.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/store/lucky_spin.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/countdown_text.h"
#include "varlo/components/lettering.h"
#include "varlo/components/plate_button.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/components/tags.h"
#include "varlo/features/chat/zuv_client_services.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/rewards/daily_bonus.h"
#include "varlo/features/rewards/time_bonus.h"
#include "varlo/games/inventories.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/touch_sounds.h"
#include "view/text/dynamic_text.h"

namespace varlo {

namespace {
// Shared by the rows and the button of the free round, so that they have the same size. A row is
// centred in the box at (660 - 540) / 2 = 60, which is also the x of the free round.
constexpr int SHORTAGE_BOX = 660, SHORTAGE_ROW = 540, SHORTAGE_ROW_HEIGHT = 112;
}

// --- the free round

void FreeSpinBonusButton::draww() {
  addImage("balao_oferta");
  addDynamicText(330, 140, "onefreeround", true, Fonts::BOOGALOO, Lettering::lines(30, Lettering::NIGHT),
                 {{X, 190}, {Y, 18}});
  auto button = addComp({{Y, 210}});
  button->addChild(PlateButton::plate(SHORTAGE_ROW, SHORTAGE_ROW_HEIGHT, PlateStyle::GREEN));
  button->addDynamicText(370, 96, "playonefreeround", true, Fonts::BOOGALOO,
                         Lettering::lines(36, Lettering::ON_GREEN), {{X, 24}, {Y, 4}});
  freeTag = button->addComp<FreeSpinTag>({{X, 398}, {Y, 16}});
  freeTag->startBGAnim();
  // During a press the button moves down. This invisible area stays in place, so that the upper edge can
  // still be touched.
  addQuad(SHORTAGE_ROW, SHORTAGE_ROW_HEIGHT, 0, {{ALPHA, 0}, {Y, button->y()}});
  sinkUnderFinger(*this, *button, 3);
  PRESS.listen({this, [] { TouchSounds::click(); }});
  enable();
}

// Ends the animation that `draww` has started. The tag is null if the button was never drawn.
void FreeSpinBonusButton::dispose() {
  if (freeTag) freeTag->stopBGAnim();
  TouchableComponent::dispose();
}

// --- the popup

void TimeBonusPopup::draww() {
  scale(VarloStatics::SCALE_MIRSOLEN());
  // An invisible area over the whole screen, added before the box and so lying behind it. It gets
  // the taps that nothing in the box takes.
  auto beside = addComp<TouchableComponent>(
      {{ENABLED, true}, {CLICK, {this, &TimeBonusPopupController::closeTimeBonus}}});
  beside->addQuad(HudLayout::width(), HudLayout::height(), 0, {{ALPHA, 0}});
  box_ = addComp({{X, (HudLayout::width() - SHORTAGE_BOX) / 2}, {Y, HudLayout::units(220)}});
  // The picture and the title take no touches, so a tap on them reaches the area behind and closes
  // the popup too.
  box_->addImage("popupsemfichacashin", {{TOUCHABLE, false}});
  const char* unit = inventory_ == MoneyInventory::COINS ? "Coin[p]" : "Cash[p]";
  box_->addText(560, 120, upperCase(Dictio::get("NotEnoughCashCoins", {{"unit", unit}})), Fonts::BOOGALOO,
                Lettering::lines(44, Lettering::RED),
                {{NAME, "title"}, {X, 50}, {Y, 72}, {TOUCHABLE, false}});

  store_ =
      addRow("store", "timebns_store", PlateStyle::GREEN, {this, [this] { CLICK_BUY.dispatch(inventory_); }});
  lucky_ = addRow("luckOffer", "timebns_leprechaun", PlateStyle::PURPLE,
                  {this, [this] { CLICK_FREE_SPIN.dispatch(); }});
  daily_ = addRow("SeeDailyBonus", "timebns_bonusdiario", PlateStyle::ORANGE,
                  {this, [this] { CLICK_DAILY_BONUS.dispatch(); }});
  invite_ = addRow("inviteFriend", "timebns_convidar", PlateStyle::BLUE,
                   {this, [this] { CLICK_INVITE.dispatch(); }});
  freeRound_ = box_->addComp<FreeSpinBonusButton>(
      {{NAME, "freeRound"}, {X, 60}, {Y, 230}, {RELEASE, {this, &TimeBonusPopupController::closeTimeBonus}}});
  // Both depend on conditions that are checked later: `state` shows the invitation if it is
  // possible, and the free round once it has been granted.
  hide(invite_, freeRound_);
}

Ref<PlateButton> TimeBonusPopup::addRow(const char* key, const char* icon, std::uint32_t color,
                                        Callback<> release) {
  PlateStyle style{
      .color = color, .width = SHORTAGE_ROW, .height = SHORTAGE_ROW_HEIGHT, .fontSize = 38, .icon = icon};
  return box_->addComp(
      make<PlateButton>(Dictio::upper(key), style),
      {{NAME, key}, {X, (SHORTAGE_BOX - SHORTAGE_ROW) / 2}, {RELEASE, {this, [release] { release(); }}}});
}

void TimeBonusPopup::state(State value) {
  if (value == State::DAILY_BONUS) {
    hide(freeRound_);
    offerBonus();
    invite_->visible(TimeBonusPopupController::canInvite());
  } else if (value == State::FREE_SPIN) {
    hide(store_, lucky_, daily_, invite_);
    show(freeRound_);
  }
  // Must come after `offerBonus`, which shows the daily row whenever the lucky spin is not
  // offered, even if there is no daily bonus or it is switched off.
  if (!DailyBonus3::ME || !DailyBonus3::ME->enabled) hide(daily_);
  arrange();
}

void TimeBonusPopup::offerBonus() {
  // a daily bonus that is due in fewer seconds than this is offered with a countdown
  constexpr int NEAR = 13'600;
  const auto& daily = DailyBonus3::ME;
  bool enabled = daily && daily->enabled;
  bool inParts = !MainStats::ME->containsFlag(VarloFlagInventory::NO_PARTIAL_DAILY_BONUS);
  // Where the bonus may be collected in parts, it already counts as due once it has been
  // triggered, and not only when it is ready as a whole.
  bool due = enabled && (daily->readyToCollect() || (inParts && daily->triggered()));
  // The spin only fills in for a daily bonus that is not due. The two rows are never visible
  // together.
  bool lucky = !due && !PlayerInfo::ME->blocked && LuckySpinController::ME->canSpin();
  lucky_->visible(lucky);
  daily_->visible(!lucky);
  // The countdown is for a bonus that is enabled, not yet due and close: with 3,600 seconds to go
  // it appears, with 20,000 it does not. `enabled` is tested before the seconds are read, because
  // `daily` may be null.
  if (lucky || due || !enabled || daily->secondsToGo() >= NEAR) return;
  daily_->label(Dictio::upper("DailyBonus"));
  // The tag ends 16 units before the right edge of the row, since 354 + 170 = 524 of 540, and
  // stands out 16 units above it.
  auto tag =
      daily_->addComp(RoundQuad::drawRoundQuad(170, 42, 20, 0x203672), {{X, SHORTAGE_ROW - 186}, {Y, -16}});
  auto time = tag->addObject(make<CountdownText>(150, 42, Fonts::BOOGALOO),
                             Lettering::line(28, {0xFFEEAC, 0}), Lettering::around(85, 21));
  time->startSeconds(daily->secondsToGo());
}

// Centres the block of visible rows on y 400. Two rows are 132 + 112 = 244 high, so they start at
// 278 and 410, and the block ends at 522. The free round is not among them, because it has a fixed
// place.
void TimeBonusPopup::arrange() {
  constexpr int MIDDLE = 400, STEP = 132;
  std::vector<Ref<PlateButton>> rows{store_, lucky_, daily_, invite_};
  std::erase_if(rows, [](auto& row) { return !row->visible(); });
  int y = MIDDLE - (static_cast<int>(rows.size()) * STEP - STEP + SHORTAGE_ROW_HEIGHT) / 2;
  for (const auto& row : rows) row->y(std::exchange(y, y + STEP));
}

// --- its controller

MoneyInventory TimeBonusPopupController::lacking(const Value::List& carry) {
  auto kind = upperCase(Carry(carry).text(0));
  if (kind != "COINS" && kind != "CASH") throw WrongCarry(0, "kind of money");
  return kind == "CASH" ? MoneyInventory::CASH : MoneyInventory::COINS;
}

Ref<DisplayObject> TimeBonusPopupController::createComp(const Value::List& carry) {
  // The popup needs the kind of money in its constructor, because `draww` puts it into the title.
  auto popup = make<TimeBonusPopup>(lacking(carry));
  // The rows must exist before `start` calls `state`, which shows and hides them.
  popup->draw();
  return popup;
}

void TimeBonusPopupController::start(const Value::List& carry) {
  DynamicScreenController::start(carry);
  auto* popup = comp<TimeBonusPopup>().get();
  popup->CLICK_BUY.listen({this, &TimeBonusPopupController::onBuy});
  popup->CLICK_INVITE.listen({this, &TimeBonusPopupController::onInvite});
  popup->CLICK_FREE_SPIN.listen({this, &TimeBonusPopupController::onFreeSpin});
  popup->CLICK_DAILY_BONUS.listen({this, &TimeBonusPopupController::onDailyBonus});
  popup->state(TimeBonusPopup::State::DAILY_BONUS);
  // A free round cannot be played before the present one ends, and would take the place of the store.
  if (lacking(carry) != MoneyInventory::COINS || navigator()->autoInitiatedLock()) return;
  // Without a free round to ask for, the popup simply keeps the rows it already shows.
  if (!TimeBonusManager::ME->canTrigger()) return Utils::log("NO TIME BONUS AVAILABLE");
  // The player may close the popup before the server answers. The player still gets the free round, but there
  // is no popup to update.
  TimeBonusManager::ME->trigger({this, [this] {
                                   if (auto shown = comp<TimeBonusPopup>())
                                     shown->state(TimeBonusPopup::State::FREE_SPIN);
                                 }});
}

void TimeBonusPopupController::closeTimeBonus() { navigator()->releasePopup(&Screens::ME->TIME_BONUS); }

// All conditions must hold together: the chat's services are there, the player may enter rooms and
// is not blocked, and the chat has started and permits invitations. The popup asks this to show
// the row, and `onInvite` asks again.
bool TimeBonusPopupController::canInvite() {
  const auto& player = *PlayerInfo::ME;
  bool chatInvites = ZuvController::ME->initiated() && ZuvController::ME->canInviteFB();
  return hud()->getZuvClientServices() && player.canAccessRooms && chatInvites && !player.blocked;
}

void TimeBonusPopupController::onBuy(MoneyInventory inventory) {
  // On mobile the secondary screen is released as well, before the shop is opened.
  if (VarloContext::ME->mobile()) navigator()->releaseSecondary();
  closeTimeBonus();
  Analytics::ME->push("store_origin", "TIME_BONUS");
  Screens::ME->SHOP.trigger(nullptr, {inventory == MoneyInventory::CASH ? "CASH" : "COINS"});
}

// A player without access to rooms, or without the chat's services, is sent to another screen
// instead. The remaining conditions are checked again at the tap, since they may have changed
// after the row was shown.
void TimeBonusPopupController::onInvite() {
  if (!hud()->getZuvClientServices() || !PlayerInfo::ME->canAccessRooms)
    return Screens::ME->UNDERAGE.trigger();
  if (!canInvite()) return;
  // a guest must make a profile first, on a page that covers this popup
  if (PlayerInfo::ME->isGuest()) closeTimeBonus();
  hud<ZuvServices>()->goToZuvInviteFriend();
}

void TimeBonusPopupController::onFreeSpin() {
  auto& board = Screens::ME->LUCKY_SPIN;
  closeTimeBonus();
  // The popup is closed in either case, but the board is opened only if it is not showing already
  // and a spin is still possible.
  if (!board.showing() && LuckySpinController::ME->canSpin()) board.trigger();
}

void TimeBonusPopupController::onDailyBonus() {
  DailyBonusManager::ME->request(true);
  closeTimeBonus();
}

}  // namespace varlo
