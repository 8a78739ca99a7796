/*
 * Draws a link that opens a support chat and a banner that counts down a purchase bonus, and
 * builds the address of a gift card page. A tap on the link goes to the analytics first and then
 * to the support services. The banner takes its state from PaymentBonus::ME on each call of
 * update(), which needs the texts that draww() creates.
 */
#include "varlo/hud/store/tiles/store_help.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/store/product_schedule.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/countdown_text.h"
#include "varlo/components/lettering.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/features/support/quibo_controller.h"
#include "varlo/hud/store/tiles/store_page.h"
#include "varlo/sounds/touch_sounds.h"
#include "view/text/dynamic_text.h"

namespace varlo {

// --- the link

bool HelpPurchaseBtn::available() { return QuiboController::ME->isStoreAvailable(); }

void HelpPurchaseBtn::draww() {
  name("help");
  // With hideBg_ the plate is still added, at an alpha of 0.01, so both variants have the same
  // children.
  addObject(RoundQuad::drawRoundQuad(LINK_WIDTH, LINK_HEIGHT, 20, 0x6EC6F0),
            {{ALPHA, hideBg_ ? 0.01 : 0.35}});
  auto label = addDynamicText(LINK_WIDTH - 30, LINK_HEIGHT, "needHelp", true, Fonts::BOOGALOO,
                              Lettering::line(30, Lettering::ON_BLUE), {{UNDERLINE, true}, {X, 15}});
  sinkUnderFinger(*this, *label, 3);
  CLICK.listen({this, &HelpPurchaseBtn::onClick});
  enable();
}

void HelpPurchaseBtn::onClick() {
  Analytics::ME->track(storeEvent(AnalEvent(event_)));
  TouchSounds::softClick();
  // Without support services, the tap is still counted and heard, but no chat opens.
  if (auto* support = hud()->getQuiboClientServices()) support->initQuiboChat(QuiboKickoff::STORE);
}

// --- the banner

namespace {

/// The remaining time of the bonus as a text: 04m09 for minutes and seconds. From one hour on, the hours come
/// first: 01:02'05.
std::string bonusTime(std::int64_t seconds) {
  auto two = [](std::int64_t number) { return TextUtils::formatWithHeadingZeros(number, 2); };
  if (seconds < 3600) return two(seconds / 60) + "m" + two(seconds % 60);
  // 3725 seconds are 1 hour; 3725 % 3600 leaves 125, which holds 2 minutes, and 3725 % 60 leaves
  // 5: 01:02'05.
  return two(seconds / 3600) + ":" + two(seconds % 3600 / 60) + "'" + two(seconds % 60);
}

}  // namespace

void BonusComponent::draww() {
  addImage("oferta_dia");
  percent_ =
      addText(150, 80, "", Fonts::BOOGALOO, Lettering::line(52, {0xFFC52E, 0x4A220D}), {{X, 16}, {Y, 20}});
  addDynamicText(180, 88, "purchaseBonus", true, Fonts::BOOGALOO, Lettering::lines(24), {{X, 170}, {Y, 16}});
  thruDate_ = addObject(make<CountdownText>(128, 80, Fonts::BOOGALOO, &bonusTime),
                        Lettering::lines(22, Lettering::CREAM), {{X, 354}, {Y, 20}});
  thruDate_->prefix = Dictio::upper("ExpiresIn") + ":\n";
  hide();
}

// Time left shows the banner and starts the countdown anew; no time and no bonus stops and hides
// it. If hasBonus() still holds with no time left, the banner stays as it is.
void BonusComponent::update() {
  const auto& bonus = PaymentBonus::ME;
  if (!bonus) return;
  if (bonus->secondsToExpire() > 0) {
    activate();
    // A percentage of 0 keeps the text of an earlier call.
    if (bonus->bonusPercent > 0) percent_->text("+" + std::to_string(bonus->bonusPercent) + "%");
    thruDate_->startSeconds(static_cast<double>(bonus->secondsToExpire()),
                            {this, &BonusComponent::deactivate});
  } else if (!bonus->hasBonus()) {
    thruDate_->stop();
    deactivate();
  }
}

// --- gift cards

std::string MobStoreURL::resolvePlayStoreGiftURL() {
  constexpr std::string_view COUNTRIES[] = {"us", "br", "es", "mx", "ca", "au", "nz", "pt",
                                            "it", "fr", "de", "no", "se", "ch", "be", "uk"};
  const auto* locale = PlayerInfo::ME->translationLocale;
  // The fourth and fifth characters of the locale's code are the country, so pt_BR gives br. A
  // missing locale or a shorter code matches no entry of the list and ends as us.
  std::string country =
      locale && locale->code.size() >= 5 ? lowerCase(std::string(locale->code.substr(3, 2))) : "";
  if (!std::ranges::count(COUNTRIES, country)) country = "us";
  return Utils::props().asStringOrNull("giftCardsUrl").value_or("https://store.example.com") +
         "/intl/en-US_" + country + "/about/giftcards/";
}

}  // namespace varlo
