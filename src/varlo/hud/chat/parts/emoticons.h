#pragma once

#include <span>
#include <string>
#include <string_view>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// Emoticons travel as short texts, and show as characters that the chat's two fonts have pictures for.
struct EmoticonsZuv {
  std::string_view shortcut;
  bool anyCase;
  char32_t charCode;
  bool cell = true;  ///< in the drawer; the others are further ways to write one, or are only shown

  static std::span<const EmoticonsZuv> emoticonMap();
  static std::string convertToChar(std::string text);
  /// The way back, for the characters of the drawer.
  static std::string convertToShortcut(std::string text);
  /// Its character.
  std::string glyph() const;
  std::string imageTexture() const;
};

/// The drawer above the input bar, from which the player picks one.
class EmoticonsPanel : public Component {
 public:
  static constexpr int HEIGHT = 240;

  Event<const std::string&> PICKED{"PICKED"};  ///< with its shortcut
  Event<> DISMISSED{"DISMISSED"};              ///< by a tap above it

 protected:
  void draww() override;
};

}  // namespace varlo
