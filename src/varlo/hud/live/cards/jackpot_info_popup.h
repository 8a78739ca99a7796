#pragma once

#include "domain/context/context.h"
#include "domain/games/gamee.h"
#include "varlo/hud/live/cards/jackpot_card.h"
#include "varlo/hud/popups/popup.h"

namespace varlo {

/// Shows the last jackpot of a game. If the carry contains no game, shows the last jackpots of all games.
class JackpotInfoPopup : public TouchableComponent {
 public:
  explicit JackpotInfoPopup(const Carry& carry) : game_(carry.optional<Gamee>(0)) {}

 protected:
  void draww() override {
    auto card = addComp(make<JackpotFeedFeatureCard>(game_, false));
    card->loadComplete();
    card->update();
    scale(0.94);  // makes the card slightly smaller, because it would touch the edges of a narrow screen
  }

 private:
  Ref<Gamee> game_;
};

class JackpotInfoPopupController : public CentredPopupController<JackpotInfoPopup> {
 public:
  void start(const Value::List& carry) override {
    CentredPopupController::start(carry);
    if (!MorveskContext::ME->mobile()) component()->y(200);
  }
};

}  // namespace varlo
