/*
 * Shows a banner that slides into the HUD when the player makes progress in a daily mission, the
 * marathon or a promo. The listener filters the controllers' events and hands the rest to the
 * banner, which turns them into News. showNotification then displays the news, refreshes the
 * present banner of the same type, or queues it. When a banner has slid out, showNext takes the
 * next one from the queue. activeType_ tells whether the banner is in use, and ticked_ whether it
 * shows an accomplished task.
 */
#include "varlo/hud/missions/mission_notifications.h"

#include <algorithm>

#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/common_particle.h"
#include "varlo/components/lettering.h"
#include "varlo/features/missions/daily_mission_controller.h"
#include "varlo/features/missions/promo_controller.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/hud/base/hud.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/missions/mission_icon.h"
#include "varlo/sounds/sound_ids.h"
#include "view/sounds/sounds.h"

namespace varlo {

namespace {

// Positions on the banner, which has a light field at the left and a coloured one at the right.
constexpr Point BANNER_SIGN{60, 60};
constexpr int BANNER_WORDS_X = 120, BANNER_WORDS_WIDTH = 204;

}  // namespace

// --- the banner

Ref<MissionNotifications> MissionNotifications::ofHud() {
  // The banner is created on first use and found again by its name. The cast is unchecked, so no
  // other kind of child of the HUD may be called "missions".
  if (!Hud::ME) return nullptr;
  if (auto there = Hud::ME->getChildByName("missions"))
    return std::static_pointer_cast<MissionNotifications>(there);
  return Hud::ME->addCompAt(0, make<MissionNotifications>(),
                            {{NAME, "missions"}, {X, HudLayout::width() - WIDTH - 16}});
}

void MissionNotifications::draww() {
  slider_ = addComp({{NAME, "not"}, {Y, HIDDEN_Y}, {VISIBLE, false}});
  // Each banner clears and refills content_ alone. The particles hang on slider_ and survive this.
  content_ = slider_->addComp();
  particle_ = make<CommonParticle>("MissionParticle", slider_.get(), WIDTH * 2 / 3, HEIGHT / 2);
}

void MissionNotifications::showDailyMissionNotification(const DailyMission& daily) {
  // The index becomes a Type by a plain cast and later selects array entries, so it must be in
  // range here.
  if (daily.index < 0 || daily.index >= DAILY_TYPES) {
    return Utils::log("no banner for daily mission " + std::to_string(daily.index));
  }
  const auto& points = DailyMissionController::ME->points(daily);
  const auto& task = *daily.task;
  // The values are given by position, so they must keep the order of the fields in News.
  showNotification({static_cast<Type>(daily.index), points.count, task.taskCount, points.accomplished,
                    upperCase(task.description()), task.category, task.task, task.taskParam, daily.id});
}

void MissionNotifications::showMarathonNotification(const Standing& standing) {
  showNotification(
      {.type = TYPE_MARATHON, .value1 = standing.currentPosition, .value2 = standing.currentScore});
}

void MissionNotifications::showPromoNotification(const Promo& promo, const PromoTask& kickedTask) {
  News news{.type = TYPE_PROMO, .value2 = kickedTask.taskCount, .goal = upperCase(kickedTask.description())};
  const auto& scores = PromoController::ME->scores();
  // Scores and tasks of a promo share their index. Without scores the count and the accomplished
  // flag keep their defaults.
  for (std::size_t step = 0; scores && step < promo.tasks.size(); ++step) {
    if (promo.tasks[step]->taskId != kickedTask.taskId) continue;
    news.value1 = scores->at(step).count;
    news.accomplished = scores->at(step).accomplished;
  }
  showNotification(news);
}

void MissionNotifications::showNotification(const News& news) {
  bool daily = isDaily(news.type);
  // The completion of a daily mission is shown once: missionDone_ has the mission last celebrated
  // for each daily type. It is written when the news is displayed, not when it is queued, and
  // unfinished progress clears it.
  if (daily && news.accomplished && missionDone_[news.type] == news.mission) return;
  // Progress from 3/10 to 4/10 in the same type refreshes the present banner. Another type has to
  // wait, and so does any news while an accomplished task is on display, so that its celebration
  // is not overwritten.
  if (activeType_ && (activeType_ != news.type || ticked_)) return enqueue(news);
  if (daily) missionDone_[news.type] = news.accomplished ? std::optional(news.mission) : std::nullopt;
  activeType_ = news.type;
  ticked_ = news.accomplished;
  fill(news);
  if (news.accomplished) celebrate(news);
  slider_->visible(true);
  // The banner slides in until 0.5, rests until 2.0 and is out at 2.5, when showNext frees it for
  // the queue.
  playSteps({{0.0, 0.5, slider_, {{Y, SHOWN_Y}}, "easeOutCubic"},
             {2.0, 2.5, slider_, {{Y, HIDDEN_Y}}, "easeInCubic"},
             {2.5, {this, &MissionNotifications::showNext}}});
}

/// Keeps the news until the present banner has gone.
void MissionNotifications::enqueue(const News& news) {
  // Completions are queued one by one, but at most one progress news waits for each type, and the
  // daily types share a single entry. If type 0 waits with 2/5 and type 1 reports 1/3, the newer
  // one takes over the older one's place in the queue. Daily progress is dropped while a daily
  // banner is showing. activeType_ must be set here, as it is when showNotification calls.
  if (news.accomplished) return queue_.push_back(news);
  bool daily = isDaily(news.type);
  if (daily && isDaily(*activeType_)) return;
  auto older = std::ranges::find_if(queue_, [&](const News& waiting) {
    return !waiting.accomplished && (daily ? isDaily(waiting.type) : waiting.type == news.type);
  });
  if (older == queue_.end()) {
    queue_.push_back(news);
  } else {
    *older = news;
  }
}

void MissionNotifications::showNext() {
  // This must come first, or showNotification would put the next news back into the queue.
  activeType_.reset();
  particle_->stop();
  slider_->visible(false);
  // showNotification can discard a completion that was already shown and leaves activeType_ empty
  // then, so the loop goes on to the following news.
  while (!activeType_ && !queue_.empty()) {
    News next = std::move(queue_.front());
    queue_.pop_front();
    showNotification(next);
  }
}

void MissionNotifications::fill(const News& news) {
  content_->removeChildren(0, -1, true);
  if (news.type == TYPE_MARATHON) return fillRank(news);
  if (news.type == TYPE_JAMBOREE) {
    content_->addImage("progress_o_sk");
  } else {
    fillProgress(news);
  }
}

void MissionNotifications::fillProgress(const News& news) {
  constexpr std::uint32_t DAILY_TINTS[] = {0xA400A7, 0x2ACD00, 0xBF1000}, PROMO_TINT = 0x005FDC;
  bool promo = news.type == TYPE_PROMO;
  content_->addImage("mission_plate");
  // The tints cover just the daily types, so a further type needs its own branch in fill() or
  // here.
  content_->addImage("mission_texture", {{COLOR, promo ? PROMO_TINT : DAILY_TINTS[news.type]}});
  if (promo) {
    content_->addImage("selo_promo", Lettering::around(BANNER_SIGN.x, BANNER_SIGN.y), {{SCALE, 0.8}});
  } else {
    content_->addComp<MissionIcon>({{X, BANNER_SIGN.x}, {Y, BANNER_SIGN.y}})
        ->switchIcon(news.category, news.task, news.param);
  }

  // With a goal in the upper line the numbers move down: their box of 56 starts at 50 instead of
  // 32.
  int middle = news.goal.empty() ? 60 : 78;
  content_->addText(BANNER_WORDS_WIDTH, 38, news.goal, Fonts::BOOGALOO,
                    Lettering::line(26, Lettering::OUTLINED), {{X, BANNER_WORDS_X}, {Y, 13}});
  if (news.accomplished) {
    content_->addImage("missaofeita_sk", Lettering::around(BANNER_WORDS_X + BANNER_WORDS_WIDTH / 2, middle),
                       {{SCALE, 0.65}});
    return;
  }
  content_->addText(BANNER_WORDS_WIDTH, 56,
                    TextUtils::formatNumber(news.value1) + "/" + TextUtils::formatNumber(news.value2),
                    Fonts::PTSANS_BOLD, Lettering::line(42, Lettering::OUTLINED),
                    {{X, BANNER_WORDS_X}, {Y, middle - 28}});
}

void MissionNotifications::fillRank(const News& news) {
  content_->addImage("progress_m_sk");
  // For the marathon value1 is the rank and value2 the score, not a count and its target.
  content_->addText(96, 80, "#" + std::to_string(news.value1), Fonts::PTSANS_BOLD,
                    Lettering::line(50, Lettering::NIGHT), Lettering::around(BANNER_SIGN.x, BANNER_SIGN.y));
  content_->addText(BANNER_WORDS_WIDTH, 96,
                    TextUtils::formatNumber(news.value2) + "\n" + Dictio::upper("points"), Fonts::PTSANS_BOLD,
                    Lettering::lines(35, Lettering::OUTLINED), {{X, BANNER_WORDS_X}, {Y, 12}});
}

void MissionNotifications::celebrate(const News& news) {
  // Stopping first lets the effect begin anew if an earlier one is still running.
  particle_->stop();
  particle_->start(1);
  // Promos get the particles without this sound, and a sound that is still playing is not started
  // a second time.
  if (news.type != TYPE_PROMO && !Sounds::ME->fxIsPlaying(SoundID::MIRSOLEN_MISSION_COMPLETE)) {
    Sounds::ME->playFx(SoundID::MIRSOLEN_MISSION_COMPLETE);
  }
}

// --- who feeds it

void MissionNotificationsListener::initiate() {
  DailyMissionController::ME->MISSION_UPDATE_EVENT.listen({this, &MissionNotificationsListener::onDaily});
  MarathonController::ME->MARATHON_UPDATE_EVENT.listen({this, &MissionNotificationsListener::onMarathon});
  PromoController::ME->PROMO_UPDATE_EVENT.listen({this, &MissionNotificationsListener::onPromo});
}

void MissionNotificationsListener::onDaily(const Ref<DailyMission>& daily, bool kicked) {
  // Progress in a VIP mission is not announced to players who are not VIP at the moment.
  if (!kicked || (daily->vip && !VipStatus2::now().vip())) return;
  if (auto banner = MissionNotifications::ofHud()) banner->showDailyMissionNotification(*daily);
}

void MissionNotificationsListener::onMarathon(const Ref<Marathon>& marathon, const Standing& standing) {
  if (!marathon || !marathon->running() || standing.currentPosition == -1) return;
  // A banner needs a new score above or below the previous one, and not zero. A change of rank
  // alone, caused by other teams, shows nothing.
  if (standing.currentScore == 0 || standing.currentScore == standing.previousScore) return;
  if (auto banner = MissionNotifications::ofHud()) banner->showMarathonNotification(standing);
}

void MissionNotificationsListener::onPromo(const Ref<Promo>& promo, bool kicked,
                                           const Ref<PromoTask>& kickedTask) {
  // A promo update without a kicked task has no progress to show, and showPromoNotification needs
  // the task itself.
  if (!promo || !promo->running() || !kicked || !kickedTask) return;
  if (auto banner = MissionNotifications::ofHud()) banner->showPromoNotification(*promo, *kickedTask);
}

}  // namespace varlo
