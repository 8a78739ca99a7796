/*
 * Shows either a letter from the inbox or a short notice about an update or the store, all with
 * one popup class. The controller starts the popup, connects its callbacks and has it draw the
 * content that belongs to the current screen. The text of a letter sits in a scrolling view that
 * reports its final height, from which the rest of the letter is laid out. A picture is fetched
 * last and appears when it arrives. On confirmation the controller looks at the screen again to
 * decide whether to follow a link, go to the store or just close.
 */
#include "varlo/hud/popups/notification_popup.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/features/server_features.h"
#include "domain/navigation/carry.h"
#include "domain/navigation/deep_link_invocation.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"
#include "varlo/components/plate_button.h"
#include "varlo/components/remote_picture.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/navigation/screens.h"

namespace varlo {

// --- the text

void NotificationMessage::draww() {
  constexpr int LOWEST = 180, MARGIN = 15;
  ScrollView::draww();
  // A "·" or "-" anywhere in the HTML makes the text count as a list, which is aligned left. Other
  // text is centred.
  bool isList = html_.find("·") != html_.npos || html_.find('-') != html_.npos;
  auto text = content().addText(
      VIEW_WIDTH - 2 * MARGIN, LOWEST, "", Fonts::PTSANS,
      {{FONT_SIZE, 30}, {COLOR, 0x19232A}, {H_ALIGN, isList ? "left" : "center"}, {IS_HTML_TEXT, true}},
      {{NAME, "text"}, {X, MARGIN}, {AUTO_SIZE, "vertical"}, {TEXT, html_}});
  // The text first grows to its natural height. A short one, say 90 high, is then fixed at 180. A
  // long one keeps its full height as scrolling content, while the window stops at `VIEW_HEIGHT`.
  if (text->height() < LOWEST) setDynamics(text, {{AUTO_SIZE, "none"}, {HEIGHT, LOWEST}});
  contentHeight(text->height());
  resize(VIEW_WIDTH, std::min<double>(text->height(), VIEW_HEIGHT));
}

// --- the popup

void NotificationPopup::configMessage(const NonPrimaryScreen& screen, bool unavailable) {
  // Screens are compared by address, so the controller must pass the very object it was opened
  // for. `unavailable` matters only for the store's notice.
  const auto& common = *MorveskScreens::ME;
  if (&screen == &Screens::ME->NOTIFICATION) {
    // The popup keeps the letter it shows, because the controller needs that same one on
    // confirmation, and the inbox may have moved on by then.
    letter = InboxxController::ME->message();
    if (!letter) throw WrongCarry("the inbox is empty");
    drawInbox(*letter);
  } else if (&screen == &common.UPDATE_NOTIFICATION) {
    drawNotice("UpdateNotification", "Update");
  } else if (&screen == &common.FORCED_UPDATE_NOTIFICATION) {
    drawNotice("ForcedUpdateNotifica", "Update");
  } else if (&screen == &common.STORE_UNAVAILABLE) {
    drawNotice(unavailable ? "storeUnavailable" : "storeUnavailableNow", "ok");
  } else {
    throw MorveskError("unexpected screen: " + screen.toString());
  }
}

void NotificationPopup::drawNotice(const char* message, const char* confirm) {
  addBox("box-reverse");
  addTitle(Dictio::upper("attention"), 48);
  addMessage(Dictio::get(message), 108, 150);
  addButton("confBtn", confirm, PlateStyle::GREEN, bg->width() / 2, 264, confirmed);
  addButton("postBtn", "later2", PlateStyle::BLUE, bg->width() / 2, 354, postponed);
}

void NotificationPopup::drawInbox(const InboxxMessage& message) {
  constexpr int MARGIN = (PANEL_WIDTH - NotificationMessage::VIEW_WIDTH) / 2;
  // touchable, because a press that reached the dark layer behind it would close the letter
  auto panel = addComp({{TOUCHABLE, true}});
  // The panel is added first, so that it lies behind everything else, but its box is drawn near
  // the end, when the height is known. `top` runs down the letter meanwhile, and an empty text
  // takes no space.
  addQuad(NotificationMessage::VIEW_WIDTH, IMAGE_HEIGHT, 0x3558B0, {{X, MARGIN}, {Y, MARGIN}});
  containerImage = addComp({{NAME, "image"}, {X, MARGIN}, {Y, MARGIN}, {VISIBLE, false}});
  addText(PANEL_WIDTH - 4 * MARGIN, 64, upperCase(message.title), Fonts::RUMPELSTILTSKIN,
          Lettering::line(40, Lettering::ON_BLUE),
          {{NAME, "title"}, {X, 2 * MARGIN}, {Y, MARGIN + IMAGE_HEIGHT - 68}});
  int top = MARGIN + IMAGE_HEIGHT + 12;
  if (!message.message.empty()) {
    auto text = addComp(make<NotificationMessage>(message.message), {{X, MARGIN}, {Y, top}});
    top += static_cast<int>(text->windowHeight()) + 12;
  }
  addButton("confBtn", "ok", PlateStyle::GREEN, PANEL_WIDTH / 2, top, confirmed);
  // Draw the popup's box in cream with a brass frame, like the boxes that other popups have as pictures.
  double height = top + BUTTON_HEIGHT + MARGIN;
  RoundQuad::addRimmed(*panel, {0, 0, PANEL_WIDTH, height}, 28, 2, 0x19232A, 0xF2B640);
  RoundQuad::addRimmed(*panel, {9, 9, PANEL_WIDTH - 18, height - 18}, 20, 2, 0xA8611A, 0xFFF6DF);
  // An address of up to three characters counts as no picture. The image container then stays
  // hidden, and the blue area with the title remains.
  if (message.imgUrl.size() <= 3) return;
  auto url = servedPicture(message.imgUrl);
  if (!url.empty()) ExternalImageManager::ME->retrieveUrl(url, this);
}

// `pressed` is captured by reference, so the button calls whatever the callback holds at the time
// of the press. Pass only a member of the popup; a local variable would be gone by then.
void NotificationPopup::addButton(const char* name, const char* key, std::uint32_t color, double middle,
                                  int top, Callback<>& pressed) {
  PlateStyle style{.color = color, .height = BUTTON_HEIGHT};
  addComp(make<PlateButton>(Dictio::upper(key), style),
          {{NAME, name}, {X, middle - style.width / 2}, {Y, top}})
      ->RELEASE.listen({this, [&pressed] { pressed(); }});
}

void NotificationPopup::callbackBitmap(const Ref<Bitmap>& bitmap) {
  containerImage->removeChildren(0, -1, true);
  fit(*containerImage->addDisposableImage("containerImage", bitmap));
}

void NotificationPopup::callbackTexture(const Ref<Texture>& texture) {
  containerImage->removeChildren(0, -1, true);
  fit(*containerImage->addImage(texture));
}

// Scales first, because the position is worked out from the scaled size. An image twice as wide as
// the area and half as high gets min(0.5, 2) = 0.5. It then fills the width, takes a quarter of
// the height and starts three eighths of the way down. The container becomes visible only now,
// with the image in place.
void NotificationPopup::fit(MorveskImage& image) {
  image.scale(std::min(NotificationMessage::VIEW_WIDTH / image.width(), IMAGE_HEIGHT / image.height()));
  image.x((NotificationMessage::VIEW_WIDTH - image.width()) / 2);
  image.y((IMAGE_HEIGHT - image.height()) / 2);
  containerImage->show();
}

// --- its controller

void NotificationController::start(const Value::List& carry) {
  // The order matters: the base creates the popup, the callbacks come next, and `configMessage`
  // draws the content. Centring is last, because the size is not known before.
  DynamicScreenController::start(carry);
  auto popup = comp<NotificationPopup>();
  popup->confirmed = {this, &NotificationController::confirm};
  popup->postponed = {this, &NotificationController::close};
  popup->configMessage(*screen(), !carry.empty() && carry[0].toBoolean());
  center();
}

void NotificationController::confirm() {
  const auto& common = *MorveskScreens::ME;
  if (screen() == &Screens::ME->NOTIFICATION) return confirmMessage();
  // An ordinary update opens the store and closes the popup. A forced update opens the store but
  // leaves the popup up for the player's return. The notice that the store is unavailable only
  // closes.
  if (screen() != &common.STORE_UNAVAILABLE) VarloContext::ME->platformServices()->gotoStore();
  if (screen() != &common.FORCED_UPDATE_NOTIFICATION) close();
}

/// Called when the player has pressed the button of an inbox message. The message may have a link, which can
/// open another popup. So this popup is closed first.
void NotificationController::confirmMessage() {
  // Hold the letter before closing, since the popup that keeps it may be gone afterwards. An
  // external link wins over a deep link, and a letter with neither is simply closed.
  auto message = comp<NotificationPopup>()->letter;
  closeNotificationPopup(false);
  if (message->externalLinkButton()) return navigator()->navigateTo(message->externalLink());
  if (!message->deepLinkButton()) return;
  DeepLinkInvocation::ME->loadVariables(message->deepLink(), DeepLinkInvocation::Origin::INBOX);
  DeepLinkInvocation::ME->processActions();
}

// The letter must be consumed before the feature items are updated, or the card would still show
// it.
void NotificationController::closeNotificationPopup(bool action) {
  if (auto letter = comp<NotificationPopup>()->letter) InboxxController::ME->consume(letter, action);
  FeatureItemsController::ME->update();  // the lobby's card shows the next letter, or goes
  close();
}

void NotificationController::close() { screen()->release(); }

}  // namespace varlo
