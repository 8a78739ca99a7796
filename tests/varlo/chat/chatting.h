#pragma once

#include "qorbin/statics.h"
#include "varlo/app.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/window/zuv.h"

namespace varlo {

/// A player of the app with many rooms who uses the chat's window. The others are `Chatter`s (chatter.h).
class ChattingTest : public AppTest {
 protected:
  /// In the lobby, with a profile and the chat loaded.
  void reachChat() {
    if (!game || PlayerInfo::ME->isGuest()) takeProfile();
    awaitChat();
    closeScreens();
  }
  /// By the menu.
  void openWindow() {
    choose("menu");
    tapNamed("zuvChat");
    await("the window", [] { return Zuv::ME->isZuvVisible(); });
    settle();
  }
  /// From the options of the conversation.
  void chooseOption(const char* key) {
    tapPicture("zuv-menu");
    tapText(Dictio::get(key));
    settle();
  }
  void confirm() {
    tapOn<OkZuvButton>();
    settle();
  }
  /// Into the field under the conversation; it is not sent yet.
  void typeMessage(const std::string& text) {
    tap(400, Statics::STAGE_HEIGHT - 40);
    type(text);
  }
  /// The slowest poll comes round within the patience.
  void awaitText(const std::string& text, double patience = 100) {
    auto there = [&] { return shows(text); };
    await(text, there, patience);
  }
};

}  // namespace varlo
