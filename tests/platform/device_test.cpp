/*
 * Tests the program's dealings with the desktop: dialogs shown one after the other, addresses
 * handed to a browser, the device's id and languages, and the prompt for a rating. A test picks a
 * button with choose or back, turns the loop, and then compares the words that the listener has
 * gathered, because answers do not come inside the call. The rating tests build on the same
 * fixture, as the prompt asks its question through Dialogs.
 */
#include <filesystem>
#include <fstream>

#include <sys/wait.h>

#include "platform/device/device_info.h"
#include "platform/device/dialogs.h"
#include "platform/device/links.h"
#include "platform/device/rating_prompt.h"
#include "support/isolated_test.h"

using namespace platform;

namespace {

struct Listener : Object {
  void yes(bool chosen) { heard += chosen ? "yes " : "no "; }
  void ok() { heard += "ok "; }
  std::string heard;
};

struct DeviceTest : IsolatedTest {
  Listener listener;
  Dialogs& dialogs = *Dialogs::ME;
};

TEST_F(DeviceTest, DialogsShowOneAfterTheOther) {
  int changes = 0;
  // Five changes in all: Quit appears, Bye replaces it, Bye goes, the untitled question appears
  // and goes. Queuing Bye behind Quit adds none, nor does choosing button 2.
  dialogs.changed.listen({&listener, [&] { ++changes; }});
  EXPECT_TRUE(dialogs.nativeYesNoPopup("Quit", "Really?", "Yes", "No", {&listener, &Listener::yes}));
  EXPECT_TRUE(dialogs.nativeOKPopup("", "Bye", "OK", {&listener, &Listener::ok}));
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(dialogs.current()->title, "Quit");
  dialogs.choose(2);  // there is no such button
  dialogs.choose(0);
  EXPECT_EQ(listener.heard, "");
  EXPECT_EQ(dialogs.current()->body, "Bye");
  Loop::ME->turn();
  EXPECT_EQ(listener.heard, "yes ");
  // Going back counts as OK in a dialog with one button and as No in a question, hence "ok no" at
  // the end.
  dialogs.back();
  dialogs.nativeYesNoPopup("", "", "Yes", "No", {&listener, &Listener::yes});
  dialogs.back();
  Loop::ME->turn();
  EXPECT_EQ(listener.heard, "yes ok no ");
  EXPECT_EQ(dialogs.current(), nullptr);
  EXPECT_EQ(changes, 5);
}

TEST_F(DeviceTest, OpensOnlyPages) {
  struct Browser : Links {
    void launch(const std::string& address) override { opened += address + " "; }
    std::string opened;
  } links;
  for (auto good : {"https://help.example/a?b=c&d", "HTTP://example"}) EXPECT_TRUE(links.open(good)) << good;
  for (auto bad : {"", "http://", "https:///etc", "file:///etc/passwd", "javascript:alert(1)", "example.com",
                   "http://a b", "http://a\n--x", "-h", "market://search"}) {
    EXPECT_FALSE(links.open(bad)) << bad;
  }
  EXPECT_EQ(links.opened, "https://help.example/a?b=c&d HTTP://example ");
  EXPECT_TRUE(links.open("market://details?id=game"));
  EXPECT_TRUE(dialogs.current());
}

TEST_F(DeviceTest, APageThatNoBrowserOpensIsNamed) {
  const std::string page = "https://help.example/a", path = getenv("PATH");
  auto folder = Folders::ME->storage / "programs";
  // Opens the page while PATH holds nothing but a folder with the given xdg-open, or with none for
  // a null script. Returns the body of the dialog that follows, empty if there is none.
  auto shown = [&](const char* script, double seconds = 0) {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    if (script) {
      std::ofstream(folder / "xdg-open") << "#!/bin/sh\n" << script << "\n";
      std::filesystem::permissions(folder / "xdg-open", std::filesystem::perms::owner_all);
    }
    setenv("PATH", folder.c_str(), 1);
    EXPECT_TRUE(Links::ME->open(page));
    setenv("PATH", path.c_str(), 1);
    // Waits for a child to end, but WNOWAIT leaves its exit status to be collected, so that the
    // turn below can still learn it.
    siginfo_t ended;
    ::waitid(P_ALL, 0, &ended, WEXITED | WNOWAIT);
    clock().pass(seconds);
    Loop::ME->turn();
    std::string body = dialogs.current() ? dialogs.current()->body : "";
    dialogs.back();
    return body;
  };
  EXPECT_NE(shown(nullptr).find(page), std::string::npos) << "nothing looks for a browser";
  EXPECT_NE(shown("exit 3").find(page), std::string::npos) << "there is none";
  EXPECT_EQ(shown("test $1 = https://help.example/a"), "");
  EXPECT_EQ(shown("exit 3", 3600), "") << "a browser was closed after an hour";
}

TEST_F(DeviceTest, TheIdStaysTheSame) {
  auto id = DeviceInfo::ME->androidId();
  EXPECT_EQ(id.size(), 32u);
  EXPECT_EQ(id.find_first_not_of("0123456789abcdef"), std::string::npos);
  // Drops the object, so that the second id must come from what was stored and not from the
  // object's memory.
  DeviceInfo::ME.reset();
  EXPECT_EQ(DeviceInfo::ME->androidId(), id);
}

TEST_F(DeviceTest, TheLocaleAlwaysHasACountry) {
  struct Case {
    const char* system;
    const char* id;
  };
  // A bare "de" doubles into "de-DE", but "pt" becomes "pt-BR", and "C", which names no language,
  // falls back to "en-US".
  for (auto [system, id] :
       {Case{"pt_BR.UTF-8", "pt-BR"}, {"de", "de-DE"}, {"pt", "pt-BR"}, {"C.UTF-8", "en-US"}}) {
    setenv("LC_ALL", system, 1);
    EXPECT_EQ(DeviceInfo::ME->locale(), id);
  }
  setenv("LC_ALL", "fr_FR", 1);
  // "C" is skipped in the list, and the locale from LC_ALL is put last.
  setenv("LANGUAGE", "it:C:pt_PT", 1);
  EXPECT_EQ(DeviceInfo::ME->languages(), (std::vector<std::string>{"it-IT", "pt-PT", "fr-FR"}));
  unsetenv("LC_ALL");
  unsetenv("LANGUAGE");
}

struct RatingPromptTest : DeviceTest {
  RatingPromptTest() { start(); }

  /// Makes a new prompt, as at a start of the program.
  void start() {
    prompt = std::make_unique<RatingPrompt>(RatingTexts{"Rate", "Like it?", "Now", "Later", "Never"},
                                            RatingConditions{0, 3, 0, 0});
    prompt->displayed.listen({&listener, [this] { listener.heard += "displayed "; }});
    prompt->rate.listen({&listener, [this] { listener.heard += "rate "; }});
    prompt->later.listen({&listener, [this] { listener.heard += "later "; }});
    prompt->never.listen({&listener, [this] { listener.heard += "never "; }});
  }
  void countEvents(int count) {
    for (int i = 0; i < count; ++i) prompt->countEvent();
    Loop::ME->turn();
  }
  void choose(int button) {
    dialogs.choose(button);
    Loop::ME->turn();
  }

  std::unique_ptr<RatingPrompt> prompt;
};

TEST_F(RatingPromptTest, AsksAtTheThirdEvent) {
  countEvents(2);
  EXPECT_FALSE(dialogs.current());
  clock().wall -= 1'000'000'000;  // the player has set the clock back, which must not delay the question
  // The two events outlive the first prompt, so one more makes three.
  start();
  countEvents(1);
  ASSERT_TRUE(dialogs.current());
  EXPECT_EQ(dialogs.current()->buttons, (std::vector<std::string>{"Now", "Later", "Never"}));
  choose(1);
  prompt->reset();
  // After reset the count begins again at zero, so two events are too few and the third asks.
  countEvents(2);
  EXPECT_FALSE(dialogs.current());
  countEvents(1);
  choose(2);
  prompt->reset();
  countEvents(5);
  EXPECT_FALSE(dialogs.current()) << "never is never";
  // show asks even after Never, which holds back just the counted events.
  prompt->show();
  choose(0);
  EXPECT_EQ(listener.heard, "displayed later displayed never displayed rate ");
}

}  // namespace
