#pragma once

#include "varlo/features/missions/mission_keeper.h"

namespace varlo {

/// Requests the current promo, reports what the player does for it, and collects its prize.
class PromoController : public ScheduledMissionKeeper {
 public:
  static inline Singleton<PromoController> ME;

  /// Dispatched when the promo or the player's progress has changed. Passes the promo (null if there is
  /// none), whether the player has just made progress, and in which task.
  Event<const Ref<Promo>&, bool, const Ref<PromoTask>&> PROMO_UPDATE_EVENT{"PROMO_UPDATE_EVENT"};

  // The current promo and the player's progress. Both are null until the server has sent them.
  const Ref<Promo>& promo() const { return promo_; }
  const Ref<PromoScores>& scores() const { return scores_; }

  bool accomplished() const { return scores_ && scores_->accomplished; }
  bool collected() const { return promo_ && (prizes_.booked(promo_->id) || (scores_ && scores_->collected)); }
  /// Whether the prize has been requested and the server has not answered yet.
  bool collecting() const { return promo_ && collecting_ == promo_->id; }

  void checkRequest() override;
  void request() override { send(make<PromoRequest>()); }
  void kick(const PromoTask& task, int count);
  /// Requests the prize. It is booked when the server has confirmed it. Throws when there is nothing to
  /// collect.
  void collect(const Ref<Promo>& promo);

 protected:
  const ScheduledMission* held() const override { return promo_.get(); }
  void registerReplies(DataHandler& engine) override;
  void poll(int tick) override;
  void onNone(std::string_view className) override;
  void startOver() override;
  void addKickers(MissionKickProcessor& processor) override;

 private:
  void onPromo(const Ref<Promo>& promo);
  void onScores(const Ref<PromoScores>& scores);
  void onCollected(const Ref<PromoCollected>& collected);
  void onFeed(const Ref<PromoFeed>& feed) { services().notifyPromoFeed(feed); }

  Ref<Promo> promo_;
  Ref<PromoScores> scores_;
  std::set<int> kicked_;          ///< ids of tasks whose progress is shown in a banner
  std::map<int, Tally> tallies_;  ///< by task id
  MissionPrizes<Promo> prizes_;
  std::optional<int> collecting_;  ///< the promo whose prize was requested last, until the answer
};

}  // namespace varlo
