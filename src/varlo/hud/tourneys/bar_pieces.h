#pragma once

#include <string>

#include "varlo/base.h"
#include "view/component.h"

namespace domain {
class StatsMoney;
class UserInfo;
}  // namespace domain
namespace view {
class Photo;
}

namespace varlo {

class Tourney;
class TourneyPost;

/// An amount behind the sign of its kind, both centred on the origin.
class TourneyAmount : public Component {
 public:
  TourneyAmount(int width, int fontSize, std::uint32_t color)
      : width_(width), fontSize_(fontSize), color_(color) {}
  void showAmount(std::int64_t amount, bool cash);
  /// Its cash when it is nothing else, or else its coins.
  void showMoney(const StatsMoney& money);

 protected:
  void draww() override;

 private:
  int width_, fontSize_;
  std::uint32_t color_;
  Ref<MorveskImage> coin_, cash_;
  Ref<MorveskTextField> text_;
};

/// What the two kinds of places share: a player's picture with his medal, his name, and his prize.
class TourneyPlace : public Component {
 public:
  void reset() { hide(); }

 protected:
  void addParts(int width, int pictureTop, int pictureSize, int prizeY);
  void showPost(const TourneyPost& post);

  Ref<MorveskTextField> name_;
  Ref<TourneyAmount> prize_;

 private:
  Ref<Photo> photo_;
  std::string pictured_;  ///< who is on the photo
  Ref<Component> medals_;
};

/// One of the four places around the player's own.
class TournamentBarPlayer : public TourneyPlace {
 public:
  static constexpr int WIDTH = 116, HEIGHT = 172;
  void update(int myIndex, const TourneyPost& post);
  /// The player has gained a place, or lost one.
  void showArrow(bool up);

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> background_, up_, down_;
  Ref<MorveskTextField> place_, points_;
};

/// One of the first three places.
class TournamentPrize : public TourneyPlace {
 public:
  static constexpr int WIDTH = 88;
  /// Nobody may hold it yet.
  void update(const TourneyPost* post) { post ? showPost(*post) : reset(); }

 protected:
  void draww() override { addParts(WIDTH, 0, 54, 92); }
};

/// Counts down to the start and to the end, says what is waited for, and blinks when it is over.
class TimeBar : public Component {
 public:
  static constexpr int WIDTH = 230, HEIGHT = 30;
  /// 05:09, 01:00:00
  static std::string timeCode(double milliseconds);

  /// With the share of the bar that is filled.
  void showTime(double milliseconds, double fraction = 0);
  void showState(const std::string& key);
  /// For half a minute, and once until a time has shown again.
  void startBlink();
  bool isblinking() const { return delayRunning("timeBlinking"); }
  void reset();

 protected:
  void draww() override;

 private:
  void blink(bool inverted);
  void paint(bool inverted);

  Ref<Quad> background_, fill_;
  Ref<MorveskTextField> label_;
  bool blinked_ = false;
};

}  // namespace varlo
