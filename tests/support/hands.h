#pragma once

#include <functional>
#include <random>
#include <string>
#include <vector>

#include <SDL.h>

#include "platform/core/geometry.h"

/// The hands of a person with a fast mouse and a keyboard. What they do reaches the program through the
/// system's events, as in the real window:
///
///   Hands hands([this](double seconds) { pass(seconds); });
///   hands.click({384, 900});
///   hands.drag({384, 800}, {384, 300}, 0.5);
///   hands.type("anna.silva@example.com");
///
/// Points are those of the stage. A hand that holds the mouse button down trembles by a pixel.
class Hands {
 public:
  using Point = platform::Point;
  static constexpr double FRAME = 1.0 / 60;
  static constexpr double SLIP = 40;  ///< how far apart two presses can be that are meant for the same place

  /// `pass` must let the test's time pass.
  explicit Hands(std::function<void(double)> pass) : pass_(std::move(pass)) {}

  // --- the mouse

  void moveTo(Point to, double seconds = FRAME);
  /// Where the mouse is, or is going to.
  Point place() const { return aim_; }
  void press();
  void release();
  /// Whether the mouse button is held down.
  bool presses() const { return presses_; }
  /// Moves to the point, presses, and lets go after `seconds`.
  void click(Point at, double seconds = 0.05);
  /// Drags from one point to the other. Then the hand rests for some time before it lets go. Without a rest,
  /// a list goes on moving.
  void drag(Point from, Point to, double seconds, double rest = 0);
  void turnWheel(Point at, int notches);  ///< positive to scroll down

  // --- the keyboard

  struct Key {
    SDL_Scancode place;
    SDL_Keycode symbol;
    std::string text = "";  ///< what the key writes
  };
  /// A key of an English keyboard, such as "Return" or "Left Shift".
  static Key keyNamed(const char* name);
  static Key keyAt(SDL_Scancode place);

  void hold(const Key& key);
  void letGo(const Key& key);
  void strike(const Key& key);
  /// Writes a text as if the keyboard had a key for each of its letters and signs, as some keyboard has. An
  /// input method writes all other characters, such as emoji.
  void type(const std::string& text);
  void paste(const std::string& text);

  // --- both

  /// Lets time pass. Meanwhile, a held key repeats.
  void pass(double seconds);
  /// Lets go of the mouse and of all keys.
  void letGo();
  /// When he last pressed the mouse button or a key, as a time of the steady clock.
  double pressedAt() const { return pressedAt_; }
  /// The key that he last pressed. Unknown if it was the mouse button.
  SDL_Scancode pressedKey() const { return pressedKey_; }
  /// When he last pressed one or let go of it.
  double movedAt() const { return movedAt_; }

 private:
  void note(bool down, SDL_Scancode key = SDL_SCANCODE_UNKNOWN);
  void report(Point inWindow);
  void button(bool down);
  void key(const Key& key, bool down, bool repeated = false);
  void write(const std::string& text);
  bool holds(SDL_Scancode place) const;

  std::function<void(double)> pass_;
  std::mt19937 tremble_;
  Point aim_;    ///< where the mouse is going to, on the stage
  Point place_;  ///< where it is, in pixels of the window
  SDL_Point reported_{};
  bool presses_ = false;
  std::vector<Key> held_;  ///< the keys that are held down; only the last one repeats
  double heldFor_ = 0;
  double pressedAt_ = 0, movedAt_ = 0;
  SDL_Scancode pressedKey_ = SDL_SCANCODE_UNKNOWN;
};
