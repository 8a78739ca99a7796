#pragma once

#include <string>
#include <string_view>

namespace qorbin {

/// Turns the emoji of a phone's keyboard into the codes of the chat's own emoticons.
class EmoticonsUtils {
 public:
  EmoticonsUtils() = delete;

  /// Replaces the first occurrence of each emoji by its code. When the same emoji comes again, it stays as it
  /// is.
  static std::string convertByteToShort(std::string_view text);
};

}  // namespace qorbin
