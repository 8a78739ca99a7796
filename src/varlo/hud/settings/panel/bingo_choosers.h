#pragma once

#include <string_view>
#include <vector>

#include "varlo/hud/settings/panel/settings_button.h"

namespace varlo {

// Two settings buttons for bingo rooms: one for the mark on called numbers, and one for the announcer. Each
// press chooses the next mark or announcer.

/// The settings button with which the player changes his mark for called numbers.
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

/// Chooses the announcer.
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

  std::vector<std::string_view> choices_;  ///< choices for the open room
  std::size_t position_ = 0;
  std::string_view choice_;
};

}  // namespace varlo
