#pragma once

#include "domain/navigation/navigation_services.h"
#include "varlo/games/game_events.h"
#include "varlo/room.h"
#include "varlo/zavi/board/dice.h"
#include "varlo/zavi/board/icon_power_up.h"
#include "varlo/zavi/board/power_up_game.h"
#include "varlo/zavi/board/power_up_panel.h"
#include "varlo/zavi/board/powerup_board_card.h"
#include "varlo/zavi/common/tooltip.h"
#include "varlo/zavi/kart/anima_end_race.h"
#include "varlo/zavi/kart/choose_kart.h"
#include "varlo/zavi/kart/go_button.h"
#include "varlo/zavi/kart/header_minimap.h"
#include "varlo/zavi/kart/kart_race.h"
#include "varlo/zavi/kart/kart_roulet.h"

namespace varlo::zavi {

/// The base of tests that play on the dice board or in the kart race.
class VisitTest : public RoomTest {
 protected:
  using Phase = Zavi::Phase;
  using RoomTest::RoomTest;
  static constexpr int SPACE = 32;

  static PowerUpGame& board() { return *room().powerupGame; }
  static PowerupBoardCard& card() { return *room().powerupBoardCard; }
  static PowerUpPanel& bar() { return *panel().powerUp; }
  static KartRoulet& slot() { return *KartRoulet::ME.get(); }
  static HeaderMinimap& minimap() { return *HeaderMinimap::ME.get(); }
  static AnimaEndRace& raceEnd() { return *AnimaEndRace::ME.get(); }

  static bool pawnIsOn(int square) {
    return (Point{board().pawn->x(), board().pawn->y()} - PowerUpGame::placeOf(square)).length() < 0.01;
  }

  void walk(int square, int sum) {
    rollFrom(square, sum);
    await(Phase::BOARD_CARD);
  }
  void accept() {
    tapOn(*card().acceptButton);
    await(Phase::BINGO);
  }

  enum Car { RED, GREEN, YELLOW };
  static const Ref<ChooseButton>& buttonOf(Car car) { return ChooseKart::ME->offers[car].button; }
  void choose(Car car) {
    tapOn(*buttonOf(car));
    pass(2);
  }
  /// Sets the next spins of the kart race's reels, as in "XOOOX OOOOO". O is a tyre, and three tyres in a row
  /// speed up the kart. All later spins have no tyres.
  static void loadReels(std::string_view spins) {
    chance().tyres.clear();
    for (char symbol : spins) {
      if (symbol != ' ') chance().tyres.push_back(symbol == 'O');
    }
    chance().tyres.resize(100, false);
  }
  /// Presses GO as soon as it is enabled, again and again, until the condition is true.
  template <std::predicate Condition>
  void raceUntil(Condition happened, int framesPerSecond = 60) {
    for (int left = 60 * framesPerSecond; !happened(); --left) {
      if (left == 0) throw Error("the race hangs");
      if (slot().btGo->enabled()) key(SPACE);
      Surface::ME->draws = false;
      clock().pass(1.0 / framesPerSecond);
      App::ME->turn();
    }
  }
  void race(std::string_view spins, int framesPerSecond = 60) {
    loadReels(spins);
    raceUntil([] { return raceEnd().visible(); }, framesPerSecond);
  }
  /// Accepts the power-up that follows a kart race, and so goes back to the bingo cards.
  void leaveTheRace() {
    await(Phase::BOARD_CARD);
    accept();
  }
};

}  // namespace varlo::zavi
