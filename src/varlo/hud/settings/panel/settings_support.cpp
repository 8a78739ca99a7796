/*
 * Offers help by e-mail or by chat. The e-mail button opens a web address and closes the settings;
 * the chat button slides a list of subjects over the page. Choosing a subject closes the settings,
 * starts the conversation with that subject and reports it to the analytics. Page and list are two
 * layers that open and close separately.
 */
#include "varlo/hud/settings/panel/settings_support.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/features/support/quibo_controller.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/hud/settings/panel/settings_button.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

// --- the subjects

ChatSubject::ChatSubject(std::string subject)
    : SettingsRow(Dictio::upper("sup_sub_" + lowerCase(subject))), subject_(std::move(subject)) {}

void ChatSubject::draww() {
  SettingsRow::draww();
  // Replaces the name set by the base class, which is the translated text, with the subject's
  // fixed key. It must therefore follow the base call.
  name(subject_);
  CLICK.listen({this, &ChatSubject::choose});
}

void ChatSubject::choose() {
  Settings::CLOSE_SETTINGS.dispatch();
  hud()->getQuiboClientServices()->initQuiboChat(subject_);
  Analytics::ME->track(AnalEvent("SUPPORT").withStrParam("subject", subject_));
  TouchSounds::softClick();
}

void SupportChat::draww() {
  constexpr int TOP = Settings::HEAD_HEIGHT + 20;
  addImage("menu-baserepeat", {{Y, TOP}, {HEIGHT, HudLayout::height()}});
  addText(BgSettings::INNER_WIDTH - 40, 100, Dictio::get("quiboaccesstitle2"), Fonts::BOOGALOO,
          Lettering::line(55, {0x753700, 0}), {{X, 20}, {Y, TOP}});
  int y = TOP + 110;
  // The line is 6 high and ends exactly where the first row begins.
  addQuad(BgSettings::INNER_WIDTH, 6, 0xAFC4C0, {{Y, y - 6}});
  // The key is used as it stands for the chat and the analytics, and in lower case for the text:
  // "GAME_BUG" is looked up as "sup_sub_game_bug".
  for (const char* subject : {"STORE", "GAME_BUG", "HOW_TO_PLAY", "MARATHON", "VIP", "OTHERS"}) {
    addComp(make<ChatSubject>(subject), {{Y, y}});
    y += SettingsRow::STEP;
  }
  reset();
}

// --- the page

void SettingsSupport::draww() {
  SettingsPage::draww();
  addText(BgSettings::INNER_WIDTH - 80, 180, Dictio::get("supportChoice"), Fonts::BOOGALOO,
          Lettering::lines(50, {0x753700, 0}), {{X, 40}, {Y, Settings::HEAD_HEIGHT + 40}});
  auto column = addComp({{TOUCHABLE, true}});
  auto email = column->addComp(make<SettingsRectangleButton>("loginemail"),
                               {{RELEASE, {this, &SettingsSupport::onEmail}}});
  chatButton_ = column->addComp(make<SettingsRectangleButton>("Support_chat"),
                                {{RELEASE, {this, [this] { subjects_->show(); }}}});
  // Makes both buttons visible; `show` decides about the chat later. The chat comes second, so
  // hiding it leaves no gap above the e-mail button.
  stackSettingsButtons(*column, {email, chatButton_}, 399, HudLayout::height());
  subjects_ = addComp<SupportChat>();
}

void SettingsSupport::show() {
  // Asked at each opening, because support may have become available or unavailable in between.
  chatButton_->visible(QuiboController::ME->isSettingsAvailable());
  SettingsPage::show();
}

void SettingsSupport::reset() {
  SettingsPage::reset();
  // Without this the list would still lie over the page at the next opening.
  subjects_->reset();
}

// Closes one layer for each press. The list counts as closed as soon as it starts to slide out, so
// a quick second press already closes the page.
void SettingsSupport::onBack() {
  if (subjects_->isOpen()) {
    subjects_->hide();
  } else {
    hide();
  }
}

void SettingsSupport::onEmail() {
  navigator()->navigateTo(Utils::props().asStringOrNull("supportURL").value_or(""));
  Settings::CLOSE_SETTINGS.dispatch();
}

}  // namespace varlo
