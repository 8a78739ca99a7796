#pragma once

namespace varlo {

/// Actions of the chat's top bar and its menus.
enum class TopBarAction {
  BACK,
  PROFILE,  ///< a tap on the picture or the name
  INVITE,
  NEW_GROUP,
  EDIT_TITLE,
  SAVE,
  GIFT,
  ACCEPT,
  IGNORE,
  END_SERVICE,
  EDIT_GROUP,
  MUTE,  ///< or the opposite, like the next but one
  CLEAR,
  BLOCK,
  EXIT,
  REJOIN,
};

}  // namespace varlo
