#include "domain/features/server_features.h"
#include "domain/texts/dictio.h"
#include "engine/data/protocol.h"
#include "platform/device/phone_services.h"
#include "platform/texture/bitmap.h"
#include "support/device.h"
#include "varlo/hud/bar.h"
#include "varlo/hud/popups/notification_popup.h"
#include "varlo/hud/popups/system_popups.h"
#include "varlo/hud/popups/warning_popup.h"
#include "varlo/sounds/sound_ids.h"

using namespace varlo;
using host::Fault;

namespace {

class PopupTest : public BarTest {
 public:
  using BarTest::local;

  void buy() {
    ASSERT_TRUE(storeIsReady());
    tapOn(the("store"));
    ASSERT_TRUE(storeOpens());
    pressProduct(0);
  }
  /// Logs the player in on another device, and starts a round in this app. The app must then show a warning.
  void logInElsewhere() {
    // The session is opened under the host's lock, which must be released before play() so that
    // the host can answer the round.
    auto held = local.server.hold();
    local.players.openSession(PlayerInfo::ME->pid());
    held.unlock();
    play();
  }
  // Maintenance stays on after this returns; the calling test has to turn it off before it expects
  // play to go on.
  void playDuringMaintenance() {
    local.maintenance(true);
    play();
  }

 protected:
  /// Allows the sound of yes-or-no questions to be missing, because only the app with many rooms loads it.
  void allowQuestions() {
    missingContent.allow(platform::Missing::SOUND, {SoundID::MIRSOLEN_POPUP_DECISION});
  }

  /// A device without dialogs of its own.
  struct Bare : PhoneServices {
    bool supported() const override { return false; }
    bool reachable() const override { return true; }
  };
  // The services are shared by the whole process, so a test that installed Bare would otherwise
  // pass it on to the next one.
  ~PopupTest() override { PhoneServices::ME.use<PhoneServices>(); }

  static DisplayObject* popup() {
    return navigator()->popup() ? navigator()->popup()->component().get() : nullptr;
  }
  /// What the player is told: the text of the device's dialog if one is open, or else the text of the popup.
  static std::string told() {
    if (auto* dialog = Dialogs::ME->current()) return dialog->body;
    // A popup that is still fully transparent counts as saying nothing, so waiting for told() to
    // be non-empty also waits until the popup begins to show.
    return popup() && popup()->alpha() > 0 ? the<TextField>("text", popup()).text() : "";
  }
  void pressInPopup(const char* button) { tapOn(the(button, popup())); }
  void agree() {
    // The popups do not agree on the spelling of this button's name, so both are tried.
    if (!Dialogs::ME->current()) return pressInPopup(find("confbtn", popup()) ? "confbtn" : "confBtn");
    Dialogs::ME->choose(0);
    pass(0.1);
  }
  bool roomIsFree() {
    return runUntil([&] {
      // The room may be torn down and rebuilt after a warning, so its existence is checked before
      // anything asks it about the button or the playback. An open popup also means that the room
      // is not free.
      if (!zavi::Zavi::ME || zavi::Zavi::ME->isDisposed() || navigator()->popup()) return false;
      return offers(Button::PLAY) && playback() == zavi::RoundMotion::State::IDLE;
    });
  }
  /// Plays a round, and checks that the host has booked its price.
  void expectThatPlayGoesOn() {
    ASSERT_TRUE(roomIsFree()) << told();
    int before = coins();
    play();
    ASSERT_TRUE(finishRound());
    // The host's books must be lower by exactly the price of one round: 100 coins before it have
    // to be 96 after it, and a round booked twice would leave 92.
    EXPECT_EQ(settledBooks().coins, before - 4);
    EXPECT_EQ(told(), "");
  }
  // Hands a list with a single message straight to the controller, without a request to the host,
  // and then opens the notification. An empty link or picture stands for a message without one.
  void receive(std::string text, std::string link = "", std::string picture = "") {
    auto message = make<InboxxMessage>();
    message->title = "A day at the fair";
    message->message = std::move(text);
    message->buttonUrl = std::move(link);
    message->imgUrl = std::move(picture);
    auto messages = make<InboxxMessages>();
    messages->list.push(message);
    InboxxController::ME->execute(messages);
    Screens::ME->NOTIFICATION.trigger();
    pass(0.1);
  }
};

struct Trouble {
  const char* name;
  const char* key;  ///< the key of the text that the player must see
  // A plain function pointer, so the lambdas in the table must not capture anything; they reach
  // the test through their argument.
  void (*cause)(PopupTest&);
  // The second turn shows that a warning which was answered once comes up again when its cause
  // returns.
  int times = 2;
};
// GoogleTest finds this function by its name and argument type, and prints the trouble's name
// instead of the bytes of the struct.
void PrintTo(const Trouble& trouble, std::ostream* out) { *out << trouble.name; }
class Troubled : public PopupTest, public testing::WithParamInterface<Trouble> {};

}  // namespace

TEST_P(Troubled, IsToldEachTimeAndPlayGoesOn) {
  enterRoom();
  for (int time = 0; time < GetParam().times; ++time) {
    GetParam().cause(*this);
    ASSERT_TRUE(runUntil([] { return !told().empty(); }, 10));
    EXPECT_EQ(told(), Dictio::get(GetParam().key));
    if (time == 0) step(0.3), picture(std::string("told_") + GetParam().key);
    // Requests sent during the trouble must end before maintenance is lifted, or a late one could
    // meet a host that already works again.
    runUntil([] { return !Http::ME->busy(); });
    local.maintenance(false);
    agree();
    expectThatPlayGoesOn();
  }
}

INSTANTIATE_TEST_SUITE_P(
    , Troubled,
    testing::ValuesIn<Trouble>({
        {"another login", "DuplicateLoginWarning", [](auto& t) { t.logInElsewhere(); }},
        {"maintenance", "MaintenanceMsg", [](auto& t) { t.playDuringMaintenance(); }},
        {"a child", "underageBlock", [](auto& t) { PlayerInfo::ME->overage = false, t.buy(); }},
        {"payments are off", "PurchaseDisabled",
         [](auto& t) { PlayerInfo::ME->paymentDisabled = true, t.buy(); }},
        {"the store refuses", "PurchaseNotCompleted",
         [](auto& t) {
           StoreStandIn::ME->next(StoreStandIn::PURCHASE, {StoreStandIn::REFUSED, 6, "no connection"});
           t.buy();
         }},
        {"the host does not believe the store", "PurchaseUnchecked",
         [](auto& t) {
           // The gateway's handler is replaced under the host's lock, because the server may be
           // answering requests meanwhile.
           auto held = t.local.server.hold();
           t.local.server.gateway.on("gp", [](const host::Request& request, host::Reply& reply) {
             reply.add("pcf")["productId"] = (*request.message)["productId"];
           });
           held.unlock();
           StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
           t.buy();
         },
         1},
    }));

TEST_F(PopupTest, ALostNetworkIsToldUntilItIsBack) {
  enterRoom();
  local.server.faults.some(Fault::REJECTED, 1);
  play();
  ASSERT_TRUE(runUntil([] { return MorveskScreens::ME->NETWORK_CONNECT.showing(); }, 10));
  pass(20);
  key(App::BACK);
  if (Dialogs::ME->current()) Dialogs::ME->back();
  // The faults are still on, so this attempt must fail and leave the popup open with its text. The
  // same button closes it once the faults are gone.
  pressInPopup("confbtn");
  pass(1);
  EXPECT_EQ(told(), Dictio::upper("checkYourInternet"));
  picture("told_no_network");
  local.server.faults.none();
  pressInPopup("confbtn");
  EXPECT_TRUE(runUntil([] { return !navigator()->popup(); }, 2));
  expectThatPlayGoesOn();
  // the update that did not arrive was reported as an error, which must not fail the test
  expectedErrors = RemoteContext::ME->errorCount();
}

TEST_F(PopupTest, AStoreThatIsNotThereSaysSo) {
  StoreStandIn::ME->available = false;
  enterRoom();
  tapOn(the("store"));
  ASSERT_TRUE(storeOpens());
  pressProduct(0);
  EXPECT_EQ(told(), Dictio::get("storeUnavailableNow"));
  picture("told_no_store");
  pressInPopup("postBtn");
  expectThatPlayGoesOn();
  expectedErrors = 1;  // billing is not supported
}

TEST_F(PopupTest, WithoutDialogsOfTheDeviceTheWarningIsDrawn) {
  allowQuestions();
  enterRoom();
  PhoneServices::ME.use<Bare>();
  int agreed = 0;
  auto& question = Screens::ME->RESERVED_CARDS_EXIT_ROOM_CONFIRMATION;
  question.link(make<WarningPopupController>(Callback<>{game.get(), [&] { ++agreed; }}));
  // Each button must close the popup, but just the second one may run the callback, so the count
  // ends at 1 and not at 2.
  for (const char* button : {"closebtn", "confbtn"}) {
    question.trigger();
    picture("told_question");
    pressInPopup(button);
    EXPECT_FALSE(popup());
  }
  EXPECT_EQ(agreed, 1);

  ErrorDto::MAINTENANCE.dispatch();
  EXPECT_EQ(told(), Dictio::get("MaintenanceMsg"));
  // A weak reference becomes empty when the old room is destroyed. Comparing addresses would prove
  // less, since a new room could be placed in the same memory.
  Weak<zavi::Zavi> before = &room();
  agree();
  ASSERT_TRUE(roomIsFree());
  EXPECT_FALSE(before) << "the room is built anew";
}

TEST_F(PopupTest, AWarningWaitsForTheAppAndAnAnswerIsItsOwn) {
  allowQuestions();
  enterRoom();
  int agreed = 0;
  auto& question = Screens::ME->VIP_CONFIRM_SHOP;
  question.link(make<WarningPopupController>(Callback<>{game.get(), [&] { ++agreed; }}));
  // The question is triggered while the app is inactive, and has to be on display after the app is
  // active again.
  App::ME->deactivate();
  question.trigger(nullptr, {"Spend your stars?"});
  App::ME->activate();
  pass(0.1);
  // this warning must wait until the player has answered the question "Spend your stars?"
  MorveskScreens::ME->PURCHASE_UNCHECKED.trigger();
  EXPECT_EQ(told(), "Spend your stars?");
  // Choice 1 declines. The count is checked after the next warning has been agreed to as well, so
  // it also shows that this later answer does not reach the question's callback.
  Dialogs::ME->choose(1);
  pass(0.1);
  EXPECT_EQ(told(), Dictio::get("PurchaseUnchecked"));
  agree();
  EXPECT_EQ(agreed, 0);
  EXPECT_FALSE(popup());
}

TEST_F(PopupTest, TheNoticesThatOnlyALinkOpens) {
  enterRoom();
  auto& common = *MorveskScreens::ME;
  // The forced notice comes second because it stays open after its button was used; the press on
  // "postBtn" below the loop is meant for it.
  for (auto [screen, stays] :
       {std::pair{&common.UPDATE_NOTIFICATION, false}, {&common.FORCED_UPDATE_NOTIFICATION, true}}) {
    screen->trigger();
    pressInPopup("confBtn");
    ASSERT_TRUE(Dialogs::ME->current()) << "the page of the app store";
    agree();
    EXPECT_EQ(screen->showing(), stays) << screen->id;
  }
  pressInPopup("postBtn");

  Screens::ME->ENGINE_PING_TIMEOUT.link(make<PingTimeoutController>());
  for (auto* screen : {&Screens::ME->ENGINE_PING_TIMEOUT, &Screens::ME->FATAL_ERROR}) {
    screen->trigger();
    picture("told_" + screen->id);
    agree();
    EXPECT_TRUE(roomIsFree()) << screen->id;
  }

  common.MOBILE_BLOCK.link(make<MobileBlockPopupController>());
  common.REINSTALL_NOT_SUPPORTED.link(make<WarningPopupController>());
  common.REINSTALL_NOT_SUPPORTED.trigger();
  agree();
  // A tap outside the buttons must not dismiss the block, so its text is read after the tap.
  tap(10, 500);
  EXPECT_EQ(told(), Dictio::get("blockedWarning"));
  picture("told_block");
}

TEST_F(PopupTest, AMessageLeadsOnlyToPagesAndToOurOwnScreens) {
  enterRoom();
  Browser browser;
  // The first two links contain "http" without having it as their scheme, so a mere search for
  // that word would let them through. Each message is used up by its answer, even if its link
  // leads nowhere.
  for (const char* link : {"file:///x?http", "steal://http", "https://example.com/news"}) {
    receive("News", link);
    agree();
    EXPECT_FALSE(InboxxController::ME->available());
  }
  EXPECT_EQ(browser.pages(), std::vector<std::string>{"https://example.com/news"});
  Screens::ME->NOTIFICATION.trigger();
  pass(0.5);
  EXPECT_FALSE(navigator()->popup()) << "there is no letter to show";
  receive("News", "varlo://open?goto=store_unavailable");
  agree();
  EXPECT_TRUE(MorveskScreens::ME->STORE_UNAVAILABLE.showing()) << "the popup of the link stays";
}

TEST_F(PopupTest, AMessageShowsOnlyOurOwnPicturesAndScrollsToItsEnd) {
  enterRoom();
  // A second server offers the same picture under the same path, so the two cases differ just in
  // where the picture comes from.
  host::Server stranger;
  for (auto* server : {&local.server, &stranger}) {
    server->page("/a.png", [](const auto&) {
      return host::Server::Page{std::string(textOf(Bitmap(60, 26, false, 0xFF3DAA4B).encodePng()))};
    });
  }
  // Appended directly to a host's address, the "@" would turn that address into user info and make
  // the other server the target of the request.
  receive("News", "", "@127.0.0.1:" + std::to_string(stranger.port()) + "/a.png");
  // Without this wait, the picture could be absent merely because it is still loading.
  runUntil([] { return !Http::ME->busy(); });
  EXPECT_FALSE(find("image", popup()));
  EXPECT_EQ(the<NotificationMessage>("", popup()).maxOffset(), 0);
  agree();

  std::string text;
  // Forty lines make the text taller than its view, whereas the single word above leaves nothing
  // to scroll.
  for (int line = 0; line < 40; ++line) text += "The <b>fair</b> opens its gates.<br>";
  receive(text, "", "/a.png");
  ASSERT_TRUE(runUntil([] { return find("image", popup()); }, 5));
  auto& message = the<NotificationMessage>("", popup());
  ASSERT_GT(message.maxOffset(), 0);
  Point finger = middleOf(message);
  for (int swipe = 0; swipe < 3; ++swipe) {
    press(finger.x, finger.y);
    // The finger moves up in five steps of 100 with a short pause after each, so from 700 it
    // passes 600, 500, 400 and 300 and is released at 200. Three such swipes move it by 1500 in
    // total, with a second after each for the motion to settle.
    for (int way = 100; way <= 500; way += 100) drag(finger.x, finger.y - way), pass(0.05);
    release(finger.x, finger.y - 500);
    pass(1);
  }
  EXPECT_TRUE(message.atEnd());
  picture("told_message");
}
