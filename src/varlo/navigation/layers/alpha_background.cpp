/*
 * Draws a black quad that covers the stage, with a centred message whose own alpha stays the same
 * when the quad's changes.
 */
#include "varlo/navigation/layers/alpha_background.h"

#include <algorithm>

#include "qorbin/statics.h"

namespace varlo {

void AlphaBackground::draww() {
  quad_ = addQuad(std::max(Statics::STAGE_WIDTH, Statics::TOTAL_W),
                  std::max(Statics::STAGE_HEIGHT, Statics::TOTAL_H), 0x000000, {{ALPHA, 0.5}});
  message_ =
      addText(500, 90, "", "BoogalooRegular",
              {{FONT_SIZE, 40}, {COLOR, 0xFFFFFF}, {RESIZE_OFFSET, true}, {CENTER_RELATIVE_TO, quad_}});
  enable();
}

void AlphaBackground::setAlpha(double alpha) {
  // An alpha of 0 still counts as shown; only `NONE` hides the component.
  bool shown = alpha != NONE;
  visible(shown);
  if (shown) quad_->alpha(alpha);
}

void AlphaBackground::setMessage(const std::string& text) { message_->text(text); }

}  // namespace varlo
