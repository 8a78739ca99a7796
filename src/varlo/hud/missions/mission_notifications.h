#pragma once

#include <array>
#include <deque>

#include "varlo/features/missions/missions.h"
#include "view/component.h"

namespace varlo {

class CommonParticle;

/// The banner that slides out from under the bar when the player has made progress in a mission. While the
/// banner shows, more progress in the same mission updates it, and news of other missions waits its turn. All
/// accomplished tasks wait, but of tasks that are only a step further, just the newest of each kind does: of
/// the marathon, the promo and the daily missions. A round often counts for several daily missions. With a
/// banner for each, the best prizes on the screen would be covered most of the time.
class MissionNotifications : public Component {
 public:
  enum Type {
    TYPE_DAILYMISSION_A,
    TYPE_DAILYMISSION_B,
    TYPE_DAILYMISSION_C,
    TYPE_MARATHON,
    TYPE_JAMBOREE,
    TYPE_PROMO
  };
  struct News {
    Type type;
    int value1 = 0;  ///< how often the task was done; for a marathon, the position of the player's team
    int value2 = 0;  ///< how often the task must be done; for a marathon, the team's current points
    bool accomplished = false;
    std::string goal;  ///< text for what is counted
    std::string category, task, param;
    int mission = 0;  ///< id of a daily mission
  };

  /// Returns the banner that shows news about missions. Null while the HUD is not loaded.
  static Ref<MissionNotifications> ofHud();

  void showNotification(const News& news);
  void showDailyMissionNotification(const DailyMission& daily);
  void showMarathonNotification(const Standing& standing);
  void showPromoNotification(const Promo& promo, const PromoTask& kickedTask);

  bool isActive() const { return activeType_.has_value(); }

  static constexpr int WIDTH = 340;
  static constexpr int HEIGHT = 120;
  static constexpr int SHOWN_Y = 80;

 protected:
  void draww() override;

 private:
  static constexpr int HIDDEN_Y = -HEIGHT;
  static constexpr int DAILY_TYPES = 3;

  static bool isDaily(Type type) { return type < DAILY_TYPES; }
  void enqueue(const News& news);
  void fill(const News& news);
  void fillProgress(const News& news);
  void fillRank(const News& news);
  void celebrate(const News& news);
  void showNext();

  Ref<Component> slider_;
  Ref<Component> content_;
  Ref<CommonParticle> particle_;
  std::optional<Type> activeType_;
  bool ticked_ = false;  ///< the banner shows that something is accomplished, so the next news wait
  std::deque<News> queue_;
  /// for each of the three daily missions, the id of the one last announced as accomplished, so that it is
  /// not announced twice
  std::array<std::optional<int>, DAILY_TYPES> missionDone_;
};

/// Listens to the missions' controllers, and shows a banner only for progress that the player has just made.
class MissionNotificationsListener : public Object {
 public:
  static inline Singleton<MissionNotificationsListener> ME;
  void initiate();

 private:
  void onDaily(const Ref<DailyMission>& daily, bool kicked);
  void onMarathon(const Ref<Marathon>& marathon, const Standing& standing);
  void onPromo(const Ref<Promo>& promo, bool kicked, const Ref<PromoTask>& kickedTask);
};

}  // namespace varlo
