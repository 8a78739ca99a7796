// The controllers of all screens in the program with one room. Other screens are never shown.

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
      // These three popups never open while Zavi is the program's only room. They are linked for programs
      // with another room.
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
  // The popup for a lost network is linked here, because its pictures are available only now. Until now the
  // loading picture has told the player about the network.
  common.NETWORK_CONNECT.link(make<NetworkConnectionController>());
  // The program tells the player when the server ends the session, and when maintenance begins. After such a
  // notice it stops listening. A notice that was due during the start could not be shown, so listen for both
  // events again.
  RemoteEventController::ME->initialize();
}

}  // namespace varlo
