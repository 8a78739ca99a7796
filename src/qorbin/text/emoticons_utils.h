#pragma once

#include <string>
#include <string_view>

namespace qorbin {

/// Turns the emoji of a phone's keyboard into the codes of the chat's own emoticons.
class EmoticonsUtils {
 public:
  EmoticonsUtils() = delete;

  /// Replaces emojis by their codes. When the same emoji comes several times, only the first one is replaced.
  static std::string convertByteToShort(std::string_view text);
};

}  // namespace qorbin
