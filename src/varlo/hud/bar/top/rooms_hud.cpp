/*
 * Builds the top bar in stages and passes calls on to the parts that exist. `draww` makes the
 * counters and the store button and starts two named delayed calls; `drawRest` runs whichever of
 * them is still waiting. The second batch also needs `MainStats`, so its parts can be missing even
 * after `drawRest`, and the methods that use them check for null. Experience flows through
 * `updateXP`, which fills the level bar and may start a level-up, while `levelUp` later puts the
 * new number into the bar.
 */
#include "varlo/hud/bar/top/rooms_hud.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/features/tutorial_controller.h"
#include "domain/money/main_stats.h"
#include "domain/money/xp_listener.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/varlo_statics.h"
#include "engine/analytics/analytics.h"
#include "engine/net/data_source_dispatcher.h"
#include "platform/data/json.h"
#include "qorbin/log/utils.h"
#include "varlo/components/money_motion.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/games/levels.h"
#include "varlo/hud/bar/labels/hud_buttons_controller.h"
#include "varlo/hud/bar/labels/store_button.h"
#include "varlo/hud/bar/money.h"
#include "varlo/hud/bar/top/hud_message.h"
#include "varlo/hud/bar/top/km.h"
#include "varlo/hud/bar/top/tourney_particle_layer.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/chat/popups/popup_zuv_controller.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/hud/popups/bingo/auto_buy.h"
#include "varlo/hud/rewards/level/level_up_screen.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/hud/settings/panel/settings_button.h"
#include "varlo/hud/tourneys/tournament_bar.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

namespace {

// Tells whether a level-up is under way. Meanwhile `updateXP` starts no second one and
// `setCurrentLevel` leaves the old number in place. Without a listener nothing is pending.
bool levelUpPending() {
  const auto& listener = MainStats::ME->xpListener;
  return listener && listener->calledLevelUp;
}

}  // namespace

void RoomsHud::draww() {
  const int width = HudLayout::width();
  const int storeX = width - StoreButton::WIDTH;

  // takes the presses beside the buttons, which would otherwise reach the list that has been scrolled behind it
  auto background = addComp({{TOUCHABLE, true}});
  background->addImage("hudtop-base", {{WIDTH, width + 1}});
  background->addImage("hudtop-line", {{X, HudLayout::units(72)}});
  background->addImage("hudtop-line", {{X, storeX - 3}});
  background->flatten();

  storeButton_ = addComp<StoreButton>({{NAME, "store"}, {X, storeX}});
  updateStoreLabel();

  money = addComp<Money>({{NAME, "money"}});
  // Centres the counters between the menu's area and the store button. If the area ends at 80, the
  // button starts at 800 and the counters are 300 wide, x is 290, which leaves 210 on both sides.
  money->x(static_cast<int>(HudLayout::units(80) + storeX - money->width()) / 2);
  money->openStore = {this,
                      [](const std::string& tab) { HudButtonsController::ME->storeButtonRelease(tab); }};

  addComp<ContainerCoins>();
  // The names let `drawRest` see which batch is still waiting, and let each batch cancel its own
  // call.
  delayCall("batch1", juggler->delayCall({this, &RoomsHud::drawBatch1}, BATCH1_DELAY));
  delayCall("batch2", juggler->delayCall({this, &RoomsHud::awaitBatch2}, BATCH2_DELAY));
  scale(VarloStatics::SCALE_MIRSOLEN());
}

void RoomsHud::dispose() {
  if (navigator()) navigator()->disposeZuv();
  Hud::dispose();
  // Clears the pointer only if it still refers to this bar, so that another bar registered there
  // is kept.
  if (ME.get() == this) ME = nullptr;
}

// --- the late batches

void RoomsHud::drawBatch1() {
  // Cancel the timer first. When `drawRest` calls this early, the timer would otherwise fire later
  // and add a second menu. It also makes a repeated `drawRest` do nothing.
  destroyCall("batch1");
  Utils::log("LATE DRAWING BATCH1");
  menuButton_ = addComp<OpenSettingsButton>({{SCALE, 0.85}, {X, 10}, {Y, 4}});
  menuButton_->RELEASE.listen({this, [] {
                                 Settings::ME->show();
                                 TouchSounds::swish();
                               }});
  addComp<Settings>();
}

void RoomsHud::awaitBatch2() {
  destroyCall("batch2");
  // The level bar and the chat need the player's stats, so the drawing continues in a callback.
  MainStats::ME->acquire({this, &RoomsHud::drawBatch2});
}

void RoomsHud::drawBatch2() {
  // The bar may have been disposed of while the stats were awaited.
  if (isDisposed()) return;
  Utils::log("LATE DRAWING BATCH2");
  // Add the level bar behind everything else, because it must not cover an open menu or banner.
  km = addCompAt(0, make<Km>(HudLayout::width() + 1),
                 {{NAME, "km"}, {VISIBLE, false}, {Y, HudLayout::height() - Km::HEIGHT}});
  // Add the tournament's bar behind the level bar, because it slides out from there.
  auto tourney = addCompAt(0, make<TournamentBar>(), {{NAME, "TournamentBar"}, {Y, km->y() + 1}},
                           {{SCALE, 1 / VarloStatics::SCALE_MIRSOLEN()}});
  // The text arrives ready to show, so the dictionary is skipped.
  tourney->showInfo = {this, [this](const std::string& text) { message().addMessage(text, "", {}, true); }};
  navigator()->createZuv();
  // Fills the new level bar, since earlier updates found no `km`. Passing false keeps the drawing
  // from starting a level-up.
  updateXP(false);
  setCurrentLevel();
  navigator()->arrange();
}

void RoomsHud::drawRest() {
  if (delayRunning("batch1")) {
    Utils::log("EXPEDITING BATCH1");
    drawBatch1();
  }
  if (delayRunning("batch2")) {
    Utils::log("EXPEDITING BATCH2");
    awaitBatch2();
  }
}

// --- room and lobby

void RoomsHud::exitGame() { HudButtonsController::ME->closeReleaseHandler(); }

// --- money and level

void RoomsHud::updateMoney() {
  if (money) money->update();
}

void RoomsHud::updateStoreLabel(std::string_view displayingItem) {
  storeButton_->updateStoreLabel(displayingItem);
}

void RoomsHud::updateXP(bool tryToLevelUp) {
  // Without a level table or a current level there is nothing to measure the progress against.
  auto level = LevelTable::ME ? LevelTable::ME->getCurrentLevel() : nullptr;
  if (!level) return;
  // 150 of 600 points give 0.25. A level that needs 0 points counts as full, which avoids a
  // division by zero.
  if (km) km->setProgress(level->xp > 0 ? static_cast<double>(MainStats::ME->xp()) / level->xp : 1);
  // The order matters: `tryLevelUp` is called only if the caller wants it and no level-up is
  // pending.
  if (!tryToLevelUp || levelUpPending() || !LevelTable::ME->tryLevelUp()) return;
  if (TutorialController::ME->pendingAny()) return;

  DataSourceDispatcher::ME->sendLogin(make<LevelTableRequest>());
  LevelUpScreenController::request();
  reportLevel(level->level);
}

/// Reports the player's new level to the leaderboards. Some levels are also reported to analytics.
void RoomsHud::reportLevel(int level) {
  constexpr int HIGHEST_SCORE = 2000;
  constexpr int MILESTONES[] = {2, 5, 10, 50, 100, 250};

  auto& platform = *VarloContext::ME->platformServices();
  // Applies to levels 2, 10, 20 and so on. It stands before the limit below, so it still happens
  // at level 2010, which submits no score.
  if (level == 2 || level % 10 == 0) platform.signLeaderboard(true);
  if (level >= HIGHEST_SCORE) return;
  platform.submitLeaderboardScore("KM", level);
  // Level 50 is sent as "KM_50" if the player has an id other than 0; level 7 only submits its
  // score.
  if (std::ranges::count(MILESTONES, level) == 0 || PlayerInfo::ME->pid() == 0) return;
  auto player = writeJson(Value::Record{{"customer_user_id", PlayerInfo::ME->pid()}});
  Analytics::ME->track(
      AnalEvent("KM_" + std::to_string(level)).withCategory("KM").withStrParam("km", player));
}

void RoomsHud::setCurrentLevel() {
  // During a level-up the old number stays until `levelUp` replaces it.
  if (km && !levelUpPending()) km->setLevel(MainStats::ME->level());
}

void RoomsHud::levelUp(int newLevel) {
  if (km) km->levelUp(newLevel);
}

// --- the banner

HudMessage& RoomsHud::message() {
  // Later calls return the same banner, so its queue is kept between messages.
  if (!message_) message_ = addComp<HudMessage>({{NAME, "message"}, {Y, HudLayout::BAR_HEIGHT}});
  return *message_;
}

void RoomsHud::closeMessage() {
  // Uses the field and not `message()`, which would make a banner just to close it.
  if (message_) message_->forceCloseCurrentMessage();
}

void RoomsHud::firstPurchaseTimeout() { navigator()->releasePopup(); }

// --- tournaments and missions

AutoBuyButton& RoomsHud::autoBuyButton() {
  if (!autoBuyButton_) {
    // Starts invisible, so the caller has to show it.
    autoBuyButton_ = addCompAt(0, make<AutoBuyButton>(), {{NAME, "AutoBuyButton"}, {VISIBLE, false}},
                               {{X, HudLayout::units(2)}, {Y, HudLayout::units(52)}});
  }
  return *autoBuyButton_;
}

void RoomsHud::showTourneyFooter() {
  if (TournamentBar::ME) TournamentBar::ME->showME();
}

void RoomsHud::hideTourneyFooter(bool resetBar) {
  if (TournamentBar::ME) TournamentBar::ME->hideME(resetBar);
}

void RoomsHud::triggerTourneyParticles() {
  // Each call makes a new layer. No reference is kept, because the layer disposes of itself after
  // its effects.
  addCompAt(0, make<TourneyParticleLayer>(), {{X, HudLayout::width() / 2}, {Y, HudLayout::units(50)}})
      ->trigger();
}

// --- the chat

void RoomsHud::notifyZuv() {
  if (menuButton_) menuButton_->showZuvNotifcation();
}

void RoomsHud::resetNotificationZuv() {
  // The menu button and `Settings` are made in the same batch, so this check covers both.
  if (!menuButton_) return;
  menuButton_->reset();
  Settings::ME->resetZuv();
}

void RoomsHud::openZuvList() {
  drawRest();  // a link may open the chat before its window has been made, so make it now
  // The chat can still be missing here if the stats have not arrived.
  if (!Zuv::ME) return;
  ZuvController::ME->notifyAppActivation();  // asks for new messages now and not only at the next poll
  Zuv::ME->turnZuv(true);
}

void RoomsHud::openZuvGiftList() {
  openZuvList();
  // Check again, because `openZuvList` may have returned without a chat.
  if (Zuv::ME) Zuv::ME->showPage(Zuv::ON_GIFTLIST);
}

void RoomsHud::openZuvInviteFriend() {
  openZuvList();
  if (!Zuv::ME) return;
  // Players who are connected with the social network choose the friends to invite. All others get a link
  // that they can share.
  if (VarloContext::ME->facebook()) {
    Zuv::ME->showFacebookInviteScreen();
  } else {
    Zuv::ME->showInviteScreen();
  }
}

void RoomsHud::showPopupZuvInvite(const Ref<UserInfo>& uinfo) {
  // Does not hurry the late batches as `openZuvList` does; before the chat exists, the invitation
  // is dropped.
  if (!Zuv::ME) return;
  Zuv::ME->turnZuv(true);
  Zuv::ME->containerPopups->showPopup(PopupZuvController::POPUP_SEND_INVITE, {uinfo});
}

}  // namespace varlo
