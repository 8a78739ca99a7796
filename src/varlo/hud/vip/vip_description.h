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
  /// Sets the packages that players can buy with glimlets. The explanation of VIP levels shows the first
  /// three as examples.
  void updatePacks(const std::vector<Ref<VipPackage>>& packages);

 protected:
  void draww() override;

 private:
  static constexpr int BOX_WIDTH = 680, BOX_HEIGHT = 940;

  void drawLevel(int vip);
  void drawHowTo();
  void addProse(const char* key, Rectangle box, int size, std::uint32_t color = 0xFFFFFF);

  Ref<Component> page_;  ///< everything on the page; its origin is the corner of the box with the text
  std::vector<Ref<VipPackage>> examples_;
};

}  // namespace varlo
