#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class VipPackage;

/// The page of one level, or the one that tells how it all works, over the whole screen. A tap closes it.
class VipDescription : public TouchableComponent {
 public:
  /// 0: how it works. Throws beyond the levels.
  void update(int vip);
  /// The first three are the examples of how it works.
  void updatePacks(const std::vector<Ref<VipPackage>>& packages);

 protected:
  void draww() override;

 private:
  static constexpr int BOX_WIDTH = 680, BOX_HEIGHT = 940;

  void drawLevel(int vip);
  void drawHowTo();
  void addProse(const char* key, Rectangle box, int size, std::uint32_t color = 0xFFFFFF);

  Ref<Component> page_;  ///< its origin is the box's
  std::vector<Ref<VipPackage>> examples_;
};

}  // namespace varlo
