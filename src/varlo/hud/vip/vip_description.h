#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class VipPackage;

/// A page that explains a level, or how VIP levels work. It covers the whole screen, and a tap closes it.
class VipDescription : public TouchableComponent {
 public:
  /// Shows a level. 0 explains how VIP levels work. Throws for an unknown level.
  void update(int vip);
  /// Sets the packages. The first three are used as examples.
  void updatePacks(const std::vector<Ref<VipPackage>>& packages);

 protected:
  void draww() override;

 private:
  static constexpr int BOX_WIDTH = 680, BOX_HEIGHT = 940;

  void drawLevel(int vip);
  void drawHowTo();
  void addProse(const char* key, Rectangle box, int size, std::uint32_t color = 0xFFFFFF);

  Ref<Component> page_;  ///< its origin is that of the box
  std::vector<Ref<VipPackage>> examples_;
};

}  // namespace varlo
