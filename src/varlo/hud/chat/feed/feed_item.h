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
    PHOTO_STANDARD,  ///< a message of another member in a group, with the name
    SPECIAL,         ///< a special message with a frame
    SYSTEM,          ///< an event
    DATE,
    SEPARATOR,  ///< a separator before the first unread message
  };

  Type type = STANDARD;
  std::string text;  ///< the text, with the codes of emoticons
  std::string time;
  std::string name;
  std::uint32_t nameColor = 0;
  bool mine = false;
  Tick::Mark tick = Tick::EMPTY;
  bool failed = false;  ///< the message could not be sent
  Ref<Object> message;  ///< the message that a tap on this row is about; null when the row cannot be tapped

  static FeedItem separator(int unread);
  /// The colour for a member's name in a group. `turn` is how many members have got a colour before.
  static std::uint32_t getColor(std::size_t turn);

  bool operator==(const FeedItem&) const = default;
};

}  // namespace varlo
