#pragma once

#include "domain/money/stats_money.h"
#include "varlo/components/common_particle.h"

namespace varlo {

/// The bar of the daily bonus. Its blue part shows how much of the day has passed. Its green part shows how
/// much of the bonus the player has collected or can collect now.
class DailyBonusTimeBar : public Component {
 public:
  static constexpr int WIDTH = 708;
  static constexpr Rectangle AREA_1{27, 65, 164, 48}, AREA_2{191, 65, 164, 48}, AREA_3{354, 65, 327, 48},
      AREA_FULL{27, 65, 654, 48};

  /// With `hasParcialFlag`, the bar shows three amounts of money: for the first 6 hours of the day, for the
  /// next 6, and for the last 12. Otherwise it shows one amount for the whole day.
  explicit DailyBonusTimeBar(bool hasParcialFlag) : partial_(hasParcialFlag) {}

 protected:
  void draww() override;

 private:
  bool partial_;
};

/// The blue part of the daily bonus's progress bar. It shows how much of the day has passed.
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

/// The green part of the daily bonus's progress bar. It shows how much of the bonus has been collected or can
/// be collected now. It glitters while there is something to collect.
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

/// An amount of money on the progress bar of the daily bonus, with a check mark if it has been collected.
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

/// Coins and cash in a row, with icons. Amounts of 0 are left out.
class MoneyRow : public Component {
 public:
  /// The row is centred in a box of this size, and shrinks to fit into it.
  MoneyRow(int width, int height) : width_(width), height_(height) {}
  void showMoney(const StatsMoney& money);

 private:
  int width_;
  int height_;
};

}  // namespace varlo
