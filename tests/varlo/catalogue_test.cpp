/*
 * Tests how server messages become game state: games and their rooms, levels, tunings, bingo
 * records, jackpots and the engine's pings. A test usually encodes a message with AmfOutput, lets
 * the real class decode it, hands the result to a controller and then checks what the controller
 * answers. Much of the state sits in shared ME objects, so the order of steps inside a test
 * matters, and tests that swap in a local service, navigator or time zone put the usual one back
 * at the end. The last part feeds altered records to the same readers and then calls the methods
 * that rely on the decoded values.
 */
#include <algorithm>
#include <cmath>
#include <functional>

#include "domain/context/controller.h"
#include "domain/context/game_services.h"
#include "domain/handshake/echo.h"
#include "domain/player/player_info.h"
#include "domain/varlo_statics.h"
#include "engine/data/remote_props.h"
#include "engine/net/pinger.h"
#include "qorbin/statics.h"
#include "support/fuzz.h"
#include "support/model.h"
#include "varlo/features/bingo/engine_ping_controller.h"
#include "varlo/features/bingo/jackpots.h"
#include "varlo/features/bingo/rounds.h"
#include "varlo/games/control_info.h"
#include "varlo/games/game_events.h"
#include "varlo/games/home_games.h"
#include "varlo/games/inventories.h"
#include "varlo/games/levels.h"
#include "varlo/games/share_context.h"
#include "varlo/games/stats_actions.h"
#include "varlo/navigation/screens.h"
#include "varlo/server_object.h"
#include "varlo/shell/remote_class_registry.h"

using namespace varlo;

namespace {

/// A controller that does nothing. The tests give it to rooms, because a room counts as playable only if it
/// has a controller.
struct IdleController : MorveskController {
  // The engine has empty overrides, so a room can be given a controller without any game being
  // started.
  struct Idle : Engine {
    void initiate() override {}
    void dispose() override {}
  };
  IdleController() : MorveskController(make<Idle>()) {}
  void startInner() override {}
};

// The test framework builds a new fixture for each test, so the class registration in the
// constructor is done before any test body encodes or decodes an object.
class Catalogue : public Model {
 protected:
  Catalogue() { RemoteClassRegistry::registerAllClasses(); }

  /// Makes a message as if it had come from the server. The parameter `write` writes the message's bytes.
  template <class T, class Write>
  Ref<T> read(Write write) {
    AmfOutput output;
    write(output);
    auto message = std::make_shared<T>();
    AmfInput input(output.bytes());
    message->readExternal(input);
    EXPECT_EQ(0u, input.bytesAvailable());
    return message;
  }
  /// Receives the login server's first answer, which names the games that it offers.
  static void greeted(const std::string& games) {
    // The text is pasted into the JSON as it stands, so `games` must not contain quotes. For
    // example, "Amblo,Zavi" becomes {"startupGameIds":"Amblo,Zavi"}.
    EchoCommand::ME->execute(R"({"startupGameIds":")" + games + "\"}");
  }
  static Ref<StatsMoney> coins(int amount) { return std::make_shared<StatsMoney>(0, amount); }
  static void serverTime(double now) {
    auto props = std::make_shared<RemoteProps>();
    // The cast to a whole number matters: std::to_string of the double 2000 would give
    // "2000.000000" instead of "2000".
    props->props.put("RemoteNow", std::to_string(static_cast<std::int64_t>(now)));
    RemoteProps::execute(props);
  }
};

// Milliseconds in an hour. It is a double, so products such as 100 * 24 * HOUR (8,640,000,000)
// don't overflow an int.
constexpr double HOUR = 3'600'000;

}  // namespace

TEST_F(Catalogue, EveryDecodedGameIsItsOneIdentity) {
  EXPECT_EQ(48u, GameCatalog::ME->games().size());
  AmfOutput output;
  // One object is written twice on purpose, because the writer encodes a repeated object
  // differently from a new one.
  auto game = sent(ZaviVBB::ME);
  output.writeObject(game);
  // in a message, the second copy of a game is only a reference to the first; both must be read as one game
  output.writeObject(game);
  output.writeNull();
  AmfInput input(output.bytes());
  // The raw pointers are compared, so an equal copy would not do: decoding has to end at the
  // catalogue's own object. The catalogue's size is checked again below to show that decoding
  // added nothing to it.
  EXPECT_EQ(ZaviVBB::ME.get(), Gamee::read(input));
  EXPECT_EQ(ZaviVBB::ME.get(), Gamee::read(input));
  EXPECT_EQ(nullptr, Gamee::read(input));
  EXPECT_EQ(48u, GameCatalog::ME->games().size());

  for (const char* id : {"zavi", "ZAVI", "Zavi"}) EXPECT_EQ(ZaviVBB::ME.get(), GameCatalog::ME->map(id));
  EXPECT_EQ(nullptr, GameCatalog::ME->map("unknown"));
  EXPECT_EQ(VegasA7::ME.get(), VegasMB::ME->higherSibling());
  // At the top of its family a game is its own higher sibling, so callers get a game here and not
  // null.
  EXPECT_EQ(ZaviVBB::ME.get(), ZaviVBB::ME->higherSibling());
  EXPECT_EQ("vegasFP", VegasFP::ME->shortName());
  // Counts afresh at each call, because the answer depends on the version tag: 46 of the 48 games
  // are supported at first, and the remaining two from VERSION_23.
  auto offered = [] {
    return std::ranges::count_if(GameCatalog::ME->games(),
                                 [](const auto& game) { return game->supported(); });
  };
  EXPECT_EQ(46, offered());
  VersionTag::ME->version(VersionTag::VERSION_23);
  EXPECT_EQ(48, offered());
}

TEST_F(Catalogue, MoneyActionsKnowTheirGame) {
  EXPECT_EQ(&VarloStatsAction::ZAVI_NEWROUND, StatsAction::resolve(253));
  EXPECT_EQ(&VarloStatsAction::HULMO_HEARTS_SUPEREXTRAS, StatsAction::resolve(2001));
  EXPECT_EQ(&VarloStatsAction::OMATRA_PAYOUT, StatsAction::resolve(420));
  // An action maps to a game or to null. Belonging to a game by name is not enough: ZAVI_JACKPOT
  // leads to Zavi, but ZAVI_NEWROUND leads to null.
  const std::pair<const StatsAction*, Ref<Gamee>> payers[] = {
      {&VarloStatsAction::ZAVI_JACKPOT, ZaviVBB::ME},
      {&VarloStatsAction::ZAVI_NEWROUND, nullptr},
      {&VarloStatsAction::POKER_HAND_DB_STAKE, PokerDB::ME},
      {&VarloStatsAction::POKER_GAMBLE_PAYOUT, nullptr},
      {&VarloStatsAction::TRUNDA_EN_GPS, TrundaBingoo::ME},
      {&StatsAction::PURCHASE, nullptr},
  };
  for (const auto& [action, game] : payers) {
    EXPECT_EQ(game, VarloStatsAction::mapTourneyAction(action)) << action->id;
  }
  EXPECT_EQ(72, VarloIFlagsInventory::FREE_ITEMS.get(*ZaviVBB::ME));
  EXPECT_EQ(0, VarloIFlagsInventory::FREE_ITEMS.get(*DessikSlott::ME));
  EXPECT_STREQ("sZaviBingo.png", ShareContext::post(ShareContext::ZAVI_JACKPOT)->picture);
  EXPECT_EQ(nullptr, ShareContext::post(ShareContext::HULMO_BINGO));
}

TEST_F(Catalogue, SomeEventsMakePlayersRateTheGame) {
  struct Ratings : Object {
    int count = 0;
  } ratings;
  // The listener is set up before the first dispatch, so the zero below can't come from listening
  // too late.
  GameEvents::ME->RATING_RELEVANT_EVENT.listen({&ratings, [&] { ++ratings.count; }});
  VarloGameEvents::ZAVI_PATTERN.dispatch("FULL");
  EXPECT_EQ(0, ratings.count) << "nobody receives events yet";

  struct Missions : MissionEventProcessor {
    void process(GameEvent& event, const Value::List& args) override {
      // The first argument is read without a check, so each event dispatched while this processor
      // is in use must carry at least one.
      last = event.id() + args.front().toText();
    }
    std::string last;
  };
  MissionEventProcessor::ME.use<Missions>();
  // The result is dropped because the call matters for its effect. The same "FULL" event that
  // raised no rating above does raise one after it.
  VarloGameEventsController::ME.get();
  VarloGameEvents::ZAVI_PATTERN.dispatch("LINE", 7);
  // Near misses come first: "LINE" and "9" must leave the count at zero, then "FULL" and 10 add
  // one each. Derravin's pattern is sent once as text and once as a number.
  VarloGameEvents::DERRAVIN_PATTERN.dispatch("9");
  EXPECT_EQ(0, ratings.count);
  VarloGameEvents::ZAVI_PATTERN.dispatch("FULL", 7);
  VarloGameEvents::DERRAVIN_PATTERN.dispatch(10);
  EXPECT_EQ(2, ratings.count);
  EXPECT_EQ("DERRAVIN_PATTERN10", static_cast<Missions&>(*MissionEventProcessor::ME).last);
  // Missions is local to this test, so the shared processor must not stay set to it.
  MissionEventProcessor::ME.use<MissionEventProcessor>();

  EXPECT_EQ(&VarloGameEvents::ZAVI_KART_WIN, GameEvent::map("ZAVI_KART_WIN"));
  EXPECT_THROW(GameEvent("ZAVI_EXTRA"), MorveskError);
}

TEST_F(Catalogue, ATuningComesIntoForceWhole) {
  // Writes a tuning as the server would, but stops after `last` items. Version 21 has 56 items:
  // three at the start and 53 from `kinds`. Version 23 adds 5 + 17 and ends at 78. A `last` of 40
  // therefore cuts the message short, while 100 lets either version through whole.
  auto write = [](AmfOutput& output, int version, int last) {
    int item = 0;
    auto next = [&](auto write) {
      // The counter moves on even when nothing is written, so positions stay right past the cut.
      if (++item <= last) write();
    };
    auto real = [&](float value) { next([&] { output.writeFloat(value); }); };
    real(0);
    real(0.5F);
    next([&] { output.writeInt(11); });
    // the types of the rooms' settings that the server sends: f is a real number, i a whole number, t a text
    std::string kinds = "ffftfiiffttffft" + std::string(18, 'f') + "t" + std::string(19, 'f');
    if (version >= 23) kinds += "fffft" + std::string(17, 'f');
    for (char kind : kinds) {
      // Each real number carries its own position as its value, because `item` is read before
      // `next` raises it. The first of them is the fourth item and is sent as 4. A field that
      // holds 24 was thus filled from item 24, and a reader that skips or swaps a field shows up
      // at once.
      if (kind == 'f') real(static_cast<float>(item + 1));
      if (kind == 'i') next([&] { output.writeInt(-1); });
      if (kind == 't') next([&] { output.writeText("1,1,2"); });
    }
  };
  auto& before = VarloControlInfo::ME();
  EXPECT_EQ(-0.36, before.zaviFloat);
  // Moves away from the first stake, so that the later check can tell whether a new tuning really
  // resets it.
  VarloControlInfo::unitaryStake(3);

  EXPECT_THROW(read<VarloControlInfo>([&](auto& output) { write(output, 21, 40); }), Error);
  // Compares addresses, not values: after the failed read, the tuning in force must still be the
  // very same object.
  EXPECT_EQ(&before, &VarloControlInfo::ME()) << "half a tuning is none";

  auto tuning = read<VarloControlInfo>([&](auto& output) { write(output, 21, 100); });
  ControlInfoCommand::ME->execute(tuning);
  EXPECT_EQ(24, VarloControlInfo::ME().zaviFloat);
  // Item 56 is the last one of version 21, so this value also proves that nothing before it was
  // misread.
  EXPECT_EQ(56, VarloControlInfo::ME().estovaFloat);
  // The whole numbers are sent as -1, which an unsigned 32-bit field holds as 4294967295.
  EXPECT_EQ(4294967295u, VarloControlInfo::ME().minBlockingDispatchTime);
  EXPECT_EQ((VarloControlInfo::Texts{"1", "1", "2"}), VarloControlInfo::ME().cazrinFreeExtraProbs);
  EXPECT_EQ(11, Statics::SEED);
  EXPECT_EQ(0.5, VarloControlInfo::ME().elasticity()) << "a new tuning starts at the first stake";
  VarloControlInfo::unitaryStake(5);
  EXPECT_NEAR(0.1916, VarloControlInfo::ME().elasticity(), 1e-4);

  VersionTag::ME->version(VersionTag::VERSION_23);
  auto newer = read<VarloControlInfo>([&](auto& output) { write(output, 23, 100); });
  EXPECT_EQ(14u, newer->vegasFloats.size());
  // No two real numbers in the message are alike, so equal entries can't have come from two
  // separate items.
  EXPECT_EQ(newer->vegasFloats[5], newer->vegasFloats[13]);
  // 78 is the position of the last item in version 23, which makes this the check for the whole
  // longer layout.
  EXPECT_EQ(78, newer->pokerFloats[3]);
}

TEST_F(Catalogue, GamesGrowWithTheirRounds) {
  auto& controller = *GameLevelsController::ME;
  EXPECT_FALSE(controller.isNoob(*ZaviVBB::ME));
  // The server's order is kept, but "unknown" and Nubelo leave no gap, so Zavi moves up to second
  // place. Games that the server didn't name follow, up to 46.
  greeted("Trunda,unknown,Nubelo,Zavi");
  controller.execute(read<GameLevels>([](auto& output) {
    output.writeInt(2);
    output.writeObject(sent(ZaviVBB::ME));
    output.writeInt(99);
    output.writeObject(sent(VegasA7::ME));
    output.writeInt(4);
  }));
  const auto& offered = Echo::ME->startupGames;
  EXPECT_EQ(TrundaBingoo::ME.get(), offered[0]);
  EXPECT_EQ(ZaviVBB::ME.get(), offered[1]);
  EXPECT_EQ(46u, offered.size());

  // Vegas A7 was sent with level 4, and B7 is judged by it. One level-up on J7 is then enough to
  // end the noob state of B7.
  EXPECT_TRUE(controller.isNoob(*VegasB7::ME));
  controller.notifyGameLevelUp(*VegasJ7::ME);
  EXPECT_FALSE(controller.isNoob(*VegasB7::ME)) << "the machines share one level";
  // Three level-ups from 99 would pass 100, but the level stays at 100.
  for (int i = 0; i < 3; ++i) controller.notifyGameLevelUp(*ZaviVBB::ME);
  EXPECT_EQ(100, controller.getLevel(*ZaviVBB::ME));

  // At first, only VIP players may enter the room Nubelo. Then the server opens it to everybody.
  VersionTag::ME->version(VersionTag::VERSION_23);
  EXPECT_FALSE(controller.testAccess(*NubeloVBB::ME));
  // The server's time is set first, so the moment 1000 given for the opening already lies in the
  // past.
  serverTime(2000);
  RemoteProps::ME->props.put("NubeloFreeForAll", "1000");
  EXPECT_TRUE(controller.testAccess(*NubeloVBB::ME));
}

TEST_F(Catalogue, ALevelHasSixRewards) {
  auto level = [&](int a, int b) {
    return read<Level>([&](auto& output) {
      output.writeInt(2);
      output.writeInt(500);
      for (int amount : {a, b, 0}) output.writeObject(coins(amount));
    });
  };
  // The reading is repeated so that the rule has to hold on every pass: six rewards, of which
  // exactly five are worth coins.
  for (int i = 0; i < 50; ++i) {
    auto rewards = level(10, 10)->list;
    ASSERT_EQ(6u, rewards.size());
    EXPECT_EQ(
        5, std::ranges::count_if(rewards, [](const auto& reward) { return reward->coinsEquivalent() > 0; }));
  }
  // Amounts this small are refused while the level is being read, so no half-filled level reaches
  // a caller.
  EXPECT_THROW(level(2, 1), MorveskError);
}

TEST_F(Catalogue, HomeShowsTheLastGamesAndOneToDiscover) {
  serverTime(100 * 24 * HOUR);
  auto& levels = *GameLevelsController::ME;
  auto& sessions = *ScreenSessionsController::ME;
  // Replaces the list of sessions with the given games, each last played so many days before the
  // server's day 100. The server's time must therefore be set before.
  auto played = [&](std::vector<std::pair<Ref<Gamee>, int>> daysAgo) {
    sessions.hit(nullptr);
    sessions.execute(read<ScreenSessions>([&](auto& output) {
      output.writeInt(static_cast<std::int32_t>(daysAgo.size()));
      for (const auto& [game, days] : daysAgo) {
        output.writeObject(sent(game));
        // Sent as text because the value doesn't fit 32 bits: two days ago is day 98, or
        // 8,467,200,000 ms.
        output.writeText(std::to_string(static_cast<std::int64_t>((100 - days) * 24 * HOUR)));
      }
    }));
  };
  played({{ZaviVBB::ME, 2}});
  greeted("Amblo,Zavi,Halvuk,Trunda,Estova");
  levels.execute(std::make_shared<GameLevels>());
  EXPECT_TRUE(sessions.retrieveHomeGames().games.empty()) << "no game has a room";

  auto& screens = *Screens::ME;
  screens.ZAVI.setController(make<IdleController>(), {});
  // Halvuk was played last but has no controller yet, so home must pass over it and show Zavi
  // instead.
  played({{HalvukVBB::ME, 1}});
  EXPECT_EQ(std::vector<Ref<Gamee>>{ZaviVBB::ME}, sessions.retrieveHomeGames().games);
  EXPECT_EQ(std::vector<Ref<Gamee>>{ZaviVBB::ME}, levels.firstGames());

  for (auto* room : {&screens.AMBLO, &screens.HALVUK, &screens.TRUNDA, &screens.ESTOVA}) {
    room->setController(make<IdleController>(), {});
  }
  // The list is deliberately out of order. Home sorts it by the latest visit, Halvuk (1 day), Zavi
  // (5) and Amblo (20), and puts the game to discover, Estova, at the end.
  played({{ZaviVBB::ME, 5}, {HalvukVBB::ME, 1}, {AmbloBingoo::ME, 20}});
  auto home = sessions.retrieveHomeGames();
  EXPECT_EQ((std::vector<Ref<Gamee>>{HalvukVBB::ME, ZaviVBB::ME, AmbloBingoo::ME, EstovaVBB::ME}),
            home.games);
  EXPECT_EQ(EstovaVBB::ME.get(), home.discoverable);
  PlayerInfo::ME->loginCount = 5;
  // Amblo's level-up takes it off the list of games never played, which leaves Zavi, Halvuk,
  // Trunda and Estova in the server's order. For login count 5 the answer is Halvuk, which agrees
  // with 5 % 4 = 1 counted from zero.
  levels.notifyGameLevelUp(*AmbloBingoo::ME);
  EXPECT_EQ(std::vector<Ref<Gamee>>{HalvukVBB::ME}, sessions.discoverables())
      << "the second of four never played";

  // Checks both edges: a game is stale from day 8 to day 89, but not at 7 or 90, nor when its date
  // lies in the future (-1).
  for (auto [days, stale] : {std::pair(7, false), {8, true}, {89, true}, {90, false}, {-1, false}}) {
    EXPECT_EQ(stale, (GameActivity{ZaviVBB::ME, Date{(100 - days) * 24 * HOUR}}.stale())) << days;
  }
}

TEST_F(Catalogue, RoundsComeAtTheirHourOfThePlayersClock) {
  auto round = [&](int timezone, int weekDay, int hour) {
    PlayerInfo::ME->timezone = timezone;
    return read<SpecialRound>([&](auto& output) {
      output.writeText("VeltoPro");
      output.writeInt(weekDay);
      output.writeInt(hour);
      output.writeObject(coins(5));
    });
  };
  // Days run from 1 to 7 and wrap in both directions. Day 7 at 23 in zone +2 is hour 25, so it
  // becomes day 1 at 1. Day 1 at 1 in zone -3 is hour -2, so it becomes day 7 at 22.
  struct {
    int timezone, day, hour, itsDay, itsHour;
  } cases[] = {{2, 7, 23, 1, 1}, {-3, 1, 1, 7, 22}, {2, 2, 22, 3, 0}, {0, 4, 12, 4, 12}};
  for (const auto& row : cases) {
    auto moved = round(row.timezone, row.day, row.hour);
    EXPECT_EQ(row.itsDay, moved->getWeekDay());
    EXPECT_EQ(row.itsHour * HOUR, moved->getTime());
  }
  auto now = localCalendar(1'700'000'000'000);
  serverTime(1'700'000'000'000);
  // The calendar counts weekdays from 0 and the message from 1, hence the + 1. A round in the
  // current hour has zero hours to go.
  EXPECT_EQ(0, round(0, now.weekday + 1, now.hour)->hoursToGo());
  // A week has 168 hours, so the round of the previous hour is 167 hours away. With weekday 2 and
  // hour 22, (48 + 22 + 167) / 24 is 9, 9 % 7 + 1 is day 3, and (22 + 23) % 24 is hour 21: the
  // same weekday, one hour earlier.
  EXPECT_EQ(167,
            round(0, (now.weekday * 24 + now.hour + 167) / 24 % 7 + 1, (now.hour + 23) % 24)->hoursToGo());

  // Times must be shown in the time zone of the player's account, even if the device is set to another zone.
  PlayerInfo::ME->timezone = -3;
  // In these names the sign is reversed: "EAST-9" is nine hours ahead of UTC and "WEST5" five
  // behind. 13:05 UTC must read 10:05 for a player at -3 in all three.
  for (const char* zone : {"UTC0", "EAST-9", "WEST5"}) {
    setenv("TZ", zone, 1);
    tzset();
    auto shown = localCalendar(static_cast<std::int64_t>(inPlayersTime(Date{13 * HOUR + 300'000}).time));
    EXPECT_EQ(10, shown.hour) << zone;
    EXPECT_EQ(5, shown.minute) << zone;
  }
  // The zone belongs to the whole process, so it is set to UTC again before other tests run.
  setenv("TZ", "UTC", 1);
  tzset();
}

TEST_F(Catalogue, ARoomIsAskedInTheNameOfItsGameAndItsSession) {
  // Writes the fields alone, without the class name that writeObject would add, so that the bytes
  // can be compared with a list of fields written by hand.
  auto body = [](const Ref<Dto>& message) {
    AmfOutput output;
    message->writeExternal(output);
    return output.bytes();
  };
  AmfOutput unknown, known;
  unknown.writeObject(VeltoBingoo::ME.get());
  unknown.writeNull();
  unknown.writeNull();
  // No welcome has been read yet, so the session and the room go out as two nulls. They must not
  // be left out, because the fields are read by position.
  EXPECT_EQ(unknown.bytes(), body(std::make_shared<bingo::BingoWinnerLastPrizesRequest>(VeltoBingoo::ME)));

  auto welcome = read<bingo::BingoWelcome>([](auto& output) {
    output.writeText("s7");
    output.writeText("r1");
  });
  known.writeObject(VeltoBingoo::ME.get());
  known.writeText("s7");
  // Each side takes one value from the welcome and the other as a literal, so this single
  // comparison checks both the session and the room that were decoded.
  known.writeText(welcome->roomId);
  EXPECT_EQ(known.bytes(),
            body(std::make_shared<bingo::BingoRequest>(VeltoBingoo::ME, welcome->gameSessionId, "r1")));
}

TEST_F(Catalogue, VipPlayersWinLargerJackpots) {
  struct Vip : GameServices {
    int vipStars() const override { return 3; }
  };
  const auto& markup = *JackpotMarkupController::ME;
  EXPECT_EQ(0, markup.myPercentageMarkup());
  GameServices::ME.use<Vip>();
  EXPECT_EQ(30, markup.myPercentageMarkup());
  UserInfo other;
  other.pid = 8;
  // The three stars belong to the player of this device and must not raise the jackpot of another
  // user.
  EXPECT_EQ(0, markup.resolvePercentageMarkup(&other));
  GameServices::ME.use<GameServices>();
}

TEST_F(Catalogue, BingoRecordsHoldWhatIsSoundOnly) {
  // Builds the draws of a room from ball numbers. The count goes first and must match the records
  // that follow.
  auto draws = [&](std::vector<int> balls) {
    return read<bingo::Draws>([&](auto& output) {
      output.writeText("r1");
      output.writeInt(static_cast<std::int32_t>(balls.size()));
      for (int ball : balls) {
        output.writeObject(sent("dr", [ball](auto& draw) {
          draw.writeInt(ball);
          draw.writeInt(1);
        }));
      }
    });
  };
  auto drawn = draws({7, 90});
  EXPECT_TRUE(drawn->containsNumber(7) && drawn->containsNumber(90) && !drawn->containsNumber(8));
  // Asking for a number far outside the range is allowed and answers false, whereas a drawn ball
  // outside it makes the reading fail.
  EXPECT_FALSE(drawn->containsNumber(1000));
  for (int ball : {-1, 91, 2'000'000'000}) EXPECT_THROW(draws({ball}), MorveskError);

  auto prize = [&](const char* id) {
    return read<bingo::Prize>([&](auto& output) {
      output.writeText(id);
      output.writeObject(coins(5));
      output.writeInt(1);
    });
  };
  EXPECT_EQ("FULL", prize("LAST_CALL")->groupId);
  EXPECT_EQ("", prize("POT")->groupId);
  EXPECT_THROW(prize("FRIEND"), MorveskError);

  // Lists whose count does not fit the data must be refused.
  for (int count : {-2, 1000, 2'000'000'000}) {
    // Nothing follows the count, so even 1000 promises records that never come.
    auto broken = [&](auto& output) { output.writeInt(count); };
    EXPECT_THROW(read<MegaFeeds>(broken), Error);
    EXPECT_THROW(read<LevelTable>(broken), Error);
    EXPECT_THROW(read<GameLevels>(broken), Error);
    EXPECT_THROW(read<ScreenSessions>(broken), Error);
  }
  // null instead of a record
  EXPECT_THROW(read<MegaFeeds>([](auto& output) {
                 output.writeInt(1);
                 output.writeNull();
               }),
               Error);

  EXPECT_EQ(1, EnginePing::create()->stamp);
  EXPECT_EQ(2, EnginePing::create()->stamp);
  // A stamp can be taken once. The second try fails, so an answer that arrives twice isn't counted
  // twice.
  EXPECT_TRUE(EnginePing::pop(2));
  EXPECT_FALSE(EnginePing::pop(2));
}

TEST_F(Catalogue, ThreeSlowAnswersOfTheEngineOpenAPopup) {
  struct Popups : TestNavigator {
    void triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation>, Value::List) override {
      opened += screen.id + " ";
    }
    std::string opened;
  } popups;
  // Both must be in place before the watch starts: the navigator records the popups, and the login
  // service receives the pings that are answered below.
  VarloContext::ME->navigator(&popups);
  VarloContext::ME->engineDataSource = services.build.login;
  auto& watch = *EnginePingController::ME;
  watch.start();
  std::string seen;
  // An answer after 8 seconds is slow, one after 7 is not. The 1 breaks the first run of two, so
  // the third slow answer in a row is the sixth round. The seventh opens the popup again, and the
  // 7 ends the run.
  for (int seconds : {8, 8, 1, 8, 8, 8, 8, 7, 8}) {
    Pinger::ME->PING_EVENT.dispatch(0);
    clock().pass(seconds);
    watch.onPing(login().last<EnginePing>());
    // Takes the recorded text and empties it, so each round shows only its own popups.
    seen += std::exchange(popups.opened, "").empty() ? "-" : "!";
  }
  EXPECT_EQ(seen, "-----!!--");
  // `popups` is a local variable, so the context must let go of it before the test ends.
  VarloContext::ME->navigator(&navigator);
}

TEST_F(Catalogue, DamagedRecordsHarmNobody) {
  serverTime(1'700'000'000'000);
  using Objects = std::vector<Ref<ServerObject>>;
  auto list = [](AmfOutput& o, const Objects& items) {
    o.writeInt(static_cast<std::int32_t>(items.size()));
    for (const auto& item : items) o.writeObject(item);
  };
  auto room = sent("rf", [](auto& o) {
    o.writeText("r1");
    o.writeText(RoomFeed::VELTO_CORAL);
    o.writeInt(80);
    o.writeObject(coins(5));
    o.writeInt(0);
    o.writeText("key");
    for (int action : {135, 0, 0}) o.writeInt(action);
  });
  auto special = sent("sr", [](auto& o) {
    o.writeText(RoomFeed::VELTO_CORAL);
    o.writeInt(7);
    o.writeInt(23);
    o.writeObject(coins(5));
  });
  auto mega = sent("mf", [](auto& o) {
    o.writeObject(sent(VeltoBingoo::ME));
    o.writeText(RoomFeed::VELTO_CORAL);
    o.writeText("1700000000000");
    o.writeBoolean(true);
    o.writeObject(coins(5));
  });
  auto level = sent("lev", [](auto& o) {
    o.writeInt(2);
    o.writeInt(500);
    for (int amount : {10, 10, 0}) o.writeObject(coins(amount));
  });
  const Objects records{
      sent("bf",
           [&](auto& o) {
             o.writeText("127.0.0.1");
             o.writeObject(sent(VeltoBingoo::ME));
             // The room is listed twice so that the samples also contain a reference to an earlier
             // object.
             list(o, {room, room});
             list(o, {special});
           }),
      sent("mfes", [&](auto& o) { list(o, {mega}); }),
      sent("lt", [&](auto& o) { list(o, {level}); }),
      sent("glev",
           [](auto& o) {
             o.writeInt(1);
             o.writeObject(sent(VegasA7::ME));
             o.writeInt(4);
           }),
      sent("sss",
           [](auto& o) {
             o.writeInt(1);
             o.writeObject(sent(ZaviVBB::ME));
             o.writeText("1700000000000");
           }),
  };
  std::vector<Fuzz::Bytes> good;
  for (const auto& record : records) {
    AmfOutput output;
    // Here the class name is written too, because the reader below has to learn the type from the
    // bytes.
    output.writeObject(record);
    good.push_back(output.take());
  }
  Fuzz(good).inputs(30'000).run([](Fuzz::Input input) {
    auto read = AmfInput(input).readObject();
    logText(read);
    // A record of another type gives null here, so each block runs just for its own kind. The
    // calls inside matter for the values they use: a damaged number may decode well and cause harm
    // only later.
    if (auto feed = read.object<BingoFeed>()) {
      BingoFeeds::ME->putFeed(*feed->bingoo, feed);
      BingoFeeds::ME->specialRounds();
      BingoFeeds::ME->retrieveLastPlayedRoomFeed(*feed->bingoo);
    }
    if (auto feeds = read.object<MegaFeeds>()) {
      for (const auto& each : feeds->feeds) each->hoursToGo();
    }
    if (auto table = read.object<LevelTable>()) table->getLevel(table->maxLevel);
    if (auto levels = read.object<GameLevels>()) levels->dump();
    if (auto sessions = read.object<ScreenSessions>()) {
      for (const auto& activity : sessions->activities()) activity.stale();
    }
  });
}

TEST_F(Catalogue, ScreensAreFoundByTheirGames) {
  const auto& screens = *Screens::ME;
  EXPECT_EQ(&screens.ZAVI, &screens.resolvePrimaryScreen(*ZaviVBB::ME));
  // Nubelo does have a screen in the full list, as the loop below demands, but it can't be
  // resolved in this state.
  EXPECT_THROW(screens.resolvePrimaryScreen(*NubeloVBB::ME), MorveskError);
  for (const auto& game : GameCatalog::ME->games()) {
    auto shows = [&](const PrimaryScreen* screen) { return screen->gamee == game.get(); };
    // Exactly one: a game without a screen fails here, and so does a game that two screens claim.
    EXPECT_EQ(1, std::ranges::count_if(AllScreens::ME->ALL_PRIMARY, shows)) << game->id;
  }
}
