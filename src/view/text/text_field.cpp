/*
 * Extends the platform's text field by a switch that shrinks text to its box and gives it its
 * first size back, also reachable through the key RESIZE_OFFSET.
 */
#include "view/text/text_field.h"

#include "platform/text/fonts.h"
#include "qorbin/log/utils.h"

namespace view {

void MorveskTextField::resizeOffset(bool value) {
  autoScale(value);
  if (!value) fontSize(baseFontSize_);
}

void MorveskTextField::autoSize(std::string value) {
  if (value != "none" && value != "horizontal" && value != "vertical" && value != "bothDirections") {
    throw MorveskError(value);
  }
  // The mode none passes even while resizeOffset is on.
  if (value != "none" && resizeOffset()) {
    throw MorveskError("Do not use autoScale and resizeOffset simultaneously");
  }
  TextField::autoSize(std::move(value));
}

void MorveskTextField::fontSize(double value) {
  // -1 stands for no size yet. After sizes 30 and 20 the base is still 30.
  if (baseFontSize_ == -1) baseFontSize_ = value;
  TextField::fontSize(value);
}

void MorveskTextField::letterSpacing(double value) {
  static bool warned = false;
  // A device font does not use up the warning, which is given once for all fields.
  if (FontRegistry::ME->getBitmapFont(fontName()) && !std::exchange(warned, true)) {
    Utils::wraplog("Bitmap fonts take their letter spacing from GpuViewUtils::setText");
  }
  TextField::letterSpacing(value);
}

void MorveskTextField::set(Key key, const Value& value) {
  if (key == RESIZE_OFFSET) return resizeOffset(value.toBoolean());
  TextField::set(key, value);
}

Value MorveskTextField::get(Key key) const {
  return key == RESIZE_OFFSET ? Value(resizeOffset()) : TextField::get(key);
}

}  // namespace view
