/*
 * Leaves the room from the settings panel. A release closes the panel, and a click goes to
 * askToExit. That asks for confirmation if the exit lock is set in a bingo room; otherwise it
 * cancels autoplay and runs exit after 0.3 seconds. forceClose takes the same path after removing
 * the lock.
 */
#include "varlo/hud/settings/panel/exit_game_button.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
#include "varlo/games/game_engine.h"
#include "varlo/hud/base/hud.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/navigation/screens.h"

namespace varlo {

ExitGameButton::ExitGameButton()
    : SimpleButtonComponent({.text = Dictio::upper("exitGame"),
                             .fontName = Fonts::BOOGALOO,
                             .fontSize = 56,
                             .defaultTexture = "menu-exitidle",
                             .defaultFontColor = 0xFFFFFF,
                             .pressedTexture = "menu-exithit",
                             .pressedFontColor = 0xE8B4B4,
                             .textWidthOffset = -50}) {}

void ExitGameButton::draww() {
  SimpleButtonComponent::draww();
  name("exitGame");
  RELEASE.listen({this, [] { Settings::CLOSE_SETTINGS.dispatch(); }});
  CLICK.listen({this, &ExitGameButton::askToExit});
}

Props ExitGameButton::getExtraTextProps() const { return {{WORD_WRAP, false}, {YD, -3}}; }

void ExitGameButton::forceClose() {
  // askToExit reads this lock, so it must be off first, or a bingo room would trigger the
  // confirmation again instead of the exit.
  navigator()->gameExitLock(false);
  Settings::CLOSE_SETTINGS.dispatch();
  askToExit();
}

void ExitGameButton::askToExit() {
  const auto* room = navigator()->primary();
  if (navigator()->gameExitLock() && room && room->gamee && room->gamee->isBingoo()) {
    return Screens::ME->RESERVED_CARDS_EXIT_ROOM_CONFIRMATION.trigger();
  }
  // Autoplay waits under the menu. It must not begin another round while the menu slides away.
  navigator()->CANCEL_AUTOPLAY.dispatch();
  delayCall("exitGame", juggler->delayCall({this, &ExitGameButton::exit}, 0.3));
}

void ExitGameButton::exit() {
  // The prize must be collected before exitGame leaves the room. Without an engine or a Hud, that
  // step is skipped.
  if (auto* engine = VarloContext::ME->gameEngine()) engine->collectBeforeExit();
  if (Hud::ME) Hud::ME->exitGame();
}

}  // namespace varlo
