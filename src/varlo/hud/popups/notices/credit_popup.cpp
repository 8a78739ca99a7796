/*
 * Collects money and messages for the player and shows them one at a time in a single popup.
 * Incoming prizes become credits, which the controller checks, splits into coins and cash and
 * appends to its money queue, while plain texts go to a second queue. Offering the popup starts
 * the controller, which connects the popup's two callbacks and then picks what to show, money
 * before texts. The same popup object is refilled for each entry. A press on its button reports
 * back through one of the callbacks, and the controller then picks the next entry or closes the
 * popup.
 */
#include "varlo/hud/popups/notices/credit_popup.h"

#include "domain/context/context.h"
#include "domain/money/reverse_stats.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "qorbin/log/tried.h"
#include "qorbin/text/text_utils.h"
#include "varlo/components/collect_button.h"
#include "varlo/components/lettering.h"
#include "varlo/components/money_motion.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/varlo_sounds.h"

namespace varlo {

// --- what is owed

Credit Credit::fromGeneric(Ref<CollectableMoney> money, const std::string& key) {
  return {std::move(money), Dictio::get(key)};
}

// A prize without JSON keeps its plain message and gets no title, so the popup falls back on its
// general heading. The other prizes carry their details in JSON, and a tournament's lie one level
// deeper than a mission's.
Credit Credit::fromReverseStats(const ReverseStats& prize) {
  if (!prize.isJson()) return {prize.money, prize.message()};
  return prize.getJsonType() == ReverseStats::TOURNEY ? fromTourneyJson(prize) : fromMission(prize);
}

// The message is only the place, and the title is still a dictionary key. `configMessage` turns
// both into text, so for this type they must not be translated here.
Credit Credit::fromTourneyJson(const ReverseStats& prize) {
  Value result = prize.json()[ReverseStats::TOURNEY];
  return {prize.money, result["position"].toText(), TYPE_TOURNEY, result["name"].toText()};
}

Credit Credit::fromMission(const ReverseStats& prize) {
  Value result = prize.json();
  std::string kind = result["type"].toText();
  if (kind == ReverseStats::TYPE_PROMO) {
    return {prize.money,
            Dictio::upper("reverseMessagePromo", {{"promo", Dictio::upper(result["promokey"].toText())}}),
            TYPE_MISSION_PROMO};
  }
  bool marathon = kind == ReverseStats::TYPE_MARATHON;
  // A jamboree's team name is a dictionary key, so translate it. A marathon's is shown as it is.
  std::string team = result["teamname"].toText();
  Dictio::Params place{{"num", result["position"]}, {"teamName", marathon ? team : Dictio::upper(team)}};
  return {prize.money, Dictio::upper("reverseMessageMarathon", place),
          marathon ? TYPE_MARATHON : TYPE_JAMBOREE, Dictio::upper(kind)};
}

// Both parts keep the type, title and `late` mark of the whole, so `forgetLatePrizes` removes the
// two together. After the split a credit holds one currency, which is why `configMessage` needs to
// show only one icon and one number.
std::vector<Credit> Credit::split() const {
  if (!money || !money->money().cashAndCoins()) return {*this};
  return {{money->clone(true, false), message, type, title, late},
          {money->clone(false, true), message, type, title, late}};
}

std::string Credit::toString() const {
  return "Credit[" + (money ? money->toString() : "null") + "," + message + "," + std::to_string(type) + "," +
         title + "]";
}

// --- the popup

void CreditPopup::draww() {
  addBox("box-reverse");
  title_ = addTitle("", 50);
  body_ = addMessage("", 112, 104);
  letter_ = addImage("feedback_letter", {{SCALE, 0.8}, {CENTER_X_RELATIVE_TO, bg}, {Y, 44}});
  text_ = addMessage("", 204, 136);
  amount_ = addComp({{X, bg->width() / 2}, {Y, 276}});
  button_ = addComp<CollectButton>({{NAME, "confirm"}, {X, 170}, {Y, 350}, {ENABLED, true}},
                                   {{CLICK, {this, &CreditPopup::onConfirm}}});
  motion_ = addComp<MotionMoney3d>();
}

// Needs a credit with money, because it reads the amount without a test; `queue` lets no other
// credit in. It shows again whatever `configMessage2` or `onConfirm` has hidden, since the popup
// is used for many entries.
void CreditPopup::configMessage(const Credit& credit) {
  creditMoney_ = credit.money;
  const StatsMoney& money = credit.money->money();
  Sounds::ME->playFx(SoundID::MIRSOLEN_POPUP_MELODY, {}, 1, Sounds::SOUND_TRANSFORM_VOLUME_60);
  hide(letter_, text_);
  show(title_, body_, amount_, button_);
  button_->label(Dictio::upper("collect"));

  // For a tournament the body is put together from the place: the message "3" becomes the word for
  // "position", a colon and 3. The other types bring finished texts, and an empty one is replaced
  // by a general text.
  if (credit.type == Credit::TYPE_TOURNEY) {
    title_->text(Dictio::upper(credit.title));
    body_->text(Dictio::upper("position") + ": " + credit.message);
  } else {
    title_->text(credit.title.empty() ? Dictio::upper("collect") : credit.title);
    body_->text(credit.message.empty()
                    ? Dictio::eval(money.hasCash(), "textCashinsCredit", "textFichasCredit")
                    : credit.message);
  }

  // Remove the plate, icon and number of the previous credit, or they would pile up below the new
  // ones.
  amount_->removeChildren(0, -1, true);
  amount_->addImage("credit_plate", {{CENTER_PIVOTS, true}});
  auto icon = amount_->addImage(money.hasCash() ? "cashinhud_sk" : "fichahud_sk", {{CENTER_PIVOTS, true}});
  auto number =
      amount_->addText(330, 90, "+" + TextUtils::formatNumber(money.hasCash() ? money.cash : money.coins),
                       Fonts::BOOGALOO, Lettering::line(72, Lettering::CREAM), {{H_ALIGN, "left"}, {Y, -47}});
  // Centre the icon and the number as one group around x = 0, with a gap of 12. With an icon of 80
  // and a text of 200, the group starts at -146. The icon's pivot is its centre, so it goes to
  // -106, and the number runs from -54 to 146.
  double left = -(icon->width() + 12 + number->textBounds().width) / 2;
  icon->x(left + icon->width() / 2);
  number->x(left + icon->width() + 12);
  MTween->from(amount_, 0.35, {{SCALE, 0.4}}, "easeOutBack", true);
}

// Clearing the money marks the entry as a text: `onConfirm` then calls `read` instead of
// collecting, and `offersMoney` returns false.
void CreditPopup::configMessage2(const std::string& text) {
  creditMoney_ = nullptr;
  hide(title_, body_, amount_);
  show(letter_, text_, button_);
  text_->text(text);
  button_->label(Dictio::upper("ok"));
}

/// Collects the credit that is shown. The player cannot close this popup, so after an error it must still go
/// on to the next credit.
void CreditPopup::onConfirm() {
  if (!creditMoney_) return read();
  hide(button_);
  // The button is hidden first, so that a second press cannot collect the same credit. When the
  // motion has started, it calls `collected` itself; otherwise the call below does.
  bool flies = tried([this] {
    creditMoney_->collectLocked();
    motion_->playMotion(creditMoney_->money(), collected);
  });
  if (!flies) collected();
}

// --- its queues

const Ref<CreditPopupController>& CreditPopupController::ME() {
  struct Holder : Object {
    Ref<CreditPopupController> controller = make<CreditPopupController>();
  };
  static Singleton<Holder> holder;
  return holder->controller;
}

CreditPopupController::CreditPopupController() {
  CredentialServices::ME->NEW_SESSION.listen({this, &CreditPopupController::forgetLatePrizes});
  // These pages open by themselves after a purchase, and put the popup with its bonus aside.
  for (auto* page : {&Screens::ME->SHOP, &Screens::ME->DEAL_SPIN})
    page->pushReleaseCallback({this, &CreditPopupController::offer});
}

// The server offers late prizes again in the new session, so keeping the old ones would show them
// twice. An open popup is refreshed only if it offers money that is not collected yet. A text
// stays until it is read, and money already collected goes on through its own callback.
void CreditPopupController::forgetLatePrizes() {
  std::erase_if(statList_, [](const Credit& credit) { return credit.late; });
  if (auto popup = comp<CreditPopup>(); popup && popup->offersMoney()) check();
}

// Each entry is handled in its own `tried`, so one faulty prize does not keep the others from the
// player. The popup is offered once, after the whole list is queued.
void CreditPopupController::notifyReverseStats(const ReverseStatsList& list) {
  for (const auto& entry : list.list) {
    tried([&] {
      if (!entry) throw MorveskError("a late prize that is null");
      if (entry->isTextOnly()) return textOnlyList_.push_back(entry->message());
      auto credit = Credit::fromReverseStats(*entry);
      credit.late = true;
      queue(credit);
    });
  }
  offer();
}

void CreditPopupController::pushCredit(const Credit& credit) {
  queue(credit);
  offer();
}

// Keeps the rule that each credit in `statList_` has money that is neither null nor nil. `check`
// and `configMessage` rely on it. A credit that breaks it is logged and dropped.
void CreditPopupController::queue(const Credit& credit) {
  if (!credit.money || credit.money->money().nil()) {
    Utils::log(credit.toString());
    return Utils::logError(MorveskError(credit.money ? "Credit with empty money" : "Credit money is null"),
                           false);
  }
  for (auto& part : credit.split()) statList_.push_back(std::move(part));
}

/// Opens the popup with the player's new money and messages. If this popup is already waiting in the queue of
/// popups, it still opens only once.
void CreditPopupController::offer() {
  if (statList_.empty() && textOnlyList_.empty()) return;
  auto& popup = Screens::ME->REVERSE_STATS;
  if (!popup.showing()) navigator()->releasePopup(&popup);
  popup.trigger();
}

// The entries come from the queues, so a carry is refused. Both callbacks must be set before the
// first `check`, which puts a working button in front of the player.
void CreditPopupController::start(const Value::List& carry) {
  if (!carry.empty()) throw WrongCarry(0, "part of a credit");
  DynamicScreenController::start(carry);
  center();  // centre the popup now, because the effects that are added later must not count for its size
  auto popup = comp<CreditPopup>();
  popup->collected = {this, &CreditPopupController::check};
  popup->read = {this, &CreditPopupController::onRead};
  check();
}

void CreditPopupController::check() {
  // Collected credits leave the queue here and not when the button is pressed. A credit therefore
  // stays at the front, and is shown again, until its money counts as collected. A text leaves the
  // queue as soon as it is shown.
  std::erase_if(statList_, [](const Credit& credit) { return credit.money->collected(); });
  auto popup = comp<CreditPopup>();
  if (!statList_.empty()) return popup->configMessage(statList_.front());
  if (textOnlyList_.empty()) {
    popup->hide();
    // The popup is only hidden at first. If a credit or text arrives during the short delay,
    // `closeIfDone` finds it, shows the popup again and goes on.
    popup->delayCall2({this, &CreditPopupController::closeIfDone}, 0.01);
    return;
  }
  popup->configMessage2(textOnlyList_.front());
  textOnlyList_.pop_front();
}

/// Called when the player has pressed OK below a message. If there is money to collect, the popup shows it
/// next. Otherwise the popup closes.
void CreditPopupController::onRead() {
  if (statList_.empty()) {
    screen()->release();
  } else {
    check();
  }
}

void CreditPopupController::closeIfDone() {
  if (statList_.empty() && textOnlyList_.empty())
    return navigator()->releasePopup(&Screens::ME->REVERSE_STATS);
  comp<CreditPopup>()->show();
  check();
}

}  // namespace varlo
