#include "platform/overlay/dialog_view.h"

#include <algorithm>

#include "platform/app/app.h"
#include "platform/device/dialogs.h"
#include "platform/overlay/widgets.h"
#include "platform/scene/leaves.h"
#include "platform/text/text_field.h"

namespace platform {

namespace {

// Measures of the dialog, in units. The screen is at least 768 units wide and 1024 units high.
constexpr double WIDTH = 560;
constexpr double MARGIN = 36;
constexpr double BUTTON_HEIGHT = 76;
constexpr double GAP = 18;

}  // namespace

DialogView::DialogView(App& app)
    : screen_{double(app.screen().width), double(app.screen().height)},
      unit_(std::min(screen_.x / 768, screen_.y / 1024)) {
  Dialogs::ME->changed.listen({this, &DialogView::renew});
  app.enterFrame.listen({this, &DialogView::advance});
}

void DialogView::renew() {
  const Dialog* dialog = Dialogs::ME->current();
  removeChildren(0, -1, true);
  buttons_.clear();
  if (!dialog) return;
  auto shade = std::make_shared<Quad>(screen_.x, screen_.y, 0x0A1020);
  shade->alpha(0.6);
  addChild(shade);
  auto card = build(*dialog);
  card->centerPivots();
  card->x(screen_.x / 2);
  card->y(screen_.y / 2);
  card->scale(unit_);
  addChild(card);
  advance();
}

/// Called for each frame.
void DialogView::advance() {
  const Dialog* dialog = Dialogs::ME->current();
  sight_.see(dialog ? dialog->number : 0);
  for (const auto& button : buttons_) button->advance();
}

Ref<Container> DialogView::build(const Dialog& dialog) {
  double inside = WIDTH - 2 * MARGIN;
  auto card = std::make_shared<Container>();
  double y = MARGIN;
  auto add = [&](const Ref<DisplayObject>& object, double x) {
    object->x(x);
    object->y(y);
    card->addChild(object);
  };
  if (!dialog.title.empty()) {
    auto title = makeText(dialog.title, inside, 120, 34, 0x1E2740, true);
    add(title, MARGIN);
    y += title->height() + GAP / 2;
  }
  if (!dialog.body.empty()) {
    auto body = makeText(dialog.body, inside, 480, 26, 0x47526A);
    add(body, MARGIN);
    y += body->height();
  }
  y += GAP * 1.5;

  // Two buttons are side by side, with the agreeing one on the right. More buttons are below each other.
  int count = static_cast<int>(dialog.buttons.size());
  bool beside = count == 2;
  double width = beside ? (inside - GAP) / 2 : inside;
  for (int i = 0; i < count; ++i) {
    auto button = std::make_shared<PlainButton>(
        width, BUTTON_HEIGHT, dialog.buttons[static_cast<std::size_t>(i)],
        i == 0 ? PlainButton::GREEN : PlainButton::QUIET, Callback<>(this, [i] { Dialogs::ME->choose(i); }));
    buttons_.push_back(button);
    add(button, beside && i == 0 ? MARGIN + width + GAP : MARGIN);
    if (!beside || i == 1) y += BUTTON_HEIGHT + GAP;
  }
  y += MARGIN - GAP;
  card->addChildAt(makePlate(WIDTH, y, 30, 0xFFFFFF, 0xF3F5FA), 0);
  return card;
}

bool DialogView::key(const KeyEvent& event) {
  if (!Dialogs::ME->current()) return false;
  if (event.down && event.keyCode == App::BACK && App::ME->presses().counts(sight_, Patience::NO, *this))
    Dialogs::ME->back();
  return true;
}

}  // namespace platform
