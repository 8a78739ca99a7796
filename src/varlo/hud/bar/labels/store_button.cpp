#include "varlo/hud/bar/labels/store_button.h"

namespace varlo {

void StoreButton::updateStoreLabel(std::string_view displayingItem) {}

}  // namespace varlo
