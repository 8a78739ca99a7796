#include "platform/app/window_app.h"

#include <algorithm>
#include <cmath>
#include <csignal>
#include <cstdio>
#include <cstdlib>

#include <SDL.h>
#include <pthread.h>
#include <sys/prctl.h>

#include "platform/app/keys.h"
#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "platform/core/memory.h"
#include "platform/device/dialogs.h"
#include "platform/net/http.h"
#include "platform/overlay/text_input.h"

namespace platform {

namespace {

constexpr double SECONDS_FOR_OPEN_REQUESTS = 2;
constexpr double ASLEEP_TURN = 1.0 / 20;
constexpr int SHIFT = 16, CONTROL = 17, ALT = 18, SUPER = 91;

/// Waits until the given time, but handles answers from the network at once. Otherwise several requests in a
/// row, as at the start, would take a frame each.
void waitUntil(double time) {
  for (double left; (left = time - DeviceClock::ME->steadySeconds()) > 0;) {
    int milliseconds = static_cast<int>(std::ceil(left * 1000));
    if (!Http::ME->busy()) return SDL_Delay(static_cast<Uint32>(milliseconds));
    Http::ME->wait(milliseconds);
    Loop::ME->turn();
  }
}

Point onStageOf(Layer& layer, Point point) {
  return layer.stage().toScreen(layer.viewPort()).inverse() * point;
}

/// Whether the window is losing the focus. Just before, SDL reports all keys as released that are held down.
bool losesFocus() {
  SDL_Event next[8];
  int count = SDL_PeepEvents(next, std::size(next), SDL_PEEKEVENT, SDL_WINDOWEVENT, SDL_WINDOWEVENT);
  return std::any_of(next, next + std::max(count, 0),
                     [](const auto& event) { return event.window.event == SDL_WINDOWEVENT_FOCUS_LOST; });
}

}  // namespace

bool App::open(const Start& start) {
  keepMemory();
  Window::start = start;
  // without this hint, a click on a window in the background would only bring it to the front, and not reach
  // the game
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  if (start.headless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  try {
    ME.use<WindowApp>();
    ME.get();
    return true;
  } catch (const std::exception& error) {
    giveUp(error.what());
    return false;
  }
}

void App::giveUp(const std::string& reason) {
  // While the box is open, nothing hears SDL's word of Ctrl+C and `kill`, so let them end the program at once. The
  // box is a process of its own, which must end with it.
  for (int signal : {SIGINT, SIGTERM}) std::signal(signal, SIG_DFL);
  ::pthread_atfork(nullptr, nullptr, [] { ::prctl(PR_SET_PDEATHSIG, SIGKILL); });
  // If the player's language is not installed, the box would cut the text at the first accent.
  ::setenv("LC_ALL", "C.UTF-8", 1);
  const char* title = Window::start.title.c_str();
  if (SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title, reason.c_str(), nullptr) == 0) return;
  std::fprintf(stderr, "%s: %s\n", title, reason.c_str());
}

WindowApp::WindowApp()
    : start_(Window::start), presses_(start_.screen.width, [this](Point point) { return frontAt(point); }) {
  Surface::ME.use<Window>();
  window_ = static_cast<Window*>(Surface::ME.get());
  window_->drawAbove = {this, &WindowApp::drawOverlay};
  overlay_ = std::make_shared<Stage>(start_.screen.width, start_.screen.height);
  for (auto& level : levels_) {
    level = std::make_shared<Container>();
    overlay_->addChild(level);
  }
  dialogs_ = std::make_shared<DialogView>(*this);
  overlay(OverlayLevel::DIALOGS).addChild(dialogs_);
  Dialogs::ME->changed.listen({this, [this] {
                                 // Not at once, because a button may open a dialog while it hears its press.
                                 if (Dialogs::ME->current()) Loop::ME->post({this, &WindowApp::letGo});
                               }});
  // SDL hears Ctrl+C and `kill`. When his terminal closes, the player leaves in the same way, unless he has used
  // `nohup`.
  if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
  // SDL begins with text input switched on. Then an input method would get the game's keys.
  SDL_StopTextInput();
  nextTurn_ = DeviceClock::ME->steadySeconds();
  if (!start_.headless) instance_.emplace();
}

WindowApp::~WindowApp() = default;

void WindowApp::frameRate(double value) { frameRate_ = std::clamp(value, SLOWEST, FASTEST); }

void WindowApp::textInput(bool on, const Rectangle& area) {
  writes_ = on;
  if (!on) return SDL_StopTextInput();
  Rectangle r = window_->toWindow(area);
  SDL_Rect place{static_cast<int>(r.x), static_cast<int>(r.y), static_cast<int>(r.width),
                 static_cast<int>(r.height)};
  SDL_SetTextInputRect(&place);
  SDL_StartTextInput();
}

void WindowApp::wake(bool on) {
  wakes_ = on;
  if (!begun_ || std::exchange(awake_, on) == on) return;
  // the display stays on while the player sees the game, and may be locked as soon as he has minimised it
  if (on) {
    SDL_DisableScreenSaver();
    activate();
  } else {
    SDL_EnableScreenSaver();
    deactivate();
  }
}

/// Comes to the front when the player starts the game again, and passes the links of that start to the game.
void WindowApp::hearOtherStart() {
  auto links = instance_->receive();
  if (!links) return;
  window_->toFront();
  if (!links->empty()) invoke(*links);
}

void WindowApp::exit() {
  if (exitTime_ != 0) return;
  instance_.reset();  // who starts the game from now on gets a new one
  exitTime_ = DeviceClock::ME->steadySeconds() + SECONDS_FOR_OPEN_REQUESTS;
  awake_ = begun_;  // also a hidden game must hear that it ends
  wake(false);
}

bool WindowApp::isOver() {
  if (exitTime_ == 0) return false;
  bool open = false;
  busy(open);
  return !open || DeviceClock::ME->steadySeconds() >= exitTime_;
}

int WindowApp::run() {
  while (!isOver()) {
    turn();
    waitForNextTurn();
  }
  return 0;
}

void WindowApp::turn() {
  if (Layer* layer = Layer::current()) layer->beginTurn();
  SDL_Event event;
  while (SDL_PollEvent(&event)) hear(event);
  window_->watch();
  passMovement();
  presses_.watch();
  Loop::ME->turn();
  if (exitTime_ == 0 && !std::exchange(begun_, true)) {
    bool seen = wakes_;
    wake(true);
    invoke(start_.arguments);
    if (!seen) wake(false);  // the window was minimised during the start, so pause the game now
  }
  if (instance_) hearOtherStart();
  if (awake_ && Gpu::ME->ready() && window_->wantsFrame()) frame();
  Loop::ME->endFrame();
}

void WindowApp::frame() {
  window_->wasPresented();
  enterFrame();
  if (window_->wasPresented()) return;
  window_->clear();
  window_->present();
}

void WindowApp::drawOverlay() {
  window_->draw(painter_, *overlay_, {0, 0, overlay_->stageWidth(), overlay_->stageHeight()});
}

/// Frames come at the refresh of the display, or at every second one, whatever is nearest to the rate asked
/// for.
double WindowApp::frameLength() const {
  double refresh = window_->refreshRate() > 0 ? window_->refreshRate() : 60;
  return std::max(1.0, std::round(refresh / frameRate_)) / refresh;
}

void WindowApp::waitForNextTurn() {
  double length = awake_ ? frameLength() : ASLEEP_TURN;
  double now = DeviceClock::ME->steadySeconds();
  nextTurn_ += length;
  // The program is late by more than a frame. Forget the lost time. Otherwise the next turns would follow
  // without a pause until they have caught up.
  if (nextTurn_ < now - length) nextTurn_ = now;
  // Showing a frame waits for the display. If less than half of the frame's time is left after that, do not
  // wait again, or the next frame would come too late.
  if (nextTurn_ - now > length / 2) waitUntil(nextTurn_);
}

/// Tells the game where the mouse has moved. A mouse may report a thousand movements a second. The game gets
/// them as one movement a turn, like those of a finger on a phone.
void WindowApp::passMovement() {
  if (auto point = std::exchange(movedTo_, std::nullopt)) pointer(TouchPhase::HOVER, *point);
}

void WindowApp::hear(const SDL_Event& event) {
  auto at = [&](int x, int y) { return window_->toScreen({static_cast<double>(x), static_cast<double>(y)}); };
  if (event.type == SDL_MOUSEMOTION) return void(movedTo_ = at(event.motion.x, event.motion.y));
  // SDL reports each movement of a finger twice. The other report is that of a mouse.
  if (event.type == SDL_FINGERMOTION) return;
  passMovement();  // a press or a release must find the pointer where it was at that moment
  switch (event.type) {
    case SDL_QUIT:
      return exit();
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return mouseButton(event.type == SDL_MOUSEBUTTONDOWN, at(event.button.x, event.button.y));
    case SDL_MOUSEWHEEL:
      return wheel(pointer_, -event.wheel.preciseY);
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      if (event.type == SDL_KEYUP && losesFocus()) letGo();
      return key(keyCodeOf(event.key.keysym), event.type == SDL_KEYDOWN, event.key.repeat != 0);
    case SDL_TEXTINPUT:
      // On a Russian keyboard, Control+C also types its letter, which would replace what has just been copied.
      if (control_ && !alt_) return;
      return typed({event.text.text, false});
    case SDL_TEXTEDITING:
      return typed({event.edit.text, true});
    case SDL_WINDOWEVENT:
      break;
    default:
      return;
  }
  switch (event.window.event) {
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
      letGo();
      // SDL does not hear the button go up now. It will still take it for pressed, and not report its next press.
      missesPress_ = SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
      return wake(false);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return letGo();
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return presses_.returnsToWindow();
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:  // the only word of it when the window was minimised before
    case SDL_WINDOWEVENT_SHOWN:
      window_->outdate();
      return wake(exitTime_ == 0);
    case SDL_WINDOWEVENT_EXPOSED:
      return window_->outdate();
    case SDL_WINDOWEVENT_LEAVE:
      // a drag goes on outside of the window
      if (layerTouches_.holds() || aboveTouches_.holds()) return;
      return pointer(TouchPhase::HOVER, {-1, -1});
    default:
      return;
  }
}

void WindowApp::mouseButton(bool down, Point point) {
  bool missed = std::exchange(missesPress_, false);
  // A minimised window may still hear the button go up. That press has ended when the window went away.
  if (!wakes_) return;
  if (missed) pointer(TouchPhase::BEGAN, point);
  pointer(down ? TouchPhase::BEGAN : TouchPhase::ENDED, point);
}

/// Returns the dialog, text input or other object that lies above the game at this point, or null. While the
/// game ignores touches, only dialogs are found.
DisplayObject* WindowApp::overlayAt(Point point) {
  return pointerInput_ ? overlay_->Container::hitTest(point) : overlay(OverlayLevel::DIALOGS).hitTest(point);
}

DisplayObject* WindowApp::frontAt(Point point) {
  DisplayObject* above = overlayAt(point);
  return above ? above : layerAt(point);
}

DisplayObject* WindowApp::layerAt(Point point) const {
  Layer* layer = Layer::current();
  return layer && pointerInput_ ? layer->stage().hitTest(onStageOf(*layer, point)) : nullptr;
}

/// Where an object lies on the screen.
Rectangle WindowApp::areaOf(const Container& object) const {
  if (overlay_->contains(&object)) return object.bounds(*overlay_);
  Layer* layer = Layer::current();
  return layer ? layer->stage().toScreen(layer->viewPort()).bounds(object.bounds(layer->stage()))
               : Rectangle{};
}

bool WindowApp::reaches(const Container& object) {
  Rectangle area = areaOf(object);
  Point middle{area.x + area.width / 2, area.y + area.height / 2};
  return !overlayAt(middle) && object.contains(layerAt(middle));
}

void WindowApp::wheel(Point point, double notches) {
  WheelEvent event{overlayAt(point) ? nullptr : layerAt(point), notches};
  if (event.target) wheeled(event);
}

void WindowApp::pointer(TouchPhase phase, Point point) {
  pointer_ = point;
  bool begins = phase == TouchPhase::BEGAN;
  DisplayObject* front = frontAt(point);
  DisplayObject* target = begins ? presses_.reach(point) : front;
  bool toLayer = layerTouches_.holds() || (!overlay_->contains(front) && !aboveTouches_.holds());
  // who answers a dialog goes on writing where he was
  TextInput* input = !begins || dialogs_->contains(front) ? nullptr : TextInput::focused();
  if (input && target == front && !input->contains(front)) TextInput::dropFocus();
  Layer* layer = Layer::current();
  if (layer && (toLayer || phase == TouchPhase::HOVER)) {
    layerTouches_.handle(phase, onStageOf(*layer, point), toLayer ? target : nullptr, presses_.taps());
  }
  if (!toLayer || phase == TouchPhase::HOVER)
    aboveTouches_.handle(phase, point, toLayer ? nullptr : target, presses_.taps());
  window_->showHand(aboveTouches_.wantsHand() || layerTouches_.wantsHand());
}

/// Ends all presses without effect. The game must not wait for the player to let go, because a dialog or
/// another window may hear of that instead.
void WindowApp::letGo() {
  layerTouches_.cancel();
  aboveTouches_.cancel();
  for (int keyCode : std::exchange(heldKeys_, {})) {
    KeyEvent event{.keyCode = keyCode, .cancelled = true};
    sendKey(event);
  }
}

void WindowApp::sendKey(KeyEvent& event) {
  overlay_->keys(event);
  if (Layer* layer = Layer::current()) layer->stage().keys(event);
}

void WindowApp::key(int keyCode, bool down, bool repeated) {
  if (keyCode == 0) return;
  // a back key that is held down must not close one screen after the other
  if (keyCode == BACK && repeated) return;
  if (keyCode == SHIFT) shift_ = down;
  if (keyCode == CONTROL) control_ = down;
  if (keyCode == ALT) alt_ = down;
  if (keyCode == SUPER) super_ = down;
  KeyEvent event{keyCode, down, repeated, false, shift_, control_};
  if (!down) {
    // who has got the press also gets the release, whatever has opened meanwhile
    if (heldKeys_.erase(keyCode) > 0) sendKey(event);
    return;
  }
  pressKey(repeated ? event : presses_.strike(event));
}

void WindowApp::pressKey(KeyEvent& event) {
  if (dialogs_->key(event)) return void(event.take(*dialogs_));
  if (TextInput* input = TextInput::focused()) {
    event.take(*input);
    return input->key(event);
  }
  // two quick presses must not close two screens, and more neither
  if (event.keyCode == BACK && event.reserved) return void(event.prevented = true);
  // the game does not get shortcuts such as Control+C, or it would take them for the plain key
  if (control_ || alt_ || super_) return;
  if (!writes_) {
    heldKeys_.insert(event.keyCode);
    sendKey(event);
  }
  keyDown(event);
  if (event.keyCode == BACK && !event.prevented) exit();
}

}  // namespace platform
