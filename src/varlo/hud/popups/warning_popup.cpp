#include "varlo/hud/popups/warning_popup.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "varlo/components/buttons.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/sound_ids.h"
#include "view/sounds/sounds.h"

namespace varlo {

namespace {

/// The texts of a warning, as keys of the dictionary.
struct Warning {
  const NonPrimaryScreen& screen;
  const char* message;  ///< text of the warning; if null, the first value of the carry is the text
  const char* confirm;
  const char* title = "communication";
  const char* close = nullptr;  ///< text of the second button; null when there is only one
  bool upperTitle = true;
};

/// Returns the key of the text for a player who has opened a link with a gift. The text says whether the
/// player gets the gift, has collected it before, or comes too late.
const char* campaignMessage(const Value::List& carry) {
  constexpr int COLLECTED = 2, GRANTED = 3;
  double answer = carry.empty() ? 0 : carry[0].toNumber();
  return answer == GRANTED ? "campaignGift" : answer == COLLECTED ? "campaignCollected" : "campaignOver";
}

Warning warningOf(const NonPrimaryScreen& screen, const Value::List& carry) {
  const auto& ours = *Screens::ME;
  const auto& common = *MorveskScreens::ME;
  const Warning warnings[]{
      {common.DIALOG, nullptr, "CLOSE"},
      {ours.PURCHASE_DISABLED, "PurchaseDisabled", "CLOSE"},
      {ours.DUPLICATE_LOGIN, "DuplicateLoginWarning", "Reload"},
      {ours.MAINTENANCE, "MaintenanceMsg", "Reload"},
      {ours.BLOCKED, "blockedWarning", "ok"},
      {ours.UNDERAGE, "underageBlock", "CLOSE"},
      {ours.AUTO_INSUFFICIENT_BALANCE, "autoInsufficentBalance", "ok", "insufficentBalanceTitle"},
      {common.PURCHASE_NOT_COMPLETED, "PurchaseNotCompleted", "ok"},
      {common.PURCHASE_UNCHECKED, "PurchaseUnchecked", "ok"},
      {ours.ADDRESS_SENT, "addressSent", "ok", "ThankYou!", nullptr, false},
      {ours.EMAIL_SENT, "emailSent", "ok"},
      {common.CAMPAIGN_ALERT, campaignMessage(carry), "ok"},
      {ours.MAIL_SUPPORT, nullptr, "ok"},
      {ours.VELTO_JACKPOT_MISSED, nullptr, "ok"},
      {common.REINSTALL_NOT_SUPPORTED, "reinstallNotSupported", "Update", "updateNeeded"},
      {ours.RESERVED_CARDS_EXIT_ROOM_CONFIRMATION, "quitround", "Exit", "attention", "Support_entry_cancel",
       false},
      {ours.GAME_LOCKED, "gameblocked", "CLOSE"},
      {ours.VIP_CONFIRM_SHOP, nullptr, "ok", "CONFIRM", "CLOSE"},
  };
  for (const auto& warning : warnings) {
    if (&warning.screen == &screen) return warning;
  }
  throw MorveskError("unexpected screen: " + screen.toString());
}

}  // namespace

void WarningPopup::draww() {
  addBox("box-reverse");
  messageTitle = addTitle("");
  messageText = addMessage("", 128, 236);
  confirmationButton = addComp(make<ConfirmationButton>(30, " "), {{NAME, "confbtn"}, {X, 330}, {Y, 380}});
  closeButton = addComp(make<CloseButton>(30, " "), {{NAME, "closebtn"}, {X, 120}, {Y, 380}});
  confirmationButton->CLICK.listen({this, [this] { answer(true); }});
  closeButton->CLICK.listen({this, [this] { answer(false); }});
}

void WarningPopup::configMessage(const NonPrimaryScreen& screen, const Value::List& carry) {
  auto warning = warningOf(screen, carry);
  if (!warning.message && (carry.empty() || !carry[0].text()))
    throw MorveskError(screen.id + " without a text");
  messageTitle->text(warning.upperTitle ? Dictio::upper(warning.title) : Dictio::get(warning.title));
  Dictio::Params game{// the game that the player must play to unlock another one
                      {"game", carry.empty() ? Value(Screens::ME->ZAVI.id) : carry[0]}};
  messageText->text(warning.message ? Dictio::get(warning.message, game) : *carry[0].text());
  confirmationButton->label(Dictio::upper(warning.confirm));
  closeButton->visible(warning.close);
  if (warning.close) {
    closeButton->label(Dictio::upper(warning.close));
    Sounds::ME->playFx(SoundID::MIRSOLEN_POPUP_DECISION, {}, 0, Sounds::SOUND_TRANSFORM_VOLUME_40);
  } else {
    setDynamics(confirmationButton, {{CENTER_X_RELATIVE_TO, bg}});
  }
  if (NATIVE_POPUP && VarloContext::ME->mobile() && askNatively()) alpha(0);
}

bool WarningPopup::askNatively() {
  constexpr const char* PRODUCT = "Varlo Bingo";
  auto& services = *VarloContext::ME->platformServices();
  const auto &text = messageText->text(), &yes = confirmationButton->label();
  if (!closeButton->visible())
    return services.nativeOKPopup(PRODUCT, text, yes, {this, [this] { answer(true); }});
  return services.nativeYesNoPopup(PRODUCT, text, yes, closeButton->label(), {this, &WarningPopup::answer});
}

void WarningPopup::answer(bool yes) {
  if (isDisposed()) return;  // the phone's own dialog may be answered after this popup has closed
  std::exchange(answered, {})(yes);
  (yes ? ACCEPT : DISMISS).dispatch();
}

// --- its controller

bool WarningPopupController::endsTheSession() const {
  return screen() == &Screens::ME->DUPLICATE_LOGIN || screen() == &Screens::ME->MAINTENANCE;
}

void WarningPopupController::start(const Value::List& carry) {
  if (endsTheSession()) navigator()->swapLoader();
  DynamicScreenController::start(carry);
  auto popup = comp<WarningPopup>();
  popup->answered = {this, &WarningPopupController::onAnswer};
  popup->configMessage(*screen(), carry);
  center();
}

/// Closes the warning. If the player has said yes, also does what the warning has asked about, such as
/// leaving the room.
void WarningPopupController::onAnswer(bool yes) {
  navigator()->releasePopup(static_cast<PopupScreen*>(screen()));
  if (!yes) return;
  if (endsTheSession()) VarloContext::ME->platformServices()->killApp(true);
  if (screen() == &MorveskScreens::ME->REINSTALL_NOT_SUPPORTED) MorveskScreens::ME->MOBILE_BLOCK.trigger();
  accepted_();
}

}  // namespace varlo
