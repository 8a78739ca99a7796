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

/// The bar of the app with many rooms, over the lobby and over every room. Counters and store button are there
/// at once. So that the start is quick, the rest comes in two late batches, or as soon as a room is entered:
/// first the menu, then the level bar, the tournament bar and the chat. What concerns a part that is not there
/// yet does nothing.
///
/// It is laid out `ADJUST_MIRSOLEN` times as large as the stage and scales itself. Its buttons need a
/// `HudButtonsController`.
class RoomsHud : public Hud {
 public:
  static inline Weak<RoomsHud> ME;
  RoomsHud() { singleton(ME, this); }

  Ref<Money> money;
  Ref<Km> km;  ///< null until the second batch
  /// The banner, made at its first use.
  HudMessage& message();
  AutoBuyButton& autoBuyButton() override;

  void updateMoney() override;
  /// Asks for the level's prizes when the player has what the level takes, and moves the level bar.
  void updateXP(bool tryToLevelUp = true) override;
  void setCurrentLevel() override;
  void levelUp(int newLevel) override;
  /// By the name of the featured item; without one the plain label.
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
  // Ways into the chat. Other than `gotoZuv` they do not ask who the player is.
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
  /// Both at once, unless they are there.
  void drawRest();
  void reportLevel(int level);

  Ref<StoreButton> storeButton_;
  Ref<OpenSettingsButton> menuButton_;
  Ref<HudMessage> message_;
  Ref<AutoBuyButton> autoBuyButton_;
};

}  // namespace varlo
