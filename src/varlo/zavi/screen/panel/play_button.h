#pragma once

#include "domain/money/stats_money.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/zavi/common/button.h"
#include "view/animation/attention.h"

namespace varlo::zavi {

class PriceTag;

/// The scale of the play button, and of the buttons that take its place. All of them are larger on phones.
double buttonScale();

/// A button that autoplay can press. While autoplay is running, the player cannot press it.
class RoundButton : public ZaviButton, public AutoPlaySubordinateButton {
 public:
  void dispatchAutoPress() override { PRESS.dispatch(); }
  void dispatchAutoRelease() override { RELEASE.dispatch(); }

 protected:
  void dispatchPress(const Touch* touch) override;
  void dispatchRelease(const Touch* touch) override;
};

/// The large button whose meaning changes during a round. `ButtonsController` sets its phase, turns it on and
/// off, and handles the presses.
class PlayButton : public RoundButton, public ActionEffectable, public Animatable {
 public:
  enum Phase { PLAY = 1, EXTRA, BONUS, SUPER, HALT, PEEL, DICE };

  int phase() const { return phase_; }
  /// Sets what the button is for, and shows the word for it, such as PLAY. Removes the price of an extra
  /// ball, unless such a ball is on offer.
  void phase(int value);
  /// Shows the price of the next ball. Unless it is free, the words EXTRA and CALL alternate above it.
  void update(const StatsMoney& money, bool isSuper = false);
  /// Lets only a hand that has rested pay for the ball on offer. Call this when a press has brought the
  /// offer, because it may be the first one of a double click.
  void awaitRest();
  /// Stops alternating the words EXTRA and CALL. When they alternate again, EXTRA comes first.
  void clearAlternate();
  /// Removes the price of an extra ball from the button, and stops alternating the words EXTRA and CALL.
  void clear();
  /// Turns the button on or off. It is off while the player has to wait.
  void turn(bool on);
  /// Dispatched when the button has been enabled (true) or disabled (false).
  Event<bool> TURNED{"PlayButton_TURNED"};

  /// The current word.
  const std::string& label() const { return label_; }
  const PriceTag& price() const;

  bool shouldEffect() const override { return enabled(); }
  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }
  void dispose() override;

 protected:
  void draww() override;
  Ref<Component> defaultComp() override;
  Ref<Component> pressedComp() override;
  Ref<Component> disabledComp() override;
  void pressHandler(const Touch* touch) override;
  void showWaiting(bool on) override;

 private:
  class Look;
  Ref<Component> addLook(Ref<Look> look);
  void comparePrices();
  void showLabel(const char* key, bool large, bool dice = false);
  void alternate();
  void showHint(bool on);
  void restoreMusic();

  int phase_ = PLAY;
  StatsMoney price_;                  ///< of the extra ball on offer; empty when there is none, or it is free
  std::optional<std::int64_t> paid_;  ///< the last price in coins; null before the first round in this room
  int freeSpins_ = 0;                 ///< how many free spins the last frame has shown
  bool hinting_ = false;              ///< whether it is time to tell how autoplay is started
  std::string label_;
  bool alternating_ = true;       ///< CALL was shown last
  std::vector<Ref<Look>> looks_;  ///< how the button looks: normal, pressed and disabled
};

/// The button that ends the round while extra balls are offered.
class EndButton : public RoundButton {
 public:
  static inline const std::vector<int> KEYS{38};

 protected:
  void draww() override;
  Ref<Component> defaultComp() override { return look("btidleend", 0, false); }
  Ref<Component> pressedComp() override { return look("bthitend", 7, false); }
  Ref<Component> disabledComp() override { return look("btoffend", 0, true); }
  void pressHandler(const Touch* touch) override;

 private:
  static Ref<Component> look(const char* picture, int sink, bool off);
};

/// Replaces the play button while the menu of autoplay is open. Its keys are those of the play button, and the
/// back key.
class CancelButton : public SinkingPlate {
 protected:
  void draww() override;
};

}  // namespace varlo::zavi
