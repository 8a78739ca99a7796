#pragma once

#include <vector>

#include "varlo/base.h"
#include "varlo/hud/chat/window/top_bar_action.h"
#include "view/touchable_component.h"

namespace varlo {

class ZuvChat;

/// The menu with the possible actions for a chat. It covers the stage, and any tap closes it.
class OptionsMenu : public TouchableComponent {
 public:
  enum Kind { OptionsGroup, OptionsFriend, OptionsGroupProfile, OptionsFriendProfile };

  OptionsMenu(Kind kind, const ZuvChat& chat, Callback<TopBarAction> chosen);

 protected:
  void draww() override;

 private:
  static constexpr int WIDTH = 360, ROW = 66;

  struct Entry {
    const char* key;
    TopBarAction action;
    bool grave = false;
  };
  void addEntry(Component& card, const Entry& entry, int top);
  void close();

  std::vector<Entry> entries_;
  bool profile_;
  Callback<TopBarAction> chosen_;
};

}  // namespace varlo
