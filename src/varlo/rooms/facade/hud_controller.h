#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

class RoomsHudServices;

/// The controller of the screen `HUD`. The first start makes the bar's services, the tables of replies and
/// the channels, which exist until the program ends. A reload only makes a new view and starts again.
class HudController : public VarloController {
 public:
  static inline One<HudController> ME;
  HudController();
  ~HudController() override;

  /// `mainCallback` is called once, when the server has welcomed the player.
  void start(Callback<> mainCallback = {}) override;
  void startInner() override;
  void dispose() override;

  /// The bar's services. Null before the first start.
  RoomsHudServices* services() const { return services_.get(); }

 protected:
  void initiate() override;

 private:
  Ref<RoomsHudServices> services_;
};

}  // namespace varlo
