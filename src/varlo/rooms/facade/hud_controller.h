#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

class RoomsHudServices;

/// The controller of the screen `HUD`. A reload of the app replaces the view, but keeps this controller and
/// the bar's services.
class HudController : public VarloController {
 public:
  static inline Singleton<HudController> ME;
  HudController();
  ~HudController() override;

  /// `mainCallback` is called once, when the server has welcomed the player.
  void start(Callback<> mainCallback = {}) override;
  void startInner() override;
  void dispose() override;

  /// The bar's services. Null until `start` is called.
  RoomsHudServices* services() const { return services_.get(); }

 protected:
  void initiate() override;

 private:
  Ref<RoomsHudServices> services_;
};

}  // namespace varlo
