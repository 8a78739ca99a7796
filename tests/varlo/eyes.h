#pragma once

#include <deque>
#include <utility>

#include <gtest/gtest.h>

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "platform/core/clock.h"
#include "platform/device/dialogs.h"
#include "platform/scene/layer.h"
#include "qorbin/log/utils.h"
#include "support/hands.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/hud/chat/popups/popup_zuv_controller.h"
#include "varlo/hud/login/login_screen.h"
#include "varlo/hud/login/login_screen_controller.h"
#include "varlo/zavi/board/powerup_board_card.h"
#include "varlo/zavi/kart/choose_kart.h"
#include "varlo/zavi/screen/panel/button_panel.h"
#include "varlo/zavi/screen/panel/price_tag.h"
#include "varlo/zavi/screen/zavi.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo {

/// What a player has seen of one thing, such as a price, in the last seconds.
template <class T>
class Sight {
 public:
  void note(const T& seen) {
    double now = DeviceClock::ME->steadySeconds();
    if (seen_.empty() || seen_.back().second != seen) seen_.emplace_back(now, seen);
    while (seen_.size() > 1 && seen_[1].first < now - MEMORY) seen_.pop_front();
  }
  /// What he saw last.
  T last() const { return seen_.empty() ? T{} : seen_.back().second; }
  /// What he saw at that time, in seconds of the steady clock.
  T at(double time) const {
    T found{};
    for (const auto& [since, seen] : seen_) {
      if (since <= time) found = seen;
    }
    return found;
  }

 private:
  static constexpr double MEMORY = 5;  ///< seconds
  std::deque<std::pair<double, T>> seen_;
};

/// The eyes of a player. They fail the test when a press pays, answers or gives up something that has not been
/// there for 0.3 seconds, because nobody can have meant it. They look at the picture and at what the game holds,
/// and never ask the game whether a press counts.
///
/// What costs about as much as the press before he may press as quickly as he likes.
class Eyes {
 public:
  explicit Eyes(const Hands& hands) : hands_(hands) {}

  /// Call this in each frame, after the game has heard the hands.
  void look() {
    constexpr double A_FRAME_AGO = 1.5 * Hands::FRAME;
    if (std::abs(DeviceClock::ME->steadySeconds() - hands_.movedAt()) < A_FRAME_AGO) judge();
    money_ = money();
    readPrice();
    dialog_.note(openDialog());
    if (const auto* dialog = Dialogs::ME->current()) question_ = dialog->title + ": " + dialog->body;
    losesAccount_.note(asksForAccount());
    leavesGroup_.note(asksToLeaveGroup());
    auto* chat = PopupZuvController::ME.get();
    if (chat && std::exchange(chat_, chat) != chat) {
      chat->GROUP_DONE.listen({&ear_, [this] { leftGroup_ = true; }});
    }
  }

 private:
  /// 0.3 seconds, less the two frames by which the eyes may be late.
  static constexpr double TIME_TO_SEE = 0.26;

  /// What the next press in the room would pay.
  struct Price {
    int ware = 0;  ///< a phase of the play button, or `CHOICE`; 0 while something covers the buttons
    int amount = 0;
    bool operator==(const Price&) const = default;
  };
  static constexpr int CHOICE = 100;  ///< something on the board or before the race

  /// Finds out what the last movement of the hands has done, and whether he can have meant it.
  void judge() {
    // a hand that holds on has the time to see what it does
    bool holds = hands_.movedAt() - hands_.pressedAt() > TIME_TO_SEE;
    double before = (holds ? hands_.movedAt() : hands_.pressedAt()) - TIME_TO_SEE;
    auto now = money();
    bool pays = now.first < money_.first || now.second < money_.second;
    if (pays && !AutoPlayController::ME->running()) {
      Price known = price_.at(before), paid = price_.last();
      int coins = money_.second - now.second;
      bool usual = now.first == money_.first && paid_ > 0 &&
                   (paid.ware == zavi::PlayButton::PLAY || 2 * coins < 3 * paid_);
      if (!usual && known != paid) complain("pays " + describe(paid) + " instead of " + describe(known));
      paid_ = coins;
    }
    if (int answered = dialog_.last(); answered && openDialog() != answered && dialog_.at(before) != answered)
      complain("answers \"" + question_ + "\"");
    if (losesAccount_.last() && givesUpAccount() && !losesAccount_.at(before))
      complain("gives up his account");
    if (std::exchange(leftGroup_, false) && leavesGroup_.last() && !leavesGroup_.at(before))
      complain("leaves a group");
  }
  static void complain(const std::string& what) {
    const auto& log = Utils::loggerImpl()->getBuffer();
    ADD_FAILURE() << "he " << what << " before he can have seen it\n"
                  << log.substr(log.size() - std::min<std::size_t>(log.size(), 1000));
  }
  static std::string describe(const Price& price) {
    return std::to_string(price.amount) + " for " + std::to_string(price.ware);
  }

  // --- what there is to see

  static std::pair<int, int> money() { return {MainStats::ME->cash(), MainStats::ME->coins()}; }

  /// Reads what the next press in the room would pay. While a button is off, a prize or a notice may cover it, and
  /// it comes back with a price that he knows. When a page or a dialog closes, he sees it anew.
  void readPrice() {
    auto* room = zavi::Zavi::ME.get();
    if (!room) paid_ = 0;
    if (!room || Dialogs::ME->current()) return price_.note({});
    if (offersChoice()) return price_.note({CHOICE, 1});
    const auto& button = *room->buttonPanel->playButton;
    auto* seen = inPlaceOf(button);
    if (!button.contains(seen)) {
      bool known = room->contains(seen) || (!button.enabled() && navigator()->primaryInFront());
      return known ? void() : price_.note({});
    }
    int phase = button.phase();
    bool round = phase == zavi::PlayButton::PLAY;
    price_.note({phase, round ? zavi::ZaviEngine::ME->freeSpins() == 0 : numberIn(button.price().text())});
  }
  static bool offersChoice() {
    auto sells = [](const auto& button) {
      return button && button->drawCash && button->enabled() && button->contains(inPlaceOf(*button));
    };
    if (auto* card = zavi::PowerupBoardCard::ME.get();
        card && (sells(card->rollButton) || sells(card->doubleButton)))
      return true;
    auto* race = zavi::ChooseKart::ME.get();
    return race && std::ranges::any_of(race->offers, [&](const auto& offer) { return sells(offer.button); });
  }
  static int numberIn(const std::string& text) {
    int number = 0;
    for (char letter : text) {
      if (letter >= '0' && letter <= '9') number = 10 * number + (letter - '0');
    }
    return number;
  }
  /// What a finger would touch in the middle of this object: a part of it, or what covers it.
  static DisplayObject* inPlaceOf(const Container& object) {
    auto& stage = Layer::current()->stage();
    Rectangle box = object.bounds(stage);
    return stage.hitTest({box.x + box.width / 2, box.y + box.height / 2});
  }

  static int openDialog() {
    const auto* dialog = Dialogs::ME->current();
    return dialog ? dialog->number : 0;
  }
  static bool asksForAccount() {
    auto* login = LoginScreenController::ME.peek();
    return login && login->screen() && login->shows(LoginScreenStates::REPLACE) &&
           !login->has(LoginScreenStates::REQUESTING);
  }
  static bool givesUpAccount() {
    auto* login = LoginScreenController::ME.peek();
    return login->shows(LoginScreenStates::REPLACE) && login->has(LoginScreenStates::REQUESTING);
  }
  static bool asksToLeaveGroup() {
    auto* popups = PopupZuvController::ME.get();
    return popups && popups->getCurrentOpened(PopupZuvController::POPUP_EXIT_GROUP);
  }

  const Hands& hands_;
  std::pair<int, int> money_;
  int paid_ = 0;  ///< how many coins he has paid last in this room
  Sight<Price> price_;
  Sight<int> dialog_;     ///< the number of the open dialog, or 0
  std::string question_;  ///< the words of the last one
  Sight<bool> losesAccount_;
  Sight<bool> leavesGroup_;
  Weak<PopupZuvController> chat_;
  bool leftGroup_ = false;
  Object ear_;
};

}  // namespace varlo
