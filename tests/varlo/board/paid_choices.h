#pragma once

#include "varlo/app.h"
#include "varlo/games/inventories.h"
#include "varlo/zavi/board/powerup_board_card.h"

namespace varlo::zavi {

/// Tests what the player can buy on the board: a second roll of the dice, and twice as many rounds with the
/// power-up. The price and the flag that stores the power-up are sent in separate requests, so one may get
/// lost without the other. The program with one room and the one with many send money in different ways. A
/// process can run only one of the two programs, so each has its own test file, which uses this class.
class PaidChoicesTest : public AppTest {
 protected:
  explicit PaidChoicesTest(bool manyRooms) : manyRooms_(manyRooms) {}
  void start() override {
    if (manyRooms_) return AppTest::start();
    ProgramTest::start();
  }

  void enter() {
    if (manyRooms_) return enterRoom();
    if (!game) start();
    await("the room", [&] { return game->opened() && BonusSession::ME->active(); });
    pass(0.1);
  }

  /// Rolls the dice, which lead to square 2. Its power-up lasts for 40 rounds. If the test then buys a second
  /// roll, that one leads to square 13, whose power-up lasts for 10 rounds.
  void reachCard() {
    standOn(15, 0);
    pass(0.1);
    pressPlay();
    ASSERT_TRUE(waitFor(Button::DICE));
    pass(0.5);
    chance().diceSums = {4, 11};
    pressPlay();
    ASSERT_TRUE(waitFor(Zavi::Phase::BOARD_CARD));
  }

  enum Choice { ROLL, DOUBLE };
  void pay(Choice choice) {
    auto& card = *room().powerupBoardCard;
    tapOn(choice == ROLL ? *card.rollButton : *card.doubleButton);
  }
  static int price(Choice choice) { return choice == ROLL ? 8 : 3; }
  static int bought(Choice choice) { return stored(choice == ROLL ? 13 : 2, choice == ROLL ? 10 : 80); }
  static int stored(int square, int rounds) {
    return BonusSession::OFFSET + BonusSession::MAX_DURATION * square + rounds;
  }
  static int powerUp(const host::PlayerRecord& record) {
    return record.integerFlags.at(VarloIFlagsInventory::ZAVI_BONUS);
  }

  static inline const std::string FLAG = "ifw";
  std::string money() const { return manyRooms_ ? "su" : "sinpu"; }
  /// From now on, all requests with the given alias are lost. With `heard`, the host gets them, and only its
  /// answers are lost.
  void lose(const std::string& request, bool heard) {
    auto lost = [request](const host::Request& one, host::Reply&) {
      if (one.message->alias() == request) throw Error("lost");
    };
    auto held = local.server.hold();
    local.server.gateway.watch(heard ? host::Gateway::Handler() : lost);
    local.server.gateway.edit(heard ? lost : host::Gateway::Handler());
  }
  void heal() { lose("", false); }

 public:
  void aKillLeavesThePlayerWhatHeHasPaidFor() {
    const struct {
      const char* name;
      Choice choice;
      std::string lost;
      bool heard;  ///< the host gets the request, and only the answer is lost
      bool has;
      bool paid;
    } KILLS[] = {{"the doubling is lost", DOUBLE, FLAG, false, false, false},
                 {"the roll is lost", ROLL, FLAG, false, false, false},
                 {"the roll has arrived", ROLL, FLAG, true, true, false},
                 {"the price is lost", DOUBLE, money(), false, true, false},
                 {"all has arrived", ROLL, "", true, true, true}};
    enter();
    for (const auto& kill : KILLS) {
      SCOPED_TRACE(kill.name);
      own(20, 500);
      reachCard();
      settledBooks();
      lose(kill.lost, kill.heard);
      pay(kill.choice);
      EXPECT_EQ(cash(), 20 - price(kill.choice)) << "it is spent, whatever the server knows";
      pass(0.8);
      restart();
      heal();
      enter();
      auto books = settledBooks();
      EXPECT_EQ(powerUp(books), kill.has ? bought(kill.choice) : stored(2, 40));
      EXPECT_EQ(books.cash, kill.paid ? 20 - price(kill.choice) : 20);
      EXPECT_EQ(cash(), books.cash);
    }
  }

  void onABadLineEachPriceIsBookedOnce() {
    enter();
    own(20, 500);
    reachCard();
    settledBooks();
    lose(FLAG, true);
    pay(DOUBLE);
    pass(0.5);
    EXPECT_EQ(books(player()).cash, 20);
    navigator()->reload();
    pass(0.5);
    heal();
    if (manyRooms_) await("the reload", [] { return inRoom() || inLobby(); });
    enter();
    auto books = settledBooks();
    EXPECT_EQ(powerUp(books), bought(DOUBLE));
    EXPECT_EQ(books.cash, 17);
    EXPECT_EQ(cash(), 17);
  }

 private:
  bool manyRooms_;
};

}  // namespace varlo::zavi
