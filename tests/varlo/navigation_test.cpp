/*
 * Opens and closes screens in many orders and compares what is then visible, written as a line of
 * text, with what should be. Most tests are tables of steps: `take()` turns each step into a call
 * to the navigator or to a screen, and `play()` compares the result with `picture()`. The other
 * tests call the navigator directly, to nest calls, rebuild or change the room, and fire random
 * events. All steps of a test share one navigator and one set of screens, so whatever a step
 * leaves behind acts on the next ones. A popup or page that the program opens by itself needs a
 * controller beforehand, which `screen()` links when a test first names it.
 */
#include "varlo/navigation.h"

#include <functional>
#include <random>
#include <sstream>

#include "domain/context/controller.h"
#include "domain/navigation/deep_link_invocation.h"
#include "engine/data/protocol.h"
#include "mob/context.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/content_record.h"
#include "support/idle_controller.h"
#include "varlo/navigation/room_content.h"

using namespace varlo;

namespace {

// `step` is a command for `take()`, and `shows` is what `picture()` must return right after it.
struct Step {
  const char* step;
  const char* shows;
};
using Sequence = std::vector<Step>;
using Sequences = std::vector<std::pair<const char*, Sequence>>;

/// Plays steps that are written as words: `SETTINGS` opens the settings, and `-SETTINGS` closes them.
class NavigationSequence : public Navigation {
 protected:
  // A mismatch does not stop the sequence, so later steps may fail merely because an earlier one
  // did.
  void play(const Sequence& sequence) {
    for (const auto& [step, shows] : sequence) {
      take(step);
      EXPECT_EQ(shows, picture()) << "after " << step;
    }
  }
  // Plays the sequences one after the other on the same navigator. Each must therefore end with
  // the bare room, and closing everything in between keeps open or waiting screens out of the next
  // one.
  void playEach(const Sequences& sequences) {
    for (const auto& [title, sequence] : sequences) {
      SCOPED_TRACE(title);
      play(sequence);
      navigator->purgeNonPrimary();
      EXPECT_EQ("ROOM HUD", picture());
      // `pagesLeft()` first runs one more turn of the program, so pages that are let go only then
      // do not count.
      EXPECT_EQ(0, pagesLeft()) << "something was never disposed of";
    }
  }

  // Looks for a command first and takes the word for a screen's id only at the end, so a screen
  // whose id equals a command could not be opened here. A blank separates the command from its
  // argument, which is why links write `%20` for a blank of their own.
  void take(const std::string& step) {
    // These commands need no argument. `sleep` and `wake` come from the base class, and pointers
    // to them convert to pointers to members of this class.
    static const std::map<std::string, void (NavigationSequence::*)()> words{
        {"back", &NavigationSequence::back},
        {"beside", &NavigationSequence::beside},
        {"sleep", &NavigationSequence::sleep},
        {"wake", &NavigationSequence::wake},
    };
    std::istringstream line(step);
    std::string word, argument;
    line >> word >> argument;
    if (auto found = words.find(word); found != words.end()) return (this->*found->second)();
    if (word == "lock") return navigator->autoInitiatedLock(true);
    if (word == "unlock") return navigator->autoInitiatedLock(false);
    if (word == "queues") return navigator->triggerQueues();
    if (word == "wait") return pass(std::stod(argument));
    if (word == "sync") return navigator->syncing(true);
    if (word == "synced") return navigator->syncing(false);
    if (word == "offline" || word == "online") return navigator->notifyNetworkState(word == "online");
    if (word == "undelivered" || word == "delivered") return navigator->networkPopup(word == "undelivered");
    // Takes effect when the page is next built, and just once, because the page's controller
    // clears the mark before it throws.
    if (word == "broken") return void(controller(argument).failing = true);
    if (word == "stuck") return void(controller(argument).failsToClose = true);
    if (word == "task") return screen(argument).pushPreTask(task);
    // Ends the pre-task of whichever screen waits for it, since all steps share the one `task`.
    if (word == "done") return task.invoke();
    if (word == "purge") return navigator->purgeNonPrimary();
    if (word == "clear") return navigator->clearTransientQueue();
    if (word == "link") return follow(argument, DeepLinkInvocation::Origin::OUTSIDE);
    if (word == "inbox") return follow(argument, DeepLinkInvocation::Origin::INBOX);
    // Unlike a plain id, this request is given up if the screen is already waiting.
    if (word == "once") return screen(argument).trigger(make<Invocation>(Invocation::CANCEL_IF_QUEUED));
    if (word == "unlink") return screen(argument).unlink();
    if (word.front() == '-') {
      // Cuts off the minus: `-SHOP` closes `SHOP`. Popups and pages are closed by different
      // controllers, so the type decides which call is made; anything that is not a popup is taken
      // for a page.
      auto& named = screen(word.substr(1));
      if (auto* popup = dynamic_cast<PopupScreen*>(&named)) return navigator->releasePopup(popup);
      return navigator->releaseSecondary(static_cast<SecondaryScreen*>(&named));
    }
    screen(word).trigger();
  }

  void back() { navigator->goBack(); }
  // Touches the lower left of the stage, beside the page. A page of 300 by 300 in the middle of
  // 768 by 1024 reaches from 234 to 534 across and from 362 to 662 down.
  void beside() { tap(10, 1000); }
  // The origin is loaded together with the link, because it decides what the link may open: a
  // `dialog` link from outside shows nothing, while the same kind of link from the inbox opens the
  // dialog.
  void follow(const std::string& link, DeepLinkInvocation::Origin origin) {
    DeepLinkInvocation::ME->loadVariables("varlo://open?goto=" + link, origin);
    DeepLinkInvocation::ME->processActions();
  }

  // Its action is empty, so the task does not end by itself. A screen that depends on it waits
  // until the step `done`, or until its time is up.
  InvocationPreTaskBean task{"TASK", {&hud, [] {}}};
};

}  // namespace

TEST_F(NavigationSequence, ScreensCoverEachOtherAndComeBack) {
  // The place of `dim70` shows which screen is in front: everything before it is darkened and
  // everything after it is not. `HUD` in capitals takes touches, `hud` does not.
  const Sequences sequences{
      {"a page over the room",
       {{"SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"beside", "ROOM HUD"},
        {"SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"back", "ROOM HUD"}}},
      {"a full page hides the room", {{"SHOP", "SHOP HUD"}, {"-SHOP", "ROOM HUD"}}},
      {"a popup over a page, and its dim goes back behind the page",
       {{"SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"VIP_WARNING", "ROOM SETTINGS dim70 VIP_WARNING hud"},
        {"beside", "ROOM dim70 SETTINGS HUD"}}},
      {"who may not be closed stays",
       {{"HELP_ZAVI", "ROOM dim70 HELP_ZAVI hud"},
        {"beside", "ROOM dim70 HELP_ZAVI hud"},
        {"back", "ROOM dim70 HELP_ZAVI hud"},
        {"-HELP_ZAVI", "ROOM HUD"}}},
      {"back closes the page below a popup that may not be closed",
       {{"SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"HELP_ZAVI", "ROOM SETTINGS dim70 HELP_ZAVI hud"},
        {"back", "ROOM dim70 HELP_ZAVI hud"},
        {"-HELP_ZAVI", "ROOM HUD"}}},
      {"an urgent page covers another, which comes back",
       {{"SETTINGS", "ROOM dim70 SETTINGS HUD"}, {"SHOP", "SHOP HUD"}, {"-SHOP", "ROOM dim70 SETTINGS HUD"}}},
      {"a page that is not urgent waits",
       {{"SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"VELTO_LAST_WINNERS", "ROOM dim70 SETTINGS HUD"},
        {"back", "ROOM dim70 VELTO_LAST_WINNERS HUD"}}},
      {"the same page waits once more and is dropped; the one that shows stays",
       {{"VELTO_LAST_WINNERS", "ROOM dim70 VELTO_LAST_WINNERS HUD"},
        {"VELTO_LAST_WINNERS", "ROOM dim70 VELTO_LAST_WINNERS HUD"},
        {"clear", "ROOM dim70 VELTO_LAST_WINNERS HUD"},
        {"back", "ROOM HUD"}}},
      {"one room has nothing to share and no page for levels",
       {{"SHARE", "ROOM HUD"}, {"LEVEL_UP", "ROOM HUD"}}},
      {"an urgent popup covers another",
       {{"VIP_WARNING", "ROOM dim70 VIP_WARNING hud"},
        {"PURCHASE_UNCHECKED", "ROOM dim70 PURCHASE_UNCHECKED hud"},
        {"-PURCHASE_UNCHECKED", "ROOM dim70 VIP_WARNING hud"}}},
      {"popups wait for each other, the one in a hurry first",
       {{"HELP_ZAVI", "ROOM dim70 HELP_ZAVI hud"},
        {"VIP_WARNING", "ROOM dim70 HELP_ZAVI hud"},
        {"WILD_FREE_SPIN", "ROOM dim70 HELP_ZAVI hud"},
        {"-HELP_ZAVI", "ROOM dim70 WILD_FREE_SPIN hud"},
        {"-WILD_FREE_SPIN", "ROOM dim70 VIP_WARNING hud"},
        {"back", "ROOM HUD"}}},
      {"one that has to wait twice waits once",
       {{"HELP_ZAVI", "ROOM dim70 HELP_ZAVI hud"},
        {"once VIP_WARNING", "ROOM dim70 HELP_ZAVI hud"},
        {"once VIP_WARNING", "ROOM dim70 HELP_ZAVI hud"},
        {"-HELP_ZAVI", "ROOM dim70 VIP_WARNING hud"},
        {"back", "ROOM HUD"}}},
      {"what the program opens by itself waits for the round's end",
       {{"lock", "ROOM HUD"},
        {"NOTIFICATION", "ROOM HUD"},
        {"VIP_WARNING", "ROOM dim70 VIP_WARNING hud"},
        {"back", "ROOM HUD"},
        {"unlock", "ROOM dim70 NOTIFICATION hud"}}},
      {"a popup that a page has covered comes back with the next look into the queue, and opens again after "
       "it",
       {{"VIP_WARNING", "ROOM dim70 VIP_WARNING hud"},
        {"SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"back", "ROOM HUD"},
        {"queues", "ROOM dim70 VIP_WARNING hud"},
        {"back", "ROOM HUD"},
        {"VIP_WARNING", "ROOM dim70 VIP_WARNING hud"}}},
      {"the dim of the time bonus fades later than it, but not what opens meanwhile",
       {{"TIME_BONUS", "ROOM dim70 TIME_BONUS hud"},
        {"back", "ROOM dim70 HUD"},
        {"SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"wait 0.7", "ROOM dim70 SETTINGS HUD"}}},
  };
  playEach(sequences);
}

TEST_F(NavigationSequence, APopupOfAPageWaitsForThatPage) {
  // Belongs to `SETTINGS`, so it may open only while that page shows. It stands first in the queue
  // and therefore also holds back `AUTO_BUY_POPUP`, which could open over the bare room: after
  // `back` nothing appears until `SETTINGS` is there and the queues are looked at again.
  PopupScreen child("CHILD", 0, &Screens::ME->SETTINGS);
  play({{"VIP_WARNING", "ROOM dim70 VIP_WARNING hud"},
        {"CHILD", "ROOM dim70 VIP_WARNING hud"},
        {"AUTO_BUY_POPUP", "ROOM dim70 VIP_WARNING hud"},
        {"back", "ROOM HUD"},
        {"SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"queues", "ROOM SETTINGS dim70 CHILD hud"},
        {"back", "ROOM SETTINGS dim70 AUTO_BUY_POPUP hud"}});
}

TEST_F(NavigationSequence, WherePagesNeverWaitTheyComeAtOnce) {
  // Without the queue, the second page replaces the first at once instead of waiting, and the
  // first does not return: `back` leads straight to the room.
  SecondaryScreen::disableQueue();
  play({{"SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"VELTO_LAST_WINNERS", "ROOM dim70 VELTO_LAST_WINNERS HUD"},
        {"back", "ROOM HUD"}});
}

TEST_F(NavigationSequence, WhatFailsOrNeverEndsLeavesTheWayFree) {
  // The order of these sequences matters. The pre-task that one of them gives to
  // `VELTO_LAST_WINNERS` stays with that screen, and the sequence about the network relies on it.
  // `dim1` is the nearly clear layer that lies over the room while a pre-task runs; after 16
  // seconds the page is given up, and a late `done` must not bring it back.
  const Sequences sequences{
      {"a page that cannot be built",
       {{"broken SETTINGS", "ROOM HUD"}, {"SETTINGS", "ROOM HUD"}, {"SETTINGS", "ROOM dim70 SETTINGS HUD"}}},
      {"a popup that cannot be built lets the next one come",
       {{"HELP_ZAVI", "ROOM dim70 HELP_ZAVI hud"},
        {"VIP_WARNING", "ROOM dim70 HELP_ZAVI hud"},
        {"AUTO_BUY_POPUP", "ROOM dim70 HELP_ZAVI hud"},
        {"broken VIP_WARNING", "ROOM dim70 HELP_ZAVI hud"},
        {"-HELP_ZAVI", "ROOM dim70 AUTO_BUY_POPUP hud"}}},
      {"an error while a page closes",
       {{"SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"stuck SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"back", "ROOM HUD"},
        {"SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"back", "ROOM HUD"}}},
      {"a pre-task that ends, and one that never does",
       {{"task VELTO_LAST_WINNERS", "ROOM HUD"},
        {"VELTO_LAST_WINNERS", "ROOM dim1 HUD"},
        {"SETTINGS", "ROOM dim1 HUD"},
        {"done", "ROOM dim70 VELTO_LAST_WINNERS HUD"},
        {"back", "ROOM HUD"},
        {"VELTO_LAST_WINNERS", "ROOM dim1 HUD"},
        {"wait 16", "ROOM HUD"},
        {"done", "ROOM HUD"},
        {"SETTINGS", "ROOM dim70 SETTINGS HUD"}}},
      {"the network goes while a page is prepared",
       {{"VELTO_LAST_WINNERS", "ROOM dim1 HUD"},
        {"offline", "ROOM dim80 NETWORK_CONNECT hud"},
        {"online", "ROOM HUD"},
        {"SETTINGS", "ROOM dim70 SETTINGS HUD"}}},
      {"a page is taken away while it shows, and while it waits",
       {{"SETTINGS", "ROOM dim70 SETTINGS HUD"},
        {"SHOP", "SHOP HUD"},
        {"unlink SETTINGS", "SHOP HUD"},
        {"unlink SHOP", "ROOM HUD"}}},
  };
  // The network state opens this popup, not a step with its id, so its controller must be linked
  // beforehand.
  screen("NETWORK_CONNECT");
  playEach(sequences);
}

TEST_F(NavigationSequence, TheNetworkPopupStaysAsLongAsItsReasons) {
  screen("NETWORK_CONNECT");
  // The popup has three reasons: no network, undelivered data and a running sync. Each ends on its
  // own, and the popup closes only with the last. After `offline` and `undelivered`, for example,
  // `online` alone does not close it, but `delivered` does.
  const Sequence sequence{
      {"offline", "ROOM dim80 NETWORK_CONNECT hud"},
      {"undelivered", "ROOM dim80 NETWORK_CONNECT hud"},
      {"online", "ROOM dim80 NETWORK_CONNECT hud"},
      {"delivered", "ROOM HUD"},
      // while the program waits for the server, nothing behind the popup can be pressed
      {"sync", "ROOM hud dim70 NETWORK_CONNECT"},
      {"offline", "ROOM hud dim70 NETWORK_CONNECT"},
      {"online", "ROOM hud dim70 NETWORK_CONNECT"},
      {"synced", "ROOM HUD"},
      // an urgent popup replaces the network popup, which must not return once the network is back
      {"offline", "ROOM dim80 NETWORK_CONNECT hud"},
      {"PURCHASE_UNCHECKED", "ROOM dim70 PURCHASE_UNCHECKED hud"},
      {"online", "ROOM dim70 PURCHASE_UNCHECKED hud"},
      {"-PURCHASE_UNCHECKED", "ROOM HUD"},
      // a page opens behind it
      {"offline", "ROOM dim80 NETWORK_CONNECT hud"},
      {"SETTINGS", "ROOM SETTINGS dim80 NETWORK_CONNECT hud"},
      {"purge", "ROOM dim80 NETWORK_CONNECT hud"},
      {"online", "ROOM HUD"},
      // while the network works, the network popup must not open
      {"NETWORK_CONNECT", "ROOM HUD"},
  };
  play(sequence);
}

TEST_F(NavigationSequence, AMissingNetworkEndsTheAutoplayAndASyncDoesNot) {
  screen("NETWORK_CONNECT");
  int ended = 0;
  navigator->CANCEL_AUTOPLAY.listen({&hud, [&] { ++ended; }});
  // The numbers are running totals. A second `offline` changes nothing and so adds nothing, while
  // `undelivered` is a new reason and raises the total to 2.
  const std::pair<const char*, int> steps[] = {{"sync", 0},   {"offline", 1}, {"offline", 1},
                                               {"online", 1}, {"synced", 1},  {"undelivered", 2}};
  for (auto [step, expected] : steps) {
    take(step);
    EXPECT_EQ(ended, expected) << step;
  }
}

TEST_F(NavigationSequence, NothingIsLostWhileTheProgramSleeps) {
  int autoplaysEnded = 0;
  navigator->CANCEL_AUTOPLAY.listen({&hud, [&] { ++autoplaysEnded; }});
  // While the program sleeps, a pre-task ends and three popups are requested, yet the picture
  // stays the same. After waking, the page is there and the popups follow one another in the order
  // of their requests.
  const Sequence sequence{
      {"task VELTO_LAST_WINNERS", "ROOM HUD"},
      {"VELTO_LAST_WINNERS", "ROOM dim1 HUD"},
      {"sleep", "ROOM dim1 HUD"},
      {"done", "ROOM dim1 HUD"},
      {"DUPLICATE_LOGIN", "ROOM dim1 HUD"},
      {"PURCHASE_DISABLED", "ROOM dim1 HUD"},
      {"VIP_WARNING", "ROOM dim1 HUD"},
      {"wake", "ROOM VELTO_LAST_WINNERS dim70 DUPLICATE_LOGIN hud"},
      {"-DUPLICATE_LOGIN", "ROOM VELTO_LAST_WINNERS dim70 PURCHASE_DISABLED hud"},
      {"back", "ROOM VELTO_LAST_WINNERS dim70 VIP_WARNING hud"},
      {"back", "ROOM dim70 VELTO_LAST_WINNERS HUD"},
  };
  play(sequence);
  EXPECT_EQ(1, autoplaysEnded) << "by the page that was asked for while somebody played";
}

TEST_F(NavigationSequence, LinksOpenWhatTheirSenderMayOpen) {
  // Links open these three without `screen()` being called, so they need their controllers now.
  screen("SHOP");
  screen("DIALOG");
  screen("SETTINGS");
  // One link can wait at a time: `settings` and then `shop` are requested behind
  // `DUPLICATE_LOGIN`, and after it closes only `SHOP` opens. A waiting link is followed a little
  // after the screen is free, hence the step `wait 0.2`.
  const Sequence sequence{
      {"link dialog,your%20account", "ROOM HUD"},
      {"link Shop,COINS,2", "SHOP HUD"},
      {"inbox dialog,hello", "ROOM dim70 DIALOG hud"},
      // a notice stays open, and links wait until the player has closed it
      {"link settings", "ROOM dim70 DIALOG hud"},
      {"-DIALOG", "ROOM HUD"},
      {"wait 0.2", "ROOM dim70 SETTINGS HUD"},
      {"link zavi", "ROOM HUD"},
      {"DUPLICATE_LOGIN", "ROOM dim70 DUPLICATE_LOGIN hud"},
      {"link settings", "ROOM dim70 DUPLICATE_LOGIN hud"},
      {"inbox shop", "ROOM dim70 DUPLICATE_LOGIN hud"},
      {"wait 1", "ROOM dim70 DUPLICATE_LOGIN hud"},
      {"-DUPLICATE_LOGIN", "ROOM HUD"},
      {"wait 0.2", "SHOP HUD"},
      {"link dialog,your%20account", "SHOP HUD"},
      {"back", "ROOM HUD"},
      {"REVERSE_STATS", "ROOM dim70 REVERSE_STATS hud"},
      {"link shop", "ROOM dim70 REVERSE_STATS hud"},
      {"purge", "ROOM HUD"},
  };
  play(sequence);
  // `front()` is the first time the shop opened, through `Shop,COINS,2`. The name of the page is
  // taken off, the rest arrives in small letters, and the page's controller adds a comma after
  // each value.
  EXPECT_EQ("coins,2,", controller("SHOP").carries.front());
}

TEST_F(Navigation, ReleasesAndTriggersMayNest) {
  auto& help = screen("HELP_ZAVI");
  auto& warning = screen("VIP_WARNING");
  auto& urgent = screen("PURCHASE_UNCHECKED");
  // While the help popup is being built, an urgent popup is requested. The urgent one opens first, and the
  // help popup waits until it closes.
  controller("HELP_ZAVI").meanwhile = [&] { urgent.trigger(); };
  // `meanwhile` runs inside this call, so the urgent popup is requested before the help popup has
  // finished opening.
  help.trigger();
  EXPECT_EQ("ROOM dim70 PURCHASE_UNCHECKED hud", picture());
  urgent.release();
  EXPECT_EQ("ROOM dim70 HELP_ZAVI hud", picture());
  // a popup that opens when another one closes, and closes itself at once
  warning.pushTriggerCallback({&hud, [](NonPrimaryScreen& screen) { screen.release(); }});
  // Has to wait, because the help popup is still open. The release below lets it open, and its
  // callback closes it within the same call. The callback stays on this screen for the rest of the
  // test.
  warning.trigger();
  navigator->releasePopup();
  EXPECT_EQ("ROOM HUD", picture());
  // While the help popup closes, the game closes all other popups and requests an urgent one. The urgent
  // popup must still open.
  help.trigger();
  // Waits behind the help popup, so that the purge below finds something in the queue.
  warning.trigger();
  controller("HELP_ZAVI").whileClosing = [&] {
    navigator->purgeNonPrimary();
    urgent.trigger();
  };
  // Runs `whileClosing` in the middle of closing. The hook is emptied before it is called, so the
  // purge inside it cannot start it again.
  help.release();
  EXPECT_EQ("ROOM dim70 PURCHASE_UNCHECKED hud", picture());
  urgent.release();
  EXPECT_EQ("ROOM HUD", picture());
  // This popup opens again whenever it closes. Closing all popups must still come to an end.
  help.pushReleaseCallback({&hud, [](NonPrimaryScreen& screen) { screen.trigger(); }});
  help.trigger();
  navigator->purgeNonPrimary();
  // The callback requests the popup once more during the purge, so it is open again afterwards.
  // The purge must not go on to close this new request, or it would never end.
  EXPECT_EQ("ROOM dim70 HELP_ZAVI hud", picture());
}

TEST_F(Navigation, AReloadBuildsTheRoomOnceAndLeavesEverythingArmed) {
  // The page, the popup and the sync are all under way when the reload begins, and it has to clear
  // them away.
  screen("SHOP").trigger();
  screen("VIP_WARNING").trigger();
  navigator->syncing(true);
  navigator->reload();
  navigator->reload();
  // The second `reload()` joins the one that is running, so the builder was asked only once.
  ASSERT_EQ(1u, builder().waiting.size());
  EXPECT_EQ("ROOM HUD", picture());
  screen("AUTO_BUY_POPUP").trigger();
  EXPECT_EQ("ROOM HUD", picture()) << "the room is not there yet";

  // The first attempt fails. The navigator stays in the reload and asks the player, whose answer
  // starts the next attempt.
  builder().waiting[0](false);
  EXPECT_TRUE(navigator->reloading());
  // Makes the next attempt throw before it is recorded. The first answer runs into this and leads
  // to a new dialog, and the second answer brings the attempt that is counted below.
  builder().broken = true;
  services.answer();
  services.answer();
  ASSERT_EQ(2u, builder().waiting.size()) << "the player tries again and again";
  builder().waiting[1](true);
  EXPECT_FALSE(navigator->reloading());
  // The popup that was requested during the reload opens now that the room is there.
  EXPECT_EQ("ROOM dim70 AUTO_BUY_POPUP hud", picture());
  navigator->releasePopup();

  // a new room must appear behind the HUD and behind open screens
  screen("SETTINGS").trigger();
  auto next = make<Page>("NEXT", 768, 1024);
  next->draw();
  Main::ME->placePrimary(next);
  EXPECT_EQ("NEXT dim70 SETTINGS HUD", picture());
  // The error below opens this popup by itself, so it needs its controller first.
  screen("DUPLICATE_LOGIN");
  ErrorDto::NOT_VALIDATED.dispatch();
  EXPECT_EQ("NEXT dim60 DUPLICATE_LOGIN hud", picture());
}

TEST_F(Navigation, WhoWaitsAMinuteForTheServerMayStartTheRoomAnew) {
  navigator->syncing(true);
  // The limit lies between 59 and 61 seconds: no dialog yet after the first step, but one after
  // the next.
  pass(59);
  EXPECT_FALSE(services.dialog);
  pass(2);
  services.answer();
  EXPECT_TRUE(navigator->reloading());

  builder().waiting[0](true);
  // The second sync ends after 59 seconds. Once 61 have passed there must be no dialog, so the end
  // of a sync also stops its countdown. `answer()` has emptied the old dialog, which makes the
  // last check meaningful.
  navigator->syncing(true);
  pass(59);
  navigator->syncing(false);
  pass(2);
  EXPECT_FALSE(services.dialog);
}

namespace {

// A room that consists of a single page. `page` is set in `createComponent()`, so `dispose()` and
// `isDisposed()` may be called only after that.
struct RoomView : View {
  void initiate() override {}
  Ref<Object> createComponent() override {
    last = page = make<Page>("NEXT", 768, 1024);
    return page;
  }
  void dispose() override { page->dispose(); }
  bool isDisposed() const override { return page->disposed(); }
  // Lets a test reach the latest page without keeping it alive.
  static inline Weak<Page> last;
  Ref<Page> page;
};

}  // namespace

TEST_F(Navigation, ALoadingScreenStandsBetweenTwoRooms) {
  // Keeps the callback instead of loading anything, so that the test decides when the content has
  // arrived.
  struct SlowContent : RoomContent {
    void load(PrimaryScreen&, Callback<bool> done) override { loaded = done; }
    Callback<bool> loaded;
  };
  // The fixture's destructor puts the ordinary `RoomContent` back, so this does not reach other
  // tests.
  RoomContent::ME.use<SlowContent>();
  auto& loader = Screens::ME->TRUNDA_LOADER;
  // Links a controller to the loading screen, which the change of rooms opens by itself.
  screen(loader.id);
  auto& next = Screens::ME->MAIN;
  next.loaderScreen = &loader;
  auto controller = make<IdleController>();
  next.setController(controller, [] { return make<RoomView>(); });

  MobContext::ME->version = "21.03";
  ContentRecord::ME->validate(CompressedCacheManager::BASE);
  std::filesystem::create_directories(FileCache::retrieveLocal(CompressedCacheManager::BASE, true).path());
  navigator->primaryController.trigger(next);
  for (int frame = 0; frame < 3; ++frame) pass(0.1);
  EXPECT_EQ(&loader, navigator->secondary());
  static_cast<SlowContent&>(*RoomContent::ME).loaded(true);
  EXPECT_EQ(&loader, navigator->secondary()) << "until the room is ready";
  // The room reports that it is ready. Only now may the loading screen go; the loaded content
  // alone was not enough.
  controller->doMainCallback();
  EXPECT_EQ("NEXT HUD", picture());
  EXPECT_TRUE(RoomView::last->isDrawn());
}

TEST_F(Navigation, AnotherRoomOpensWithoutLosingWhatWaits) {
  // Stops each change of rooms at the loading of its assets. The test goes on by calling `loaded`
  // with true or false for success or failure.
  struct Changes : PrimaryScreenController {
    using PrimaryScreenController::PrimaryScreenController;
    void loadAssets() override { loaded = next(&Changes::primaryLoaded); }
    Callback<bool> loaded;
  } changes(*navigator);

  auto& next = Screens::ME->TRUNDA;
  auto controller = std::make_shared<IdleController>();
  next.setController(controller, [] { return std::make_shared<RoomView>(); });
  screen("VARLO_AD").trigger();
  screen("VIP_WARNING").trigger();
  // Requested after `VIP_WARNING`, but with `PERSISTENT`. After the change of rooms it is the next
  // popup to open once `VARLO_AD` has closed.
  screen("NOTIFICATION").trigger(std::make_shared<Invocation>(Invocation::PERSISTENT));

  changes.triggerGame(*TrundaBingoo::ME);
  changes.triggerGame(*HalvukVBB::ME);  // this game is not opened, because another one is already loading
  EXPECT_TRUE(changes.triggeringGame());
  changes.loaded(false);
  EXPECT_FALSE(changes.triggeringGame());
  EXPECT_EQ("ROOM dim70 VARLO_AD hud", picture()) << "the old room stays when the new one cannot come";

  changes.triggerGame(*TrundaBingoo::ME);
  // The old room leaves at this point, but the new one appears only after its controller has
  // reported, so for a moment the picture holds no room at all.
  changes.loaded(true);
  EXPECT_EQ("dim70 VARLO_AD hud", picture()) << "the new one shows when it is ready";
  controller->doMainCallback();
  EXPECT_EQ("NEXT dim70 VARLO_AD hud", picture());
  navigator->releasePopup();
  EXPECT_EQ("NEXT dim70 NOTIFICATION hud", picture());
  EXPECT_EQ(&next, changes.current());
  EXPECT_THROW(changes.triggerGame(*NubeloVBB::ME), MorveskError);

  // a primary screen that cannot be loaded must not block others
  navigator->primaryController.trigger(Screens::ME->MAIN);
  // This is the navigator's own controller, not `changes`. It must be idle again after the
  // failure, or it would refuse later rooms.
  EXPECT_EQ(PrimaryScreenController::State::IDLE, navigator->primaryController.state());
}

// After any events in any order, the player can press something, and no requested screen is lost.
TEST_F(Navigation, NoOrderOfEventsLeavesThePlayerBeforeADeadScreen) {
  const std::vector<std::string> names{
      "SETTINGS",   "SHOP",        "VELTO_LAST_WINNERS", "VIP_STORE",       "HELP_ZAVI",
      "TIME_BONUS", "FATAL_ERROR", "VIP_WARNING",        "NOTIFICATION",    "PURCHASE_UNCHECKED",
      "DIALOG",     "VARLO_AD",    "FACEBOOK_CONNECT",   "DUPLICATE_LOGIN", "WILD_FREE_SPIN"};
  InvocationPreTaskBean task("TASK", {&hud, [] {}});
  screen("NETWORK_CONNECT");
  // Two of the screens get a pre-task, so the random events also meet screens that are still being
  // prepared. The event `task.invoke()` ends it.
  screen("VELTO_LAST_WINNERS").pushPreTask(task);
  screen("HELP_ZAVI").pushPreTask(task);

  // `waited` collects the ids of requests seen in a queue, and `shown` those whose screen has
  // opened. At the end, each id in `waited` must also be in `shown`.
  std::set<int> waited, shown;
  for (auto* each : AllScreens::ME->ALL_NON_PRIMARY) {
    each->pushTriggerCallback(
        {&hud, [&](NonPrimaryScreen& screen) { shown.insert(screen.lastInvocation->uniqueId); }});
  }
  // The fixed seed gives the same events in each run. The standard lays down the numbers of
  // `mt19937` but not those of its distributions, so the plain remainder in `one()` keeps the
  // order equal across libraries, and the `i` of a failure can be found again.
  std::mt19937 dice(8);
  // Returns a number from 0 to `of` - 1, so `one(3) == 0` holds about one time in three. `of` must
  // be positive.
  auto one = [&](int of) { return static_cast<int>(dice() % static_cast<unsigned>(of)); };
  auto any = [&]() -> const std::string& {
    return names[static_cast<std::size_t>(one(static_cast<int>(names.size())))];
  };
  bool awake = true;
  // Does nothing if the state stays the same, so `sleep()` and `wake()` strictly alternate.
  auto setAwake = [&](bool on) {
    if (on == std::exchange(awake, on)) return;
    if (on) {
      wake();
    } else {
      sleep();
    }
  };

  // Each entry is equally likely, so one that is listed twice comes twice as often. `1u <<
  // one(15)` sets a single flag, one of the bits 0 to 14. Where a hook opens another screen, `next
  // = any()` picks it when the hook is set, not when it runs.
  const std::vector<std::function<void()>> events{
      [&] { screen(any()).trigger(); },
      [&] { screen(any()).trigger(); },
      [&] { screen(any()).trigger(std::make_shared<Invocation>(1u << one(15))); },
      [&] { navigator->releasePopup(); },
      [&] { navigator->releaseSecondary(); },
      [&] { screen(any()).release(); },
      [&] { tap(10, 1000); },
      [&] { navigator->goBack(); },
      [&] { task.invoke(); },
      [&] { task.invoke(); },
      [&] { controller(any()).failing = true; },
      [&] { controller(any()).failsToClose = true; },
      [&] { controller(any()).meanwhile = [&, next = any()] { screen(next).trigger(); }; },
      [&] { controller(any()).meanwhile = [&] { navigator->releaseAll(); }; },
      [&] { navigator->autoInitiatedLock(one(3) == 0); },
      [&] { navigator->forcePopupQueue(one(3) == 0); },
      [&] { navigator->notifyNetworkState(one(3) != 0); },
      [&] { navigator->networkPopup(one(3) == 0); },
      [&] { navigator->syncing(one(3) == 0); },
      [&] { setAwake(one(2) == 0); },
      [&] { setAwake(true); },
      [&] {
        // Seven times out of eight this looks into the queues, and once it closes everything. In
        // the next event, the rare 16 seconds are long enough for a pre-task to run out of time.
        if (one(8)) {
          navigator->triggerQueues();
        } else {
          navigator->purgeNonPrimary();
        }
      },
      [&] { pass(one(8) ? 0.2 : 16); },
  };

  for (int i = 0; i < 20'000; ++i) {
    events[static_cast<std::size_t>(one(static_cast<int>(events.size())))]();
    // Checked after each event, even while the program sleeps. No controller may remain in
    // `RELEASING` between two events, because it would then be stuck in the middle of closing.
    for (auto* controller : {static_cast<NonPrimaryScreenController*>(&navigator->popupController),
                             static_cast<NonPrimaryScreenController*>(&navigator->secondaryController)}) {
      for (const auto& invocation : controller->queue()) waited.insert(invocation->uniqueId);
      EXPECT_NE(NonPrimaryScreenController::State::RELEASING, controller->state());
    }
    // What was requested during sleep opens only on waking, so the picture need not be usable
    // before.
    if (!awake) continue;
    auto* top = navigator->popup();
    // With a popup, this touches the middle of the stage, 768 / 2 = 384 and 1024 / 2 = 512.
    // Without one it touches the middle of the bar, which is 80 high. The loop below climbs from
    // the object that was hit to the popup or the bar; if it reaches neither, `hit` ends as null.
    auto* hit = Main::ME->component()->hitTest(top ? Point{384, 512} : Point{384, 40});
    const DisplayObject* wanted =
        top ? navigator->popupController.currentInvocation()->component().get() : hud.bar.get();
    while (hit && hit != wanted) hit = hit->parent();
    ASSERT_TRUE(hit) << "after " << i << " events nothing can be pressed: " << picture() << "\n"
                     << navigator->dump();
  }

  // The player closes everything. Each screen that was waiting must have been shown, or the log must say that
  // it was dropped.
  setAwake(true);
  // Takes away, one by one, what can hold screens back: the lock, the forced queue, the sync and
  // both reasons of the network popup.
  navigator->autoInitiatedLock(false);
  navigator->forcePopupQueue(false);
  navigator->syncing(false);
  navigator->networkPopup(false);
  navigator->notifyNetworkState(true);
  // Each round ends the pre-task, closes what is open and lets the next screens come. The limit of
  // 1000 rounds makes a screen that keeps returning fail the checks below instead of running
  // forever.
  for (int i = 0; i < 1000 && navigator->dump().find("Invocation") != std::string::npos; ++i) {
    task.invoke();
    navigator->releaseAll();
    navigator->triggerQueues();
    pass(0.1);
  }
  pass(1);  // the screen may stay dark for a moment
  EXPECT_EQ("ROOM HUD", picture()) << navigator->dump();
  EXPECT_EQ(0, pagesLeft());
  for (const auto& line : log.lines) {
    int id = 0;
    // A request that was dropped with a note in the log counts as dealt with: from `DROPPED
    // Invocation[42` the id 42 is read. `sscanf` returns 1 only if a number was found, so other
    // lines are passed over.
    if (std::sscanf(line.c_str(), "DROPPED Invocation[%d", &id) == 1) shown.insert(id);
  }
  for (int id : waited) EXPECT_TRUE(shown.contains(id)) << "lost: " << id;
}
