#pragma once

#include "domain/money/stats_money.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/zavi/common/button.h"
#include "view/animation/attention.h"

namespace varlo::zavi {

class PriceTag;

/// Where the game is played with one hand, the play button and those in its place are larger.
double buttonScale();

/// A button that autoplay can press, and that the player cannot while it does.
class RoundButton : public ZaviButton, public AutoPlaySubordinateButton {
 public:
  void dispatchAutoPress() override { PRESS.dispatch(); }
  void dispatchAutoRelease() override { RELEASE.dispatch(); }

 protected:
  void dispatchPress(const Touch* touch) override;
  void dispatchRelease(const Touch* touch) override;
};

/// The large button whose meaning changes through the round. It decides nothing: `ButtonsController` listens
/// to it, sets its phase and turns it on and off.
class PlayButton : public RoundButton, public ActionEffectable {
 public:
  enum Phase { PLAY = 1, EXTRA, BONUS, SUPER, HALT, PEEL, DICE };

  int phase() const { return phase_; }
  /// Shows the word of the phase. All but EXTRA and SUPER take the price away.
  void phase(int value);
  /// Shows the price of the next ball. While it is not free, EXTRA and CALL take turns above it.
  void update(const StatsMoney& money, bool isSuper = false);
  /// Ends the turns of the words; the next ones begin with EXTRA.
  void clearAlternate();
  /// Ends them, and takes the price away.
  void clear();
  /// While it is off the room cannot be left, and the music is down.
  void turn(bool on);
  /// For the room's view, which brings the music back where nobody counts experience.
  Event<bool> TURNED{"PlayButton_TURNED"};

  /// The word on it.
  const std::string& label() const { return label_; }
  const PriceTag& price() const;

  bool shouldEffect() const override { return enabled(); }
  void dispose() override;

 protected:
  void draww() override;
  Ref<Component> defaultComp() override;
  Ref<Component> pressedComp() override;
  Ref<Component> disabledComp() override;
  void dispatchRelease(const Touch* touch) override;
  void pressHandler(const Touch* touch) override;

 private:
  class Look;
  Ref<Component> addLook(Ref<Look> look);
  void showLabel(const char* key, bool large, bool dice = false);
  void alternate();
  void showHint(bool on);
  void restoreMusic();

  int phase_ = PLAY;
  std::string label_;
  bool alternating_ = true;       ///< CALL had the last turn
  std::vector<Ref<Look>> looks_;  ///< default, pressed, disabled
};

/// Ends the round while extra balls are on offer.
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

/// Stands in the place of the play button while the options of autoplay are open.
class CancelButton : public TouchableComponent {
 protected:
  void draww() override;
};

}  // namespace varlo::zavi
