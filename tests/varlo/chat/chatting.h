#pragma once

#include "qorbin/statics.h"
#include "varlo/app.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/window/zuv.h"

namespace varlo {

/// Uses the chat window of the app with many rooms. The other players are `Chatter`s (chatter.h).
class ChattingTest : public AppTest {
 protected:
  /// Waits in the lobby until the chat has loaded. Makes a profile first if the player has none.
  void reachChat() {
    if (!game || PlayerInfo::ME->isGuest()) takeProfile();
    awaitChat();
    closeScreens();
  }
  /// Opens the chat window from the menu.
  void openWindow() {
    choose("menu");
    tapNamed("zuvChat");
    await("the window", [] { return Zuv::ME->isZuvVisible(); });
    settle();
  }
  /// Opens the menu of the conversation and chooses an option.
  void chooseOption(const char* key) {
    tapPicture("zuv-menu");
    tapText(Dictio::get(key));
    settle();
  }
  void confirm() {
    tapOn<OkZuvButton>();
    settle();
  }
  /// Types into the input of the conversation without sending.
  void typeMessage(const std::string& text) {
    tap(400, Statics::STAGE_HEIGHT - 40);
    type(text);
  }
  /// Waits for a text on the screen. The default patience is longer than the slowest interval between the
  /// chat's polls.
  void awaitText(const std::string& text, double patience = 100) {
    auto there = [&] { return shows(text); };
    await(text, there, patience);
  }
};

}  // namespace varlo
