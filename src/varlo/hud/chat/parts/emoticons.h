#pragma once

#include <span>
#include <string>
#include <string_view>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// Emoticons. Messages contain them as short codes. On the screen they are special characters of the chat's
/// two fonts.
struct EmoticonsZuv {
  std::string_view shortcut;
  bool anyCase;
  char32_t charCode;
  /// whether players can choose it in `EmoticonsPanel`; false for a second code of the same emoticon, and for
  /// emoticons that are only displayed
  bool cell = true;

  static std::span<const EmoticonsZuv> emoticonMap();
  static std::string convertToChar(std::string text);
  /// Replaces emoticons by their shortcuts, such as `:)`. Emoticons that players cannot choose stay as they
  /// are.
  static std::string convertToShortcut(std::string text);
  /// The emoticon's character in the font.
  std::string glyph() const;
  std::string imageTexture() const;
};

/// The list above the input bar for choosing an emoticon.
class EmoticonsPanel : public Component {
 public:
  static constexpr int HEIGHT = 240;

  Event<const std::string&> PICKED{"PICKED"};  ///< the player has chosen the emoticon with this code
  Event<> DISMISSED{"DISMISSED"};              ///< the player has tapped above the list, to close it

 protected:
  void draww() override;
};

}  // namespace varlo
