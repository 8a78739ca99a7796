#pragma once

#include <string>
#include <string_view>

namespace qorbin {

/// Turns the emoji of a phone's keyboard into the codes of the chat's own emoticons.
class EmoticonsUtils {
 public:
  EmoticonsUtils() = delete;

  /// Replaces emoji by the codes of the chat's own emoticons, such as ":)" for a smile. Other emoji stay.
  static std::string convertByteToShort(std::string_view text);
};

}  // namespace qorbin
