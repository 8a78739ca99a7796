/*
 * Shows three panels with karts and waits for a choice. `draww` builds a panel and, where allowed,
 * a button for each entry of `offers`, and `activate` stores the callback and reveals everything
 * step by step. A press leads to `choose`, which locks the buttons, plays the farewell and hands
 * the colour to the callback. Whether the yellow kart has a usable button is settled by
 * `updateVip`, both at each `activate` and when the VIP status changes.
 */
#include "varlo/zavi/kart/choose_kart.h"

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/session/kart_bonus.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

ChooseButton::ChooseButton() : ChoiceButton(false) { update(Dictio::upper("choose")); }

void ChooseKart::draww() {
  title_ = addComp({{X, 74}});
  title_->addImage("flag_kart");
  title_->addText(470, 70, Dictio::upper("chooseKart"), Fonts::OPENSANS_BOLD,
                  Lettering::line(45, {0xFFFFFF, 0x7E0D12}), {{X, 75}, {Y, 23}});
  buttons_ = addComp<TouchableComponent>({{Y, 482}});
  int x = 20;
  // `exchange` returns the old value while it stores the next one, so the panels stand at 20, 266
  // and 512.
  for (auto& offer : offers) addOffer(offer, std::exchange(x, x + 246));
  // `addOffer` needs `buttons_` to exist, so the group is made before the panels and must be
  // lifted above them afterwards.
  topChild(buttons_);
  VarloEvents::ME->UPDATE_VIP_STATUS.listen({this, &ChooseKart::updateVip});
  // Hides what was just built. It goes through all the panels, so it must come after the loop.
  deactivate();
}

void ChooseKart::addOffer(Offer& offer, int x) {
  const KartColor& color = *offer.color;
  const Props KART{{SMOOTHING, "trilinear"}, {SCALE, 0.48}, {X, 18}, {Y, 22}};
  const Props LINE = Lettering::line(28);
  auto& panel = *(offer.panel = addComp({{NAME, color.name}, {X, x}, {Y, 130}}));
  panel.addImage("board_escolher");
  panel.addImage("select_kart_base", KART, {{NAME, "carBase"}});
  offer.paint = panel.addImage("select_kart_color_over", KART, {{NAME, "carColor"}});
  offer.paint->filter(color.large.filter());
  panel.addText(206, 44, Dictio::upper(color.label), Fonts::OPENSANS_BOLD, LINE, {{X, 15}, {Y, 152}});
  panel.addText(206, 44, Dictio::upper(color.wins), Fonts::OPENSANS_BOLD, LINE,
                {{COLOR, 0xFFC52E}, {X, 15}, {Y, 183}});
  addPrize(panel, KartBonus::getMoney(color.car));

  // Compares addresses, so `offers` must point to `KartColor::YELLOW` itself and not to a copy.
  bool forVips = &color == &KartColor::YELLOW;
  // Leaves before the sign and the button are made. Both references stay null, which is why
  // `updateVip` and `turnButtons` check them.
  if (forVips && MorveskContext::ME->singles()) {
    buttons_->addText(236, 66, Dictio::upper("moreOptions"), Fonts::OPENSANS_BOLD,
                      Lettering::lines(26, Lettering::ON_BLUE), {{X, x}});
    return;
  }
  if (forVips) vipSign_ = panel.addImage("sign_vip", {{X, 140}, {Y, -10}});
  offer.button = buttons_->addComp<ChooseButton>({{NAME, std::string(color.name) + "Button"}, {X, x + 23}});
  // The reference stays valid because `offers` is an array inside this component and never moves.
  offer.button->PRESS.listen({this, [this, &offer] { choose(offer); }});
}

// A prize of both kinds gets two small rows, at 269 and 303. A single kind gets one larger row at
// 284.
void ChooseKart::addPrize(Component& panel, const StatsMoney& prize) {
  auto addAmount = [&](const char* icon, int amount, double y, bool small) {
    panel.addImage(icon, {{SMOOTHING, "trilinear"}, {CENTER_PIVOTS, true}, {SCALE, small ? 0.7 : 1}},
                   {{X, small ? 84 : 76}, {Y, y}});
    // The icon is centred on `y`, but the text is placed by its top. For `y` = 269 its box reaches
    // from 240 to 296, so its middle is nearly level with the icon.
    panel.addText(100, 56, amount, Fonts::OPENSANS_EXTRA_BOLD, Lettering::line(small ? 28 : 35),
                  {{H_ALIGN, "left"}, {X, small ? 110 : 118}, {Y, y - 29}});
  };
  panel.addText(206, 34, Dictio::upper("Max") + ".", Fonts::OPENSANS_EXTRA_BOLD, Lettering::line(20),
                {{COLOR, 0xA6CDD3}, {X, 15}, {Y, 220}});
  if (prize.cashAndCoins()) {
    addAmount("hud_up_fichas", prize.coins, 269, true);
    addAmount("cashin_kart", prize.cash, 303, true);
  } else {
    addAmount(prize.hasCoin() ? "fichas_group" : "cashin_kart", prize.get(), 284, false);
  }
}

/// The player may become VIP while he looks at the karts.
void ChooseKart::updateVip() {
  bool vip = GameServices::ME->vipStars() > 0;
  if (vipSign_) vipSign_->visible(!vip);
  // Index 2 is the yellow kart, so the order of `offers` matters here and in the steps.
  if (offers[2].button) offers[2].button->visible(vip);
}

void ChooseKart::activate(Callback<const KartColor&> callback) {
  chooseCallback_ = std::move(callback);
  auto& [red, green, yellow] = offers;
  updateVip();
  // A blink that `deactivate` cut short may have left the paint hidden.
  for (const auto& offer : offers) show(offer.paint);
  turnButtons(true);
  show(title_);
  playSteps({
      {0.2, red.panel, {{VISIBLE, true}}},
      {0.3, green.panel, {{VISIBLE, true}}},
      {0.4, yellow.panel, {{VISIBLE, true}}},
      {0.5, buttons_, {{VISIBLE, true}}},
  });
}

// Skips an offer that has no button.
void ChooseKart::turnButtons(bool on) {
  for (const auto& offer : offers) {
    if (offer.button) offer.button->turn(on);
  }
}

void ChooseKart::choose(const Offer& offer) {
  Sounds::ME->playFx(SoundID::KART_BOOST_MEDIUM);
  // Comes first, so that no second kart can be chosen while the steps run.
  turnButtons(false);
  offer.button->doPress();
  auto& [red, green, yellow] = offers;
  playSteps({
      {0.1, {this, [&offer] { offer.paint->visible(!offer.paint->visible()); }}, 6, 0.1},
      {0.2, buttons_, {{VISIBLE, false}}},
      {0.2, title_, {{VISIBLE, false}}},
      {0.2, {this, [this, &offer] { chooseCallback_(*offer.color); }}},
      {0.3, red.panel, {{VISIBLE, false}}},
      {0.4, green.panel, {{VISIBLE, false}}},
      {0.5, yellow.panel, {{VISIBLE, false}}},
  });
}

void ChooseKart::deactivate() {
  // Also drops a callback that is still waiting, so a choice made just before closing is not
  // reported.
  stopSteps();
  turnButtons(false);
  hide(title_, buttons_);
  for (const auto& offer : offers) hide(offer.panel);
}

}  // namespace varlo::zavi
