/*
 * Draws the daily missions as tiles, and pays out the prize of an accomplished one. Each update
 * reads the missions and their points from DailyMissionController and gives every tile one of
 * three looks: open, ready to collect, or collected. Mission events lead back to update(), so the
 * tiles hold no state of their own. The card itself remembers only `collecting_`, which keeps a
 * prize button off while its money flies.
 */
#include "varlo/hud/live/cards/daily_mission_card.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/mission_helper.h"
#include "varlo/components/money_motion.h"
#include "varlo/components/tags.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/features/missions/daily_mission_controller.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/hud/live/card_widgets.h"

namespace varlo {

namespace {

// With a gap of 12, the tiles start at x 30, 270 and 510, and the last one ends at 738.
constexpr int TILES = 3, TILE_WIDTH = 228, TILE_HEIGHT = 214, TILE_MIDDLE = TILE_WIDTH / 2, TILE_HEADER = 50;

// Gives the one-letter ending of the tile's picture names: index 0 is "A", index 2 is "C". The
// filter in onUpdate lets no other index than 0 to 2 get here.
std::string tileLetter(const DailyMission& mission) { return {static_cast<char>('A' + mission.index)}; }

void addTaskText(Component& tile, const DailyMission& mission) {
  tile.addText(TILE_WIDTH - 12, 76, upperCase(mission.task->description()), Fonts::MAIN,
               Lettering::lines(29, Lettering::DARK), {{X, 6}, {Y, TILE_HEADER}});
}

}  // namespace

void DailyMissionFeatureCard::build() {
  setBackground("feature_mission_ropes");
  // Hangs on the card itself and not on `contentHolder`, which takes the tiles.
  motionMoney3d_ = addComp<MotionMoney3d>();
  DailyMissionController::ME->MISSION_UPDATE_EVENT.listen({this, &DailyMissionFeatureCard::onMission});
}

void DailyMissionFeatureCard::onMission(const Ref<DailyMission>& mission) {
  // Only the mission whose money is flying calls keepBack(), and it does so before the redraw.
  // Events of other missions just redraw the card.
  if (mission->id == collecting_ && DailyMissionController::ME->points(*mission).collected)
    motionMoney3d_->keepBack();
  update();
}

void DailyMissionFeatureCard::onUpdate() {
  const auto& daily = DailyMissionController::ME->getMissions();
  // The card must not be updated before the missions are there.
  if (!daily) throw MorveskError("no daily missions");
  addLine({30, 12, 370, 52}, Dictio::upper("dailymission"), 36, GOLDEN, "left");
  constexpr Rectangle TIME{410, 16, 328, 46};
  if (daily->running()) {
    // The last mission supplies the end time for the whole card, so the list must not be empty
    // while it is running.
    addCountdown(TIME, "willendin", daily->missions.back()->secondsToGo(), 26, "right");
  } else {
    addLine(TIME, Dictio::upper("wait"), 26, LIGHT, "right");
  }
  for (const auto& mission : daily->missions) {
    // A mission that is skipped leaves a gap, because the others take their place from their own
    // index and do not move up.
    if (mission->index >= 0 && mission->index < TILES && mission->checkVersionTag()) addTile(mission);
  }
}

void DailyMissionFeatureCard::addTile(const Ref<DailyMission>& mission) {
  const auto& points = DailyMissionController::ME->points(*mission);
  auto tile =
      contentHolder->addComp<TouchableComponent>({{X, 30 + mission->index * (TILE_WIDTH + 12)}, {Y, 68}});
  if (!points.accomplished) {
    addOpenLook(*tile, mission);
  } else if (!points.collected) {
    addCollectLook(*tile, mission);
  } else {
    tile->addImage("feature_mission_collected");
    addTaskText(*tile, *mission);
    tile->addImage("feature_mission_check", {{SCALE, 0.72}}, Lettering::around(TILE_MIDDLE, 166));
  }
  // Comes last in all three looks, so that the name lies above the header picture.
  addName(*tile, *mission);
}

void DailyMissionFeatureCard::addOpenLook(Component& tile, const Ref<DailyMission>& mission) {
  const auto& vip = VipStatus2::now();
  bool locked = mission->vip && !vip.vip();
  int count = DailyMissionController::ME->points(*mission).count, target = mission->task->taskCount;
  tile.addImage("feature_mission_card");
  tile.addImage("feature_mission_header_" + tileLetter(*mission));
  addTaskText(tile, *mission);
  // A locked mission shows an empty bar but keeps its real numbers as text. The lower limit of 1
  // prevents a division by zero if the task has no count. With 3 of 12, the bar is a quarter full.
  tile.addComp(make<CardBar>(TILE_WIDTH - 28, 30, locked ? 0 : 1.0 * count / std::max(target, 1),
                             TextUtils::formatNumber(count) + " / " + TextUtils::formatNumber(target)),
               {{X, 14}, {Y, 126}});
  tile.addComp(make<MoneyLine>(MoneyLine::cashFirst(*mission->money), 34, Lettering::NIGHT),
               {{X, TILE_MIDDLE}, {Y, 183}});
  // The area has the tile's own position, measured in its parent and not from the tile's corner.
  Rectangle area{tile.x(), tile.y(), TILE_WIDTH, TILE_HEIGHT};
  if (locked) {
    auto seal = tile.addComp<MissionVip>();
    if (vip.expired()) {
      seal->expired();
    } else {
      seal->lock();
    }
    // Brings the seal to a height of 62, so that from y 152 it reaches the tile's lower edge at
    // 214.
    setDynamics(seal, {{SCALE, 62 / seal->height()}, {X, TILE_WIDTH - 60}, {Y, TILE_HEIGHT - 62}});
    addTapArea(
        {this,
         [] { hud<NoticeServices>()->addHudMessage(Dictio::upper("missionExclusiveVips"), "", {}, true); }},
        area, &tile);
  } else if (auto game = MissionHelper::ME->getGame(mission->task->category)) {
    addTapArea({this, [game] { MissionHelper::ME->goToGamee(game); }}, area, &tile);
  }
}

void DailyMissionFeatureCard::addCollectLook(Component& tile, const Ref<DailyMission>& mission) {
  tile.addImage("feature_mission_done_" + tileLetter(*mission));
  auto button =
      make<BgGreenButton>(MoneyLine::cashFirst(*mission->money), Dictio::upper("collect"), 200, 140);
  tile.addComp(button, {{X, 14}, {Y, 60}, {CLICK, {this, [this, mission] { collectMission(mission); }}}});
  // The update right after a tap may draw this look once more; the button is then off, so that the
  // prize cannot be collected twice while the money flies.
  button->turn(collecting_ != mission->id);
}

/// Adds the game's name, and the picture of the pattern if the task needs one.
void DailyMissionFeatureCard::addName(Component& tile, const DailyMission& mission) {
  const auto& task = *mission.task;
  // Both parts are needed, because the picture's name is made of them. The game's name then moves
  // left from 114 to 86 to make room.
  bool pattern = !task.taskParam.empty() && task.task.find("_PATTERN") != std::string::npos;
  tile.addComp(gameLettering(task.category, 150, 42),
               {{X, pattern ? 86 : TILE_MIDDLE}, {Y, TILE_HEADER / 2 + 1}});
  if (!pattern) return;
  // The task "X_PATTERN" with the parameter "L" would load "x_pattern_l_sk".
  tile.addImage(lowerCase(task.task + "_" + task.taskParam) + "_sk", {{SCALE, 0.62}},
                Lettering::around(TILE_WIDTH - 38, TILE_HEADER / 2 + 1));
}

void DailyMissionFeatureCard::collectMission(const Ref<DailyMission>& mission) {
  // If the controller refuses, nothing flies and the tile stays as it is.
  if (!DailyMissionController::ME->collect(mission)) return;
  motionMoney3d_->playMotion(*mission->money, {this, [this] {
                                                 collecting_ = -1;
                                                 FeatureItemsController::ME->update();
                                               }});
  // Must be set before update(), which turns the button off by this id. The callback above resets
  // it, so it has to run later than this line; otherwise the id would remain and the button would
  // stay off.
  collecting_ = mission->id;
  update();
}

}  // namespace varlo
