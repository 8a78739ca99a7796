/*
 * Fills the shared table `AmfAliases::ME`, which gives a message type a short name. Both functions
 * ask for the alias of one marker type first and return when it has one, so a repeated call adds
 * nothing. The phone variant builds on the general one: it runs that, then the shared mobile
 * registry, and adds its own product type at the end. The message types of chat, support, VIP and
 * missions are added by helper functions that receive the same table.
 */
#include "varlo/shell/remote_class_registry.h"

#include "domain/remote_class_registry.h"
#include "mob/classes.h"
#include "mob/payments/products_manager.h"
#include "varlo/features/accounts/messages.h"
#include "varlo/features/bingo/jackpots.h"
#include "varlo/features/bingo/rounds.h"
#include "varlo/features/chat/zuv_wire.h"
#include "varlo/features/live/live_controller.h"
#include "varlo/features/missions/mission_messages.h"
#include "varlo/features/rewards/daily_bonus.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/rewards/time_bonus.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/features/support/quibo_wire.h"
#include "varlo/features/tourneys/tourney.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/games/control_info.h"
#include "varlo/games/game_session.h"
#include "varlo/games/games.h"
#include "varlo/games/home_games.h"
#include "varlo/games/inventories.h"
#include "varlo/games/levels.h"
#include "varlo/games/stats_actions.h"

namespace varlo {

void RemoteClassRegistry::registerAllClasses() {
  auto& aliases = *AmfAliases::ME;
  // `VarloControlInfo` is the marker of this function and gets its alias further down in the same
  // list. The first call finds none and goes on, later calls stop here. If its entry is moved to
  // another function or removed, this test no longer tells whether the list has been added.
  if (aliases.aliasOf(typeid(VarloControlInfo))) return;
  // This class does not derive from the shared registry, so nothing runs that one implicitly;
  // without this call its messages would have no aliases here.
  MorveskRemoteClassRegistry::registerAllClasses();
  // These three calls do not touch the table. They are here so that the objects which a message
  // can refer to exist before the first message is read.
  wakeupGames();
  VarloStatsAction::wakeup();
  VarloFlagInventory::wakeup();

  // accounts
  aliases.add<HardwareCredential>("crh");
  aliases.add<FBCredential>("crf");
  // An alias is written by hand and does not follow from the class name: `EmailCredential` is
  // "cre" but `SignUp` is "sgnup". Renaming a class therefore leaves its messages as they are,
  // while editing the string changes the name under which the type is known.
  aliases.add<EmailCredential>("cre");
  aliases.add<PhoneCredential>("crp");
  aliases.add<VersionInfo>("vi");
  aliases.add<MHello>("he");
  aliases.add<MWelcome>("wme");
  aliases.add<Identity>("idy");
  aliases.add<SignUp>("sgnup");
  aliases.add<Timeout>("timeout");
  aliases.add<Blocked>("blocked");
  aliases.add<CredentialDispatch>("crld");
  aliases.add<CredentialDispatchReply>("crldr");
  aliases.add<CredentialVerify>("crlv");
  aliases.add<CredentialVerifyReply>("crlvr");
  aliases.add<ProflPropagate>("pmp");

  // Both helpers write into the same table. An alias chosen there must differ from those in this
  // list, or one name would stand for two types.
  registerZuvClasses(aliases);
  registerQuiboClasses(aliases);

  aliases.add<GameWelcome>("gw");
  // registers the messages of the bingo rooms: feeds, winners, jackpots
  aliases.add<RoomFeed>("rf");
  aliases.add<BingoFeed>("bf");
  aliases.add<BingoFeedRequest>("bfr");
  aliases.add<MegaFeed>("mf");
  // An alias belongs to one exact type, so `MegaFeed` and `MegaFeeds` need an entry each.
  aliases.add<MegaFeeds>("mfes");
  aliases.add<SpecialRound>("sr");
  aliases.add<EnginePing>("ep");
  aliases.add<bingo::BingoWinnerLastPrize>("bwlp");
  aliases.add<bingo::BingoWinnerLastPrizes>("bwlps");
  aliases.add<bingo::BingoWinnerLastPrizesRequest>("bwlpr");
  aliases.add<bingo::VeltoLastJackpot>("blj");
  aliases.add<bingo::VeltoLastJackpotRequest>("bljr");
  aliases.add<JackpotFeed>("jf");
  aliases.add<JackpotFeeds>("jfs");
  // bingo rounds
  aliases.add<bingo::BingoWelcome>("bw");
  aliases.add<bingo::PreRound>("pro");
  aliases.add<bingo::Draw>("dr");
  aliases.add<bingo::Draws>("drs");
  aliases.add<bingo::Winners>("ws");
  aliases.add<bingo::Prize>("pr");
  aliases.add<bingo::EndOfRound>("eof");
  aliases.add<bingo::ContextChange>("cc");
  aliases.add<bingo::PreviousWinners>("pws");
  // tournaments
  aliases.add<Tourney>("y");
  // The aliases of the tournament group begin with "y", and no other alias in this file does. A
  // new one that keeps to this can clash only within the group.
  aliases.add<TourneyContext>("yx");
  aliases.add<TourneyEntryCriteria>("yec");
  aliases.add<PointsTourneyType>("ytp");
  aliases.add<MultiPatternTourneyType>("ymtt");
  aliases.add<TourneyBuyIn>("ybi");
  aliases.add<TourneyBoughtInCheck>("ybic");
  aliases.add<TourneyBoughtIn>("ypbi");
  aliases.add<TourneyPoints>("yps");
  aliases.add<TourneyQueue>("ysc");
  aliases.add<TourneyQueueRequest>("ysr");
  aliases.add<TourneyStatus>("yt");
  aliases.add<TourneyTopStatusRequest>("yts");
  aliases.add<TourneyPost>("yo");
  aliases.add<TourneyEnded>("ye");
  aliases.add<TourneyStats>("yst");
  aliases.add<TourneyStatsRequest>("ystr");
  aliases.add<TourneyWinners>("yws");
  aliases.add<TourneyWinnersRequest>("ywr");
  // registers the messages that tell the settings of the rooms, the player's levels, and when games were last
  // played
  aliases.add<VarloControlInfo>("ci");
  aliases.add<GameLevels>("glev");
  aliases.add<Level>("lev");
  aliases.add<LevelTable>("lt");
  aliases.add<LevelTableRequest>("ltr");
  aliases.add<ScreenSessions>("sss");
  // the live poll
  aliases.add<LiveRequest>("lr");
  aliases.add<LiveReply>("ly");
  aliases.add<GameReport>("gr");
  aliases.add<GameReports>("grs");
  // rewards
  aliases.add<DailyBonus3>("b3");
  aliases.add<DailyBonusRequest>("dbr");
  aliases.add<DailyBonusCompleteConfirmation>("bcc");
  aliases.add<DailyBonusMoneys>("dbm");
  aliases.add<TimeBonus>("tb");
  aliases.add<TimeBonusCollect>("tbc");
  aliases.add<TimeBonusRunning>("tbr");
  aliases.add<TimeBonusTrigger>("tbt");
  aliases.add<DealSpinCollect>("dsc");
  aliases.add<DealSpinAvailable>("dsa");
  aliases.add<DealSpinRequest>("dsr");
  aliases.add<LastPurchasedDailyDeal>("lpdd");
  aliases.add<Zivovo>("bai");
  aliases.add<ZivovoFlush>("baif");

  registerVipClasses(aliases);
  registerMissionClasses(aliases);
}

void VarloMobRemoteClassRegistry::registerAllClasses() {
  auto& aliases = *AmfAliases::ME;
  // This function needs a marker of its own. When `RemoteClassRegistry` has already run by itself,
  // as through `VarloGameServices::registerClasses`, `VarloControlInfo` has its alias but
  // `VarloMobProduct` has not. The call then goes on, the general part returns at once, and the
  // mobile types are still added.
  if (aliases.aliasOf(typeid(VarloMobProduct))) return;
  RemoteClassRegistry::registerAllClasses();
  MobRemoteClassRegistry::registerAllClasses();
  // The marker is added last, so once it is found, both calls above have been completed.
  aliases.add<VarloMobProduct>("mpi");
}

}  // namespace varlo
