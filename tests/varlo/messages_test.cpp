/*
 * Checks the table that ties short message names on the wire to C++ classes. The registries fill
 * the shared AmfAliases::ME, and the first test compares it with VOCABULARY in both directions:
 * from a name to a new object, and from the class of that object back to the name. The other two
 * tests check that printed requests hide their secret arguments, and that the table refuses a name
 * that is already taken. The table has to be filled before anything is looked up in it, so the
 * tests that use it begin with registerAllClasses().
 */
#include <algorithm>

#include "domain/features/server_features.h"
#include "engine/data/reports.h"
#include "engine/remoting/remote_command.h"
#include "mob/classes.h"
#include "mob/device/push_controller.h"
#include "support/isolated_test.h"
#include "varlo/base.h"
#include "varlo/games/game_session.h"
#include "varlo/shell/remote_class_registry.h"
#include "varlo/singles/session.h"

using namespace varlo;

namespace {

/// The name of each message on the wire. Changing a name cuts off all programs that are already installed.
constexpr std::pair<const char*, const char*> VOCABULARY[] = {
    {"x", "DtoList"},
    {"c", "MorveskRemoteCommand"},
    {"ak", "Ack"},
    {"err", "ErrorDto"},
    {"reload", "Reload"},
    {"aa", "AppActivate"},
    {"pg", "Pingo"},
    {"rps", "RemoteProps"},
    {"ia", "InetAddress"},
    {"log", "LogRemote"},
    {"rg", "RemoteLog"},
    {"rga", "RemoteLogAck"},
    {"anb", "AnalEventBatch"},
    {"adump", "AssetDump"},
    {"cachec", "CacheClear"},
    {"cachep", "CacheDump"},
    {"dump", "UserDump"},
    {"hs", "PreLoadPlayerStats"},
    {"vt", "VersionTag"},
    {"gpx", "GuestPlayerAnnex"},
    {"spx", "SinglesPlayerAnnex"},
    {"u", "UserInfo"},
    {"if", "IFlags"},
    {"ifw", "IFlagWrite"},
    {"stf", "SFlags"},
    {"stfw", "SFlagWrite"},
    {"cof", "CrossOfferResponse"},
    {"coc", "CrossOfferCollect"},
    {"fpl", "FanpageLike"},
    {"fpc", "FanpageLikeCollection"},
    {"feed", "Feedback"},
    {"ix", "InboxxMessage"},
    {"ixs", "InboxxMessages"},
    {"ixr", "InboxxReadRequest"},
    {"padd", "PlayerAddress"},
    {"pasr", "PacketsRequest"},
    {"pa", "Packet"},
    {"pas", "Packets"},
    {"w", "StatsMoney"},
    {"g", "StatsFlags"},
    {"h", "StatsHash"},
    {"roll", "Rollback"},
    {"s", "Stats"},
    {"sf", "StatsConference"},
    {"ss", "StatsDiffsByActions"},
    {"su", "StatsUpdate"},
    {"sur", "StatsUpdateReply"},
    {"rs", "ReverseStats"},
    {"rsl", "ReverseStatsList"},
    {"mpis", "MobProducts"},
    {"pis", "Products"},
    {"pip", "ProductPrice"},
    {"fd", "ProductScheduleDetails"},
    {"pic2", "ProductSchedule"},
    {"stud", "StoreUpdated"},
    {"tbs", "PaymentBonus"},
    {"tlp", "PaymentLimitedPromo"},
    {"tlpps", "PaymentLimitedPromoPayers"},
    {"lys", "LuckySpin"},
    {"lyci", "LuckySpinCollectableItems"},
    {"lyr", "LuckySpinRequest"},
    {"dt", "Diction"},
    {"dtr", "DictionRequest"},
    {"dtud", "DictionUseDump"},
    {"gw", "GameWelcome"},
    {"an", "AnalEvent"},
    {"xif", "XInvitableFriend"},
    {"xifs", "XInvitableFriends"},
    {"xifr", "XInvitableFriendsRequest"},
    {"xin", "XInviteNotification"},
    {"zcs", "ZuvChats"},
    {"zc", "ZuvContact"},
    {"zg", "ZuvGroup"},
    {"zl", "ZuvLoad"},
    {"zm", "ZuvMember"},
    {"zp", "ZuvPool"},
    {"zs", "ZuvPost"},
    {"ze", "ZuvMessage"},
    {"zu", "ZuvRecentActivities"},
    {"zr", "ZuvUser"},
    {"z2", "ZuvUser2"},
    {"zlc", "ZuvLoadCall"},
    {"zca", "ZuvChatAction"},
    {"zng", "ZuvNewGroup"},
    {"zi", "ZuvInvite"},
    {"ziv", "ZuvInvitation"},
    {"zia", "ZuvInvitationAnswer"},
    {"zem", "ZuvMetaMessage"},
    {"zf", "ZuvProfile"},
    {"zfr", "ZuvProfileRequest"},
    {"zrs", "ZuvRescue"},
    {"zrp", "ZuvRemoteProperties"},
    {"zby", "ZuvBounty"},
    {"zbyc", "ZuvBountyCollect"},
    {"zgf", "ZuvGift"},
    {"zpp", "ZuvProps"},
    {"zir", "ZuvInvitationReply"},
    {"qbozc", "QuiboChat"},
    {"qboko", "QuiboKickoff"},
    {"qbozl", "QuiboLoadPlayer"},
    {"qboze", "QuiboMessage"},
    {"qbozem", "QuiboMetaMessage"},
    {"qbozp", "QuiboPoolPlayer"},
    {"qbozs", "QuiboPostPlayer"},
    {"qbozu", "QuiboRecentActivities"},
    {"qbozi", "QuiboZipping"},
    {"qborn", "QuiboReadNotification"},
    {"qboa", "QuiboAvailable"},
    {"blocked", "Blocked"},
    {"crf", "FBCredential"},
    {"cre", "EmailCredential"},
    {"crh", "HardwareCredential"},
    {"crp", "PhoneCredential"},
    {"crld", "CredentialDispatch"},
    {"crldr", "CredentialDispatchReply"},
    {"crlv", "CredentialVerify"},
    {"crlvr", "CredentialVerifyReply"},
    {"he", "MHello"},
    {"idy", "Identity"},
    {"pmp", "ProflPropagate"},
    {"sgnup", "SignUp"},
    {"timeout", "Timeout"},
    {"vi", "VersionInfo"},
    {"wme", "MWelcome"},
    {"rpw", "RemotePropsWrite"},
    {"stu", "StoreUpdate"},
    {"tlpr2", "PaymentLimitedPromoRequest2"},
    {"p", "PlayerInfo"},
    {"rf", "RoomFeed"},
    {"bf", "BingoFeed"},
    {"bfr", "BingoFeedRequest"},
    {"mf", "MegaFeed"},
    {"mfes", "MegaFeeds"},
    {"sr", "SpecialRound"},
    {"ep", "EnginePing"},
    {"bwlp", "BingoWinnerLastPrize"},
    {"bwlps", "BingoWinnerLastPrizes"},
    {"bwlpr", "BingoWinnerLastPrizesRequest"},
    {"blj", "VeltoLastJackpot"},
    {"bljr", "VeltoLastJackpotRequest"},
    {"jf", "JackpotFeed"},
    {"jfs", "JackpotFeeds"},
    {"bw", "BingoWelcome"},
    {"pro", "PreRound"},
    {"dr", "Draw"},
    {"drs", "Draws"},
    {"ws", "Winners"},
    {"pr", "Prize"},
    {"eof", "EndOfRound"},
    {"cc", "ContextChange"},
    {"pws", "PreviousWinners"},
    {"ci", "VarloControlInfo"},
    {"glev", "GameLevels"},
    {"lev", "Level"},
    {"lt", "LevelTable"},
    {"ltr", "LevelTableRequest"},
    {"sss", "ScreenSessions"},
};

class MessagesTest : public IsolatedTest {};

TEST_F(MessagesTest, EveryMessageHasItsNameOnTheWire) {
  // The second pass shows that registering everything again is harmless. The checks below run only
  // after both passes, so a repeated registration that threw an error or moved a name to another
  // class would fail here.
  for (int i = 0; i < 2; ++i) {
    VarloMobRemoteClassRegistry::registerAllClasses();
    FBRemoteClassRegistry::registerAllClasses();
    SinglesRemoteClassRegistry::registerAllClasses();
  }
  auto& aliases = *AmfAliases::ME;
  for (auto [alias, name] : VOCABULARY) {
    // The command is looked up by its type alone, and no maker is asked for, because the app sends
    // this message and never has to build one from its name. The `continue` keeps it away from the
    // checks below, which need a maker.
    if (std::string_view(alias) == "c") {
      EXPECT_EQ(*aliases.aliasOf(typeid(MorveskRemoteCommand)), "c") << "only sent";
      continue;
    }
    auto* maker = aliases.makerOf(alias);
    // This has to be an ASSERT: the maker is a pointer that is null for an unknown name, and the
    // next line calls through it. The alias in the message tells which entry of the vocabulary is
    // missing.
    ASSERT_TRUE(maker) << alias;
    auto message = (*maker)();
    EXPECT_EQ(classOf(*message), name) << alias;
    // typeid looks at the object that was really made, not at the declared type of the reference.
    // Since aliasOf() gives one name per class, two entries that led to the same class would fail
    // here for one of them, even if both had a maker.
    EXPECT_EQ(*aliases.aliasOf(typeid(*message)), alias) << name;
  }
}

TEST_F(MessagesTest, SecretArgumentsDoNotPrint) {
  std::string secret = "0123456789-abc";
  // The same secret goes into each argument that must stay hidden, so a single search per request
  // finds a leak in any of them. A new request class with a secret argument belongs in this list.
  const Ref<Dto> requests[] = {make<CacheClear>(7, secret, secret), make<CacheDump>(7, secret, secret),
                               make<GameRequest>(nullptr, secret),  make<PushTokenNotification>(secret),
                               make<PushNotificationRead>(secret),  make<CrossOfferCollect>(secret)};
  for (const auto& request : requests) EXPECT_EQ(request->toString().find(secret), std::string::npos);
  // Hiding must not go too far: the number 7 still prints, and each of the two secrets leaves one
  // asterisk, so the count of arguments remains visible.
  EXPECT_EQ(requests[0]->toString(), "CacheClear[7,*,*]");
}

TEST_F(MessagesTest, NoNameIsTakenTwice) {
  // A class of its own, which no registry knows. Its first add() can therefore fail only because
  // of the name "x", not because the class already has one.
  struct Other : ReplyDto {};
  RemoteClassRegistry::registerAllClasses();
  auto& aliases = *AmfAliases::ME;
  // The refused call must leave no trace. If it had given the class a name before it threw, the
  // next add() would have no effect and "other" would not be registered.
  EXPECT_THROW(aliases.add<Other>("x"), Error);
  aliases.add<Other>("other");
  aliases.add<Other>("another");  // has no effect, because the class already has the name "other"
  EXPECT_FALSE(aliases.makerOf("another"));
}

}  // namespace
