#pragma once

#include <vector>

#include "varlo/hud/live/feature_card.h"

namespace domain {
class Gamee;
}

namespace varlo {

class JackpotFeed;

/// Shows the last jackpots one after the other, or that of a single game. Without `includeBg`, a plain box
/// replaces the background picture, which would have to be loaded first. The card is empty until these calls
/// build and fill it:
///
///   auto card = addComp(make<JackpotFeedFeatureCard>(game, false));
///   card->loadComplete();
///   card->update();
class JackpotFeedFeatureCard : public FeatureCard {
 public:
  explicit JackpotFeedFeatureCard(Ref<Gamee> gamee = nullptr, bool includeBg = true)
      : gamee_(std::move(gamee)), includeBg_(includeBg) {}

 protected:
  void build() override;
  void onUpdate() override;

 private:
  std::vector<Ref<JackpotFeed>> feeds() const;
  void addLights();
  Ref<Component> addWinner(const JackpotFeed& feed);
  void awaitNext(double seconds);
  void showNext();

  Ref<Gamee> gamee_;
  bool includeBg_;
  std::size_t currentIndex_ = 0;  ///< which of the last jackpots is shown, counted from 0
  Ref<Component> winner_;
};

}  // namespace varlo
