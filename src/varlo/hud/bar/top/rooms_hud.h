#pragma once

#include <string_view>

#include "varlo/hud/base/hud.h"

namespace domain {
class UserInfo;
}

namespace varlo {

class HudMessage;
class Km;
class Money;
class OpenSettingsButton;
class StoreButton;

/// The bar of the app with many rooms. Counters and store button are made at once. To make the start faster,
/// the rest follows in two batches: first the menu, then level bar, tournament bar and chat. Opening a room
/// makes all of them at once. Calls for a part that does not exist yet do nothing.
///
/// The bar is laid out in the units of `HudLayout`, and scales itself to the stage. Its buttons need a
/// `HudButtonsController`.
class RoomsHud : public Hud {
 public:
  static inline Weak<RoomsHud> ME;
  RoomsHud() { singleton(ME, this); }

  Ref<Money> money;
  Ref<Km> km;  ///< the level bar; null at first, because it is made later than the counters
  /// The banner for messages below the bar. It is made when it is first used.
  HudMessage& message();
  AutoBuyButton& autoBuyButton() override;

  void updateMoney() override;
  /// Updates the level bar. Opens the page with the next level's prizes when the player has enough experience.
  void updateXP(bool tryToLevelUp = true) override;
  void setCurrentLevel() override;
  void levelUp(int newLevel) override;
  /// Shows an offer on the store button. Without a name, shows the plain label.
  void updateStoreLabel(std::string_view displayingItem = {});

  void hudInGame() override { drawRest(); }
  void exitGame() override;

  void showTourneyFooter() override;
  void hideTourneyFooter(bool resetBar = true) override;
  void triggerTourneyParticles() override;
  void closeMessage() override;
  void firstPurchaseTimeout() override;

  void notifyZuv() override;
  void resetNotificationZuv() override;
  // The functions from here to `showPopupZuvInvite` open the chat or one of its pages. Call them only for
  // players who may use the chat.
  void goToZuvGiftList() { openZuvGiftList(); }
  void goToZuvInviteFriend() { openZuvInviteFriend(); }
  void openZuvList() override;
  void openZuvGiftList();
  void openZuvInviteFriend();
  void showPopupZuvInvite(const Ref<UserInfo>& uinfo);

  void dispose() override;

 protected:
  void draww() override;

 private:
  static constexpr double BATCH1_DELAY = 5;  ///< seconds
  static constexpr double BATCH2_DELAY = 16;

  void drawBatch1();
  void awaitBatch2();
  void drawBatch2();
  /// Draws the menu, the level bar and the chat now, if they are still missing. Normally they appear some
  /// seconds after the rest of the HUD.
  void drawRest();
  void reportLevel(int level);

  Ref<StoreButton> storeButton_;
  Ref<OpenSettingsButton> menuButton_;
  Ref<HudMessage> message_;
  Ref<AutoBuyButton> autoBuyButton_;
};

}  // namespace varlo
