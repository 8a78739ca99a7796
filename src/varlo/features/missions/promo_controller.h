#pragma once

#include <set>

#include "varlo/features/missions/mission_keeper.h"

namespace varlo {

/// The promo, its progress and its prize.
class PromoController : public ScheduledMissionKeeper {
 public:
  static inline One<PromoController> ME;

  /// With every progress, and when the prize is booked; with null when the server says that there is no promo.
  /// `kicked`, and the task: the player has just brought that one further.
  Event<const Ref<Promo>&, bool, const Ref<PromoTask>&> PROMO_UPDATE_EVENT{"PROMO_UPDATE_EVENT"};

  // Null until they have come.
  const Ref<Promo>& promo() const { return promo_; }
  const Ref<PromoScores>& scores() const { return scores_; }

  bool accomplished() const { return scores_ && scores_->accomplished; }
  bool collected() const {
    return promo_ && (booked_.contains(promo_->id) || (scores_ && scores_->collected));
  }
  /// A collect is under way.
  bool collecting() const { return collecting_; }

  void checkRequest() override;
  void request() override { send(make<PromoRequest>()); }
  void kick(const PromoTask& task, int count);
  /// Asks for the prize, which is booked when the server agrees. Throws unless it waits to be collected.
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
  std::set<int> kicked_;  ///< tasks of this promo
  bool collecting_ = false;
  // By the promo's id. They outlive it, since an answer may come after the next one.
  std::map<int, Ref<Promo>> asked_;
  std::set<int> booked_;
};

}  // namespace varlo
