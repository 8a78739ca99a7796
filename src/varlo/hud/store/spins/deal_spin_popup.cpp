/*
 * Draws a prize wheel and plays one spin on it. The button's handler asks DealSpinController for a
 * session, and from then on session_ holds the result: where the wheel stops and which sectors
 * win. One list of timed steps then turns the wheel, darkens the losing sectors, writes the prizes
 * below and collects them, after which the page goes on to the deals. The flag busy_ keeps a tap
 * from closing the page until the money has arrived. If the page is disposed of earlier, dispose
 * stops the steps and collects the prizes itself.
 */
#include "varlo/hud/store/spins/deal_spin_popup.h"

#include <numbers>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "platform/core/random.h"
#include "platform/input/touch.h"
#include "qorbin/log/tried.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/common_particle.h"
#include "varlo/components/lettering.h"
#include "varlo/components/money_motion.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/features/vip/vip_levels.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/navigation/room_bar.h"
#include "varlo/sounds/sound_ids.h"
#include "view/animation/frame_clip.h"
#include "view/animation/storyboard.h"
#include "view/animation/tween.h"
#include "view/sounds/sounds.h"
#include "view/text/dynamic_text.h"

namespace varlo {

namespace {

constexpr double WHEEL_TURN = 2 * std::numbers::pi;
constexpr double WHEEL_Y = 660;       // distance of the wheel's middle from the top of the page's content
constexpr double WHEEL_RADIUS = 400;  // radius of the turning disc
// Distance of the pointers from the wheel's middle. It is 28 more than WHEEL_RADIUS, so that their
// middles lie outside the turning disc.
constexpr double PIN_RADIUS = 428;

void playWheelSound(const char* id, int loops = 0) {
  Sounds::ME->playFx(id, {}, loops, Sounds::SOUND_TRANSFORM_VOLUME_80);
}

}  // namespace

// --- a sector

void WheelItem::draww() {
  // The kind is used as an index. The order of the pictures must therefore match the numeric
  // values of the kinds, and a new kind needs a picture here.
  constexpr const char* ICONS[] = {"roulette-iconficha", "roulette-iconcashin", "roulette-iconglimlets",
                                   "roulette-iconbonus"};
  bool bonus = value_.kind == DealSpin::Sector::BONUS;
  addImage(ICONS[value_.kind], Lettering::around(0, -346));
  std::string amount = std::to_string(value_.amount);
  if (bonus)
    addText(104, 46, amount + "%", Fonts::BOOGALOO, Lettering::line(36, Lettering::ON_BLUE),
            Lettering::around(0, -292));

  // A bonus sector shows its percentage as a normal line and spells the word below it. The other
  // sectors spell the amount itself, in letters twice as large.
  std::string word = bonus ? Dictio::upper("BONUS") : amount;
  double size = bonus ? 26 : 52, y = bonus ? -254 : -282;
  // Each letter gets a field of its own, 0.98 of the letter size below the one before. The amount
  // 500 has its digits at -282, -231.04 and -180.08. In UTF-8 the follow-on bytes of a letter
  // begin with the bits 10, so the inner loop skips them and substr never cuts a letter in two.
  for (std::size_t from = 0, to = 1; from < word.size(); from = to++, y += size * 0.98) {
    // a letter may have several bytes, so find its end
    while (to < word.size() && (word[to] & 0xC0) == 0x80) ++to;
    // More than one byte is taken as the sign of an accent. At size 26 the letter moves down by
    // another 7.8, and the letters after it follow, because y keeps the sum.
    if (to - from > 1) y += size * 0.3;  // room for its accent
    addText(70, 70, "", Fonts::BOOGALOO, Lettering::line(size, Lettering::ON_BLUE), Lettering::around(0, y))
        ->text(word.substr(from, to - from));
  }
  // Added last, so that it covers the picture and the letters when it is shown. It exists only
  // after drawing, so activeDark and isDark must not be called earlier.
  dark_ = addImage("segmento_black", {{CENTER_PIVOT_X, true}, {X, 0}, {Y, -WHEEL_RADIUS}, {VISIBLE, false}});
}

// --- the page

double DealSpinPopup::angleOf(int sector) { return (sector + 0.5) * WHEEL_TURN / DealSpin::VALUES.size(); }

void DealSpinPopup::draww() {
  bool pending = DealSpinController::ME->available();
  bool onSale = LastPurchasedDailyDealController::ME->available();
  addWall("roulette-bg");
  auto board = addBoard();
  board->addImage("roulette-sign", Lettering::around(511, 100));
  board->addDynamicText(540, 84, "dealspintitle", true, Fonts::BOOGALOO,
                        Lettering::line(58, {0xFFEEAC, 0x5A2A10}), Lettering::around(511, 98));
  board->addDynamicText(900, 96, "spinWin", true, Fonts::BOOGALOO, Lettering::lines(38, Lettering::ON_BLUE),
                        Lettering::around(511, 1232), {{VISIBLE, !pending && onSale}});
  // Creates wheel_ and button_, which the lines below use, so it must come before them.
  addWheel(*board);
  prizeRow_ = board->addComp({{NAME, "prizes"}, {Y, 1232}});
  motion_ = addComp<MotionMoney3d>({{SCALE, 1 / VarloStatics::SCALE_MIRSOLEN()}});
  if (!pending) addArrowToDeals({this, &DealSpinPopup::onBackdrop});

  button_->enabled(pending);
  // The player may have bought the spin only just now.
  VarloEvents::ME->BONUSSPIN_UPDATED.listen({this, &DealSpinPopup::offerSpin});
  // A tap beside the wheel closes the page. While the player has a spin, a tap on the wheel does not close
  // it, because the player may have missed the button.
  CLICK.listen({this, [this](Object*, const Touch* touch) {
                  // During a spin the button is disabled, so a tap on the wheel does reach
                  // onBackdrop, which then ignores it because of busy_.
                  if (!button_->enabled() || !touch || !touch->isOn(*wheel_)) onBackdrop();
                }});
  enable();
  playWheelSound(SoundID::MIRSOLEN_DAILYDEAL_MELODY);
  shinePointer();
  // The wheel waits at -800 and falls to 660 between 0.4 and 1.4 seconds. The button swells only
  // after the landing, and only if there is a spin to use.
  std::vector<Step> entrance{{0.0, wheel_, {{Y, -2 * WHEEL_RADIUS}}},
                             {0.4, 1.4, wheel_, {{Y, WHEEL_Y}}, "easeOutBounce"}};
  if (pending) {
    entrance.push_back({1.4, 1.7, button_, {{SCALE, 1.2}}});
    entrance.push_back({1.7, 2.0, button_, {{SCALE, 1}}});
  }
  wheel_->playSteps(std::move(entrance));
}

// Only the disc and the sectors are children of spinner_. The base, the pointers, the hub and the
// button belong to wheel_ and stand still while the disc turns.
void DealSpinPopup::addWheel(Component& board) {
  wheel_ = board.addComp({{X, BOARD_WIDTH / 2}, {Y, -2 * WHEEL_RADIUS}});
  wheel_->addImage("roulette-base", Lettering::around(0, 0), cutOut());
  spinner_ = wheel_->addComp({{NAME, "spinner"}});
  spinner_->addImage("roulette-wheel", Lettering::around(0, 0), cutOut());
  for (const auto& value : DealSpin::VALUES) {
    // The size before the push is the number of the new sector. This keeps wheelItems_ in the
    // order of DealSpin::VALUES, so the sector numbers of a session fit both lists.
    double angle = angleOf(static_cast<int>(wheelItems_.size()));
    wheelItems_.push_back(spinner_->addComp(make<WheelItem>(value), {{ROTATION, angle}}));
  }
  addPins();
  wheel_->addImage("roulette-hub", Lettering::around(0, 0));
  button_ = wheel_->addComp<SinkingPlate>({{NAME, "spin"}, {RELEASE, {this, &DealSpinPopup::spin}}});
  button_->visible(DealSpinController::ME->available());
  button_->addImage("roulette-center", Lettering::around(0, 0));
  button_->addDynamicText(140, 70, "Spin", true, Fonts::BOOGALOO, Lettering::line(46, Lettering::ON_GREEN),
                          Lettering::around(0, -4));
  wheel_->addImage("roulette-0pin_0001", Lettering::around(0, -PIN_RADIUS - 8));
  pointer_ = wheel_->addMovie("roulette-0pin_", Lettering::around(0, -PIN_RADIUS - 8));
}

/// Adds the pointers of VIP players around the wheel. Each of the first three VIP levels brings one more
/// pointer, and with it one more prize.
void DealSpinPopup::addPins() {
  constexpr struct {
    int level;
    Point at, label;
  } PINS[] = {
      {1, {0, PIN_RADIUS}, {0, 492}}, {2, {-PIN_RADIUS, 0}, {-446, 78}}, {3, {PIN_RADIUS, 0}, {446, 78}}};
  for (const auto& [level, at, label] : PINS) {
    // With two stars, for example, the pointers at the bottom and on the left are active, and the
    // right one gets the inactive picture.
    bool active = VipStatus2::now().stars >= level;
    wheel_->addImage("roulette-" + std::to_string(level) + (active ? "pinactive" : "pin"),
                     Lettering::around(at.x, at.y));
    auto box = wheel_->addImage(level == 1 ? "roulette-label" : "roulette-sidelabel",
                                Lettering::around(label.x, label.y));
    wheel_->addDynamicText(static_cast<int>(box->width()) - 12, static_cast<int>(box->height()) - 8,
                           VipLevel::of(level).name, true, Fonts::BOOGALOO,
                           Lettering::lines(level == 1 ? 22 : 18, {VipLevel::of(level).color, 0}),
                           Lettering::around(label.x, label.y - 1));
  }
}

void DealSpinPopup::shinePointer() {
  // Plays the clip once and then schedules this method again, so the clip starts anew every three
  // seconds.
  playAnima(pointer_, 1);
  delayCall2({this, &DealSpinPopup::shinePointer}, 3);
}

void DealSpinPopup::offerSpin() {
  // Once session_ is set the button does not come back, so one page gives one spin at most.
  if (!session_ && DealSpinController::ME->available())
    setDynamics(button_, {{ENABLED, true}, {VISIBLE, true}});
}

void DealSpinPopup::onBackdrop() {
  if (!busy_) toDeals();
}

// --- the spin

void DealSpinPopup::spin() {
  // This must stay below half the width of a sector, which is pi / DealSpin::VALUES.size(), or the
  // wheel could stop on a neighbour. The value 0.175 is small enough for up to 17 sectors.
  constexpr double JITTER = 0.175;  // how far from the middle of a sector the wheel may stop, in radians
  // A second press finds session_ set and does nothing. The session is created before anything
  // moves, so the result is already fixed when the wheel starts.
  if (session_ || !DealSpinController::ME->available()) return;
  session_ = DealSpinController::ME->createSession();
  busy_ = true;
  setDynamics(button_, {{ENABLED, false}, {VISIBLE, false}});

  // Whole turns minus the angle of the sector bring the sector's middle to the top. With three
  // turns and an angle of 0.4, stop is 18.85 - 0.4 = 18.45. If aside is 0.1, the wheel lands at
  // 18.35. The later correction computes remainder(18.35, 2 pi) + 0.1 = -0.5 + 0.1 = -0.4, which
  // is the same position as stop.
  double stop = WHEEL_TURN * (3 + Random::ME->below(7)) - angleOf(session_->stopPosition);
  double aside = (2 * Random::ME->next() - 1) * JITTER;
  double landing = stop - aside;
  playWheelSound(SoundID::MIRSOLEN_DAILYDEAL_SPIN, Sounds::LOOP);
  // The sound loops, so a step has to stop it when the turning ends at 6.1. The two pulse steps
  // share the interval 0.8 and start 0.4 apart, so growing and shrinking alternate. A pulse takes
  // 0.36, so it is over before the next one begins.
  playSteps({
      {0.1, 6.1, spinner_, {{ROTATION, landing}}, "easeOutCubic"},
      {6.1, {this, [] { Sounds::ME->stopFx(SoundID::MIRSOLEN_DAILYDEAL_SPIN); }}},
      // The wheel has stopped a little beside the middle of the winning sector. This step turns it to the
      // middle. Without `std::remainder`, the wheel would also repeat all turns of the spin.
      {7.1, 7.5, spinner_, {{ROTATION, std::remainder(landing, WHEEL_TURN) + aside}}},
      {7.5, {this, &DealSpinPopup::showPrizes}},
      {7.5, {this, [this] { pulse(1.05); }}, 3, 0.8},
      {7.9, {this, [this] { pulse(1); }}, 3, 0.8},
      {9.9, {this, &DealSpinPopup::collect}},
  });
}

// Adds up the stars of the winning sectors. It reads session_, so it may only be called after the
// spin has begun.
int DealSpinPopup::starsPrize() const {
  int stars = 0;
  for (int sector : session_->prizes) {
    if (DealSpin::VALUES[sector].kind == DealSpin::Sector::GLIMLETS) stars += DealSpin::VALUES[sector].amount;
  }
  return stars;
}

void DealSpinPopup::showPrizes() {
  playWheelSound(SoundID::MIRSOLEN_DAILYDEAL_STOP);
  // Darkens all sectors first and then lights the winners, so the order of these two loops
  // matters.
  for (const auto& item : wheelItems_) item->activeDark(true);
  for (int sector : session_->prizes) wheelItems_[sector]->activeDark(false);
  fillPrizeRow();
}

// Writes the prizes from left to right, with x as the width used so far, and centres the row at
// the end. If 500 cash and 2 stars are written as "500" and "2", the widths are 158 + 84 for the
// cash, 80 for the plus and 66 + 84 for the stars, 472 in all.
void DealSpinPopup::fillPrizeRow() {
  constexpr int ICON = 84, PLUS = 60, DIGIT = 46;
  StatsMoney money = session_->money();
  const std::pair<int, const char*> prizes[] = {
      {money.cash, "cashins175_sk"}, {money.coins, "ficha202_sk"}, {starsPrize(), "icone_starvip_big"}};
  int x = 0;
  auto write = [&](const std::string& text, int width) {
    prizeRow_->addText(width, 96, text, Fonts::BOOGALOO, Lettering::line(68, Lettering::GOLD),
                       {{X, x}, {Y, -48}});
    x += width;
  };
  for (const auto& [amount, icon] : prizes) {
    if (amount == 0) continue;
    // A plus is written only if a prize already stands to the left. Amounts of zero are skipped
    // before this, so they leave no stray plus.
    if (x > 0) write("+", PLUS + 20);
    auto text = TextUtils::formatNumber(amount);
    write(text, DIGIT * static_cast<int>(text.size()) + 20);
    placeIcon(*prizeRow_->addImage(icon), ICON, x + ICON / 2.0, 0);
    x += ICON;
  }
  prizeRow_->x((BOARD_WIDTH - x) / 2);
}

void DealSpinPopup::pulse(double scale) {
  for (int sector : session_->prizes) MTween->to(wheelItems_[sector], 0.36, {{SCALE, scale}}, "linear", true);
}

void DealSpinPopup::collect() {
  DealSpinController::ME->collect();
  if (starsPrize() > 0) {
    stars_ = make<CommonParticle>("storeStar", this, HudLayout::width() / 2, HudLayout::height() / 2);
    stars_->start(0.5);
  }
  StatsMoney money = session_->money();
  // Without money there is no motion that could call onCollected, so it is called directly.
  // Otherwise busy_ would stay true and the page would never leave.
  if (money.nil()) {
    onCollected();
  } else {
    motion_->playMotion(money, {this, &DealSpinPopup::onCollected});
  }
}

void DealSpinPopup::onCollected() {
  // From here a tap may close the page. Without one, it leaves by itself after six seconds.
  busy_ = false;
  delayCall2({this, &DealSpinPopup::leave}, 6);
}

/// Goes on to the deals. If the player has opened the menu meanwhile, waits until he has closed it.
void DealSpinPopup::leave() {
  if (hud<RoomBarServices>()->menuOpen()) return void(delayCall2({this, &DealSpinPopup::leave}, 1));
  toDeals();
}

void DealSpinPopup::dispose() {
  // Collects only while the controller still holds this page's session. The sound and the steps
  // are stopped first, because the step at 6.1 would no longer end the loop and the step at 9.9
  // must not collect as well. No money motion plays here, so the cash and coins go straight to
  // unlock.
  if (session_ && DealSpinController::ME->session() == session_) {
    Sounds::ME->stopFx(SoundID::MIRSOLEN_DAILYDEAL_SPIN);
    stopSteps();
    tried([&] {
      DealSpinController::ME->collect();
      hud()->unlock("DealSpinPopup:dispose", session_->money().cash, session_->money().coins);
    });
  }
  StorePage::dispose();
}

}  // namespace varlo
