/*
 * Compares names with typed text, ignoring case, and builds the input field in which such text is
 * typed.
 */
#include "varlo/hud/chat/parts/name_search.h"

#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "platform/text/styled_text.h"
#include "varlo/components/backgrounds.h"
#include "varlo/hud/chat/parts/chat_layout.h"

namespace varlo {

bool nameMatches(std::string_view name, std::string_view typed) {
  // The order of the arguments matters: the first is a character of the name, the second a typed
  // one. A dot in the name is therefore no wildcard.
  auto same = [](char32_t own, char32_t wanted) {
    return own == wanted || wanted == '.' || (wanted == ' ' && own == '\n');
  };
  auto letters = plainText(lowerCase(name)).characters;
  // The search reports a miss as an empty range, and an empty pattern would give the same, so
  // empty input is accepted beforehand.
  return typed.empty() || !std::ranges::search(letters, plainText(lowerCase(typed)).characters, same).empty();
}

Ref<InputField> addSearchField(Component& page, const InputSlot& slot, const char* hintKey, int top) {
  const int width = ChatLayout::width() - 80;
  page.addObject(RoundQuad::drawRoundQuad(width, 58, 28, ChatLayout::RULE), {{X, 40}, {Y, top}});
  page.addObject(RoundQuad::drawRoundQuad(width - 4, 56, 28, 0xFFFFFF), {{X, 42}, {Y, top + 1}});
  page.addImage("search", {{X, 60}, {Y, top + 13}});
  auto field = page.addComp(make<InputField>(slot, Rectangle{104, top + 9., width - 90., 40}));
  field->updatePlaceholder(Dictio::upper(hintKey));
  return field;
}

}  // namespace varlo
