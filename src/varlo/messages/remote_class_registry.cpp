/*
 * Ties each message class to a short name in the shared `AmfAliases` table, by which it is known
 * on the wire. `VarloMobRemoteClassRegistry` runs `RemoteClassRegistry` first and then adds the
 * phone's classes, so a phone needs just that one call. The names are part of the message format:
 * a class can be renamed freely, but its string has to stay the same as on the other side.
 */
#include "varlo/messages/remote_class_registry.h"

#include "domain/remote_class_registry.h"
#include "mob/classes.h"
#include "mob/payments/products_manager.h"
#include "varlo/accounts/credentials.h"
#include "varlo/bingo/jackpots.h"
#include "varlo/bingo/rounds.h"
#include "varlo/games/control_info.h"
#include "varlo/games/game_session.h"
#include "varlo/games/games.h"
#include "varlo/games/home_games.h"
#include "varlo/games/inventories.h"
#include "varlo/games/levels.h"
#include "varlo/games/stats_actions.h"
#include "varlo/messages/foreign_messages.h"

namespace varlo {

void RemoteClassRegistry::registerAllClasses() {
  auto& aliases = *AmfAliases::ME;
  // `VarloControlInfo` is added further down, so its alias shows that an earlier call has done the
  // work.
  if (aliases.aliasOf(typeid(VarloControlInfo))) return;
  MorveskRemoteClassRegistry::registerAllClasses();
  wakeupGames();
  VarloStatsAction::wakeup();
  VarloFlagInventory::wakeup();

  // accounts
  aliases.add<HardwareCredential>("crh");
  aliases.add<VersionInfo>("vi");

  aliases.add<GameWelcome>("gw");
  // bingo rooms: feeds, winners, jackpots
  aliases.add<RoomFeed>("rf");
  aliases.add<BingoFeed>("bf");
  aliases.add<BingoFeedRequest>("bfr");
  aliases.add<MegaFeed>("mf");
  aliases.add<MegaFeeds>("mfes");
  aliases.add<SpecialRound>("sr");
  aliases.add<EnginePing>("ep");
  aliases.add<BingoWinnerLastPrize>("bwlp");
  aliases.add<BingoWinnerLastPrizes>("bwlps");
  aliases.add<BingoWinnerLastPrizesRequest>("bwlpr");
  aliases.add<VeltoLastJackpot>("blj");
  aliases.add<VeltoLastJackpotRequest>("bljr");
  aliases.add<JackpotFeed>("jf");
  aliases.add<JackpotFeeds>("jfs");
  // bingo rounds
  aliases.add<BingoWelcome>("bw");
  aliases.add<PreRound>("pro");
  aliases.add<Draw>("dr");
  aliases.add<Draws>("drs");
  aliases.add<Winners>("ws");
  aliases.add<Prize>("pr");
  aliases.add<EndOfRound>("eof");
  aliases.add<ContextChange>("cc");
  aliases.add<PreviousWinners>("pws");
  // tuning, levels, last plays
  aliases.add<VarloControlInfo>("ci");
  aliases.add<GameLevels>("glev");
  aliases.add<Level>("lev");
  aliases.add<LevelTable>("lt");
  aliases.add<LevelTableRequest>("ltr");
  aliases.add<ScreenSessions>("sss");

  aliases.add<FilteredVips>("fv");
  aliases.add<FilteredVipsRequest>("fvr");
  aliases.add<VipLabelReset>("viplr");
// The list macro calls `MESSAGE` with an alias and a class for each entry, so a new foreign
// message goes into that list and not here.
#define MESSAGE(alias, name) aliases.add<name>(alias);
  VARLO_FOREIGN_MESSAGES(MESSAGE)
#undef MESSAGE
}

void VarloMobRemoteClassRegistry::registerAllClasses() {
  auto& aliases = *AmfAliases::ME;
  // `VarloMobProduct` is added last, so it marks a finished run.
  if (aliases.aliasOf(typeid(VarloMobProduct))) return;
  RemoteClassRegistry::registerAllClasses();
  MobRemoteClassRegistry::registerAllClasses();
  aliases.add<VarloMobProduct>("mpi");
}

}  // namespace varlo
