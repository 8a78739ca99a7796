/*
 * Builds the box from a background, a frame and two empty text fields centred on the frame;
 * `title` and `desc` use these fields, so they can be called only after `draww`.
 */
#include "varlo/zavi/common/tooltip.h"

#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"

namespace varlo::zavi {

void Tooltip::draww() {
  addComp<ToolTipBg>({{WIDTH, 296}, {HEIGHT, 137}, {X, 7}, {Y, 7}});
  auto frame = addImage("tooltipframe");
  Props look{{COLOR, 0x822606}, {RESIZE_OFFSET, true}, {CENTER_X_RELATIVE_TO, frame}};
  title_ = addText(260, 35, "", Fonts::RUMPELSTILTSKIN, {{FONT_SIZE, 23}, {Y, 21}}, look);
  desc_ = addText(270, 85, "", Fonts::PTSANS, {{FONT_SIZE, 18}, {Y, 48}}, look);
  enable();
}

}  // namespace varlo::zavi
