#include "qorbin/text/emoticons_utils.h"

#include "qorbin/log/utils.h"

namespace qorbin {

namespace {

struct Row {
  std::string_view emoji;
  std::string_view code;
  bool hand = false;  ///< the emoji also exists in several skin colours
};

// What follows the emoji of a hand to give it a skin colour. The first entry is empty, for the plain hand.
constexpr std::string_view skins[] = {"",           "\U0001F3FB", "\U0001F3FC",
                                      "\U0001F3FD", "\U0001F3FE", "\U0001F3FF"};

constexpr Row table[] = {
    {"\U0001F4A9", "(p)"},         // pile of poo
    {"\U0001F389", ":>"},          // party popper
    {"\U0001F4AF", "(100)"},       // hundred points
    {"\U0001F339", "(f)"},         // rose
    {"\U0001F494", "(U)"},         // broken heart
    {"\U0001F498", "s2"},          // heart with arrow
    {"\U0001F48B", ":X"},          // kiss mark
    {"\U0001F44A", ":m", true},    // fist
    {"\U0001F44D", "(y)", true},   // thumbs up
    {"\U0001F44B", "(h5)", true},  // waving hand
    {"\U0001F648", ":sne:"},       // see-no-evil monkey
    {"\U0001F60E", "B|"},          // sunglasses
    {"\U0001F614", ":("},          // pensive
    {"\U0001F61E", ":("},          // disappointed
    {"\U0001F62D", ":'("},         // crying
    {"\U0001F618", ":*"},          // throwing a kiss
    {"\U0001F60D", "^_^"},         // heart-shaped eyes
    {"\U0001F631", ":o"},          // screaming
    {"\U0001F612", "-_-"},         // unamused
    {"\U0001F602", "l-)"},         // tears of joy
    {"\U0001F61C", ":P"},          // stuck-out tongue
    {"\U0001F609", ";)"},          // winking
    {"\U0001F642", ":)"},          // slightly smiling
    {"\U0001F60A", ":)"},          // smiling eyes
};

}  // namespace

std::string EmoticonsUtils::convertByteToShort(std::string_view text) {
  std::string converted(text);
  for (const auto& row : table) {
    for (auto skin : skins) {
      std::string emoji = std::string(row.emoji).append(skin);
      auto at = converted.find(emoji);
      if (at != std::string::npos) converted.replace(at, emoji.size(), row.code);
      if (!row.hand) break;
    }
  }
  Utils::wraplog("CODE EMOJI: " + std::to_string(converted.size()) + " bytes");
  return converted;
}

}  // namespace qorbin
