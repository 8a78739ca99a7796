#pragma once

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/money/main_stats.h"
#include "domain/player/player_info.h"
#include "platform/core/random.h"
#include "platform/input/presses.h"
#include "qorbin/log/utils.h"
#include "support/hands.h"
#include "varlo/chance.h"
#include "varlo/program.h"
#include "varlo/zavi/play/buttons_controller.h"
#include "varlo/zavi/play/round_motion.h"
#include "varlo/zavi/screen/cards/card_panel.h"
#include "varlo/zavi/screen/cards/card_slot.h"
#include "varlo/zavi/screen/panel/auto_play_panel.h"
#include "varlo/zavi/screen/panel/button_panel.h"
#include "varlo/zavi/screen/zavi.h"
#include "varlo/zavi/session/jackpot.h"

namespace varlo::zavi {

/// Runs the program with one room, and plays it as a player does. Reported errors fail the test. In this
/// example, a double line lacks one square after the 30th ball, so the player can buy another ball:
///
///   enterRoom(HammerBonus);
///   play(Script().oneShort(Pattern::DOUBLE_LINE_12, 30));
///   ASSERT_TRUE(playUntil(PlayButton::EXTRA));
///   picture("offer");
///   pressPlay();
///   ASSERT_TRUE(finishRound());
class RoomTest : public ProgramTest {
 protected:
  using Button = PlayButton::Phase;
  explicit RoomTest(const platform::Screen& device = {})
      : RoomTest(host::Options{.content = STATIC}, device) {}
  RoomTest(const host::Options& options, const platform::Screen& device) : ProgramTest(options, device) {
    Random::ME->seed(1);
  }
  void TearDown() override {
    EXPECT_EQ(RemoteContext::ME->errorCount(), expectedErrors)
        << SingletonAs<ErrorKeeper, VarloLogger>()->reported << endOfLog();
  }
  static std::string endOfLog() {
    const std::string& log = Utils::loggerImpl()->getBuffer();
    return log.substr(log.size() - std::min<std::size_t>(log.size(), 3000));
  }
  int expectedErrors = 0;

  /// Starts the program as a new player, and waits until the room can be played.
  void enterRoom() {
    start();
    if (!opens() || !runUntil([] { return BonusSession::ME->active(); }))
      throw Error("the room does not open");
    pass(0.1);
  }
  /// Enters the room and gives the player a power-up for `rounds` rounds. With 0, the player can roll the
  /// dice for a new power-up at once.
  void enterRoom(const Bonus& bonus, int rounds = 100) {
    enterRoom();
    standOn(bonus, rounds);
    pass(0.1);
  }

  static Zavi& room() { return *Zavi::ME.get(); }
  static ButtonPanel& panel() { return *room().buttonPanel; }
  static ZaviEngine& engine() { return *ZaviEngine::ME; }
  static RoundMotion::State playback() { return RoundMotion::ME->state(); }
  static HeldChance& chance() { return HeldChance::get(); }

  // Money.
  static int coins() { return MainStats::ME->coins(); }
  static int cash() { return MainStats::ME->cash(); }
  static const StatsMoney& locked() { return hud()->getLockedMoney(); }
  /// Whether the counter and the payout box show together what the player has. Only while he may buy a ball;
  /// before that, the round's prize is a secret.
  static bool moneyAddsUp() {
    return playback() != RoundMotion::State::OFFERING ||
           (panel().payout->amount() == locked().coins && locked().coins <= coins());
  }
  /// Sets the player's balance.
  static void own(int newCash, int newCoins) {
    hud()->addMoney(&StatsAction::ROLLBACK, {newCash - cash(), newCoins - coins()});
  }
  /// Waits until the host has received all updates, and returns its record of the player.
  host::PlayerRecord settledBooks() {
    pass(0.5);
    runUntil([] { return MainStats::ME->underway().size() <= 1 && !Http::ME->busy(); });
    return books(PlayerInfo::ME->pid());
  }

  // What is on the screen.

  /// All visible objects of a class, from front to back.
  template <class T, std::predicate<T&> Fits>
  static std::vector<T*> findAll(Fits fits) {
    std::vector<T*> found;
    for (auto* object : shownObjects()) {
      if (auto* one = dynamic_cast<T*>(object); one && fits(*one)) found.push_back(one);
    }
    return found;
  }
  template <class T>
  static std::vector<T*> findAll() {
    return findAll<T>([](T&) { return true; });
  }

  // Presses. Those of `hands` go through the system's events, and take time as a person's do.
  Hands hands{[this](double seconds) { pass(seconds); }};
  static Point middleOf(DisplayObject& object) {
    Rectangle box = object.bounds(Layer::current()->stage());
    return {box.x + box.width / 2, box.y + box.height / 2};
  }
  /// Waits until a press on the object counts.
  void awaitReady(DisplayObject& object) {
    auto* part = &object;
    while (part && !dynamic_cast<ZaviButton*>(part)) part = part->parent();
    if (auto* button = dynamic_cast<ZaviButton*>(part); button && button->surprises())
      pass(Presses::REST + 0.1);
  }
  /// Taps the middle of an object, as somebody does who looks before he presses.
  void tapOn(DisplayObject& object) {
    Weak<DisplayObject> target = &object;
    Point at = middleOf(object);
    bool again = tapped_ == target && dynamic_cast<ZaviButton*>(&object);
    // something else may have just come to stand where he has tapped last
    if (!again && (at - tappedThere_).length() < 60) pass(Presses::UNDER_HAND + 0.1);
    if (target) awaitReady(*target.get());
    if (target) at = middleOf(*target.get());
    tapped_ = target;
    tappedThere_ = at;
    tap(at.x, at.y);
    pass(1.0 / 60);
  }
  Point tappedThere() const { return tappedThere_; }  ///< the place of the last tap
  void holdOn(DisplayObject& object, double seconds) {
    awaitReady(object);
    Point at = middleOf(object);
    press(at.x, at.y);
    pass(seconds);
    release(at.x, at.y);
    pass(1.0 / 60);
  }
  void pressPlay() { tapOn(*panel().playButton); }
  void pressEnd() { tapOn(*panel().endButton); }
  void pressStake() { tapOn(*panel().payout); }
  void pressCard(int index = 0) { tapOn(room().cardPanel->getCard(index)); }
  void pressSquare(int card, Square square) { tapOn(room().cardPanel->getCard(card).slot(square)); }
  void turnOnAutoPlay(bool extras) {
    holdOn(*panel().playButton, 1.1);
    ASSERT_EQ(room().autoPlayPanel->state(), AutoPlayPanel::MENU_OPENED);
    ASSERT_FALSE(engine().round) << "the release that ends the hold starts no round";
    tapOn(*room().autoPlayPanel->getContainerButtons()->getChildAt(extras ? 0 : 1));
    ASSERT_TRUE(AutoPlayController::ME->running());
  }

  // Time.
  void pass(double seconds) {
    runUntil([] { return false; }, seconds + 0.001);
  }
  /// Whether the play button is enabled and does what `button` names, such as buying an extra ball.
  static bool offers(Button button) {
    return ButtonsController::ME && ButtonsController::ME->state() == button && panel().playButton->enabled();
  }
  bool waitFor(Button button, double seconds = 60) {
    return runUntil([&] { return offers(button); }, seconds);
  }
  bool waitFor(RoundMotion::State state, double seconds = 60) {
    return runUntil([&] { return playback() == state; }, seconds);
  }
  bool waitFor(Zavi::Phase phase, double seconds = 90) {
    return runUntil([&] { return room().phase() == phase; }, seconds);
  }

  // Rounds.

  /// Starts a round. `script` sets the order of its balls.
  void play(const Script& script = {}) {
    chance().rounds.push_back(script);
    pressPlay();
  }
  /// Plays the round until the condition is true. Presses the play button whenever the round waits for the
  /// player to go on, but buys no extra balls.
  template <std::predicate Condition>
  bool playUntil(Condition happened, double seconds = 200) {
    return runUntil(
        [&] {
          if (!happened() && (offers(Button::HALT) || offers(Button::PEEL))) pressPlay();
          return happened();
        },
        seconds);
  }
  bool playUntil(Button button) {
    return playUntil([&] { return offers(button); });
  }
  /// Plays the current round to its end, without buying extra balls.
  bool finishRound() {
    return playUntil([&] {
      if (offers(Button::EXTRA) || offers(Button::SUPER)) pressEnd();
      return playback() == RoundMotion::State::IDLE;
    });
  }

  // Between the rounds.

  void await(Zavi::Phase phase) {
    if (!waitFor(phase)) throw Error("the visit hangs before phase " + std::to_string(int(phase)));
  }
  /// Opens the board with the pawn on the given square, and rolls the dice with the given sum.
  void rollFrom(int square, int sum) {
    standOn(square, 0);
    pass(0.1);
    pressPlay();
    await(Zavi::Phase::DICE_READY);
    pass(0.5);
    chance().diceSums.push_back(sum);
    pressPlay();
  }
  /// Rolls the pawn to the race, and waits until the karts are offered.
  void reachTheCars() {
    rollFrom(12, 2);
    await(Zavi::Phase::KART_RACE);
    pass(3.2);
  }

  /// Receives the jackpot's value and the list of its last winners, as if from the server. There are
  /// `winners` of them, and each has won an hour and a half ago.
  static void tellJackpot(float value, int winners = 0) {
    struct Winner : RequestDto {
      std::string_view alias() const override { return "zvjw"; }
      void writeExternal(AmfOutput& output) override {
        output.writeInt(70);
        output.writeInt(5'400'000);
        output.writeNull();
      }
    };
    AmfOutput output;
    output.writeFloat(value);
    output.writeInt(winners);
    std::vector<Winner> list(winners);
    for (auto& winner : list) output.writeObject(&winner);
    AmfInput input(output.bytes());
    auto reply = make<ZaviJackpot>();
    reply->readExternal(input);
    VarloContext::ME->engineDataHandler.dispatch(reply);
  }

 private:
  Weak<DisplayObject> tapped_;  ///< what was tapped last
  Point tappedThere_;

  static std::vector<DisplayObject*> shownObjects() {
    std::vector<DisplayObject*> all;
    if (auto* layer = Layer::current()) collect(layer->stage(), all);
    collect(App::ME->overlay(), all);
    std::ranges::reverse(all);
    return all;
  }
  static void collect(DisplayObject& object, std::vector<DisplayObject*>& all) {
    if (!object.visible() || object.alpha() == 0) return;
    all.push_back(&object);
    if (auto* container = dynamic_cast<Container*>(&object)) {
      for (const auto& child : container->children()) collect(*child, all);
    }
  }
};

}  // namespace varlo::zavi
