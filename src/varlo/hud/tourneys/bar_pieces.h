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

/// An amount with its icon, centred on the origin.
class TourneyAmount : public Component {
 public:
  TourneyAmount(int width, int fontSize, std::uint32_t color)
      : width_(width), fontSize_(fontSize), color_(color) {}
  void showAmount(std::int64_t amount, bool cash);
  /// Shows the coins, or the cash if there are no coins.
  void showMoney(const StatsMoney& money);

 protected:
  void draww() override;

 private:
  int width_, fontSize_;
  std::uint32_t color_;
  Ref<MorveskImage> coin_, cash_;
  Ref<MorveskTextField> text_;
};

/// The base class for a place in the tournament's ranking. It shows the player's picture, name and prize.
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
  std::string pictured_;  ///< the user on the photo
  Ref<Component> medals_;
};

/// A place in the tournament's ranking. The bar shows four of them: the player's own, and those around it.
class TournamentBarPlayer : public TourneyPlace {
 public:
  static constexpr int WIDTH = 116, HEIGHT = 172;
  void update(int myIndex, const TourneyPost& post);
  /// Shows that the player has moved up or down.
  void showArrow(bool up);

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> background_, up_, down_;
  Ref<MorveskTextField> place_, points_;
};

/// Shows the player who holds one of a tournament's first three places, and his prize.
class TournamentPrize : public TourneyPlace {
 public:
  static constexpr int WIDTH = 88;
  /// `post` describes the player at this place. It is null when there is none yet.
  void update(const TourneyPost* post);

 protected:
  void draww() override;

 private:
  Ref<MorveskTextField> place_;
};

/// The countdown to the tournament's start or end. It can show a text instead, for example that the
/// tournament has ended.
class TimeBar : public Component {
 public:
  static constexpr int WIDTH = 230, HEIGHT = 30;
  /// A text such as 05:09 or 01:00:00.
  static std::string timeCode(double milliseconds);

  /// `fraction` is the filled part of the bar.
  void showTime(double milliseconds, double fraction = 0);
  void showState(const std::string& key);
  /// Lets the countdown blink for half a minute. Further calls do nothing until `showTime` is called again.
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
