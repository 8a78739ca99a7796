/*
 * Draws the marathon card from the state in MarathonController. Marathon events and the release of
 * the chat's semaphore both end in update(), so onUpdate chooses everything afresh: team or
 * invitation, prize or pot, and the time. `ranked` is worked out once there and handed to the
 * helpers, which read the player's points only when it is true.
 */
#include "varlo/hud/live/cards/marathon_card.h"

#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/countdown_text.h"
#include "varlo/components/group_icon.h"
#include "varlo/components/plate_button.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/hud/live/card_widgets.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void MarathonFeatureCard::build() {
  setBackground("feature_maratona_bg");
  Callback<> again{this, &FeatureCard::update};
  VarloEvents::ME->MARATHON_TEAM_CREATED.listen(again);
  VarloEvents::ME->MARATHON_UPDATED.listen(again);
  // Runs enableMarathon once the semaphore is acquired; until then the card is drawn dimmed.
  ZuvController::ME->ZUV_SEMAPHORE.acquire({this, &MarathonFeatureCard::enableMarathon});
}

void MarathonFeatureCard::enableMarathon() {
  chatAvailable_ = true;
  update();
}

void MarathonFeatureCard::onUpdate() {
  const auto& controller = *MarathonController::ME;
  auto marathon = controller.marathon();
  if (!marathon) return drop();
  addTitle(Dictio::upper("marathon") + " - " + Dictio::upper(marathon->nameKey), 250);
  auto points = controller.myPoints();
  // True only if the points exist, so the helpers may dereference them without a test of their
  // own. A score of 0 counts as unranked.
  bool ranked = marathon->started && controller.engaged() && points && points->score > 0;
  if (controller.engaged()) {
    addTeamSlot(ranked);
  } else if (!marathon->expired()) {
    auto call = Dictio::upper(controller.hasInvites() ? "marathonCheckInvites" : "matathonteamcreate");
    // Only a picture of a button: it has no handler here, and the tap area at the end of onUpdate
    // takes the tap.
    contentHolder->addObject(PlateButton::plate(400, 92, PlateStyle::GREEN), {{X, 295}, {Y, 80}});
    addLine({315, 86, 360, 72}, call, 40, Lettering::ON_GREEN);
  }
  if (controller.engaged() || marathon->expired()) addLine({30, 240, 200, 42}, Dictio::upper("seeMore"), 26);
  addPrize(*marathon, ranked);
  addTime(*marathon);
  // Returning here also leaves out the tap area, so the card cannot open the marathon until the
  // chat is available.
  if (!chatAvailable_) return dim();
  addTapArea({this, [] { Screens::ME->MARATHON.trigger(nullptr, {MarathonController::ME->hasInvites()}); }});
}

void MarathonFeatureCard::addTeamSlot(bool ranked) {
  auto team = MarathonController::ME->myTeam();
  contentHolder->addImage("feature_marathon_slot", {{X, 250}, {Y, 76}});
  auto icon = contentHolder->addComp(make<GroupIcon>(team->icon));
  setDynamics(icon, {{SCALE, 80 / icon->height()}, {X, 262}, {Y, 86}});
  // A ranked team needs the column from x 604 for its place and points, so its name ends at 602;
  // otherwise it may run to 728.
  double width = ranked ? 250 : 376;
  addLine({352, 82, width, 46}, team->name, 31, GOLDEN, "left");
  contentHolder->addText(static_cast<int>(width), 42, team->memberNames(), Fonts::MAIN, Lettering::line(28),
                         {{X, 352}, {Y, 126}, {H_ALIGN, "left"}});
  if (!ranked) return;
  auto points = MarathonController::ME->myPoints();
  addLine({604, 78, 128, 62}, "#" + std::to_string(points->position), 48);
  addLine({604, 134, 128, 36}, TextUtils::formatNumber(points->score) + " PTS", 23);
}

void MarathonFeatureCard::addPrize(const Marathon& marathon, bool ranked) {
  // Positions count from 1 and prizes from 0, so place 1 asks for prize 0. If there is no prize
  // for the place, the card shows the pot, as it does for a team without rank.
  auto prize = ranked ? marathon.getPrize(MarathonController::ME->myPoints()->position - 1) : nullptr;
  addLine({250, 184, 240, 38}, Dictio::upper(prize ? "prize" : "Pot"), 26, GOLDEN);
  contentHolder->addComp(make<MoneyLine>(prize ? *prize : marathon.pot(), 42), {{X, 370}, {Y, 250}});
}

void MarathonFeatureCard::addTime(const Marathon& marathon) {
  constexpr Rectangle TIME{500, 218, 240, 62};
  constexpr int DAY = 24 * 3600;
  if (marathon.expired()) return void(addLine(TIME, Dictio::upper("marathonDone"), 42));
  addLine({TIME.x, 184, TIME.width, 38}, Dictio::upper(marathon.running() ? "willendin" : "startsIn"), 26,
          GOLDEN);
  int seconds = marathon.running() ? marathon.secondsToGo() : marathon.secondsToStart();
  // Less than 86400 seconds ticks as a countdown; from exactly one day on, whole days are written,
  // rounded down. For example, 200000 seconds make 2 days, shown as "02" with the plural word.
  if (seconds < DAY) return void(addCountdown(TIME, "", seconds, 42));
  int days = seconds / DAY;
  addLine(TIME,
          TextUtils::formatWithHeadingZeros(days, 2) + " " + Dictio::upper(days == 1 ? "day" : "day[p]"), 42);
  updateIn(seconds % DAY);
}

}  // namespace varlo
