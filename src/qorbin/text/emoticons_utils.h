#pragma once

#include <string>
#include <string_view>

namespace qorbin {

/// Turns the emoji of a phone's keyboard into the codes of the chat's own emoticons.
class EmoticonsUtils {
 public:
  EmoticonsUtils() = delete;

  /// Replaces the first emoji of each kind by its code.
  static std::string convertByteToShort(std::string_view text);
};

}  // namespace qorbin
