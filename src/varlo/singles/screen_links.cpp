// Connects the screens of the program with one room to their controllers.

#include "domain/store/product_controller.h"
#include "varlo/hud/popups/bingo/auto_buy.h"
#include "varlo/hud/popups/notices/share_popup.h"
#include "varlo/hud/popups/notification_popup.h"
#include "varlo/hud/popups/system_popups.h"
#include "varlo/hud/popups/warning_popup.h"
#include "varlo/hud/settings/singles_settings.h"
#include "varlo/hud/store/ad_popup.h"
#include "varlo/hud/store/offers/purchase_motion_popup.h"
#include "varlo/hud/store/singles_store.h"
#include "varlo/navigation/remote_event_controller.h"
#include "varlo/navigation/screens.h"
#include "varlo/shell/screen_link.h"
#include "varlo/singles/hud_services.h"

namespace varlo {

void SinglesHudServices::linkScreens() {
  auto& screens = *Screens::ME;
  auto& common = *MorveskScreens::ME;
  store_ = make<SinglesStoreScreenController>();
  linkAll({
      {screens.NOTIFICATION, make<NotificationController>()},
      {common.UPDATE_NOTIFICATION, make<NotificationController>()},
      {common.FORCED_UPDATE_NOTIFICATION, make<NotificationController>()},
      {common.STORE_UNAVAILABLE, make<NotificationController>()},
      {screens.FATAL_ERROR, make<FatalErrorPopUpController>()},
      {screens.SETTINGS, make<SinglesSettingsPopupController>()},
      {screens.SHOP, store_, {&ProductController::ME->pretask}},
      {screens.VARLO_AD, make<VarloAdPopupController>()},
      {screens.SHARE, make<SharePopupController>()},
      {screens.PURCHASE_SETTLED, make<StoreMotionPopupController>()},
      {screens.AUTO_BUY_POPUP, make<AutoBuyPopupController>()},
  });
  RemoteEventController::ME->initialize();
}

void SinglesHudServices::linkWarnings() {
  auto& screens = *Screens::ME;
  auto& common = *MorveskScreens::ME;
  for (auto* warning :
       {&screens.DUPLICATE_LOGIN, &screens.PURCHASE_DISABLED, &common.DIALOG, &screens.MAINTENANCE,
        &screens.VELTO_JACKPOT_MISSED, &screens.BLOCKED, &common.PURCHASE_NOT_COMPLETED,
        &common.PURCHASE_UNCHECKED, &common.CAMPAIGN_ALERT, &screens.UNDERAGE}) {
    warning->link(make<WarningPopupController>());
  }
  // From here on, a popup can tell the player that the network is lost. Before this, its pictures are not
  // loaded.
  common.NETWORK_CONNECT.link(make<NetworkConnectionController>());
  // `RemoteEventController` shows each of its notices only once, until `initialize` is called again. A notice
  // that was due during the start could not be shown, so call `initialize` again.
  RemoteEventController::ME->initialize();
}

}  // namespace varlo
