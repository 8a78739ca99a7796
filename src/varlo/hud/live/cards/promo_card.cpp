/*
 * Draws the promo card, with either its steps or the button for its prize. onUpdate reads the
 * promo from PromoController and drops the card if there is none. Tapping a step goes through
 * follow() to the place where it can be played, and tapping the button goes through collect(). The
 * controller's events and the end of the money motion both lead back to update(), which rebuilds
 * the view from the controller's state.
 */
#include "varlo/hud/live/cards/promo_card.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/mission_helper.h"
#include "varlo/components/money_motion.h"
#include "varlo/components/remote_picture.h"
#include "varlo/features/missions/promo_controller.h"
#include "varlo/hud/live/card_widgets.h"
#include "varlo/navigation/room_bar.h"
#include "varlo/navigation/screens.h"

namespace varlo {

namespace {
constexpr int STEPS_LEFT = 366, STEP_WIDTH = 376, STEP_HEIGHT = 70, MOST_STEPS = 3;
}  // namespace

void PromoFeatureCard::build() {
  setBackground("feature_promo_bg");
  // Belongs to the background and is created once; each update only tells it which picture to
  // load.
  imagePromo_ = backgroundImg->addComp(make<RemotePicture>(298, 122), {{X, 40}, {Y, 66}});
  motionMoney3d_ = addComp<MotionMoney3d>();
  PromoController::ME->PROMO_UPDATE_EVENT.listen({this, &PromoFeatureCard::onPromo});
}

void PromoFeatureCard::onPromo() {
  // Comes before the redraw, as in the daily missions, but asks about the whole promo, since there
  // is a single prize.
  if (PromoController::ME->collected()) motionMoney3d_->keepBack();
  update();
}

void PromoFeatureCard::onUpdate() {
  auto promo = PromoController::ME->promo();
  if (!promo) return drop();
  addLine({26, 14, 328, 48}, Dictio::upper("promo") + " - " + Dictio::upper(promo->nameKey), 32, GOLDEN);
  imagePromo_->load(Utils::props().asString("promoImageDirectory") + "promo_" + promo->nameKey + ".jpg" +
                    Utils::gameVersionParameter());
  bool done = PromoController::ME->accomplished();
  addLine({STEPS_LEFT, 16, STEP_WIDTH, 44}, Dictio::upper(done ? "promocomplete" : "completeall"), 28);
  if (done) {
    addCollectButton(*promo);
  } else {
    addSteps(*promo);
  }
  addTime(*promo);
}

void PromoFeatureCard::addSteps(const Promo& promo) {
  constexpr int PITCH = STEP_HEIGHT + 4;
  const auto& scores = PromoController::ME->scores();
  auto steps = std::min<std::size_t>(promo.tasks.size(), MOST_STEPS);
  // Centres a shorter list in the space of three steps: three begin at y 62, two at 99 and one at
  // 136. Tasks after the third are not shown.
  int y = 62 + (MOST_STEPS - static_cast<int>(steps)) * PITCH / 2;
  for (std::size_t step = 0; step < steps; ++step, y += PITCH) {
    // Without scores every step counts as 0; otherwise there must be a score for each step shown,
    // in the order of the tasks.
    addStep(promo.tasks[step], scores ? scores->at(step).count : 0, y, promo.running());
  }
  contentHolder->addComp(make<MoneyLine>(MoneyLine::cashFirst(*promo.prize), 42),
                         {{X, 190}, {Y, 222}, {ALPHA, promo.running() ? 1 : 0.7}});
}

void PromoFeatureCard::addStep(const Ref<PromoTask>& task, int count, int y, bool running) {
  // At least 1, because the bar divides by it.
  int target = std::max(task->taskCount, 1);
  // Capping the count makes the comparisons with `target` below enough to recognise a finished
  // step: 7 of 5 is shown as "5 / 5" with the check mark.
  count = std::min(count, target);
  auto slot = contentHolder->addComp({{X, STEPS_LEFT}, {Y, y}, {ALPHA, running ? 1 : 0.7}});
  slot->addImage(count == target ? "task_complete" : "task_open");
  slot->addComp(gameLettering(task->category, 112, 30), {{X, 62}, {Y, 20}});
  slot->addComp(make<CardBar>(200, 28, 1.0 * count / target,
                              TextUtils::formatNumber(count) + " / " + TextUtils::formatNumber(target)),
                {{X, 124}, {Y, 6}});
  slot->addText(STEP_WIDTH - 20, 38, upperCase(task->description()), Fonts::MAIN,
                Lettering::line(26, Lettering::DARK), {{X, 10}, {Y, 31}, {H_ALIGN, "left"}});
  if (count == target) slot->addImage("promo_check", {{SCALE, 0.72}}, Lettering::around(STEP_WIDTH - 27, 23));
  // The handler holds the task itself, so it does not depend on the promo still being the current
  // one when the tap comes.
  addTapArea({this, [this, task] { follow(task->category); }}, {STEPS_LEFT, 1.0 * y, STEP_WIDTH, STEP_HEIGHT},
             slot.get());
}

void PromoFeatureCard::addCollectButton(const Promo& promo) {
  const auto& controller = *PromoController::ME;
  auto button = make<BgGreenButton>(MoneyLine::cashFirst(*promo.prize), Dictio::upper("collect"), 290, 150);
  contentHolder->addComp(button,
                         {{X, STEPS_LEFT + 43}, {Y, 92}, {CLICK, {this, &PromoFeatureCard::collect}}});
  // Off from the start of the collecting on, so that a second tap cannot ask for the prize again.
  // The check mark appears only once it is collected.
  button->turn(!controller.collected() && !controller.collecting());
  if (controller.collected())
    contentHolder->addImage("feature_mission_check", {{SCALE, 0.8}}, Lettering::around(690, 226));
}

void PromoFeatureCard::addTime(const Promo& promo) {
  constexpr Rectangle TIME{26, 248, 328, 40};
  if (promo.expired()) return void(addLine(TIME, Dictio::upper("promoexpired"), 25));
  // Before the start the same line counts down to the beginning instead of the end.
  addCountdown(TIME, promo.running() ? "willendin" : "startsIn",
               promo.running() ? promo.secondsToGo() : promo.secondsToStart(), 25);
}

void PromoFeatureCard::follow(const std::string& category) {
  // "VIP" and "ZUV" are not games, so they are handled before the lookup, and they open even if
  // the promo has not started.
  if (upperCase(category) == "VIP") return Screens::ME->SHOP.trigger(nullptr, {"COINS"});
  if (upperCase(category) == "ZUV") return hud<RoomBarServices>()->gotoZuv();
  auto* helper = MissionHelper::ME.get();
  // Bound to the helper and not to the card, with its own copy of the category, because the notice
  // may call it after follow() has returned.
  Callback<> goToGame{helper, [helper, category] { helper->goToGamee(helper->getGame(category)); }};
  if (PromoController::ME->running()) return goToGame();
  // Before the start, the player gets a notice that carries the way to the game instead of being
  // taken there at once.
  hud<NoticeServices>()->addHudMessage(Dictio::upper("didntStartYet"),
                                       Dictio::get("changegame") + " " + describedRoomName(category),
                                       goToGame, true);
}

/// Collects the promo's prize, and lets the money fly. Throws when `PromoController` refuses the prize.
void PromoFeatureCard::collect() {
  auto promo = PromoController::ME->promo();
  // If this throws, no money flies and the card is not redrawn. The local `promo` keeps the prize
  // at hand for the motion afterwards.
  PromoController::ME->collect(promo);
  motionMoney3d_->playMotion(*promo->prize, {this, &FeatureCard::update});
  // Redraws at once to turn the button off; the callback above draws the card again after the
  // motion.
  update();
}

}  // namespace varlo
