#pragma once

#include <cstdlib>
#include <random>
#include <set>

#include <SDL.h>

#include "varlo/device.h"
#include "varlo/room.h"
#include "varlo/zavi/board/powerup_board_card.h"
#include "varlo/zavi/kart/choose_kart.h"
#include "varlo/zavi/kart/go_button.h"
#include "varlo/zavi/kart/kart_roulet.h"

namespace varlo::zavi {

/// The random actions of a restless player, for both programs. `RESTLESS_SEED` changes them.
template <std::derived_from<RoomTest> Program>
class Restless : public Program {
 protected:
  static constexpr int KEYS[]{13, 32, 40, 38, 37, 39, App::BACK};

  static int setting(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
  }
  int below(int count) { return static_cast<int>(whim_() % count); }

  /// Sends the program to the background for some time.
  void sleep(double seconds) {
    ++sleeps;
    this->runUntil([] { return !Http::ME->busy(); });
    window(SDL_WINDOWEVENT_MINIMIZED);
    this->runUntil([] { return !Http::ME->busy(); });
    this->clock().pass(seconds);
    App::ME->turn();
    window(SDL_WINDOWEVENT_RESTORED);
  }
  /// Holds a random key down until `letGo`. `repeatKeys` repeats the held keys as a keyboard does.
  void holdKey() {
    int code = KEYS[below(std::size(KEYS))];
    App::ME->key(code, true);
    held_.insert(code);
  }
  void repeatKeys() {
    for (int code : held_) App::ME->key(code, true, true);
  }
  void letGo() {
    this->release(1, 600);
    held_.clear();
    for (int code : KEYS) App::ME->key(code, false);
  }

  /// Presses something that continues the game in the room, if there is anything.
  void playOn() {
    auto& room = this->room();
    if (room.cardPanel->enabledRadovBall()) return this->pressSquare(below(4), Square::at(below(SQUARES)));
    if (room.phase() == Zavi::Phase::BOARD_CARD) return this->key(13);
    if (room.kartGameActive() && ChooseKart::ME) {
      return void(tryTo(*ChooseKart::ME->offers[below(2)].button) || tryTo(*KartRoulet::ME->btGo));
    }
    if (below(3) > 0 || !tryTo(*this->panel().endButton)) tryTo(*this->panel().playButton);
  }

  int sleeps = 0;

 private:
  static void window(SDL_WindowEventID what) {
    SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = static_cast<Uint8>(what)}};
    SDL_PushEvent(&event);
    App::ME->turn();
  }
  bool tryTo(TouchableComponent& button) {
    for (DisplayObject* part = &button; part; part = part->parent()) {
      if (!part->visible() || part->alpha() == 0) return false;
    }
    if (!button.enabled()) return false;
    this->tapOn(button);
    return true;
  }

  Browser browser_;
  std::set<int> held_;  ///< codes of the keys that are held down
  std::mt19937 whim_ = std::mt19937(setting("RESTLESS_SEED", 1));
};

}  // namespace varlo::zavi
