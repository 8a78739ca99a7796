/*
 * Builds a search field from two stacked round quads, a magnifier and an input.
 */
#include "varlo/hud/chat/parts/search_field.h"

#include "domain/texts/dictio.h"
#include "varlo/components/backgrounds.h"
#include "varlo/hud/chat/parts/chat_layout.h"

namespace varlo {

Ref<InputField> addSearchField(Component& page, const InputSlot& slot, const char* hintKey, int top) {
  const int width = ChatLayout::width() - 80;
  page.addObject(RoundQuad::drawRoundQuad(width, 58, 28, ChatLayout::RULE), {{X, 40}, {Y, top}});
  // The white quad is 2 units narrower on each side and 1 lower at the top and bottom, so the quad
  // beneath shows as a thin rim.
  page.addObject(RoundQuad::drawRoundQuad(width - 4, 56, 28, 0xFFFFFF), {{X, 42}, {Y, top + 1}});
  page.addImage("search", {{X, 60}, {Y, top + 13}});
  auto field = page.addComp(make<InputField>(slot, Rectangle{104, top + 9., width - 90., 40}));
  field->updatePlaceholder(Dictio::upper(hintKey));
  return field;
}

}  // namespace varlo
