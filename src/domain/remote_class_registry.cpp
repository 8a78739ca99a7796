/*
 * Gives the message types of the game and the engine the short names under which they travel. The
 * single method fills the shared table `AmfAliases::ME`, which pairs a C++ type with an alias
 * string. It keeps no state of its own: whether the work is done is read from that same table. The
 * order of the lines within a group carries no meaning, but both ends of a connection must agree
 * on the strings.
 */
#include "domain/remote_class_registry.h"

#include "domain/features/server_features.h"
#include "domain/flags/flags.h"
#include "domain/money/reverse_stats.h"
#include "domain/money/stats.h"
#include "domain/player/player_annex.h"
#include "domain/player/player_info.h"
#include "domain/store/lucky_spin.h"
#include "domain/store/product_schedule.h"
#include "domain/texts/diction.h"
#include "domain/varlo_statics.h"
#include "engine/analytics/analytics.h"
#include "engine/data/protocol.h"
#include "engine/data/remote_props.h"
#include "engine/data/reports.h"
#include "engine/net/pinger.h"
#include "engine/remoting/data_handler.h"
#include "engine/remoting/remote_command.h"

namespace domain {

void MorveskRemoteClassRegistry::registerAllClasses() {
  auto& aliases = *AmfAliases::ME;
  // `MorveskRemoteCommand` serves as the mark that the table is filled, so a second call stops
  // here. Keep its registration below: without it this test would not find the mark, and each call
  // would add all the aliases again.
  if (aliases.aliasOf(typeid(MorveskRemoteCommand))) return;

  // calls
  aliases.add<MorveskRemoteCommand>("c");
  aliases.add<DtoList>("x");
  aliases.add<InetAddress>("ia");
  aliases.add<Ack>("ak");
  aliases.add<ErrorDto>("err");
  aliases.add<Reload>("reload");
  aliases.add<Pingo>("pg");
  aliases.add<AppActivate>("aa");
  aliases.add<RemoteProps>("rps");
  aliases.add<RemotePropsWrite>("rpw");

  // logs and reports
  aliases.add<LogRemote>("log");
  aliases.add<RemoteLog>("rg");
  aliases.add<RemoteLogAck>("rga");
  aliases.add<UserDump>("dump");
  aliases.add<PreLoadPlayerStats>("hs");
  aliases.add<AssetDump>("adump");
  aliases.add<CacheClear>("cachec");
  aliases.add<CacheDump>("cachep");
  aliases.add<AnalEvent>("an");
  aliases.add<AnalEventBatch>("anb");

  // the player
  aliases.add<PlayerInfo>("p");
  aliases.add<KickSession>("ts");
  aliases.add<UserInfo>("u");
  // The table is keyed by `typeid`, so a new kind of annex needs a line of its own here, even if
  // it derives from a registered one.
  aliases.add<FBUserAnnex>("fux");
  aliases.add<PlatformFBUserAnnex>("pux");
  aliases.add<VipPlatformFBUserAnnex>("vux");
  aliases.add<FBPlayerAnnex>("fpx");
  aliases.add<GuestPlayerAnnex>("gpx");
  aliases.add<SinglesPlayerAnnex>("spx");
  aliases.add<VersionTag>("vt");

  aliases.add<StatsMoney>("w");
  aliases.add<Stats>("s");
  aliases.add<StatsHash>("h");
  aliases.add<StatsFlags>("g");
  aliases.add<StatsUpdate>("su");
  aliases.add<StatsConference>("sf");
  aliases.add<StatsUpdateReply>("sur");
  aliases.add<StatsDiffsByActions>("ss");
  aliases.add<Rollback>("roll");
  aliases.add<WelcomeBonus>("mwb");
  aliases.add<ReverseStatsList>("rsl");
  aliases.add<ReverseStats>("rs");

  aliases.add<IFlags>("if");
  aliases.add<IFlagWrite>("ifw");
  aliases.add<SFlags>("stf");
  aliases.add<SFlagWrite>("stfw");

  aliases.add<ProductPrice>("pip");
  aliases.add<VarloProduct>("pi");
  aliases.add<Products>("pis");
  aliases.add<MobProducts>("mpis");
  // Request and reply differ by one letter only: `StoreUpdate` goes out as `stu`, and
  // `StoreUpdated` comes back as `stud`.
  aliases.add<StoreUpdate>("stu");
  aliases.add<StoreUpdated>("stud");
  aliases.add<PaymentBonus>("tbs");
  // The digit belongs to the alias, here as in `tlpr2` below. To the other side, `pic` would be a
  // different name.
  aliases.add<ProductSchedule>("pic2");
  aliases.add<ProductScheduleDetails>("fd");
  aliases.add<PaymentLimitedPromo>("tlp");
  aliases.add<PaymentLimitedPromoPayers>("tlpps");
  aliases.add<PaymentLimitedPromoRequest2>("tlpr2");
  aliases.add<LuckySpin>("lys");
  aliases.add<LuckySpinCollectableItems>("lyci");
  aliases.add<LuckySpinRequest>("lyr");

  aliases.add<Diction>("dt");
  aliases.add<DictionRequest>("dtr");
  aliases.add<DictionUseDump>("dtud");

  aliases.add<CrossOfferResponse>("cof");
  aliases.add<CrossOfferCollect>("coc");
  aliases.add<InboxxMessages>("ixs");
  aliases.add<InboxxMessage>("ix");
  aliases.add<InboxxReadRequest>("ixr");
  aliases.add<PacketsRequest>("pasr");
  aliases.add<Packets>("pas");
  aliases.add<Packet>("pa");
  aliases.add<FanpageLike>("fpl");
  aliases.add<FanpageLikeCollection>("fpc");
  aliases.add<Feedback>("feed");
  aliases.add<PlayerAddress>("padd");
}

}  // namespace domain
