#pragma once

#include <vector>

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

class ZaviParticle;

/// Fireworks at random places in an area.
class Fireworks : public Component {
 public:
  explicit Fireworks(Rectangle area) : area_(area) {}

  void start();
  /// Starts no new fireworks. Those in the air burn out.
  void cease() { destroyCall("launch"); }
  /// Removes all fireworks at once.
  void clear();

 private:
  void launch();

  Rectangle area_;
  std::vector<Ref<ZaviParticle>> burning_;
  std::size_t launched_ = 0;
};

}  // namespace varlo::zavi
