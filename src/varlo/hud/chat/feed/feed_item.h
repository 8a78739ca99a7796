#pragma once

#include <cstdint>
#include <string>

#include "varlo/hud/chat/parts/tick.h"

namespace varlo {

/// An item of a conversation. Its texts are shown as they are: tags have no effect, and keys of the
/// dictionary are not translated.
struct FeedItem {
  enum Type {
    STANDARD,        ///< a message
    PHOTO_STANDARD,  ///< another player's message in a group, with that player's name
    SPECIAL,         ///< a chat message in a decorative frame
    SYSTEM,          ///< an event
    DATE,
    SEPARATOR,  ///< a separator before the first unread message
  };

  Type type = STANDARD;
  std::string text;  ///< the text to show in the chat; emoticons are codes such as `:)`
  std::string time;
  std::string name;
  std::uint32_t nameColor = 0;
  bool mine = false;
  Tick::Mark tick;
  bool failed = false;  ///< the chat message could not be sent
  Ref<Object> message;  ///< what `Feed::TAPPED` passes on for a tap; null when the item cannot be tapped

  static FeedItem separator(int unread);
  /// The colour for a member's name in a group. `turn` is how many members have got a colour before.
  static std::uint32_t getColor(std::size_t turn);

  bool operator==(const FeedItem&) const = default;
};

}  // namespace varlo
