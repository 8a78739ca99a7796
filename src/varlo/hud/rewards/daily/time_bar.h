#pragma once

#include "domain/money/stats_money.h"
#include "varlo/components/common_particle.h"

namespace varlo {

/// The 24 hours of the daily bonus: how many have passed in blue, what is collected or due in green, and the
/// money of each part of the day. It shows `DailyBonus3::ME` as it is when it is drawn.
class DailyBonusTimeBar : public Component {
 public:
  static constexpr int WIDTH = 708;
  static constexpr Rectangle AREA_1{27, 65, 164, 48}, AREA_2{191, 65, 164, 48}, AREA_3{354, 65, 327, 48},
      AREA_FULL{27, 65, 654, 48};

  /// Without it the day is one part.
  explicit DailyBonusTimeBar(bool hasParcialFlag) : partial_(hasParcialFlag) {}

 protected:
  void draww() override;

 private:
  bool partial_;
};

/// The time that has passed; it sparkles at its end while the bonus grows.
class BlueBar : public Component {
 public:
  void updateBar(double minutes, bool showParticle, bool hasParcialFlag);

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> bar_;
  Ref<Component> edge_;
  Ref<CommonParticle> particle_;
};

/// The share that is collected or due; it glitters while something is due.
class GreenBar : public Component {
 public:
  void updateBar(int collected, int toCollect, bool hasParcialFlag);

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> bar_;
  Ref<Component> glitter_;
  Ref<CommonParticle> particle_;
};

/// The money of one part of the day, ticked off once it is collected.
class BonusCheck : public Component {
 public:
  BonusCheck(StatsMoney money, bool collected, Rectangle area)
      : money_(std::move(money)), collected_(collected), area_(area) {}

 protected:
  void draww() override;

 private:
  StatsMoney money_;
  bool collected_;
  Rectangle area_;
};

/// Coins and cash in a row, each behind its picture; a kind of which there is none is left out.
class MoneyRow : public Component {
 public:
  /// It shrinks to the box and stands in its middle.
  MoneyRow(int width, int height) : width_(width), height_(height) {}
  void showMoney(const StatsMoney& money);

 private:
  int width_;
  int height_;
};

}  // namespace varlo
