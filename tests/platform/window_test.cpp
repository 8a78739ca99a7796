/*
 * Pushes SDL events into the queue, lets App::ME take turns, and compares what the game then shows
 * or reports. Helpers such as window() and button() send one event and run its turn at once, while
 * tests about several events in one turn push them by hand. Listeners write words into the shared
 * text heard, which the tests compare and often empty with std::exchange. The drawing tests read
 * pixels from Surface::ME->capture(), so a turn has to come between a change and its check.
 */
#include "platform/app/window.h"

#include <cmath>

#include <SDL.h>

#include "platform/device/dialogs.h"
#include "platform/gpu/gpu.h"
#include "platform/scene/leaves.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/texture.h"
#include "platform/time/timer.h"
#include "support/display.h"
#include "support/fonts.h"
#include "support/wayland_desk.h"

namespace platform {
namespace {

/// Tests the window with events as the system sends them.
struct WindowTest : Phone {
  // Takes the event by value, so that callers may pass a temporary, and runs one turn before it
  // returns. The effects can thus be checked on the next line.
  static void hear(SDL_Event event) {
    SDL_PushEvent(&event);
    App::ME->turn();
  }
  static void window(SDL_WindowEventID what) {
    SDL_Event event{SDL_WINDOWEVENT};
    event.window.event = static_cast<Uint8>(what);
    hear(event);
  }
  // The place is in pixels of the window, not of the game. Callers add the margin and the scale
  // themselves.
  static void button(Uint32 type, int x, int y, int which = SDL_BUTTON_LEFT) {
    SDL_Event event{type};
    event.button.button = static_cast<Uint8>(which);
    event.button.x = x;
    event.button.y = y;
    hear(event);
  }
  Object owner;
  std::string heard;
  // The callback keeps its own copy of the word. The space after each word separates the calls, so
  // "activate frame " also proves their order.
  Callback<> note(const std::string& what) {
    return {&owner, [this, what] { heard += what + " "; }};
  }
};

TEST_F(WindowTest, ShowsTheWholeScreenAtAnySize) {
  // shows the game at half its size, with 108 pixels left at each side
  SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 600, 512);
  // The quad fills the upper right quarter of the 768 x 1024 game. At half size that is x from 192
  // and y up to 256 in the picture, so the pixels checked below lie about two away from those
  // edges on both sides.
  auto quad = std::make_shared<Quad>(384, 512, 0xFF0000);
  quad->x(384);
  App::ME->overlay().addChild(quad);
  Point touched;
  quad->touched().listen({&owner, [&](TouchEvent& event) { touched = event.touch.global; }});
  App::ME->turn();
  auto shown = Surface::ME->capture();
  // The window is 600 wide but the picture only 384, because capture() leaves out the margins.
  ASSERT_EQ(shown->width(), 384);
  ASSERT_EQ(shown->height(), 512);
  EXPECT_COLOR(0x000000, shown->getPixel32(190, 1));
  EXPECT_COLOR(0xFF0000, shown->getPixel32(194, 1));
  EXPECT_COLOR(0xFF0000, shown->getPixel32(383, 254));
  EXPECT_COLOR(0x000000, shown->getPixel32(383, 258));
  button(SDL_MOUSEBUTTONDOWN, 108 + 300, 100, SDL_BUTTON_RIGHT);
  // The right button must not touch anything, so the point still has its first value.
  EXPECT_EQ(touched, Point());
  button(SDL_MOUSEBUTTONDOWN, 108 + 300, 100);
  // The margin goes first and the scale after it: (408 - 108) * 2 = 600 and 100 * 2 = 200.
  EXPECT_EQ(touched, (Point{600, 200}));
}

// Sixty motions and two button events wait for the same turn. Motions in a row shrink to the last
// one, but a button event ends such a row: the hover at 20 has to come before the press, and the
// move to 40 before the release, or the touch would begin or end at an old place.
TEST_F(WindowTest, AFastMouseMovesOnceATurn) {
  auto quad = std::make_shared<Quad>(768, 1024);
  App::ME->overlay().addChild(quad);
  quad->touched().listen({&owner, [this](TouchEvent& event) {
                            const Touch& touch = event.touch;
                            heard +=
                                std::string(nameOf(touch.phase)) + std::to_string(int(touch.global.x)) + " ";
                          }});
  // Unlike button(), this runs no turn, so the events gather in the queue.
  auto push = [](Uint32 type, int x) {
    SDL_Event event{type};
    if (type == SDL_MOUSEMOTION) {
      event.motion.x = x;
    } else {
      event.button.button = SDL_BUTTON_LEFT;
      event.button.x = x;
    }
    SDL_PushEvent(&event);
  };
  auto move = [&push](int from, int to) {
    for (int x = from; x <= to; ++x) push(SDL_MOUSEMOTION, x);
  };
  move(1, 20);
  push(SDL_MOUSEBUTTONDOWN, 20);
  move(21, 40);
  push(SDL_MOUSEBUTTONUP, 40);
  move(41, 60);
  App::ME->turn();
  EXPECT_EQ(heard, "hover20 began20 moved40 ended40 hover60 ");
}

// Paints the screen in a colour that the game does not use, makes one change and runs a turn.
// Where that colour is gone, the window has drawn. Each case must redraw the places it changed and
// leave the others alone.
TEST_F(WindowTest, DrawsOnlyWhatIsNew) {
  // small squares, far from each other, in the places 0 to 11
  auto placeOf = [](int place) { return Point{50.0 + place % 3 * 300, 50.0 + place / 3 * 280}; };
  // Place 7, for example, is in column 1 and row 2, so its square starts at (350, 610). The last
  // one, 11, ends at (710, 950), still inside the screen.
  auto square = [&](int place) {
    auto quad = std::make_shared<Quad>(60, 60, 0xFF0000);
    quad->x(placeOf(place).x);
    quad->y(placeOf(place).y);
    return quad;
  };
  Container& game = App::ME->overlay();
  // Squares take the places 0 to 5, the picture 6 and the mask 7. Later cases move or add things
  // at 8, 9 and 10. Nothing small ever goes to 11, so it changes only when the whole screen is
  // drawn.
  std::vector<Ref<Quad>> squares;
  for (int place = 0; place < 6; ++place) game.addChild(squares.emplace_back(square(place)));
  auto texture = Texture::fromBitmap("dots", std::make_shared<Bitmap>(60, 60));
  auto picture = std::make_shared<Image>(texture);
  picture->x(placeOf(6).x);
  picture->y(placeOf(6).y);
  game.addChild(picture);
  // This quad is as large as the screen but shows only through its mask. If its own bounds counted
  // as changed when the mask moves, more places than 7 and 10 would be drawn.
  auto masked = std::make_shared<Quad>(768, 1024, 0x00FF00);
  auto mask = square(7);
  mask->rotation(0.1);
  masked->mask(mask);
  game.addChild(masked);
  // The cases run in this order on one scene, each starting from what the last one left. Something
  // that moves dirties its old and its new place, as with 0 and 8. The quad in "most of it" ends
  // at y 700, above the row at 890, yet 9 to 11 are expected too: a large change makes the window
  // draw everything.
  const std::tuple<const char*, std::function<void()>, std::set<int>> cases[] = {
      {"nothing", [] {}, {}},
      {"a colour", [&] { squares[2]->color(0x00FF00); }, {2}},
      {"a picture", [&] { texture->upload(Bitmap(60, 60, false, 0xFF0000FF)); }, {6}},
      {"a place", [&] { squares[0]->x(placeOf(8).x), squares[0]->y(placeOf(8).y); }, {0, 8}},
      {"less", [&] { game.removeChild(squares[1]); }, {1}},
      {"more",
       [&] {
         // Forty changes at one spot must still redraw that spot alone.
         for (int i = 0; i < 40; ++i) game.addChildAt(square(9), 0);
       },
       {9}},
      {"the order", [&] { game.setChildIndex(squares[3].get(), game.numChildren() - 1); }, {3}},
      {"a mask", [&] { mask->x(placeOf(10).x), mask->y(placeOf(10).y); }, {7, 10}},
      {"most of it",
       [&] { game.addChildAt(std::make_shared<Quad>(768, 700, 0x0000FF), 0); },
       {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11}},
      {"what lay over the window is gone",
       [] { window(SDL_WINDOWEVENT_EXPOSED); },
       {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11}},
      {"a new size, which a driver may take one frame later",
       [] {
         SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 768, 1023);
         App::ME->turn();
         // The turn above has already drawn at the new size. Painting over its result makes the
         // test demand a second full drawing in the turn that the loop runs next.
         Gpu::ME->clear({nullptr, 768, 1023}, tint(0x123456));
       },
       {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11}},
      {"nothing after that", [] {}, {}},
  };
  // The first turn draws the whole scene. Without it the case "nothing" would find every place
  // new.
  App::ME->turn();
  for (const auto& [name, happens, places] : cases) {
    // this colour stays on the screen where nothing is drawn
    Gpu::ME->clear({nullptr, 768, 1024}, tint(0x123456));
    happens();
    App::ME->turn();
    auto shown = Surface::ME->capture();
    std::set<int> drawn;
    for (int place = 0; place < 12; ++place) {
      // The point (25, 35) lies inside a plain square and inside the slightly turned mask as well.
      Point middle = placeOf(place) + Point{25, 35};
      // The captured pixel has its alpha in the top byte, so 0x123456 comes back as 0xFF123456.
      if (shown->getPixel32(int(middle.x), int(middle.y)) != 0xFF123456) drawn.insert(place);
    }
    EXPECT_EQ(drawn, places) << name;
  }
}

// Compares the picture made by drawing only the changes with one drawn afresh from the same scene.
// It does not measure how much was left out, only that leaving it out cannot be seen.
TEST_F(WindowTest, LeavesOutOnlyWhatNobodySees) {
  // a cover above a small square that moves, and an oval with much space around it
  auto bitmap = [](int radius, std::uint32_t color) {
    auto made = std::make_shared<Bitmap>(200, 200, true, 0);
    for (int x = 0; x < 200; ++x) {
      for (int y = 0; y < 200; ++y) {
        // The oval is as wide as twice the radius and a third as high: radius 60 covers about 40
        // to 160 across and 80 to 120 down. Radius 0 fills no pixel and gives an empty bitmap.
        if (std::hypot(x - 100, 3 * (y - 100)) < radius) made->setPixel32(x, y, color);
      }
    }
    return made;
  };
  // The farthest corner is at hypot(100, 300), about 316, so a radius of 400 fills the whole
  // bitmap and leaves no transparent pixel.
  constexpr int ALL = 400;
  auto texture = Texture::fromBitmap("all", bitmap(ALL, 0xFF0000FF)),
       oval = Texture::fromBitmap("oval", bitmap(60, 0xFFFF0000));
  auto below = std::make_shared<Quad>(30, 30, 0x00FF00);
  auto cover = std::make_shared<Image>(texture), wheel = std::make_shared<Image>(oval);
  wheel->centerPivots();
  // The order here is the order of drawing, so the cover lies above the square. It spans 100 to
  // 300 and hides the square at 185 to 215 completely.
  for (const auto& [object, at] :
       {std::pair<Ref<Quad>, Point>{below, {185, 185}}, {cover, {100, 100}}, {wheel, {400, 400}}}) {
    object->x(at.x);
    object->y(at.y);
    App::ME->overlay().addChild(object);
  }
  auto turn = [&] { wheel->rotation(wheel->rotation() + 0.5); };
  // Each case builds on the one before. At x 285 the square reaches 315 and looks out by 15
  // pixels. The hole spans 180 to 220 on the screen, so the square at 190 to 220 just fits, and at
  // 192 two of its pixels slip under the rim. The oval grows and shrinks because the limits of its
  // visible part must follow each upload.
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"a hidden square moves", [&] { below->x(200); }},
      {"it looks out", [&] { below->x(285); }},
      {"the cover becomes transparent", [&] { cover->alpha(0.5); }},
      {"the square moves below it", [&] { below->x(190); }},
      {"the cover is opaque again", [&] { cover->alpha(1); }},
      {"the cover gets a hole", [&] { texture->upload(*bitmap(0, 0), 80, 80, 40, 40); }},
      {"the square moves in the hole", [&] { below->x(192); }},
      {"the oval turns", turn},
      {"it gets larger", [&] { oval->upload(*bitmap(95, 0xFF00FFFF)); }},
      {"the large one turns", turn},
      {"it gets smaller", [&] { oval->upload(*bitmap(20, 0xFF00FFFF)), turn(); }},
  };
  App::ME->turn();
  for (const auto& [name, happens] : cases) {
    happens();
    App::ME->turn();
    auto parts = Surface::ME->capture();
    // The second picture has to come from a full drawing. Otherwise the turn could keep what is on
    // the screen, and the comparison would prove nothing.
    static_cast<Window&>(*Surface::ME).outdate();
    App::ME->turn();
    EXPECT_TRUE(std::ranges::equal(parts->pixels(), Surface::ME->capture()->pixels())) << name;
  }
}

TEST_F(WindowTest, SleepsWhileNobodySeesIt) {
  // The first turn activates the game. Taking it before the listeners are added keeps that
  // "activate" out of the texts below.
  step();
  App::ME->activate.listen(note("activate"));
  App::ME->deactivate.listen(note("deactivate"));
  App::ME->enterFrame.listen(note("frame"));
  RuntimeTimer timer(note("timer"), 0.01);
  timer.start();
  // Losing the focus alone does not put the game to sleep, so the frame still comes.
  window(SDL_WINDOWEVENT_FOCUS_LOST);
  EXPECT_EQ(std::exchange(heard, ""), "frame ");
  window(SDL_WINDOWEVENT_MINIMIZED);
  clock().pass(1);
  // A second reason to sleep gives no second "deactivate". The timer still runs in this turn,
  // though no frame comes.
  window(SDL_WINDOWEVENT_HIDDEN);
  EXPECT_EQ(std::exchange(heard, ""), "deactivate timer ");
  window(SDL_WINDOWEVENT_RESTORED);
  EXPECT_EQ(std::exchange(heard, ""), "activate frame ");
  window(SDL_WINDOWEVENT_MINIMIZED);
  // Maximising wakes the game just as restoring does.
  window(SDL_WINDOWEVENT_MAXIMIZED);
  EXPECT_EQ(std::exchange(heard, ""), "deactivate activate frame ");
  hear({SDL_QUIT});
  EXPECT_EQ(heard, "deactivate ");
}

// The listeners are there before any turn, so they hear the start too. The game is activated and
// at once deactivated, which keeps the two in pairs, and it gets no frame until the window is
// restored.
TEST_F(WindowTest, SleepsWhenItIsMinimisedBeforeTheFirstTurn) {
  App::ME->activate.listen(note("activate"));
  App::ME->deactivate.listen(note("deactivate"));
  App::ME->enterFrame.listen(note("frame"));
  window(SDL_WINDOWEVENT_MINIMIZED);
  EXPECT_EQ(std::exchange(heard, ""), "activate deactivate ");
  window(SDL_WINDOWEVENT_RESTORED);
  EXPECT_EQ(heard, "activate frame ");
}

TEST_F(WindowTest, SleepsWhileAWaylandDeskDoesNotShowIt) {
  // Some versions of SDL give every new window the focus. One that was hidden has none.
  SDL_HideWindow(SDL_GL_GetCurrentWindow());
  window(SDL_WINDOWEVENT_SHOWN);
  auto wheel = std::make_shared<Quad>(100, 100, 0xFF0000);
  App::ME->overlay().addChild(wheel);
  WaylandDesk desk;
  // From here on this name hides the function window() of the fixture, so events have to be sent
  // before this line.
  auto& window = static_cast<Window&>(*Surface::ME);
  window.watchWith(std::make_unique<WaylandVisibility>(desk.display(), desk.surface()));
  int frames = 0;
  App::ME->enterFrame.listen({&owner, [&] { ++frames; }});
  // Takes the first activation before anybody listens, so the first phase can expect an empty
  // text.
  step();
  App::ME->activate.listen(note("activate"));
  App::ME->deactivate.listen(note("deactivate"));
  // BUSY means that the desk does no work at all and so answers nothing. MINIMISED means that it
  // works but does not show the window.
  enum Desk { SHOWS, MINIMISED, BUSY };
  struct Phase {
    Desk desk;
    bool moves;  ///< whether the picture does
    std::string heard;
    // The bounds on how many of the 120 turns may give a frame, both included.
    int leastFrames, mostFrames;
  };
  constexpr int TURNS = 120, SOME = 10;
  // The phases follow one another, so a desk that stays BUSY or MINIMISED first allows up to 10
  // frames until the window notices, and then none. A busy desk stops the frames without a
  // "deactivate"; a minimised one sends it. With a picture that stands still, the window may need
  // up to 120 / 2 + 10 = 70 frames to notice.
  const Phase phases[] = {
      {SHOWS, true, "", TURNS, TURNS},
      {BUSY, true, "", 1, SOME},
      {BUSY, true, "", 0, 0},
      {SHOWS, false, "", TURNS - SOME, TURNS},
      {MINIMISED, true, "deactivate ", 1, SOME},
      {MINIMISED, true, "", 0, 0},
      {SHOWS, false, "activate ", TURNS - SOME, TURNS},
      {MINIMISED, false, "deactivate ", 1, TURNS / 2 + SOME},
      {SHOWS, true, "activate ", TURNS - SOME, TURNS},
      {BUSY, true, "", 1, SOME},
  };
  for (const auto& phase : phases) {
    // The difference of the two pointers is the index of the phase, which a failure then prints.
    SCOPED_TRACE(&phase - phases);
    frames = 0;
    for (int turn = 0; turn < TURNS; ++turn) {
      if (phase.moves) wheel->rotation(wheel->rotation() + 0.1);
      // The desk works before the turn, so the turn can already see its answer.
      if (phase.desk != BUSY) desk.work(phase.desk == SHOWS);
      step();
    }
    EXPECT_EQ(std::exchange(heard, ""), phase.heard);
    EXPECT_GE(frames, phase.leastFrames);
    EXPECT_LE(frames, phase.mostFrames);
  }
  // The watcher uses the display and the surface of the desk, which ends with this test, so the
  // window has to let go of it first.
  window.watchWith(nullptr);
  SDL_ShowWindow(SDL_GL_GetCurrentWindow());
}

TEST_F(WindowTest, KeysHaveTheCodesThatTheGameKnows) {
  struct Case {
    SDL_Keycode symbol;
    SDL_Scancode place;
    int code;
  };
  constexpr SDL_Keycode RUSSIAN_ES = 0x441, GREEK_PSI = 0x3C8, HEBREW_BET = 0x5D1, O_UMLAUT = 0xF6;
  // The symbol decides where it can: the key at the place of Q that types an a gives 'A'. The
  // place decides for letters of other alphabets, so the Russian, Greek and Hebrew ones at the
  // place of C give 'C'. A Latin letter with an umlaut and punctuation do not fall back on the
  // place. Code 0 means that no key event is expected.
  const Case cases[] = {
      {SDLK_RETURN, SDL_SCANCODE_RETURN, 13},
      {SDLK_KP_ENTER, SDL_SCANCODE_KP_ENTER, 108},
      {SDLK_SPACE, SDL_SCANCODE_SPACE, 32},
      {SDLK_TAB, SDL_SCANCODE_TAB, 9},
      {SDLK_BACKSPACE, SDL_SCANCODE_BACKSPACE, 8},
      {SDLK_DELETE, SDL_SCANCODE_DELETE, 46},
      {SDLK_LEFT, SDL_SCANCODE_LEFT, 37},
      {SDLK_UP, SDL_SCANCODE_UP, 38},
      {SDLK_RIGHT, SDL_SCANCODE_RIGHT, 39},
      {SDLK_DOWN, SDL_SCANCODE_DOWN, 40},
      {SDLK_ESCAPE, SDL_SCANCODE_ESCAPE, App::BACK},
      {SDLK_AC_BACK, SDL_SCANCODE_AC_BACK, App::BACK},
      {SDLK_5, SDL_SCANCODE_5, '5'},
      {SDLK_a, SDL_SCANCODE_A, 'A'},
      {SDLK_a, SDL_SCANCODE_Q, 'A'},  // on a French keyboard
      {RUSSIAN_ES, SDL_SCANCODE_C, 'C'},
      {GREEK_PSI, SDL_SCANCODE_C, 'C'},
      {HEBREW_BET, SDL_SCANCODE_C, 'C'},
      // these only type a character; their codes in ASCII are those of other keys
      {SDLK_PERIOD, SDL_SCANCODE_PERIOD, 0},
      {SDLK_QUOTE, SDL_SCANCODE_APOSTROPHE, 0},
      {SDLK_LEFTBRACKET, SDL_SCANCODE_LEFTBRACKET, 0},
      {SDLK_HASH, SDL_SCANCODE_BACKSLASH, 0},
      {SDLK_LEFTPAREN, SDL_SCANCODE_5, 0},
      {SDLK_COMMA, SDL_SCANCODE_M, 0},
      {O_UMLAUT, SDL_SCANCODE_X, 0},  // on one of the Turkish keyboards
  };
  App::ME->keyDown.listen({&owner, [this](KeyEvent& event) {
                             // Assigns rather than adds, so the text tells of the last key event
                             // only.
                             heard = std::to_string(event.keyCode) + (event.repeated ? " again" : "");
                             event.prevented = true;
                           }});
  for (auto [symbol, place, code] : cases) {
    SDL_Event event{SDL_KEYDOWN};
    event.key.keysym.sym = symbol;
    event.key.keysym.scancode = place;
    std::string once = code ? std::to_string(code) : "", again = code ? once + " again" : "";
    heard = "";
    step(0.4);  // the game ignores a second press of the back key that comes too soon
    hear(event);
    EXPECT_EQ(heard, once) << symbol;
    event.key.repeat = 1;
    hear(event);
    // The text is not emptied between the two presses. For the back key it must stay as it was,
    // because a second call of the listener would have added " again".
    EXPECT_EQ(heard, code == App::BACK ? once : again) << "back is back once";
  }
  EXPECT_FALSE(SDL_IsTextInputActive()) << "an input method would get these keys";
}

// Begins a touch and a key press, lets something interrupt them, and only then sends their real
// ends. Each must end once: as a press if nothing came between, or as cancelled at the
// interruption, with the late release adding nothing.
TEST_F(WindowTest, NothingStaysPressedWhenItsEndGetsLost) {
  registerTestFonts();
  App::ME->overlay().addChild(std::make_shared<Quad>(768, 1024));
  App::ME->overlay().touched().listen({&owner, [this](TouchEvent& event) {
                                         const Touch& touch = event.touch;
                                         if (touch.phase == TouchPhase::ENDED) {
                                           // A touch that was taken away ends at the point
                                           // ELSEWHERE, which lets listeners tell it from a real
                                           // release.
                                           heard += touch.global == Touch::ELSEWHERE ? "nothing " : "press ";
                                         }
                                       }});
  App::ME->overlay().keys.listen({&owner, [this](KeyEvent& event) {
                                    if (!event.down) heard += event.cancelled ? "no key " : "key ";
                                  }});
  auto enter = [](Uint32 type) {
    SDL_Event event{type};
    event.key.keysym.sym = SDLK_RETURN;
    return event;
  };
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"press key ", [] {}},
      {"nothing no key ", [] { Dialogs::ME->nativeOKPopup("", "The line is back.", "OK"); }},
      {"nothing no key ", [] { window(SDL_WINDOWEVENT_MINIMIZED); }},
      {"nothing no key ",
       [&] {
         // this is how SDL reports the loss of the focus while a key is held down
         SDL_Event release = enter(SDL_KEYUP);
         // Only pushed, so that the release and the loss of the focus meet in one turn. With a
         // turn of its own, the release would count as a real one, as in the first case.
         SDL_PushEvent(&release);
         window(SDL_WINDOWEVENT_FOCUS_LOST);
       }},
  };
  for (const auto& [ends, happens] : cases) {
    button(SDL_MOUSEBUTTONDOWN, 100, 100);
    hear(enter(SDL_KEYDOWN));
    happens();
    App::ME->turn();
    button(SDL_MOUSEBUTTONUP, 100, 100);
    hear(enter(SDL_KEYUP));
    EXPECT_EQ(std::exchange(heard, ""), ends);
    // Closes the popup and wakes the window, so that the next case starts with neither in its way.
    if (Dialogs::ME->current()) Dialogs::ME->back();
    window(SDL_WINDOWEVENT_RESTORED);
  }
}

}  // namespace
}  // namespace platform
