#pragma once

#include "platform/text/text_field.h"
#include "view/base.h"

namespace view {

/// Every text on screen.
class MorveskTextField : public TextField {
 public:
  using TextField::TextField;

  /// Shrinks the letters until the text fits its box. Switched off, the first size that was set comes back.
  bool resizeOffset() const { return autoScale(); }
  void resizeOffset(bool value);
  void autoSize(std::string value) override;
  using TextField::autoSize;
  void fontSize(double value) override;
  using TextField::fontSize;
  /// Device fonts only; a bitmap font takes its spacing through `GpuViewUtils::setText`.
  void letterSpacing(double value) override;
  using TextField::letterSpacing;

  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 protected:
  unsigned resizeTextBorderBuffer() const override { return 6; }

 private:
  double baseFontSize_ = -1;  ///< the first size that was set
};

}  // namespace view
