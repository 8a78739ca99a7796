#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo::zavi {

/// A small box that explains a power-up. It keeps taps from the things below it. The owner can listen to its
/// RELEASE.
class Tooltip : public TouchableComponent {
 public:
  void title(const std::string& text) { title_->text(text); }
  void desc(const std::string& text) { desc_->text(text); }
  const std::string& title() const { return title_->text(); }
  const std::string& desc() const { return desc_->text(); }

 protected:
  void draww() override;

 private:
  Ref<MorveskTextField> title_;
  Ref<MorveskTextField> desc_;
};

}  // namespace varlo::zavi
