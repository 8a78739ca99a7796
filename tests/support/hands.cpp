/*
 * Turns gestures on the stage into SDL mouse and key events, and lets time pass between them
 * through `pass_`, so that the program can react. `presses_` and `held_` outlive each call: they
 * decide which events are sent, whether the mouse trembles and which key repeats. So each `press`
 * or `hold` lasts until its release.
 */
#include "support/hands.h"

#include <algorithm>
#include <cmath>

#include "platform/app/window.h"
#include "platform/core/clock.h"
#include "platform/data/unicode.h"
#include "platform/device/phone_services.h"
#include "platform/text/styled_text.h"

using namespace platform;

namespace {

constexpr int REPORTS = 16;  // of the mouse in a frame
constexpr double UNTIL_KEYS_REPEAT = 0.5;

// Without a current layer, the point is taken as one of the surface already. The surface must be a
// `Window`, because the cast isn't checked.
Point inWindow(Point onStage) {
  if (auto* layer = Layer::current()) {
    onStage = layer->stage().toScreen(layer->viewPort()) * onStage;
  }
  Rectangle place = static_cast<Window&>(*Surface::ME).toWindow({onStage.x, onStage.y, 0, 0});
  return {place.x, place.y};
}

void send(SDL_Event event) { SDL_PushEvent(&event); }

}  // namespace

void Hands::note(bool down, SDL_Scancode key) {
  movedAt_ = DeviceClock::ME->steadySeconds();
  if (!down) return;
  pressedAt_ = movedAt_;
  pressedKey_ = key;
}

// --- the mouse

void Hands::report(Point inWindow) {
  // Each axis shifts by -1, 0 or 1. The unsigned remainder becomes a double first, since 0 - 1
  // would otherwise wrap.
  if (presses_) inWindow = inWindow + Point{double(tremble_() % 3) - 1, double(tremble_() % 3) - 1};
  SDL_Point at{static_cast<int>(std::lround(inWindow.x)), static_cast<int>(std::lround(inWindow.y))};
  if (at.x == reported_.x && at.y == reported_.y) return;
  reported_ = at;
  send({.motion = {.type = SDL_MOUSEMOTION, .x = at.x, .y = at.y}});
}

void Hands::button(bool down) {
  // Pressing twice or releasing an idle button sends nothing, so gestures can begin with
  // `release`.
  if (std::exchange(presses_, down) == down) return;
  note(down);
  Uint32 type = down ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP;
  send({.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = reported_.x, .y = reported_.y}});
}

void Hands::moveTo(Point to, double seconds) {
  aim_ = to;
  // The target is converted once, at the start. In half a second, the mouse takes 30 frames of 16
  // steps, 480 in all, each computed from the start so that rounding errors don't add up.
  Point from = place_, way = inWindow(to) - from;
  int frames = std::max(1, static_cast<int>(std::lround(seconds / FRAME)));
  for (int i = 1; i <= frames * REPORTS; ++i) {
    place_ = from + way * (static_cast<double>(i) / (frames * REPORTS));
    report(place_);
    if (i % REPORTS == 0) pass_(FRAME);
  }
}

void Hands::press() { button(true); }
void Hands::release() { button(false); }

void Hands::click(Point at, double seconds) {
  release();
  moveTo(at);
  press();
  pass(std::max(seconds, FRAME));
  release();
  pass(FRAME);
}

void Hands::drag(Point from, Point to, double seconds, double rest) {
  release();
  moveTo(from);
  press();
  pass(FRAME);
  moveTo(to, seconds);
  pass(rest);
  release();
  pass(FRAME);
}

void Hands::turnWheel(Point at, int notches) {
  moveTo(at);
  for (int left = std::abs(notches); left > 0; --left) {
    // SDL counts scrolling down as negative, so 3 notches become three events of -1.
    float way = notches > 0 ? -1 : 1;
    send({.wheel = {.type = SDL_MOUSEWHEEL, .y = static_cast<Sint32>(way), .preciseY = way}});
    pass(2 * FRAME);
  }
}

// --- the keyboard

Hands::Key Hands::keyNamed(const char* name) { return keyAt(SDL_GetScancodeFromName(name)); }

Hands::Key Hands::keyAt(SDL_Scancode place) {
  SDL_Keycode symbol = SDL_GetKeyFromScancode(place);
  bool writes = symbol >= SDLK_SPACE && symbol < SDLK_DELETE;
  return {place, symbol, writes ? std::string(1, static_cast<char>(symbol)) : ""};
}

bool Hands::holds(SDL_Scancode place) const { return std::ranges::count(held_, place, &Key::place) > 0; }

void Hands::key(const Key& key, bool down, bool repeated) {
  // Repeats aren't noted, so `pressedAt_` stays at the real press.
  if (!repeated) note(down, key.place);
  Uint32 type = down ? SDL_KEYDOWN : SDL_KEYUP;
  send({.key = {.type = type, .repeat = repeated, .keysym = {.scancode = key.place, .sym = key.symbol}}});
  // With Ctrl held, a key is a command and writes nothing; `paste` relies on this.
  if (down && !holds(SDL_SCANCODE_LCTRL) && !holds(SDL_SCANCODE_RCTRL)) write(key.text);
}

/// The system sends texts only while the program asks for them.
void Hands::write(const std::string& text) {
  if (text.empty() || !SDL_IsTextInputActive()) return;
  SDL_Event event{SDL_TEXTINPUT};
  SDL_strlcpy(event.text.text, text.c_str(), sizeof event.text.text);
  send(event);
}

void Hands::hold(const Key& key) {
  if (holds(key.place)) return;
  this->key(key, true);
  held_.push_back(key);
  // Restarts the delay, since the newest key is now the one that repeats.
  heldFor_ = 0;
}

void Hands::letGo(const Key& key) {
  if (std::erase_if(held_, [&](const Key& one) { return one.place == key.place; })) this->key(key, false);
}

void Hands::strike(const Key& key) {
  // A key already held must go up first, or `hold` would ignore it.
  letGo(key);
  hold(key);
  pass(FRAME);
  letGo(key);
}

void Hands::type(const std::string& text) {
  const Key shift = keyNamed("Left Shift");
  for (char32_t character : plainText(text).characters) {
    std::string written = utf8(std::u32string(1, character));
    if (character > 0xFF) {
      write(written);
      pass(FRAME);
      continue;
    }
    // For "A", Shift is held and the key "a" is struck with the text "A". A sign such as "!"
    // equals its lower case and comes without Shift.
    std::string small = lowerCase(written);
    auto symbol = static_cast<SDL_Keycode>(plainText(small).characters.front());
    if (small != written) hold(shift);
    strike({SDL_GetScancodeFromKey(symbol), symbol, written});
    letGo(shift);
  }
}

void Hands::paste(const std::string& text) {
  PhoneServices::ME->clipboard(text);
  hold(keyNamed("Left Ctrl"));
  strike(keyNamed("V"));
  letGo(keyNamed("Left Ctrl"));
}

// --- both

void Hands::pass(double seconds) {
  for (auto left = std::lround(seconds / FRAME); left > 0; --left) {
    if (presses_) report(place_);
    heldFor_ += FRAME;
    if (!held_.empty() && heldFor_ > UNTIL_KEYS_REPEAT) key(held_.back(), true, true);
    pass_(FRAME);
  }
}

// Each key is copied first, because the other `letGo` erases from `held_` while it still reads its
// argument.
void Hands::letGo() {
  release();
  while (!held_.empty()) letGo(Key(held_.back()));
  pass(FRAME);
}
