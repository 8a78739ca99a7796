#pragma once

#include <vector>

#include "varlo/features/rewards/deal_spin.h"
#include "varlo/hud/popups/popup.h"
#include "varlo/hud/store/tiles/store_page.h"

namespace varlo {

class CommonParticle;
class MotionMoney3d;

/// The text of a sector, written from the edge to the middle. The origin is the middle of the wheel.
class WheelItem : public Component {
 public:
  explicit WheelItem(DealSpin::Sector value) : value_(value) {}
  void activeDark(bool dark) { dark_->visible(dark); }
  bool isDark() const { return dark_->visible(); }

 protected:
  void draww() override;

 private:
  DealSpin::Sector value_;
  Ref<MorveskImage> dark_;
};

/// The page with the wheel for the deal of the day. Without a spin it only shows the prizes. If the player
/// closes the page during a spin, the prizes are still paid.
class DealSpinPopup : public StorePage {
 public:
  /// The angle of a sector's middle, clockwise from the top.
  static double angleOf(int sector);
  void dispose() override;

 protected:
  void draww() override;

 private:
  void addWheel(Component& board);
  void addPins();
  void shinePointer();
  void offerSpin();
  void onBackdrop();

  void spin();
  void showPrizes();
  void fillPrizeRow();
  void pulse(double scale);
  void collect();
  void onCollected();
  void leave();
  int starsPrize() const;

  Ref<Component> wheel_, spinner_, prizeRow_;
  Ref<TouchableComponent> button_;
  Ref<MorveskFrameClip> pointer_;
  std::vector<Ref<WheelItem>> wheelItems_;
  Ref<MotionMoney3d> motion_;
  Ref<CommonParticle> stars_;
  Ref<DealSpinSession> session_;  ///< the spin and its prizes; null until the player has pressed the button
  bool busy_ = false;             ///< true from the press on the button until the prize's money has arrived
};

using DealSpinPopupController = PlainScreenController<DealSpinPopup>;

}  // namespace varlo
