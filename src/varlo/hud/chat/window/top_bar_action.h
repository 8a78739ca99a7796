#pragma once

namespace varlo {

/// Actions of the chat's top bar and its menus.
enum class TopBarAction {
  BACK,
  PROFILE,  ///< the player has tapped the chat's picture or name
  INVITE,
  NEW_GROUP,
  EDIT_TITLE,
  SAVE,
  GIFT,
  ACCEPT,
  IGNORE,
  END_SERVICE,
  EDIT_GROUP,
  MUTE,  ///< mutes a chat, or unmutes a muted one; `BLOCK` works in the same way
  CLEAR,
  BLOCK,
  EXIT,
  REJOIN,
};

}  // namespace varlo
