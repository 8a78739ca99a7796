#include "qorbin/text/emoticons_utils.h"

#include <utility>

#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"

namespace qorbin {

namespace {

constexpr std::pair<std::string_view, std::string_view> TABLE[] = {
    {"\U0001F4A9", "(p)"},    // pile of poo
    {"\U0001F4AF", "(100)"},  // hundred points
    {"\U0001F339", "(f)"},    // rose
    {"\U0001F498", "s2"},     // heart with arrow
    {"\U0001F48B", ":X"},     // kiss mark
    {"\U0001F44D", "(y)"},    // thumbs up
    {"\U0001F60E", "B|"},     // sunglasses
    {"\U0001F614", ":("},     // pensive
    {"\U0001F61E", ":("},     // disappointed
    {"\U0001F62D", ":'("},    // crying
    {"\U0001F618", ":*"},     // throwing a kiss
    {"\U0001F60D", "^_^"},    // heart-shaped eyes
    {"\U0001F631", ":o"},     // screaming
    {"\U0001F612", "-_-"},    // unamused
    {"\U0001F602", "l-)"},    // tears of joy
    {"\U0001F61C", ":P"},     // stuck-out tongue
    {"\U0001F609", ";)"},     // winking
    {"\U0001F642", ":)"},     // slightly smiling
    {"\U0001F60A", ":)"},     // smiling eyes
};

}  // namespace

std::string EmoticonsUtils::convertByteToShort(std::string_view text) {
  // The chat shows hands in no colour of skin, and the sign for it would stand next to them as a square.
  std::string converted = TextUtils::replaceChar("\U0001F3FB-\U0001F3FF", "", text);
  for (const auto& [emoji, code] : TABLE) {
    for (std::size_t at = 0; (at = converted.find(emoji, at)) != std::string::npos;) {
      // ":" and "(y)" would begin with ":(", so a blank must stand between them
      if (at > 0 && converted[at - 1] == ':') converted.insert(at++, " ");
      converted.replace(at, emoji.size(), code);
    }
  }
  Utils::wraplog("CODE EMOJI: " + std::to_string(converted.size()) + " bytes");
  return converted;
}

}  // namespace qorbin
