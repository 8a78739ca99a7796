/*
 * Checks how a player's record, names, annexes and flags are encoded, read back and applied. Most
 * replies are written by hand into an AmfOutput in the order the reader expects, read through an
 * AmfInput and then handed to a controller's execute. The flag tests work from the other end: a
 * change queues a request in login().all, and the test decides when, and in what order, it is
 * answered. The controllers are global objects reached through ME, so what one step leaves in them
 * is the starting point of the next.
 */
#include "domain/context/game_services.h"
#include "domain/features/age_gate_controller.h"
#include "domain/features/fps_controller.h"
#include "domain/features/tutorial_controller.h"
#include "domain/features/vibration_controller.h"
#include "domain/flags/flags.h"
#include "domain/handshake/echo.h"
#include "domain/player/player_annex.h"
#include "domain/player/player_settings.h"
#include "domain/store/currency.h"
#include "engine/net/data_source_dispatcher.h"
#include "qorbin/properties.h"
#include "qorbin/statics.h"
#include "support/bytes.h"
#include "support/model.h"

using namespace domain;

namespace {

class Player : public Model {
 protected:
  // The header test finds this id in two fields of the session text, and finds both empty once it
  // has removed the property.
  Player() { Utils::props().put("hardwareId", "$h"); }

  /// Returns the copy that would arrive if `object` were sent over the network.
  template <class T>
  static Ref<T> travelled(const Ref<T>& object) {
    // A full encode and decode instead of a copy, so that the caller sees just what the wire
    // format carries.
    AmfOutput output;
    output.writeObject(object);
    AmfInput input(output.bytes());
    return input.readObjectOf<T>();
  }
  // Bound once for each test. It stays the record in force because PlayerInfo::execute changes the
  // existing object and does not put another in its place.
  PlayerInfo& player = *PlayerInfo::ME;
};

TEST_F(Player, TheHeaderNamesSessionAndDevice) {
  // Takes the header apart in wire order: the user object, the text "0", the session text and a
  // float, with no byte left over. The result is the user's pid, or "null" without a user, then a
  // space and the session text. The parameter hides the fixture's player, so a record that is not
  // in ME can be examined too.
  auto session = [](PlayerInfo& player) {
    AmfOutput output;
    player.writeExternal(output);
    AmfInput input(output.bytes());
    auto user = input.readObject().object<UserInfo>();
    EXPECT_EQ(input.readText(), "0");
    std::string text = (user ? std::to_string(user->pid) : "null") + " " + input.readText();
    EXPECT_EQ(input.readFloat(), 0);
    EXPECT_EQ(input.bytesAvailable(), 0u);
    return text;
  };
  player.gameSessionId = "g";
  Echo::ME = Echo::read(R"({"ip":"1.2.3.4"})");
  EXPECT_EQ(session(player), "7 g&1.2.3.4&$h&&wifi&m1&$h");
  Echo::ME = Echo::read("{}");
  Utils::props().remove("hardwareId");
  EXPECT_EQ(session(player), "7 g&null&&&wifi&m1&");

  // An echo without "ip" gave the text "null" above; with neither echo nor platform services, the
  // fields that held the address, wifi and m1 are empty. The six separators stay, so the position
  // of a field still tells what it is. A new record has no user and the session id "0".
  Echo::ME = nullptr;
  MorveskContext::ME->platformServices(nullptr);
  PlayerInfo fresh;
  EXPECT_EQ(session(fresh), "null 0&&&&&&");
}

TEST_F(Player, TheReplyTellsWhatTheAccountMayDo) {
  // The fields carry no names, so this order has to match PlayerInfo::readExternal exactly. A
  // field too many would show up as bytes left over after the read.
  AmfOutput output;
  output.writeObject(player.uinfo);
  output.writeText("session");
  output.writeInt(4);
  for (bool b : {true, false, true, true, true, true}) output.writeBoolean(b);  // overage is the second
  output.writeInt(2);
  output.writeText("pt_BR");
  output.writeText("XYZ");
  output.writeInt(-3);
  output.writeBoolean(true);
  output.writeText("BR");
  // payments are not disabled, but the rooms are closed to this player
  for (bool b : {true, false, true, false}) output.writeBoolean(b);
  output.writeText("xx_XX");
  output.writeText("cid");
  AmfInput input(output.bytes());
  auto reply = std::make_shared<PlayerInfo>();
  reply->readExternal(input);
  EXPECT_EQ(input.bytesAvailable(), 0u);

  auto* before = PlayerInfo::ME.get();
  PlayerInfo::execute(reply);
  EXPECT_EQ(PlayerInfo::ME.get(), before) << "who holds the record keeps the one in force";
  EXPECT_FALSE(player.overage);
  EXPECT_TRUE(player.blocked);
  EXPECT_TRUE(player.paymentDisabled) << "blocked players buy nothing";
  EXPECT_FALSE(player.commit());
  EXPECT_FALSE(player.canAccessRooms);
  EXPECT_EQ(player.groupLocale, &Locale::pt_BR);
  // "xx_XX" is no known locale and becomes a null pointer instead of failing the whole reply, so
  // users of translationLocale must expect null. Locales and currencies are compared by address,
  // which works because a code resolves to the same object each time.
  EXPECT_EQ(player.translationLocale, nullptr);
  EXPECT_EQ(player.currency, &Currency::resolve("XYZ"));
  EXPECT_EQ(player.timezone, -3);
  EXPECT_EQ(player.cid, "cid");
}

TEST_F(Player, UnknownNamesTravelAsNull) {
  // In AMF3, 01 is null and 06 starts a string whose length is sent as twice the length plus one:
  // 07 announces the three bytes of "Ana", and 06 01 is an empty string. Here first name, last
  // name and sex come in that order, then the pid in four bytes, where -1 is ff ff ff ff, and a
  // closing null.
  UserInfo user;
  AmfOutput fresh, named;
  user.writeExternal(fresh);
  EXPECT_EQ(hex(fresh.bytes()), "01 01 01 00 00 00 00 01");
  user.firstName("Ana");
  user.sex("");
  user.pid = -1;
  user.writeExternal(named);
  EXPECT_EQ(hex(named.bytes()), "06 07 41 6e 61 01 06 01 ff ff ff ff 01");
  // The empty text is what travels, but whoever asks for the sex gets the default.
  EXPECT_EQ(user.sex(), "male");
  AmfOutput empty;
  user.lastName("");
  user.writeExternal(empty);
  EXPECT_EQ(hex(empty.bytes()), "06 07 41 6e 61 06 01 06 01 ff ff ff ff 01") << "an empty name is a name";
}

TEST_F(Player, AnnexesSurviveTheWire) {
  auto user = std::make_shared<UserInfo>();
  user->pid = 42;
  auto annex = std::make_shared<VipPlatformFBUserAnnex>("", &Platform::IOS);
  user->setAnnex(annex);
  annex->setSingles();
  annex->carry = 9;
  auto read = travelled(user);
  EXPECT_EQ(read->annex()->toString(), "VPFBUA[IOS,9,,-1,,false,false,true]");
  // The back reference has to lead to the user that was read, not to the sender's object.
  EXPECT_EQ(read->annex()->uinfo, read.get());

  annex->pix = 3;
  // The colon also separates the fields of an annex's text, as the cases below show, so a name
  // that contains one must still come back whole, and so must a percent sign.
  annex->ownName = "a:b%c";
  EXPECT_EQ(travelled(user)->name(), "a:b%c") << "a colon in a name harms nobody's reply";

  // A "?" stands for a missing value, and a uid is printed as "*" so that it does not appear in
  // text. Malformed input must not throw: "a:b" still yields its uid, while "?:1:x:?", with a
  // letter where the other cases have a number, yields an empty annex.
  const std::pair<const char*, const char*> texts[] = {
      {"", "FBUA[]"},
      {"?", "FBUA[]"},
      {"uid", "FBUA[*,]"},
      {"?:1:12:?", "FBUA[7,]"},
      {"u:1:9:Ana", "FBUA[*,9,Ana]"},
      {"a:b", "FBUA[*,]"},
      {"?:1:x:?", "FBUA[]"},
  };
  for (auto [text, expected] : texts) {
    AmfOutput output;
    output.writeText(text);
    AmfInput input(output.bytes());
    FBUserAnnex own;
    own.readExternal(input);
    EXPECT_EQ(own.toString(), expected) << text;
  }
}

TEST_F(Player, HasNamesForEveryPlace) {
  UserInfo user;
  EXPECT_EQ(user.displayName(5), "?");
  user.setAnnex(std::make_shared<FBUserAnnex>("uid"));
  user.firstName("Élodie");
  EXPECT_EQ(user.fullName(), "Élodie");
  user.lastName("østby");
  EXPECT_EQ(user.fullName(), "Élodie østby");
  // The last name is cut to its first letter, which is also raised: "østby" gives "Ø".
  EXPECT_EQ(user.shortFullName(), "Élodie Ø");
  // The limit counts characters, not bytes. "É" takes two bytes in UTF-8, so a cut after two bytes
  // would lose the "l".
  EXPECT_EQ(user.displayName(2), "Él");
  EXPECT_EQ(user.displayName(0), "");
  user.setModerator();
  // Once the user is a moderator, the name can no longer be set.
  EXPECT_THROW(user.lastName("x"), MorveskError);
}

TEST_F(Player, GuestsCarryNoToken) {
  Utils::props().put("accessToken", "secret");
  EXPECT_EQ(services.createPlayerAnnex()->toString(), "FBPA[]");
  player.uinfo->annex()->uid = "uid";
  player.setSingles();
  EXPECT_TRUE(player.uinfo->annex()->singles());
  EXPECT_FALSE(player.uinfo->annex()->facebook());
  // Both writes go to this one output, so it has to be empty after the first, while the player is
  // still a guest, for the second check to mean anything.
  AmfOutput output;
  PlayerAnnex::ME->writeExternal(output);
  EXPECT_TRUE(output.bytes().empty());
  player.disableGuest();
  PlayerAnnex::ME->writeExternal(output);
  EXPECT_FALSE(output.bytes().empty());
}

TEST_F(Player, AKickTellsHowLong) {
  // A larger unit is used only above its full size, and fractions are dropped. Exactly 86400
  // seconds are still "24 h" and 3600 still "60 min", while 90000 seconds, 25 hours, become "1 d".
  // 59 seconds are "0 min".
  const std::pair<int, const char*> cases[] = {
      {90000, "1 d"}, {86400, "24 h"}, {3600, "60 min"}, {59, "0 min"}};
  for (auto [seconds, text] : cases) {
    KickSession kick;
    kick.timeoutSeconds = seconds;
    EXPECT_EQ(kick.timeout(), text);
  }
}

class Flags : public Player {
 protected:
  /// The flags that were written since this function was last called, as "id=value".
  std::string writes() {
    // Integer and text flags are separate request types, hence the two casts. The clearing at the
    // end also drops requests of other kinds, so a test that wants to answer a request must take
    // it from login() before calling this.
    std::string text;
    for (const auto& request : login().all) {
      if (auto write = std::dynamic_pointer_cast<IFlagWrite>(request)) {
        text += std::to_string(write->id) + "=" + std::to_string(write->value) + " ";
      } else if (auto write = std::dynamic_pointer_cast<SFlagWrite>(request)) {
        text += std::to_string(write->id) + "=" + write->value.value_or("null") + " ";
      }
    }
    login().all.clear();
    return text;
  }
  IFlagsController& flags = *IFlagsController::ME;
};

TEST_F(Flags, EachChangeIsWrittenBack) {
  // Setting the value that is already there returns false and writes nothing. The values go 3,
  // 3+2=5, 5-2=3, and taking 7 from 3 does not leave a negative number. The last two calls
  // together cause one write, the removal, which travels as -1 and not as 0.
  EXPECT_TRUE(flags.persist(5, 3));
  EXPECT_FALSE(flags.persist(5, 3));
  EXPECT_EQ(flags.add(5, 2), 5);
  EXPECT_TRUE(flags.decrement(5, 2));
  EXPECT_FALSE(flags.decrement(5, 7));
  EXPECT_FALSE(flags.persist(5, 0));
  EXPECT_EQ(writes(), "5=3 5=5 5=3 5=-1 ");

  // Ids of zero or below hold nothing: storing is refused without a request, and reading gives 0.
  EXPECT_FALSE(flags.persist(0, 9));
  EXPECT_EQ(flags.retrieve(-3), 0);
  EXPECT_THROW(flags.persist(6, -1), MorveskError) << "-1 tells the server to remove it";
  // Flag 6 is unset and counts as 0, so this sum would be -1 as well.
  EXPECT_THROW(flags.add(6, -1), MorveskError);
  EXPECT_EQ(writes(), "");

  auto& texts = *SFlagsController::ME;
  EXPECT_TRUE(texts.persist(1, "a"));
  // For text flags, the empty text is the removal, and it is sent as null.
  EXPECT_TRUE(texts.persist(1, ""));
  EXPECT_FALSE(texts.persist(1, ""));
  EXPECT_EQ(writes(), "1=a 1=null ");
}

TEST_F(Flags, TheServersFlagsReplaceOurs) {
  flags.persist(9, 9);
  // The write must be confirmed first. While it was pending, flag 9 would survive the server's
  // list.
  login().last<IFlagWrite>()->answered();
  AmfOutput output;
  // Three ids, 1, 2 and 3, are followed by just two values, 10 and 20. Id 2 therefore gets 20, and
  // id 3, which has no partner, reads as 0.
  for (auto number : {3, 1, 2, 3, 2, 10, 20}) output.writeInt(number);
  AmfInput input(output.bytes());
  auto reply = std::make_shared<IFlags>();
  reply->readExternal(input);
  flags.execute(reply);
  EXPECT_EQ(flags.retrieve(2), 20);
  EXPECT_EQ(flags.retrieve(3) + flags.retrieve(9), 0);
}

TEST_F(Flags, WhoeverWaitsHearsOnceThatTheValueOrANewerOneHasArrived) {
  int told = 0;
  flags.persist(5, 7);
  auto older = login().last<IFlagWrite>();
  flags.persist(5, 7, {&navigator, [&] { ++told; }});
  auto own = login().last<IFlagWrite>();
  flags.persist(5, 6);
  auto newer = login().last<IFlagWrite>();
  flags.persist(8, 1);
  // Neither the answer for another flag nor the one for the earlier write of flag 5 may tell the
  // waiter.
  login().last<IFlagWrite>()->answered();
  older->answered();
  EXPECT_EQ(told, 0);

  flags.execute(std::make_shared<IFlags>());
  EXPECT_EQ(flags.retrieve(5), 6) << "the server cannot know it yet";
  // The newer write is answered before the older one. After both, the callback has run once, so a
  // late answer does not repeat it.
  newer->answered();
  own->answered();
  EXPECT_EQ(told, 1);
  // Nothing is pending for flag 5 any more, so the same empty list now clears it.
  flags.execute(std::make_shared<IFlags>());
  EXPECT_EQ(flags.retrieve(5), 0);
}

TEST_F(Flags, AWelcomeDoesNotTakeBackWhatTheServerHasNotConfirmed) {
  auto known = std::make_shared<IFlags>();
  for (int id : {1, 2, 3}) known->hash.put(id, 10);
  flags.execute(known);
  flags.decrement(1);
  flags.remove(2);
  int delivered = 0;
  // Waits for the two changes made so far; the add below comes too late to be included.
  flags.whenDelivered({&navigator, [&] { ++delivered; }});
  flags.add(3, 5);
  // Keeps the requests in the order of sending, so sent[0] belongs to flag 1, sent[1] to flag 2
  // and sent[2] to flag 3.
  auto sent = std::exchange(login().all, {});
  flags.execute(known);
  EXPECT_EQ(flags.retrieve(1), 9);
  EXPECT_EQ(flags.retrieve(2), 0);
  EXPECT_EQ(flags.retrieve(3), 15);

  sent[1]->answered();
  EXPECT_EQ(delivered, 0);
  sent[0]->answered();
  EXPECT_EQ(delivered, 1) << "what changes later is not waited for";
  flags.whenDelivered({&navigator, [&] { ++delivered; }});
  // Forgets pending writes and those who wait for them. The next list therefore overrides the
  // local 15, and the answer to sent[2] tells nobody.
  flags.disown();
  flags.execute(known);
  EXPECT_EQ(flags.retrieve(3), 10) << "it was another player's";
  sent[2]->answered();
  EXPECT_EQ(delivered, 1);
}

TEST_F(Flags, SettingsAreFlags) {
  struct Game : GameServices {
    void dauberChanged() override { ++daubers; }
    int daubers = 0;
  };
  GameServices::ME.use<Game>();
  auto& settings = *PlayerSettings::ME;
  EXPECT_EQ(settings.voiceEnabled(), "MALE");
  settings.voiceEnabled(PlayerSettings::FEMALE);
  settings.veltoDauber("DAUBER3");
  // The same dauber again: no second write, and dauberChanged is not called again.
  settings.veltoDauber("DAUBER3");
  EXPECT_EQ(writes(), "53=3 56=2 ");
  EXPECT_EQ(static_cast<Game&>(*GameServices::ME).daubers, 1);
  flags.persist(53, 1);
  EXPECT_EQ(settings.voiceEnabled(), "MALE");
  // 7 matches no dauber, so the getter falls back to the first one and logs an error instead of
  // throwing.
  flags.persist(56, 7);
  EXPECT_EQ(settings.veltoDauber(), "DAUBER1");
  EXPECT_EQ(log.errors.size(), 1u);
  GameServices::ME.use<GameServices>();

  settings.musicEnabled(false);
  EXPECT_TRUE(settings.musicEnabled()) << "nothing can be changed before the player's stats are here";
  stats().reset(std::make_shared<Stats>(), {});
  settings.musicEnabled(false);
  EXPECT_FALSE(settings.musicEnabled());
  settings.musicEnabled(true);
  EXPECT_TRUE(settings.musicEnabled());
}

TEST_F(Flags, TheAgeGateOpensAfterFourHours) {
  auto& gate = *AgeGateController::ME;
  constexpr std::int64_t wrap = 2147483647;
  // the start of the lock is stored as a number that begins at 0 again every 25 days; in the second case,
  // this happens while the player is locked out
  for (std::int64_t start : {wrap * 800 + 5000, wrap * 800 - 5000}) {
    clock().wall = start;
    gate.deny();
    EXPECT_FALSE(gate.locked());
    gate.deny();
    clock().wall += 3 * Statics::HOUR;
    EXPECT_TRUE(gate.locked());
    clock().wall += 2 * Statics::HOUR;
    EXPECT_FALSE(gate.locked());
    gate.verify();
    EXPECT_EQ(flags.retrieve(40), 0);
  }
}

TEST_F(Flags, TutorialsAreForThoseWhoCanPay) {
  auto& tutorial = *TutorialController::ME;
  auto record = std::make_shared<Stats>(StatsMoney(10, 50));
  record->flags().produce(FlagInventory::HALVUK_TUTORIAL_PENDING.id);
  stats().reset(record, {});
  EXPECT_TRUE(tutorial.pendingAny());
  // The pending flag is still set; the login count alone closes the tutorial here.
  player.loginCount = 4;
  EXPECT_FALSE(tutorial.pendingAny());
  player.loginCount = 3;
  // The result is what remains after the call, and it stays at 0 when there is nothing left to
  // consume.
  for (int left : {2, 1, 0, 0}) EXPECT_EQ(tutorial.tryConsumeHalvuk(), left);
}

TEST_F(Flags, VibrationAsksThePlayersFlags) {
  stats().reset(std::make_shared<Stats>(), {});
  auto& vibration = *VibrationController::ME;
  double seconds = 0;
  vibration.VIBRATION_EVENT.listen({&hud, [&](double s) { seconds += s; }});
  vibration.vibrate();
  vibration.vibration(false);
  vibration.vibrate();
  // The durations are added up, so 0.5 means that the call made after switching vibration off
  // raised no further event.
  EXPECT_EQ(seconds, 0.5);
  EXPECT_TRUE(stats().containsFlag(FlagInventory::VIBRATION_PROMPTED));
}

TEST(FpsControllerTest, AimsALittleBelowWhatItMeasures) {
  // 40 measured frames give an aim of 28, and extreme readings are held to a range: -200 gives 16
  // and 2000 gives 60. For 30 the answer is -1 and not a rate. A new controller for each case
  // keeps earlier readings out of the result.
  const std::pair<int, int> cases[] = {{30, -1}, {40, 28}, {-200, 16}, {2000, 60}};
  for (auto [measured, aim] : cases) {
    FpsController fps;
    EXPECT_EQ(fps.notifyFPS(measured), aim) << measured;
  }
}

}  // namespace
