#pragma once

#include <string_view>
#include <vector>

#include "varlo/hud/settings/panel/settings_button.h"

namespace varlo {

// The two square buttons of a bingo room. Each press steps to the next choice and stores it.
// `configureForBingoRooms` takes the choices of the room on show, and throws anywhere else.

/// The mark on a called number.
class DauberButton : public SettingsButton {
 public:
  DauberButton() : SettingsButton({.type = QUAD, .key = "Dauber"}) {}
  void configureForBingoRooms();

 protected:
  void releaseHandler(const Touch* touch) override;

 private:
  struct Room;
  static const Room& roomOnShow();

  const Room* room_ = nullptr;
  std::size_t index_ = 0;
};

/// The announcer.
class VoiceButton : public SettingsButton {
 public:
  VoiceButton() : SettingsButton({.type = QUAD, .key = "Voice"}) {}
  void configureForBingoRooms();

 protected:
  void draww() override;
  void releaseHandler(const Touch* touch) override;

 private:
  void readChoice();
  void showChoice();

  std::vector<std::string_view> choices_;  ///< of this room
  std::size_t position_ = 0;
  std::string_view choice_;
};

}  // namespace varlo
