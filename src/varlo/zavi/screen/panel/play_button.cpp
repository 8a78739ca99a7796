#include "varlo/zavi/screen/panel/play_button.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/money/xp_listener.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/components/play_keys.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/screen/panel/price_tag.h"
#include "varlo/zavi/session/zavi_engine.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

namespace {

constexpr Lettering::Ink INK_ON_RED{0xFFF3C4, 0x7E0D12}, INK_OFF{0xC9D3E0, 0x4A566B};
constexpr double MUSIC_VOLUME = 0.6;

/// Whether `XpListener` counts experience now. It does not while a new level is celebrated, and never in the
/// program with one room.
bool countsExperience() {
  const auto& listener = MainStats::ME->xpListener;
  return listener && !listener->calledLevelUp;
}

}  // namespace

double buttonScale() { return MorveskContext::ME->oneHandDevice ? 1.2 : 1; }

void RoundButton::dispatchPress(const Touch* touch) {
  if (!AutoPlayController::ME->running()) ZaviButton::dispatchPress(touch);
}

void RoundButton::dispatchRelease(const Touch* touch) {
  if (!AutoPlayController::ME->running()) ZaviButton::dispatchRelease(touch);
}

// --- the looks of the play button

/// A look of the play button: red with a large word, or green with a small word above a price.
class PlayButton::Look : public Component {
 public:
  struct Style {
    const char* largePlate;
    const char* smallPlate;
    int sink = 0;  ///< how far the button's surface is pressed down
    bool off = false;
  };
  explicit Look(Style style) : style_(style) {}

  void write(const std::string& text, bool large, bool withDice) {
    plate_->texture(Picture(large ? style_.largePlate : style_.smallPlate).texture());
    const auto& shown = withDice ? besideDice_ : large ? word : small_;
    for (const auto& label : {word, small_, besideDice_}) label->visible(label == shown);
    shown->text(text);
    dice_->visible(withDice);
  }

  static constexpr int WORD_Y = 52, WORD_Y_ABOVE_HINT = 42;
  Ref<MorveskTextField> word;  ///< the large word
  Ref<PriceTag> price;
  Ref<MorveskTextField> hint;

 protected:
  void draww() override {
    bool off = style_.off;
    auto onRed = off ? INK_OFF : INK_ON_RED, onGreen = off ? INK_OFF : Lettering::ON_GREEN;
    auto font = Fonts::OPENSANS_EXTRA_BOLD;

    plate_ = addImage(style_.largePlate);
    auto face = addComp({{Y, style_.sink}});
    word = face->addText(200, 76, "", font, Lettering::line(50, onRed), Lettering::around(113, WORD_Y));
    hint = face->addText(186, 36, Dictio::upper("holdForAuto"), font, Lettering::line(25, {0xFFD9B0, 0}),
                         Lettering::around(113, 83), {{VISIBLE, false}});
    small_ = face->addText(200, 62, "", font, Lettering::line(40, onGreen), Lettering::around(113, 36));
    price = face->addComp(make<PriceTag>(onGreen, off ? 0.3 : 1), {{X, 113}, {Y, 75}});
    dice_ =
        face->addImage("btdado", {{CENTER_PIVOTS, true}, {X, 46}, {Y, 54}, {SCALE_Y, style_.sink ? 0.9 : 1}});
    besideDice_ = face->addText(130, 80, "", font, Lettering::lines(34, onRed), Lettering::around(146, 54));
    scale(buttonScale());
  }

 private:
  Style style_;
  Ref<MorveskImage> plate_;
  Ref<MorveskImage> dice_;
  Ref<MorveskTextField> small_;
  Ref<MorveskTextField> besideDice_;
};

Ref<Component> PlayButton::defaultComp() {
  return addLook(make<Look>(Look::Style{"btidleplay", "btidleextra"}));
}

Ref<Component> PlayButton::pressedComp() {
  return addLook(make<Look>(Look::Style{"btnhitplay", "bthitextra", 7}));
}

Ref<Component> PlayButton::disabledComp() {
  return addLook(make<Look>(Look::Style{"btoffplay", "btoffextra", 0, true}));
}

Ref<Component> PlayButton::addLook(Ref<Look> look) {
  look->draw();
  return looks_.emplace_back(std::move(look));
}

// --- the play button

void PlayButton::draww() {
  RoundButton::draww();
  BumpingEffect::ME->enroll(std::static_pointer_cast<PlayButton>(shared_from_this()), 8);
  phase(PLAY);
  showHint(true);
  assignKeys(PLAY_KEYS);
  juggler->add(*this);
  ZaviEngine::ME->SPENT.listen({this, [this](int coins) {
                                  if (coins > 0 || !paid_) paid_ = coins;
                                  comparePrices();  // the next ball may be on offer already
                                }});
  constexpr double ARRIVAL = 3;  // seconds
  delayCall2({this,
              [this] {
                paid_ = paid_.value_or(0);
                comparePrices();
              }},
             ARRIVAL);
}

void PlayButton::phase(int value) {
  constexpr std::array LABELS{"Play", "Extra", "board", "Super", "Next", "Peel", "rollDice"};
  if (value < PLAY || value > DICE) throw MorveskError("no such phase: " + std::to_string(value));
  phase_ = value;
  bool large = value != EXTRA && value != SUPER;
  if (large) {
    clear();
    price_.clear();
  }
  comparePrices();
  if (value != PLAY) showHint(false);
  showLabel(LABELS[static_cast<std::size_t>(value - PLAY)], large, value == DICE);
  BumpingEffect::ME->resetTimer(*this);
}

void PlayButton::showLabel(const char* key, bool large, bool dice) {
  label_ = Dictio::upper(key);
  for (const auto& look : looks_) look->write(label_, large, dice);
}

void PlayButton::update(const StatsMoney& money, bool) {
  clear();
  for (const auto& look : looks_) look->price->update(money);
  price_ = money;
  surprises(false);  // each dear ball needs a look of its own
  comparePrices();
  if (!price_.nil()) alternate();
}

/// The usual price needs no time. A ball does that costs cash, or twice as much as the last one. So does the
/// first press while the player arrives, because the lobby's PLAY stands at the same place, and the first
/// ball that autoplay leaves to him, because he may have meant to stop autoplay.
void PlayButton::comparePrices() {
  bool unusual = price_.coins >= 2 * paid_.value_or(0) || AutoPlayController::ME->running();
  surprises(!paid_ || price_.cash > 0 || (price_.coins > 0 && unusual));
}

void PlayButton::awaitRest() {
  if (!price_.nil()) surprises(true);
}

void PlayButton::showWaiting(bool on) {
  RoundButton::showWaiting(on);
  for (const auto& look : looks_) {
    apply(*look->price, {{SCALE, 1}});
    if (on) MTween->to(look->price, 0.15, {{SCALE, 1.35}}, "easeOutBack", true);
  }
}

const PriceTag& PlayButton::price() const { return *looks_.front()->price; }

void PlayButton::alternate() {
  alternating_ = !alternating_;
  showLabel(alternating_ ? "callvb" : "Extra", false);
  delayCall("alternate", juggler->delayCall({this, &PlayButton::alternate}, 3));
}

void PlayButton::clearAlternate() {
  destroyCall("alternate");
  alternating_ = true;
}

void PlayButton::clear() {
  destroyCall("alternate");
  for (const auto& look : looks_) look->price->clear();
}

/// While free spins are left, holding the button does nothing. So the hint stays hidden until the last one.
void PlayButton::showHint(bool on) {
  hinting_ = on;
  bool shown = on && ZaviEngine::ME->freeSpins() == 0;
  for (const auto& look : looks_) {
    look->hint->visible(shown);
    look->word->y(shown ? Look::WORD_Y_ABOVE_HINT : Look::WORD_Y);
  }
}

void PlayButton::advanceTime(double) {
  // the player may have got free spins on another page
  auto& engine = *ZaviEngine::ME;
  int freeSpins = engine.freeSpins();
  if (std::exchange(freeSpins_, freeSpins) == freeSpins) return;
  if (hinting_) showHint(true);
  if (!engine.round) engine.verifyFreeTag();
}

void PlayButton::pressHandler(const Touch* touch) {
  RoundButton::pressHandler(touch);
  showHint(false);
  Sounds::ME->setMusicVolume(0, 1);
}

void PlayButton::turn(bool on) {
  RoundButton::turn(on);
  stopSteps();
  if (navigator()) navigator()->gameExitLock(!on);
  if (!on) {
    Sounds::ME->setMusicVolume(0, 0.6);
    showHint(false);
  } else if (phase_ == PLAY && countsExperience()) {
    int wordY = ZaviEngine::ME->freeSpins() == 0 ? Look::WORD_Y_ABOVE_HINT : Look::WORD_Y;
    playSteps({{4, {this, &PlayButton::restoreMusic}},
               {4.8, 5, looks_.front()->word, {{Y, wordY}}, "easeOutSine"},
               {5, {this, [this] { showHint(true); }}}});
  }
  TURNED.dispatch(on);
}

void PlayButton::restoreMusic() {
  auto& sounds = *Sounds::ME;
  sounds.setMusicVolume(MUSIC_VOLUME, 0.6);
  if (sounds.getCurrentMusicId().empty())
    sounds.playMusic(SoundID::LOOP, {}, Sounds::LOOP, Sounds::SOUND_TRANSFORM_VOLUME_60);
}

void PlayButton::dispose() {
  BumpingEffect::ME->unregister(*this);
  RoundButton::dispose();
}

// --- END and CANCEL

void EndButton::draww() {
  RoundButton::draww();
  assignKeys(KEYS);
}

Ref<Component> EndButton::look(const char* picture, int sink, bool off) {
  auto look = createState(createImage(picture));
  look->addText(84, 62, Dictio::upper("END"), Fonts::OPENSANS_EXTRA_BOLD,
                Lettering::line(40, off ? INK_OFF : INK_ON_RED), Lettering::around(49, 50 + sink));
  return look;
}

void EndButton::pressHandler(const Touch* touch) {
  RoundButton::pressHandler(touch);
  if (countsExperience()) Sounds::ME->setMusicVolume(MUSIC_VOLUME, 2);
}

void CancelButton::draww() {
  SinkingPlate::draww();
  assignKeys(CLOSING_KEYS);
  auto look = addComp();
  look->addImage("btidleplay");
  look->addText(196, 80, Dictio::upper("autocancel"), Fonts::OPENSANS_EXTRA_BOLD,
                Lettering::line(50, INK_ON_RED), Lettering::around(113, 52));
  look->scale(buttonScale());
}

}  // namespace varlo::zavi
