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
  MUTE,  ///< mutes or unmutes a chat; `BLOCK` blocks or unblocks a friend
  CLEAR,
  BLOCK,
  EXIT,
  REJOIN,
};

}  // namespace varlo
