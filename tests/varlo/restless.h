#pragma once

#include <cstdlib>
#include <fstream>
#include <map>
#include <numbers>
#include <random>
#include <utility>

#include "domain/texts/dictio.h"
#include "engine/data/reports.h"
#include "platform/app/window.h"
#include "platform/data/unicode.h"
#include "platform/device/dialogs.h"
#include "platform/overlay/text_input.h"
#include "platform/overlay/widgets.h"
#include "platform/texture/bitmap.h"
#include "support/device.h"
#include "support/steady_line.h"
#include "varlo/components/input_context.h"
#include "varlo/eyes.h"
#include "varlo/room.h"
#include "varlo/zavi/board/powerup_board_card.h"
#include "varlo/zavi/kart/choose_kart.h"
#include "varlo/zavi/kart/go_button.h"
#include "varlo/zavi/kart/kart_roulet.h"
#include "varlo/zavi/screen/panel/auto_play_panel.h"

namespace varlo {

/// Passes everything on to the game's own log, keeps the errors, and tells each line to `heard`.
struct ErrorWatch : Logger {
  struct Report {
    std::string text;
    std::string log;  ///< the last lines of the game's log before the error
  };

  ErrorWatch() {
    if (const char* file = std::getenv("RESTLESS_LOG")) whole.open(file);
    Utils::setLogger(this);
  }
  ~ErrorWatch() override { Utils::setLogger(real); }

  void log(const std::string& line, const std::string& caller) override {
    if (whole.is_open()) whole << line << std::endl;
    heard(line);
    real->log(line, caller);
  }
  void logRemote(const std::string& text) override { real->logRemote(text); }
  void logError(const std::exception& error, const std::string& caller, bool fatal, Dumps* dumps) override {
    auto* own = dynamic_cast<const Error*>(&error);
    // The app also reports purchases and some gifts as errors, so that the server can count them. Ignore
    // these reports.
    bool receipt = own && (own->id == RemoteDump::PAYMENT_ANSWERED || own->id == RemoteDump::SPARE_GIFT);
    const auto& lines = getBuffer();
    if (!receipt) {
      reports.push_back({(fatal ? "fatal: " : "") + std::string(error.what()),
                         lines.substr(lines.size() - std::min<std::size_t>(lines.size(), 3000))});
    }
    real->logError(error, caller, fatal, dumps);
  }
  void connectLogReceiver(LogReceiver& receiver) override { real->connectLogReceiver(receiver); }
  void disconnectLogReceiver() override { real->disconnectLogReceiver(); }
  void console(const std::string&, const std::string&, const std::string&, Callback<>) override {}
  const std::string& getBuffer() const override { return real->getBuffer(); }

  Logger* real = Utils::loggerImpl();
  Signal<const std::string&> heard;
  std::vector<Report> reports;
  std::ofstream whole;
};

namespace zavi {

/// A restless player with human hands and eyes, for both programs. `RESTLESS_SEED` changes what he does.
template <std::derived_from<RoomTest> Program>
class Restless : public Program {
 protected:
  using Program::hands;
  using Program::middleOf;
  using Program::pass;

  void start() override {
    Http::ME.use<SteadyLine>();
    Random::ME->seed(setting("RESTLESS_SEED", 1));
    // On most displays the window is larger than the phone's screen. Then the mouse moves by less than a unit.
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), WIDTH, HEIGHT);
    Program::start();
    eyes.emplace(hands);
    App::ME->enterFrame.listen({this->game.get(), [this] { eyes->look(); }});
  }
  ~Restless() override {
    this->stop();
    Http::ME.use<Http>();
  }

  static int setting(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
  }
  int below(int count) { return static_cast<int>(whim_() % count); }
  /// A short time of less than that many frames.
  double moment(int frames) { return below(frames) * Hands::FRAME; }
  Point anywhere() { return {double(below(768)), double(below(1024))}; }

  /// Sends the program to the background for some time.
  void sleep(double seconds) {
    ++sleeps;
    this->runUntil([] { return !Http::ME->busy(); });
    window(SDL_WINDOWEVENT_MINIMIZED);
    this->runUntil([] { return !Http::ME->busy(); });
    this->clock().pass(seconds);
    App::ME->turn();
    window(SDL_WINDOWEVENT_RESTORED);
  }

  // --- the mouse

  /// Clicks a button that a finger can hit, or does something else with it. Picks two buttons at random, and
  /// takes the one whose kind was pressed less often.
  void handleAnyButton() {
    auto& stage = Layer::current()->stage();
    auto buttons = this->template findAll<Component>([&](Component& one) {
      auto* touchable = dynamic_cast<TouchableComponent*>(&one);
      if (!(touchable && touchable->enabled()) && !dynamic_cast<InputField*>(&one)) return false;
      Point at = middleOf(one);
      auto* hit = Rectangle{0, 0, 768, 1024}.contains(at) ? stage.hitTest(at) : nullptr;
      return hit && (!touchable || one.contains(hit));
    });
    if (buttons.empty()) return;
    auto any = [&] { return buttons[below(static_cast<int>(buttons.size()))]; };
    auto kind = [](Component* one) {
      return std::string(classOf(*one->parent())) + "." + std::string(classOf(*one)) + " " + one->name();
    };
    auto* button = any();
    if (auto* other = any(); pressed_[kind(other)] < pressed_[kind(button)]) button = other;
    ++pressed_[kind(button)];
    Utils::log("HE TAPS " + kind(button));
    auto* touchable = dynamic_cast<TouchableComponent*>(button);
    if (touchable && below(4) > 0) return clickOn(*touchable);
    if (!touchable && below(4) > 0) {
      hands.click(middleOf(*button));
      return write();
    }
    handle(middleOf(*button) + Point{below(40) - 20.0, below(40) - 20.0});
  }
  /// Does one of the things that a hand does to what it sees in this place.
  void handle(Point at) {
    int how = below(100);
    Utils::log("HIS HAND GOES TO " + logText(at.x) + "," + logText(at.y));
    if (how < 50) return hands.click(at, moment(12));
    if (how < 65) return clickTwice(at);
    if (how < 80) return takeBack(at);
    if (how < 83) return hands.click(at, 1.2);
    if (how < 90) return hands.drag(at, anywhere(), moment(8));
    if (how < 95) return hands.drag(at, at + Point{below(400) - 200.0, below(400) - 200.0}, 1, moment(20));
    hands.turnWheel(at, below(11) - 5);
  }
  /// A pause after which a press still follows the last one without thinking: 0.1 to 1.5 seconds.
  double hastyPause() { return (6 + below(84)) * Hands::FRAME; }
  /// Clicks twice, though he may have meant only one click. His eyes tell whether the second one has bound him to
  /// what the first one has brought.
  void clickTwice(Point at) {
    hands.click(at);
    clickAgain(at);
  }
  /// In half of the cases, his hand has slipped a little since the first click.
  void clickAgain(Point at) {
    hands.pass(hastyPause());
    constexpr int SIDE = static_cast<int>(Hands::SLIP / std::numbers::sqrt2);
    auto slip = [&] { return static_cast<double>(below(2 * SIDE + 1) - SIDE); };
    hands.click(below(2) ? at : at + Point{slip(), slip()});
  }
  /// Presses, slides far away and lets go there.
  void takeBack(Point at) {
    Point away{at.x < 384 ? at.x + 300 : at.x - 300, at.y < 512 ? at.y + 300 : at.y - 300};
    // The game has yet to hear that he has let go of a key, and that may pay something.
    hands.pass(Hands::FRAME);
    bool paid = costs([&] { hands.drag(at, away, moment(12)); });
    EXPECT_FALSE(paid) << "he pays for a press that he has taken back\n" << this->endOfLog();
  }
  /// Whether the player has less money after a gesture. What autoplay spends does not count.
  template <class Gesture>
  bool costs(Gesture gesture) {
    bool automatic = AutoPlayController::ME->running();
    int cash = this->cash(), coins = this->coins();
    gesture();
    return !automatic && !AutoPlayController::ME->running() && (this->cash() < cash || this->coins() < coins);
  }

  /// Clicks a button, in half of the cases after a look at it. If a finger could reach it all the time, it must
  /// then hear the click, whatever the hands have done before. Sometimes he clicks twice.
  void clickOn(TouchableComponent& button) {
    constexpr double A_LOOK = 0.75;  // seconds
    Weak<TouchableComponent> target = &button;
    std::string name = std::string(classOf(button)) + " " + button.name();
    Point at = middleOf(button);
    auto ready = [&] {
      return target && target->enabled() && !target->blocked() && App::ME->reaches(*target.get()) &&
             (middleOf(*target.get()) - at).length() < 5;
    };
    Object ear;
    bool heard = false;
    button.RELEASE.listen({&ear, [&heard] { heard = true; }});
    hands.release();
    hands.moveTo(at);
    bool counts = below(2) && !name.starts_with("TapArea");  // which stands for a button that may be off
    for (double left = counts ? A_LOOK : 0; left > 0; left -= Hands::FRAME) {
      hands.pass(Hands::FRAME);
      counts = counts && ready();
    }
    if (Dialogs::ME->current()) return;  // it has come meanwhile, and he sees it
    counts = counts && !AutoPlayController::ME->running();
    hands.press();
    hands.pass(Hands::FRAME + moment(6));
    counts = counts && ready();
    hands.release();
    hands.pass(Hands::FRAME);
    EXPECT_TRUE(heard || !counts || !ready()) << name << " does not hear a click\n" << this->endOfLog();
    if (below(3) == 0) clickAgain(at);
  }
  /// Takes the hands off mouse and keyboard. Then no button may look pressed.
  void letGo() {
    hands.letGo();
    pass(0.5);
    for (auto* button : this->template findAll<ButtonComponent>()) {
      EXPECT_FALSE(button->pressed() && button->enabled())
          << classOf(*button) << " " << button->name() << " stays pressed";
    }
  }
  /// Closes the open dialog, or presses one of its buttons, but never the one that ends the program.
  void answerDialog() {
    const auto& texts = Dialogs::ME->current()->buttons;
    auto choice = static_cast<std::size_t>(below(static_cast<int>(texts.size())));
    if (below(2) || upperCase(texts[choice]) == Dictio::upper("Exit"))
      return hands.strike(Hands::keyNamed("Escape"));
    auto buttons = this->template findAll<PlainButton>();  // the last one of the dialog comes first
    if (buttons.empty()) return;                           // it is only just appearing
    Point at = middleOf(*buttons[buttons.size() - 1 - choice]);
    auto answered = [asked = Dialogs::ME->current()->number] {
      return !Dialogs::ME->current() || Dialogs::ME->current()->number != asked;
    };
    hands.click(at);
    if (answered() || below(2)) return;
    // it has only just appeared; now he is in no hurry, so it must hear him
    hands.pass(0.8);
    if (!answered()) hands.click(at);
    hands.pass(Hands::FRAME);
    EXPECT_TRUE(answered()) << "a dialog does not hear him\n" << this->endOfLog();
  }

  // --- the keyboard

  /// Any key of the keyboard. Most of the time, it is one that does something in the game.
  Hands::Key anyKey() {
    constexpr const char* KEYS[] = {"Return", "Space", "Up", "Down", "Left", "Right", "Escape"};
    if (below(3) > 0) return Hands::keyNamed(KEYS[below(std::size(KEYS))]);
    return Hands::keyAt(static_cast<SDL_Scancode>(SDL_SCANCODE_A + below(SDL_SCANCODE_AC_BACK)));
  }
  void strikeTwice(const Hands::Key& key) {
    hands.strike(key);
    hands.pass(hastyPause());
    hands.strike(key);
  }
  /// Types into the text of the field that has the focus, at any place. All of it must arrive.
  void write() {
    constexpr const char* WORDS[] = {
        "Ana", "anna.silva@example.com", "912345678",       "%store%",     "{\"a\":4}", "(", " ",
        "é😀",  "it's #1 & [50%]!",       "Ação über Ñandú", "$-*/+=?;:,<>"};
    hands.letGo();
    std::string word = WORDS[below(std::size(WORDS))];
    Weak<TextInput> field = TextInput::focused();
    if (!field) return hands.type(word);
    hands.strike(Hands::keyNamed("End"));  // what is selected would be replaced
    for (int left = below(5); left > 0; --left) hands.strike(Hands::keyNamed("Left"));
    std::string before = field->text();
    bool fits = field->restrict.empty() && std::cmp_less_equal(utf16Length(before + word), field->maxChars);
    if (below(20) == 0) return hands.paste(std::string(300'000, 'x'));
    hands.type(word);
    if (!fits || !field || !field->hasFocus()) return;
    std::string after = field->text();
    bool whole = false;
    for (auto at = after.find(word); at != after.npos; at = after.find(word, at + 1)) {
      whole = whole || std::string(after).erase(at, word.size()) == before;
    }
    EXPECT_TRUE(whole) << "he types " << word << " into " << before << ", and it becomes " << after;
  }

  /// Presses something that continues the game in the room, if there is anything.
  void playOn() {
    auto& room = this->room();
    if (room.cardPanel->enabledRadovBall()) {
      return hands.click(middleOf(room.cardPanel->getCard(below(4)).slot(Square::at(below(SQUARES)))));
    }
    if (room.phase() == Zavi::Phase::BOARD_CARD) return hands.strike(Hands::keyNamed("Return"));
    if (room.kartGameActive() && ChooseKart::ME) {
      return void(tryTo(*ChooseKart::ME->offers[below(2)].button) || tryTo(*KartRoulet::ME->btGo));
    }
    if (below(30) == 0) return startAutoPlay();
    if (AutoPlayController::ME->running() && below(4) == 0)
      return hands.click(middleOf(*this->panel().playButton));
    if (below(3) > 0 || !tryTo(*this->panel().endButton)) tryTo(*this->panel().playButton);
  }
  void startAutoPlay() {
    hands.click(middleOf(*this->panel().playButton), 1.2);
    auto& panel = *this->room().autoPlayPanel;
    if (panel.state() != AutoPlayPanel::MENU_OPENED) return;
    hands.pass(0.7);
    hands.click(middleOf(*panel.getContainerButtons()->getChildAt(below(2))));
  }

  /// Of each frame, the window draws only what has changed. Lets it show a few frames, and compares the last
  /// one with the same frame drawn whole.
  void comparePictures() {
    Surface::ME->draws = true;
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 768, 1024);
    for (int left = 3 + below(4); left > 0; --left) {
      this->clock().pass(Hands::FRAME);
      App::ME->turn();
    }
    // While the layer's time stands still, nothing moves on. Only a caret that blinks is drawn one frame late.
    Layer::current()->stop();
    App::ME->enterFrame();
    auto parts = Surface::ME->capture();
    static_cast<Window&>(*Surface::ME).outdate();
    App::ME->enterFrame();
    auto whole = Surface::ME->capture();
    Layer::current()->start();
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), WIDTH, HEIGHT);
    if (std::ranges::equal(parts->pixels(), whole->pixels())) return;
    this->picture("restless_parts", *parts);
    this->picture("restless_whole", *whole);
    ADD_FAILURE() << "the window shows something else than the frame\n" << this->endOfLog();
  }

  /// Saves a picture of the screen at which the player could not go on.
  void keepPicture() {
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 768, 1024);
    this->picture("restless");
  }

  int sleeps = 0;
  std::optional<Eyes> eyes;

 private:
  static constexpr int WIDTH = 1089, HEIGHT = 1452;  ///< of the window

  static void window(SDL_WindowEventID what) {
    SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = static_cast<Uint8>(what)}};
    SDL_PushEvent(&event);
    App::ME->turn();
  }
  /// Clicks a button that is on, or what has taken its place, such as CANCEL.
  bool tryTo(TouchableComponent& button) {
    for (DisplayObject* part = &button; part; part = part->parent()) {
      if (!part->visible() || part->alpha() == 0) return false;
    }
    if (!button.enabled()) return false;
    clickOn(button);
    return true;
  }

  Browser browser_;
  std::map<std::string, int> pressed_;  ///< how often he has pressed each kind of button
  std::mt19937 whim_ = std::mt19937(setting("RESTLESS_SEED", 1));
};

}  // namespace zavi
}  // namespace varlo
