#pragma once

#include "platform/text/text_field.h"
#include "view/base.h"

namespace view {

/// A text on the screen.
class MorveskTextField : public TextField {
 public:
  using TextField::TextField;

  /// When on, the letters shrink until the text fits its box. Switching it off restores the original size.
  bool resizeOffset() const { return autoScale(); }
  void resizeOffset(bool value);
  void autoSize(std::string value) override;
  using TextField::autoSize;
  void fontSize(double value) override;
  using TextField::fontSize;
  /// Sets the distance between the letters of a device font. For bitmap fonts use `GpuViewUtils::setText`.
  void letterSpacing(double value) override;
  using TextField::letterSpacing;

  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 protected:
  unsigned resizeTextBorderBuffer() const override { return 6; }

 private:
  /// the font size that was set first; the text gets this size back when it is no longer shrunk to fit its
  /// box
  double baseFontSize_ = -1;
};

}  // namespace view
