#pragma once

#include "varlo/zavi/play/varlo_view.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

class BallController;
class ButtonsController;
class CardsController;
class IntervalCardPatternController;
class JackpotController;
class PrizeController;
class RoundMotion;
class Zavi;

/// Connects the room's engine with the screen. It owns the room's controllers and connects them with the
/// parts of the screen.
class ZaviView : public VarloView, public EngineView {
 public:
  static inline Weak<ZaviView> ME;
  ZaviView();

  /// Makes the room's controllers and enables the play button. Called when the screen has been drawn.
  void initiate() override;
  bool isInitiated() const override { return cards_ != nullptr; }

  void setAutoPlay(bool autoPlay, bool extras = false) override;
  void setNewRound(VBNewRound& newRound) override;
  void stakeWalked(int unitaryStake) override;
  void bonusRestored() override;

  void openTotalPrice() override;
  void showFreeSpinTag(bool freeSpins) override;
  void showFreeSpinCount(int count) override;
  void playRefused() override;
  void showPrizeBox() override;

  void processRound(const Ref<Round>& round) override;
  void processExtra(const Extra& extra) override;
  void notifyPickedBall(int ball) override;
  void endRound() override;
  void halt() override;
  void openBoard() override;

 private:
  Ref<Component> makeComponent() override;
  Ref<AutoCollector> makeCollector() override;
  void stopCalls() override;
  void disposeControllers() override;
  void unloadAssets() override;

  void wire();
  void showBonus();
  void offerPlayOrBoard();
  void skipDoubleLine();
  void pickBall(int ball);
  void offerDice();
  void closeBoard();
  void leaveBoard();

  static void registerSounds();
  void startMusic();
  void restoreMusic(bool buttonOn);

  Ref<Zavi> screen_;
  Ref<CardsController> cards_;
  Ref<RoundMotion> motion_;
  Ref<BallController> balls_;
  Ref<PrizeController> prizes_;
  Ref<JackpotController> jackpot_;
  Ref<ButtonsController> buttons_;
  Ref<IntervalCardPatternController> demo_;
};

}  // namespace varlo::zavi
