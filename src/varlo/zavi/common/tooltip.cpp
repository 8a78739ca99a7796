#include "varlo/zavi/common/tooltip.h"

#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"

namespace varlo::zavi {

void Tooltip::draww() {
  auto background = addComp<ToolTipBg>();
  background->width(310);  // as large as its texts, on every screen
  background->height(151);
  Props look{{COLOR, 0x822606}, {RESIZE_OFFSET, true}, {CENTER_X_RELATIVE_TO, background}};
  title_ = addText(260, 35, "", Fonts::RUMPELSTILTSKIN, {{FONT_SIZE, 23}, {Y, 17}}, look);
  desc_ = addText(270, 85, "", Fonts::PTSANS, {{FONT_SIZE, 18}, {Y, 49}}, look);
  enable();
}

}  // namespace varlo::zavi
