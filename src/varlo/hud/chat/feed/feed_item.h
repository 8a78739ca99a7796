#pragma once

#include <cstdint>
#include <string>

#include "varlo/hud/chat/parts/tick.h"

namespace varlo {

/// One line of a conversation, with friends or with support, as it is to be shown. Its texts are never markup and
/// never keys.
struct FeedItem {
  enum Type {
    STANDARD,        ///< a message
    PHOTO_STANDARD,  ///< that of another member of a group, under his name
    SPECIAL,         ///< one in a festive frame
    SYSTEM,          ///< what has happened to the chat
    DATE,
    SEPARATOR,  ///< before the first unread message
  };

  Type type = STANDARD;
  std::string text;  ///< emoticons still as their shortcuts
  std::string time;
  std::string name;
  std::uint32_t nameColor = 0;
  bool mine = false;
  Tick::Mark tick = Tick::EMPTY;
  bool failed = false;  ///< it has not been sent
  Ref<Object> message;  ///< with one it can be tapped

  static FeedItem separator(int unread);
  /// The colours of the members' names, in turn.
  static std::uint32_t getColor(std::size_t turn);

  bool operator==(const FeedItem&) const = default;
};

}  // namespace varlo
