/*
 * Builds the common card of the chat's popups and places texts, a person or a button on it.
 * draww() must run before the add functions, because it creates `bg`, to which they attach their
 * parts. Positions are relative to the card, whose width is CARD_WIDTH, and closing is left to the
 * popup layer.
 */
#include "varlo/hud/chat/popups/popup_zuv_bg.h"

#include "domain/texts/dictio.h"
#include "varlo/components/lettering.h"
#include "varlo/components/plate_button.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/popups/popup_zuv_controller.h"
#include "view/images/photo.h"

namespace varlo {

void PopupZuvBg::draww() {
  // Indexed by Size, so the order must follow that enum.
  constexpr const char* CARDS[] = {"zuv_popup_small", "zuv_popup", "zuv_popup_big"};
  // Added before the card and therefore beneath it; it covers the whole stage to catch taps beside
  // the card.
  auto dim =
      addComp<TouchableComponent>({{NAME, "dim"}, {ENABLED, true}, {CLICK, {this, &PopupZuvBg::closePopup}}});
  dim->addQuad(ChatLayout::width(), ChatLayout::height(), ChatLayout::DUSK, {{ALPHA, 0.7}});
  bg = addComp<TouchableComponent>(
      {{X, (ChatLayout::width() - CARD_WIDTH) / 2}, {Y, type_ == BIG ? 150 : 250}});
  bg->addImage(CARDS[type_]);
  enable();
}

void PopupZuvBg::closePopup() { PopupZuvController::ME->closePopup(); }

void PopupZuvBg::addHeading(const std::string& key, int top) {
  bg->addText(CARD_WIDTH - 130, 52, Dictio::upper(key), Fonts::BOOGALOO, Lettering::line(34, Lettering::RED),
              {{X, 65}, {Y, top}});
}

Ref<MorveskTextField> PopupZuvBg::addWords(const std::string& text, int top, int height, int size) {
  return bg->addText(CARD_WIDTH - 70, height, text, Fonts::BOOGALOO,
                     Lettering::lines(size, {ChatLayout::INK, 0}), {{LEADING, 0}, {X, 35}, {Y, top}});
}

void PopupZuvBg::addPerson(const ZuvUser& user, const std::string& name, int top) {
  constexpr int PHOTO = 72, GAP = 14;
  // The name starts without an x, because its real width has to be measured before photo and name
  // can be centred as a pair.
  auto words = bg->addText(330, PHOTO, name, Fonts::BOOGALOO, Lettering::line(30, {ChatLayout::INK, 0}),
                           {{H_ALIGN, "left"}, {Y, top}});
  // A name 200 wide gives (520 - 72 - 14 - 200) / 2 = 117 for the photo, and the name starts at
  // 117 + 86 = 203.
  double left = std::round((CARD_WIDTH - PHOTO - GAP - words->textBounds().width) / 2);
  words->x(left + PHOTO + GAP);
  bg->addComp(make<Photo>(PHOTO), {{X, left}, {Y, top}})->setPortrait(user.picture());
}

Ref<PlateButton> PopupZuvBg::addAction(Ref<PlateButton> button, int top, Handler click) {
  bg->addComp(button, {{Y, top}, {ENABLED, true}, {CLICK, click}});
  // The button is centred after it has been added, from its own width: 300 would give x 110.
  button->x(std::round((CARD_WIDTH - button->width()) / 2));
  return button;
}

}  // namespace varlo
