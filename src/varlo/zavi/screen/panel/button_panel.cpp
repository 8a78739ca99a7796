#include "varlo/zavi/screen/panel/button_panel.h"

#include "domain/context/context.h"
#include "domain/texts/dictio.h"
#include "platform/app/app.h"
#include "platform/input/presses.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/components/play_keys.h"
#include "varlo/navigation/screens.h"
#include "varlo/zavi/board/power_up_panel.h"
#include "varlo/zavi/screen/balls/ball_panel.h"
#include "varlo/zavi/screen/panel/auto_play_panel.h"

namespace varlo::zavi {

namespace {

/// Positions on the panel.
struct PanelPlan {
  struct Group {
    double x;
    double baseX;  ///< horizontal distance from the group's position `x` to the buttons' background
  };
  Group withEnd;
  Group withoutEnd;
  double mirrorX;
  Point baseScale;
  Point play;
  Point end;

  double powerUpX;
  double payoutX;
  Point help;
  Point freeTag;
  /// The middle of the place where a large ball shows each drawn number. While extra balls are offered, a tap
  /// on this place presses the play button.
  double largeBallY;
};

constexpr PanelPlan TABLET_PLAN{.withEnd = {188, 21},
                                .withoutEnd = {146, 116},
                                .mirrorX = 360,
                                .baseScale = {1, 1},
                                .play = {125, -17},
                                .end = {28, -17},
                                .powerUpX = 8,
                                .payoutX = 560,
                                .help = {33, 94},
                                .freeTag = {440, -50},
                                .largeBallY = -103};
/// The positions of the buttons on devices that are held in one hand.
constexpr PanelPlan ONE_HAND_PLAN{.withEnd = {140, 116},
                                  .withoutEnd = {150, 92},
                                  .mirrorX = 385,
                                  .baseScale = {1.2, 1.1},
                                  .play = {103, -30},
                                  .end = {189, 110},
                                  .powerUpX = 20,
                                  .payoutX = 565,
                                  .help = {30, 120},
                                  .freeTag = {462, -66},
                                  .largeBallY = -127};

const PanelPlan& panelPlan() { return MorveskContext::ME->oneHandDevice ? ONE_HAND_PLAN : TABLET_PLAN; }
Props placedAt(Point point) { return {{X, point.x}, {Y, point.y}}; }

/// A place that stands for a button. A tap that begins here counts only if a press on the button would count
/// at that moment. The player does not see this place, so a click that brings the window back is not meant
/// for it.
class TapArea : public TouchableComponent {
 public:
  explicit TapArea(Ref<TouchableComponent> button) : button_(std::move(button)) {}
  bool refuses() override { return !button_->enabled() || button_->refuses(); }

 protected:
  void dispatchClick(const Touch* touch) override {
    auto& presses = App::ME->presses();
    if (!presses.hasOnlyReturned()) return TouchableComponent::dispatchClick(touch);
    presses.refused("the click has only brought the window back");
  }

 private:
  Ref<TouchableComponent> button_;
};

void pressAndRelease(TouchableComponent& button) {
  button.emulate(button.PRESS);
  button.emulate(button.RELEASE);
}

}  // namespace

// --- help

Ref<Component> HelpButton::look(std::uint32_t color) {
  auto look = createState(createImage("bthelp"));
  look->addText(130, 42, Dictio::upper("help"), Fonts::OPENSANS_BOLD, Lettering::line(30, {color, 0}),
                Lettering::around(75, 23));
  return look;
}

void HelpButton::pressHandler(const Touch*) {
  // The help button gets presses even while it is fully transparent. Ignore them, because the player does not
  // see the button.
  if (alpha() > 0) Screens::ME->HELP_ZAVI.trigger();
}

// --- what is on the panel

void ButtonPanel::draww() {
  const auto& plan = panelPlan();
  constexpr double BALL = 155;
  drawButtons();
  addTapArea(playButton, {384 - BALL / 2, plan.largeBallY - BALL / 2, BALL, BALL},
             {this, &ButtonPanel::onExtraTap})
      ->PRESS.listen({this, [this] { tappedPhase_ = playButton->phase(); }});
  payout = addComp<Payout>({{X, plan.payoutX}});
  payoutTapArea_ = addTapArea(endButton, {plan.payoutX, 0, 200, 89}, {this, &ButtonPanel::onPayoutTap});
  hide(payoutTapArea_);
  onBeach_ = addComp<TouchableComponent>();
  helpButton = onBeach_->addComp<HelpButton>(placedAt(plan.help), {{SCALE, buttonScale()}});

  freeSpinBigTag = addComp<FreeSpinBigTag>({{NAME, "tag"}, {X, 279}, {Y, 7}, {VISIBLE, false}});
  freeTag = addComp<FreeSpinTag>(placedAt(plan.freeTag));
  freeTag->touchable(false);

  // the power-up bar is added last, so that its tooltip is in front of the buttons
  powerUp = addComp<PowerUpPanel>({{X, plan.powerUpX}});
  if (BallPanel::ME) BallPanel::ME->PRICE_OFFERED.listen({this, &ButtonPanel::update});
}

void ButtonPanel::drawButtons() {
  const auto& plan = panelPlan();
  containerButtons = addComp();
  Point size = plan.baseScale;
  base_ = containerButtons->addImage("btbase", {{SCALE_X, size.x}, {SCALE_Y, size.y}});
  containerButtons->addImage("btbase", {{SCALE_X, -size.x}, {SCALE_Y, size.y}, {X, plan.mirrorX}});

  autoPlayContainer = containerButtons->addComp({{TOUCHABLE, true}});
  endButton = autoPlayContainer->addComp<EndButton>(placedAt(plan.end), {{VISIBLE, false}});
  playButton = autoPlayContainer->addComp<PlayButton>(placedAt(plan.play));
  arrange(NONCANCELLABLE, false);
}

Ref<TouchableComponent> ButtonPanel::addTapArea(const Ref<TouchableComponent>& button, const Rectangle& area,
                                                Handler tapped) {
  auto taps = addComp(make<TapArea>(button), {{X, area.x}, {Y, area.y}, {CLICK, tapped}, {ENABLED, true}});
  taps->addQuad(area.width, area.height, 0, {{ALPHA, 0}});
  return taps;
}

// --- layouts

void ButtonPanel::state(Layout layout) {
  endButton->visible(layout == CANCELLABLE);

  bool autoExtras = AutoPlayController::ME->withExtras();
  if (autoExtras && layout == NONCANCELLABLE && AutoPlayPanel::ME) AutoPlayPanel::ME->hideButtonPrice();
  // During autoplay there is no END button, so the base under the buttons must not move to make room for it.
  arrange(autoExtras ? NONCANCELLABLE : layout, true);
}

void ButtonPanel::showExtraLayout() { arrange(CANCELLABLE, false); }

void ButtonPanel::arrange(Layout layout, bool slide) {
  const auto& plan = panelPlan();
  auto [x, baseX] = layout == CANCELLABLE ? plan.withEnd : plan.withoutEnd;
  bool oneHand = MorveskContext::ME->oneHandDevice;
  if (slide && !oneHand)
    return playSteps({{0, 0.1, containerButtons, {{X, x}}}, {0, 0.1, base_, {{X, baseX}}}});
  stopSteps();
  containerButtons->x(x);
  base_->x(baseX);
  // Only the background should move when the END button appears. Move the buttons back, so that the play
  // button stays in its place.
  if (oneHand) autoPlayContainer->x(plan.withoutEnd.x - x);
}

void ButtonPanel::update(const StatsMoney& money, bool isSuper) {
  playButton->update(money, isSuper);
  if (AutoPlayController::ME->withExtras() && AutoPlayPanel::ME) AutoPlayPanel::ME->updateButtonPrice(money);
}

void ButtonPanel::showHelpButton() {
  juggler->removeTweens(helpButton);
  show(helpButton);
  MTween->fadeIn(helpButton, 0.3, 0, "linear", true);
}

void ButtonPanel::hideHelpButton() {
  juggler->removeTweens(helpButton);
  MTween->timeline({MTween->fadeOut(helpButton, 0.3), MTween->setVisibility(helpButton, false)})->play();
}

void ButtonPanel::leaveBeach(bool leave) {
  if (leave) {
    onBeach_->playSteps({{0.0, 0.3, onBeach_, {{ALPHA, 0}}}, {0.3, onBeach_, {{VISIBLE, false}}}});
  } else {
    onBeach_->playSteps({{0.8, onBeach_, {{VISIBLE, true}}}, {0.8, 1.1, onBeach_, {{ALPHA, 1}}}});
  }
}

// --- other ways to press the buttons

void ButtonPanel::onExtraTap() {
  int phase = playButton->phase();
  if (phase != tappedPhase_) return;  // he has not meant what the button does now
  if (phase == PlayButton::EXTRA || phase == PlayButton::SUPER || phase == PlayButton::PEEL)
    pressAndRelease(*playButton);
}

void ButtonPanel::onPayoutTap() { pressAndRelease(*endButton); }

void ButtonPanel::enableKeyboard() {
  playButton->assignKeys(PLAY_KEYS);
  endButton->assignKeys(EndButton::KEYS);
}

void ButtonPanel::disableKeyboard() {
  playButton->assignKeys({});
  endButton->assignKeys({});
}

}  // namespace varlo::zavi
