/*
 * Builds small parts for the login cards: texts, boxes for inputs, an underlined link and the
 * sign-in button. The `CardInk` functions add children to the parent they are given, while the two
 * components build themselves in `draww` and enable touches at its end. A click on the sign-in
 * button goes through `onClick` to `onRequestConnect`, which the owner must set; `forLobby` sets
 * it to the login screen's controller.
 */
#include "varlo/hud/login/widgets.h"

#include "domain/texts/dictio.h"
#include "qorbin/log/utils.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"
#include "varlo/features/accounts/facebook_login_controller.h"
#include "varlo/hud/login/login_screen_controller.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

Ref<MorveskTextField> CardInk::words(Component& parent, const Rectangle& box, const std::string& text,
                                     int size, std::uint32_t color) {
  // The leading is an integer division, so size 32 gives -4, and sizes below 8 leave the lines at
  // 0.
  return parent.addText(static_cast<int>(box.width), static_cast<int>(box.height), text, Fonts::BOOGALOO,
                        Lettering::lines(size, {color, 0}), {{LEADING, -size / 8}, {X, box.x}, {Y, box.y}});
}

Rectangle CardInk::field(Component& parent, const Rectangle& box, double letters) {
  constexpr int MARGIN = 10;
  RoundQuad::addRimmed(parent, box, 16, 3, 0xD9B06A);
  // The text area is as high as the letters and centred: a box 60 high with letters of 40 starts
  // them 10 below its top.
  return {box.x + MARGIN, box.y + (box.height - letters) / 2, box.width - 2 * MARGIN, letters};
}

void TextLink::draww() {
  int height = 2 * size_ + 8;
  // This transparent quad gives the link a touch area larger than its letters: size 30 makes it 68
  // high.
  addQuad(width_, height, 0, {{ALPHA, 0}});
  auto words = addText(width_, height, text_, Fonts::BOOGALOO, Lettering::line(size_, {CardInk::LINK, 0}));
  auto letters = words->textBounds();
  // The line is as wide as the measured words, not as the whole area, so the text must be added
  // first.
  addQuad(letters.width, 3, CardInk::LINK,
          {{X, (width_ - letters.width) / 2}, {Y, height / 2 + size_ * 0.62}});
  PRESS.listen({this, [] { TouchSounds::click(); }});
  enable();
}

ConnectFacebookButton::ConnectFacebookButton(bool withCollect, const Ref<CollectableMoney>& moneyConnect)
    : PlateButton(
          Dictio::upper("FacebookConnect") + (withCollect ? "\n" + Dictio::upper("fbgram") + " " +
                                                                std::to_string(moneyConnect->money().coins)
                                                          : ""),
          {.color = PlateStyle::NIGHT,
           .width = WIDTH,
           .height = HEIGHT,
           .fontSize = withCollect ? 23 : 27,
           .wrap = withCollect,
           .icon = withCollect ? nullptr : "btn-fb1f_sk"}),
      withCollect_(withCollect) {}

Ref<ConnectFacebookButton> ConnectFacebookButton::forLobby() {
  auto& reward = *FacebookLoginController::ME;
  // `checkGrant` decides between the two looks when the button is made; a later change does not
  // alter it.
  auto button = make<ConnectFacebookButton>(reward.checkGrant(), reward.GRANT);
  button->onRequestConnect = {LoginScreenController::ME.get(),
                              &LoginScreenController::connectToFacebookFromLobby};
  return button;
}

void ConnectFacebookButton::draww() {
  PlateButton::draww();
  // With a reward, the constructor gives the plate no icon, so the logo goes to the left here and
  // the chip to the right.
  if (withCollect_) {
    addImage("btn-fb1f_sk", Lettering::around(44, HEIGHT / 2 - 3));
    addImage("chip-incentive_sk", Lettering::around(WIDTH - 44, HEIGHT / 2 - 3));
  }
  CLICK.listen({this, &ConnectFacebookButton::onClick});
  enable();
}

void ConnectFacebookButton::onClick() {
  // Disabling comes before the callback, so that a second click cannot start another request.
  disable();
  if (!onRequestConnect) return Utils::log("Need to override facebook callback");
  onRequestConnect();
}

}  // namespace varlo
