/*
 * Draws the board, shows and hides its squares, walks the pawn and throws the reached icon to the
 * bottom panel. The work runs as lists of timed steps that call the next method: movePositions
 * leads to land and then to kartReached or squareReached, and movePowerupToSlot leads through
 * throwIcon and onIconArrived to boardFinishedCallback. start_ says where the next walk begins,
 * while current_ keeps the last destination, so that its icon can be shown again when the pawn
 * leaves.
 */
#include "varlo/zavi/board/power_up_game.h"

#include <algorithm>

#include "varlo/zavi/board/dice.h"
#include "varlo/zavi/board/icon_power_up.h"
#include "varlo/zavi/board/power_up_panel.h"
#include "varlo/zavi/common/particle.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/session/board.h"
#include "varlo/zavi/session/bonus_session.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

namespace {

constexpr auto BOARD_BLUE = "boardbase1", BOARD_WHITE = "boardbase2", BOARD_YELLOW = "boardbase3";

struct BoardPosition {
  Point place;
  const char* base;
};

/// The board's squares, clockwise round the sand castle.
constexpr BoardPosition POSITIONS[] = {
    {{531, 34}, BOARD_YELLOW}, {{629, 34}, BOARD_YELLOW}, {{692, 103}, BOARD_BLUE},
    {{700, 175}, BOARD_BLUE},  {{678, 246}, BOARD_BLUE},  {{580, 246}, BOARD_BLUE},
    {{482, 246}, BOARD_BLUE},  {{384, 246}, BOARD_BLUE},  {{286, 246}, BOARD_BLUE},
    {{188, 246}, BOARD_BLUE},  {{90, 246}, BOARD_BLUE},   {{68, 175}, BOARD_BLUE},
    {{76, 103}, BOARD_WHITE},  {{139, 34}, BOARD_YELLOW}, {{237, 34}, BOARD_YELLOW},
    {{335, 34}, BOARD_YELLOW}, {{433, 34}, BOARD_YELLOW},
};
static_assert(std::size(POSITIONS) == Board::ELEMENT_COUNT);

constexpr double Y_POSITION_IN_SLOT = -6;  ///< of a visible icon
constexpr double ICON_HEIGHT = 72;     ///< how far a power-up's icon must sink below its square to be hidden
constexpr double ABOVE_THE_PAWN = 70;  ///< how high the icon of a won power-up floats above its square
constexpr double HOP_HEIGHT = 60;      ///< a higher hop on the upper row would pass behind the top bar

/// Adds a jump to the animation `steps`: `object` flies in an arc from one point to another.
void addHop(std::vector<Step>& steps, const Ref<DisplayObject>& object, Point from, Point to, double height,
            double start, double length) {
  double peak = start + length / 2, end = start + length;
  steps.push_back({start, end, object, {{X, to.x}}});
  // The second bound keeps the top above a higher target. From y 103 to y 34 with height 60 the
  // bounds are 43 and 4, and 4 wins; 43 would lie below the target.
  steps.push_back({start, peak, object, {{Y, std::min(from.y - height, to.y - height / 2)}}, "easeOutSine"});
  steps.push_back({peak, end, object, {{Y, to.y}}, "easeInSine"});
}

}  // namespace

Point PowerUpGame::placeOf(int square) { return POSITIONS[square].place; }

void PowerUpGame::draww() {
  auto bases = addComp();
  icons_ = addComp();
  for (int i = 0; i < Board::ELEMENT_COUNT; ++i) {
    const Props PLACE{{X, placeOf(i).x}, {Y, placeOf(i).y}};
    auto base = bases->addImage(POSITIONS[i].base, {{CENTER_PIVOTS, true}, {ALPHA, 0}}, PLACE);
    auto holder = icons_->addComp(PLACE);
    // The window runs from y -160 to 10 around the square. A hidden icon at y 72 has its picture's
    // middle at 72 - 26 = 46, below the window; a won one at -70 still fits.
    holder->clipRect({-50, -160, 100, 170});
    auto icon = holder->addComp(make<IconPowerUp>(Board::elements[i]), {{ALPHA, 0}, {Y, ICON_HEIGHT}});
    squares_.push_back({base, holder, icon});
  }
  pawn = icons_->addComp<IconPowerUp>({{ALPHA, 0}});
  explosion_ = make<ZaviParticle>("explosion", this);
  // An invisible area over the whole board, so that a tap anywhere on the board shows or hides its squares.
  addQuad(768, 350, 0, {{Y, -20}, {ALPHA, 0}});
  PRESS.listen({this, &PowerUpGame::onPress});
  enable();
}

void PowerUpGame::dispose() {
  explosion_.reset();
  // The flying icon is a child of the parent, not of this board, so it needs its own dispose.
  if (thrown_) thrown_->dispose();
  TouchableComponent::dispose();
}

void PowerUpGame::setPlayerPosition(int square) {
  standPawnOn(square);
  // current_ still names the old square here, so its icon comes back before the new square's icon
  // gives way to the pawn.
  show(squares_[current_].icon, squares_[current_].holder);
  current_ = start_;
  hide(squares_[current_].icon);
}

void PowerUpGame::updateBonus(bool isCart) { standPawnOn(BonusSession::ME->bonusIndex() - (isCart ? 1 : 0)); }

void PowerUpGame::standPawnOn(int square) {
  // `square` is -1 until the server's flags have arrived; the pawn waits on the first square until then
  start_ = std::max(square, 0);
  pawn->xy(placeOf(start_));
  fidget();
}

void PowerUpGame::fidget() {
  // Four runs of 0.2 seconds from 5.0 end at 5.8, when the method calls itself again. start_ is
  // read anew each round, so the pawn keeps to its present square.
  pawn->playSteps({
      {5.0, 5.2, pawn, {{Y, placeOf(start_).y - 8}, {REPEAT_COUNT, 4}, {REVERSE, true}}},
      {5.8, {this, &PowerUpGame::fidget}},
  });
}

// --- showing and hiding

void PowerUpGame::onPress() {
  if (hearsTaps_ && !isActive) displayPowerupsAnima();
}

void PowerUpGame::displayPowerupsAnima(bool locked) {
  // A locked call always shows the squares; an unlocked one toggles them.
  shown_ = locked || !shown_;
  hearsTaps_ = false;
  squaresShown(shown_);
  double alpha = shown_ ? 1 : 0, baseTime = shown_ ? 1.1 : 0.5;
  std::vector<Step> steps{{0.8, 1.0, pawn, {{ALPHA, alpha}}}};
  for (const auto& square : squares_) {
    steps.push_back(
        {0.8, 1.0, square.icon, {{ALPHA, alpha}, {Y, shown_ ? Y_POSITION_IN_SLOT : ICON_HEIGHT}}});
    steps.push_back({baseTime, baseTime + 0.2, square.base, {{ALPHA, alpha}}});
  }
  // After a locked call taps stay off until a later unlocked call, such as the one in resetBoard,
  // turns them on again.
  if (!locked) steps.push_back({1.0, {this, [this] { hearsTaps_ = true; }}});
  // The second call finds shown_ true and hides the squares; as shown_ is false then, it queues no
  // third.
  if (!locked && shown_) steps.push_back({3.0, {this, [this] { displayPowerupsAnima(); }}});
  icons_->playSteps(std::move(steps));
}

// --- the walk

void PowerUpGame::movePositions(int moves) {
  // Hop i starts at HOP * (i + 1). Three moves start hops at 0.6, 1.2 and 1.8, land at 2.4 and
  // call back at 3.4.
  constexpr double HOP = 0.6;
  pawn->stopSteps();
  pawn->xy(placeOf(start_));
  // Taken before current_ changes. The step below uses this reference later, which works because
  // squares_ does not grow after draww.
  auto& left = squares_[current_];
  std::vector<Step> steps{{HOP, {this, [this, &left] { show(left.icon, left.holder); }}}};
  current_ = start_;
  for (int i = 0; i < moves; ++i) {
    Point from = placeOf(current_);
    current_ = (current_ + 1) % Board::ELEMENT_COUNT;
    // The first hop has no touchdown before it, and the last one ends in land, so for three moves
    // the dice number falls 2 + 1 = 3 times.
    if (i > 0) steps.push_back({HOP * (i + 1), {this, &PowerUpGame::touchDown}});
    addHop(steps, pawn, from, placeOf(current_), HOP_HEIGHT, HOP * (i + 1), HOP);
  }
  bool kart = squares_[current_].icon->id == &KartSquare;
  steps.push_back({HOP * (moves + 1), {this, &PowerUpGame::land}});
  steps.push_back({HOP * (moves + 1) + 1, {this, [this, kart] {
                                             if (kart) {
                                               kartReached();
                                             } else {
                                               squareReached();
                                             }
                                           }}});
  playSteps(std::move(steps));
}

void PowerUpGame::touchDown() {
  Sounds::ME->playFx(SoundID::BOARD_WALKER);
  if (Dice::ME) Dice::ME->decreaseDiceDisplayNumber();
}

void PowerUpGame::land() {
  landed_ = true;
  if (Dice::ME) Dice::ME->decreaseDiceDisplayNumber();
  auto& [base, holder, icon] = squares_[current_];
  if (icon->id == &EmptyBonus) return Sounds::ME->playFx(SoundID::COLLECT_BOARD_EMPTY_ITEM);

  Sounds::ME->playFx(SoundID::COLLECT_BOARD_ITEM);
  explosion_->pos(int(holder->x()), int(holder->y() + IconPowerUp::MIDDLE.y - ABOVE_THE_PAWN));
  explosion_->start();
  if (explosion_->particle()) explosion_->particle()->values.maxNumParticles = 30;
  // The shadow is the icon's child and would rise with it.
  hide(icon->getShadowImage());
  icons_->topChild(holder);
  icon->playSteps({
      {0.0, 0.3, icon, {{Y, -ABOVE_THE_PAWN}}, "easeOutBack"},
      {0.3, 0.8, icon, {{Y, -ABOVE_THE_PAWN - 10}, {REPEAT_COUNT, 0}, {REVERSE, true}}},
  });
}

void PowerUpGame::moveToOriginalPosition() {
  explosion_->stop();
  if (!landed_) return;
  auto& icon = squares_[current_].icon;
  icon->playSteps({
      {0.0, 0.5, icon, {{Y, Y_POSITION_IN_SLOT}}},
      {0.5, {this, &PowerUpGame::restoreIcons}},
  });
  icons_->topChild(pawn);
}

void PowerUpGame::restoreIcons() {
  for (const auto& square : squares_) {
    if (square.icon->getShadowImage()) show(square.icon->getShadowImage());
  }
  icons_->topChild(pawn);
}

// --- the throw

void PowerUpGame::movePowerupToSlot() {
  explosion_->stop();
  if (!landed_) return;
  auto& [base, holder, icon] = squares_[current_];
  bool empty = icon->id == &EmptyBonus;
  if (auto* bar = PowerUpPanel::ME.get()) {
    bar->hidePowerupName();
    bar->hideIconContainer();
  }

  // The icon that flies to the bottom panel must be a child of the room. As a child of the board it would be
  // hidden behind this panel.
  Point place = Point{x(), y() + icon->y()} + placeOf(current_) + IconPowerUp::MIDDLE;
  // place includes the icon's floating height, so it has to be computed before icon->y is reset
  // below.
  thrown_ = createImage(IconPowerUp::getSign(*icon->id), {{SMOOTHING, "trilinear"}, {CENTER_PIVOTS, true}},
                        {{SCALE, IconPowerUp::SIZE}, {X, place.x}, {Y, place.y}, {VISIBLE, !empty}});
  parent()->addChild(thrown_);
  icon->stopSteps();
  icon->y(Y_POSITION_IN_SLOT);
  // The won icon seems to leave its square. movePositions or setPlayerPosition shows the holder
  // again; the cross of an empty square stays.
  holder->visible(empty);
  playSteps({
      {0.0, 1.0, thrown_, {{SCALE, empty ? IconPowerUp::SIZE : 1}}, "easeOutBack"},
      {1.0, {this, &PowerUpGame::throwIcon}},
  });
}

void PowerUpGame::throwIcon() {
  Point from{thrown_->x(), thrown_->y()};
  // iconSlot is in stage coordinates, thrown_ in the parent's. Without a panel the icon hops on
  // the spot.
  Point to = PowerUpPanel::ME ? parent()->globalToLocal(PowerUpPanel::ME->iconSlot()) : from;
  show(thrown_);
  std::vector<Step> steps{{0.0, 1.0, thrown_, {{SCALE, PowerUpPanel::ICON_SIZE}}}};
  // limits the height of the icon's flight, so that it does not pass behind the top bar
  addHop(steps, thrown_, from, to, std::clamp(from.y - 64, 0.0, 60.0), 0, 1);
  steps.push_back({1.0, {this, &PowerUpGame::onIconArrived}});
  playSteps(std::move(steps));
}

void PowerUpGame::onIconArrived() {
  // The member is emptied first, so that dispose cannot meet the same icon again.
  std::exchange(thrown_, nullptr)->dispose();
  if (auto* bar = PowerUpPanel::ME.get()) {
    bar->updateBonus();
    bar->showPowerupName();
    bar->showIconContainer();
  }
  boardFinishedCallback();
}

void PowerUpGame::resetBoard() {
  restoreIcons();
  // The call toggles, so the squares must be visible at this point, as lockPowerupInPosition
  // leaves them.
  icons_->playSteps({{3.0, {this, [this] { displayPowerupsAnima(); }}}});
}

}  // namespace varlo::zavi
