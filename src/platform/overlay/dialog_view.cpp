#include "platform/overlay/dialog_view.h"

#include <algorithm>

#include "platform/app/app.h"
#include "platform/core/clock.h"
#include "platform/device/dialogs.h"
#include "platform/input/presses.h"
#include "platform/overlay/text_input.h"
#include "platform/overlay/widgets.h"
#include "platform/scene/leaves.h"
#include "platform/text/text_field.h"

namespace platform {

namespace {

// Measures of the dialog, in units. The screen is at least 768 units wide and 1024 units high.
constexpr double LOWEST_SCREEN = 1024;
constexpr double WIDTH = 560;
constexpr double MARGIN = 36;
constexpr double BUTTON_HEIGHT = 76;
constexpr double GAP = 18;
constexpr double HAND = 40;  ///< how far the buttons of a question stay away from the place of the last press

}  // namespace

DialogView::DialogView(App& app)
    : screen_{double(app.screen().width), double(app.screen().height)},
      unit_(std::min(screen_.x / 768, screen_.y / LOWEST_SCREEN)) {
  Dialogs::ME->changed.listen({this, &DialogView::renew});
}

void DialogView::renew() {
  const Dialog* dialog = Dialogs::ME->current();
  removeChildren(0, -1, true);
  if (!dialog) return;
  shownAt_ = DeviceClock::ME->steadySeconds();
  openedBy_ = App::ME->presses().key();
  auto shade = std::make_shared<Quad>(screen_.x, screen_.y, 0x0A1020);
  shade->alpha(0.6);
  addChild(shade);
  auto card = std::make_shared<Container>();
  Rectangle buttons = fill(*card, *dialog);
  card->centerPivots();
  card->x(screen_.x / 2);
  card->y(screen_.y / 2);
  card->scale(unit_);
  addChild(card);
  if (dialog->buttons.size() > 1) card->y(card->y() + unit_ * wayFromHand(*card, buttons));
}

/// How far down a question must move, or up if negative, so that none of its buttons is under the hand.
double DialogView::wayFromHand(const DisplayObject& card, const Rectangle& buttons) {
  Point hand = card.globalToLocal(App::ME->presses().hand());
  double down = hand.y - (buttons.y - HAND), up = hand.y - (buttons.y + buttons.height + HAND);
  bool aside = hand.x < buttons.x - HAND || hand.x > buttons.x + buttons.width + HAND;
  if (aside || down < 0 || up > 0) return 0;
  return down < -up ? down : up;
}

/// Puts the dialog on the card, and returns the place of its buttons.
Rectangle DialogView::fill(Container& card, const Dialog& dialog) {
  double inside = WIDTH - 2 * MARGIN;
  double y = MARGIN;
  auto add = [&](const Ref<DisplayObject>& object, double x) {
    object->x(x);
    object->y(y);
    card.addChild(object);
  };
  // Two buttons are side by side, with the agreeing one on the right. More buttons are below each other.
  int count = static_cast<int>(dialog.buttons.size());
  bool beside = count == 2;
  int rows = beside ? 1 : count;
  double buttonsHeight = rows * (BUTTON_HEIGHT + GAP) - GAP;
  if (!dialog.title.empty()) {
    auto title = makeText(dialog.title, inside, 120, 34, 0x1E2740, true);
    add(title, MARGIN);
    y += title->height() + GAP / 2;
  }
  if (!dialog.body.empty()) {
    // the card stays so low that there is room to move the buttons out of the hand's way
    double room = LOWEST_SCREEN - 2 * buttonsHeight - 2 * HAND - 1.5 * GAP - MARGIN - y;
    auto body = makeText(dialog.body, inside, std::min(480.0, room), 26, 0x47526A);
    add(body, MARGIN);
    y += body->height();
  }
  y += GAP * 1.5;

  Rectangle buttons{MARGIN, y, inside, buttonsHeight};
  double width = beside ? (inside - GAP) / 2 : inside;
  for (int i = 0; i < count; ++i) {
    auto button = std::make_shared<PlainButton>(
        width, BUTTON_HEIGHT, dialog.buttons[static_cast<std::size_t>(i)],
        i == 0 ? PlainButton::GREEN : PlainButton::QUIET, Callback<>(this, [this, i] {
          if (isReadAfter(Presses::READ)) Dialogs::ME->choose(i);
        }));
    add(button, beside && i == 0 ? MARGIN + width + GAP : MARGIN);
    if (!beside || i == 1) y += BUTTON_HEIGHT + GAP;
  }
  y += MARGIN - GAP;
  card.addChildAt(makePlate(WIDTH, y, 30, 0xFFFFFF, 0xF3F5FA), 0);
  return buttons;
}

bool DialogView::key(const KeyEvent& event) {
  const Dialog* dialog = Dialogs::ME->current();
  if (!dialog) return false;
  constexpr int ENTER = 13, KEYPAD_ENTER = 108, SPACE = 32;
  // a space may belong to the text that he is writing
  bool agrees = event.keyCode == ENTER || event.keyCode == KEYPAD_ENTER ||
                (event.keyCode == SPACE && !TextInput::focused());
  bool closes = event.keyCode == App::BACK || (agrees && dialog->buttons.size() == 1);
  if (!event.down || event.repeated || !closes) return true;
  if (isReadAfter(event.keyCode == openedBy_ ? Presses::OPENED_BY_KEY : Presses::READ)) Dialogs::ME->back();
  return true;
}

/// Whether the dialog has been there for so many seconds. An answer that comes sooner was meant for something else.
bool DialogView::isReadAfter(double seconds) const {
  bool rested = !Dialogs::ME->current()->forRestedHand || App::ME->presses().hasRestedSince(shownAt_);
  bool read = rested && DeviceClock::ME->steadySeconds() - shownAt_ >= seconds;
  if (!read) App::ME->presses().refused("the question has only just appeared");
  return read;
}

}  // namespace platform
