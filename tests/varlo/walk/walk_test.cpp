#include "engine/data/reports.h"
#include "qorbin/text/text_utils.h"
#include "varlo/app.h"
#include "varlo/chat/chatter.h"
#include "varlo/components/input_context.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/bar/money.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/restless.h"

namespace varlo {
namespace {

/// Lets everything through to the game's own log, and keeps the errors.
struct ErrorWatch : Logger {
  ErrorWatch() { Utils::setLogger(this); }
  void log(const std::string& line, const std::string& caller) override { real->log(line, caller); }
  void logRemote(const std::string& text) override { real->logRemote(text); }
  void logError(const std::exception& error, const std::string& caller, bool fatal, Dumps* dumps) override {
    auto* own = dynamic_cast<const Error*>(&error);
    bool receipt = own && own->id == RemoteDump::PAYMENT_ANSWERED;  // every purchase is reported
    if (!receipt) errors.push_back((fatal ? "fatal " : "") + caller + error.what());
    real->logError(error, caller, fatal, dumps);
  }
  void connectLogReceiver(LogReceiver& receiver) override { real->connectLogReceiver(receiver); }
  void disconnectLogReceiver() override { real->disconnectLogReceiver(); }
  void console(const std::string&, const std::string&, const std::string&, Callback<>) override {}
  const std::string& getBuffer() const override { return real->getBuffer(); }

  Logger* real = Utils::loggerImpl();
  std::vector<std::string> errors;
};

/// A player who presses, drags and types anything anywhere in the app with many rooms, puts the phone away for hours,
/// and whose line is bad now and then. After each fit he calms down, and must find his way to the lobby or the room
/// by presses alone.
///
/// The suite walks a little; `./test --walk SEED STEPS` walks far.
class RestlessInTheApp : public zavi::Restless<AppTest> {
 protected:
  void fidget() {
    int what = below(1000);
    if (Dialogs::ME->current()) return answerAnyhow();
    if (what < 560) return tapAnyButton();
    if (what < 640) return tap(below(768), below(1024));
    if (what < 700) return key(KEYS[below(std::size(KEYS))]);
    if (what < 740) return swipe(anywhere(), anywhere());
    if (what < 755) return press(below(768), below(1024));
    if (what < 770) return release(below(768), below(1024));
    if (what < 810) return typeAnything();
    if (what < 816) return sleep(below(2) ? 0.5 : 400);
    if (what < 819) return sleep(3600 * (1 + below(30)));
    if (what < 825) return void(bea.post(bea.chatWith(player()), "Are you there?"));
    if (inRoom() && !covered()) playOn();
  }

  Point anywhere() { return {double(below(768)), double(below(1024))}; }
  void typeAnything() {
    constexpr const char* WORDS[] = {"Ana", "ana@example.com", "912345678", "%store%", "{\"a\":4}", "(", " ",
                                     "é😀"};
    type(WORDS[below(std::size(WORDS))]);
  }
  /// Never with "exit".
  void answerAnyhow() {
    const auto& buttons = Dialogs::ME->current()->buttons;
    int button = below(static_cast<int>(buttons.size()));
    upperCase(buttons[button]) == Dictio::upper("Exit") ? Dialogs::ME->back() : Dialogs::ME->choose(button);
  }
  /// One of those that a finger would hit.
  void tapAnyButton() {
    auto& stage = Layer::current()->stage();
    auto buttons = findAll<Component>([&](Component& one) {
      auto* touchable = dynamic_cast<TouchableComponent*>(&one);
      if (!(touchable && touchable->enabled()) && !dynamic_cast<InputField*>(&one)) return false;
      auto* hit = stage.hitTest(middleOf(one));
      return hit && (!touchable || one.contains(hit));
    });
    if (!buttons.empty()) tapOn(*buttons[below(static_cast<int>(buttons.size()))]);
  }

  void spoilLine() {
    constexpr host::Fault FAULTS[] = {host::Fault::CUT, host::Fault::REJECTED, host::Fault::TWICE};
    local.server.faults.some(FAULTS[below(std::size(FAULTS))], 0.25, below(1000));
  }

  static bool covered() {
    return Dialogs::ME->current() || navigator()->popup() || navigator()->secondary() ||
           (Zuv::ME && Zuv::ME->isZuvVisible());
  }
  static bool atHome() { return !covered() && (inLobby() || inRoom()); }
  /// The back key, and where that does not lead out, whatever can be pressed.
  bool findsHisWay() {
    letGo();
    for (int left = 300; left > 0 && !atHome(); --left) {
      Dialogs::ME->current() ? answerAnyhow() : left % 2 ? tapAnyButton() : back();
      runUntil(atHome, 1);
    }
    return atHome();
  }

  void noteScreens() {
    for (auto* screen : std::initializer_list<domain::Screen*>{
             navigator()->primary(), navigator()->secondary(), navigator()->popup()}) {
      if (screen) ++seen[screen->id];
    }
    if (Zuv::ME && Zuv::ME->isZuvVisible()) ++seen["chat"];
  }

  Chatter bea{local, "Bea", 4};
  std::map<std::string, int> seen;
};

TEST_F(RestlessInTheApp, AlwaysHasAWayOnAndLosesNoCoin) {
  takeProfile();
  ErrorWatch watch;
  bea.invite(player());

  for (int steps = setting("RESTLESS_STEPS", 700); steps > 0;) {
    bool badLine = below(4) == 0;
    if (badLine) spoilLine();
    for (int fit = 1 + below(100); fit > 0; --fit, --steps) {
      fidget();
      pass(below(4) == 0 ? below(90) / 60.0 : below(12) / 60.0);
      noteScreens();
      ASSERT_GE(std::min(cash(), coins()), 0);
    }
    local.server.faults.none();
    if (badLine) settle();
    if (!findsHisWay()) {
      picture("restless");
      FAIL() << steps << " steps before the end: " << navigator()->dump() << "\n"
             << texts() << "\n"
             << endOfLog();
    }
    for (const auto& error : std::exchange(watch.errors, {})) {
      if (badLine && !error.starts_with("fatal")) {
        ++seen["on a bad line: " + error.substr(error.find(' '), 90)];
      } else {
        ADD_FAILURE() << steps << " steps before the end: " << error;
      }
    }
  }

  // He stays in the lobby until nothing opens any more.
  for (int quiet = 0, left = 200; quiet < 3 && left > 0; --left) {
    ASSERT_TRUE(findsHisWay());
    if (inRoom()) back();
    pass(20);
    quiet = atHome() && inLobby() ? quiet + 1 : 0;
  }
  auto books = settledBooks();
  EXPECT_EQ(books.coins, coins());
  EXPECT_EQ(books.cash, cash());
  EXPECT_TRUE(locked().empty()) << locked().coins << " coins and " << locked().cash << " cash are locked";
  EXPECT_EQ(find<Money>()->coinDisplay(), TextUtils::formatNumber(coins()));
  EXPECT_EQ(find<Money>()->cashDisplay(), TextUtils::formatNumber(cash()));
  expectedErrors = RemoteContext::ME->errorCount();
  Utils::setLogger(watch.real);
  if (setting("RESTLESS_STEPS", 0) == 0) return;
  for (const auto& [what, times] : seen) std::cout << times << "\t" << what << "\n";
}

}  // namespace
}  // namespace varlo
