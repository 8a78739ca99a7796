/*
 * Plays a pointer on a stage and checks which objects hear it, in what order and with how many
 * taps. Objects are placed, followed and then pressed; each event goes from the object hit up
 * through its parents and leaves an entry in the diary. Taking the diary empties it, so an
 * expectation covers only what came since the last one. Time is part of the input: it separates
 * single from double taps and decides whether something that has just appeared may hear a press.
 */
#include <sstream>

#include "platform/scene/leaves.h"
#include "support/display.h"

namespace platform {
namespace {

using enum Key;

/// Records the touch events of objects as text: the phase and the number of taps, or "-" when the pointer has
/// left the object.
struct TouchTest : Display {
  // An Object, so that it can be the owner of the listeners.
  struct Diary : Object {
    std::string text;
    std::string take() { return std::exchange(text, ""); }
  };

  // The name is copied, but the object is kept by reference, which suits a listener that hangs on
  // that same object.
  void follow(DisplayObject& object, const std::string& name) {
    object.touched().listen(
        {&diary, [this, name, &object](TouchEvent& event) {
           const Touch* touch = event.getTouch(object);
           diary.text += name + ":";
           diary.text += touch ? std::string(nameOf(touch->phase)) + std::to_string(touch->tapCount) : "-";
           diary.text += " ";
         }});
  }
  // Only places the quad; the caller decides which parent it gets.
  Ref<Quad> quadAt(double x, double y, double size = 100) {
    auto made = std::make_shared<Quad>(size, size);
    apply(*made, {{X, x}, {Y, y}});
    return made;
  }

  Diary diary;
};

TEST_F(TouchTest, BubblesFromTheInnermostObject) {
  auto box = add(std::make_shared<Container>());
  auto below = quadAt(100, 100), above = quadAt(150, 100);
  box->addChild(below);
  box->addChild(above);
  follow(*box, "box");
  follow(*below, "below");
  follow(*above, "above");
  // Both quads cover x = 160, and the one added later lies on top.
  tap(160, 150);
  EXPECT_EQ(diary.take(), "above:began1 box:began1 above:ended1 box:ended1 ");
  tap(160, 150);
  EXPECT_EQ(diary.take(), "above:began2 box:began2 above:ended2 box:ended2 ");
  // Without this pause the next press would go on counting taps, as the second tap above did.
  clock().pass(1);
  press(110, 150);
  // Far outside the quad, but the touch stays with the object it began on, so that one hears the
  // move and the release.
  drag(500, 500);
  release(500, 500);
  EXPECT_EQ(diary.take(), "below:began1 box:began1 above:- below:moved1 box:moved1 below:ended1 box:ended1 ");

  // An object that leaves the stage when it is pressed still hears of the release.
  below->touched().listen({&diary, [&](TouchEvent&) { below->removeFromParent(); }});
  clock().pass(1);
  tap(110, 150);
  EXPECT_EQ(diary.take(), "below:began1 box:began1 below:ended1 box:ended1 ");

  // The box is missing from the entries below because the event stops here. The listener set by
  // follow came earlier on the same object and has already written.
  above->touched().listen({&diary, [&](TouchEvent& event) { event.stopped = true; }});
  clock().pass(1);
  tap(160, 150);
  EXPECT_EQ(diary.take(), "above:began1 below:- above:ended1 ");
}

TEST_F(TouchTest, HoversAndTellsWhenThePointerLeaves) {
  auto left = add(quadAt(0, 0)), right = add(quadAt(200, 0));
  follow(*left, "left");
  follow(*right, "right");
  // A drag without a press is a hover, with 0 taps. When the pointer changes over, the new object
  // hears of it before the old one is told that it has left.
  drag(50, 50);
  drag(250, 50);
  drag(-1, -1);
  EXPECT_EQ(diary.take(), "left:hover0 right:hover0 left:- right:- ");
}

TEST_F(TouchTest, FindsWhatCanBeTouched) {
  auto back = add(quadAt(0, 0, 300));
  auto box = add(std::make_shared<Container>());
  auto front = quadAt(0, 0, 300);
  box->addChild(front);
  auto hit = [&] { return stage().hitTest({50, 50}); };
  EXPECT_EQ(hit(), front.get());
  front->alpha(0);
  EXPECT_EQ(hit(), front.get()) << "transparent is not invisible";
  // As a group the box answers for its children, so it is hit itself in place of the quad inside.
  box->touchGroup(true);
  EXPECT_EQ(hit(), box.get());
  box->touchGroup(false);
  struct Case {
    Props props;
    const char* why;
  } cases[] = {{{{VISIBLE, false}}, "invisible"},
               {{{TOUCHABLE, false}}, "untouchable"},
               {{{SCALE_X, 0}}, "squeezed"},
               {{{CLIP_RECT, Rectangle{100, 100, 50, 50}}}, "clipped"},
               {{{X, 60}}, "elsewhere"}};
  // Each case hides the box from the point 50,50 in one way, so the quad behind is hit. All
  // properties are set back afterwards, or a later case would pass because of an earlier one.
  for (auto& [props, why] : cases) {
    apply(*box, props);
    EXPECT_EQ(hit(), back.get()) << why;
    apply(*box, {{VISIBLE, true}, {TOUCHABLE, true}, {SCALE, 1}, {CLIP_RECT, nullptr}, {X, 0}});
  }
  // Covers 100 to 200 both ways, so 50,50 falls outside it and 150,150 inside.
  auto mask = add(quadAt(100, 100));
  box->mask(mask);
  EXPECT_EQ(hit(), back.get()) << "outside the mask";
  EXPECT_EQ(stage().hitTest({150, 150}), front.get()) << "a mask is not touched itself";
  // The point 0,50 lies right on the edge of the mask, which now has no width, and must still
  // count as outside.
  apply(*mask, {{X, 0}, {Y, 0}, {WIDTH, 0}});
  EXPECT_EQ(stage().hitTest({0, 50}), back.get()) << "a mask that has shut shows nothing";
  // An empty place on the stage hits the stage itself; x = 800 is already beyond it.
  EXPECT_EQ(stage().hitTest({700, 700}), &stage());
  EXPECT_EQ(stage().hitTest({800, 700}), nullptr);
}

TEST_F(TouchTest, GivesPlacesInAnyCoordinates) {
  auto box = add(std::make_shared<Container>(), {{X, 100}, {SCALE, 2}});
  box->addChild(quadAt(0, 0));
  Point location, movement;
  box->touched().listen({&diary, [&](TouchEvent& event) {
                           location = event.touch.getLocation(*box);
                           movement = event.touch.getMovement(*box);
                         }});
  press(110, 20);
  drag(130, 10);
  // The box starts at 100 and doubles its content, so 130,10 becomes 30 / 2 = 15 and 10 / 2 = 5.
  // The movement of 20,-10 is only halved, as the offset does not matter to it.
  EXPECT_EQ(location, (Point{15, 5}));
  EXPECT_EQ(movement, (Point{10, -5}));
}

TEST_F(TouchTest, TheOverlayComesFirstAndDialogsAlways) {
  auto below = add(quadAt(0, 0));
  auto splash = quadAt(0, 0, 50), dialog = quadAt(50, 50, 50);
  App::ME->overlay(OverlayLevel::SPLASH).addChild(splash);
  App::ME->overlay(OverlayLevel::DIALOGS).addChild(dialog);
  follow(*below, "below");
  follow(*splash, "splash");
  follow(*dialog, "dialog");
  tap(20, 20);
  // The dialog starts at y = 50, so this tap misses it and goes through the overlay to the quad
  // below.
  tap(70, 20);
  EXPECT_EQ(diary.take(), "splash:began1 splash:ended1 below:began1 below:ended1 ");
  clock().pass(1);
  press(70, 20);
  release(70, 70);
  EXPECT_EQ(diary.take(), "below:began1 below:ended1 ") << "a dialog has opened under the finger";
  // Now only the dialog hears presses. The others are still told that the pointer has left them.
  App::ME->pointerInput(false);
  clock().pass(1);
  tap(20, 20);
  tap(70, 20);
  tap(70, 70);
  EXPECT_EQ(diary.take(), "below:- dialog:began1 splash:- dialog:ended1 ");
}

TEST_F(TouchTest, TheSecondPressOfADoubleClickIsNotForWhatHasJustAppeared) {
  auto list = add(std::make_shared<Container>());
  auto row = quadAt(100, 100), beside = quadAt(200, 100), question = quadAt(100, 100);
  list->addChild(row);
  list->addChild(beside);
  follow(*list, "list");
  follow(*row, "row");
  follow(*beside, "beside");
  follow(*question, "question");
  /// Waits, presses, and returns what hears the press.
  auto pressAfter = [&](double seconds, double x = 150) {
    // Time passes first, then the diary is emptied, so entries from earlier releases do not count
    // as heard.
    step(seconds);
    diary.take();
    press(x, 150);
    std::string heard;
    std::istringstream entries(diary.take());
    for (std::string entry; entries >> entry;) {
      // Entries look like "row:began1"; the name before the colon is kept, from the innermost
      // object outward.
      if (entry.find("began") != entry.npos) heard += entry.substr(0, entry.find(':')) + " ";
    }
    release(x, 150);
    return heard;
  };
  EXPECT_EQ(pressAfter(2, 195), "row list ");
  // The finger moves from one quad to its neighbour, but both were there before the first press,
  // so nothing is held back.
  EXPECT_EQ(pressAfter(0.1, 205), "beside list ") << "nothing new has come";

  EXPECT_EQ(pressAfter(2), "row list ");
  App::ME->overlay().addChild(question);
  EXPECT_EQ(pressAfter(0.2), "");
  // The three presses come 0.2, 0.55 and 0.65 seconds after the one on the row, and only the last
  // gets through.
  EXPECT_EQ(pressAfter(0.35), "") << "a slow double click";
  EXPECT_EQ(pressAfter(0.1), "question ") << "who taps on is heard";
  // Removing the question uncovers the row, which counts as newly come although it is older than
  // the question.
  question->removeFromParent();
  EXPECT_EQ(pressAfter(0.5), "") << "what lay behind it";
  EXPECT_EQ(pressAfter(0.2), "row list ");

  EXPECT_EQ(pressAfter(2, 115), "row list ");
  App::ME->overlay().addChild(question);
  // The press lands 35 away from the last one and is still taken for its second half.
  EXPECT_EQ(pressAfter(0.2, 150), "") << "a finger that slips";
  question->removeFromParent();

  step(1);
  App::ME->pointerInput(false);  // while a page loads
  EXPECT_EQ(pressAfter(0.2), "");
  App::ME->pointerInput(true);
  App::ME->overlay().addChild(question);
  EXPECT_EQ(pressAfter(0.2), "");
  question->removeFromParent();

  step(1);  // a page that comes late: he has waited, but has not seen it
  // The last press is 1.2 seconds old by the time of the next, but the question has only stood
  // there for 0.2.
  App::ME->overlay().addChild(question);
  EXPECT_EQ(pressAfter(0.2), "");
  question->removeFromParent();

  EXPECT_EQ(pressAfter(2), "row list ");
  row->removeFromParent();
  auto next = quadAt(100, 100);
  list->addChild(next);
  follow(*next, "next");
  // The list was there before and hears the press, while the new row in it does not.
  EXPECT_EQ(pressAfter(0.2), "list ") << "a list that moves under the hand can be stopped";
  step(2);
  EXPECT_EQ(pressAfter(2, 195), "next list ");
  // The neighbour moves from 200 to 100 and so comes to lie under the finger at 195. It is not
  // new, only moved, and is held back all the same.
  apply(*beside, {{X, 100}});
  next->removeFromParent();
  EXPECT_EQ(pressAfter(0.2, 195), "list ") << "also when that brings what stood close to it";
}

TEST_F(TouchTest, ADoubleClickAtTheEdgeOfWhatItClosesDoesNotReachWhatLayBehind) {
  auto page = add(quadAt(0, 0, 300)), tip = add(quadAt(100, 100));
  follow(*page, "page");
  tip->touched().listen({&diary, [&](TouchEvent&) { tip->visible(false); }});
  tap(195, 150);
  // The tip closes at the first touch and the page lies behind it. Taps after 0.1 and 0.5 seconds
  // are swallowed, the one at 0.7 reaches the page.
  for (double pause : {0.1, 0.4}) {
    step(pause);
    tap(195, 150);
    EXPECT_EQ(diary.take(), "");
  }
  step(0.2);
  tap(195, 150);
  EXPECT_NE(diary.take(), "");
}

TEST_F(TouchTest, AButtonThatPulsesIsNotDeafAtItsEdge) {
  auto button = quadAt(100, 100);
  button->centerPivots();
  apply(*add(button), {{X, 150}, {Y, 150}});
  follow(*button, "button");
  // The button reaches from 100 to 200 at scale 1, from 95 to 205 at 1.1 and from 105 to 195 at
  // 0.9. So 98 and 202 are inside only when it is large, and 103,197 is outside only when it is
  // small.
  for (Point edge : {Point{98, 150}, {103, 197}, {202, 202}}) {
    for (double pause : {0.15, 0.5}) {
      step(2);
      for (double scale : {1.0, 1.1, 0.9, 1.1, 0.9, 1.1, 1.0}) {
        button->scale(scale);
        step(pause);
        diary.take();
        tap(edge.x, edge.y);
        // Whether the press is heard must depend on the present bounds alone, however recently the
        // button grew over the point.
        bool inside = button->bounds().contains(edge);
        EXPECT_EQ(diary.take().find("began") != std::string::npos, inside)
            << edge.x << "," << edge.y << " at " << scale << " after " << pause;
      }
    }
  }
}

}  // namespace
}  // namespace platform
