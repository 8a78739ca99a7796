#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

class RoomsHudServices;

/// The controller of the screen `HUD`. Its first start brings the app with many rooms to life: the bar's
/// services, the tables of replies, the channels. All that outlives a reload; only the view is built anew, and
/// a later start initiates that one.
class HudController : public VarloController {
 public:
  static inline One<HudController> ME;
  HudController();
  ~HudController() override;

  /// The callback is called once, when the server has welcomed the player.
  void start(Callback<> mainCallback = {}) override;
  void startInner() override;
  void dispose() override;

  /// Null before the first start.
  RoomsHudServices* services() const { return services_.get(); }

 protected:
  void initiate() override;

 private:
  Ref<RoomsHudServices> services_;
};

}  // namespace varlo
