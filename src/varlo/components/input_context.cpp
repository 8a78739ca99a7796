/*
 * Sets up a text input from a slot's look and length limit, and fits its letters to the height of
 * the field.
 */
#include "varlo/components/input_context.h"

#include "view/text/dynamic_text.h"

namespace varlo {

InputField::InputField(const InputSlot& slot, const Rectangle& viewPort)
    : InputTextField(viewPort, slot.maxChars, slot.look.multiline), look_(slot.look) {
  addChild(input().shared_from_this());
  touchable(true);
  input().fontFamily(FontResolver::resolveFontName(look_.fontName));
  input().color(look_.color);
  if (look_.centred) input().textAlign("center");
  setViewPort(viewPort);
}

int InputField::fontSizeAt(double height) const {
  // With size 25 for a height of 40, a field 60 high gets 37, as the fraction is cut off.
  return look_.referenceHeight > 0 ? static_cast<int>(look_.fontSize * height / look_.referenceHeight)
                                   : look_.fontSize;
}

}  // namespace varlo
